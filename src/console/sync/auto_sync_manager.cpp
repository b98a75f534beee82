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
    if (rows[Voices].isSent() && !agreement.replacesInDevice)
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
        if (m_agreement.keepsVoices && settings[Sound].isSent())
            noteMayBeReset();
        begin({syncSteps::DeviceMode, syncSteps::DeviceState, syncSteps::QuickSetups});
    } else if (m_state == Ended) {
        m_state = Idle;
    } else {
        m_state = NotBegun;
        errorOccured(Bulk::SyncFailed);
    }
}

// "Send Mine" doesn't look whether the device was reset. So the device gets the stored voices of the mixing again, too,
// and its sound only counts as stored when it has stored it. If the next start won't see a reset either, the device may
// also lack the other mode's sound, unless a transfer has brought that into step since the device came.
void CAutoSyncManager::noteMayBeReset()
{
    KnownDevice& device = m_core.device;
    device.noteMayBeReset(KnownDevice::sound(m_memory.isVoiceMode()));
    const bool isOneVoice = device.voices.places().size() == 1; // It may be stored again before the next start.
    if (!isOneVoice && rule.canVoicesShowReset(SyncRows::ofPreferences(m_memory)))
        return;
    DeviceBlocks inStep = device.surelyPlayed();
    if (inStep[DeviceBlock::Multi])
        inStep |= KnownDevice::mixingVoices(); // They came with the multi, but are no longer sure.
    device.noteMayBeReset((KnownDevice::sound(false) | KnownDevice::sound(true)) & ~inStep);
}

// Voices from the device come first: they show whether it was reset or is another one, before a sound is replaced.
void CAutoSyncManager::queueSettings()
{
    const bool bringsVoices = settings[Voices].direction == DeviceToPc;
    if (bringsVoices)
        queueIfEnabled(Voices, {syncSteps::AllVoices});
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
    if (feature != syncSteps::MixingVoices)
        return true;
    if (!isMixingBankApart(voiceMode))
        return false;
    if (sendsSound())
        m_apartInMixing = KnownDevice::mixingVoices() & ~m_core.device.missingMixingVoices();
    return m_apartInMixing != KnownDevice::mixingVoices();
}

bool CAutoSyncManager::queueBulk(int feature, bool voiceMode)
{
    if (feature == syncSteps::MixingVoices)
        return queueMixingVoices();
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
    const std::set<VoiceSlot> places = m_core.device.voices.places();
    m_memory.assistant()->bulk().bringVoicesForward(places);
    m_resetCheck = {places, {}, !places.empty()};
}

bool CAutoSyncManager::queueMixingVoices()
{
    const std::lock_guard lock(*m_memory.mutex());
    bool isQueued = true;
    for (int program = 0; program < int(CMA::voiceProgramNumberSum[CMA::mixingVoiceBank]); ++program) {
        if ((m_apartInMixing & KnownDevice::mixingVoice(program)).none())
            isQueued = m_memory.startBulkRequest(CMA::mixingVoiceBank, program) >= S_OK && isQueued;
    }
    return isQueued;
}

CAutoSyncManager::Arrival CAutoSyncManager::judge(const VoiceSlot& place, const StoredVoice& voice,
                                                  std::span<const unsigned char> dump)
{
    if (place.bank == int(CMA::mixingVoiceBank) && sendsSound()) {
        if (!rule.mayReplaceInDevice(place.program, voice))
            m_apartInMixing |= KnownDevice::mixingVoice(place.program);
        return Arrival::Seen;
    }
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
    const bool isRestKept = !areAllBlank || !isMoreLostByReset();
    if (isRestKept && mayTake(dump) && std::ranges::all_of(waiting, mayTake)) {
        if (!m_agreement.keepsVoices || !rule.replacesOwn(place, voice))
            return Arrival::Taken;
        if (place.bank == int(CMA::mixingVoiceBank))
            m_apartInMixing |= KnownDevice::mixingVoice(place.program);
        return Arrival::Seen;
    }
    KnownDevice& device = m_core.device;
    // If the sound is not transferred, what is known of it stays, since no transfer would renew that. But a device that
    // was reset has lost its multis, too.
    device.noteOtherDevice(settings[Sound].enabled || areAllBlank ? DeviceBlocks().set() : KnownDevice::settings(true));
    if (areAllBlank || place.bank != int(CMA::mixingVoiceBank))
        device.voices.noteReset(areAllBlank);
    return Arrival::Refused;
}

// The new voice in the device was not compared, and may exist only there. So the mixing voices that still wait are sent
// with the next start.
void CAutoSyncManager::voiceStoredInDevice()
{
    const std::lock_guard lock(*m_memory.mutex());
    if (!isRunning() || !sendsSound() || m_agreement.replacesInDevice)
        return;
    m_apartInMixing |= KnownDevice::mixingVoices();
    m_memory.assistant()->bulk().clearRequests(Bulk::MixingVoice);
}

void CAutoSyncManager::syncEnded(int percent)
{
    m_state = Ended;
    m_memory.identityRequest()->stop();
    if (percent < 100)
        return;
    if (m_agreement.keepsVoices)
        m_core.device.noteMayHaveOtherVoices();
    m_memory.setValue("kEditorState/kOnline", Online);
    sendSelectedPart(m_memory);
    m_memory.requestHardwareMode();
}
