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

    // The data are those before the message's end, as many as the message has.
    virtual JOB::Result parameterChange(Assistant&, const Address&, std::span<const unsigned char> /*data*/)
    {
        return JOB::NotHandled;
    }
    virtual JOB::Result request(Assistant&, const Address&) { return JOB::NotHandled; }
    // A change of another length is not handed over.
    virtual bool checkLength(std::span<const unsigned char> /*data*/) const { return true; }
};

} // namespace CMA
