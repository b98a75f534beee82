#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A rocker switch with two sides. A click on a side chooses this side. A click in the middle turns the switch over.
class JToggleSwitch : public JControl {
public:
    using JControl::JControl;

protected:
    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    enum Side { Left, Right };

    void choose(int side);
};

class JAnimToggleSwitch : public JToggleSwitch, public JDrawBack, public JDrawAnim {
public:
    using JToggleSwitch::JToggleSwitch;

protected:
    void drawEnabled(JCanvas& canvas) override;
};
