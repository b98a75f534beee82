#include "console/device/synchronous_bulk_sender.h"

#include "console/device/bulk_transfer.h"
#include "console/device/known_device.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/foundation/gui_wait.h"
#include "console/name_map/named_values.h"

using std::chrono::milliseconds;

namespace {

constexpr milliseconds retryTime{200};        // while another transfer holds the device
constexpr milliseconds longestWait{120000};   // of the thread that calls this object
constexpr milliseconds longestContent{30000}; // the largest ones take four seconds on a line

} // namespace

CSynchronousBulkSender::CSynchronousBulkSender(NamedValues& memory, KnownDevice& device, BulkTransfer& transfer)
    : m_memory(memory), m_device(device)
{
    transfer.ended = [this](bool completed) { bulkEnded(completed); };
}

void CSynchronousBulkSender::stop()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_changed.notify_all();
    wait();
}

void CSynchronousBulkSender::enqueue(int bankIndex, int number)
{
    const std::lock_guard lock(m_mutex);
    m_queue.emplace_back(bankIndex, number);
}

void CSynchronousBulkSender::sendQueued()
{
    if (!m_memory.isOnline())
        dropQueue();
    else if (hasUnsent())
        wakeAndWait(longestWait);
}

bool CSynchronousBulkSender::hasUnsent()
{
    const std::lock_guard lock(m_mutex);
    return m_isSending || !m_queue.empty();
}

std::optional<CSynchronousBulkSender::StoredVoices> CSynchronousBulkSender::readVoices(const QList<VoiceSlot>& places)
{
    {
        const std::lock_guard lock(m_mutex);
        m_voices.clear();
        for (const auto& [bankIndex, number] : places)
            m_places.emplace_back(bankIndex, number);
    }
    wakeAndWait(longestWait + places.size() * longestContent); // after what is being sent
    const std::lock_guard lock(m_mutex);
    m_places.clear();
    return std::ssize(m_voices) == places.size() ? std::optional(m_voices) : std::nullopt;
}

// The device answers in the order of the requests.
bool CSynchronousBulkSender::receiveVoice(std::span<const unsigned char> dump)
{
    const auto voice = voiceInDump(dump);
    if (!voice)
        return false;
    const std::lock_guard lock(m_mutex);
    m_voices.push_back(*voice);
    return true;
}

void CSynchronousBulkSender::wakeAndWait(milliseconds atMost)
{
    {
        const std::lock_guard lock(m_mutex);
        m_done = false;
    }
    if (!isRunning())
        start();
    m_changed.notify_all();
    GuiWait::untilTransferred(
        [this](milliseconds time) {
            std::unique_lock lock(m_mutex);
            return m_changed.wait_for(lock, time, [this] { return m_done || m_stopping; });
        },
        atMost);
}

// The device has gone without the voices that wait here, so these are missing there.
void CSynchronousBulkSender::dropQueue()
{
    const std::lock_guard lock(m_mutex);
    for (const auto& [bankIndex, number] : std::exchange(m_queue, {}))
        m_device.voices.noteMissing(bankIndex);
    m_places.clear();
}

void CSynchronousBulkSender::run()
{
    std::unique_lock lock(m_mutex);
    while (!m_stopping) {
        m_changed.wait(lock, [this] { return m_stopping || !m_done; });
        if (m_stopping)
            return;
        lock.unlock();
        if (waitForTransfer())
            transfer();
        else
            dropQueue();
        lock.lock();
        m_isSending = false;
        m_done = m_queue.empty() && m_places.empty(); // false: something new is waiting
        m_changed.notify_all();
    }
}

// False when the device has gone meanwhile.
bool CSynchronousBulkSender::waitForTransfer()
{
    while (!m_memory.tryAcquireTransfer(TransferHolder::Contents)) {
        std::unique_lock lock(m_mutex);
        if (m_changed.wait_for(lock, retryTime, [this] { return m_stopping; }))
            return false;
    }
    if (m_memory.isOnline())
        return true;
    m_memory.releaseTransfer(TransferHolder::Contents);
    return false;
}

void CSynchronousBulkSender::transfer()
{
    std::unique_lock lock(m_mutex);
    const bool isLook = !m_places.empty();
    Contents contents = std::exchange(isLook ? m_places : m_queue, {});
    if (contents.empty()) { // the caller has given up while another transfer ran
        lock.unlock();
        m_memory.releaseTransfer(TransferHolder::Contents);
        return;
    }
    m_state = Transferring;
    m_isSending = !isLook;
    lock.unlock();
    bool started = true;
    for (const auto& [bankIndex, number] : contents)
        started = m_memory.startBulkRequest(bankIndex, number) >= S_OK && started;
    if (!started)
        bulkEnded(false);
    else if (isLook)
        m_memory.continueBulkReceive();
    else
        m_memory.continueBulkSend();

    lock.lock();
    m_changed.wait_for(lock, contents.size() * longestContent,
                       [this] { return m_stopping || m_state != Transferring; });
    const bool completed = std::exchange(m_state, Idle) == Completed;
    const bool stopping = m_stopping;
    std::erase_if(contents, [this](const auto& each) { return std::ranges::find(m_queue, each) != m_queue.end(); });
    lock.unlock();
    if (stopping)
        return;
    if (!completed)
        m_memory.setValue("kEditorState/kOnline", Offline);
    for (const auto& [bankIndex, number] : isLook ? Contents() : contents) { // without those stored again since
        if (completed)
            m_device.noteBankHasVoice({bankIndex, number});
        else
            m_device.voices.noteMissing(bankIndex);
    }
    m_memory.flushReceiveQueue();
    m_memory.finishBulk();
    m_memory.releaseTransfer(TransferHolder::Contents);
}

// The caller may hold the interface's lock, so the rest is done on this object's own thread.
void CSynchronousBulkSender::bulkEnded(bool completed)
{
    const std::lock_guard lock(m_mutex);
    if (m_state != Transferring)
        return;
    m_state = completed ? Completed : Failed;
    m_changed.notify_all();
}
