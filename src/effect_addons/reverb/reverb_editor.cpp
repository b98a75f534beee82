/*
 * Builds the panel shared by the hall and the room, which differ here in their tables and in the
 * Kind. AnxReverbEditor creates the effect and opens a JANX_ReverbEditor, whose onOpen() adds the
 * plate, the graph and the display.
 */
#include "effect_addons/reverb/reverb_editor.h"

#include "effect_addons/reverb/panel_tables.h"
#include "effect_addons/reverb/reverb_display.h"
#include "effect_addons/reverb/reverb_graph.h"

JANX_ReverbEditor::JANX_ReverbEditor(JEditorWrapper& wrapper, const EffectTables& tables, AnxReverbCurve::Kind kind)
    : JOldGuiEditor(wrapper, tables), m_kind(kind)
{
}

void JANX_ReverbEditor::onOpen()
{
    JOldGuiEditor::onOpen();
    auto plate = std::make_unique<JBitmapPicture>(*this, reverb::plateRect, noTag);
    plate->setBackBitmap(bitmap(reverb::plateBitmap), {});
    addControl(view(), std::move(plate));
    addControl(view(), std::make_unique<JANX_ReverbGraph>(*this, m_kind));
    const int title = m_kind == AnxReverbCurve::Hall ? reverb::hallLabel : reverb::roomLabel;
    // The view takes over the control, and the pointer kept here is only for valueChanged(), which
    // needs it set.
    m_display = addControl(view(), std::make_unique<JANX_ReverbDisplay>(*this, title));
}

// Updates the display. This function is called only for the user's changes, not for the device's.
void JANX_ReverbEditor::valueChanged(int tag, float value)
{
    // The base class handles the change first, then the display switches to the moved parameter.
    JOldGuiEditor::valueChanged(tag, value);
    m_display->showParameter(tag);
}

AnxReverbEditor::AnxReverbEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place,
                                 const EffectTables& tables, AnxReverbCurve::Kind kind)
    : AnxEditorIEditorExtensions(addOn, place)
{
    createEffect(tables);
    // The panel works on wrapper(), so the effect is created before it.
    openPanel(std::make_unique<JANX_ReverbEditor>(wrapper(), tables, kind));
}
