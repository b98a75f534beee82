#pragma once

#include "cma/assistant/assistant.h"

// What the user does on the device's panel, as far as it has no place in the device's memory.
namespace CMA {

struct Operation {
    Address address;
    unsigned dataSum; // a change with less is not handed over
    JOB::Result (*change)(Assistant&, std::span<const unsigned char> data);
    JOB::Result (*request)(Assistant&);
};

extern const std::span<const Operation> panelOperations;

} // namespace CMA
