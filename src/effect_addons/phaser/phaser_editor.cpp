/*
 * Keeps the Color controls in step with the stage and mode switches. Each change of either switch
 * reads both positions and looks up in a table, stage first and then mode, whether Color has an
 * effect.
 */
#include "effect_addons/phaser/phaser_editor.h"

#include <algorithm>

#include "effect_framework/values/parameter_storage.h"

// The span only refers to the caller's table, which must outlive the panel and have at least one
// row.
JANX_PhaserEditor::JANX_PhaserEditor(JEditorWrapper& wrapper, const EffectTables& tables,
                                     std::span<const phaser::Modes> colors)
    : JOldGuiEditor(wrapper, tables), m_colors(colors)
{
}

int JANX_PhaserEditor::position(int tag) const
{
    return ::stepIndex(storage().value(tag), storage().step(tag));
}

void JANX_PhaserEditor::parameterChanged(int tag, float value)
{
    JOldGuiEditor::parameterChanged(tag, value);
    if (tag != phaser::Stage && tag != phaser::Mode)
        return;
    // While the block changes to another effect, it may already have values that a phaser can't have.
    const std::size_t stage = std::min<std::size_t>(position(phaser::Stage), m_colors.size() - 1);
    // Too high a position falls back to the last entry: with six stages, position 9 reads row 5.
    const std::size_t mode = std::min<std::size_t>(position(phaser::Mode), m_colors[stage].size() - 1);
    setEnabledByTag(phaser::Color, m_colors[stage][mode]);
}
