#pragma once

#include <vector>

#include <QString>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class JPane;

// The choices of a pane's menu, and the place where the menu opens.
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
    void setSelection(int index); // An unknown index selects nothing.
    int selection() const { return m_selection; }
    void markOnly(int index);
    void setPopupPlacement(Placement placement) { m_placement = placement; }
    Placement popupPlacement() const { return m_placement; }
    void setUserData(int data) { m_userData = data; } // Any number of the caller's.
    int userData() const { return m_userData; }
    JPoint popupPosition(const JPoint& point) const; // The place on the panel. Only AtPoint uses "point".

private:
    const JPane& m_owner;
    std::vector<JMenuItem> m_items;
    int m_selection = -1;
    int m_userData = 0;
    Placement m_placement = BottomRight;
};
