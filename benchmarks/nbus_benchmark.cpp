/*
 * Times how long the ports take to be listed, without and with a driver, and how long a unit on
 * the network takes to synchronise. Everything is set up before each loop, so only the call in
 * question counts.
 */
#include <benchmark/benchmark.h>

#include "console/nbus/async_manager.h"
#include "console/tests/unit_on_network.h"
#include "support/simulated_control.h"

// The ports of the nBUS network, and a unit there that answers at once.

namespace {

void listPortsWithoutADriver(benchmark::State& state)
{
    Framework framework;
    for (auto _ : state)
        benchmark::DoNotOptimize(framework.memory().ports().async().portNames());
}
BENCHMARK(listPortsWithoutADriver)->Unit(benchmark::kMicrosecond);

void listAPort(benchmark::State& state)
{
    UnitOnNetwork network(1);
    SimulatedControl driver;
    driver.addNode(1, "Stage");
    for (auto _ : state)
        benchmark::DoNotOptimize(network.framework.memory().ports().async().portNames());
}
BENCHMARK(listAPort)->Unit(benchmark::kMicrosecond)->UseRealTime();

void synchroniseASound(benchmark::State& state)
{
    UnitOnNetwork network(1);
    network.framework.memory().portsNeedSetup();
    network.framework.memory().MAPI_setPortsFromPreferences();
    network.framework.goOnline();
    // Arg(0) and Arg(1) at the registration become the direction, so both values must exist in
    // SyncDirection.
    const auto direction = static_cast<ZebEditorMidi::SyncDirection>(state.range(0));
    for (auto _ : state) {
        // Any result but 100 marks the run as failed, and the loop ends before its next iteration.
        if (network.framework.synchronise({1}, direction) != 100)
            state.SkipWithError("it did not end well");
    }
}
BENCHMARK(synchroniseASound)->ArgName("toEditor")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
