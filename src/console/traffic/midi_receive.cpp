#include "console/traffic/midi_receive.h"

#include <algorithm>
#include <array>

#include "console/device/device_requests.h"
#include "console/device/identity_request.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/sync/sync_managers.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

using namespace DeviceAddress;

namespace {

// What a synchronisation brings although the editor isn't online yet.
bool isSynchronised(const Address& address)
{
    constexpr std::array others{kSolo,
                                kMute,
                                kEffectSwitches,
                                kAudition,
                                kAssignableSwitches,
                                kVoiceBankSelectMsb,
                                kVoiceBankSelectLsb,
                                kVoiceProgramNumber};
    return address.high == kSettingsHigh || std::ranges::find(others, address) != others.end();
}

bool isParameterChange(std::span<const unsigned char> message)
{
    return ZebEditorMidi::CParameterChange().compareMessageKind(static_cast<int>(message.size()), message.data());
}

Address addressOfChange(std::span<const unsigned char> message)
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
    : m_core(core), m_memory(core.memory), m_windows(*core.memory.editorSignals()), m_afterSleep(core, syncStarter),
      m_fetches(core, document), m_values(core.memory), m_dumps(core, document, m_afterSleep),
      m_panelVoices(core, m_afterSleep, m_values)
{
    moveToThread(m_windows.thread());
    m_afterSleep.moveToThread(m_windows.thread());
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

bool CMidiReceive::isOwnDeviceMessage(std::span<const unsigned char> message) const
{
    return message.size() >= 4 && message[0] == 0xF0 && message[1] == 0x43 && message.back() == 0xF7
           && m_memory.MAPI_prefs() && (message[2] & 0x0F) == m_memory.deviceNumber();
}

bool CMidiReceive::isPresenceAnswer(std::span<const unsigned char> message) const
{
    return isOwnDeviceMessage(message) && isParameterChange(message) && isPresence(addressOfChange(message));
}

bool CMidiReceive::noteArrival(int length, const unsigned char* bytes)
{
    const std::span message(bytes, static_cast<std::size_t>(length));
    if (!isOwnDeviceMessage(message))
        return false;
    m_core.presence.noteAnswer();
    if (CIdentityRequest* identity = m_memory.identityRequest(); identity && isPresenceAnswer(message))
        identity->noteArrival();
    return true;
}

void CMidiReceive::preReceive(int length, const unsigned char* bytes)
{
    if (isPresenceAnswer({bytes, static_cast<std::size_t>(length)}))
        deviceAnswered();
}

void CMidiReceive::deviceAnswered()
{
    CIdentityRequest* identity = m_memory.identityRequest();
    if (!identity)
        return;
    std::unique_lock lock(*m_memory.mutex());
    if (!m_memory.portsAssigned() || m_core.presence.isSilent())
        return; // The device may have left since this answer.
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

void CMidiReceive::receive(int length, const unsigned char* bytes, bool channelMessage)
{
    if (channelMessage) {
        receiveNote(bytes);
        return;
    }
    if (CIdentityRequest* identity = m_memory.identityRequest(); identity && identity->receive(length, bytes))
        return;
    const std::span message(bytes, static_cast<std::size_t>(length));
    dispatch(message);
    if (isParameterChange(message))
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

// Says what each message causes. The order counts: only the first line that fits a message takes it.
void CMidiReceive::dispatch(std::span<const unsigned char> message)
{
    if (!isOwnDeviceMessage(message))
        return;

    // Replies, and values that a transfer wants to be ignored
    if (ZebEditorMidi::isBulkAcknowledge(static_cast<int>(message.size()), message.data()))
        return m_core.transfer.takeAcknowledgement();
    if (ZebEditorMidi::isBulkDump(static_cast<int>(message.size()), message.data()))
        return m_dumps.receive(message);
    if (!isParameterChange(message))
        return answer(message);
    const Address address = addressOfChange(message);
    const int value = message[8];
    m_dumps.noteChange();
    noteForTransfer(address);
    if (isIgnored(address) || m_afterSleep.takeSetting(message))
        return;

    const bool isInStep = isDeviceInStep();
    const bool isTransferring = !m_memory.isTransferFree();

    // What counts at any time
    if (address == kMode || address == kPanelMode)
        receiveMode(value);
    else if (address == kCompare)
        receiveCompare(value == 1, isInStep);
    else if (address == kTempoSource)
        m_memory.setValue("kEditorState/kTempoInternalExternal", value);

    // What a transfer brings, too
    else if ((address == kSelectAudioSetup || address == kAudioSetup) && (isInStep || isTransferring))
        m_memory.setValue("kEditorState/kSelectAudioSetup", value + 1);
    else if (address == kSelectQuickSetup && (isInStep || isTransferring))
        m_memory.setValue("kEditorState/kSelectQuickSetup", value + 1);
    else if (isSynchronised(address) && isTransferring)
        takeDuringTransfer(message);

    // What happens at the panel
    else if (address == kStoreVoice)
        m_panelVoices.followStored(message, isInStep);
    else if (!isInStep)
        noteNotFollowed(address);
    else if (address == kChangeMulti)
        m_fetches.beginIfSettled(Bulk::CurrentMulti);
    else if (address == kInitializeVoice)
        m_fetches.beginIfSettled(Bulk::CurrentVoice);
    else if (address == kCopyMixingVoice)
        m_fetches.begin(Bulk::CurrentMulti);
    else if (address == kVoiceProgramNumber)
        m_panelVoices.followChosen(0, message);
    else if (isOfSomePart(address, kPartProgramNumber))
        m_panelVoices.followChosen(address.mid, message);
    else if (isMeter(address))
        receiveMeter(message);
    else if (address.high == kFavoritesHigh)
        receiveFavorites(message);
    else if (address == kStoreSettings)
        receiveStoredSettings(message);
    else {
        m_fetches.noteEdit(address);
        m_values.feed(message);
    }
}

// Tells the running transfer what has changed in the device meanwhile.
void CMidiReceive::noteForTransfer(const Address& change)
{
    CAutoSyncManager* sync = m_memory.autoSyncManager();
    if (sync && (change == kStoreVoice || change == kCopyMixingVoice))
        sync->voiceStoredInDevice();
    if (tellsOfOtherSound(change) && !isAskedFor(kVoiceProgramNumber)) {
        const bool isOfPart = isOfSomePart(change, kPartProgramNumber);
        m_core.device.noteOtherChosen(isOfPart ? KnownDevice::voice(change.mid, false) : DeviceBlocks().set());
    }
}

// Lets the model answer a request of the device.
void CMidiReceive::answer(std::span<const unsigned char> request)
{
    const bool isForSetting = request.size() > 5 && request[5] == kSettingsHigh;
    if (isDeviceInStep() || (isForSetting && !m_memory.isTransferFree()))
        m_values.feed(request);
}

// Marks the settings as edited only if they change, and not by an answer.
void CMidiReceive::takeDuringTransfer(std::span<const unsigned char> change)
{
    const Address address = addressOfChange(change);
    const std::lock_guard lock(*m_memory.mutex());
    const int isEdited = m_memory.value("kEditFlag/kGlobal");
    const QByteArray settings = m_memory.assistant()->readSettings();
    if (address == kVoiceProgramNumber && !isAskedFor(address))
        m_core.edited.copyBefore(0);
    m_values.feed(change);
    if (isAskedFor(address) || m_memory.assistant()->readSettings() == settings)
        m_memory.setValue("kEditFlag/kGlobal", isEdited);
    if (address == kVoiceProgramNumber)
        m_core.device.noteNothingIsSure(); // The voice is not requested, and the device may have another version.
}

// Notes that the device may play another sound than the editor now.
void CMidiReceive::noteNotFollowed(const Address& change)
{
    if (mayChangeSound(change))
        m_core.device.countPanelAction();
    if (tellsOfOtherSound(change)) {
        m_core.device.notePlaysStoredSound(KnownDevice::sound(false) | KnownDevice::sound(true));
        m_windows.emitDeviceSoundChanged();
    }
}

void CMidiReceive::receiveCompare(bool isOn, bool isInStep)
{
    CAutoSyncManager* sync = m_memory.autoSyncManager();
    if (isOn && sync && sync->hasBegun())
        emit sync->forceSyncError(); // the device compares, so it would send another sound
    else if (isInStep)
        m_windows.emitSelfCompare(isOn);
}

void CMidiReceive::receiveMeter(std::span<const unsigned char> message)
{
    std::array<unsigned char, 11> meter{};
    std::copy_n(message.begin(), std::min(message.size(), meter.size()), meter.begin());
    const int length = static_cast<int>(message.size());
    QMetaObject::invokeMethod(
        &m_windows,
        [&windows = m_windows, meter, length]() mutable { windows.emitMeterLevelReceived(length, meter.data()); },
        Qt::QueuedConnection);
}

void CMidiReceive::receiveFavorites(std::span<const unsigned char> change)
{
    if (!m_values.feed(change))
        return;
    m_memory.setValue("kEditFlag/kAll", 1);
    m_windows.emitVoicesReceived();
}

void CMidiReceive::receiveStoredSettings(std::span<const unsigned char> message)
{
    m_core.store.noteGlobalStored();
    m_values.feed(message);
}

// Whether editor and device play the same sound, so that the editor follows each change.
bool CMidiReceive::isDeviceInStep() const
{
    return m_memory.isOnline() && !isDeviceInOtherMode();
}

bool CMidiReceive::isDeviceInOtherMode() const
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_memory.value("kEditorState/kModeOnHardwareSide") != m_memory.value("kEditorState/kMode")
           && !m_core.chosenMode.isUnconfirmed();
}

// Whether a synchronisation has asked for this value. Otherwise it was changed at the panel.
bool CMidiReceive::isAskedFor(const Address& parameter) const
{
    const auto asks = [&](const CSyncManager* sync) { return sync && sync->asksFor(parameter); };
    return asks(m_memory.autoSyncManager()) || asks(m_memory.dataSyncManager());
}

bool CMidiReceive::isModeKept() const
{
    const auto keepsMode = [](const CSyncManager* sync) { return sync && sync->keepsMode(); };
    return keepsMode(m_memory.autoSyncManager()) || keepsMode(m_memory.dataSyncManager());
}

void CMidiReceive::receiveMode(int mode)
{
    std::unique_lock lock(*m_memory.mutex()); // No other mode is chosen meanwhile.
    m_memory.setValue("kEditorState/kModeOnHardwareSide", mode);
    if (!m_afterSleep.confirmsMode(mode) && m_core.chosenMode.takeReport(mode) && !isModeKept())
        goOnInMode(mode, std::move(lock));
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
