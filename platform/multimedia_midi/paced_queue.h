#pragma once

#include <chrono>

#include "multimedia_midi/waiting_messages.h"

// Gives an output's messages out no faster than the line carries them, and long ones in small pieces. The buffers
// behind it are small, and drop what does not fit without a word.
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
    Clock::time_point nextPieceAt() const; // only while not empty
    Piece takePiece(Clock::time_point now);

    void finish(const std::shared_ptr<OutgoingMessage>& message); // no more pieces of it
    std::vector<std::shared_ptr<OutgoingMessage>> takeAll();

private:
    std::size_t nextPieceSize() const;
    Clock::duration timeFor(std::size_t bytes) const;

    const int m_bytesPerSecond;
    const std::size_t m_mostAhead;    // how many bytes may be under way
    Clock::time_point m_lineIsFree{}; // when the line will have carried all that was given out
    WaitingMessages m_waiting;
    std::shared_ptr<OutgoingMessage> m_current;
    std::size_t m_position = 0;
};
