#include "console/traffic/after_sleep.h"

#include <algorithm>
#include <ctime>

#include <QTimer>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/editor_midi_messages.h"
#include "console/sync/sync_starter.h"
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

DeviceBlocks soundOf(EditorMemory& memory) // that the device tells
{
    return KnownDevice::sound(memory.isVoiceMode()) & ~KnownDevice::mixingVoices();
}

bool isOfSound(const ZebEditorMidi::Address& dump)
{
    return dump.high == kHeaderHigh || dump.high == kFooterHigh || (dump.high >= 0x36 && dump.high <= 0x47);
}

} // namespace

// Only the first clock goes on then. In the other order, a busy computer would look like one that has slept.
std::chrono::nanoseconds SleepWatch::timeAsleep()
{
    const auto sinceStart = timeOf(CLOCK_BOOTTIME);
    return sinceStart - timeOf(CLOCK_MONOTONIC);
}

bool SleepWatch::hasSlept()
{
    const auto now = timeAsleep();
    if (now - m_known < shortestSleep)
        return false;
    m_known = now;
    return true;
}

// A transfer goes on where the sleep has interrupted it, so what it leaves is looked at.
void AfterSleep::deviceAnswered()
{
    if (!m_memory.isTransferFree() || !m_watch.hasSlept())
        return;
    KnownDevice& device = m_memory.knownDevice();
    device.noteOtherUserVoices();
    device.noteReturnToStored(m_memory.isOnline() ? ~device.shown() : DeviceBlocks().set());
    m_doubted = device.noteDoubt() | (m_isLooking ? m_doubted : DeviceBlocks());
    m_memory.applicationObject()->emitDeviceSoundChanged();
    giveUp();
    m_failures = 0;
    if (!std::exchange(m_isLooking, true))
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
        m_memory.applicationObject()->goOffline(); // and finds it anew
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
    else if (!m_memory.isTransferFree() || m_memory.syncStarter().arePeopleBusy())
        giveUp(); // people who type must not lose the device
    else if (m_missing.empty() && !m_sounds.empty())
        finding = judge();
    else if (!m_unanswered.empty() && !isSilent)
        return finding; // more is to come
    else if (!m_missing.empty() && ++m_failures > 1)
        finding = findOtherSound(soundOf(m_memory));
    else
        begin();
    m_isLooking = finding == Finding::None;
    return finding;
}

void AfterSleep::begin()
{
    giveUp();
    m_heard = m_memory.knownDevice().heard();
    if (m_memory.isVoiceMode()) {
        m_missing = {m_memory.value("kVoiceCommon/kType") != 0 ? kEditedDrumVoiceHeader : kEditedVoiceHeader};
    } else {
        m_missing = {kEditedMultiHeader};
        for (int part = 0; part < partSum; ++part)
            m_missing.push_back(kPartVoiceHeader.plusLow(part));
    }
    m_asksForMode = true;
    m_memory.sendParameterRequest(kMode);
    ask();
}

void AfterSleep::giveUp()
{
    m_missing.clear();
    m_sounds.clear();
}

void AfterSleep::ask()
{
    ZebEditorMidi::CBulkDumpRequest request;
    request.setAddress(m_missing.front());
    request.setDeviceNumber(m_memory.deviceNumber());
    m_unanswered.push_back(m_missing.front());
    m_lastMessage = std::chrono::steady_clock::now();
    m_memory.MAPI_writeMIDI(request.msg(), request.size());
}

bool AfterSleep::confirmsMode(int mode)
{
    return std::exchange(m_asksForMode, false) && mode == m_memory.value("kEditorState/kMode");
}

// An answer that comes late is nobody's: in the editor, it would take the place of the sound that people have edited.
// But if somebody else waits for this sound, the answer has got lost.
bool AfterSleep::takeDump(std::span<const unsigned char> dump, bool isDamaged, bool isAwaited)
{
    const Address address = ZebEditorMidi::addressOfDump(dump.data());
    const Address sound(kHeaderHigh, address.mid, address.low);
    if (isAwaited) {
        std::erase(m_unanswered, sound);
        m_isOthers = address.high != kFooterHigh;
        return false;
    }
    const auto request = std::ranges::find(m_unanswered, sound);
    if (address == sound) {
        m_isOthers = request == m_unanswered.end() && !isDamaged;
        m_isDamaged = isDamaged;
        m_blocks.clear();
    }
    const bool awaitsNothing = m_unanswered.empty() && !m_isLooking; // else what has come may come again
    if (m_isOthers || awaitsNothing || !isOfSound(address)) {
        m_isOthers &= address.high != kFooterHigh;
        return false;
    }
    m_lastMessage = std::chrono::steady_clock::now(); // a kit takes four seconds on a slow line
    m_isDamaged |= isDamaged;
    if (address.high != kHeaderHigh && address.high != kFooterHigh)
        m_blocks.emplace_back(dump.begin(), dump.end());
    if (address.high != kFooterHigh || request == m_unanswered.end())
        return true;
    m_unanswered.erase(request);
    const bool isWhole = !std::exchange(m_isDamaged, true);
    if (!isWhole || m_missing.empty() || m_missing.front() != sound)
        return true;
    m_sounds.emplace_back(sound, std::exchange(m_blocks, {}));
    m_missing.pop_front();
    if (!m_missing.empty())
        ask();
    return true;
}

// The device's sound is the editor's with what has come. An edit that people have made since is no difference, nor one
// that they have taken back since. So a difference takes another look.
AfterSleep::Finding AfterSleep::judge()
{
    KnownDevice& device = m_memory.knownDevice();
    ModeImages sound = m_memory.soundOfMode(m_memory.isVoiceMode());
    for (const auto& [header, blocks] : m_sounds)
        m_memory.assistant()->putBlocks(blocks, header, sound);
    giveUp();
    const KnownDevice::Hashes played = device.hashesWith(sound);
    const DeviceBlocks others = device.changedSince(played);
    const bool isSameAgain = std::exchange(m_played, played) == played;
    if (others.any() && (!isSameAgain || (others & device.changedSince(m_heard)).any())) {
        begin();
        return Finding::None;
    }
    const DeviceBlocks unstored = device.unstored(played);
    const DeviceBlocks lost = others & device.surelyPlayed();
    if (lost.any())
        return (others & unstored).none() ? Finding::SwitchedOff : findOtherSound(others);
    device.noteOtherSound(others); // as before, when people went online
    // An edited sound would be gone. Without one, nobody knows whether edited settings are.
    const bool wasOn = (unstored & soundOf(m_memory)).any();
    device.noteSurelyPlayed(m_doubted & ~others & (wasOn ? DeviceBlocks().set() : soundOf(m_memory)));
    return Finding::Same;
}

// Which may be somebody's work, or the device doesn't tell it. So people choose, whatever would begin by itself.
AfterSleep::Finding AfterSleep::findOtherSound(DeviceBlocks others)
{
    m_memory.setValue("kEditorState/kOnline", DeviceAnswers);
    m_memory.knownDevice().noteOtherSound(others);
    return Finding::OtherSound;
}
