#pragma once

#include <algorithm>
#include <span>
#include <string_view>

#include "nbus_driver/control_records.h"

// Functions that look into a snapshot. Its counts were limited to the sizes of its arrays when it was read.

inline std::string_view textOf(const CPJText& text)
{
    return {text.begin(), std::ranges::find(text, '\0')};
}

inline std::span<const CPJNode> nodesOf(const CPJSnapshot& snapshot)
{
    return std::span(snapshot.nodes).first(snapshot.nodeCount);
}

inline std::span<const CPJPlug> plugsOf(const CPJNode& node)
{
    return std::span(node.plugs).first(node.plugCount);
}

inline const CPJNode* findNode(const CPJSnapshot& snapshot, int keyLow, int keyHigh)
{
    for (const CPJNode& node : nodesOf(snapshot)) {
        if (node.info.keyLow == keyLow && node.info.keyHigh == keyHigh)
            return &node;
    }
    return nullptr;
}

inline const CPJPlug* findPlug(const CPJNode& node, std::uint32_t type)
{
    const auto plugs = plugsOf(node);
    const auto plug = std::ranges::find(plugs, type, &CPJPlug::type);
    return plug == plugs.end() ? nullptr : &*plug;
}

inline const CPJNode* findLocalNode(const CPJSnapshot& snapshot)
{
    for (const CPJNode& node : nodesOf(snapshot)) {
        for (const CPJPlug& plug : plugsOf(node)) {
            if (plug.type == CPJPlug::Output && plug.identifier == snapshot.localPlug)
                return &node;
        }
    }
    return nullptr;
}

inline std::span<const CPJText> entriesOf(const CPJPlug& plug)
{
    return std::span(plug.entries).first(plug.entryCount);
}

inline std::span<const CPJText> secondEntriesOf(const CPJPlug& plug)
{
    return std::span(plug.secondEntries).first(plug.secondEntryCount);
}
