#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A knob on a track, which is moved in one of four ways, as the preferences say.
class KV_API JSlider : public JControl {
public:
    enum DragMode : int {
        Relative, // follows the movement of the hidden pointer
        Jump,     // jumps to the pointer
        KnobOnly, // must be gripped
        Paging,   // goes step by step to a pointer that is held beside it
    };

    enum Orientation : int {
        Horizontal = 1, // else vertical
        Inverted = 8,   // larger values lie further left or up
    };

    // To the right, on a track that is taller than wide upwards.
    JSlider(JGuiEditor& editor, const JRect& rect, int tag);

    void setOrientation(int flags) { m_orientation = flags; }
    int orientation() const { return m_orientation; }
    void setDragMode(int mode) { m_dragMode = mode; }
    void setSliderMode(int mode) override { setDragMode(mode); }
    void setKnobRect(const JRect& knob) { m_knob = knob; } // at the track's start, from the control's corner
    JRect knobRect() const;                                // for the value, in the parent's space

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
    float m_pressValue = 0; // where it was, or where it has jumped to
    JPoint m_lastPoint;
    int m_pixels = 0;     // moved towards larger values since the press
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
