#pragma once

#include "effect_addons/phaser/panel_styles.h"
#include "effect_framework/controls/front_panel.h"

// The knob of Color is dimmed, with its value and what is around them, while stage and mode give it no effect.
class JANX_PhaserEditor : public JOldGuiEditor {
public:
    JANX_PhaserEditor(JEditorWrapper& wrapper, const EffectTables& tables, std::span<const phaser::Modes> colors);

    void parameterChanged(int tag, float value) override;

private:
    int position(int tag) const; // of a switch

    const std::span<const phaser::Modes> m_colors; // one for each stage
};
