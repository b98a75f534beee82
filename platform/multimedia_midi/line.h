#pragma once

#include <span>

#include "com/api.h"

using MidiBytes = std::span<const unsigned char>;

inline constexpr int serialLineSpeed = 3125; // bytes a second, of every 5-pin line

// An open output port as the machine gives it. Programs send through MidiOutput, which knows how much a line
// can take.
class KV_API MidiLine {
public:
    virtual ~MidiLine() = default;

    // Takes a piece of a message without waiting. False when it is lost, because the device is not there.
    virtual bool write(MidiBytes piece) = 0;
    virtual int bytesPerSecond() const = 0; // 0: as fast as one likes
};
