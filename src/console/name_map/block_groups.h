#pragma once

#include "cma/tables/parameter_indexes.h"
#include "console/name_map/named_values.h"

// Binds named parameters to the blocks of the device model that hold their values.

// Binds a whole group at once, since nearly all of the 170,000 values are those of the voices' elements. blockOf
// returns the block of a channel and of one of the group's elements.
template <class BlockOf> void bindBlocks(NamedValues& memory, GroupName name, int channelSum, BlockOf blockOf)
{
    const ParameterGroup& group = name.group;
    const ParameterList parameters = parametersOf(group);
    for (short number = 0; number < group.sum; ++number)
        for (short channel = 0; channel < channelSum; ++channel)
            memory.addBlockMap(parameters, static_cast<short>(group.element + number), channel,
                               blockOf(channel, number));
}

inline void bindBlock(NamedValues& memory, GroupName name, ModelSrv::ModelPart& block)
{
    bindBlocks(memory, name, 1, [&](int, int) { return &block; });
}

// Binds one parameter. Its value is all that the block has.
inline void bindValue(NamedValues& memory, ValueAddress address, short channel, ModelSrv::ModelPart& block)
{
    const NamedLeaf value[] = {{{}, address.parameter, 0}};
    memory.addBlockMap(value, address.element, channel, &block);
}

// Notes that the parameter's list of values has gaps.
inline void addGaps(NamedValues& memory, ValueAddress address, int channelSum = 1)
{
    for (short channel = 0; channel < channelSum; ++channel)
        memory.addIndexUsedMap(address.element, address.parameter, channel);
}

// Makes the parameter count as changed even if it gets the same value again.
inline void addForcedUpdates(NamedValues& memory, ValueAddress address, int channelSum)
{
    for (short channel = 0; channel < channelSum; ++channel)
        memory.addForceUpdateMap(address.element, address.parameter, channel);
}
