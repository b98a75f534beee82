/*
 * Checks that calls posted from another thread wait for the GUI thread, and that the dispatcher
 * lives exactly as long as the server has users. The test's own thread plays the GUI thread.
 */
#include <memory>
#include <thread>
#include <vector>

#include <QCoreApplication>
#include <gtest/gtest.h>

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"

namespace {

struct Receiver : QObject {
    std::vector<int> calls;
    std::vector<std::thread::id> threads;
};

void note(QObject* target, int number)
{
    auto* receiver = static_cast<Receiver*>(target);
    receiver->calls.push_back(number);
    receiver->threads.push_back(std::this_thread::get_id());
}

void post(QObject* target, int number)
{
    // The event queue takes ownership of the event and deletes it.
    QCoreApplication::postEvent(CAppServer::s_marshallDispatcher, new TMarshallEvent(target, note, number));
}

} // namespace

TEST(MarshallEvent, RunsOnTheGuiThreadInOrderAndSkipsTargetsThatAreGone)
{
    CAppServer* server = CAppServer::Instance();
    Receiver receiver;
    auto gone = std::make_unique<Receiver>();

    std::thread([&] {
        post(&receiver, 1);
        post(gone.get(), 2);
        post(&receiver, 3);
    }).join();
    // All three events are posted by now, but none has run, since this thread hasn't handled its
    // queue yet.
    EXPECT_TRUE(receiver.calls.empty());

    // Deleted between posting and handling, so call 2 must be dropped.
    gone.reset();
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(receiver.calls, (std::vector{1, 3}));
    EXPECT_EQ(receiver.threads, std::vector(2, std::this_thread::get_id()));
    server->release();
}

TEST(AppServer, StaysUntilItsLastUserOnAnyThreadHasGone)
{
    CAppServer* server = CAppServer::Instance();
    const auto comeAndGo = [] {
        // The outer Instance() keeps the count at 1 or more, so a lost update would show at the
        // end.
        for (int i = 0; i < 2'000'000; ++i)
            CAppServer::Instance()->release();
    };
    std::thread host(comeAndGo);
    comeAndGo();
    host.join();
    EXPECT_TRUE(CAppServer::s_marshallDispatcher);
    server->release();
    EXPECT_FALSE(CAppServer::s_marshallDispatcher);
}
