#include <gtest/gtest.h>

#include "multimedia_midi/message_joiner.h"
#include "transport/midi_transport.h"

namespace {

using Bytes = std::vector<unsigned char>;

struct Reader : TMIDIReaderRefConInterface {
    int read(int length, const unsigned char* bytes, bool first, bool second) override
    {
        messages.emplace_back(bytes, bytes + length);
        flags.emplace_back(first, second);
        if (onRead)
            onRead();
        return length;
    }
    std::vector<Bytes> messages;
    std::vector<std::pair<bool, bool>> flags;
    std::function<void()> onRead;
};

class Transport : public TMIDITransport {
public:
    using TMIDITransport::TMIDITransport;
    ~Transport() override = default;

    void bring(const Bytes& chunk, bool first = true) { read(chunk.size(), chunk.data(), first, false); }
    QString eventName() { return inputEvent().name(); }

    int numberOfInputs() const override { return 0; }
    int numberOfOutputs() const override { return 0; }
    QUuid getInpPortDescriptor(int) const override { return {}; }
    QUuid getOutPortDescriptor(int) const override { return {}; }
    void* openInput(int) override { return nullptr; }
    int closeInput() override { return -1; }
    void* openOutput(int) override { return nullptr; }
    int closeOutput() override { return -1; }
    bool outputData(int, const void*) override { return false; }
};

} // namespace

TEST(MidiTransport, JoinsChunks)
{
    struct Case {
        const char* what;
        std::vector<Bytes> chunks;
        std::vector<Bytes> messages;
        bool first = true;
    };
    const Case cases[] = {
        {"a note", {{0x90, 60, 100}}, {{0x90, 60, 100}}},
        {"a whole message", {{0xF0, 0x7D, 1, 2, 0xF7}}, {{0xF0, 0x7D, 1, 2, 0xF7}}},
        {"two chunks", {{0xF0, 0x7D}, {1, 2, 0xF7}}, {{0xF0, 0x7D, 1, 2, 0xF7}}},
        {"an end without a beginning", {{1, 2, 0xF7}}, {}},
        {"a beginning by flag", {{1, 2, 0xF7}}, {{1, 2, 0xF7}}, false},
        {"a clock in between", {{0xF0, 1}, {0xF8}, {2, 0xF7}}, {{0xF0, 1, 0xF8, 2, 0xF7}}},
        {"a note in between", {{0xF0, 1}, {0x90, 60, 1}, {2, 0xF7}}, {{0x90, 60, 1}, {0xF0, 1, 2, 0xF7}}},
        {"an end inside a chunk", {{0xF0, 1, 0xF7, 2}, {0xF7}}, {{0xF0, 1, 0xF7, 2, 0xF7}}},
        {"another beginning", {{0xF0, 1}, {0xF0, 2, 0xF7}}, {{0xF0, 1, 0xF0, 2, 0xF7}}},
    };
    for (const Case& test : cases) {
        Transport transport(nullptr);
        Reader reader;
        transport.registerMIDIobserver(&reader);
        transport.registerMIDIobserver(&reader);
        for (const Bytes& chunk : test.chunks)
            transport.bring(chunk, test.first);
        EXPECT_EQ(reader.messages, test.messages) << test.what;
        for (const auto& flags : reader.flags)
            EXPECT_EQ(flags, std::pair(test.first, false)) << test.what;
    }
}

TEST(MidiTransport, DropsAMessageWithoutAnEnd)
{
    Transport transport(nullptr);
    Reader reader;
    transport.registerMIDIobserver(&reader);
    transport.bring({0xF0, 1});
    const Bytes chunk(4096, 1);
    for (std::size_t length = 0; length <= longestExclusiveMessage; length += chunk.size())
        transport.bring(chunk);
    transport.bring({1, 0xF7});
    transport.bring({0xF0, 2, 0xF7});
    EXPECT_EQ(reader.messages, (std::vector<Bytes>{{0xF0, 2, 0xF7}}));
}

TEST(MidiTransport, StopsCallingReaders)
{
    Transport transport(nullptr);
    Reader first, second, third;
    for (Reader* reader : {&first, &second, &third})
        transport.registerMIDIobserver(reader);
    first.onRead = [&] { transport.removeMIDIobserver(&second); };
    transport.bring({0x90, 60, 100});
    EXPECT_EQ(second.messages.size(), 0u);
    EXPECT_EQ(third.messages.size(), 1u);

    first.onRead = [&] { transport.terminate(); };
    transport.doEvent({QByteArray("\x90\x3C\x00", 3)});
    transport.bring({0x90, 60, 100});
    EXPECT_EQ(first.messages, (std::vector<Bytes>{{0x90, 60, 100}, {0x90, 60, 0}}));
    EXPECT_EQ(third.messages.size(), 1u);
}

TEST(MidiTransport, KnowsMessageLengthsAndNumbersItsEvents)
{
    Transport one(nullptr), next(nullptr);
    for (const auto& [status, length] : std::vector<std::pair<int, int>>{{0x90, 3},
                                                                         {0xC5, 2},
                                                                         {0xDF, 2},
                                                                         {0xEF, 3},
                                                                         {0xF0, 1},
                                                                         {0xF1, 1},
                                                                         {0xF2, 3},
                                                                         {0xF3, 2},
                                                                         {0xFF, 1},
                                                                         {0x40, 1}})
        EXPECT_EQ(one.midi_msg_length(status), length) << status;

    const auto number = [](Transport& transport) {
        return transport.eventName().section('(', 1).section(')', 0, 0).toInt();
    };
    EXPECT_EQ(next.eventName(), QString("unit_kv.framework.transport - (%1) - ").arg(number(one) + 1));
}
