#include "console/sync/after_sleep.h"

#include <algorithm>
#include <ctime>
#include <iterator>

#include <QTimer>

#include "console/assistants/bulk_assistant.h"
#include "console/device/device_requests.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"
#include "console/name_map/output_pause.h"
#include "console/name_map/update_pause.h"
#include "console/sync/sync_starter.h"
#include "console/sync/sync_steps.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using namespace std::chrono_literals;

namespace {

constexpr auto shortestSleep = 2s;
constexpr auto interval = 200ms;
constexpr auto longestSilence = 5s; // of a device that is there

std::chrono::nanoseconds timeOf(clockid_t clock)
{
    timespec time{};
    clock_gettime(clock, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

DeviceBlocks soundWithoutMixing(NamedValues& memory) // The check doesn't request the voices of the mixing.
{
    return KnownDevice::sound(memory.isVoiceMode()) & ~KnownDevice::mixingVoices();
}

bool isSetting(const ZebEditorMidi::Address& address)
{
    return address.high == kSettingsHigh;
}

bool isDumped(const ZebEditorMidi::Address& address) // All sounds come as dumps, and some settings.
{
    return !isSetting(address) || address.mid >= kMasterEq.mid;
}

bool isOfSound(const ZebEditorMidi::Address& dump)
{
    return dump.high == kHeaderHigh || dump.high == kFooterHigh || (dump.high >= 0x36 && dump.high <= 0x47);
}

} // namespace

AfterSleep::AfterSleep(EditorCore& core, SyncStarter& syncStarter)
    : m_core(core), m_memory(core.memory), m_syncStarter(syncStarter)
{
}

// While the computer sleeps, only CLOCK_BOOTTIME goes on. It is read first: otherwise a pause between the two readings
// would count as sleep.
std::chrono::nanoseconds SleepWatch::timeAsleep()
{
    const auto sinceStart = timeOf(CLOCK_BOOTTIME);
    return sinceStart - timeOf(CLOCK_MONOTONIC);
}

bool SleepWatch::hasSlept() const
{
    return timeAsleep() - m_before >= shortestSleep;
}

// A transfer goes on after the sleep, so the check begins at its end.
void AfterSleep::deviceAnswered()
{
    if (!m_memory.isTransferFree() || !m_watch.hasSlept())
        return;
    m_watch = SleepWatch();
    m_doubted = m_core.device.noteSleep() | (m_isCheckingSound ? m_doubted : DeviceBlocks());
    m_memory.editorSignals()->emitDeviceSoundChanged();
    if (!m_memory.isOnline())
        sendParameterRequest(m_memory, kMode); // What the device lacks depends on its mode.
    else if (!m_memory.isVoiceMode())
        sendValue(m_memory, kCurrentPart); // A device that was off has forgotten the selected part.
    giveUp();
    m_failures = 0;
    if (!std::exchange(m_isCheckingSound, true))
        QMetaObject::invokeMethod(
            this, [this] { actOnFinding(); }, Qt::QueuedConnection);
}

void AfterSleep::actOnFinding()
{
    switch (continueCheck()) {
    case Finding::None:
        QTimer::singleShot(interval, this, &AfterSleep::actOnFinding);
        break;
    case Finding::Same:
        break;
    case Finding::SwitchedOff:
        m_core.presence.goOffline(); // Then the editor finds the device anew.
        break;
    case Finding::OtherSound:
        m_memory.startSync(false, false);
    }
}

AfterSleep::Finding AfterSleep::continueCheck()
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isSilent = std::chrono::steady_clock::now() - m_lastMessage > longestSilence;
    Finding finding = Finding::None;
    if (!m_memory.isOnline())
        finding = Finding::Same; // unknown, but the next start finds out
    else if (!m_memory.isTransferFree() || m_syncStarter.arePeopleBusy())
        giveUp(); // begins again later, since a result would interrupt the user
    else if (m_missing.empty() && !m_arrived.empty())
        finding = judge();
    else if (!m_unanswered.empty() && !isSilent)
        return finding; // more is to come
    else if (!m_missing.empty() && ++m_failures > 1)
        finding = findOtherSound(soundWithoutMixing(m_memory));
    else
        begin();
    m_isCheckingSound = finding == Finding::None;
    if (!m_isCheckingSound)
        giveUp();
    return finding;
}

void AfterSleep::begin()
{
    giveUp();
    m_heard = m_core.device.heard();
    const bool voiceMode = m_memory.isVoiceMode();
    const auto askForBulk = [this](int type) {
        std::ranges::transform(m_memory.assistant()->bulk().requestsOf(type), std::back_inserter(m_missing),
                               &CZebBulkAssistant::BulkRequestEntry::address);
    };
    askForBulk(voiceMode ? Bulk::CurrentVoice : Bulk::CurrentEditBuffer);
    if ((m_doubted & KnownDevice::settings(voiceMode)).any()) {
        std::ranges::for_each(syncSteps::bulkTypes(syncSteps::GlobalBulk, voiceMode), askForBulk);
        std::ranges::copy_if(syncSteps::parameters(syncSteps::GlobalParameters, voiceMode),
                             std::back_inserter(m_missing), isSetting);
    }
    sendParameterRequest(m_memory, kMode);
    ask();
}

void AfterSleep::giveUp()
{
    m_missing.clear();
    m_arrived.clear();
}

void AfterSleep::ask()
{
    const Address address = m_missing.front(); // a copy, since the answer may come at once
    m_unanswered.push_back(address);
    m_lastMessage = std::chrono::steady_clock::now();
    if (isDumped(address))
        m_core.transfer.storedVoices().request(address);
    else
        sendParameterRequest(m_memory, address);
}

bool AfterSleep::confirmsMode(int mode) const
{
    return m_isCheckingSound && mode == m_memory.value("kEditorState/kMode") && !m_core.chosenMode.isUnconfirmed();
}

// Takes late answers, too: in the editor, they would replace the sound that the user has edited. A dump that is awaited
// elsewhere is left alone. If a transfer awaits it, the check's own answer has got lost: the transfer asked later.
bool AfterSleep::takeDump(std::span<const unsigned char> dump, bool isDamaged, bool isAwaited)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const Address sound = isSetting(address) ? address : Address(kHeaderHigh, address.mid, address.low);
    m_lastMessage = std::chrono::steady_clock::now(); // A drum voice takes four seconds on a slow line.
    if (isAwaited) {
        if (!m_memory.isTransferFree())
            std::erase(m_unanswered, sound);
        m_isOthers = address.high != kFooterHigh;
        return false;
    }
    if (isSetting(address)) {
        if (!isAnswer(address))
            return false;
        take(address, {{dump.begin(), dump.end()}}, !isDamaged);
        return true;
    }
    if (address == sound) {
        m_isOthers = !isAnswer(sound) && !isDamaged;
        m_isDamaged = isDamaged;
        m_blocks.clear();
    }
    // During the check, an answer may come twice.
    const bool awaitsNothing = m_unanswered.empty() && !m_isCheckingSound;
    if (m_isOthers || awaitsNothing || !isOfSound(address)) {
        m_isOthers &= address.high != kFooterHigh;
        return false;
    }
    m_isDamaged |= isDamaged;
    if (address.high != kHeaderHigh && address.high != kFooterHigh)
        m_blocks.emplace_back(dump.begin(), dump.end());
    if (address.high == kFooterHigh)
        take(sound, m_blocks, !std::exchange(m_isDamaged, true));
    return true;
}

bool AfterSleep::takeSetting(std::span<const unsigned char> change)
{
    const Address address(change[5], change[6], change[7]);
    if (!isSetting(address) || isDumped(address))
        return false;
    const std::lock_guard lock(*m_memory.mutex());
    if (!m_memory.isTransferFree()) {
        std::erase(m_unanswered, address); // The transfer may have asked for it, too.
        return false;
    }
    const Blocks blocks{{change.begin(), change.end()}};
    const bool isRepeated = std::ranges::count(m_arrived, std::pair(address, blocks)) > 0;
    if (!isRepeated && std::ranges::count(m_unanswered, address) == 0)
        return false; // It was changed at the panel.
    take(address, blocks, true);
    return true;
}

// True also for an answer that has come already, since it may be repeated on its way.
bool AfterSleep::isAnswer(const Address& address) const
{
    return std::ranges::count(m_unanswered, address) > 0
           || std::ranges::count(m_arrived, address, &std::pair<Address, Blocks>::first) > 0;
}

void AfterSleep::take(const Address& request, const Blocks& blocks, bool isWhole)
{
    const auto unanswered = std::ranges::find(m_unanswered, request);
    if (unanswered == m_unanswered.end())
        return;
    m_unanswered.erase(m_unanswered.begin(), unanswered + 1); // answers to earlier requests have got lost
    if (!isWhole || m_missing.empty() || m_missing.front() != request)
        return;
    m_arrived.emplace_back(request, blocks);
    m_missing.pop_front();
    if (!m_missing.empty())
        ask();
}

// Puts what has come into a copy of the editor's sound, which makes it the device's. There is no copy of the settings:
// the editor's model takes those of the device, and gets its own back at once.
SoundHashes AfterSleep::hashesOfDevice()
{
    const OutputPause quietDevice(m_memory);
    const UpdatePause quietPages(m_memory);
    const SwitchedOff marksStay(m_memory.afterChange().marksEdits);
    ZebAssistant& assistant = *m_memory.assistant();
    const QByteArray ownSettings = assistant.readSettings();
    ModeImages sound = m_core.modes.soundOf(m_memory.isVoiceMode());
    for (const auto& [address, blocks] : m_arrived) {
        if (!isSetting(address))
            assistant.putBlocks(blocks, address, sound);
        else if (isDumped(address))
            assistant.feedBulkDump(static_cast<int>(blocks[0].size()), blocks[0].data());
        else
            assistant.feedSystemExclusive(static_cast<int>(blocks[0].size()), blocks[0].data());
    }
    const SoundHashes played = m_core.device.hashesWith(sound);
    if (assistant.readSettings() != ownSettings)
        assistant.writeSettings(ownSettings);
    return played;
}

// Compares the device's sound with the editor's. The user may have edited it meanwhile, or taken an edit back, so a
// difference counts only if a second round finds the same.
AfterSleep::Finding AfterSleep::judge()
{
    KnownDevice& device = m_core.device;
    const SoundHashes played = hashesOfDevice();
    const DeviceBlocks others = device.changedSince(played);
    const bool isSameAgain = std::exchange(m_played, played) == played;
    if (others.any() && (!isSameAgain || (others & device.changedSince(m_heard)).any())) {
        begin();
        return Finding::None;
    }
    device.noteSurelyPlaysEditorSound(m_doubted & ~others);
    if ((others & device.surelyPlayed()).any())
        return (others & played.differences(device.stored())).none() ? Finding::SwitchedOff : findOtherSound(others);
    device.notePlaysUnknownSound(others); // They differed already when the user went online.
    return Finding::Same;
}

// The device's sound may exist nowhere else, or has not come. So the user chooses, even if Auto Start is on.
AfterSleep::Finding AfterSleep::findOtherSound(DeviceBlocks others)
{
    m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_core.device.notePlaysUnknownSound(others);
    return Finding::OtherSound;
}
