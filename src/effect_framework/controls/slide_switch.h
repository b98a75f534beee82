#pragma once

#include "effect_framework/controls/position_areas.h"
#include "effect_framework/controls/slider.h"

// A lever with a few positions, which can also be chosen by a click on their labels. Whatever the preferences say, it
// follows the pointer.
class KV_API JSlideSwitch : public JSlider, public JPositionAreas {
public:
    using JSlider::JSlider;

protected:
    bool containsPoint(const JPoint& point) const override;
    bool onMouseDown(const JEvent& event) override { return onMouseMoved(event); }
    bool onMouseMoved(const JEvent& event) override;
};

class KV_API JAnimSlideSwitch : public JSlideSwitch, public JDrawBack, public JDrawAnim {
public:
    using JSlideSwitch::JSlideSwitch;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
