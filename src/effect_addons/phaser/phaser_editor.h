#pragma once

#include "effect_addons/phaser/panel_styles.h"
#include "effect_framework/controls/front_panel.h"

// Dims the area of Color as long as this parameter has no effect with the present stage and mode.
class JANX_PhaserEditor : public JOldGuiEditor {
public:
    JANX_PhaserEditor(JEditorWrapper& wrapper, const EffectTables& tables, std::span<const phaser::Modes> colors);

    void parameterChanged(int tag, float value) override;

private:
    int position(int tag) const; // The position of a switch.

    const std::span<const phaser::Modes> m_colors; // one for each stage
};
