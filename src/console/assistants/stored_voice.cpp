#include "console/assistants/stored_voice.h"

#include <QRegularExpression>

#include "cma/models/voice_parameter_model.h"

std::optional<StoredVoice> voiceInDump(std::span<const unsigned char> dump)
{
    return BDA::getContentOfFileDump(dump.subspan(BDA::DumpHeaderSize, dump.size() - BDA::DumpFrameSize));
}

// Removes only the two categories in front, since the name itself can have colons.
QString plainName(const StoredVoice& voice)
{
    static const QRegularExpression categories("^(\\d+:){0,2}");
    return QString::fromStdString(voice.name).remove(categories).trimmed();
}

QString shownName(const StoredVoice& voice)
{
    const QString name = plainName(voice);
    return name.isEmpty() ? "---" : name;
}

bool hasInitialName(const StoredVoice& voice)
{
    const QString name = plainName(voice);
    return voice.data.empty() || name == CMA::initialVoiceName || name == CMA::initialDrumVoiceName;
}
