/*
 * Turns mouse events on a two-sided switch into parameter values and draws the frame of the
 * present side. A press is treated as a first move, which chooses a side at once, while the narrow
 * middle waits for the release.
 */
#include "effect_addons/compressor/toggle_switch.h"

#include "effect_framework/values/parameter_storage.h"

namespace {

// Between the two limits lie the places 29 to 31, the middle of a switch 60 wide.
constexpr int leftEnd = 28; // the end of the left side, from the switch's corner
constexpr int rightStart = 32;

} // namespace

void JToggleSwitch::choose(int side)
{
    // Without this test a drag along one side would send the same value again with each move.
    if (side != stepIndex())
        broadcastValue(tag(), stepToNormalisedValue(side, step()));
}

bool JToggleSwitch::onMouseDown(const JEvent& event)
{
    return event.buttons & LeftButton && onMouseMoved(event);
}

bool JToggleSwitch::onMouseMoved(const JEvent& event)
{
    if (!(event.buttons & LeftButton)) {
        onMouseUp(event);
        return false;
    }
    const int place = event.point.x - rect().left;
    if (place <= leftEnd)
        choose(Left);
    else if (place >= rightStart)
        choose(Right);
    return true;
}

void JToggleSwitch::onMouseUp(const JEvent& event)
{
    const int place = event.point.x - rect().left;
    if (place > leftEnd && place < rightStart)
        choose(stepIndex() == Left ? Right : Left);
}

void JAnimToggleSwitch::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawFrame(canvas, drawRect(), stepIndex());
}
