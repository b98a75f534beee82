#pragma once

#include <chrono>

#include "multimedia_midi/waiting_messages.h"

// Gives out the messages of an output as fast as the line can carry them, long ones in small pieces. Faster sending
// would lose bytes: the buffers of drivers and interfaces are small, and report no errors.
class KV_API PacedQueue {
public:
    using Clock = std::chrono::steady_clock;

    explicit PacedQueue(int bytesPerSecond);

    void add(MidiBytes message, std::function<void(bool)> sent) { m_waiting.add(message, std::move(sent)); }
    bool empty() const { return !m_current && m_waiting.empty(); }

    struct Piece {
        std::shared_ptr<OutgoingMessage> message;
        MidiBytes bytes;
        bool last;
    };
    Clock::time_point nextPieceAt() const; // Call it only while the queue isn't empty.
    Piece takePiece(Clock::time_point now);

    void finish(const std::shared_ptr<OutgoingMessage>& message); // Drops the rest of the message.
    std::vector<std::shared_ptr<OutgoingMessage>> takeAll();

private:
    std::size_t nextPieceSize() const;
    Clock::duration timeFor(std::size_t bytes) const;

    const int m_bytesPerSecond;
    const std::size_t m_mostAhead;    // the greatest number of bytes that may be on their way
    Clock::time_point m_lineIsFree{}; // when the line will have carried all pieces that were given out
    WaitingMessages m_waiting;
    std::shared_ptr<OutgoingMessage> m_current;
    std::size_t m_position = 0;
};
