#include <sched.h>
#include <string>
#include <thread>

#include <gtest/gtest.h>

#include "system_service/debug.h"
#include "system_service/thread.h"

TEST(UDebug, WritesOnlyWhileItHasAnOutput)
{
    static std::string written;
    UDebug::dumpError("nobody hears %d\n", 1);
    UDebug::setOutput([](UDebug::Kind kind, const char* text) {
        written += kind == UDebug::Error ? "E " : "T ";
        written += text;
    });
    UDebug::dumpDummy("%s is %d\n", std::string(1000, 'x').c_str(), 5);
    UDebug::dumpError("%s:%d [%s] ", "file", 3, "function");
    UDebug::setOutput(nullptr);
    UDebug::dumpDummy("nobody hears\n");
    EXPECT_EQ(written, "T " + std::string(1000, 'x') + " is 5\nE file:3 [function] ");
}

TEST(UDebugDeathTest, WritesWhereTheEnvironmentAsksForIt)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // in a program of its own, which begins with the variable
    setenv("KV_DEBUG", "1", true);
    const auto tell = [] {
        UDebug::dumpDummy("the block %d is missing\n", 7);
        std::exit(0);
    };
    EXPECT_EXIT(tell(), testing::ExitedWithCode(0), "the block 7 is missing");
    unsetenv("KV_DEBUG");
}

TEST(Thread, ChangesTheAttachedThreadAsFarAsPermitted)
{
    std::thread([] {
        UtilSrv::Thread thread;
        thread.change(SCHED_BATCH, 0, 0);
        EXPECT_EQ(sched_getscheduler(0), SCHED_OTHER);
        thread.attach();
        thread.change(SCHED_BATCH, 0, 0);
        EXPECT_EQ(thread.getPolicy(), SCHED_BATCH);
        thread.change(SCHED_RR, 1000, 0); // no system has such a priority
        EXPECT_EQ(thread.getPolicy(), SCHED_BATCH);
        EXPECT_EQ(thread.getPriority(), 0);
    }).join();
}
