#pragma once

#include <array>
#include <initializer_list>

#include "console/frame/editor_memory.h"

// Names whole blocks of the device model at once: nearly all of the 170,000 values are those of the voices' elements.

using NamedLeaf = ModelServiceMemory::NamedLeaf;

struct LeafRun {
    short parameter;
    short leaf;
};

// The parameters count from 1 and their leaves from 0. A run says from which parameter on the leaves count anew, since
// some of a block's values have no name.
template <std::size_t count>
consteval std::array<NamedLeaf, count> parameters(const char* const (&names)[count],
                                                  std::initializer_list<LeafRun> runs = {})
{
    std::array<NamedLeaf, count> result{};
    short leaf = 0;
    for (std::size_t i = 0; i < count; ++i, ++leaf) {
        const auto parameter = static_cast<short>(i + 1);
        for (const LeafRun& run : runs)
            if (run.parameter == parameter)
                leaf = run.leaf;
        result[i] = {names[i], parameter, leaf};
    }
    return result;
}

constexpr int PartSum = 16;

struct BlockGroup {
    const char* name;
    short element;
    int channelSum = 1;
    int sum = 1; // of blocks side by side; each is an element, and its number stands before the group's name
};

// "05" and the group, for groups that exist several times.
QString numberedGroup(int number, const QString& group);

// The function gives the block of a channel and of the number in the group.
template <class BlockOf>
void nameBlocks(EditorMemory& memory, const BlockGroup& group, std::span<const NamedLeaf> leaves, BlockOf blockOf)
{
    memory.addGroupNames(group.name, leaves, group.element);
    for (int number = 0; number < group.sum; ++number) {
        const auto element = static_cast<short>(group.element + number);
        if (group.sum > 1)
            memory.addGroupNames(numberedGroup(number, group.name), leaves, element);
        for (int channel = 0; channel < group.channelSum; ++channel)
            memory.addBlockMap(leaves, element, static_cast<short>(channel), &blockOf(channel, number));
    }
}

inline void nameBlock(EditorMemory& memory, const BlockGroup& group, std::span<const NamedLeaf> leaves,
                      ModelSrv::ModelPart& block)
{
    nameBlocks(memory, group, leaves, [&](int, int) -> ModelSrv::ModelPart& { return block; });
}
