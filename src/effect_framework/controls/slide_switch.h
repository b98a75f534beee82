#pragma once

#include "effect_framework/controls/position_areas.h"
#include "effect_framework/controls/slider.h"

// A lever with a few positions. A click on a position's label chooses it, too. The lever always follows the pointer,
// whatever the preferences say.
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
