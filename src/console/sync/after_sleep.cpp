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

DeviceBlocks soundOf(NamedValues& memory) // that the device tells
{
    return KnownDevice::sound(memory.isVoiceMode()) & ~KnownDevice::mixingVoices();
}

bool isSetting(const ZebEditorMidi::Address& address)
{
    return address.high == kSettingsHigh;
}

bool isDumped(const ZebEditorMidi::Address& address) // as all sounds are, and some settings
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

// While the computer sleeps, only the first clock goes on. Read in the other order, they would make a busy computer
// look like one that has slept.
std::chrono::nanoseconds SleepWatch::timeAsleep()
{
    const auto sinceStart = timeOf(CLOCK_BOOTTIME);
    return sinceStart - timeOf(CLOCK_MONOTONIC);
}

bool SleepWatch::hasSlept() const
{
    return timeAsleep() - m_before >= shortestSleep;
}

// A transfer goes on where the sleep has interrupted it, so what it leaves is looked at.
void AfterSleep::deviceAnswered()
{
    if (!m_memory.isTransferFree() || !m_watch.hasSlept())
        return;
    m_watch = SleepWatch();
    m_doubted = m_core.device.noteSleep() | (m_isCheckingSound ? m_doubted : DeviceBlocks());
    m_memory.editorSignals()->emitDeviceSoundChanged();
    if (!m_memory.isOnline())
        sendParameterRequest(m_memory, kMode); // on which depends what the device lacks
    else if (!m_memory.isVoiceMode())
        sendValue(m_memory, kCurrentPart); // repeats the last one of both; a device that was off is elsewhere
    giveUp();
    m_failures = 0;
    if (!std::exchange(m_isCheckingSound, true))
        QMetaObject::invokeMethod(
            this, [this] { goOn(); }, Qt::QueuedConnection);
}

void AfterSleep::goOn()
{
    switch (look()) {
    case Finding::None:
        QTimer::singleShot(interval, this, &AfterSleep::goOn);
        break;
    case Finding::Same:
        break;
    case Finding::SwitchedOff:
        m_core.presence.goOffline(); // and finds it anew
        break;
    case Finding::OtherSound:
        m_memory.startSync(false, false);
    }
}

AfterSleep::Finding AfterSleep::look()
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isSilent = std::chrono::steady_clock::now() - m_lastMessage > longestSilence;
    Finding finding = Finding::None;
    if (!m_memory.isOnline())
        finding = Finding::Same; // or not, which the next start tells
    else if (!m_memory.isTransferFree() || m_syncStarter.arePeopleBusy())
        giveUp(); // people who type must not lose the device
    else if (m_missing.empty() && !m_arrived.empty())
        finding = judge();
    else if (!m_unanswered.empty() && !isSilent)
        return finding; // more is to come
    else if (!m_missing.empty() && ++m_failures > 1)
        finding = findOtherSound(soundOf(m_memory));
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
    const Address address = m_missing.front(); // the answer may come at once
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

// An answer that comes late is nobody's: in the editor, it would take the place of the sound that people have edited.
// Somebody else who waits for this sound gets an answer of their own. But a transfer asks later, so if it gets one,
// this one's has got lost.
bool AfterSleep::takeDump(std::span<const unsigned char> dump, bool isDamaged, bool isAwaited)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const Address sound = isSetting(address) ? address : Address(kHeaderHigh, address.mid, address.low);
    m_lastMessage = std::chrono::steady_clock::now(); // a kit takes four seconds on a slow line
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
    const bool awaitsNothing = m_unanswered.empty() && !m_isCheckingSound; // else what has come may come again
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
        std::erase(m_unanswered, address); // the transfer may ask for it, too
        return false;
    }
    const Blocks blocks{{change.begin(), change.end()}};
    const bool isRepeated = std::ranges::count(m_arrived, std::pair(address, blocks)) > 0;
    if (!isRepeated && std::ranges::count(m_unanswered, address) == 0)
        return false; // somebody has turned it at the device
    take(address, blocks, true);
    return true;
}

// An answer may also be repeated on its way.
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

// The device's sound is the editor's with what has come. Only the editor's own settings can take those of the device,
// so they are brought back at once.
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

// An edit that people have made since the look began is no difference, nor one that they have taken back since. So a
// difference takes another look.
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
    device.notePlaysUnknownSound(others); // as before, when people went online
    return Finding::Same;
}

// The other sound may be somebody's work, or the device doesn't tell it. So people choose, whatever would begin by
// itself.
AfterSleep::Finding AfterSleep::findOtherSound(DeviceBlocks others)
{
    m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_core.device.notePlaysUnknownSound(others);
    return Finding::OtherSound;
}
