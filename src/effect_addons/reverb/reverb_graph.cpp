/*
 * Keeps an AnxReverbCurve in step with the parameters and draws it as columns of lamps.
 * setValueByTag() passes a changed value to the curve and asks for a repaint, and drawEnabled()
 * then samples the curve afresh.
 */
#include "effect_addons/reverb/reverb_graph.h"

#include <algorithm>
#include <array>

#include "effect_addons/reverb/panel_tables.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/parameter_storage.h"

JANX_ReverbGraph::JANX_ReverbGraph(JGuiEditor& editor, AnxReverbCurve::Kind kind)
    : JBitmapPicture(editor, reverb::graphRect, noTag), m_lamp(editor.bitmap(reverb::lampBitmap)), m_curve(kind)
{
    setBackBitmap(editor.bitmap(panelBitmap), reverb::graphRect.topLeft());
}

void JANX_ReverbGraph::setValueByTag(int tag, float value)
{
    // The value arrives normalised, while the curve takes whole values of the device.
    const int deviceValue = static_cast<int>(editor().storage().denormalise(tag, value));
    switch (tag) {
    case reverb::ReverbTime:
        m_curve.setReverbTime(deviceValue);
        break;
    case reverb::InitialDelay:
        m_curve.setInitialDelay(deviceValue);
        break;
    case reverb::RoomSize:
        m_curve.setRoomSize(deviceValue);
        break;
    case reverb::Decay:
        m_curve.setDecay(deviceValue);
        break;
    default:
        // Other parameters leave the curve as it is, so no repaint is needed.
        return;
    }
    setDirty(true);
}

void JANX_ReverbGraph::drawEnabled(JCanvas& canvas)
{
    JBitmapPicture::drawEnabled(canvas);
    if (!m_lamp)
        return;
    constexpr float interval = 1000.0F * reverb::graphSeconds / reverb::lampColumns; // milliseconds
    // The lit lamp is the last frame in the strip, where the frames are one below the other.
    constexpr JPoint lit{0, reverb::lampRect.height() * (reverb::lampFrames - 1)};
    std::array<float, reverb::lampColumns> levels;
    m_curve.sampleEnvelope(levels, interval);

    // Rows count upwards from the bottom, hence the negative offset. If lastRow is below firstRow,
    // nothing is drawn.
    const auto light = [&](int column, int firstRow, int lastRow) {
        for (int row = firstRow; row <= lastRow; ++row)
            canvas.drawBitmap(*m_lamp, reverb::lampRect.movedBy({column * reverb::lampPitch, -row * reverb::lampPitch}),
                              lit);
    };
    int previous = -1;
    for (int column = 0; column < static_cast<int>(levels.size()); ++column) {
        // Rounds to the nearest row, so even a level of 0 lights the bottom lamp.
        const int row = static_cast<int>(levels[column] * (reverb::lampRows - 1) + 0.5F);
        // The gap is filled in the earlier column: from row 2 to row 6 it lights rows 3 to 5
        // there, and equal or adjacent rows add nothing.
        if (previous >= 0) // Leaves no gap between two columns.
            light(column - 1, std::min(previous, row) + 1, std::max(previous, row) - 1);
        light(column, row, row);
        previous = row;
    }
}
