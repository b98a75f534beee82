/*
 * Moves a knob along a track, with values from 0 to 1. onMouseDown() sets up the state of the
 * drag, and onMouseMoved() turns each later event into a value through dragValue(), which pages or
 * follows the movement. A new value is broadcast, and the knob's place is derived from value()
 * again.
 */
#include "effect_framework/controls/slider.h"

#include <algorithm>

#include "effect_framework/controls/linear_drag.h"

JSlider::JSlider(JGuiEditor& editor, const JRect& rect, int tag)
    : JControl(editor, rect, tag), m_orientation(rect.height() > rect.width() ? Inverted : Horizontal)
{
    // The knob begins as a square as wide as the track's narrow side.
    const int thickness = std::min(rect.width(), rect.height());
    m_knob = {0, 0, thickness, thickness};
}

JRect JSlider::knobRect() const
{
    // Adding 0.5 rounds to the nearest pixel. With a free length of 100, the value 0.75 lies at
    // 75, or at 25 if inverted.
    const int way = static_cast<int>(turned(value()) * static_cast<float>(freeLength()) + 0.5F);
    return m_knob.movedBy(rect().topLeft() + (m_orientation & Horizontal ? JPoint{way, 0} : JPoint{0, way}));
}

float JSlider::absoluteValueAt(const JPoint& point) const
{
    // Half the knob is taken off so that its middle lies under the pointer. On a track of 120 with
    // a knob of 20, a point at 70 gives 60 / 100 = 0.6.
    const int place = along(point - rect().topLeft()) - lengthOf(m_knob) / 2;
    return turned(std::clamp(static_cast<float>(place) / static_cast<float>(freeLength()), 0.0F, 1.0F));
}

bool JSlider::onMouseDown(const JEvent& event)
{
    const bool onKnob = knobRect().contains(event.point);
    if (!(event.buttons & LeftButton) || (m_dragMode == KnobOnly && !onKnob))
        return false;
    m_fine = isFine(event.modifiers);
    m_startValue = m_pressValue = value();
    m_lastPoint = event.point;
    m_pixels = m_finePixels = 0;
    m_pageTo = PageTo::Nothing;
    m_nextPage = 0;

    const float pointed = absoluteValueAt(event.point);
    if (m_dragMode == Jump) {
        // With Shift held, the knob stays where it is, but the pointed value is kept for the
        // moment when Shift is released.
        m_pressValue = pointed;
        if (!m_fine) {
            m_startValue = pointed;
            broadcastValue(tag(), pointed);
        }
        return true;
    }
    if (m_dragMode == Relative) {
        event.imp.hideCursor();
        m_cursorHidden = true;
    } else if (m_dragMode == Paging && !onKnob) {
        m_pageTo = pointed > value() ? PageTo::Larger : PageTo::Smaller;
    }
    // The press counts as a first movement, so that paging makes its first step at once.
    return onMouseMoved(event);
}

bool JSlider::onMouseMoved(const JEvent& event)
{
    // A movement without the button ends the drag, so that the pointer is shown again even if no
    // release arrived.
    if (!(event.buttons & LeftButton)) {
        onMouseUp(event);
        return false;
    }
    // The change comes first, so that this movement already counts at the new rate.
    if (m_fine != isFine(event.modifiers))
        changeFineness();
    if (const float dragged = dragValue(event); dragged != value())
        broadcastValue(tag(), dragged);
    m_lastPoint = event.point;
    return true;
}

void JSlider::changeFineness()
{
    m_fine = !m_fine;
    if (m_dragMode == Relative) {
        m_startValue = value();
        m_pixels = 0;
    } else {
        // When Shift is released, the knob goes to where it would be if Shift had not been held.
        m_startValue = m_fine ? value() : m_pressValue;
        // Pixels up to here are left out of the fine movement. After 30 normal and 10 fine pixels
        // on a free length of 100, the knob has moved by 0.1 * 0.25 = 0.025 since Shift was
        // pressed.
        m_finePixels = m_fine ? m_pixels : 0;
    }
}

float JSlider::dragValue(const JEvent& event)
{
    if (m_pageTo != PageTo::Nothing)
        return pagingValue(event);
    const int movement = along(m_cursorHidden ? event.imp.takeMovement() : event.point - m_lastPoint);
    // Pixel coordinates grow to the right and downwards, so an inverted track needs the opposite
    // sign.
    return relativeValue(m_orientation & Inverted ? -movement : movement);
}

float JSlider::relativeValue(int movement)
{
    if (movement == 0)
        return value();
    m_pixels += movement;
    const float way = static_cast<float>(m_pixels - m_finePixels) / static_cast<float>(freeLength());
    const float moved = std::clamp(m_startValue + way * (m_fine ? fineFactor : 1), 0.0F, 1.0F);
    // A hidden pointer doesn't first have to come back to the end: the way back counts at once.
    if (m_dragMode == Relative && ((moved <= 0 && m_pixels < 0) || (moved >= 1 && m_pixels > 0))) {
        m_startValue = moved;
        m_pixels = 0;
    }
    return moved;
}

float JSlider::pagingValue(const JEvent& event)
{
    constexpr int firstPause = 500;
    constexpr int pause = 30;
    if (m_pageTo == PageTo::Stopped || m_nextPage > event.time)
        return value();
    const float pointed = absoluteValueAt(event.point);
    const bool larger = m_pageTo == PageTo::Larger;
    // The direction is fixed at the press. Once the value reaches the pointer, paging stays
    // stopped until the next press, or the knob would swing around the pointer.
    if (larger ? pointed <= value() : pointed >= value()) {
        m_pageTo = PageTo::Stopped;
        return value();
    }
    // The long pause follows the first step. Later steps wait 30, or 30 / 0.25 = 120 with Shift.
    m_nextPage = event.time + (m_nextPage == 0 ? firstPause : m_fine ? static_cast<int>(pause / fineFactor) : pause);
    return stepValue(value(), larger ? 1 : -1);
}

void JSlider::onMouseUp(const JEvent& event)
{
    if (m_cursorHidden)
        event.imp.showCursor();
    m_cursorHidden = false;
}

void JKnobSlider::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawKnob(canvas, knobRect());
}

void JKnobSlider::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledKnob(canvas, knobRect());
}
