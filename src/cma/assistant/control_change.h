#pragma once

namespace CMA {

// A received control change, for one part.
struct ControlChange {
    unsigned char control; // up to 127
    unsigned char value;
    unsigned groupId; // says where the message came from (MessageSource)
    unsigned char part;
};

} // namespace CMA
