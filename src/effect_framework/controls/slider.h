#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A knob on a track. It can be moved in four ways. The preferences choose one.
class KV_API JSlider : public JControl {
public:
    enum DragMode : int {
        Relative, // the knob follows the movement of the hidden pointer
        Jump,     // the knob jumps to the pointer
        KnobOnly, // the knob itself must be gripped
        Paging,   // while the button is held beside the knob, the knob goes step by step to the pointer
    };

    enum Orientation : int {
        Horizontal = 1, // without this flag: vertical
        Inverted = 8,   // larger values are at the left or above
    };

    // At first, larger values are at the right, or above if the track is taller than wide.
    JSlider(JGuiEditor& editor, const JRect& rect, int tag);

    void setOrientation(int flags) { m_orientation = flags; }
    int orientation() const { return m_orientation; }
    void setDragMode(int mode) { m_dragMode = mode; }
    void setSliderMode(int mode) override { setDragMode(mode); }
    // The knob's place at the track's start, from the control's corner.
    void setKnobRect(const JRect& knob) { m_knob = knob; }
    JRect knobRect() const; // The knob's place for the present value, in the parent's space.

protected:
    float absoluteValueAt(const JPoint& point) const;

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    enum class PageTo { Nothing, Larger, Smaller, Stopped };

    int along(const JPoint& way) const { return m_orientation & Horizontal ? way.x : way.y; }
    int lengthOf(const JRect& rect) const { return along({rect.width(), rect.height()}); }
    int freeLength() const { return lengthOf(rect()) - lengthOf(m_knob); }
    float turned(float value) const { return m_orientation & Inverted ? 1 - value : value; }
    void changeFineness();
    float dragValue(const JEvent& event);
    float relativeValue(int movement);
    float pagingValue(const JEvent& event);

    int m_orientation;
    int m_dragMode = Relative;
    JRect m_knob;

    // The state of a drag.
    bool m_fine = false;
    float m_startValue = 0;
    float m_pressValue = 0; // the value that the press would give without Shift
    JPoint m_lastPoint;
    int m_pixels = 0;     // movement towards larger values since the press
    int m_finePixels = 0; // m_pixels when Shift was pressed
    PageTo m_pageTo = PageTo::Nothing;
    unsigned m_nextPage = 0; // time of the next step; 0 before the first one
    bool m_cursorHidden = false;
};

class KV_API JKnobSlider : public JSlider, public JDrawKnob, public JDrawBack {
public:
    using JSlider::JSlider;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
