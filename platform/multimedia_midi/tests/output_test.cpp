/*
 * Runs a MidiOutput with its real thread on a line that only collects bytes. The tests learn from
 * the callbacks when a message has gone or is lost, and compare the bytes afterwards. The bytes
 * and counters are declared before the output, since its thread uses them until its destructor has
 * joined it.
 */
#include "multimedia_midi/output.h"

#include <algorithm>
#include <atomic>
#include <future>

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<unsigned char>;

// Keeps what it was given; loses everything from the piece "failing" on.
struct TestLine : MidiLine {
    // A speed of 0 means that sending takes no time, so the queue never waits.
    explicit TestLine(Bytes& carried, int failing = -1, int bytesPerSecond = 0)
        : carried(carried), failing(failing), speed(bytesPerSecond)
    {
    }
    bool write(MidiBytes piece) override
    {
        // Counts down to the one write that fails: with 1, the first piece is carried and the
        // second is not. From -1, it never meets 0 here.
        if (failing-- == 0)
            return false;
        carried.insert(carried.end(), piece.begin(), piece.end());
        return true;
    }
    int bytesPerSecond() const override { return speed; }

    Bytes& carried;
    int failing;
    const int speed;
};

} // namespace

TEST(MidiOutput, SendsFromManyThreadsWithoutMixingMessages)
{
    constexpr int senders = 4, each = 200;
    Bytes carried;
    std::atomic<int> done = 0;
    {
        MidiOutput output(std::make_unique<TestLine>(carried));
        std::vector<std::thread> threads;
        for (int sender = 0; sender < senders; ++sender)
            threads.emplace_back([&, sender] {
                std::promise<void> last;
                for (int i = 0; i < each; ++i)
                    output.send(Bytes(300, static_cast<unsigned char>(sender)), [&, i](bool sent) {
                        done += sent;
                        if (i == each - 1)
                            last.set_value();
                    });
                // The callbacks use "last", which lives in this function, so it must not end
                // before the last of them has been called.
                last.get_future().wait();
            });
        for (std::thread& thread : threads)
            thread.join();
    }
    EXPECT_EQ(done, senders * each);
    ASSERT_EQ(carried.size(), 300u * senders * each);
    // Each message is 300 times the same byte, so a foreign byte inside it would show.
    for (std::size_t i = 0; i < carried.size(); i += 300)
        ASSERT_TRUE(std::all_of(&carried[i], &carried[i] + 300, [&](auto byte) { return byte == carried[i]; }));
}

TEST(MidiOutput, EndsAMessageThatLostAPiece)
{
    Bytes carried;
    std::promise<bool> dump, note;
    {
        MidiOutput output(std::make_unique<TestLine>(carried, 1));
        output.send(Bytes(3000, 1), [&](bool sent) { dump.set_value(sent); });
        output.send(Bytes{0x90, 60, 0}, [&](bool sent) { note.set_value(sent); });
        EXPECT_FALSE(dump.get_future().get());
        EXPECT_TRUE(note.get_future().get());
    }
    // The first piece of the dump and the note. The second piece was lost, and the rest of the
    // dump was never written.
    EXPECT_EQ(carried.size(), 256u + 3u);
}

TEST(MidiOutput, DiscardsWhatWaitsAndSaysSo)
{
    Bytes carried;
    std::atomic<int> lost = 0;
    // 2048 bytes may be ahead, so eight pieces of 256 go at once and the ninth would wait for
    // minutes. Not even the first dump can be complete when discard() comes.
    MidiOutput output(std::make_unique<TestLine>(carried, -1, 1)); // one byte a second
    for (int i = 0; i < 3; ++i)
        output.send(Bytes(3000, 1), [&](bool sent) { lost += !sent; });
    output.discard();
    EXPECT_EQ(lost, 3);
}
