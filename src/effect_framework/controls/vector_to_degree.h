#pragma once

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

// The way of a knob around its centre. Angles are whole degrees, clockwise from straight below the centre. Relative
// angles count from the middle of the gap that the knob doesn't reach.
class KV_API JVectorToDegree {
public:
    enum Flag : int {
        ThroughZero = 4, // if the end angle is smaller than the start angle, the way leads through 0
        Anticlockwise = 8,
    };

    JVectorToDegree(int start, int end, const JPoint& centre, int flags = ThroughZero)
        : m_start(start), m_end(end), m_centre(centre), m_flags(flags)
    {
    }

    int flags() const { return m_flags; }
    const JPoint& centre() const { return m_centre; }
    int angleOf(const JPoint& point) const;
    int toRelative(int angle) const;
    int toAbsolute(int angle) const;
    int relativeAngleOf(const JPoint& point) const { return toRelative(angleOf(point)); }
    int relativeStart() const { return toRelative(m_start); }
    int relativeEnd() const { return toRelative(m_end); }

private:
    int referenceAngle() const;

    int m_start;
    int m_end;
    JPoint m_centre;
    int m_flags;
};
