#pragma once

namespace CMA {

// A received control change, for one part.
struct ControlChange {
    unsigned char control; // up to 127
    unsigned char value;
    unsigned groupId; // where it came from
    unsigned char part;
};

} // namespace CMA
