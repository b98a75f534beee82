#include "console/library/loading.h"

#include <QFile>

#include "console/assistants/voice_file.h"
#include "console/library/editor_core.h"
#include "utilities/document.h"

namespace {

ByteImage bytesOf(const QByteArray& data)
{
    const auto* bytes = reinterpret_cast<const unsigned char*>(data.constData());
    return ByteImage(bytes, bytes + data.size());
}

// Reads the whole file. It is read anew for each imported voice, since it may have changed.
HRESULT readFile(const QString& path, VoiceFileKind kind, ByteImage& bytes)
{
    QFile file(path);
    QByteArray content;
    if (!file.open(QIODevice::ReadOnly))
        return E_FAIL;
    const HRESULT result = readVoiceFile(file, kind, content);
    bytes = bytesOf(content);
    return result;
}

} // namespace

void noteOtherMulti(EditorCore& core)
{
    if (!core.memory.isVoiceMode()) // in voice mode, nothing has happened to the multi
        core.memory.document()->DSL_noteOtherMulti();
}

HRESULT loadMixingContent(EditorCore& core, const QByteArray& data, int number)
{
    const std::lock_guard lock(*core.memory.mutex());
    core.edited.copyBefore();
    const bool loaded = core.memory.assistant()->loadAllContent(bytesOf(data))
                        && (number == 0 || core.memory.assistant()->copyMultiToCurrent(number, 0))
                        && core.memory.assistant()->unmuteAllAndReflectMulti(0);
    if (loaded)
        noteOtherMulti(core);
    return loaded ? S_OK : E_FAIL;
}

HRESULT loadPresetMulti(EditorCore& core, int bank, int number)
{
    constexpr int bankSum = 3;
    constexpr int multisInBank = 128;
    if (bank < 0 || bank >= bankSum || number < 0 || number >= multisInBank)
        return E_FAIL;
    const std::lock_guard lock(*core.memory.mutex());
    core.edited.copyBefore();
    if (!core.memory.assistant()->reflectPresetMulti(bank * multisInBank + number, false))
        return E_FAIL;
    core.edited.noteChosen();
    noteOtherMulti(core);
    return S_OK;
}

HRESULT contentNames(NamedValues& memory, const QByteArray& data, QStringList* names)
{
    std::vector<std::string> lines;
    if (!names || !memory.assistant()->listFileEntries(bytesOf(data), lines))
        return E_FAIL;
    names->clear();
    for (const std::string& line : lines)
        names->append(QString::fromStdString(line));
    return S_OK;
}

HRESULT importFileEntries(NamedValues& memory, const QString& path, std::map<unsigned int, std::string>* entries)
{
    const VoiceFileKind kind = importFileKind(path);
    ByteImage file;
    entries->clear();
    const HRESULT read = readFile(path, kind, file);
    if (read != S_OK)
        return read;
    const std::lock_guard lock(*memory.mutex());
    return memory.assistant()->importFileEntries(kind, file, *entries);
}

HRESULT importFileEntry(NamedValues& memory, const QString& path, int number, QByteArray* data)
{
    const VoiceFileKind kind = importFileKind(path);
    ByteImage file;
    ByteImage entry;
    if (readFile(path, kind, file) != S_OK)
        return E_FAIL;
    const std::lock_guard lock(*memory.mutex());
    if (!memory.assistant()->importFileEntry(kind, file, static_cast<unsigned>(number), entry))
        return E_FAIL;
    *data = QByteArray(reinterpret_cast<const char*>(entry.data()), static_cast<qsizetype>(entry.size()));
    return S_OK;
}
