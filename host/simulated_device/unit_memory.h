#pragma once

#include <array>
#include <map>
#include <span>
#include <vector>

#include "com/api.h"
#include "include/device_address.h"

using MessageBytes = std::vector<unsigned char>;

// What the unit plays, as the bytes in its messages. Each address of a voice exists 17 times: for the parts, and for
// the voice of voice mode. "place" says which one is meant.
class KV_API UnitMemory {
public:
    using Address = ZebEditorMidi::Address;
    static constexpr int voiceModePlace = 16; // behind the parts

    void write(const Address& address, int place, std::span<const unsigned char> data);
    MessageBytes read(const Address& address, int place, unsigned size) const;

    // Copies all blocks of another memory whose addresses have a high byte in this range.
    void copy(const UnitMemory& other, unsigned char firstHigh, unsigned char lastHigh);

    // How many data bytes a parameter has.
    static unsigned parameterSize(const Address& address);

    bool operator==(const UnitMemory&) const = default;

private:
    static int key(const Address& address, int place);

    std::map<int, std::array<unsigned char, 128>> m_blocks;
};
