/*
 * Binds a page to a part under an update lock, or with setPartOnly() just notes the part.
 */
#include "mainEditor_addon/page_base/CPartEditor.h"

#include "memapi/editor_interface.h"

void CPartEditor::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    part = newPart;
    bound = true;
    if (memAPI)
        memAPI->assignPartContext(this, part);
    renewCover();
    widgetShowHide(); // binding has shown every control
}

void CPartEditor::setPartOnly(int newPart)
{
    part = newPart;
    // Makes isBoundTo() false even for this part, until setPart() binds the controls.
    bound = false;
    renewCover();
}

void CPartEditor::setDrumVoice(bool drum)
{
    showsDrumVoice = drum;
    updateVoiceType();
}

void CPartEditor::renewCover()
{
    if (isCovered())
        cover(true);
}
