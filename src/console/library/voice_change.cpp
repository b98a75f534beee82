#include "console/library/voice_change.h"

#include <algorithm>

bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change)
{
    const auto& [slot, content] = change;
    return memory.writeContentData(content.text.constData(), content.data, slot.bank, slot.program) == S_OK;
}

QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes)
{
    QList<VoiceSlot> lost;
    for (const VoiceChange& change : changes) {
        QByteArray present;
        memory.readContentData(&present, change.slot.bank, change.slot.program);
        const auto isPresent = [&](const VoiceChange& written) { return written.content.data == present; };
        if (std::ranges::none_of(changes, isPresent))
            lost.append(change.slot);
    }
    return lost;
}
