#pragma once

#include "effect_framework/controls/front_panel.h"
#include "effect_framework/window/editor_extensions.h"

// The numbers of the parameters that all wahs have.
struct WahParameters {
    int bottom;
    int top;
    int controller;
};

// The values of the two sliders follow their knobs. The upper slider is dimmed while it is below the lower one.
class JANX_WahEditor : public JOldHoverGuiEditor {
public:
    JANX_WahEditor(JEditorWrapper& wrapper, const EffectTables& tables, const WahParameters& parameters);

    void parameterChanged(int tag, float value) override;

private:
    const WahParameters m_parameters;
};

class AnxWahEditor : public AnxEditorIEditorExtensions {
public:
    AnxWahEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place, const EffectTables& tables,
                 const WahParameters& parameters);

protected:
    float meterLevelToNormalised(int level) const override;
};
