/*
 * Converts points to angles, and absolute angles to relative ones and back. Relative angles grow
 * along the way from start to end, whatever its direction.
 */
#include "effect_framework/controls/vector_to_degree.h"

#include <cmath>
#include <numbers>

namespace {

int wrap360(int angle)
{
    // The remainder of a negative number is negative in C++: -30 becomes 330.
    return (angle % 360 + 360) % 360;
}

} // namespace

int JVectorToDegree::angleOf(const JPoint& point) const
{
    const JPoint way = point - m_centre;
    return wrap360(270 - static_cast<int>(std::atan2(-way.y, way.x) * 180 / std::numbers::pi));
}

int JVectorToDegree::referenceAngle() const
{
    // From 45 to 315 the middle is 180, so the gap's middle is 0.
    const int middle = (m_start + m_end) / 2;
    const bool isMiddleOfGap =
        (m_flags & ThroughZero && m_end < m_start) || (m_flags & Anticlockwise && m_start < m_end);
    return wrap360(isMiddleOfGap ? middle : middle + 180);
}

int JVectorToDegree::toRelative(int angle) const
{
    return wrap360(m_flags & Anticlockwise ? referenceAngle() - angle : angle - referenceAngle());
}

int JVectorToDegree::toAbsolute(int angle) const
{
    return wrap360(m_flags & Anticlockwise ? referenceAngle() - angle : referenceAngle() + angle);
}
