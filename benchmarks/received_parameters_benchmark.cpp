#include <benchmark/benchmark.h>

#include "cma/tests/assistant_device.h"

namespace {

// From the device's message to the stored value: a plain one, one in two bytes, and a byte of switches.
void receiveParameterChanges(benchmark::State& state)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralMulti);
    unsigned char messages[][12] = {
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x0F, 0x0E, 0, 0xF7},
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x42, 0x07, 0x01, 0, 0, 0xF7},
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x05, 0x20, 0, 0xF7},
    };
    constexpr unsigned sizes[] = {10, 11, 10};
    constexpr unsigned lastData[] = {8, 9, 8};
    unsigned next = 0;
    for (auto _ : state) {
        const unsigned i = next++ % 3;
        messages[i][lastData[i]] = next % 128;
        device.assistant.receiveSystemExclusive(sizes[i], messages[i], 7);
    }
    state.SetItemsProcessed(state.iterations());
}

} // namespace

BENCHMARK(receiveParameterChanges);

BENCHMARK_MAIN();
