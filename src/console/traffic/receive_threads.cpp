#include "console/traffic/receive_threads.h"

#include "console/foundation/editor_midi_messages.h"
#include "console/foundation/gui_wait.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using std::chrono::milliseconds;
using std::chrono::steady_clock;

namespace {

constexpr milliseconds longestFlush{10000};

constexpr int voiceModeProgram = 16; // key in m_programChanges, behind those of the parts

// Empty if the message is no parameter change.
std::optional<Address> changedAddress(int length, const unsigned char* bytes)
{
    if (!ZebEditorMidi::CParameterChange().compareMessageKind(length, bytes))
        return std::nullopt;
    return Address(bytes[5], bytes[6], bytes[7]);
}

// Whether the message is a turn of a part's volume knob.
bool isVolume(const std::vector<unsigned char>& bytes)
{
    const auto address = changedAddress(static_cast<int>(bytes.size()), bytes.data());
    return address && isOfSomePart(*address, kPartVolume);
}

std::optional<int> programChangeKey(const std::vector<unsigned char>& bytes)
{
    const auto address = changedAddress(static_cast<int>(bytes.size()), bytes.data());
    if (address && isOfSomePart(*address, kPartProgramNumber))
        return address->mid;
    if (address == kVoiceProgramNumber)
        return voiceModeProgram;
    return std::nullopt;
}

} // namespace

void CMidiReceiveThreadSuper::enqueue(const unsigned char* bytes, int length)
{
    if (!acceptMessage(length, bytes))
        return;
    {
        const std::lock_guard lock(m_mutex);
        if (m_stopping)
            return;
        m_queue.push_back({{bytes, bytes + length}});
        messageAdded(m_queue);
        if (bytes[0] == 0xF0) // Notes that are played don't prolong a flush.
            m_lastArrival = steady_clock::now();
        m_busy = true;
    }
    m_changed.notify_all();
    if (!isRunning())
        start(QThread::NormalPriority);
}

void CMidiReceiveThreadSuper::run()
{
    std::unique_lock lock(m_mutex);
    while (!m_stopping) {
        if (!m_queue.empty()) {
            messageTaken(m_queue.begin());
            const Message message = std::move(m_queue.front());
            m_queue.pop_front();
            lock.unlock();
            process(message);
            lock.lock();
            if (!m_queue.empty())
                continue;
            lock.unlock();
            drained();
            lock.lock();
            continue;
        }
        m_busy = false;
        m_changed.notify_all();
        m_changed.wait(lock, [this] { return m_stopping || !m_queue.empty(); });
    }
    m_busy = false;
    m_changed.notify_all();
}

void CMidiReceiveThreadSuper::flush(milliseconds quietTime)
{
    if (!isRunning() || QThread::currentThread() == this)
        return;
    {
        const std::lock_guard lock(m_mutex);
        if (!m_busy)
            return;
        m_lastArrival = steady_clock::now();
    }
    setPriority(QThread::HighPriority);
    GuiWait::until(
        [this, quietTime](milliseconds time) {
            const auto end = steady_clock::now() + time;
            std::unique_lock lock(m_mutex);
            m_changed.wait_until(lock, end, [this] { return m_stopping || !m_busy; });
            const auto quietAt = m_lastArrival + quietTime;
            m_changed.wait_until(lock, std::min(end, quietAt), [this] { return m_stopping || m_busy; });
            return m_stopping || (!m_busy && steady_clock::now() >= m_lastArrival + quietTime);
        },
        longestFlush);
    setPriority(QThread::NormalPriority);
}

void CMidiReceiveThreadSuper::end()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_changed.notify_all();
    wait();
}

// Leaves out the device's answers that it is there: CPreMidiReceiveThread has handled them.
bool CMidiReceiveThread::acceptMessage(int length, const unsigned char* bytes)
{
    const auto address = changedAddress(length, bytes);
    return !address || !isPresence(*address);
}

void CMidiReceiveThread::messageAdded(Queue& queue)
{
    const auto newest = std::prev(queue.end());
    if (const std::optional<int> key = programChangeKey(newest->bytes)) {
        const auto older = m_programChanges.find(*key);
        if (older != m_programChanges.end())
            queue.erase(older->second);
        m_programChanges[*key] = newest;
    } else if (isVolume(newest->bytes)) {
        // The order of volumes in a row doesn't matter, so a row never has more than one of each part.
        for (auto older = newest; older != queue.begin() && isVolume(std::prev(older)->bytes); --older) {
            if (std::prev(older)->bytes[6] == newest->bytes[6]) {
                queue.erase(std::prev(older));
                break;
            }
        }
    } else if (changedAddress(newest->length(), newest->bytes.data()) == kStoreVoice) {
        m_programChanges.clear(); // The programs chosen before it stay, since it stores such a voice.
    }
}

void CMidiReceiveThread::messageTaken(Queue::iterator message)
{
    const std::optional<int> key = programChangeKey(message->bytes);
    if (key)
        m_programChanges.erase(*key);
}

void CMidiReceiveThread::process(const Message& message)
{
    m_receiver.receive(message.length(), message.bytes.data(), message.bytes[0] != 0xF0);
}

void CMidiReceiveThread::drained()
{
    m_receiver.endReceivedFileDumps();
}

bool CPreMidiReceiveThread::acceptMessage(int length, const unsigned char* bytes)
{
    return m_receiver.noteArrival(length, bytes);
}

void CPreMidiReceiveThread::process(const Message& message)
{
    m_receiver.preReceive(message.length(), message.bytes.data());
}

HRESULT ReceivedMessages::read(int port, const void* bytes, int length, bool systemExclusive, bool channelMessage)
{
    if (!bytes || length <= 0)
        return E_FAIL;
    const auto* message = static_cast<const unsigned char*>(bytes);
    if (channelMessage) {
        const int kind = message[0] >> 4;
        if (port != 0 || length != 3 || (kind != 8 && kind != 9))
            return E_FAIL;
        m_receiving.enqueue(message, length);
        return S_OK;
    }
    if (port != 1)
        return E_FAIL;
    std::vector<unsigned char> whole(message, message + length);
    if (systemExclusive)
        whole.insert(whole.begin(), 0xF0); // hosts leave it out
    m_noticing.enqueue(whole.data(), static_cast<int>(whole.size()));
    m_receiving.enqueue(whole.data(), static_cast<int>(whole.size()));
    return S_OK;
}

void ReceivedMessages::flush(bool untilQuiet)
{
    m_receiving.flush(untilQuiet ? m_quietTime.load() : std::chrono::milliseconds());
}
