#include <cstring>
#include <set>
#include <thread>

#include <QLineEdit>
#include <gtest/gtest.h>

#include "memapi/name_observer.h"
#include "memapi/notifiers.h"
#include "memapi/observer.h"
#include "support/fake_memory_interface.h"
#include "support/wait_until.h"

namespace {

class Watcher : public QObject, public TMemProxyBasic {
    Q_OBJECT

public slots:
    void process(const Q_UINT8*, int, Q_UINT32) override
    {
        ++calls;
        threads.insert(std::this_thread::get_id());
    }

public:
    int calls = 0;
    std::set<std::thread::id> threads;
};

// Keeps dirty flags itself, as the task finds them by searching.
class MemoryWithDirtyFlags : public FakeMemoryInterface {
public:
    static constexpr unsigned int Show = 1;
    static constexpr unsigned int Send = 2;

    unsigned int MAPI_lcdFlags(LONG*) override { return Show; }
    unsigned int MAPI_smFlags(LONG*) override { return Send; }
    HRESULT MAPI_getElementDirty(short element, unsigned int flags) override
    {
        return element == dirty.element && (dirtyFlags & flags) ? S_OK : E_FAIL;
    }
    HRESULT MAPI_getIndParamDirty(short element, short parameter, short channel, unsigned int flags, bool) override
    {
        const bool found = dirty == TSingleBaseAddress{element, channel, parameter} && (dirtyFlags & flags);
        if (found)
            dirtyFlags &= ~flags;
        return found ? S_OK : E_FAIL;
    }

    TSingleBaseAddress dirty;
    unsigned int dirtyFlags = 0;
};

QStringList s_warnings;

struct WarningCollector {
    WarningCollector()
    {
        s_warnings.clear();
        previous = qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext&, const QString& message) { s_warnings += message; });
    }
    ~WarningCollector() { qInstallMessageHandler(previous); }

    QtMessageHandler previous;
};

class NameEdit : public QLineEdit {
    Q_OBJECT

signals:
    void acceptEdit();
    void abortEdit();
};

class Page : public QObject {
    Q_OBJECT

public slots:
    void follow(int) {}
    void followNotifier(int, CSimpleNotifier*) {}
};

} // namespace

TEST(Observers, ShareOneProxyForEachKey)
{
    FakeMemoryInterface memory;
    Watcher first;
    Watcher second;
    const unsigned int key = watcherKey(2, 5, 0);
    memory.MAPI_registerObserver(&first, key, nullptr);
    memory.MAPI_registerObserver(&second, key, nullptr);
    TObserverProxy* observer = memory.MAPI_findObserver(key, nullptr);
    ASSERT_TRUE(observer);

    observer->activate(nullptr);
    memory.MAPI_unregisterObserver(&first, key);
    observer->activate(nullptr);
    EXPECT_EQ(first.calls, 1);
    EXPECT_EQ(second.calls, 2);
}

TEST(Observers, AreNotRegisteredWhileClosingDown)
{
    FakeMemoryInterface memory;
    Watcher watcher;
    memory.MAPI_closingDown(true);
    EXPECT_EQ(memory.MAPI_registerObserver(&watcher, 1, nullptr), S_OK);
    EXPECT_EQ(memory.MAPI_findObserver(1, nullptr), nullptr);
}

TEST(Observers, AreToldWithTheNumberOfATriggerEvent)
{
    TObserverProxy observer;
    Q_UINT32 number = 0;
    QObject::connect(&observer, &TObserverProxy::trigger,
                     [&](const Q_UINT8* data, int, Q_UINT32) { std::memcpy(&number, data, sizeof number); });
    TObserverProxy::TriggerEvent event(0xABCD);
    EXPECT_TRUE(observer.event(&event));
    EXPECT_EQ(number, 0xABCDU);
    QEvent other(QEvent::User);
    EXPECT_FALSE(observer.event(&other));
}

// A pair that does not fit together only makes Qt print a warning.
TEST(Observers, EverySignalConnectedByTextFitsItsSlot)
{
    const WarningCollector warnings;
    FakeMemoryInterface memory;
    memory.add("a/b", {}, 4);
    Page page;
    NameEdit edit;
    Watcher watcher;
    CSimpleNotifier::Create(memory, &page, "a/b", 0, SLOT(follow(int)));
    CSimpleNotifier::Create(memory, &page, "a/b", 0, SLOT(followNotifier(int, CSimpleNotifier*)));
    TNameObserver::CreateAndConnect(&edit, "a/b", true);
    TNameObserver::CreateAndConnect(&edit, "a/b", false);
    memory.MAPI_registerObserver(&watcher, 1, nullptr);
    memory.MAPI_unregisterObserver(&watcher, 1);
    memory.MAPI_blinkingTimer(nullptr, nullptr);
    EXPECT_EQ(s_warnings, QStringList());
}

TEST(ObserverTask, TellsWatchersOnTheirOwnThread)
{
    const WarningCollector warnings;
    FakeMemoryInterface memory;
    const auto address = memory.add("a/b", {});
    const unsigned int key = watcherKey(address.element, address.parameter, address.channel);
    Watcher watcher;
    auto gone = std::make_unique<Watcher>();
    memory.MAPI_registerObserver(&watcher, key, nullptr);
    memory.MAPI_registerObserver(gone.get(), key, nullptr);

    memory.startObserverTask();
    memory.setValue("a/b", 1);
    QThread::msleep(20); // the call waits for this thread by now
    gone.reset();
    EXPECT_TRUE(waitUntil([&] { return watcher.calls == 1; }));
    EXPECT_EQ(watcher.threads, std::set{std::this_thread::get_id()});
    EXPECT_EQ(s_warnings, QStringList());
}

// The device sends more changes than windows can show.
TEST(ObserverTask, TellsOnceOfManyChanges)
{
    FakeMemoryInterface memory;
    const auto address = memory.add("a/b", {});
    Watcher watcher;
    memory.MAPI_registerObserver(&watcher, watcherKey(address.element, address.parameter, address.channel), nullptr);
    MemAPITask task(&memory);
    std::thread([&] {
        for (int i = 0; i < 500; ++i)
            task.alertProxy(address.element, address.parameter, address.channel);
    }).join();
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(watcher.calls, 1);
    task.alertProxy(address.element, address.parameter, address.channel);
    EXPECT_EQ(watcher.calls, 2);
}

TEST(ObserverTask, FindsDirtyValuesAndSendsThem)
{
    MemoryWithDirtyFlags memory;
    memory.add("a/first", {}, 2);
    memory.dirty = memory.add("a/second", {0, 127, 64}, 2);
    memory.dirty.channel = 1;
    Watcher watcher;
    memory.MAPI_registerObserver(&watcher, watcherKey(0, 1, 1), nullptr);
    MemAPITask task(&memory);

    struct Case {
        unsigned int flags;
        bool suspended;
        int calls;
        std::size_t sent;
    };
    for (const Case& c : {Case{memory.Show, false, 1, 0}, Case{memory.Show | memory.Send, false, 1, 1},
                          Case{memory.Show | memory.Send, true, 0, 1}}) {
        watcher.calls = 0;
        memory.sentValues.clear();
        memory.dirtyFlags = c.flags;
        if (c.suspended)
            memory.MAPI_suspendNotifications(true);
        task.processSingleElement(0);
        if (c.suspended)
            memory.MAPI_suspendNotifications(false);
        EXPECT_EQ(watcher.calls, c.calls);
        ASSERT_EQ(memory.sentValues.size(), c.sent);
        for (const auto& sent : memory.sentValues)
            EXPECT_EQ(sent.value, 64);
    }
}

// The owner may hold the lock while it waits for the task.
TEST(ObserverTask, EndsWhileTheLockIsHeld)
{
    FakeMemoryInterface memory;
    memory.add("a/b", {});
    MemAPITask task(&memory);
    memory.MAPI_lock(true);
    task.start();
    task.alert();
    QThread::msleep(5);
    task.requestTermination();
    EXPECT_TRUE(task.wait(5000));
    memory.MAPI_lock(false);
}

TEST(PostObserverEvent, KeepsOneCallOnItsWay)
{
    FakeMemoryInterface memory;
    Watcher watcher;
    watcher.memApi = &memory;
    auto gone = std::make_unique<Watcher>();
    std::thread([&] {
        for (int i = 0; i < 3; ++i)
            MAPI_postObserverEvent(&memory, &watcher);
        MAPI_postObserverEvent(&memory, gone.get());
    }).join();
    gone.reset();
    EXPECT_EQ(watcher.calls, 0);

    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(watcher.calls, 1);
    EXPECT_EQ(watcher.pendingPosts, 0);

    memory.MAPI_closingDown(true);
    MAPI_postObserverEvent(&memory, &watcher);
    EXPECT_EQ(watcher.pendingPosts, 0);
    EXPECT_EQ(MAPI_postObserverEvent(nullptr, &watcher) | MAPI_postObserverEvent(&memory, nullptr), 0);
}

#include "observer_test.moc"
