#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "com/api.h"

// Knows the notes, the controllers and the pitch bend at any sample of a block, for effects that process sound.
class KV_API JMidiEvent {
public:
    struct State {
        std::array<std::uint8_t, 128> velocities{}; // 0: the note is not held
        std::vector<int> heldNotes;                 // in the order in which they were pressed
        std::array<std::uint8_t, 128> controllers{};
        int pitchBend = 0x2000;

        std::vector<int> heldNotesFromLowest() const;
    };

    void beginBlock() { m_blockLimit = m_changes.size(); } // Only messages that have already come belong to the block.
    void finishBlock();

    void midiMessageAt(int status, int data1, int data2, int time);
    State stateAt(int time) const;
    State latestState() const;   // With the messages that have come since the block began.
    bool notesChanged(int time); // Whether notes have changed since the last call.
    int pendingChanges() const { return static_cast<int>(m_blockLimit); } // The number of changes in the block.
    int nextChange(int time) const;                                       // The time of the next change. -1: none.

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
