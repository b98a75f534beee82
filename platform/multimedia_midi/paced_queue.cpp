#include "multimedia_midi/paced_queue.h"

#include <algorithm>
#include <utility>

namespace {

// The greatest number of bytes that the line may still have to carry. Some interfaces for 5-pin lines only have room
// for 256. On other lines, every dump of a voice fits, so that dumps follow each other without a pause.
constexpr std::size_t mostAhead = 2048;
constexpr std::size_t mostAheadOfSerialLine = 128;

// Values wait until the line is nearly free. As long as they wait here, a newer one can replace them.
constexpr std::size_t mostValuesAhead = 64;

// Longer messages are sent in pieces. All others go out whole, since a note of another program between two pieces would
// destroy the message.
constexpr std::size_t longestWholeMessage = 2048;
constexpr std::size_t longestPiece = 256;

} // namespace

PacedQueue::PacedQueue(int bytesPerSecond)
    : m_bytesPerSecond(bytesPerSecond),
      m_mostAhead(bytesPerSecond == serialLineSpeed ? mostAheadOfSerialLine : mostAhead)
{
}

std::size_t PacedQueue::nextPieceSize() const
{
    const std::size_t size = m_current ? m_current->bytes.size() : m_waiting.first().bytes.size();
    if (size <= longestWholeMessage)
        return size;
    // Two pieces fit at once, so the line has no pause between them.
    return std::min({m_current ? size - m_position : size, longestPiece, m_mostAhead / 2});
}

PacedQueue::Clock::duration PacedQueue::timeFor(std::size_t bytes) const
{
    if (m_bytesPerSecond == 0)
        return {};
    return std::chrono::nanoseconds(bytes * std::nano::den / m_bytesPerSecond);
}

PacedQueue::Clock::time_point PacedQueue::nextPieceAt() const
{
    const bool replaceable = !m_current && m_waiting.first().replaceable;
    const std::size_t ahead = replaceable ? mostValuesAhead : m_mostAhead;
    return m_lineIsFree - timeFor(ahead - std::min(nextPieceSize(), ahead));
}

PacedQueue::Piece PacedQueue::takePiece(Clock::time_point now)
{
    const std::size_t size = nextPieceSize();
    if (!m_current) {
        m_current = m_waiting.takeFirst();
        m_position = 0;
    }
    const Piece piece{m_current, MidiBytes(m_current->bytes).subspan(m_position, size),
                      m_position + size == m_current->bytes.size()};
    m_position += size;
    m_lineIsFree = std::max(m_lineIsFree, now) + timeFor(size);
    if (piece.last)
        m_current.reset();
    return piece;
}

void PacedQueue::finish(const std::shared_ptr<OutgoingMessage>& message)
{
    if (m_current == message)
        m_current.reset();
}

std::vector<std::shared_ptr<OutgoingMessage>> PacedQueue::takeAll()
{
    std::vector<std::shared_ptr<OutgoingMessage>> messages;
    if (m_current)
        messages.push_back(std::exchange(m_current, {}));
    while (!m_waiting.empty())
        messages.push_back(m_waiting.takeFirst());
    return messages;
}
