/*
 * Builds the editor that the wahs have in common and keeps the two sliders and their values in
 * step. The effect is made first because both the core and its attachment need it.
 */
#include "effect_addons/wah/wah_editor.h"

#include <algorithm>

#include "effect_framework/values/controller_core.h"
#include "effect_framework/values/effect.h"

JANX_WahEditor::JANX_WahEditor(JEditorWrapper& wrapper, const EffectTables& tables, const WahParameters& parameters)
    : JOldHoverGuiEditor(wrapper, tables), m_parameters(parameters)
{
}

void JANX_WahEditor::parameterChanged(int tag, float value)
{
    JOldHoverGuiEditor::parameterChanged(tag, value);
    if (tag != m_parameters.bottom && tag != m_parameters.top)
        return;
    // Runs for either slider, because moving the lower one can dim the upper one as well. Equal
    // values leave it enabled.
    setEnabledByTag(m_parameters.top, storage().value(m_parameters.top) >= storage().value(m_parameters.bottom));

    // The value stays over its knob as long as there is room between the names and values around it.
    constexpr int overKnobAtStart = 92;
    constexpr int way = 62;
    // At 0.5, overKnob is 92 + 31 = 123: the upper value goes to 123, the lower one stops at 119.
    const int overKnob = overKnobAtStart + static_cast<int>(std::clamp(value, 0.0F, 1.0F) * way + 0.5F);
    const int left = tag == m_parameters.top ? std::clamp(overKnob, 114, 150) : std::min(overKnob, 119);
    JControl& readOut = panelControl(ControlKind::HoverReadOut, tag);
    readOut.moveTo({left, readOut.rect().top});
}

AnxWahEditor::AnxWahEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place, const EffectTables& tables,
                           const WahParameters& parameters)
    : AnxEditorIEditorExtensions(addOn, place)
{
    JEffect& effect = createEffect(tables);
    effect.attachPluginCore(std::make_unique<JControllerCore>(effect, parameters.controller));
    // The panel keeps a reference to tables, which must outlive it, but a copy of parameters.
    openPanel(std::make_unique<JANX_WahEditor>(wrapper(), tables, parameters));
}

// The device sends eight levels, one for each look of the lamp.
float AnxWahEditor::meterLevelToNormalised(int level) const
{
    // Gives the middle of the level's eighth, such as 0.4375 for 3. From 8 on, the result is 1.
    return std::min((static_cast<float>(level) + 0.5F) / 8, 1.0F);
}
