#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>

#include <QPointer>

#include "console/frame/editor_state.h"
#include "console/library/voice_slot.h"
#include "memapi/editor_interface.h"

// A device that has been quiet for so long has said everything.
constexpr std::chrono::milliseconds usualQuietTime{500};

// Who holds the device, what may go out, and what the windows share of it.
struct TrafficState {
    std::atomic<TransferHolder> transferHolder = TransferHolder::Nobody;
    std::atomic<bool> outputSuspended = false;
    std::deque<int> unreportedModes; // that were chosen here, until the device reports them one by one

    // A part's new voice is on its way. The mutex is the last one taken.
    struct VoiceChange {
        std::mutex mutex;
        std::condition_variable executed;
        std::optional<std::chrono::steady_clock::time_point> pendingSince;
        bool awaitsDump = false; // in which the device tells what it plays
        std::optional<std::chrono::steady_clock::time_point> arpeggioChoseVoice;
    };
    std::array<VoiceChange, partSum> voiceChanges;
    std::atomic<VoiceSlot> justStored; // that a part turns to, and the device has just got from here
    std::atomic<std::chrono::milliseconds> voiceChangeTime{std::chrono::seconds(5)}; // that the device has for one
    std::atomic<std::chrono::milliseconds> quietTime = usualQuietTime;

    struct NoteCallback {
        ZebIMemAPI::TNoteCallback callback = nullptr;
        QPointer<QObject> receiver;
    };
    NoteCallback noteOn;
    NoteCallback noteOff;
    std::atomic<bool> dialogOpen = false;
    int menuBarDisableCount = 0;
};
