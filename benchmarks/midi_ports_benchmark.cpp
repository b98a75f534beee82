// How fast messages pass through the MIDI ports themselves, without a device's own time.

#include <future>

#include <benchmark/benchmark.h>

#include "multimedia_midi/memory_ports.h"

namespace {

const unsigned char value[] = {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x41, 0x00, 0x09, 0x40, 0xF7};

// Measures from the release of a dial until its last value is sent over an idle wire.
void valueOnAnIdleWire(benchmark::State& state)
{
    MemoryPorts ports;
    std::promise<void> arrived;
    const MidiConnection device = ports.addOutput(
        "Unit", [&](MidiBytes) { arrived.set_value(); }, 3125);
    for (auto _ : state) {
        state.PauseTiming();
        arrived = {};
        MidiOutput output(ports.openLine("Unit"));
        state.ResumeTiming();
        output.send(value);
        arrived.get_future().wait();
    }
}
BENCHMARK(valueOnAnIdleWire)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Queues values of many parameters faster than any line can send them.
void queueValues(benchmark::State& state)
{
    for (auto _ : state) {
        WaitingMessages waiting;
        unsigned char message[sizeof value];
        std::copy(std::begin(value), std::end(value), message);
        for (int i = 0; i < state.range(0); ++i) {
            message[6] = i / 128 % 128;
            message[7] = i % 128;
            waiting.add(message, {});
        }
        while (!waiting.empty())
            waiting.takeFirst();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(queueValues)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMicrosecond);

void receiveBurst(benchmark::State& state)
{
    MemoryPorts ports;
    const MidiConnection device = ports.addInput("Unit");
    int received = 0;
    const MidiConnection input = ports.openInput("Unit", [&](MidiBytes) { ++received; });
    for (auto _ : state)
        for (int i = 0; i < state.range(0); ++i)
            ports.receive("Unit", value);
    state.SetItemsProcessed(received);
}
BENCHMARK(receiveBurst)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMicrosecond);

} // namespace
