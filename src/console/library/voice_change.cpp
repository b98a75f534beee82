#include "console/library/voice_change.h"

#include <algorithm>

#include "console/assistants/stored_voice.h"

bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change)
{
    const auto& [slot, content] = change;
    return memory.writeContentData(content.text.constData(), content.data, slot.bank, slot.program) == S_OK;
}

// A voice that is written as well is not lost: it is still there, maybe in another place. Nor is one that a part's
// voice of the same name replaces: that is its new version.
QList<VoiceSlot> lostVoices(ZebIMemAPI& memory, const QList<VoiceChange>& changes)
{
    QList<VoiceSlot> lost;
    for (const auto& [slot, content] : changes) {
        QString name;
        QByteArray present;
        memory.voiceName(slot.bank, slot.program, &name);
        memory.readContentData(&present, slot.bank, slot.program);
        const auto isPresent = [&](const VoiceChange& written) { return written.content.data == present; };
        const bool isNewVersion = content.data.isEmpty()
                                  && plainName({name.toStdString(), {}}) == QString::fromLatin1(content.text).trimmed();
        if (!isNewVersion && std::ranges::none_of(changes, isPresent))
            lost.append(slot);
    }
    return lost;
}
