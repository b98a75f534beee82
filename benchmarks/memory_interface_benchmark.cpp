#include <algorithm>
#include <random>
#include <vector>

#include <QCoreApplication>
#include <benchmark/benchmark.h>

#include "memapi/notifiers.h"
#include "support/fake_memory_interface.h"

namespace {

constexpr int Elements = 1000;
constexpr int WatchedKeys = 50'000;

// A memory with as many elements as keys can tell apart, and as many watchers as when every window is open.
struct WatchedMemory {
    WatchedMemory()
    {
        for (int element = 0; element < Elements; ++element)
            memory.add(QString("element%1/value").arg(element), {0, 127, 0});
        for (int i = 0; i < WatchedKeys; ++i) {
            keys.push_back(watcherKey(i % Elements, i / Elements % 50, i % 16));
            memory.MAPI_registerObserver(&crowd, keys.back(), nullptr);
        }
        std::shuffle(keys.begin(), keys.end(), std::minstd_rand(1));
    }

    FakeMemoryInterface memory;
    CSimpleNotifier crowd;
    std::vector<unsigned int> keys;
};

void findWatchers(benchmark::State& state)
{
    WatchedMemory watched;
    std::size_t next = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(watched.memory.MAPI_findObserver(watched.keys[next], nullptr));
        next = (next + 1) % watched.keys.size();
    }
}

// Measures from a change until another window has the new value. The processor time includes all threads.
void followAnEdit(benchmark::State& state)
{
    WatchedMemory watched;
    CSimpleNotifier follower;
    int shown = 0;
    QObject::connect(&follower, &CSimpleNotifier::valueChanged, [&](int value) { shown = value; });
    follower.setNamedAddress("element500/value");
    watched.memory.bind(&follower);
    watched.memory.startObserverTask();

    int value = 0;
    for (auto _ : state) {
        watched.memory.MAPI_setIndParam(follower.element, follower.parameter, follower.channel, ++value, 0,
                                        IMemAPI::DefaultPostAction);
        while (shown != value)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
}

BENCHMARK(findWatchers);
BENCHMARK(followAnEdit)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime()->UseRealTime();

} // namespace
