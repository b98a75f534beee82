#pragma once

#include "com/api.h"

class QWheelEvent;

// Counts the notches by which a wheel was turned, upwards positive. Fine wheels and touchpads send a notch
// in many small parts. With several steps for a notch, a part of a notch can already be a step.
class KV_API WheelNotches {
public:
    int take(const QWheelEvent& event, int stepsPerNotch = 1);

private:
    int m_angle = 0; // what is left, less than a step
};
