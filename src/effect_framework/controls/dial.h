#pragma once

#include <algorithm>

#include "effect_framework/controls/linear_drag.h"
#include "effect_framework/controls/vector_to_degree.h"
#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// A knob that can be turned in three ways. The preferences choose one.
class KV_API JDial : public JControl {
public:
    enum DragMode : int {
        Absolute, // the knob jumps to the pointer
        Circular, // the knob turns by the same angle as the pointer
        Linear,   // moving the hidden pointer up or right turns the knob up
    };

    JDial(JGuiEditor& editor, const JRect& rect, int tag);

    void setDragMode(int mode) { m_dragMode = mode; }
    void setDialMode(int mode) override { setDragMode(mode); }
    int dragMode() const { return m_dragMode; }
    void setAngleRange(int start, int end);
    // Counts from the control's corner. At first, it is the control's middle.
    void setCentre(const JPoint& centre) { m_centre = centre; }
    void setVectorFlags(int flags) { m_vectorFlags = flags; } // See JVectorToDegree::Flag.
    int vectorFlags() const { return m_vectorFlags; }

    // True: the knob can also be gripped at the end opposite its pointer. The tolerance is on either side of this end.
    void setPointerGrab(bool grab) { m_pointerGrab = grab; }
    bool pointerGrab() const { return m_pointerGrab; }
    void setGrabTolerance(int degrees) { m_grabTolerance = std::clamp(degrees, 0, 90); }
    int grabTolerance() const { return m_grabTolerance; }

protected:
    enum class Hit { Nothing, Knob, OppositeEnd, DeadZone, Label };

    virtual Hit hitAt(const JPoint& point) const;
    // Returns the knob's way, which tells the angle for a place on the panel. turned: the way of the end opposite the
    // pointer, which the user can hold, too.
    virtual JVectorToDegree vector(bool turned) const;
    virtual float settled(float value) const { return value; } // Returns the nearest value where the knob can stand.

    bool containsPoint(const JPoint& point) const override { return hitAt(point) != Hit::Nothing; }
    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    void startDrag();
    void jumpTo(const JPoint& point);
    float dragValue(const JEvent& event);
    float circularDragValue(const JPoint& point);
    void broadcast(float value);

    int m_dragMode = Absolute;
    int m_startAngle = 30;
    int m_endAngle = 330;
    JPoint m_centre;
    int m_vectorFlags = JVectorToDegree::ThroughZero;
    bool m_pointerGrab = false;
    int m_grabTolerance = 30;

    // The state of a drag.
    bool m_fine = false;
    bool m_turned = false; // the end opposite the pointer is held
    bool m_cursorHidden = false;
    float m_startValue = 0;
    JPoint m_lastPoint;
    int m_angle = 0; // how far the knob was turned since the start
    JLinearDrag m_linearDrag;
};

class KV_API JAnimDial : public JDial, public JDrawBack, public JDrawAnim {
public:
    using JDial::JDial;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
