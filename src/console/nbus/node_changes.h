#pragma once

#include <map>
#include <vector>

#include "console/nbus/driver_system.h"

// Finds out which nodes a change concerns. The driver only names kinds of changes, so each kind is compared with what
// was there when it was told last.
class NodeChanges {
public:
    enum Flag : std::uint32_t {
        Nodes = 0x1,
        SystemWord = 0x2,
        LocalNode = 0x8,
        Selection = 0x10,
        Values = 0x20,
        SecondList = 0x40,
        Entries = 0x200,
        EntryCounts = 0x800
    };
    struct Change {
        std::vector<CPJNodeKey> nodes;
        int value = 0;
    };

    void begin(const CPJSnapshot& snapshot);
    Change follow(std::uint32_t flags, const CPJSnapshot& snapshot);

private:
    std::map<std::uint32_t, CPJSnapshot> m_told; // for each flag, the network when this kind of change was told last
};
