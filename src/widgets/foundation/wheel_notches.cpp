/*
 * Adds up wheel angles, hands out whole steps and keeps the rest for the next event.
 */
#include "widgets/foundation/wheel_notches.h"

#include <QWheelEvent>

int WheelNotches::take(const QWheelEvent& event, int stepsPerNotch)
{
    constexpr int notch = QWheelEvent::DefaultDeltasPerStep;
    const int angle = event.angleDelta().y() * stepsPerNotch;
    if (angle == 0) // Touchpads also send movements that only go sideways.
        return 0;
    // After a change of direction, the old rest must not delay the first step.
    if ((angle < 0) != (m_angle < 0))
        m_angle = 0;
    // At 4 steps per notch, an angle of 45 adds 180: one step, and 60 remain.
    m_angle += angle;
    const int steps = m_angle / notch;
    m_angle %= notch;
    return steps;
}
