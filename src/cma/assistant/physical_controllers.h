#pragma once

#include "cma/jobs/job_receiver.h"
#include "include/api.h"

namespace CMA {

class Assistant;

// The device's controllers: ribbon, pedals, knobs, switches, and three for the arpeggios. Each has the control change
// that the settings assign to it, so one control change can be for several of them.
class KV_API PhysicalControllers {
public:
    explicit PhysicalControllers(Assistant& assistant) : m_assistant(assistant) {}

    bool isFootController(unsigned char control) const;
    bool isFootSwitch(unsigned char control) const;

    // Hand the value to all controllers with that control change, and answer whether there are any.
    bool receiveControl(unsigned char control, unsigned char value, unsigned groupId, unsigned char part);
    bool receiveArpeggio(unsigned char control, unsigned char value, unsigned char part);

private:
    struct Controller;
    static const Controller controllers[];

    bool isAssigned(unsigned settingIndex, unsigned char control) const;
    bool isReceived(unsigned char part, const char* name, unsigned receiveSwitch) const;
    JOB::Result receive(const Controller& controller, unsigned char value, unsigned groupId, unsigned char part);
    void setKnobValue(unsigned knob, unsigned char value, unsigned char part);

    JOB::Result receiveArpeggioSwitch(unsigned char value, unsigned char part);
    JOB::Result receiveArpeggioHold(unsigned char value, unsigned char part);
    JOB::Result receiveArpeggioType(unsigned char value, unsigned char part);
    bool isTakenByEarlierPart(unsigned char part) const;

    Assistant& m_assistant;
};

} // namespace CMA
