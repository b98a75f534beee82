/*
 * Chooses a position from the label under the pointer or, beside the labels, from the pointer's
 * place on the track. A press and a movement take the same path through onMouseMoved(), so the
 * slider's drag state isn't used here.
 */
#include "effect_framework/controls/slide_switch.h"

#include "effect_framework/values/parameter_storage.h"

bool JSlideSwitch::containsPoint(const JPoint& point) const
{
    return positionAt(point - rect().topLeft()) >= 0 || JSlider::containsPoint(point);
}

bool JSlideSwitch::onMouseMoved(const JEvent& event)
{
    if (!(event.buttons & LeftButton))
        return false;
    int position = positionAt(event.point - rect().topLeft());
    if (position < 0)
        position = ::stepIndex(absoluteValueAt(event.point), step());
    // Movement within one position broadcasts nothing.
    if (position != stepIndex())
        broadcastValue(tag(), stepToNormalisedValue(position, step()));
    return true;
}

void JAnimSlideSwitch::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawFrame(canvas, drawRect(), stepIndex());
}

void JAnimSlideSwitch::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledFrame(canvas, drawRect(), stepIndex());
}
