#include "console/nbus/driver_system_win.h"

#include "console/nbus/snapshot.h"

// What the driver says about the network and its nodes, out of its last snapshot.

namespace {

// Some models put their kind before the text.
CPJNodeInfo shownInfo(const CPJNode& node)
{
    constexpr std::size_t kindLength = 19;
    CPJNodeInfo info = node.info;
    if (info.model >= 0x110006 && info.model <= 0x110009) {
        const std::string_view text = textOf(node.info.secondText);
        info.secondText = {};
        text.substr(std::min(kindLength, text.size())).copy(info.secondText.data(), info.secondText.size());
    }
    return info;
}

int copyWords(std::span<const int> words, std::uint32_t* count, int* copy)
{
    const std::uint32_t capacity = *count;
    if (capacity != 0 && (!copy || capacity < words.size()))
        return NBusError::invalidParameter;
    *count = static_cast<std::uint32_t>(words.size());
    if (capacity != 0)
        std::ranges::copy(words, copy);
    return NBusError::none;
}

} // namespace

int CPJSystemWin::getSystemInfo(CPJSystemInfo* info)
{
    const std::lock_guard lock(m_lock);
    if (!m_current)
        return PJError::notOpen;
    if (!info)
        return NBusError::invalidParameter;
    if (const int error = refreshSnapshot())
        return error;
    *info = {};
    info->systemWord = m_snapshot.systemWord;
    const CPJNode* local = findLocalNode(m_snapshot);
    info->localKeyLow = local ? local->info.keyLow : -1;
    info->localKeyHigh = local ? local->info.keyHigh : -1;
    info->listCount = m_snapshot.listCount;
    std::ranges::copy(m_snapshot.list, info->list);
    info->nodeCount = m_snapshot.nodeCount;
    std::ranges::transform(nodesOf(m_snapshot), info->nodes, shownInfo);
    return NBusError::none;
}

int CPJSystemWin::getSystemWord(int* word)
{
    CPJSystemInfo info;
    if (const int error = getSystemInfo(&info))
        return error;
    *word = info.systemWord;
    return NBusError::none;
}

int CPJSystemWin::getSystemList(std::uint32_t* count, int* list)
{
    CPJSystemInfo info;
    if (const int error = getSystemInfo(&info))
        return error;
    return copyWords(std::span(info.list).first(info.listCount), count, list);
}

int CPJSystemWin::getLocalNode(int* key)
{
    CPJSystemInfo info;
    if (const int error = getSystemInfo(&info))
        return error;
    key[0] = info.localKeyLow;
    key[1] = info.localKeyHigh;
    return NBusError::none;
}

int CPJSystemWin::getSnapshotPair(int* first, int* second)
{
    const std::lock_guard lock(m_lock);
    if (const int error = refreshSnapshot())
        return error;
    *first = m_snapshot.pair[0];
    *second = m_snapshot.pair[1];
    return NBusError::none;
}

int CPJSystemWin::findNodeInfo(int keyLow, int keyHigh, CPJNodeInfo& node)
{
    const std::lock_guard lock(m_lock);
    if (const int error = refreshSnapshot())
        return error;
    const CPJNode* found = findNode(m_snapshot, keyLow, keyHigh);
    if (!found)
        return NBusError::invalidParameter;
    node = found->info;
    return NBusError::none;
}

int CPJSystemWin::getNodeSelection(int keyLow, int keyHigh, int* selection)
{
    CPJNodeInfo node;
    if (const int error = findNodeInfo(keyLow, keyHigh, node))
        return error;
    *selection = static_cast<int>(node.selection);
    return NBusError::none;
}

int CPJSystemWin::getNodeValues(int keyLow, int keyHigh, std::uint32_t* count, int* values)
{
    CPJNodeInfo node;
    if (const int error = findNodeInfo(keyLow, keyHigh, node))
        return error;
    return copyWords(std::span(node.firstListValues).first(node.firstListCount), count, values);
}

int CPJSystemWin::getNodeSecondSelection(int keyLow, int keyHigh, int* selection)
{
    CPJNodeInfo node;
    if (const int error = findNodeInfo(keyLow, keyHigh, node))
        return error;
    if (node.secondListCount == 0)
        return NBusError::invalidParameter;
    *selection = node.secondSelection;
    return NBusError::none;
}

// Finds nothing, without an error, when the node has no such plug.
int CPJSystemWin::findEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf,
                              std::vector<CPJText>& entries)
{
    const std::lock_guard lock(m_lock);
    if (const int error = refreshSnapshot())
        return error;
    const CPJNode* node = findNode(m_snapshot, key.low, key.high);
    if (!node)
        return NBusError::invalidParameter;
    if (const CPJPlug* plug = findPlug(*node, output ? CPJPlug::Output : CPJPlug::Input)) {
        const auto found = entriesOf(*plug);
        entries.assign(found.begin(), found.end());
    }
    return NBusError::none;
}

int CPJSystemWin::countEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf, int* count)
{
    std::vector<CPJText> entries;
    if (const int error = findEntries(key, output, entriesOf, entries))
        return error;
    *count = static_cast<int>(entries.size());
    return NBusError::none;
}

int CPJSystemWin::copyEntries(const CPJNodeKey& key, bool output, EntriesOfPlug entriesOf, CPJText* copy,
                              std::uint32_t capacity)
{
    std::vector<CPJText> entries;
    if (const int error = findEntries(key, output, entriesOf, entries))
        return error;
    if (capacity < entries.size())
        return NBusError::invalidParameter;
    std::ranges::copy(entries, copy);
    return NBusError::none;
}

int CPJSystemWin::getPlugEntryCount(int keyLow, int keyHigh, bool output, int* count)
{
    return countEntries({keyLow, keyHigh}, output, entriesOf, count);
}

int CPJSystemWin::getPlugEntries(int keyLow, int keyHigh, bool output, CPJText* entries, std::uint32_t capacity)
{
    return copyEntries({keyLow, keyHigh}, output, entriesOf, entries, capacity);
}

int CPJSystemWin::getPlugSecondEntryCount(int keyLow, int keyHigh, bool output, int* count)
{
    return countEntries({keyLow, keyHigh}, output, secondEntriesOf, count);
}

int CPJSystemWin::getPlugSecondEntries(int keyLow, int keyHigh, bool output, CPJText* entries, std::uint32_t capacity)
{
    return copyEntries({keyLow, keyHigh}, output, secondEntriesOf, entries, capacity);
}
