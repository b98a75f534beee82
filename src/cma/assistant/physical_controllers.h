#pragma once

#include "cma/assistant/control_change.h"
#include "com/api.h"

namespace CMA {

class Assistant;

// The device's controllers: ribbon, pedals, knobs, switches, and three for the arpeggios. Each has the control change
// that the settings assign to it, so one control change can be for several of them.
class KV_API PhysicalControllers {
public:
    explicit PhysicalControllers(Assistant& assistant) : m_assistant(assistant) {}

    bool isFootController(unsigned char control) const;
    bool isFootSwitch(unsigned char control) const;

    // Pass the value to all controllers with that control change. False if there are none.
    bool receiveControl(const ControlChange& change);
    bool receiveArpeggio(const ControlChange& change);

private:
    struct Controller;
    static const Controller controllers[];

    bool isAssigned(unsigned setting, unsigned char control) const;
    bool isReceived(const ControlChange& change, const char* name, unsigned receiveSwitch) const;
    void receive(const Controller& controller, const ControlChange& change);
    void setKnobValue(unsigned knob, const ControlChange& change);

    bool isArpeggioReceived(const ControlChange& change, const char* name) const;
    void receiveArpeggioSwitch(const ControlChange& change);
    void receiveArpeggioHold(const ControlChange& change);
    void receiveArpeggioType(const ControlChange& change);
    bool isTakenByEarlierPart(unsigned char part) const;

    Assistant& m_assistant;
};

} // namespace CMA
