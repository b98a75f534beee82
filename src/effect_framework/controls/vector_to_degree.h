#pragma once

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

// The way of a knob around its centre. Angles are whole degrees, clockwise from straight below the centre; relative
// ones count from the middle of the part that the knob does not reach.
class KV_API JVectorToDegree {
public:
    enum Flag : int {
        ThroughZero = 4, // the way to an end before the start leads over the bottom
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
