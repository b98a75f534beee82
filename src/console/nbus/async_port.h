#pragma once

#include <cstdint>

// A port of the network that the device can be reached by.
struct AsyncPort {
    std::uint64_t device = 0;
    int port = 0;

    bool operator==(const AsyncPort&) const = default;
};
