#include <malloc.h>

#include <benchmark/benchmark.h>

#include "console/tests/framework.h"
#include "memapi/notifiers.h"

namespace {

// Measures from asking for an interface until it is complete. The second interface has a device model of its own.
void startAnInterface(benchmark::State& state)
{
    Framework framework;
    const ComPtr<IUnknown> factory(MemAPI_Factory());
    double memory = 0;
    for (auto _ : state) {
        const std::size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
        const auto second = queryInterface<IMemAPI>(factory.get(), IID_IMemAPI);
        memory = static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd - before);
    }
    state.counters["megabytes"] = memory / 1e6;
}

// Makes the pages of a part and its elements show another part.
void turnToAnotherPart(benchmark::State& state)
{
    constexpr int proxies = 2000;
    constexpr const char* names[] = {
        "FEkMultiPartParam8/kVolume",
        "FEkMultiPartParam8/kOutputSelect",
        "FEkVoiceCommonParam8/kLfoBox1Destination",
        "FCkVoiceElementParam8/kPan",
        "FCkVoiceElementParam8/kFilterType",
        "FCkVoiceElementParam8/kElementLevel",
        "FEkArpeggioPartParam8/kSwitch",
        "00kMultiMasterEqParam8/kEqGain1",
    };
    Framework framework;
    QObject pages;
    for (int i = 0; i < proxies; ++i)
        (new CSimpleNotifier(&pages))->setNamedAddress(names[i % std::size(names)]);

    int part = 0;
    for (auto _ : state) {
        framework.memory().assignPartElementContext(&pages, part, part % 8);
        part = (part + 1) % 16;
    }
}

void switchMode(benchmark::State& state)
{
    Framework framework;
    bool toVoiceMode = true;
    for (auto _ : state) {
        setEditorMode(framework.memory().core(), toVoiceMode ? 0 : 5);
        toVoiceMode = !toVoiceMode;
    }
}

void textOfAValue(benchmark::State& state)
{
    constexpr ValueAddress pan{"kMultiPartParam8/kPan"};
    Framework framework;
    QString text;
    int value = 0;
    for (auto _ : state) {
        value = (value + 1) % 128;
        if (framework.memory().MAPI_getDisplayStringForValue(0, 0, &text, nullptr, value, 0, pan.element, pan.parameter)
                != S_OK
            || text.isEmpty())
            state.SkipWithError("no text");
    }
}

} // namespace

BENCHMARK(startAnInterface)->Unit(benchmark::kMillisecond);
BENCHMARK(turnToAnotherPart)->Unit(benchmark::kMillisecond);
BENCHMARK(switchMode)->Unit(benchmark::kMillisecond);
BENCHMARK(textOfAValue)->Unit(benchmark::kMicrosecond);
