#pragma once

#include <vector>

#include <QString>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class JPane;

// The list of choices that a pane can offer in a menu, and where that menu opens.
class KV_API JMatrixMenuImp {
public:
    enum Placement { TopLeft = 1, BottomLeft, TopRight, BottomRight, TopCentre, BottomCentre, AtPoint };

    struct JMenuItem {
        QString text;
        bool marked = false;
        bool enabled = true;
    };

    explicit JMatrixMenuImp(const JPane& owner) : m_owner(owner) {}

    std::vector<JMenuItem>& items() { return m_items; }
    void setSelection(int index); // one that does not exist: none
    int selection() const { return m_selection; }
    void markOnly(int index);
    void setPopupPlacement(Placement placement) { m_placement = placement; }
    Placement popupPlacement() const { return m_placement; }
    void setUserData(int data) { m_userData = data; } // the caller's own
    int userData() const { return m_userData; }
    JPoint popupPosition(const JPoint& point) const; // on the panel; the point is for AtPoint

private:
    const JPane& m_owner;
    std::vector<JMenuItem> m_items;
    int m_selection = -1;
    int m_userData = 0;
    Placement m_placement = BottomRight;
};
