#pragma once

#include <span>

#include "effect_framework/drawing/geometry.h"

// The labels around a switch, one for each of its positions. Rectangles count from the control's corner.
class JPositionAreas {
public:
    void setPositions(std::span<const JRect> areas) { m_areas = areas; } // which stay where they are

    int positionAt(const JPoint& point) const // -1: none
    {
        for (std::size_t position = 0; position < m_areas.size(); ++position)
            if (m_areas[position].contains(point))
                return static_cast<int>(position);
        return -1;
    }

private:
    std::span<const JRect> m_areas;
};
