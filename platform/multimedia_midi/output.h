#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>

#include "multimedia_midi/paced_queue.h"

// An open output port with a queue, and a thread that sends to the line. Any thread may call send().
class KV_API MidiOutput {
public:
    explicit MidiOutput(std::unique_ptr<MidiLine> line);
    ~MidiOutput(); // Gives waiting messages, such as the end of a note, a moment to go out.
    MidiOutput(const MidiOutput&) = delete;

    // Queues a copy of one whole message, and never waits. "sent" is called once, mostly on the output's own thread.
    // True: the line has taken the message. False: it is lost. "sent" must not delete the output. Without "sent", a
    // newer value of the same parameter can replace a waiting one.
    void send(MidiBytes message, std::function<void(bool)> sent = {});

    void discard(); // Drops all waiting messages, and the rest of a message that has begun.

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
