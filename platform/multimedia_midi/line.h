#pragma once

#include <span>

#include "com/api.h"

using MidiBytes = std::span<const unsigned char>;

inline constexpr int serialLineSpeed = 3125; // in bytes a second, for every 5-pin line

// An open output port of a back end. To send, use MidiOutput, which knows how much a line can take.
class KV_API MidiLine {
public:
    virtual ~MidiLine() = default;

    // Sends a piece of a message without waiting. False: it is lost, since the device is away.
    virtual bool write(MidiBytes piece) = 0;
    virtual int bytesPerSecond() const = 0; // 0: there is no limit.
};
