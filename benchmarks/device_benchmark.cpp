#include <benchmark/benchmark.h>

#include <QTimer>

#include "console/tests/simulated_device.h"
#include "multimedia_midi/memory_ports.h"
#include "multimedia_midi/output.h"

// Transfers between the framework and a device that answers at once.

namespace {

// Measures the longest time for which the windows didn't answer.
class FreezeMeter {
public:
    FreezeMeter()
    {
        QObject::connect(&m_timer, &QTimer::timeout,
                         [this] { m_longest = std::max(m_longest, m_sinceAnswer.restart()); });
        m_timer.start(1);
        m_sinceAnswer.start();
    }
    double milliseconds() const { return static_cast<double>(m_longest); }

private:
    QTimer m_timer;
    QElapsedTimer m_sinceAnswer;
    qint64 m_longest = 0;
};

constexpr std::initializer_list<int> userBanks = {3, 4, 5, 6, 7}; // their places in CDataSyncManager::settings

// Stores a voice in every place of the normal banks, because blank places aren't sent.
void fillBanks(EditorMemory& memory)
{
    QByteArray voice;
    memory.storePartVoice(0, 8, 0);
    memory.readContentData(&voice, 8, 0);
    for (const int bank : {8, 9, 10}) {
        for (int program = 0; program < 128; ++program)
            memory.writeContentData("Mine", voice, bank, program);
    }
}

void synchroniseAllVoices(benchmark::State& state)
{
    const auto direction = static_cast<ZebEditorMidi::SyncDirection>(state.range(0));
    ConnectedFramework framework(usualQuietTime);
    fillBanks(framework.memory());
    framework.goOnline();
    const FreezeMeter freeze;
    for (auto _ : state) {
        if (framework.synchronise(userBanks, direction) != 100)
            state.SkipWithError("it did not end well");
    }
    state.counters["longest freeze, ms"] = freeze.milliseconds();
}
BENCHMARK(synchroniseAllVoices)->ArgName("toEditor")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// Compares a transfer with the time that its bytes need on the wire. It should take little more.
void sendOverALine(benchmark::State& state, int bytesPerSecond, std::initializer_list<int> settings)
{
    ConnectedFramework framework(usualQuietTime);
    fillBanks(framework.memory());
    framework.goOnline();
    MemoryPorts ports;
    const MidiConnection unit = ports.addOutput(
        "Unit", [&](MidiBytes message) { framework.unit.receive(message); }, bytesPerSecond);
    MidiOutput output(ports.openLine("Unit"));
    std::atomic<std::size_t> bytes = 0;
    framework.toUnit = [&](MidiBytes message) {
        bytes += message.size();
        output.send(message);
    };
    QElapsedTimer time;
    time.start();
    for (auto _ : state) {
        if (framework.synchronise(settings, ZebEditorMidi::PcToDevice) != 100)
            state.SkipWithError("it did not end well");
    }
    const double wireTime = 1000.0 * static_cast<double>(bytes) / bytesPerSecond;
    state.counters["over wire time, %"] = 100 * (static_cast<double>(time.elapsed()) / wireTime - 1);
    state.counters["kilobytes"] = static_cast<double>(bytes) / 1000;
}
BENCHMARK_CAPTURE(sendOverALine, aSoundToAnOrdinaryPort, 3125, {1})->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(sendOverALine, allVoicesOverUsb, 31'250, userBanks)->Unit(benchmark::kMillisecond)->UseRealTime();

void receiveABurst(benchmark::State& state)
{
    ConnectedFramework framework;
    framework.goOnline();
    EditorMemory& memory = framework.memory();
    constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
    unsigned char value = 0;
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i) {
            value = static_cast<unsigned char>((value + 1) % 128);
            const unsigned char change[] = {0xF0, 0x43,  0x10, 0x7F, 0x03, 0x37, static_cast<unsigned char>(i % 16),
                                            0x0E, value, 0xF7};
            framework.toEditor(change);
        }
        const int last = (static_cast<int>(state.range(0)) - 1) % 16;
        waitUntil([&] { return memory.value(volume, last) == value; });
    }
}
BENCHMARK(receiveABurst)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
