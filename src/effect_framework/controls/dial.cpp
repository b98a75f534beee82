/*
 * Turns mouse drags into values from 0 to 1 for a knob and draws the knob as a frame of a film
 * strip. A press finds out which end is gripped, stores the start of the drag and, in the Absolute
 * mode, moves the knob to the pointer at once. Later moves are added up from that start and not
 * from the current value, so small ones aren't lost when the knob can stand only at certain
 * values. A value is sent only if it settles on a new place.
 */
#include "effect_framework/controls/dial.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "widgets/foundation/knob_middle.h"

JDial::JDial(JGuiEditor& editor, const JRect& rect, int tag)
    : JControl(editor, rect, tag), m_centre{rect.width() / 2, rect.height() / 2}
{
}

void JDial::setAngleRange(int start, int end)
{
    m_startAngle = start;
    m_endAngle = end;
}

JVectorToDegree JDial::vector(bool turned) const
{
    // The opposite end is half a turn away: a way from 225 to 315 becomes one from 45 to 135.
    const int turn = turned ? 180 : 0;
    return {m_startAngle - turn, m_endAngle - turn, rect().topLeft() + m_centre, m_vectorFlags};
}

JDial::Hit JDial::hitAt(const JPoint& point) const
{
    if (!hitRect().contains(point))
        return Hit::Nothing;
    if (m_dragMode != Absolute || !m_pointerGrab)
        return Hit::Knob;
    const JVectorToDegree way = vector(true);
    const auto length = static_cast<float>(way.relativeEnd() - way.relativeStart());
    const int gripped = way.relativeStart() + static_cast<int>(value() * length);
    return std::abs(way.relativeAngleOf(point) - gripped) <= m_grabTolerance ? Hit::OppositeEnd : Hit::Knob;
}

void JDial::broadcast(float value)
{
    if (const float possible = settled(value); possible != this->value())
        broadcastValue(tag(), possible);
}

void JDial::startDrag()
{
    m_startValue = value();
    m_angle = 0;
    m_linearDrag.start(value());
}

// If the pointer is past an end of the way, the knob stays there until the pointer comes back.
void JDial::jumpTo(const JPoint& point)
{
    const JVectorToDegree way = vector(m_turned);
    const int angle = way.relativeAngleOf(point);
    const int reached = std::clamp(angle, way.relativeStart(), way.relativeEnd());
    m_startValue =
        static_cast<float>(reached - way.relativeStart()) / static_cast<float>(way.relativeEnd() - way.relativeStart());
    // Keeps what the pointer has overshot. On a way from 0 to 300, an angle of 320 gives the value
    // 1 and m_angle 20, so the pointer has to come back 20 degrees before the knob moves.
    m_angle = angle - reached;
}

bool JDial::onMouseDown(const JEvent& event)
{
    const Hit hit = hitAt(event.point);
    if (hit == Hit::DeadZone || !(event.buttons & LeftButton))
        return false;
    m_fine = isFine(event.modifiers);
    m_turned = hit == Hit::OppositeEnd;
    m_lastPoint = event.point;
    startDrag();
    if (m_dragMode == Linear) {
        event.imp.hideCursor();
        m_cursorHidden = true;
    } else if (m_dragMode == Absolute && !m_fine && hit != Hit::Label) {
        jumpTo(event.point);
        broadcast(m_startValue);
    }
    return true;
}

bool JDial::onMouseMoved(const JEvent& event)
{
    // A move without the left button ends the drag, so a hidden cursor comes back even if no
    // release was reported.
    if (!(event.buttons & LeftButton)) {
        onMouseUp(event);
        return false;
    }
    // Starts afresh at the current value. Otherwise the new factor would apply to the whole angle
    // gathered so far, and the knob would leap.
    if (m_fine != isFine(event.modifiers)) {
        m_fine = !m_fine;
        startDrag();
        if (m_dragMode == Absolute && !m_fine)
            jumpTo(event.point);
    }
    broadcast(dragValue(event));
    return true;
}

float JDial::dragValue(const JEvent& event)
{
    if (!m_cursorHidden)
        return circularDragValue(event.point);
    // y grows downwards, so it is subtracted to make an upward move raise the value.
    const JPoint movement = event.imp.takeMovement();
    return m_linearDrag.drag(*this, movement.x - movement.y, m_fine);
}

float JDial::circularDragValue(const JPoint& point)
{
    const JVectorToDegree way = vector(m_turned);
    const JPoint before = std::exchange(m_lastPoint, point);
    const JPoint fromMiddle = before - way.centre();
    // Crossing the zero angle makes this jump: from 350 to 10 it is -340, which (-340 + 540) % 360
    // - 180 below turns into 20.
    const int turn = way.relativeAngleOf(point) - way.relativeAngleOf(before);
    // Near the middle, a tiny move can swing the angle widely, so the knob goes to the pointer
    // instead of adding the turn.
    if (m_dragMode == Absolute && !m_fine && isInKnobMiddle(fromMiddle.x, fromMiddle.y))
        jumpTo(point);
    else if (turn == 0)
        return value();
    else
        m_angle += (turn + 540) % 360 - 180; // The shorter way round.
    const auto wholeWay = static_cast<float>(way.relativeEnd() - way.relativeStart());
    const float turned = static_cast<float>(m_angle) * (m_fine ? fineFactor : 1) / wholeWay;
    return std::clamp(m_startValue + turned, 0.0F, 1.0F);
}

void JDial::onMouseUp(const JEvent& event)
{
    if (m_cursorHidden)
        event.imp.showCursor();
    m_cursorHidden = false;
}

static int frameOf(float value, int frameCount)
{
    // Rounds to the nearest frame: with 31 frames, 0.52 gives 15.6 + 0.5 and so frame 16.
    return static_cast<int>(value * static_cast<float>(frameCount - 1) + 0.5F);
}

void JAnimDial::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawFrame(canvas, drawRect(), frameOf(value(), frameCount()));
}

void JAnimDial::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledFrame(canvas, drawRect(), frameOf(value(), disabledFrameCount()));
}
