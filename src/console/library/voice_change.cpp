#include "console/library/voice_change.h"

#include <algorithm>

#include "console/assistants/stored_voice.h"

bool writeVoice(ZebIMemAPI& memory, const VoiceChange& change)
{
    const auto& [slot, content] = change;
    return memory.writeContentData(content.text.constData(), content.data, slot.bank, slot.program) == S_OK;
}

// One that is written, too, is still there, maybe in another place. And people store a part's voice under its name to
// replace the one that it was made from.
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
