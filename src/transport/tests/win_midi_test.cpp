#include "transport/win_midi.h"

#include <future>

#include <dlfcn.h>
#include <gtest/gtest.h>

#include "multimedia_midi/memory_ports.h"

namespace {

using Bytes = std::vector<unsigned char>;

// The callback that the transport has given to the driver. The tests call it with messages that real ports never send.
MidiCallback<HMIDIIN> inputCallback;
void* inputInstance;

void tellInput(DWORD message, std::uintptr_t parameter = 0)
{
    inputCallback(nullptr, message, inputInstance, parameter, 0);
}

} // namespace

extern "C" KV_API MMRESULT midiInOpen(HMIDIIN* result, DWORD device, MidiCallback<HMIDIIN> callback, void* instance,
                                      DWORD flags)
{
    inputCallback = callback;
    inputInstance = instance;
    return reinterpret_cast<decltype(&midiInOpen)>(dlsym(RTLD_NEXT, "midiInOpen"))(result, device, callback, instance,
                                                                                   flags);
}

namespace {

Bytes dump(int length)
{
    Bytes bytes(length);
    for (int i = 0; i < length; ++i)
        bytes[i] = i % 125;
    bytes.front() = 0xF0;
    bytes.back() = 0xF7;
    return bytes;
}

struct Transport : TWinMIDI {
    Transport() : TWinMIDI(nullptr) {}
    ~Transport() override = default;
    using TWinMIDI::outputData;
    int drain() { return read(0, nullptr, true, false); }
    void bring(const Bytes& chunk) { TMIDITransport::read(chunk.size(), chunk.data(), true, false); }
};

class WinMidi : public testing::Test, public TMIDIReaderRefConInterface {
protected:
    WinMidi()
    {
        setMidiBackEnd(ports);
        transport->registerMIDIobserver(this);
    }
    ~WinMidi() override
    {
        transport.reset();
        setMidiBackEnd(nullptr);
    }

    int read(int length, const unsigned char* bytes, bool first, bool second) override
    {
        EXPECT_TRUE(first && !second);
        std::lock_guard lock(mutex);
        received.emplace_back(bytes, bytes + length);
        changed.notify_all();
        return length;
    }
    void waitFor(std::size_t messages)
    {
        std::unique_lock lock(mutex);
        EXPECT_TRUE(changed.wait_for(lock, std::chrono::seconds(20), [&] { return received.size() >= messages; }));
    }

    const std::shared_ptr<MemoryPorts> ports = std::make_shared<MemoryPorts>();
    const MidiConnection in = ports->addInput("Unit");
    std::mutex mutex;
    std::condition_variable changed;
    std::vector<Bytes> received;
    std::unique_ptr<Transport> transport = std::make_unique<Transport>();
};

} // namespace

TEST_F(WinMidi, ReceivesShortAndLongMessages)
{
    EXPECT_EQ(transport->openInput(0), nullptr);
    EXPECT_EQ(transport->openInput(2), nullptr);
    EXPECT_EQ(transport->closeInput(), -1);
    void* const input = transport->openInput(1);
    ASSERT_NE(input, nullptr);
    EXPECT_EQ(transport->openInput(0), input);

    const Bytes program{0xC0, 5};
    for (int i = 0; i < 1000; ++i) { // more than there are buffers at a time
        ports->receive("Unit", dump(i % 2 ? 12'600 : 10));
        waitFor(i + 1);
    }
    ports->receive("Unit", program);
    waitFor(1001);
    EXPECT_EQ(received[0], dump(10));
    EXPECT_EQ(received[999], dump(12'600));
    EXPECT_EQ(received[1000], (Bytes{0xC0, 5, 0, 0}));
    EXPECT_EQ(transport->closeInput(), 0);
}

// While the input is closed, only the test empties the ring.
TEST_F(WinMidi, SkipsErrorsAndStopsWhereTheDeviceWasClosed)
{
    transport->openInput(1);
    transport->closeInput();
    for (const DWORD news : {MIM_DATA, MIM_ERROR, MIM_DATA, MIM_CLOSE, MIM_DATA})
        tellInput(news, 0x010190);
    EXPECT_EQ(transport->drain(), 1);
    EXPECT_EQ(received.size(), 2u);
    EXPECT_EQ(transport->drain(), 0);
    EXPECT_EQ(received.size(), 3u);
}

TEST_F(WinMidi, LeavesRoomForBuffersWhenShortMessagesPileUp)
{
    transport->openInput(1);
    transport->closeInput();
    for (int i = 0; i < 70'000; ++i)
        tellInput(MIM_DATA, 0x010190);
    tellInput(MIM_CLOSE);
    EXPECT_EQ(transport->drain(), 1);
    EXPECT_EQ(received.size(), (524'288 - 6160) / 8 + 1u);
}

TEST_F(WinMidi, ForgetsWhatAnEarlierInputLeft)
{
    transport->openInput(1);
    transport->closeInput();
    tellInput(MIM_DATA, 0x010190);
    transport->bring({0xF0, 1, 2});
    transport->openInput(1);
    ports->receive("Unit", dump(10));
    waitFor(1);
    EXPECT_EQ(received, std::vector<Bytes>{dump(10)});
}

TEST_F(WinMidi, SendsLongMessagesInPieces)
{
    std::promise<Bytes> arrived;
    const MidiConnection out = ports->addOutput("Unit", [&](MidiBytes m) { arrived.set_value({m.begin(), m.end()}); });
    const Bytes message = dump(10'000);
    EXPECT_FALSE(transport->outputData(message.size(), message.data()));
    EXPECT_EQ(transport->openOutput(-1), nullptr);
    ASSERT_NE(transport->openOutput(1), nullptr);
    EXPECT_FALSE(transport->outputData(0, message.data()));

    const auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(transport->outputData(message.size(), message.data()));
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(200));
    EXPECT_EQ(arrived.get_future().get(), message);

    const auto send = [&](const Bytes& data, unsigned char status) {
        arrived = {};
        EXPECT_TRUE(transport->outputData(data.size(), data.data(), status));
        return arrived.get_future().get();
    };
    EXPECT_EQ(send(Bytes(message.begin() + 1, message.end()), 0xF0), message);
    EXPECT_EQ(send({5}, 0xC3), (Bytes{0xC3, 5}));
    EXPECT_EQ(send({60, 100}, 0x93), (Bytes{0x93, 60, 100}));
    for (int i = 0; i < 20; ++i) // more than there are buffers
        EXPECT_EQ(send(dump(100), 0), dump(100));

    EXPECT_EQ(transport->closeOutput(), 0);
    EXPECT_EQ(transport->closeOutput(), -1);
}

TEST_F(WinMidi, SaysThatADeviceIsGone)
{
    MidiConnection out = ports->addOutput("Unit", [](MidiBytes) {});
    transport->openOutput(1);
    out.reset();
    const Bytes message = dump(10);
    EXPECT_FALSE(transport->outputData(message.size(), message.data()));
    EXPECT_FALSE(transport->outputData(2, message.data() + 1, 0x90));
}
