#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>

#include "com/api.h"
#include "console/name_map/editor_state.h"

// Knows which parts wait for a new voice. A voice changes in steps: the device is asked for it, some time later the
// device model has it, and for some voices a dump of the device follows and replaces what the model has.
class KV_API VoiceChanges {
public:
    void begin(int part);
    void end(int part, bool byDump = false); // While a dump is awaited, only a call with byDump ends the change.
    void setDumpAwaited(int part, bool awaited);
    // Whether the part waits for a new voice. Its edits are not marked meanwhile. False after the longest time, since
    // the voice must have got lost.
    bool isPending(int part);
    bool wait(int part); // Waits for the end of the change. False when the device doesn't answer.
    void setLongestTime(std::chrono::milliseconds time) { m_longestTime = time; } // Sets how long one change may take.

    // An arpeggio type can choose the part's voice, in the editor and in the device. The device then reports a choice
    // that the editor knows already.
    void noteChosenByArpeggio(int part);
    // Forgets this choice. Call it when the device reports the part's voice. False: the choice was made within the
    // longest time, so the report only repeats it.
    bool replyTimeoutElapsed(int part);

private:
    struct Change {
        std::mutex mutex; // no other one is locked while this one is
        std::condition_variable ended;
        std::optional<std::chrono::steady_clock::time_point> pendingSince;
        bool awaitsDump = false; // a dump with the voice that the device plays
        std::optional<std::chrono::steady_clock::time_point> chosenByArpeggio;
    };

    std::array<Change, partSum> m_changes;
    std::atomic<std::chrono::milliseconds> m_longestTime{std::chrono::seconds(5)};
};
