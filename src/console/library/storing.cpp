#include <algorithm>
#include <optional>

#include <QFile>

#include "cma/models/voice_banks.h"
#include "console/assistants/stored_voice.h"
#include "console/assistants/voice_file.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/foundation/wait_cursor.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/library/questions.h"
#include "console/library/voice_change.h"
#include "console/name_map/output_pause.h"
#include "console/traffic/synchronous_bulk_sender.h"
#include "include/device_address_names.h"

namespace {

ByteImage bytesOf(const QByteArray& data)
{
    const auto* bytes = reinterpret_cast<const unsigned char*>(data.constData());
    return ByteImage(bytes, bytes + data.size());
}

// Each voice that is taken out of a file reads it anew, so that it may lie anywhere and change.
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

void noteStoredThere(EditorMemory& memory, ValueAddress editFlag, DeviceBlocks blocks)
{
    memory.setValue(editFlag, 0);
    memory.knownDevice().noteStoredAsPlayed(blocks);
}

// Has the device store its settings or its multi. What could not be told stays marked as edited.
HRESULT sendStoreCommand(EditorMemory& memory, const ZebEditorMidi::Address& command, ValueAddress editFlag,
                         DeviceBlocks blocks)
{
    if (!memory.isOnline())
        return S_OK;
    if (!memory.MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(command);
    message.setDeviceNumber(memory.deviceNumber());
    const HRESULT sent = memory.MAPI_writeMIDI(message.msg(), message.size());
    if (sent == S_OK)
        noteStoredThere(memory, editFlag, blocks);
    return sent;
}

} // namespace

void EditorMemory::userVoicesChanged(int bankIndex)
{
    setValue("kEditFlag/kAll", 1); // documents hold the user's voices, too
    if (!isOnline())
        m_knownDevice->noteOnlyInEditor(bankIndex);
}

void EditorMemory::userVoiceWritten(int bankIndex, int number)
{
    const bool isTakenLater = bankIndex == int(CMA::mixingVoiceBank) && isVoiceMode(); // with the next multi
    if (isOnline() && !isTakenLater)
        queueContentForDevice(bankIndex, number);
    userVoicesChanged(bankIndex); // after that, since the device can leave in between
}

HRESULT EditorMemory::setVoiceFavorite(int bankIndex, int program, bool first, bool second)
{
    const HRESULT result = m_banks.setVoiceFavorite(bankIndex, program, first, second);
    if (result == S_OK)
        userVoicesChanged(bankIndex);
    return result;
}

HRESULT EditorMemory::clearAllFavorites()
{
    const WaitCursor cursor;
    {
        const std::lock_guard lock(*mutex());
        assistant()->clearAllFavorites(!isOutputSuspended());
    }
    userVoicesChanged(0); // or any other bank with marks
    return S_OK;
}

HRESULT EditorMemory::storeGlobal()
{
    return sendStoreCommand(*this, DeviceAddress::kStoreSettings, "kEditFlag/kGlobal",
                            KnownDevice::settings(true)); // in whichever mode
}

void EditorMemory::globalStoredAtPanel()
{
    noteStoredThere(*this, "kEditFlag/kGlobal", KnownDevice::settings(true));
}

HRESULT EditorMemory::storeMixing()
{
    const bool isStored = isOnline();
    const HRESULT result =
        sendStoreCommand(*this, DeviceAddress::kStoreMulti, "kEditFlag/kMulti", DeviceBlocks().set(DeviceBlock::Multi));
    if (isStored && result == S_OK) {
        m_comparison.resetReferenceOfMulti();
        noteUneditedVoicesStored();
    }
    return result;
}

// With the multi, the device plays its voices from their places, where both sides have the same.
void EditorMemory::noteUneditedVoicesStored()
{
    const std::lock_guard lock(*mutex());
    DeviceBlocks unedited;
    for (int part = 0; part < partSum; ++part) {
        const std::optional<VoiceSlot> place = slotOfPart(*this, part);
        if (!place || value("kEditFlag/kVoice", part) != 0 || m_knownDevice->mayLack(*place))
            continue;
        const bool isSame = place->bank == int(CMA::mixingVoiceBank) || !m_knownDevice->mayHaveAnother(*place);
        if (isSame && !playsOtherVersion(part, *place))
            unedited |= KnownDevice::voice(part, false);
    }
    m_knownDevice->noteStored(unedited);
}

// Whoever renames a voice means the one that the device has there. Else an initial voice would take its place, under
// the new name. False when the device doesn't answer.
bool EditorMemory::fetchMissingVoice(const VoiceSlot& place)
{
    if (!isOnline() || !isUnused(place) || !m_knownDevice->mayHaveAnother(place))
        return true;
    const WaitCursor cursor;
    const auto voices = m_bulkSender->readVoices({place});
    if (voices)
        takeMissingVoice(place, voices->front());
    return voices.has_value();
}

// Whatever people have stored there meanwhile stays.
void EditorMemory::takeMissingVoice(const VoiceSlot& place, const StoredVoice& voice)
{
    const std::lock_guard lock(*mutex());
    if (!isUnused(place) || voice.data.empty() || voice.data == m_banks.voice(place).data)
        return;
    const CMA::BankSelect& bank = CMA::voiceBankSelTable[place.bank];
    const bool isTaken = replaceVoice({bank.msb, bank.lsb, place.program}, [&] {
        return assistant()->writeContentData(voice.name.c_str(), voice.data, place.bank, place.program);
    });
    if (!isTaken)
        return;
    m_knownDevice->noteVoiceStored(place);
    setValue("kEditFlag/kAll", 1); // documents hold the user's voices, too
    m_applicationObject->emitVoicesReceived();
}

// After a "Yes", what people were asked about must still be there.
HRESULT EditorMemory::mayReplaceVoices(const QList<VoiceChange>& changes)
{
    QList<VoiceSlot> unknown;
    for (const auto& [place, content] : changes) {
        if (isOnline() && place != VoiceSlot() && m_knownDevice->mayHaveAnother(place))
            unknown.append(place);
    }
    const int actionsBefore = m_knownDevice->panelActionSum();
    std::optional<CSynchronousBulkSender::StoredVoices> voices(std::in_place);
    if (!unknown.isEmpty()) {
        const WaitCursor cursor;
        voices = m_bulkSender->readVoices(unknown);
    }
    if (!voices)
        return E_FAIL;
    const QList<VoiceSlot> own = lostVoices(*this, changes);
    const auto readOwn = [&] {
        CSynchronousBulkSender::StoredVoices present;
        std::ranges::transform(own, std::back_inserter(present),
                               [this](const auto& place) { return m_banks.voice(place); });
        return present;
    };
    const CSynchronousBulkSender::StoredVoices ownVoices = readOwn();
    QStringList ofEditor;
    for (const StoredVoice& voice : ownVoices) {
        if (!hasInitialName(voice))
            ofEditor += shownName(voice);
    }
    QStringList ofDevice;
    for (qsizetype i = 0; i < unknown.size(); ++i) {
        const StoredVoice& voice = voices->at(i);
        if (!hasInitialName(voice) && m_banks.voice(unknown[i]).data != voice.data)
            ofDevice += shownName(voice);
    }
    const bool isAllowed =
        (ofEditor.isEmpty() && ofDevice.isEmpty()) || Questions::mayReplaceVoices(ofEditor, ofDevice);
    const bool hasDeviceOthers = isOnline() && m_knownDevice->panelActionSum() != actionsBefore; // offline, all stays
    return isAllowed && !hasDeviceOthers && readOwn() == ownVoices ? S_OK : S_FALSE;
}

HRESULT EditorMemory::mayReplacePartVoice(int part)
{
    if (!isVoiceEdited(part))
        return S_OK;
    QByteArray before;
    getPartVoiceData(&before, part);
    const bool isAllowed = Questions::mayReplacePartVoice(part);
    QByteArray now;
    getPartVoiceData(&now, part);
    return isAllowed && now == before ? S_OK : S_FALSE;
}

// The part plays what was stored. If that failed, the voice must not be replaced, because it is nowhere else. The
// device gets the stored voice as a whole: told to store what it plays, it could store another sound.
HRESULT EditorMemory::storePlayedVoice(int part, int bankIndex, int program, const std::function<bool()>& store)
{
    int msb = 0;
    int lsb = 0;
    if (!ZebAssistant::isPart(part) || !CMA::isVoice(bankIndex, program)
        || bankSelectFromBankIndex(bankIndex, &msb, &lsb) < S_OK)
        return E_FAIL;
    const bool online = isOnline();
    bool stored = false;
    {
        const std::lock_guard lock(*mutex());
        const OutputPause pause(*this);
        const int isEdited = value("kEditFlag/kVoice", part); // until it plays what was stored
        stored = replaceVoice({msb, lsb, program}, store);
        setValue("kEditFlag/kVoice", isEdited, part);
    }
    userVoicesChanged(bankIndex);
    if (!stored && isUserBank(bankIndex))
        return E_FAIL;
    if (stored && online) {
        queueContentForDevice(bankIndex, program);
        sendQueuedContent();
        if (!isOnline() || m_bulkSender->hasUnsent())
            return storedOnlyInEditor;
    }
    QByteArray settings; // of the part, which the voice has not all of
    getPartVoiceParams(&settings, part);
    m_traffic.justStored = {bankIndex, program};
    const HRESULT result = changePartProgram(part, msb, lsb, program, true, false);
    m_traffic.justStored = VoiceSlot();
    if (stored && programOfPart(part) == ProgramOfPart{msb, lsb, program})
        setPartVoiceParams(settings, part);
    if (stored && result == S_OK && isOnline())
        m_knownDevice->noteSurelyPlayed(KnownDevice::voice(part, isVoiceMode()));
    return result;
}

HRESULT EditorMemory::storePartVoice(int part, int bankIndex, int program)
{
    return storePlayedVoice(part, bankIndex, program,
                            [=, this] { return assistant()->storePartVoice(part, bankIndex, program); });
}

HRESULT EditorMemory::storeVoice(int bankIndex, int program)
{
    return storePlayedVoice(0, bankIndex, program, [=, this] { return assistant()->storeVoice(bankIndex, program); });
}

void EditorMemory::noteOtherMulti()
{
    if (!isVoiceMode()) // else nothing has happened to the multi
        m_applicationObject->DSL_noteOtherMulti();
}

HRESULT EditorMemory::loadMixingContent(const QByteArray& data, int number)
{
    const std::lock_guard lock(*mutex());
    const bool loaded = assistant()->loadAllContent(bytesOf(data))
                        && (number == 0 || assistant()->copyMultiToCurrent(number, 0))
                        && assistant()->unmuteAllAndReflectMulti(0);
    if (loaded)
        noteOtherMulti();
    return loaded ? S_OK : E_FAIL;
}

HRESULT EditorMemory::loadPresetMulti(int bank, int number)
{
    constexpr int bankSum = 3;
    constexpr int multisInBank = 128;
    if (bank < 0 || bank >= bankSum || number < 0 || number >= multisInBank)
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    if (!assistant()->reflectPresetMulti(bank * multisInBank + number, false))
        return E_FAIL;
    m_comparison.resetReferenceOfMulti();
    noteOtherMulti();
    return S_OK;
}

HRESULT EditorMemory::contentNames(const QByteArray& data, QStringList* names)
{
    std::vector<std::string> lines;
    if (!names || !assistant()->listFileEntries(bytesOf(data), lines))
        return E_FAIL;
    names->clear();
    for (const std::string& line : lines)
        names->append(QString::fromStdString(line));
    return S_OK;
}

HRESULT EditorMemory::importFileEntries(const QString& path, std::map<unsigned int, std::string>* entries)
{
    const VoiceFileKind kind = importFileKind(path);
    ByteImage file;
    entries->clear();
    const HRESULT read = readFile(path, kind, file);
    if (read != S_OK)
        return read;
    const std::lock_guard lock(*mutex());
    return assistant()->importFileEntries(kind, file, *entries);
}

HRESULT EditorMemory::importFileEntry(const QString& path, int number, QByteArray* data)
{
    const VoiceFileKind kind = importFileKind(path);
    ByteImage file;
    ByteImage entry;
    if (readFile(path, kind, file) != S_OK)
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    if (!assistant()->importFileEntry(kind, file, static_cast<unsigned>(number), entry))
        return E_FAIL;
    *data = QByteArray(reinterpret_cast<const char*>(entry.data()), static_cast<qsizetype>(entry.size()));
    return S_OK;
}
