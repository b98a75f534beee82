#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A knob on a straight track, from left to right or, when it is taller than wide, from the bottom up. It is moved in
// one of four ways, as the preferences say.
class KV_API JSlider : public JControl {
public:
    enum DragMode : int {
        Relative, // follows the movement of the hidden pointer
        Jump,     // jumps to the pointer
        KnobOnly, // must be gripped
        Paging,   // beside the knob, goes to the pointer step by step
    };

    JSlider(JGuiEditor& editor, const JRect& rect, int tag);

    virtual void setDragMode(int mode) { m_dragMode = mode; }
    int dragMode() const { return m_dragMode; }
    void setKnobRect(const JRect& knob) { m_knob = knob; } // at the track's start
    JRect knobRect() const;                                // for the value, in the parent's space

protected:
    float absoluteValueAt(const JPoint& point) const;
    virtual float dragValue(const JEvent& event);

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    enum class PageTo { Nothing, Larger, Smaller, Stopped };

    int freeLength() const; // that the knob can move
    int along(const JPoint& point) const { return m_horizontal ? point.x : point.y; }
    float relativeValue(int movement);
    float pagingValue(const JEvent& event);

    const bool m_horizontal;
    int m_dragMode = Relative;
    JRect m_knob;

    // While it is dragged.
    bool m_fine = false;
    bool m_cursorHidden = false;
    float m_startValue = 0;
    float m_pressValue = 0;
    JPoint m_lastPoint;
    int m_pixels = 0;     // moved since the press
    int m_finePixels = 0; // of these, before it became fine
    PageTo m_pageTo = PageTo::Nothing;
    unsigned m_nextPage = 0; // time, 0 before the first
};

class KV_API JKnobSlider : public JSlider, public JDrawKnob, public JDrawBack {
public:
    using JSlider::JSlider;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
