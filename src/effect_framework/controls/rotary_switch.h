#pragma once

#include "effect_framework/controls/dial.h"
#include "effect_framework/controls/position_areas.h"

// A knob with a few positions. A click on a position's label chooses it, too.
class KV_API JRotarySwitch : public JDial, public JPositionAreas {
public:
    using JDial::JDial;

protected:
    Hit hitAt(const JPoint& point) const override;
    JVectorToDegree vector(bool turned) const override;
    float settled(float value) const override;
    bool onMouseDown(const JEvent& event) override;
};

class KV_API JAnimRotarySwitch : public JRotarySwitch, public JDrawBack, public JDrawAnim {
public:
    using JRotarySwitch::JRotarySwitch;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
