#pragma once

#include "cma/assistant/assistant.h"

// What the user does at the device's panel, as far as it is no parameter in the device's memory.
namespace CMA {

struct Operation {
    Address address;
    unsigned dataSum; // a change with less data is ignored
    JOB::Result (*change)(Assistant&, std::span<const unsigned char> data);
    JOB::Result (*request)(Assistant&);
};

extern const std::span<const Operation> panelOperations;

} // namespace CMA
