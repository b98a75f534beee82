#include "console/traffic/midi_receive.h"

#include <algorithm>
#include <array>

#include <QCoreApplication>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/editor_midi_messages.h"
#include "console/frame/output_pause.h"
#include "console/frame/update_pause.h"
#include "console/sync/identity_request.h"
#include "console/sync/sync_managers.h"

using ZebEditorMidi::Address;

namespace {

constexpr Address wholeMemoryEnd{0x11, 0x01, 0x00};
constexpr Address mode{0x0A, 0x00, 0x01};
constexpr Address modeOfPanel{0x70, 0x06, 0x00};
constexpr Address storeCompare{0x0A, 0x00, 0x02};
constexpr Address audioSetup{0x70, 0x02, 0x01};
constexpr Address audioSetupOfSystem{0x00, 0x00, 0x27};
constexpr Address quickSetup{0x70, 0x02, 0x00};
constexpr Address tempoSource{0x70, 0x07, 0x00};
constexpr Address voiceStored{0x70, 0x00, 0x00};
constexpr Address multiReplaced{0x70, 0x00, 0x03};
constexpr Address multiStored{0x70, 0x00, 0x04};
constexpr Address voiceInitialised{0x70, 0x00, 0x05};

// What a synchronisation brings although the editor isn't online yet.
constexpr std::array synchronised{Address{0x64, 0x01, 0x00}, Address{0x64, 0x00, 0x00}, Address{0x70, 0x03, 0x00},
                                  Address{0x70, 0x04, 0x00}, Address{0x70, 0x05, 0x00}, Address{0x65, 0x00, 0x00},
                                  Address{0x65, 0x00, 0x01}, Address{0x65, 0x00, 0x02}};

bool isPresence(const Address& address)
{
    return address == Address{0x70, 0x01, 0x00} || address == Address{0x70, 0x00, 0x06};
}

bool isParameterChange(int length, const unsigned char* message)
{
    return ZebEditorMidi::CParameterChange().compareMessageKind(length, message);
}

Address addressOfChange(const unsigned char* message)
{
    return {message[5], message[6], message[7]};
}

Address addressOfDump(const unsigned char* message)
{
    return {message[7], message[8], message[9]};
}

// The dumps that answer a request, or the last one of several that do.
bool endsReply(int length, const unsigned char* message)
{
    if (!ZebEditorMidi::isBulkDump(length, message))
        return false;
    const auto [high, mid, low] = addressOfDump(message);
    if (high == 0x0F)
        return length == 12 && message[5] == 0 && message[6] == 0;
    const bool isSystemBlock = high == 0 && low == 0
                               && (mid == 0x20 || mid == 0x21 || mid == 0x41 || (mid >= 0x30 && mid <= 0x37)
                                   || (mid >= 0x50 && mid <= 0x57) || (mid >= 0x60 && mid <= 0x62));
    return high == 0x0C || high == 0x71 || isSystemBlock;
}

} // namespace

CMidiReceive::CMidiReceive(EditorMemory& memory, ZebQObject& application) : m_memory(memory), m_application(application)
{
    moveToThread(application.thread());
}

void CMidiReceive::setExpectedReplyNum(int count)
{
    m_expectedReplies = count;
    m_replyCount = 0;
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
    m_application.startHeartBeatTimer();
    if (isParameterChange(length, message) && isPresence(addressOfChange(message)))
        deviceAnswered();
    else if (endsReply(length, message))
        countReply(true);
}

void CMidiReceive::deviceAnswered()
{
    CIdentityRequest* identity = m_memory.identityRequest();
    if (!identity)
        return;
    const bool isChecked = identity->isPresenceCheckActive();
    if (m_memory.value(kEditorState::kOnline) == Offline) {
        m_memory.setValue(kEditorState::kOnline, DeviceAnswers);
        if (!isChecked) {
            m_memory.sendParameterRequest(mode);
            m_memory.startSync(m_memory.preference(Preference::syncWhenFound) != 0, false);
        }
    }
    if (isChecked)
        identity->presenceAnswered();
}

// Dumps also come while the editor sends, when a musician turns to another voice. They answer nothing then.
void CMidiReceive::countReply(bool isDump)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (isDump != m_memory.assistant()->isBulkReceiving() || ++m_replyCount != m_expectedReplies)
        return;
    if (isDump)
        m_memory.continueBulkReceive();
    else
        m_memory.continueBulkSend();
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
        &m_application,
        [&application = m_application, on, channel, note, velocity] {
            if (on)
                application.emitNoteOn(channel, note, velocity);
            else
                application.emitNoteOff(channel, note, velocity);
        },
        Qt::QueuedConnection);
}

bool CMidiReceive::feedModel(int length, const unsigned char* message)
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_memory.assistant()->feedSystemExclusive(length, message);
}

// The first step that takes the message is the last one.
void CMidiReceive::dispatch(int length, const unsigned char* message)
{
    if (!isOwnDeviceMessage(length, message))
        return;
    const bool isChange = isParameterChange(length, message);
    const Change change = isChange ? Change{addressOfChange(message), message[8]} : Change{{0xFF, 0xFF, 0xFF}, 0};
    if (isChange && isIgnored(change.address))
        return;
    if (ZebEditorMidi::isBulkAcknowledge(length, message)) {
        countReply(false);
        return;
    }
    if (ZebEditorMidi::isBulkDump(length, message) && receiveBulkDump(length, message))
        return;

    const bool online = m_memory.isOnline();
    const bool transmitting = m_application.isBulkTransmitting();
    if (receiveEditorState(change, online, transmitting))
        return;
    const bool isSystemParameter = length > 5 && message[5] == 0;
    if (transmitting && (isSystemParameter || std::ranges::find(synchronised, change.address) != synchronised.end())) {
        feedModel(length, message);
        return;
    }
    if (online && !receiveOnline(change, length, message))
        feedModel(length, message);
}

bool CMidiReceive::receiveBulkDump(int length, const unsigned char* message)
{
    if (!ZebEditorMidi::isCheckSumValid(length, message)) {
        m_dumpWasDamaged = true;
        m_application.emitBulkError(Bulk::ChecksumError);
        return true;
    }
    const Address address = addressOfDump(message);
    // The end of a whole memory removes what did not come; but it did come, and got damaged on its way.
    if (address == wholeMemoryEnd && std::exchange(m_dumpWasDamaged, false))
        return true;
    const std::lock_guard lock(*m_memory.mutex());
    bool accepted = false;
    {
        const UpdatePause pause(m_memory);
        accepted = m_memory.assistant()->feedBulkDump(length, message);
    }
    if (accepted && address.high == 0x71)
        m_memory.setValue(kEditFlag::kAll, 1);
    if (address.high == 0x0F && address.mid == 0x30) {
        m_memory.resetPartCompareData(address.low);
        m_memory.voiceChangeExecuted(address.low & 0x0F);
    } else if (address.high == 0x0F && (address.mid == 0x0F || address.mid == 0x2F)
               && m_memory.isVoiceChangePending(0)) {
        m_memory.resetPartCompareData(0);
        m_memory.voiceChangeExecuted(0);
    }
    if (address.high == 0x0C)
        m_fileDumpReceived = true;
    return accepted;
}

bool CMidiReceive::receiveEditorState(const Change& change, bool online, bool transmitting)
{
    const auto& [address, value] = change;
    if (address == mode || address == modeOfPanel) {
        receiveMode(value, online, transmitting);
    } else if ((online || transmitting) && (address == audioSetup || address == audioSetupOfSystem)) {
        m_memory.setValue(kEditorState::kSelectAudioSetup, value + 1);
    } else if ((online || transmitting) && address == quickSetup) {
        m_memory.setValue(kEditorState::kSelectQuickSetup, value + 1);
    } else if (address == storeCompare) {
        CAutoSyncManager* sync = m_memory.autoSyncManager();
        if (value == 1 && sync && sync->awaitsHardwareMode())
            emit sync->forceSyncError(); // the device compares, so it would send another sound
        else if (online)
            m_application.emitSelfCompare(value == 1);
    } else if (address == tempoSource) {
        m_memory.setValue(kEditorState::kTempoInternalExternal, value);
    } else {
        return false;
    }
    return true;
}

void CMidiReceive::receiveMode(int mode, bool online, bool transmitting)
{
    m_memory.setValue(kEditorState::kModeOnHardwareSide, mode);
    if (!online && !transmitting)
        return;
    if (mode != VoiceMode && mode != MultiMode) {
        m_memory.setValue(kEditorState::kOnline, DeviceAnswers);
        m_memory.cancelCompare();
        return;
    }
    m_memory.setValue(kEditorState::kMode, mode);
    if (!transmitting) {
        m_memory.setValue(kEditorState::kOnline, DeviceAnswers);
        m_memory.startSync(false, false);
    }
}

bool CMidiReceive::receiveOnline(const Change& change, int length, const unsigned char* message)
{
    const auto& [address, value] = change;
    const unsigned char high = length > 5 ? message[5] : 0;
    if (high == 0x71 && feedModel(length, message)) {
        m_memory.setValue(kEditFlag::kAll, 1);
        return true;
    }
    if (address.high >= 0x61 && address.high <= 0x63) {
        receiveMeter(length, message);
        return true;
    }
    if (address == multiStored || address == voiceInitialised) {
        if (!hasJustSynchronised())
            requestBulk(address == multiStored ? Bulk::CurrentMulti : Bulk::CurrentVoice);
        return true;
    }
    if (address == multiReplaced) {
        requestBulk(Bulk::CurrentMulti);
        return true;
    }
    if (address == voiceStored)
        return receiveStoredVoice(length, message);

    const bool isProgram =
        (address.high == 0x37 && address.mid < 16 && address.low == 0x03) || address == Address{0x65, 0x00, 0x02};
    if (!isProgram)
        return false;
    // An arpeggio type has chosen the voice here and in the device, which reports what it did.
    const int part = address.high == 0x37 ? address.mid : 0;
    if (m_memory.replyTimeoutElapsed(part)) {
        feedModel(length, message);
        requestPresetVoice(part);
    }
    return true;
}

// The device plays presets of its own.
void CMidiReceive::requestPresetVoice(int part)
{
    int bank = -1;
    const bool isKnown = m_memory.bankIndexFromBankSelect(m_memory.value(kMultiPartVoice::kBankSelectMsb, part),
                                                          m_memory.value(kMultiPartVoice::kBankSelectLsb, part), &bank)
                         >= S_OK;
    if (isKnown && m_memory.isUserBank(bank))
        return;
    ZebEditorMidi::CBulkDumpRequest request;
    if (!m_memory.isVoiceMode())
        request.setAddress({0x0E, 0x30, static_cast<unsigned char>(part)});
    else // drums have an address of their own
        request.setAddress(
            {0x0E, static_cast<unsigned char>(m_memory.value(kVoiceCommon::kType) != 0 ? 0x2F : 0x0F), 0x00});
    request.setDeviceNumber(m_memory.deviceNumber());
    m_memory.voiceChangeStarted(part); // until the dump ends
    m_memory.MAPI_writeMIDI(request.msg(), request.size());
}

void CMidiReceive::receiveMeter(int length, const unsigned char* message)
{
    std::array<unsigned char, 11> meter{};
    std::copy_n(message, std::min<std::size_t>(length, meter.size()), meter.begin());
    QMetaObject::invokeMethod(
        &m_application,
        [&application = m_application, meter, length]() mutable {
            application.emitMeterLevelReceived(length, meter.data());
        },
        Qt::QueuedConnection);
}

// The device has stored a part's voice, which is played from there now.
bool CMidiReceive::receiveStoredVoice(int length, const unsigned char* message)
{
    if (length < 12 || !feedModel(length, message))
        return false;
    const std::lock_guard lock(*m_memory.mutex()); // other threads' changes must not get lost in the pause
    const OutputPause pause(m_memory);
    m_memory.changePartProgram(message[8], 0x3F, message[9], message[10], false, false);
    return true;
}
