#pragma once

#include <atomic>
#include <chrono>
#include <deque>

#include "memapi/editor_interface.h"

// A device that has been quiet for so long has said everything.
constexpr std::chrono::milliseconds usualQuietTime{500};

// Who holds the device, and what it has still to tell.
struct TrafficState {
    std::atomic<TransferHolder> transferHolder = TransferHolder::Nobody;
    std::deque<int> unreportedModes; // that were chosen here, until the device reports them one by one

    std::atomic<VoiceSlot> justStored; // that a part turns to, and the device has just got from here
    std::atomic<std::chrono::milliseconds> quietTime = usualQuietTime;
};
