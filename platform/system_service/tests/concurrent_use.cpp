#include <atomic>
#include <thread>
#include <vector>

#include <gtest/gtest.h>

#include "system_service/debug.h"
#include "system_service/event_port.h"

using namespace EvtSrv;

namespace {

struct Counter : EventPort {
    using EventPort::EventPort;
    _EventResult receiveMain(const char*, unsigned, MemoryHolder*, MemoryHolder*) override
    {
        ++events;
        return EventResult_Success;
    }
    std::atomic<int> events = 0;
};

template <typename Work> void onFourThreads(Work work)
{
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back(work);
}

} // namespace

TEST(ConcurrentUse, ClientsComeSendAndGo)
{
    EventPortManager manager;
    Counter server(&manager);
    server.makePublic("Server");
    onFourThreads([&] {
        for (int i = 0; i < 500; ++i) {
            Counter client(&manager);
            client.makePublic(("Client " + std::to_string(i % 3)).c_str());
            EXPECT_EQ(client.connect("Server", "a client with a long name", nullptr), EventResult_Success);
            MemoryHolder holder(996);
            EXPECT_EQ(client.sendServerPort(1, &holder, nullptr, EvtBehave_Void), EventResult_Success);
        }
    });
    EXPECT_EQ(server.events, 2000);
}

TEST(ConcurrentUse, CriticalSectionAdmitsOneThreadSeveralTimes)
{
    EventPortManager manager;
    int guarded = 0;
    onFourThreads([&] {
        for (int i = 0; i < 1000; ++i) {
            const std::lock_guard outer(manager);
            const std::lock_guard inner(manager);
            ++guarded;
        }
    });
    EXPECT_EQ(guarded, 4000);
}

TEST(ConcurrentUse, DebugTextsArriveOneAtATime)
{
    static int texts;
    texts = 0;
    UDebug::setOutput([](UDebug::Kind, const char*) { ++texts; });
    onFourThreads([] {
        for (int i = 0; i < 1000; ++i)
            UDebug::dumpDummy("number %d\n", i);
    });
    UDebug::setOutput(nullptr);
    EXPECT_EQ(texts, 4000);
}
