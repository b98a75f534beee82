#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "com/api.h"

// What notes, controllers and pitch bend are at any sample of a block. Effects that process sound ask for it.
class KV_API JMidiEvent {
public:
    struct State {
        std::array<std::uint8_t, 128> velocities{}; // 0: the note is not held
        std::vector<int> heldNotes;                 // in the order in which they were pressed
        std::array<std::uint8_t, 128> controllers{};
        int pitchBend = 0x2000;

        std::vector<int> heldNotesFromLowest() const;
    };

    void beginBlock() { m_blockLimit = m_changes.size(); } // what has come by now belongs to the block
    void finishBlock();

    void midiMessageAt(int status, int data1, int data2, int time);
    State stateAt(int time) const;
    State latestState() const;                                            // with what has come since the block began
    bool notesChanged(int time);                                          // since the last call
    int pendingChanges() const { return static_cast<int>(m_blockLimit); } // in the block
    int nextChange(int time) const;                                       // its time; -1: none

    void setWatchedController(int controller) { m_watchedController = controller; }
    int watchedControllerValue(int time) const { return stateAt(time).controllers.at(m_watchedController); }

private:
    struct Change {
        int status;
        int data1;
        int data2;
        int time;
    };

    static void apply(const Change& change, State& state);

    State m_blockStart;
    State m_lastAsked;
    std::vector<Change> m_changes;
    std::size_t m_blockLimit = 0;
    int m_watchedController = 0;
};
