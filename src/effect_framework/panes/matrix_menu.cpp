#include "effect_framework/panes/matrix_menu.h"

#include "effect_framework/panes/pane.h"

void JMatrixMenuImp::setSelection(int index)
{
    m_selection = index >= 0 && index < static_cast<int>(m_items.size()) ? index : -1;
}

void JMatrixMenuImp::markOnly(int index)
{
    for (int item = 0; item < static_cast<int>(m_items.size()); ++item)
        m_items[item].marked = item == index;
}

JPoint JMatrixMenuImp::popupPosition(const JPoint& point) const
{
    const JRect rect = m_owner.hitRect();
    const int centre = (rect.left + rect.right) / 2;
    const auto place = [&]() -> JPoint {
        switch (m_placement) {
        case TopLeft:
            return {rect.left, rect.top};
        case BottomLeft:
            return {rect.left, rect.bottom};
        case TopRight:
            return {rect.right, rect.top};
        case BottomRight:
            return {rect.right, rect.bottom};
        case TopCentre:
            return {centre, rect.top};
        case BottomCentre:
            return {centre, rect.bottom};
        case AtPoint:
            break;
        }
        return point;
    };
    return place() + m_owner.origin();
}
