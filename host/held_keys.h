#pragma once

#include <array>
#include <map>
#include <vector>

#include "multimedia_midi/line.h"

// The keys and pedals that are down on a musician's keyboard, as far as its messages tell.
class HeldKeys {
public:
    void follow(MidiBytes channelMessage); // Counts its press or release, if it has one.

    using Message = std::array<unsigned char, 3>;
    std::vector<Message> release(); // forgets all keys and pedals, and returns the messages that release them

private:
    std::map<std::pair<unsigned char, unsigned char>, int> m_presses; // by status byte and number
};
