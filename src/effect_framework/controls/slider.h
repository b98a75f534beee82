#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A knob on a track from left to right, which is moved in one of four ways, as the preferences say.
class KV_API JSlider : public JControl {
public:
    enum DragMode : int {
        Relative, // follows the movement of the hidden pointer
        Jump,     // jumps to the pointer
        KnobOnly, // must be gripped
        Paging,   // goes step by step to a pointer that is held beside it
    };

    using JControl::JControl;

    void setDragMode(int mode) { m_dragMode = mode; }
    void setKnobRect(const JRect& knob) { m_knob = knob; } // at the track's start, from the control's corner
    JRect knobRect() const;                                // for the value, in the parent's space

protected:
    float absoluteValueAt(const JPoint& point) const;

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    enum class PageTo { Nothing, Larger, Smaller, Stopped };

    int freeLength() const { return rect().width() - m_knob.width(); }
    void changeFineness();
    float dragValue(const JEvent& event);
    float relativeValue(int movement);
    float pagingValue(const JEvent& event);

    int m_dragMode = Relative;
    JRect m_knob;

    // The state of a drag.
    bool m_fine = false;
    float m_startValue = 0;
    float m_pressValue = 0; // where it was, or where it has jumped to
    int m_lastX = 0;
    int m_pixels = 0;     // moved since the press
    int m_finePixels = 0; // of these, before it became fine
    PageTo m_pageTo = PageTo::Nothing;
    unsigned m_nextPage = 0; // time, 0 before the first
    bool m_cursorHidden = false;
};

class KV_API JKnobSlider : public JSlider, public JDrawKnob, public JDrawBack {
public:
    using JSlider::JSlider;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
