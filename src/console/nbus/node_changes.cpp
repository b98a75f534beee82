#include "console/nbus/node_changes.h"

#include "console/nbus/snapshot.h"

namespace {

// Whether something of its kind differs between a node now and before
using Differs = bool (*)(const CPJNode& now, const CPJNode& before);

CPJText selectedEntry(const CPJNodeInfo& node)
{
    return node.selection < std::size(node.firstList) ? node.firstList[node.selection] : CPJText();
}

bool hasOtherSelection(const CPJNode& now, const CPJNode& before)
{
    return selectedEntry(now.info) != selectedEntry(before.info);
}

bool hasOtherValues(const CPJNode& now, const CPJNode& before)
{
    for (std::uint32_t i = 0; i < now.info.firstListCount; ++i) {
        for (std::uint32_t j = 0; j < before.info.firstListCount; ++j) {
            if (textOf(now.info.firstList[i]) == textOf(before.info.firstList[j])
                && ((now.info.firstListValues[i] ^ before.info.firstListValues[j]) & 1))
                return true;
        }
    }
    return false;
}

bool hasOtherSecondList(const CPJNode& now, const CPJNode& before)
{
    const auto list = [](const CPJNodeInfo& node) { return std::span(node.secondList).first(node.secondListCount); };
    return now.info.secondSelection != before.info.secondSelection
           || !std::ranges::equal(list(now.info), list(before.info));
}

template <class Difference> bool anyPlugDiffers(const CPJNode& now, const CPJNode& before, Difference differs)
{
    return std::ranges::any_of(plugsOf(now), [&](const CPJPlug& plug) {
        const CPJPlug* old = findPlug(before, plug.type);
        return old && differs(plug, *old);
    });
}

bool hasOtherEntryCounts(const CPJNode& now, const CPJNode& before)
{
    return now.plugCount != before.plugCount || anyPlugDiffers(now, before, [](const CPJPlug& a, const CPJPlug& b) {
               return a.entryCount != b.entryCount;
           });
}

bool hasOtherEntries(const CPJNode& now, const CPJNode& before)
{
    return anyPlugDiffers(now, before, [](const CPJPlug& a, const CPJPlug& b) {
        return !std::ranges::equal(entriesOf(a), entriesOf(b));
    });
}

constexpr std::pair<std::uint32_t, Differs> kinds[] = {{NodeChanges::Selection, hasOtherSelection},
                                                       {NodeChanges::Values, hasOtherValues},
                                                       {NodeChanges::SecondList, hasOtherSecondList},
                                                       {NodeChanges::EntryCounts, hasOtherEntryCounts},
                                                       {NodeChanges::Entries, hasOtherEntries}};

} // namespace

void NodeChanges::begin(const CPJSnapshot& snapshot)
{
    for (const auto& [flag, _] : kinds)
        m_told[flag] = snapshot;
}

NodeChanges::Change NodeChanges::follow(std::uint32_t flags, const CPJSnapshot& snapshot)
{
    Change change;
    const auto add = [&change](const CPJNode* node) {
        if (!node)
            return;
        const CPJNodeKey key{node->info.keyLow, node->info.keyHigh};
        if (std::ranges::find(change.nodes, key) == change.nodes.end())
            change.nodes.push_back(key);
    };

    if (flags & Nodes)
        m_told[Values] = m_told[SecondList] = snapshot;
    if (flags & SystemWord)
        change.value = snapshot.systemWord;
    if (flags & LocalNode || (flags & Selection && snapshot.localPlug != m_told[Selection].localPlug))
        add(findLocalNode(snapshot));
    for (const auto& [flag, differs] : kinds) {
        if (!(flags & flag) || (flag == Entries && flags & EntryCounts))
            continue;
        for (const CPJNode& node : nodesOf(snapshot)) {
            const CPJNode* before = findNode(m_told[flag], node.info.keyLow, node.info.keyHigh);
            if (before ? !differs(node, *before) : flag != Selection)
                continue;
            add(&node);
            if (flag == Values)
                change.value = -1;
        }
        m_told[flag] = snapshot;
    }
    if (flags & EntryCounts && !(flags & Entries))
        m_told[Entries] = snapshot;
    return change;
}
