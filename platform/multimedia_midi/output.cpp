/*
 * Sends queued messages to a line from a thread of its own. send() adds to the queue under the
 * mutex and wakes that thread, which sleeps until the queue lets the next piece go. The mutex is
 * open while the line writes and while a callback runs, so neither of them holds up send().
 */
#include "multimedia_midi/output.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::chrono::milliseconds timeToClose{250};

}

// The new thread uses the queue, the mutex and m_closeAt at once, so m_thread must stay the last
// member.
MidiOutput::MidiOutput(std::unique_ptr<MidiLine> line)
    : m_line(std::move(line)), m_queue(m_line->bytesPerSecond()), m_thread(&MidiOutput::run, this)
{
}

MidiOutput::~MidiOutput()
{
    {
        std::lock_guard lock(m_mutex);
        m_closeAt = PacedQueue::Clock::now() + timeToClose;
    }
    m_changed.notify_one();
    m_thread.join();
    discard();
}

void MidiOutput::send(MidiBytes message, std::function<void(bool)> sent)
{
    {
        std::lock_guard lock(m_mutex);
        m_queue.add(message, std::move(sent));
    }
    m_changed.notify_one();
}

void MidiOutput::discard()
{
    std::vector<std::function<void(bool)>> lost;
    {
        std::lock_guard lock(m_mutex);
        // Empties "sent" under the mutex: sendPiece() may be writing a piece of the same message
        // just now, and must not call it a second time.
        for (const auto& message : m_queue.takeAll())
            lost.push_back(std::exchange(message->sent, {}));
    }
    for (const auto& sent : lost)
        if (sent)
            sent(false);
}

void MidiOutput::run()
{
    const auto closing = [this] { return m_closeAt != PacedQueue::Clock::time_point::max(); };
    std::unique_lock lock(m_mutex);
    while (true) {
        if (m_queue.empty()) {
            if (closing())
                return;
            m_changed.wait(lock);
            continue;
        }
        const auto now = PacedQueue::Clock::now();
        if (now >= m_closeAt)
            return;
        const auto next = m_queue.nextPieceAt();
        if (now < next)
            m_changed.wait_until(lock, std::min(next, m_closeAt));
        else
            sendPiece(lock);
    }
}

void MidiOutput::sendPiece(std::unique_lock<std::mutex>& lock)
{
    const PacedQueue::Piece piece = m_queue.takePiece(PacedQueue::Clock::now());
    lock.unlock();
    const bool carried = m_line->write(piece.bytes);
    lock.lock();
    if (carried && !piece.last)
        return;
    // If a piece was lost, this drops the rest of its message: the end could make the message look whole.
    m_queue.finish(piece.message);
    if (const auto sent = std::exchange(piece.message->sent, {})) {
        lock.unlock();
        sent(carried);
        lock.lock();
    }
}
