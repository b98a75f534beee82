#include <algorithm>
#include <utility>

#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/sync/sync_managers.h"
#include "console/sync/sync_steps.h"
#include "include/preferences.h"

using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

CAutoSyncManager::CAutoSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver)
    : CSyncManager(core, document, receiver, TransferHolder::AutoSync)
{
    const CIdentityRequest* identity = m_memory.identityRequest();
    connect(identity, &CIdentityRequest::emitTimeOutErr, this, &CSyncManager::errorOccured);
    connect(identity, &CIdentityRequest::emitMachineVersion, this, &CAutoSyncManager::recieveMachineVer);
    connect(identity, &CIdentityRequest::emitIncorrectHardware, this, &CAutoSyncManager::receiveIncorrectHardware);
}

void CAutoSyncManager::takeSettings(SyncRows rows, const SyncAgreement& agreement)
{
    const std::lock_guard lock(*m_memory.mutex()); // A voice of the transfer before may just be judged.
    m_agreement = agreement;
    m_resetCheck = {};
    m_look = {};
    if (rows[Voices].isSent() && !agreement.replacesInDevice && !agreement.sendsOwn)
        rows[Voices].enabled = false; // The device's own voices may exist only there.
    settings = rows;
}

void CAutoSyncManager::takeSettings(bool enabled, const SyncAgreement& agreement)
{
    SyncRows rows = SyncRows::ofPreferences(m_memory);
    for (SyncRow& row : rows)
        row.enabled &= enabled;
    takeSettings(rows, agreement);
}

bool CAutoSyncManager::start()
{
    if (!takeTransfer())
        return false;
    m_state = Started;
    const auto endUnanswered = [this] {
        if (m_state == Started)
            errorOccured(Bulk::PortsNotAssigned);
    };
    // Behind a MIDI interface, a device that is switched off only falls silent.
    connect(m_memory.editorSignals(), &EditorSignals::selfJob, this, endUnanswered, Qt::QueuedConnection);
    m_memory.identityRequest()->startPresenceCheck();
    return true;
}

void CAutoSyncManager::recieveMachineVer(int version)
{
    if (version != 0) {
        errorOccured(Bulk::FirmwareVersionError);
    } else if (m_state == Started) {
        m_state = Running;
        m_memory.MAPI_flushUndoBuffers();
        m_memory.requestHardwareMode();
        begin({syncSteps::DeviceMode, syncSteps::DeviceState, syncSteps::QuickSetups});
    } else if (m_state == Ended) {
        m_state = Idle;
    } else {
        m_state = NotBegun;
        errorOccured(Bulk::SyncFailed);
    }
}

// Voices from the device come first: they show whether it was reset or is another one, before a sound is replaced.
void CAutoSyncManager::queueSettings()
{
    const bool bringsVoices = settings[Voices].direction == DeviceToPc;
    if (bringsVoices)
        queueIfEnabled(Voices, {syncSteps::AllVoices});
    if (looksAtVoices())
        m_features.push_back(syncSteps::AllVoices); // Another feature always follows.
    queueIfEnabled(Sound, {syncSteps::MixingVoices});
    queueIfEnabled(Global, {syncSteps::GlobalParameters, syncSteps::GlobalBulk});
    queueIfEnabled(Sound, {syncSteps::SoundParameters, syncSteps::SoundBulk});
    if (!bringsVoices)
        queueIfEnabled(Voices, {syncSteps::AllVoices});
}

// Whether the mixing voices are transferred one by one. Otherwise they go with the multi, and all are replaced.
bool CAutoSyncManager::isMixingBankApart(bool voiceMode) const
{
    return !voiceMode && !(sendsSound() ? m_agreement.replacesInDevice : m_agreement.replacesSound);
}

bool CAutoSyncManager::prepareStep(int feature, bool voiceMode)
{
    if (feature == syncSteps::AllVoices && looksAtVoices())
        return beginLook();
    if (feature == syncSteps::SoundParameters && m_agreement.sendsOwn && !voiceMode) // It may have another mix by now.
        m_core.device.noteStoredUnknownSound(DeviceBlocks().set(DeviceBlock::Multi));
    if (feature != syncSteps::MixingVoices)
        return true;
    if (!isMixingBankApart(voiceMode))
        return false;
    if (sendsSound() && !m_agreement.sendsOwn) // No voice of the user banks may have shown a reset to "Send Mine".
        m_apartInMixing = KnownDevice::mixingVoices() & ~m_core.device.missingMixingVoices();
    return m_apartInMixing != KnownDevice::mixingVoices();
}

bool CAutoSyncManager::queueBulk(int feature, bool voiceMode)
{
    if (feature == syncSteps::MixingVoices)
        return queueMixingVoices();
    if (feature == syncSteps::AllVoices && looksAtVoices())
        return queueVoices(m_look.placesToCome);
    if (feature == syncSteps::SoundBulk && isMixingBankApart(voiceMode)) {
        const bool isQueued = m_memory.startBulk(Bulk::CurrentEditBuffer) >= S_OK;
        return isQueued && (!sendsSound() || queueMixingVoices()); // Those of the device have come before.
    }
    const bool isQueued = CSyncManager::queueBulk(feature, voiceMode);
    if (feature == syncSteps::AllVoices && settings[Voices].direction == DeviceToPc)
        beginResetCheck();
    return isQueued;
}

// Whether the transfer replaces a sound or settings that the user was not asked about, since the device was thought to
// have them. A device that was reset has lost them.
bool CAutoSyncManager::isMoreLostByReset() const
{
    return (settings[Sound].isFetched() && !m_agreement.replacesSound)
           || (settings[Global].isFetched() && !m_agreement.replacesSettings);
}

// Makes blank voices wait that may come from a device that was reset. There is no need for it if the user has agreed to
// lose all of it.
void CAutoSyncManager::beginResetCheck()
{
    if (m_agreement.replacesVoices && !m_agreement.areVoicesOfDocument && !isMoreLostByReset())
        return;
    const std::lock_guard lock(*m_memory.mutex());
    const VoicesInDevice& voices = m_core.device.voices;
    m_resetCheck = {};
    if (voices.places().empty())
        return;
    m_resetCheck = {voices.placesOfBoth(), {}, true};
    m_memory.assistant()->bulk().bringVoicesForward(m_resetCheck.placesToCome);
}

// False: neither side has had voices.
bool CAutoSyncManager::beginLook()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_look = {m_core.device.voices.placesOfBoth()};
    return !m_look.placesToCome.empty();
}

bool CAutoSyncManager::queueVoices(const std::set<VoiceSlot>& places)
{
    return std::ranges::all_of(places, [this](const VoiceSlot& place) {
        return m_memory.startBulkRequest(place.bank, place.program) >= S_OK;
    });
}

bool CAutoSyncManager::queueMixingVoices()
{
    std::set<VoiceSlot> places;
    const std::lock_guard lock(*m_memory.mutex());
    for (int program = 0; program < int(CMA::voiceProgramNumberSum[CMA::mixingVoiceBank]); ++program) {
        if ((m_apartInMixing & KnownDevice::mixingVoice(program)).none())
            places.insert({int(CMA::mixingVoiceBank), program});
    }
    return queueVoices(places);
}

CAutoSyncManager::Arrival CAutoSyncManager::judge(const VoiceSlot& place, const StoredVoice& voice,
                                                  std::span<const unsigned char> dump)
{
    if (place.bank == int(CMA::mixingVoiceBank) && sendsSound()) {
        const bool isSame = voice.data == m_core.banks.voice(place).data;
        if (isSame)
            m_core.device.noteBankHasVoice(place);
        if (isSame || !rule.mayReplaceInDevice(place.program, voice))
            m_apartInMixing |= KnownDevice::mixingVoice(place.program);
        return Arrival::Seen;
    }
    return m_agreement.sendsOwn ? look(place, voice) : judgeFetched(place, voice, dump);
}

CAutoSyncManager::Arrival CAutoSyncManager::judgeFetched(const VoiceSlot& place, const StoredVoice& voice,
                                                         std::span<const unsigned char> dump)
{
    auto& [placesToCome, waiting, areAllBlank] = m_resetCheck;
    placesToCome.erase(place);
    if (!hasInitialName(voice)) {
        placesToCome.clear();
        areAllBlank = false;
    }
    if (!placesToCome.empty()) {
        waiting.emplace_back(dump.begin(), dump.end());
        return Arrival::Waits;
    }
    const auto mayTake = [&](std::span<const unsigned char> file) {
        const auto placeOfFile = CZebBulkAssistant::placeOfVoice(ZebEditorMidi::addressOfDump(file.data()));
        return rule.mayReplace(*placeOfFile, *voiceInDump(file), m_agreement, areAllBlank);
    };
    const bool isRestKept = !areAllBlank || !isMoreLostByReset(); // the sound and the settings
    if (isRestKept && mayTake(dump) && std::ranges::all_of(waiting, mayTake))
        return Arrival::Taken;
    noteOtherDevice(areAllBlank);
    if (areAllBlank || place.bank != int(CMA::mixingVoiceBank)) // A mixing voice tells nothing of the user banks.
        m_core.device.voices.noteLookedAt(areAllBlank);
    return Arrival::Refused;
}

// If the sound is not transferred, what is known of it stays, since no transfer would renew that. But a device that was
// reset has lost its multis, too.
void CAutoSyncManager::noteOtherDevice(bool wasReset)
{
    const bool isAnySound = settings[Sound].enabled || wasReset;
    m_core.device.noteOtherDevice(isAnySound ? DeviceBlocks().set() : KnownDevice::settings(true));
}

// Judges a voice for "Send Mine". The look ends as soon as it is clear that the device keeps its voices: it is the
// user's own and has others or all, or it is another one and the question has named all that it lacks. If the device
// lacks more than that, the transfer ends, and the next question names it.
CAutoSyncManager::Arrival CAutoSyncManager::look(const VoiceSlot& place, const StoredVoice& voice)
{
    auto& [placesToCome, hasOwn, hasOther, lacksAny] = m_look;
    if (placesToCome.erase(place) == 0)
        return Arrival::Seen; // It was repeated on its way, or the look has ended.
    VoicesInDevice& voices = m_core.device.voices;
    const StoredVoice own = m_core.banks.voice(place);
    if (!m_core.banks.isUnused(place)) {
        const bool isSame = voice.data == own.data;
        const bool isBlank = !isSame && hasInitialName(voice);
        hasOwn |= isSame || (!isBlank && plainName(voice) == plainName(own));
        hasOther |= !isSame && !isBlank;
        lacksAny |= isBlank;
    }
    const bool isAllNamed = m_agreement.replacesVoices && m_agreement.replacesSound && m_agreement.replacesSettings;
    const bool keepsVoices = hasOwn ? hasOther || !voices.areMissing() : hasOther && isAllNamed;
    if (keepsVoices) {
        placesToCome.clear();
        dropVoiceRequests();
        return Arrival::Seen;
    }
    if (!placesToCome.empty())
        return Arrival::Seen;
    if (hasOwn && !lacksAny && !m_core.transfer.hasFavorites()) { // The marks are not compared.
        voices.setState(VoicesInDevice::InDevice);
        voices.notePlaces(false);
        return Arrival::Seen;
    }
    if (!hasOwn)
        noteOtherDevice(!hasOther);
    voices.noteLookedAt(!hasOther);
    return Arrival::Refused;
}

// Drops those for the user banks.
void CAutoSyncManager::dropVoiceRequests()
{
    for (const int kind : syncSteps::bulkTypes(syncSteps::AllVoices, false))
        m_memory.assistant()->bulk().clearRequests(Bulk::BulkType(kind));
}

// The new voice in the device was not compared, and may exist only there. So the mixing voices that still wait are sent
// with the next start. If "Send Mine" is sending those of the user banks, it ends, and the next start looks again.
void CAutoSyncManager::voiceStoredInDevice()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isRunning() || !sendsSound() || m_agreement.replacesInDevice)
        return;
    if (settings[Voices].isSent()) {
        dropVoiceRequests();
        m_core.transfer.fail(Bulk::OtherVoices);
        return;
    }
    m_apartInMixing |= KnownDevice::mixingVoices();
    m_memory.assistant()->bulk().clearRequests(Bulk::MixingVoice);
}

void CAutoSyncManager::syncEnded(int percent)
{
    m_state = Ended;
    m_memory.identityRequest()->stop();
    if (percent < 100)
        return;
    m_memory.setValue("kEditorState/kOnline", Online);
    sendSelectedPart(m_memory);
    m_memory.requestHardwareMode();
}
