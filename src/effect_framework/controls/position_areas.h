#pragma once

#include <span>

#include "effect_framework/drawing/geometry.h"

// The labels around a switch, one for each position. The rectangles count from the control's corner.
class JPositionAreas {
public:
    void setPositions(std::span<const JRect> areas) { m_areas = areas; } // The rectangles are not copied.

    int positionAt(const JPoint& point) const // -1: no label
    {
        for (std::size_t position = 0; position < m_areas.size(); ++position)
            if (m_areas[position].contains(point))
                return static_cast<int>(position);
        return -1;
    }

private:
    std::span<const JRect> m_areas;
};
