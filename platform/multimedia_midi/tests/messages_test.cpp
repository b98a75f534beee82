/*
 * Checks how bytes become whole messages, which waiting values a newer one replaces, and when the
 * queue gives out its pieces. No test needs a thread or has to wait: those of PacedQueue pass in
 * their own points in time. They begin at one hour, far behind the zero at which m_lineIsFree
 * starts, so that the line is idle at first.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "multimedia_midi/message_joiner.h"
#include "multimedia_midi/paced_queue.h"

using Bytes = std::vector<unsigned char>;
using namespace std::chrono_literals;

TEST(MessageJoiner, MakesWholeMessages)
{
    struct Case {
        const char* what;
        std::vector<Bytes> pieces;
        std::vector<Bytes> messages;
    };
    // Real-time bytes such as 0xF8 may stand anywhere, even inside a dump, and vanish without
    // ending it. Any other status byte ends an unfinished dump, which is dropped, and the data
    // bytes that still follow belong to nothing. The song position takes its two data bytes with
    // it, so that they aren't read as part of the next message.
    const Case cases[] = {
        {"a dump in pieces", {{0xF0, 0x43}, {1}, {2, 0xF7}}, {{0xF0, 0x43, 1, 2, 0xF7}}},
        {"clocks inside and between", {{0xF8, 0xF0, 1, 0xFE, 2}, {0xF8}, {0xF7, 0xFF}}, {{0xF0, 1, 2, 0xF7}}},
        {"channel messages",
         {{0x90, 60, 100, 0xC5, 7, 0xD0, 1, 0xE0, 0, 64}},
         {{0x90, 60, 100}, {0xC5, 7}, {0xD0, 1}, {0xE0, 0, 64}}},
        {"an unfinished dump",
         {{0xF0, 1, 2}, {0x80, 60, 0}, {3, 0xF7}, {0xF0, 4, 0xF7}},
         {{0x80, 60, 0}, {0xF0, 4, 0xF7}}},
        {"a song position", {{0xF2, 1, 2, 0xF6, 0x90, 1, 2}}, {{0x90, 1, 2}}},
    };
    for (const Case& test : cases) {
        MessageJoiner joiner;
        std::vector<Bytes> messages;
        for (const Bytes& piece : test.pieces)
            joiner.add(piece, [&](MidiBytes message) { messages.emplace_back(message.begin(), message.end()); });
        EXPECT_EQ(messages, test.messages) << test.what;
    }
}

TEST(MessageJoiner, DropsAMessageWithoutAnEnd)
{
    // The longest message that is allowed arrives, and one byte more loses it. The short message
    // behind it must arrive in both cases, so the joiner has to find the next beginning by itself.
    for (const auto& [length, arrives] :
         {std::pair(longestExclusiveMessage, true), {longestExclusiveMessage + 1, false}}) {
        Bytes line(length, 1);
        line.front() = 0xF0;
        line.back() = 0xF7;
        const Bytes next{0xF0, 2, 0xF7};
        std::vector<Bytes> messages;
        MessageJoiner joiner;
        for (const Bytes& piece : {line, next})
            joiner.add(piece, [&](MidiBytes message) { messages.emplace_back(message.begin(), message.end()); });
        EXPECT_EQ(messages, arrives ? std::vector({line, next}) : std::vector({next}));
    }
}

namespace {

// Puts the same beginning and the end around three bytes of address and the data: {0x41, 0, 9, 1}
// becomes a message of 10 bytes.
Bytes change(Bytes addressAndData)
{
    Bytes message{0xF0, 0x43, 0x10, 0x7F, 0x03};
    std::ranges::copy(addressAndData, std::back_inserter(message));
    message.push_back(0xF7);
    return message;
}

// Messages whose names differ only in the number have the same address and another value, so the
// newer one can replace the older one. A value such as cutoff1 applies to the part that was chosen
// before it, so the same address after part1 and after part2 means two different values.
const Bytes part1 = change({0x0D, 0, 0, 1});
const Bytes part2 = change({0x0D, 0, 0, 2});
const Bytes cutoff1 = change({0x41, 0, 9, 1});
const Bytes cutoff2 = change({0x41, 0, 9, 2});
const Bytes volume1 = change({0x40, 0, 8, 1});
const Bytes note{0x90, 60, 100};
const Bytes pressure{0xD0, 80};
const Bytes request{0xF0, 0x43, 0x30, 0x7F, 0x03, 0x70, 0, 6, 0xF7};

} // namespace

TEST(WaitingMessages, DropOnlyValuesThatAreOld)
{
    struct Case {
        const char* what;
        std::vector<Bytes> sent;
        std::vector<Bytes> left;
    };
    // A replaced value takes its choice of a part with it if nothing else needs that. With two
    // dials, the first part1 and cutoff1 go, while volume1 keeps the part1 before it. If no part
    // was chosen before the first value, it is unknown whether both values mean the same part, so
    // both stay.
    std::vector<Case> cases{
        {"a dial", {cutoff1, cutoff2}, {cutoff2}},
        {"a dial with its part", {part1, cutoff1, part1, cutoff2}, {part1, cutoff2}},
        {"two dials", {part1, cutoff1, part1, volume1, part1, cutoff2}, {part1, volume1, part1, cutoff2}},
        {"another part", {part1, cutoff1, part2, cutoff2}, {part1, cutoff1, part2, cutoff2}},
        {"a part not known before", {cutoff1, part1, cutoff2}, {cutoff1, part1, cutoff2}},
        {"a dial with its part, and a key that is pressed harder",
         {part1, cutoff1, pressure, part1, cutoff2, pressure, part2, pressure, part1, cutoff1},
         {pressure, pressure, pressure, part1, cutoff1}},
        {"across a request", {part1, cutoff1, request, part1, cutoff2}, {part1, cutoff1, request, part1, cutoff2}},
    };
    // A newer value may pass over these movements, but they stay themselves, in their order.
    for (const auto& [what, movement] : {std::pair("pressure", pressure),
                                         {"pressure on a key", {0xA0, 60, 9}},
                                         {"pitch bend", {0xE0, 0, 70}},
                                         {"a controller", {0xB0, 1, 9}},
                                         {"the value of a numbered parameter", {0xB0, 6, 9}}})
        cases.push_back({what, {cutoff1, movement, cutoff2}, {movement, cutoff2}});
    // These must find the values as they were when they were sent: a note sounds with what was set
    // before it. So no value is dropped across them.
    for (const auto& [what, other] : {std::pair("a note", note),
                                      {"the end of a note", {0x80, 60, 0}},
                                      {"the end of all", {0xB0, 123, 0}},
                                      {"a program change", {0xC0, 5}},
                                      {"its bank", {0xB0, 0, 63}},
                                      {"and the rest of that", {0xB0, 32, 8}}})
        cases.push_back({what, {cutoff1, other, cutoff2}, {cutoff1, other, cutoff2}});
    // A repeated command isn't a value that makes the older one useless, so both must go out, even
    // though their bytes are equal.
    for (const Bytes& command :
         {change({0x37, 3, 1, 63}), change({0x37, 3, 2, 0}), change({0x37, 3, 3, 5}), change({0x64, 0, 0, 1}),
          change({0x65, 0, 2, 5}), change({0x70, 0, 0, 1, 0, 0}), change({0x0A, 0, 1, 0}), note, request})
        cases.push_back({"twice the same command", {command, command}, {command, command}});

    for (const Case& test : cases) {
        WaitingMessages waiting;
        for (const Bytes& message : test.sent)
            waiting.add(message, {});
        std::vector<Bytes> left;
        while (!waiting.empty())
            left.push_back(waiting.takeFirst()->bytes);
        EXPECT_EQ(left, test.left) << test.what;
    }
}

TEST(WaitingMessages, KeepWhatSomebodyWaitsForAndWhatIsTaken)
{
    WaitingMessages waiting;
    // The callback protects this value: somebody wants to hear that it was sent, so the newer one
    // may not replace it.
    waiting.add(cutoff1, [](bool) {});
    waiting.add(cutoff2, {});
    EXPECT_EQ(waiting.takeFirst()->bytes, cutoff1);
    EXPECT_EQ(waiting.takeFirst()->bytes, cutoff2);
    // The same parameter was just taken. The queue must not look for it among the messages that
    // are gone.
    waiting.add(cutoff1, {});
    EXPECT_EQ(waiting.takeFirst()->bytes, cutoff1);
    EXPECT_TRUE(waiting.empty());
}

// An interface with a small buffer would lose a part of a voice otherwise, the same one each time. A drum voice goes in
// one message or in many.
TEST(PacedQueue, StaysOnlyALittleAheadOfTheLine)
{
    // The same number of bytes once as one message, which is cut into pieces, and once as 120
    // messages of 105 bytes, which go out whole.
    constexpr std::size_t kit = 12'600;
    for (const auto& [speed, mostAhead] : {std::pair(serialLineSpeed, 128), {31'250, 2048}}) {
        for (const std::size_t length : {kit, std::size_t(105)}) {
            PacedQueue queue(speed);
            const PacedQueue::Clock::time_point start{1h};
            for (std::size_t i = 0; i < kit / length; ++i)
                queue.add(Bytes(length, 1), {});
            queue.add(note, {});

            std::size_t carried = 0;
            auto now = start;
            // The bytes that the line has carried by now if it never had to pause.
            const auto byLine = [&] { return std::chrono::duration<double>(now - start).count() * speed; };
            while (!queue.empty()) {
                // Time jumps to the moment when the next piece may go, but never backwards.
                now = std::max(now, queue.nextPieceAt());
                EXPECT_LE(byLine(), carried) << "the line had nothing to do";
                const PacedQueue::Piece piece = queue.takePiece(now);
                EXPECT_LE(piece.bytes.size(), 256u);
                carried += piece.bytes.size();
                // The queue rounds times down to whole nanoseconds, which the 0.01 allows for.
                EXPECT_LE(carried, byLine() + mostAhead + 0.01);
            }
            EXPECT_EQ(carried, kit + note.size());
            // The note has to leave as soon as there is room. On the slow line, that is when
            // 12,603 - 128 = 12,475 bytes are carried.
            EXPECT_LE(byLine(), carried - mostAhead + 0.01) << "no slower than it may";
        }
    }
}

// The second one waits until there is room for it behind the first.
TEST(PacedQueue, KeepsAllButTheLongestMessagesWhole)
{
    const Bytes message(1933, 1);
    // On the slow line, the message is longer than the 128 bytes allowed ahead, so it waits until
    // the line is free: 1933 bytes at 3125 a second take 618.56 ms. On the fast one, 2048 - 1933 =
    // 115 bytes may still be on their way, so it goes after 1818 bytes, at 58.2 ms.
    for (const auto& [speed, least, most] : {std::tuple(serialLineSpeed, 618ms, 619ms), {31'250, 58ms, 61ms}}) {
        PacedQueue queue(speed);
        const PacedQueue::Clock::time_point start{1h};
        queue.add(message, {});
        queue.add(message, {});
        EXPECT_EQ(queue.takePiece(start).bytes.size(), message.size());
        const auto next = queue.nextPieceAt();
        EXPECT_GT(next, start + least);
        EXPECT_LT(next, start + most);
        EXPECT_EQ(queue.takePiece(next).bytes.size(), message.size());
        EXPECT_TRUE(queue.empty());
    }
}

TEST(PacedQueue, HoldsValuesBackUntilTheLineIsNearlyFree)
{
    PacedQueue queue(3125);
    const PacedQueue::Clock::time_point start{1h};
    queue.add(Bytes(256, 1), {});
    queue.takePiece(start);

    queue.add(cutoff1, {});
    const auto next = queue.nextPieceAt();
    // The value has 10 bytes and at most 64 may be ahead, so it goes when 54 bytes are left: 81.92
    // - 17.28 = 64.64 ms.
    EXPECT_GT(next, start + 60ms); // 256 bytes take 82 ms
    EXPECT_LT(next, start + 82ms);
    // Asking for the time took nothing out of the queue, so the newer value still replaces the one
    // that waits.
    queue.add(cutoff2, {});
    EXPECT_EQ(Bytes(queue.takePiece(next).message->bytes), cutoff2);
    EXPECT_TRUE(queue.empty());

    queue.add(cutoff1, {});
    EXPECT_LE(queue.nextPieceAt(), start + 1s); // an idle line takes a value at once
}
