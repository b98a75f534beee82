/*
 * Draws a control that is nothing but its background: an enabled one and a disabled one use
 * different JDrawBack calls, both over the control's drawRect().
 */
#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A control that the user can't change.
class KV_API JPicture : public JControl {
public:
    JPicture(JGuiEditor& editor, const JRect& rect, int tag);
};

class KV_API JBitmapPicture : public JPicture, public JDrawBack {
public:
    using JPicture::JPicture;

protected:
    void drawEnabled(JCanvas& canvas) override { drawBack(canvas, drawRect()); }
    void drawDisabled(JCanvas& canvas) override { drawDisabledBack(canvas, drawRect()); }
};
