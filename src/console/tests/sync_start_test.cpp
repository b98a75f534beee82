#include <gtest/gtest.h>

#include <QBuffer>
#include <QDialog>
#include <QLineEdit>
#include <QMenu>
#include <QPointer>
#include <QPushButton>
#include <QShortcut>
#include <QTest>

#include "console/ports/port_preferences.h"
#include "console/sync/offline_work.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "support/no_client_services.h"
#include "support/witness.h"

// When a transfer begins that nobody clicked, and when people are asked first.

namespace {

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};

// Has the window in which people start a synchronisation, or see how far it is.
class SyncWindow : public NoClientServices {
public:
    ~SyncWindow() { delete window; }

    HRESULT FindEditor(const GUID*, int, QWidget** found) override
    {
        *found = window;
        return window ? S_OK : E_FAIL;
    }
    HRESULT OpenEditor(const GUID*, int, QWidget** opened, const QRect*, bool) override
    {
        auto* start = new QPushButton;
        const auto count = [this] { ++starts; };
        QObject::connect(start, &QPushButton::clicked, count);
        QObject::connect(new QShortcut(Qt::Key_Return, start), &QShortcut::activated, count);
        start->show();
        *opened = window = start;
        return S_OK;
    }

    QPointer<QWidget> window;
    int starts = 0; // by people
};

struct SyncStart : testing::Test {
    SyncStart()
    {
        memory.MAPI_associate(&framework.channelPort, &framework.preferences, 0, &services);
        QObject::connect(memory.applicationObject(), &ZebQObject::syncDialogStart, [this] {
            memory.autoSyncManager()->takeSettings(true);
            hasBegun = memory.autoSyncManager()->start();
        });
        EXPECT_TRUE(waitUntil([this] { return services.window; })) << "the device has been found";
        settle();
        memory.applicationObject()->endNewSession();
        synchronise(Preference::syncSound, ZebEditorMidi::DeviceToPc);
    }
    ~SyncStart() override { memory.MAPI_associate(&framework.channelPort, &framework.preferences, 0, nullptr); }

    void synchronise(int setting, ZebEditorMidi::SyncDirection direction)
    {
        for (const int each : {Preference::syncSound, Preference::syncVoices, Preference::syncGlobal})
            framework.preferences.values[each] = each == setting;
        framework.preferences.values[setting + 1] = direction;
    }
    // The device is there, and the editor offline again.
    void settle()
    {
        ASSERT_TRUE(waitUntil([this] { return memory.isTransferFree(); }, 60000));
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        delete services.window;
        hasBegun = false;
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    SyncWindow services;
    bool hasBegun = false;
};

} // namespace

TEST_F(SyncStart, WaitsForPeopleWhoAreInTheMiddleOfSomething)
{
    QDialog question;
    QMenu menu;
    menu.addAction("Entry");
    QLineEdit field;
    QObject* library = nullptr;
    const struct {
        const char* what;
        std::function<void()> begin;
        std::function<void()> end;
    } rows[] = {
        {"a window to be closed first", [&] { memory.setMenuBarDisabled(true); },
         [&] { memory.setMenuBarDisabled(false); }},
        {"a question", [&] { question.open(); }, [&] { question.close(); }},
        {"a menu", [&] { menu.popup({}); }, [&] { menu.close(); }},
        {"a library", [&] { memory.holdSync(*(library = new QObject)); }, [&] { delete library; }},
        {"typing",
         [&] {
             field.show();
             field.setFocus();
             QTest::keyClicks(&field, "Pad");
         },
         [&] { field.clearFocus(); }},
    };
    bool isUnasked = false;
    for (const auto& [what, begin, end] : rows) {
        isUnasked = !isUnasked;
        begin();
        EXPECT_EQ(memory.startSync(isUnasked, false), S_OK);
        QTest::qWait(250); // it has tried again
        EXPECT_FALSE(services.window) << what;
        end();
        EXPECT_TRUE(waitUntil([&] { return services.window && hasBegun == isUnasked; })) << what;
        settle();
    }
    field.setText("Pad");
    field.setFocus(); // and nothing is typed
    memory.startSync(true, false);
    EXPECT_TRUE(hasBegun);
}

TEST_F(SyncStart, IsForgottenWhenPeopleWereQuicker)
{
    memory.setMenuBarDisabled(true);
    memory.startSync(false, false);
    memory.setValue("kEditorState/kOnline", Online);
    memory.setMenuBarDisabled(false);
    QTest::qWait(250);
    EXPECT_FALSE(services.window);
}

TEST_F(SyncStart, IsNoAnswerToKeysThatWereMeantForSomethingElse)
{
    const auto pressKeys = [&] {
        for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Space})
            QTest::keyClick(services.window, key);
        return services.starts;
    };
    memory.startSync(false, false);
    ASSERT_TRUE(QTest::qWaitForWindowActive(services.window));
    EXPECT_EQ(pressKeys(), 0);
    EXPECT_TRUE(waitUntil([&] { return pressKeys() == 2; }, 2000));
    settle();

    services.starts = 0;
    framework.preferences.values[Preference::syncWhenFound] = 0;
    memory.allowSync(EditorMemory::SyncWish::Click);
    ASSERT_TRUE(QTest::qWaitForWindowActive(services.window));
    EXPECT_EQ(pressKeys(), 2) << "here it is what they want";
}

TEST_F(SyncStart, IsLeftToPeopleWithADeviceThatTheyDidNotChoose)
{
    synchronise(Preference::syncSound, ZebEditorMidi::PcToDevice);
    framework.preferences.values[Preference::hasStandInDevice] = 1;
    memory.startSync(true, false);
    EXPECT_TRUE(services.window && !hasBegun);
    settle();
    ASSERT_TRUE(framework.goOnline()); // they have started it
    settle();
    memory.startSync(true, false);
    EXPECT_TRUE(hasBegun);
}

TEST_F(SyncStart, AsksBeforeItReplacesWhatWasMadeOffline)
{
    QByteArray document;
    ASSERT_TRUE(memory.saveDocumentData(&document));
    const struct {
        const char* what;
        int setting;
        std::function<void()> work;
    } rows[] = {
        {"an edit", Preference::syncSound, [&] { memory.setValue(partVolume, 33, 2); }},
        {"a stored voice", Preference::syncVoices, [&] { memory.storePartVoice(1, 8, 3); }},
        {"a tuning", Preference::syncGlobal, [&] { memory.resetMicroTuning(1); }},
        {"a document", Preference::syncSound,
         [&] {
             QBuffer file(&document);
             file.open(QIODevice::ReadOnly);
             QDataStream stream(&file);
             ASSERT_EQ(memory.applicationObject()->DSL_loadViaStream(stream, 0), S_OK);
         }},
        {"the own sound after a compare", Preference::syncSound,
         [&] {
             memory.setValue("kEditorState/kOnline", Online);
             ASSERT_EQ(memory.setCompare(true), S_OK);
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
             ASSERT_EQ(memory.setCompare(false), S_OK);
         }},
        {"an edit that a device had before it was switched off", Preference::syncSound,
         [&] {
             memory.setValue("kEditorState/kOnline", Online);
             memory.setValue(partVolume, 44, 2);
             memory.applicationObject()->devicePortsLost();
             framework.atUnit([](SimulatedUnit& unit) {
                 unit.setValue(DeviceAddress::kPartVolume.plusMid(2), 2, MessageBytes{100});
             });
             memory.setValue("kEditorState/kOnline", DeviceAnswers);
         }},
    };
    for (const auto& [what, setting, work] : rows) {
        memory.forgetOfflineWork(AllWork); // of the row before
        work();
        synchronise(setting, ZebEditorMidi::DeviceToPc);
        Witness witness(memory, &framework.unit);
        memory.startSync(true, false);
        EXPECT_TRUE(services.window) << what;
        settle();
        EXPECT_EQ(witness.changes(), "") << what;

        for (const auto direction : {ZebEditorMidi::PcToDevice, ZebEditorMidi::DeviceToPc}) {
            synchronise(setting, direction);
            memory.startSync(true, false);
            EXPECT_TRUE(hasBegun) << what << ", direction " << direction;
            settle();
        }
    }
}

TEST_F(SyncStart, KnowsAtTheNextStartWhatTheDeviceMayNotHave)
{
    for (const int id : {StoredPorts::deviceInput.id, StoredPorts::deviceOutput.id})
        framework.preferences.values[id] = framework.devicePort.assigned[0].toString();
    for (const int edited : {Offline, DeviceAnswers, Online}) { // not at all, offline, or not stored there
        if (edited != Offline) {
            memory.forgetOfflineWork(AllWork);
            memory.setValue("kEditorState/kOnline", edited);
            memory.setValue(partVolume, 30 + edited, 2);
        }
        QByteArray project;
        QDataStream out(&project, QIODevice::WriteOnly);
        ASSERT_EQ(memory.MAPI_saveViaStream(out), S_OK);
        memory.setValue(partVolume, 44, 2);
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        QDataStream in(project);
        ASSERT_EQ(memory.MAPI_loadViaStream(in), S_OK);
        framework.preferences.values[Preference::syncWhenFound] = 1;
        memory.allowSync(EditorMemory::SyncWish::DeviceOfStart);
        EXPECT_TRUE(services.window);
        EXPECT_EQ(hasBegun, edited == Offline);
        settle();
    }
    EXPECT_EQ(memory.value(partVolume, 2), 30 + Online);
}
