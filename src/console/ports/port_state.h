#pragma once

#include <array>
#include <cstdint>

#include <QUuid>

class TMIDIProxyInOut;

// A port of the network that the device can be reached by.
struct AsyncPort {
    std::uint64_t device = 0;
    int port = 0;

    bool operator==(const AsyncPort&) const = default;
};

// The ports that this memory interface uses. Port 0 carries notes, port 1 talks to the device.
struct PortState {
    TMIDIProxyInOut* devicePort = nullptr; // port 1; port 0 is the base interface's
    std::array<QUuid, 4> reserved;         // input and output of port 0, then of port 1
    AsyncPort asyncPort;
};
