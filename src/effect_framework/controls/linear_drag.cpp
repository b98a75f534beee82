/*
 * Turns pixel movement into steps away from a start value. start() sets that value, and drag()
 * counts all pixels since then, so that fractions of a step aren't lost between calls.
 */
#include "effect_framework/controls/linear_drag.h"

#include "effect_framework/panes/control.h"

void JLinearDrag::start(float value)
{
    m_startValue = value;
    m_pixels = 0;
}

float JLinearDrag::drag(const JControl& control, int pixels, bool fine)
{
    if (pixels == 0)
        return control.value();
    m_pixels += pixels;
    const float range = control.displayRange();
    // At a range of 16, 4 pixels make one step, or 16 with "fine".
    const float stepsPerPixel = range <= 8 ? 0.125F : range <= 16 ? 0.25F : range <= 32 ? 0.5F : 1;
    const int steps = static_cast<int>(static_cast<float>(m_pixels) * stepsPerPixel * (fine ? fineFactor : 1));
    const float value = control.stepValue(m_startValue, steps);
    // Movement past an end is dropped, so that the way back counts at once.
    if ((value <= 0 && m_pixels < 0) || (value >= 1 && m_pixels > 0))
        start(value);
    return value;
}
