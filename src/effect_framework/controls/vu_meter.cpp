/*
 * Shows a level as one frame of a picture strip and takes no mouse input. The value is cut to a
 * whole frame: 0.52 of 20 frames gives frame 10.
 */
#include "effect_framework/controls/vu_meter.h"

JAnimVuMeter::JAnimVuMeter(JGuiEditor& editor, const JRect& rect, int tag) : JControl(editor, rect, tag)
{
    setMouseEnabled(false);
}

void JAnimVuMeter::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawFrame(canvas, drawRect(), static_cast<int>(value() * static_cast<float>(frameCount())));
}

void JAnimVuMeter::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledFrame(canvas, drawRect(), static_cast<int>(value() * static_cast<float>(disabledFrameCount())));
}
