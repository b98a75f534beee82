#include <atomic>
#include <thread>

#include <gtest/gtest.h>

#include "memapi/wake_signal.h"

using namespace std::chrono_literals;

TEST(WakeSignal, LosesNoAlert)
{
    WakeSignal signal;
    std::atomic<int> given = 0;
    std::atomic<int> seen = 0;
    std::thread worker([&] {
        while (signal.wait(1h))
            seen = given.load();
    });
    for (int i = 1; i <= 10'000; ++i) {
        given = i;
        signal.alert();
    }
    while (seen != 10'000)
        std::this_thread::yield();
    signal.requestTermination();
    worker.join();
    EXPECT_FALSE(signal.wait(1h));
}
