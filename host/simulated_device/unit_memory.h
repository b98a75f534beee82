#pragma once

#include <array>
#include <map>
#include <span>
#include <vector>

#include "com/api.h"
#include "include/device_address.h"

using MessageBytes = std::vector<unsigned char>;

// What the unit plays, as the bytes that its messages carry. A voice's addresses exist once for each part, and once
// more for the voice that is played alone.
class KV_API UnitMemory {
public:
    using Address = ZebEditorMidi::Address;
    static constexpr int voiceModePlace = 16; // behind the parts

    void write(const Address& address, int place, std::span<const unsigned char> data);
    MessageBytes read(const Address& address, int place, unsigned size) const;

    // All blocks that another memory has between these high bytes of their addresses.
    void copy(const UnitMemory& other, unsigned char firstHigh, unsigned char lastHigh);

    // How many data bytes a parameter has.
    static unsigned parameterSize(const Address& address);

    bool operator==(const UnitMemory&) const = default;

private:
    static int key(const Address& address, int place);

    std::map<int, std::array<unsigned char, 128>> m_blocks;
};
