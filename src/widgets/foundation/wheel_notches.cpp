#include "widgets/foundation/wheel_notches.h"

#include <QWheelEvent>

int WheelNotches::take(const QWheelEvent& event)
{
    constexpr int notch = QWheelEvent::DefaultDeltasPerStep;
    const int angle = event.angleDelta().y();
    if ((angle < 0) != (m_angle < 0))
        m_angle = 0;
    m_angle += angle;
    const int notches = m_angle / notch;
    m_angle %= notch;
    return notches;
}
