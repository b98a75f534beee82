#include "mainEditor_addon/library_browser/voice_entries.h"

#include <algorithm>

#include "memapi/editor_interface.h"

namespace {

// Goes from the first bank to the last, and in each from the first program.
template <class Action> void forEachVoice(ZebIMemAPI& memory, Action action)
{
    ZebIMemAPI::TBankedNames banks;
    memory.voiceList(&banks);
    for (auto bank = banks.cbegin(); bank != banks.cend(); ++bank) {
        for (auto voice = bank->cbegin(); voice != bank->cend(); ++voice) {
            const VoiceSlot slot{static_cast<int>(bank.key()), static_cast<int>(voice.key())};
            action(slot, VoiceText(*voice), marksOf(memory, slot));
        }
    }
}

QString numberOf(const VoiceEntry& entry)
{
    return QString::number(entry.slot.program + 1);
}

} // namespace

QList<VoiceEntry> voicesByCategory(ZebIMemAPI& memory, const QList<VoiceEntry>& staying)
{
    QList<VoiceEntry> entries;
    forEachVoice(memory, [&](const VoiceSlot& slot, const VoiceText& text, const VoiceMarks& marks) {
        const auto before = std::ranges::find(staying, slot, &VoiceEntry::slot);
        for (const VoiceText::Place& place : before != staying.end() ? QList{before->place} : text.places)
            entries.append({slot, text.name, place, place.isSecond ? marks.second : marks.first});
    });
    std::ranges::stable_sort(entries, {}, [](const VoiceEntry& entry) { return entry.place.category; });
    return entries;
}

QList<VoiceEntry> voicesByBank(ZebIMemAPI& memory)
{
    QList<VoiceEntry> entries;
    forEachVoice(memory, [&](const VoiceSlot& slot, const VoiceText& text, const VoiceMarks& marks) {
        entries.append({slot, text.name, text.places[0], marks.first || marks.second});
    });
    return entries;
}

QStringList categoryListColumns(ZebIMemAPI& memory, const VoiceEntry& entry)
{
    QString bank;
    memory.bankName(entry.slot.bank, &bank);
    return {voiceSubCategory(memory, entry.place.category), voiceMainCategory(memory, entry.place.otherCategory), bank,
            numberOf(entry)};
}

QStringList bankListColumns(ZebIMemAPI& memory, const VoiceEntry& entry)
{
    return {numberOf(entry), voiceMainCategory(memory, entry.place.category),
            voiceSubCategory(memory, entry.place.category), voiceMainCategory(memory, entry.place.otherCategory)};
}
