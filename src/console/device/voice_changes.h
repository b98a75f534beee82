#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>

#include "com/api.h"
#include "console/name_map/editor_state.h"

// Which parts wait for a new voice. One changes in steps: it is asked for, some time later the device model has it, and
// for some voices a dump of the device follows, which replaces what the model has.
class KV_API VoiceChanges {
public:
    void begin(int part);
    void end(int part, bool byDump = false); // unless the dump is awaited that alone ends it
    void setDumpAwaited(int part, bool awaited);
    bool isPending(int part); // not for good: a voice that never arrives must not keep people's edits from being marked
    bool wait(int part);      // for its end; false when the device doesn't answer
    void setLongestTime(std::chrono::milliseconds time) { m_longestTime = time; } // that the device has for one

    // An arpeggio type can choose the voice, here and in the device, which then reports what it did. That report is no
    // news: replyTimeoutElapsed() is false for it, once.
    void noteChosenByArpeggio(int part);
    bool replyTimeoutElapsed(int part);

private:
    struct Change {
        std::mutex mutex; // the last one taken
        std::condition_variable ended;
        std::optional<std::chrono::steady_clock::time_point> pendingSince;
        bool awaitsDump = false; // in which the device tells what it plays
        std::optional<std::chrono::steady_clock::time_point> chosenByArpeggio;
    };

    std::array<Change, partSum> m_changes;
    std::atomic<std::chrono::milliseconds> m_longestTime{std::chrono::seconds(5)};
};
