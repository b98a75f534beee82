#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// Shows the level of a meter channel. The tag is the channel's number.
class KV_API JAnimVuMeter : public JControl, public JDrawBack, public JDrawAnim {
public:
    JAnimVuMeter(JGuiEditor& editor, const JRect& rect, int tag);

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
