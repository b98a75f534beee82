#include "console/device/voice_changes.h"

#include <utility>

#include "console/foundation/gui_wait.h"

using std::chrono::milliseconds;
using std::chrono::steady_clock;

void VoiceChanges::begin(int part)
{
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    change.pendingSince = steady_clock::now();
}

void VoiceChanges::end(int part, bool byDump)
{
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    if (change.awaitsDump != byDump)
        return;
    change.awaitsDump = false;
    change.pendingSince.reset();
    change.ended.notify_all();
}

void VoiceChanges::setDumpAwaited(int part, bool awaited)
{
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    change.awaitsDump = awaited;
}

bool VoiceChanges::isPending(int part)
{
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    return change.pendingSince && steady_clock::now() - *change.pendingSince < m_longestTime.load();
}

bool VoiceChanges::wait(int part)
{
    Change& change = m_changes[part];
    const bool hasEnded = GuiWait::until(
        [&change](milliseconds time) {
            std::unique_lock lock(change.mutex);
            return change.ended.wait_for(lock, time, [&change] { return !change.pendingSince; });
        },
        m_longestTime);
    if (!hasEnded) {
        setDumpAwaited(part, false);
        end(part);
    }
    return hasEnded;
}

void VoiceChanges::noteChosenByArpeggio(int part)
{
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    change.chosenByArpeggio = steady_clock::now();
}

bool VoiceChanges::replyTimeoutElapsed(int part)
{
    if (part < 0 || part >= partSum)
        return true;
    Change& change = m_changes[part];
    const std::lock_guard lock(change.mutex);
    const auto chosen = std::exchange(change.chosenByArpeggio, std::nullopt);
    return !chosen || steady_clock::now() - *chosen > m_longestTime.load();
}
