#include "console/traffic/midi_receive.h"

#include <algorithm>
#include <array>

#include <QCoreApplication>
#include <QMessageBox>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/voice_slot.h"
#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/name_map/output_pause.h"
#include "console/sync/sync_managers.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

// What a synchronisation brings although the editor isn't online yet.
constexpr std::array synchronised{kSolo,
                                  kMute,
                                  kEffectSwitches,
                                  kAudition,
                                  kAssignableSwitches,
                                  kVoiceBankSelectMsb,
                                  kVoiceBankSelectLsb,
                                  kVoiceProgramNumber};

bool isParameterChange(int length, const unsigned char* message)
{
    return ZebEditorMidi::CParameterChange().compareMessageKind(length, message);
}

Address addressOfChange(const unsigned char* message)
{
    return {message[5], message[6], message[7]};
}

bool mayChangeSound(const Address& address)
{
    return !isMeter(address) && address != kSelectPart && address != kCurrentPart;
}

bool tellsOfOtherSound(const Address& address)
{
    return address == kChangeMulti || address == kInitializeVoice || address == kCopyMixingVoice
           || address == kVoiceProgramNumber || isOfSomePart(address, kPartProgramNumber);
}

} // namespace

CMidiReceive::CMidiReceive(EditorCore& core, EditorDocument& document, SyncStarter& syncStarter)
    : m_core(core), m_memory(core.memory), m_windows(*core.memory.editorSignals()), m_document(document),
      m_rule(core, document), m_sounds(core.transfer.arrivingSounds()), m_voiceTraffic(core.transfer.storedVoices()),
      m_replies(core.transfer.replies()), m_afterSleep(core, syncStarter)
{
    moveToThread(m_windows.thread());
    m_afterSleep.moveToThread(m_windows.thread());
}

CMidiReceive::~CMidiReceive()
{
    delete m_damageMessage;
}

void CMidiReceive::setExpectedReplyNum(int count)
{
    m_core.transfer.expectReplies(count);
}

void CMidiReceive::setIgnoredAddress(const Address& address, bool add)
{
    const std::lock_guard lock(m_ignoredMutex);
    std::erase(m_ignored, address);
    if (add)
        m_ignored.push_back(address);
}

bool CMidiReceive::isIgnored(const Address& address)
{
    const std::lock_guard lock(m_ignoredMutex);
    return std::ranges::find(m_ignored, address) != m_ignored.end();
}

bool CMidiReceive::isOwnDeviceMessage(int length, const unsigned char* message)
{
    return length >= 4 && message[0] == 0xF0 && message[1] == 0x43 && message[length - 1] == 0xF7
           && m_memory.MAPI_prefs() && (message[2] & 0x0F) == m_memory.deviceNumber();
}

void CMidiReceive::preReceive(int length, const unsigned char* message)
{
    if (!isOwnDeviceMessage(length, message))
        return;
    m_core.presence.noteAnswer();
    if (isParameterChange(length, message) && isPresence(addressOfChange(message)))
        deviceAnswered();
}

void CMidiReceive::deviceAnswered()
{
    CIdentityRequest* identity = m_memory.identityRequest();
    if (!identity)
        return;
    std::unique_lock lock(*m_memory.mutex());
    if (!m_memory.portsAssigned())
        return; // The device has been unplugged since.
    const bool isFound = m_memory.value("kEditorState/kOnline") == Offline;
    const bool isChecked = identity->isPresenceCheckActive();
    if (isFound)
        m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_afterSleep.deviceAnswered();
    lock.unlock();
    if (isFound && !isChecked) {
        sendParameterRequest(m_memory, kMode);
        m_memory.startSync(m_memory.preference(Preference::syncWhenFound) != 0, false);
    }
    if (isChecked)
        identity->presenceAnswered();
}

void CMidiReceive::receive(int length, const unsigned char* message, bool channelMessage)
{
    if (channelMessage) {
        receiveNote(message);
        return;
    }
    if (CIdentityRequest* identity = m_memory.identityRequest(); identity && identity->receive(length, message))
        return;
    dispatch(length, message);
    if (isParameterChange(length, message))
        emit parameterChangeReceive(addressOfChange(message), message[8]);
}

void CMidiReceive::receiveNote(const unsigned char* message)
{
    const int channel = message[0] & 0x0F;
    const int note = message[1];
    const int velocity = message[2];
    const bool on = (message[0] & 0xF0) == 0x90 && velocity != 0;
    QMetaObject::invokeMethod(
        &m_windows,
        [&windows = m_windows, on, channel, note, velocity] {
            if (on)
                windows.emitNoteOn(channel, note, velocity);
            else
                windows.emitNoteOff(channel, note, velocity);
        },
        Qt::QueuedConnection);
}

// The first step that takes the message is the last one.
void CMidiReceive::dispatch(int length, const unsigned char* message)
{
    if (!isOwnDeviceMessage(length, message))
        return;
    const bool isChange = isParameterChange(length, message);
    const Change change = isChange ? Change{addressOfChange(message), message[8]} : Change{{0xFF, 0xFF, 0xFF}, 0};
    if (isChange)
        m_lastDump.reset(); // After a change, the same footer ends a new sound.
    KnownDevice& device = m_core.device;
    CAutoSyncManager* sync = m_memory.autoSyncManager();
    if (sync && (change.address == kStoreVoice || change.address == kCopyMixingVoice))
        sync->voiceStoredInDevice();
    if (tellsOfOtherSound(change.address) && !isAskedFor(kVoiceProgramNumber)) {
        const bool isOfPart = isOfSomePart(change.address, kPartProgramNumber);
        device.noteOtherChosen(isOfPart ? KnownDevice::voice(change.address.mid, false) : DeviceBlocks().set());
    }
    if (isChange && (isIgnored(change.address) || m_afterSleep.takeSetting({message, std::size_t(length)})))
        return;
    if (ZebEditorMidi::isBulkAcknowledge(length, message)) {
        receiveAcknowledge();
        return;
    }
    if (ZebEditorMidi::isBulkDump(length, message) && receiveBulkDump(length, message))
        return;

    const bool online = m_memory.isOnline() && !isDeviceInOtherMode();
    const bool transmitting = !m_memory.isTransferFree();
    if (receiveEditorState(change, online, transmitting))
        return;
    const bool isSystemParameter = length > 5 && message[5] == kSettingsHigh;
    if (transmitting && (isSystemParameter || std::ranges::find(synchronised, change.address) != synchronised.end())) {
        takeDuringTransfer(change.address, length, message);
        if (change.address == kVoiceProgramNumber)
            device.noteNothingIsSure(); // The voice is not requested, and the device may have another version.
        return;
    }
    if (change.address == kStoreVoice) {
        device.countPanelAction(); // first: a changed voice must not be seen before the new sum
        if (!online || !followStoredVoice(length, message))
            device.noteMayHaveOtherVoices();
        return;
    }
    if (online && !receiveOnline(change, length, message))
        feedModel(length, message);
    if (!online && isChange && mayChangeSound(change.address))
        device.countPanelAction();
    if (!online && tellsOfOtherSound(change.address)) {
        device.notePlaysStoredSound(KnownDevice::sound(false) | KnownDevice::sound(true));
        m_windows.emitDeviceSoundChanged();
    }
}

bool CMidiReceive::receiveEditorState(const Change& change, bool online, bool transmitting)
{
    const auto& [address, value] = change;
    if (address == kMode || address == kPanelMode) {
        receiveMode(value);
    } else if ((online || transmitting) && (address == kSelectAudioSetup || address == kAudioSetup)) {
        m_memory.setValue("kEditorState/kSelectAudioSetup", value + 1);
    } else if ((online || transmitting) && address == kSelectQuickSetup) {
        m_memory.setValue("kEditorState/kSelectQuickSetup", value + 1);
    } else if (address == kCompare) {
        CAutoSyncManager* sync = m_memory.autoSyncManager();
        if (value == 1 && sync && sync->hasBegun())
            emit sync->forceSyncError(); // the device compares, so it would send another sound
        else if (online)
            m_windows.emitSelfCompare(value == 1);
    } else if (address == kTempoSource) {
        m_memory.setValue("kEditorState/kTempoInternalExternal", value);
    } else {
        return false;
    }
    return true;
}

void CMidiReceive::receiveMode(int mode)
{
    std::unique_lock lock(*m_memory.mutex()); // No other mode is chosen meanwhile.
    m_memory.setValue("kEditorState/kModeOnHardwareSide", mode);
    if (!m_afterSleep.confirmsMode(mode) && m_core.chosenMode.takeReport(mode) && !isModeKept())
        goOnInMode(mode, std::move(lock));
}

bool CMidiReceive::isModeKept() const
{
    const auto keepsMode = [](const CSyncManager* sync) { return sync && sync->keepsMode(); };
    return keepsMode(m_memory.autoSyncManager()) || keepsMode(m_memory.dataSyncManager());
}

// Whether a synchronisation has asked for this value. Otherwise it was changed at the panel.
bool CMidiReceive::isAskedFor(const Address& parameter) const
{
    const auto asks = [&](const CSyncManager* sync) { return sync && sync->asksFor(parameter); };
    return asks(m_memory.autoSyncManager()) || asks(m_memory.dataSyncManager());
}

// Marks the settings as edited only if they change, and not by an answer.
void CMidiReceive::takeDuringTransfer(const Address& parameter, int length, const unsigned char* message)
{
    const std::lock_guard lock(*m_memory.mutex());
    const int isEdited = m_memory.value("kEditFlag/kGlobal");
    const QByteArray settings = m_memory.assistant()->readSettings();
    feedModel(length, message);
    if (isAskedFor(parameter) || m_memory.assistant()->readSettings() == settings)
        m_memory.setValue("kEditFlag/kGlobal", isEdited);
}

bool CMidiReceive::isDeviceInOtherMode() const
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_memory.value("kEditorState/kModeOnHardwareSide") != m_memory.value("kEditorState/kMode")
           && !m_core.chosenMode.isUnconfirmed();
}

void CMidiReceive::followChosenMode()
{
    std::unique_lock lock(*m_memory.mutex());
    if (isDeviceInOtherMode())
        goOnInMode(m_memory.value("kEditorState/kModeOnHardwareSide"), std::move(lock));
}

void CMidiReceive::goOnInMode(int mode, std::unique_lock<std::recursive_mutex> lock)
{
    const bool transmitting = !m_memory.isTransferFree();
    if (!m_memory.isOnline() && !transmitting)
        return;
    const bool isKnown = mode == VoiceMode || mode == MultiMode;
    if (!transmitting || !isKnown)
        m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    else if (mode != m_memory.value("kEditorState/kMode"))
        m_core.chosenMode.beginChange();
    if (isKnown)
        m_core.chosenMode.follow(mode);
    lock.unlock();
    if (!isKnown)
        m_memory.cancelCompare();
    else if (!transmitting)
        m_memory.startSync(false, false);
}

bool CMidiReceive::receiveOnline(const Change& change, int length, const unsigned char* message)
{
    const auto& [address, value] = change;
    const unsigned char high = length > 5 ? message[5] : 0;
    if (high == kFavoritesHigh && feedModel(length, message)) {
        m_memory.setValue("kEditFlag/kAll", 1);
        m_windows.emitVoicesReceived();
        return true;
    }
    if (isMeter(address)) {
        receiveMeter(length, message);
        return true;
    }
    if (address == kChangeMulti || address == kInitializeVoice) {
        if (!hasJustSynchronised())
            requestBulk(address == kChangeMulti ? Bulk::CurrentMulti : Bulk::CurrentVoice);
        return true;
    }
    if (address == kCopyMixingVoice) {
        requestBulk(Bulk::CurrentMulti);
        return true;
    }
    if (address == kStoreSettings)
        m_core.store.noteGlobalStored();

    const bool isPartProgram = isOfSomePart(address, kPartProgramNumber);
    if (!isPartProgram && address != kVoiceProgramNumber)
        return false;
    // If an arpeggio type has chosen the voice in editor and device, the device reports what the part plays already.
    const int part = isPartProgram ? address.mid : 0;
    if (m_core.voiceChanges.replyTimeoutElapsed(part) || !isPlayed(part, value)) {
        const std::lock_guard lock(*m_memory.mutex()); // Windows that hear of the compare's end find the new voice.
        m_core.comparison.endForNewVoice(part);
        m_core.voiceChanges.setDumpAwaited(part, true); // Only the dump ends the change: it replaces all edits.
        feedModel(length, message);
        if (!requestVoice(part)) {
            m_core.voiceChanges.setDumpAwaited(part, false);
            m_core.voiceChanges.end(part);
        }
    }
    return true;
}

bool CMidiReceive::isPlayed(int part, int program)
{
    const std::lock_guard lock(*m_memory.mutex());
    const CMA::BankSelectManagementTool& bank = m_memory.assistant()->deviceModel().secondBankSelectTool(part);
    const bool isOtherBank = bank.isBankSelectReceived()
                             && (bank.msb() != m_memory.value("kMultiPartVoice/kBankSelectMsb", part)
                                 || bank.lsb() != m_memory.value("kMultiPartVoice/kBankSelectLsb", part));
    return !isOtherBank && program == m_memory.value("kMultiPartVoice/kProgramNumber", part);
}

// Whether no newer voice has to be fetched for this place. A different one in the device counts as newer, except if the
// device never had the editor's.
bool CMidiReceive::hasNewest(const VoiceSlot& place) const
{
    KnownDevice& device = m_core.device;
    return !device.mayDiffer(place) || m_core.store.hasJustStored(place)
           || (device.mayBeMissing(place) && !m_memory.isUnused(place));
}

// Requests the voice that the part plays, since the device has its own presets and its own versions of user voices.
bool CMidiReceive::requestVoice(int part)
{
    const std::optional<VoiceSlot> place = slotOfPart(m_memory, part);
    if (place && m_memory.isUserBank(place->bank) && hasNewest(*place))
        return false;
    m_core.voiceChanges.begin(part); // until the dump ends
    if (!m_memory.isVoiceMode()) {
        m_core.soundOfDevice.expectVoice(part);
        return requestDump(kPartVoiceHeader.plusLow(part));
    }
    return requestDump(m_memory.value("kVoiceCommon/kType") != 0 ? kEditedDrumVoiceHeader : kEditedVoiceHeader);
}

void CMidiReceive::receiveMeter(int length, const unsigned char* message)
{
    std::array<unsigned char, 11> meter{};
    std::copy_n(message, std::min<std::size_t>(length, meter.size()), meter.begin());
    QMetaObject::invokeMethod(
        &m_windows,
        [&windows = m_windows, meter, length]() mutable { windows.emitMeterLevelReceived(length, meter.data()); },
        Qt::QueuedConnection);
}

// Stores a voice in the editor that was stored at the panel, if the editor surely plays the same one, and nothing is
// replaced that only the editor has. False if the device may have another voice in that place now, also because a
// transfer was writing there.
bool CMidiReceive::followStoredVoice(int length, const unsigned char* message)
{
    if (length < 12 || !ZebAssistant::isPart(message[8]))
        return false;
    const std::lock_guard lock(*m_memory.mutex()); // other threads' changes must not get lost in the pause
    KnownDevice& device = m_core.device;
    const int part = message[8];
    const DeviceBlocks voice = KnownDevice::voice(part, m_memory.isVoiceMode());
    const ProgramOfPart program{0x3F, message[9], message[10]};
    VoiceSlot place{.program = program[2]};
    m_memory.bankIndexFromBankSelect(program[0], program[1], &place.bank);
    if (!CMA::isVoice(place.bank, place.program) || device.mayPlayAnother(voice) || m_afterSleep.isCheckingSound()
        || m_core.voiceChanges.isPending(part) || m_core.comparison.isOn())
        return false;
    const bool isOwnOther =
        device.mayDiffer(place) && !m_memory.isUnused(place) && m_core.played.isOtherVersion(part, place);
    if (device.mayBeMissing(place) || isOwnOther) {
        if (slotOfPart(m_memory, part) == place)
            device.noteStoredEditorSound(voice); // Otherwise the next start would ask about it.
        return false;
    }
    if (!m_core.played.replace(program, [&] { return feedModel(length, message); }))
        return false;
    const OutputPause pause(m_memory);
    m_core.choice.playStoredVoice(part, program);
    device.noteSurelyPlaysEditorSound(voice);
    device.noteBankHasVoice(place);
    m_windows.emitVoicesReceived();
    return m_memory.isTransferFree();
}
