/*
 * Adapts the dial to a few positions: vector() widens the way, settled() rounds a value to its
 * position, and hitAt() sorts a point into label, knob or dead zone. A press on a label broadcasts
 * that position's value before the dial handles the press.
 */
#include "effect_framework/controls/rotary_switch.h"

#include <algorithm>

#include "effect_framework/values/parameter_storage.h"

// Makes the way longer by half a position at each end, so that all positions have equal parts of it.
JVectorToDegree JRotarySwitch::vector(bool turned) const
{
    const JVectorToDegree way = JDial::vector(turned);
    const int start = way.relativeStart();
    const int end = way.relativeEnd();
    // From 45 to 315 with a highest index of 3, half is 270 / 8 = 33, and the way becomes 12 to
    // 348.
    const int half = (end - start) / (2 * ::stepIndex(1, step()) + 2);
    // The limits 1 and 359 keep both ends inside one turn. A start below 0 would wrap round to the
    // far end.
    return {way.toAbsolute(std::max(start - half, 1)), way.toAbsolute(std::min(end + half, 359)), way.centre(),
            way.flags()};
}

float JRotarySwitch::settled(float value) const
{
    return stepToNormalisedValue(::stepIndex(value, step()), step());
}

JDial::Hit JRotarySwitch::hitAt(const JPoint& point) const
{
    // Labels come first, as they can lie outside hitRect().
    if (positionAt(point - rect().topLeft()) >= 0)
        return Hit::Label;
    if (!hitRect().contains(point))
        return Hit::Nothing;
    if (dragMode() != Absolute)
        return Hit::Knob;

    const auto placeOn = [&](const JVectorToDegree& way, float& place) {
        const int start = way.relativeStart();
        const int length = way.relativeEnd() - start;
        const int margin = length / (2 * ::stepIndex(1, step()));
        const int angle = way.relativeAngleOf(point) - start;
        place = static_cast<float>(angle) / static_cast<float>(length);
        return angle >= -margin && angle <= length + margin;
    };
    float place = 0;
    // The knob's other end counts just where it points at the present position. Elsewhere the
    // point is judged by the normal way.
    if (pointerGrab() && placeOn(vector(true), place) && ::stepIndex(place, step()) == stepIndex())
        return Hit::OppositeEnd;
    return placeOn(vector(false), place) ? Hit::Knob : Hit::DeadZone;
}

bool JRotarySwitch::onMouseDown(const JEvent& event)
{
    const int position = positionAt(event.point - rect().topLeft());
    if (position >= 0 && event.buttons & LeftButton)
        broadcastValue(tag(), stepToNormalisedValue(position, step()));
    return JDial::onMouseDown(event);
}

void JAnimRotarySwitch::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawFrame(canvas, drawRect(), stepIndex());
}

void JAnimRotarySwitch::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledFrame(canvas, drawRect(), stepIndex());
}
