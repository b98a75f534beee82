#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "com/api.h"

// What notes, controllers and pitch bend are at any sample of a block. Effects that process sound ask for it.
class KV_API JMidiEvent {
public:
    void beginBlock();  // what has come by now belongs to this block
    void finishBlock(); // and is over

    void midiMessageAt(int status, int data1, int data2, int time);

    int noteVelocity(int note, int time) const; // 0 when it is not held
    std::vector<int> heldNotes(int time) const; // in the order in which they were pressed
    int controllerValue(int controller, int time) const;
    int pitchBend(int time) const;

    void setWatchedController(int controller) { m_watchedController = controller; }
    int watchedControllerValue(int time) const { return controllerValue(m_watchedController, time); }

private:
    struct Change {
        int status = 0; // without the channel
        int data1 = 0;
        int data2 = 0;
        int time = 0;
    };
    struct State {
        std::array<std::uint8_t, 128> velocities{};
        std::vector<int> heldNotes;
        std::array<std::uint8_t, 128> controllers{};
        int pitchBend = 0x2000;

        void apply(const Change& change);
    };

    State stateAt(int time) const;

    State m_blockStart;
    std::vector<Change> m_changes;
    std::size_t m_blockLimit = 0; // of the changes that belong to the block
    int m_watchedController = 0;
};
