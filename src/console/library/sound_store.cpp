#include "console/library/sound_store.h"

#include <algorithm>
#include <optional>

#include "cma/models/voice_banks.h"
#include "console/assistants/voice_slot.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/foundation/wait_cursor.h"
#include "console/library/editor_core.h"
#include "console/library/questions.h"
#include "console/library/voice_change.h"
#include "console/name_map/output_pause.h"
#include "include/device_address_names.h"

namespace {

void noteStoredThere(EditorCore& core, ValueAddress editFlag, DeviceBlocks blocks)
{
    core.memory.setValue(editFlag, 0);
    core.device.noteStoredWhatItPlays(blocks);
}

// Has the device store its settings or its multi. If the command can't be sent, they stay marked as edited.
HRESULT sendStoreCommand(EditorCore& core, const ZebEditorMidi::Address& command, ValueAddress editFlag,
                         DeviceBlocks blocks)
{
    NamedValues& memory = core.memory;
    if (!memory.isOnline())
        return S_OK;
    if (!memory.MAPI_prefs())
        return E_FAIL;
    ZebEditorMidi::CParameterChange message;
    message.setAddress(command);
    message.setDeviceNumber(memory.deviceNumber());
    const HRESULT sent = memory.MAPI_writeMIDI(message.msg(), message.size());
    if (sent == S_OK)
        noteStoredThere(core, editFlag, blocks);
    return sent;
}

// Returns the names of the device's voices that these changes replace, or nothing if the device doesn't answer.
std::optional<QStringList> lostInDevice(EditorCore& core, const QList<VoiceChange>& changes)
{
    QList<VoiceSlot> places;
    for (const auto& [place, content] : changes) {
        if (core.memory.isOnline() && place != VoiceSlot() && core.device.mayDiffer(place))
            places.append(place);
    }
    if (places.isEmpty())
        return QStringList();
    const WaitCursor cursor;
    const auto voices = core.sender.readVoices(places);
    if (!voices)
        return std::nullopt;
    QStringList names;
    for (qsizetype i = 0; i < places.size(); ++i) {
        const StoredVoice& voice = voices->at(i);
        if (!hasInitialName(voice) && core.banks.voice(places[i]).data != voice.data)
            names += shownName(voice);
    }
    return names;
}

} // namespace

SoundStore::SoundStore(EditorCore& core) : m_core(core), m_memory(core.memory) {}

void SoundStore::noteUserVoicesChanged(int bankIndex)
{
    m_memory.setValue("kEditFlag/kAll", 1); // documents hold the user's voices, too
    if (!m_memory.isOnline())
        m_core.device.voices.noteMissing(bankIndex);
}

void SoundStore::noteUserVoiceWritten(int bankIndex, int number)
{
    // The device gets a voice of the mixing with the next multi.
    const bool isTakenLater = bankIndex == int(CMA::mixingVoiceBank) && m_memory.isVoiceMode();
    if (m_memory.isOnline() && !isTakenLater)
        m_core.sender.enqueue(bankIndex, number);
    noteUserVoicesChanged(bankIndex); // last, since the device can go offline in between
}

HRESULT SoundStore::setVoiceFavorite(int bankIndex, int program, bool first, bool second)
{
    const HRESULT result = m_core.banks.setVoiceFavorite(bankIndex, program, first, second);
    if (result == S_OK)
        noteUserVoicesChanged(bankIndex);
    return result;
}

HRESULT SoundStore::clearAllFavorites()
{
    const WaitCursor cursor;
    {
        const std::lock_guard lock(*m_memory.mutex());
        m_memory.assistant()->clearAllFavorites(!m_memory.isOutputSuspended());
    }
    noteUserVoicesChanged(0); // stands for any bank with marks
    return S_OK;
}

HRESULT SoundStore::storeGlobal()
{
    return sendStoreCommand(m_core, DeviceAddress::kStoreSettings, "kEditFlag/kGlobal",
                            KnownDevice::settings(true)); // those of voice mode, too, whichever mode is shown
}

void SoundStore::noteGlobalStored()
{
    noteStoredThere(m_core, "kEditFlag/kGlobal", KnownDevice::settings(true));
}

HRESULT SoundStore::storeMixing()
{
    const bool isStored = m_memory.isOnline();
    const HRESULT result = sendStoreCommand(m_core, DeviceAddress::kStoreMulti, "kEditFlag/kMulti",
                                            DeviceBlocks().set(DeviceBlock::Multi));
    if (isStored && result == S_OK) {
        m_core.comparison.resetReferenceOfMulti();
        noteUneditedVoicesStored();
    }
    return result;
}

// When the device has stored its multi, it plays unedited voices from their places. So they count as stored, too, where
// editor and device have the same voice.
void SoundStore::noteUneditedVoicesStored()
{
    const std::lock_guard lock(*m_memory.mutex());
    DeviceBlocks unedited;
    for (int part = 0; part < partSum; ++part) {
        const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
        if (!place || m_memory.value("kEditFlag/kVoice", part) != 0)
            continue;
        const bool isThere = !m_memory.isUserBank(place->bank) || !m_core.device.mayBeMissing(*place);
        if (isThere && !m_core.played.isOtherVersion(part, *place))
            unedited |= KnownDevice::voice(part, false);
    }
    m_core.device.noteStoredEditorSound(unedited);
}

// Fetches the device's voice of a place that is unused in the editor. Otherwise, renaming it would replace it with an
// initial voice of the new name. False if the device doesn't answer.
bool SoundStore::fetchMissingVoice(const VoiceSlot& place)
{
    if (!m_memory.isOnline() || !m_core.banks.isUnused(place) || !m_core.device.mayDiffer(place))
        return true;
    const WaitCursor cursor;
    const auto voices = m_core.sender.readVoices({place});
    if (voices)
        takeMissingVoice(place, voices->front());
    return voices.has_value();
}

// Leaves a voice as it is that was stored there meanwhile.
void SoundStore::takeMissingVoice(const VoiceSlot& place, const StoredVoice& voice)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_core.banks.isUnused(place) || voice.data.empty() || voice.data == m_core.banks.voice(place).data)
        return;
    const CMA::BankSelect& bank = CMA::voiceBankSelTable[place.bank];
    const bool isTaken = m_core.played.replace({bank.msb, bank.lsb, place.program}, [&] {
        return m_memory.assistant()->writeContentData(voice.name.c_str(), voice.data, place.bank, place.program);
    });
    if (!isTaken)
        return;
    m_core.device.noteBankHasVoice(place);
    m_memory.setValue("kEditFlag/kAll", 1); // documents hold the user's voices, too
    m_memory.editorSignals()->emitVoicesReceived();
}

// After a "Yes", the voices that the question has named must still be there.
HRESULT SoundStore::mayReplaceVoices(const QList<VoiceChange>& changes)
{
    const int actionsBefore = m_core.device.panelActionSum();
    const std::optional<QStringList> ofDevice = lostInDevice(m_core, changes);
    if (!ofDevice)
        return E_FAIL;
    const QList<VoiceSlot> places = lostVoices(m_memory, changes);
    const auto voicesThere = [&] {
        std::vector<StoredVoice> voices;
        std::ranges::transform(places, std::back_inserter(voices),
                               [this](const VoiceSlot& place) { return m_core.banks.voice(place); });
        return voices;
    };
    const std::vector<StoredVoice> named = voicesThere();
    QStringList ofEditor;
    for (const StoredVoice& voice : named) {
        if (!hasInitialName(voice))
            ofEditor += shownName(voice);
    }
    const bool isAllowed =
        (ofEditor.isEmpty() && ofDevice->isEmpty()) || Questions::mayReplaceVoices(ofEditor, *ofDevice);
    // Offline, the device's voices are not replaced.
    const bool hasDeviceOthers = m_memory.isOnline() && m_core.device.panelActionSum() != actionsBefore;
    return isAllowed && !hasDeviceOthers && voicesThere() == named ? S_OK : S_FALSE;
}

HRESULT SoundStore::mayReplacePartVoice(int part)
{
    if (!m_memory.isVoiceEdited(part))
        return S_OK;
    QByteArray before;
    m_memory.getPartVoiceData(&before, part);
    const bool isAllowed = Questions::mayReplacePartVoice(part);
    QByteArray now;
    m_memory.getPartVoiceData(&now, part);
    return isAllowed && now == before ? S_OK : S_FALSE;
}

// Stores the part's voice and has the part play it from there. If storing in a user bank fails, the part keeps its
// voice, which exists only there. In other banks nothing is stored, but the part still turns to the chosen place. The
// device gets the stored voice as a whole: told to store what it plays, it could store another sound.
HRESULT SoundStore::storePlayedVoice(int part, int bankIndex, int program, const std::function<bool()>& store)
{
    int msb = 0;
    int lsb = 0;
    if (!ZebAssistant::isPart(part) || !CMA::isVoice(bankIndex, program)
        || m_memory.bankSelectFromBankIndex(bankIndex, &msb, &lsb) < S_OK)
        return E_FAIL;
    const bool online = m_memory.isOnline();
    bool stored = false;
    {
        const std::lock_guard lock(*m_memory.mutex());
        const OutputPause pause(m_memory);
        const int isEdited = m_memory.value("kEditFlag/kVoice", part); // stays until the part plays what was stored
        stored = m_core.played.replace({msb, lsb, program}, store);
        m_memory.setValue("kEditFlag/kVoice", isEdited, part);
    }
    noteUserVoicesChanged(bankIndex);
    if (!stored && m_memory.isUserBank(bankIndex))
        return E_FAIL;
    if (stored && online) {
        m_core.sender.enqueue(bankIndex, program);
        m_memory.sendQueuedContent();
        if (!m_memory.isOnline() || m_core.sender.hasUnsent())
            return ZebIMemAPI::storedOnlyInEditor;
    }
    QByteArray settings; // those of the part; the voice has only some of them
    m_memory.getPartVoiceParams(&settings, part);
    m_justStored = {bankIndex, program};
    const HRESULT result = m_core.programs.change(part, {msb, lsb, program}, true, false);
    m_justStored = VoiceSlot();
    if (stored && m_core.programs.of(part) == ProgramOfPart{msb, lsb, program})
        m_memory.setPartVoiceParams(settings, part);
    if (stored && result == S_OK && m_memory.isOnline())
        m_core.device.noteSurelyPlaysEditorSound(KnownDevice::voice(part, m_memory.isVoiceMode()));
    return result;
}

HRESULT SoundStore::storePartVoice(int part, int bankIndex, int program)
{
    return storePlayedVoice(part, bankIndex, program,
                            [=, this] { return m_memory.assistant()->storePartVoice(part, bankIndex, program); });
}

HRESULT SoundStore::storeVoice(int bankIndex, int program)
{
    return storePlayedVoice(0, bankIndex, program,
                            [=, this] { return m_memory.assistant()->storeVoice(bankIndex, program); });
}

HRESULT SoundStore::renameVoice(int bankIndex, int program, const QString& name)
{
    int msb = 0;
    int lsb = 0;
    if (!m_memory.isUserBank(bankIndex) || !CMA::isVoice(bankIndex, program)
        || m_memory.bankSelectFromBankIndex(bankIndex, &msb, &lsb) < S_OK || !fetchMissingVoice({bankIndex, program}))
        return E_FAIL;
    QByteArray voice;
    m_memory.readContentData(&voice, bankIndex, program);
    if (const HRESULT allowed = mayReplaceVoices({{{bankIndex, program}, {name.toLatin1(), voice}}}); allowed != S_OK)
        return allowed;
    {
        const std::lock_guard lock(*m_memory.mutex());
        QString before;
        m_memory.voiceName(bankIndex, program, &before);
        if (!m_memory.assistant()->renameVoice(m_memory.deviceText(name), bankIndex, program))
            return E_FAIL;
        m_core.played.rename({msb, lsb, program}, before.section(':', -1).trimmed(), name);
    }
    noteUserVoiceWritten(bankIndex, program);
    return S_OK;
}

HRESULT SoundStore::writeContentData(const char* name, const QByteArray& data, int bankIndex, int number)
{
    if (!name || !CMA::isVoice(bankIndex, number))
        return E_FAIL;
    const auto write = [&] {
        return m_memory.assistant()->writeContentData(name, ByteImage(data.begin(), data.end()), bankIndex, number);
    };
    const CMA::BankSelect& bank = CMA::voiceBankSelTable[bankIndex];
    if (!m_core.played.replace({bank.msb, bank.lsb, number}, write))
        return E_FAIL;
    noteUserVoiceWritten(bankIndex, number);
    return S_OK;
}
