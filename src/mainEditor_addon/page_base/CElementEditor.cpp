/*
 * Binds a page to a part and element together, under an update lock so that the steps between
 * aren't painted.
 */
#include "mainEditor_addon/page_base/CElementEditor.h"

#include "memapi/editor_interface.h"

void CElementEditor::setPartElement(int newPart, int newElement)
{
    const CEditorUpdateLock lock(*this);
    part = newPart;
    element = newElement;
    bound = true;
    if (memAPI)
        memAPI->assignPartElementContext2(this, part, element);
    renewCover();
    widgetShowHide(); // binding has shown every control
}
