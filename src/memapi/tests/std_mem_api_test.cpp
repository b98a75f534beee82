#include <QCoreApplication>
#include <QMdiArea>
#include <QTimer>
#include <QTimerEvent>
#include <gtest/gtest.h>

#include "include/preferences.h"
#include "support/fake_memory_interface.h"

namespace {

struct DeviceNumberPreference : IPrefsQuery {
    explicit DeviceNumberPreference(int number) : number(number) {}

    QVariant value(int id) override { return id == 0 ? QVariant(number) : QVariant(); }
    QUuid portId(bool) override { return {}; }
    HRESULT setValue(int, const QVariant&) override { return E_NOTIMPL; }
    HRESULT queryHostInterface(void**) override { return E_NOTIMPL; }
    HRESULT save(QDataStream&) override { return E_NOTIMPL; }
    HRESULT load(QDataStream&) override { return E_NOTIMPL; }
    HRESULT readSettings(QSettings&) override { return E_NOTIMPL; }
    HRESULT writeSettings(QSettings&) override { return E_NOTIMPL; }
    HRESULT selectSet(bool) override { return E_NOTIMPL; }

    int number;
};

} // namespace

TEST(StdIMemAPI, WritesErrorCodesInHexadecimal)
{
    FakeMemoryInterface memory;
    const std::pair<LONG, const char*> cases[] = {{1460, "error code:0x5b4"},
                                                  {E_FAIL, "error code:0xffffffff80004005"}};
    for (const auto& [code, expected] : cases) {
        QString text;
        EXPECT_EQ(memory.MAPI_translateErrorCode(code, &text), S_OK);
        EXPECT_EQ(text, expected);
    }
    EXPECT_EQ(memory.MAPI_translateErrorCode(1460, nullptr), E_FAIL);
}

TEST(StdIMemAPI, TakesTheMidiChannelFromTheDeviceNumber)
{
    FakeMemoryInterface memory;
    const std::pair<int, int> cases[] = {{7, 7}, {8, 0}, {9, 0}, {0x103, 3}};
    for (const auto& [deviceNumber, channel] : cases) {
        DeviceNumberPreference preference(deviceNumber);
        EXPECT_EQ(memory.MAPI_associate(nullptr, &preference, 0, nullptr), S_OK);
        EXPECT_EQ(memory.midiCommunicationChannel(), channel) << deviceNumber;
    }

    DeviceNumberPreference preference(5);
    memory.MAPI_associate(nullptr, &preference, 0, nullptr);
    EXPECT_EQ(memory.MAPI_associate(nullptr, nullptr, 1, nullptr), E_INVALIDARG);
    EXPECT_EQ(memory.MAPI_prefs(), &preference);
    EXPECT_EQ(memory.midiCommunicationChannel(), 5);
}

TEST(StdIMemAPI, RemembersTheLastEditorOfEachPlace)
{
    FakeMemoryInterface memory;
    const QUuid first = QUuid::createUuid();
    const QUuid second = QUuid::createUuid();
    memory.MAPI_associateEditor(1, 2, 3, 4, first, 1);
    memory.MAPI_associateEditor(1, 2, 3, 4, second, 2);

    QUuid editor = first;
    int instance = 9;
    EXPECT_EQ(memory.MAPI_getAssociatedEditor(1, 2, 3, 4, editor, instance), S_OK);
    EXPECT_EQ(std::pair(editor, instance), std::pair(second, 2));
    EXPECT_EQ(memory.MAPI_getAssociatedEditor(4, 3, 2, 1, editor, instance), S_OK);
    EXPECT_EQ(std::pair(editor, instance), std::pair(QUuid(), 0));
}

TEST(StdIMemAPI, CountsSuspensionsBelowZeroToo)
{
    FakeMemoryInterface memory;
    const std::pair<bool, HRESULT> steps[] = {{true, S_OK},    {true, S_OK},   {false, S_OK}, {false, E_FAIL},
                                              {false, E_FAIL}, {true, E_FAIL}, {true, S_OK}};
    for (const auto& [suspend, expected] : steps) {
        memory.MAPI_suspendNotifications(suspend);
        EXPECT_EQ(memory.MAPI_suspended(), expected);
        EXPECT_EQ(memory.MAPI_blocked(), expected);
    }
}

TEST(StdIMemAPI, StaysClosingDownUntilInitialized)
{
    FakeMemoryInterface memory;
    EXPECT_EQ(memory.MAPI_closingDown(false), E_FAIL);
    EXPECT_EQ(memory.MAPI_closingDown(true), S_OK);
    EXPECT_EQ(memory.MAPI_closingDown(false), S_OK);
    memory.terminate();
    memory.initialize();
    EXPECT_EQ(memory.MAPI_closingDown(false), E_FAIL);
}

TEST(StdIMemAPI, ForgetsAWorkspaceThatIsGone)
{
    FakeMemoryInterface memory;
    LONG status = S_OK;
    {
        QMdiArea area;
        memory.MAPI_setWorkspace(&area);
        EXPECT_EQ(memory.MAPI_workspace(&status), &area);
        EXPECT_EQ(status, S_OK);
    }
    EXPECT_EQ(memory.MAPI_workspace(&status), nullptr);
    EXPECT_EQ(status, E_FAIL);
}

TEST(StdIMemAPI, BlinksWithOneTimer)
{
    FakeMemoryInterface memory;
    QTimer* timer = memory.MAPI_blinkingTimer(nullptr, nullptr);
    EXPECT_EQ(timer->interval(), 512);
    EXPECT_EQ(timer->parent(), memory.MAPI_qself());

    bool state = true;
    EXPECT_EQ(memory.MAPI_blinkingTimer(&state, nullptr), timer);
    EXPECT_FALSE(state);
    QTimerEvent timeout(timer->timerId());
    QCoreApplication::sendEvent(timer, &timeout);
    memory.MAPI_blinkingTimer(&state, nullptr);
    EXPECT_TRUE(state);
}

TEST(StdIMemAPI, RelaysSignalsOfTheApplicationObject)
{
    FakeMemoryInterface memory;
    QTimer timer;
    timer.setInterval(1);
    auto* application = static_cast<FakeApplicationObject*>(memory.MAPI_qself());

    EXPECT_EQ(memory.MAPI_signalSlot("2somethingHappened(int)", &timer, "1start(int)", true), S_OK);
    emit application->somethingHappened(70000);
    EXPECT_EQ(timer.interval(), 70000);
    EXPECT_EQ(memory.MAPI_signalSlot("2somethingHappened(int)", &timer, "1start(int)", false), S_OK);
    EXPECT_EQ(memory.MAPI_signalSlot("2somethingHappened(int)", &timer, "1start(int)", false), E_FAIL);

    EXPECT_EQ(memory.MAPI_slotSignal("1toggleBlinkOnOffState()", &timer, "2timeout()", true), S_OK);
    EXPECT_EQ(memory.MAPI_slotSignal("1toggleBlinkOnOffState()", &timer, "2timeout()", false), S_OK);
}
