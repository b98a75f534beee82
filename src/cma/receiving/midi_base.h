#pragma once

#include <span>

#include "cma/foundation/job_receiver.h"
#include "cma/foundation/message_spec.h"

namespace CMA {

class Assistant;

// Takes the parameter changes and requests for one address of the device, or for all addresses below one.
class KV_API MIDIBase {
public:
    MIDIBase() = default;
    MIDIBase(const MIDIBase&) = delete;
    MIDIBase& operator=(const MIDIBase&) = delete;
    virtual ~MIDIBase() = default;

    // The data end before F7.
    virtual JOB::Result parameterChange(Assistant&, const Address&, std::span<const unsigned char> /*data*/)
    {
        return JOB::NotHandled;
    }
    virtual JOB::Result request(Assistant&, const Address&) { return JOB::NotHandled; }
    // A change is ignored if this returns false.
    virtual bool checkLength(std::span<const unsigned char> /*data*/) const { return true; }
};

} // namespace CMA
