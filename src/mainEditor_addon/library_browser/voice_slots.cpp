/*
 * Reads, writes and reorders voices so that a batch of changes is either written or put back. A
 * snapshot of name and data from readVoice serves writeVoices twice: to find changes that would
 * alter nothing, and to keep the old contents for the way back. moveVoices turns a new order into
 * such a batch and, once it is written, carries the marks along.
 */
#include "mainEditor_addon/library_browser/voice_slots.h"

#include <algorithm>

#include "memapi/editor_interface.h"

std::optional<VoiceContent> readVoice(ZebIMemAPI& memory, const VoiceSlot& slot)
{
    QString text;
    VoiceContent content;
    if (memory.voiceName(slot.bank, slot.program, &text) != S_OK
        || memory.readContentData(&content.data, slot.bank, slot.program) != S_OK)
        return {};
    content.text = text.toLatin1();
    const bool isMissing = content.data.isEmpty() && !content.text.isEmpty(); // an empty slot has no name either
    return isMissing ? std::nullopt : std::optional(content);
}

VoiceMarks marksOf(ZebIMemAPI& memory, const VoiceSlot& slot)
{
    VoiceMarks marks;
    memory.voiceInformation(slot.bank, slot.program, &marks.first, &marks.second);
    return marks;
}

HRESULT writeVoices(ZebIMemAPI& memory, QList<VoiceChange> changes)
{
    // A default slot marks a change whose voice is already in place. mayReplaceVoices still gets
    // the whole list, and the marked entries are removed after it.
    for (VoiceChange& change : changes) {
        if (readVoice(memory, change.slot) == change.content)
            change.slot = VoiceSlot();
    }
    if (const HRESULT allowed = memory.mayReplaceVoices(changes); allowed != S_OK)
        return allowed;
    changes.removeIf([](const VoiceChange& change) { return change.slot == VoiceSlot(); });
    // Read completely before the first write, with the same indexes as changes, so an unreadable
    // voice ends the call while nothing has changed.
    QList<VoiceChange> before;
    for (const VoiceChange& change : changes) {
        const std::optional<VoiceContent> present = readVoice(memory, change.slot);
        if (!present)
            return E_FAIL;
        before.append({change.slot, *present});
    }
    qsizetype done = 0;
    while (done < changes.size() && writeVoice(memory, changes[done]))
        ++done;
    const bool isRefused = done < changes.size();
    // The refused voice is put back, too: if change 2 of 0 to 4 is refused, 0, 1 and 2 are
    // restored.
    for (qsizetype i = 0; isRefused && i <= done; ++i)
        writeVoice(memory, before[i]);
    memory.sendQueuedContent();
    return isRefused ? E_FAIL : S_OK;
}

HRESULT moveVoices(ZebIMemAPI& memory, int bank, const QList<int>& programs, const QList<int>& moved, int before,
                   int* first)
{
    QList<int> order;
    qsizetype place = 0;
    // place counts the voices ahead of "before" that stay. With programs 0 to 4, moved {1} and
    // before 3, the others are 0, 2, 3, 4 and place is 2, which gives 0, 2, 1, 3, 4.
    for (const int program : programs) {
        if (program == before)
            place = order.size();
        if (!moved.contains(program))
            order.append(program);
    }
    for (qsizetype i = 0; i < moved.size(); ++i)
        order.insert(place + i, moved[i]);
    if (!std::ranges::is_permutation(order, programs)) // a voice would be lost
        return E_FAIL;

    QList<VoiceChange> changes;
    QList<VoiceMarks> marks;
    // Position i gets the voice of order[i]. Contents and marks are all collected before writing,
    // which overwrites slots that are sources as well.
    for (qsizetype i = 0; i < order.size(); ++i) {
        if (order[i] == programs[i])
            continue;
        const std::optional<VoiceContent> voice = readVoice(memory, {bank, order[i]});
        if (!voice)
            return E_FAIL;
        changes.append({{bank, programs[i]}, *voice});
        marks.append(marksOf(memory, {bank, order[i]}));
    }
    if (const HRESULT written = writeVoices(memory, changes); written != S_OK)
        return written;
    // marks[i] still belongs to changes[i], because writeVoices shortens only its own copy of the
    // list.
    for (qsizetype i = 0; i < changes.size(); ++i) {
        const VoiceSlot& slot = changes[i].slot;
        if (marks[i] != marksOf(memory, slot))
            memory.setVoiceFavorite(slot.bank, slot.program, marks[i].first, marks[i].second);
    }
    *first = programs[place];
    return S_OK;
}
