#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>

#include "multimedia_midi/paced_queue.h"

// An open output port with its queue and the thread that feeds the line. Any thread may send.
class KV_API MidiOutput {
public:
    explicit MidiOutput(std::unique_ptr<MidiLine> line);
    ~MidiOutput(); // what still waits, such as the end of a note, gets a moment to go out
    MidiOutput(const MidiOutput&) = delete;

    // Never waits. The bytes are copied; they are one whole message. "sent" is called once, mostly on the
    // output's own thread: with true when the line has taken the message, with false when it was lost; it must
    // not destroy the output. A value that is sent without it may give way to a newer one.
    void send(MidiBytes message, std::function<void(bool)> sent = {});

    void discard(); // whatever still waits, also the rest of a message that has begun

private:
    void run();
    void sendPiece(std::unique_lock<std::mutex>& lock);

    const std::unique_ptr<MidiLine> m_line;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    PacedQueue m_queue;
    PacedQueue::Clock::time_point m_closeAt = PacedQueue::Clock::time_point::max();
    std::thread m_thread;
};
