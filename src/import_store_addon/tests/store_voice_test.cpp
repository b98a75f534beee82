/*
 * Tests the window that stores a part's edited voice in a user bank. A framework with an edited
 * part and a wrapper with the window's name field, list of places and store key serve most of the
 * tests. They type, choose a place and press the key, then check whether the window closed, what
 * was asked, and what changed in the editor and the simulated device. Others change the device or
 * the part while the window is open, and expect the window to follow.
 */
#include <functional>
#include <map>

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "import_store_addon/StoreUserBankList.h"
#include "import_store_addon/StoreVoice.h"
#include "include/device_address_names.h"
#include "memapi/notifiers.h"
#include "support/confirmed_messages.h"
#include "support/open_window.h"
#include "support/witness.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

constexpr int part = 2;
constexpr ValueAddress volume = "kVoiceCommonParam8/kVolume";

// Part 2 plays bank 9, place 4, unless a test asks for another place, and its volume is then set
// to 77. A stored voice can be told by that value.
struct Edited : ConnectedFramework {
    explicit Edited(int bankLsb = 9, int program = 4)
    {
        memory().setValue("kEditorState/kSelectPart", part);
        memory().changePartProgram(part, 63, bankLsb, program, true, false);
        edit(77);
    }

    void edit(int value) // as a knob does
    {
        CSimpleNotifier knob;
        knob.setNamedAddress("FEkVoiceCommonParam8/kVolume");
        memory().MAPI_assignServer(&knob, part);
        // The old value must be saved before the new one is set, or undo would have nothing to go
        // back to.
        memory().MAPI_save4undo(&knob);
        memory().MAPI_setIndParam(volume.element, volume.parameter, part, value, memory().MAPI_dirtyAllFlags(nullptr),
                                  IMemAPI::DefaultPostAction);
    }
    bool isMarkedAsEdited() { return memory().value("kEditFlag/kVoice", part) != 0; }
};

struct Window : OpenWindow<StoreVoice> {
    using OpenWindow::OpenWindow;

    void typeName(const QString& text) const
    {
        name.setFocus();
        name.selectAll();
        QTest::keyClicks(&name, text);
        QTest::keyClick(get(), Qt::Key_Return); // only ends the typing
    }
    // Two rows are the one voice and its folder. A name that several voices share gives more rows
    // and counts as not listed, so callers need a name that stands there once.
    bool lists(const QString& voice) const
    {
        places.list().search(voice);
        const bool isFound = places.list().rowCount() == 2; // with its folder
        places.list().search({});
        return isFound;
    }

    CNameEditor& name{control<CNameEditor>("storeNameEdit")};
    StoreUserBankList& places{control<StoreUserBankList>("storeUserBankList")};
    QAbstractButton& storeKey{control<QAbstractButton>("btnStore")};
};

} // namespace

TEST(StoreVoiceWindow, StoresUnderTheNameThatIsTypedIn)
{
    for (const bool isOnline : {false, true}) {
        SCOPED_TRACE(isOnline);
        Edited framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(!isOnline || framework.goOnline());
        framework.edit(77);
        const Window window(memory);
        EXPECT_EQ(window.places.currentItemBankProgram(), (VoiceSlot{9, 4}));
        ASSERT_TRUE(window.storeKey.isVisible());

        window.typeName("Evening");
        ASSERT_TRUE(window.isOpen());
        // The Return in typeName has ended the typing only, so nothing is stored yet. The next
        // Return, sent to the window, is the one that stores and closes.
        EXPECT_TRUE(framework.isMarkedAsEdited());
        QTest::keyClick(window.get(), Qt::Key_Return);
        EXPECT_FALSE(window.isOpen());
        EXPECT_FALSE(framework.isMarkedAsEdited());
        EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);
        // Storing also ends what could be undone.
        EXPECT_NE(memory.canUndoRedo(true), S_OK);

        QString text;
        memory.voiceName(9, 4, &text);
        EXPECT_TRUE(text.endsWith(":Evening"));
        memory.changePartProgram(5, 63, 9, 4, true, false); // online, the device gives its own voice
        // Part 5 was never edited, so 77 can only have come from the stored voice.
        EXPECT_EQ(memory.value(volume, 5), 77);
    }
}

// The S that has chosen it in the menu may still be held. No name has a colon.
TEST(StoreVoiceWindow, BeginsTheNameAnewWhenPeopleTypeAtOnce)
{
    for (const char* typed : {"Evening", ":Evening"}) {
        Edited framework;
        EditorMemory& memory = framework.memory();
        // The part has to load the place again after the renaming, so that it plays "Mara Lead"
        // and the window begins with that name. The edit follows because loading replaces the
        // part's voice.
        memory.renameVoice(9, 4, "Mara Lead");
        memory.changePartProgram(part, 63, 9, 4, true, true);
        framework.edit(77);
        const Window window(memory);
        // Two rounds of release and press, 30 apart in their time stamps, stand for the repeats of
        // a held key. Neither these nor the three keys after them may begin a name.
        for (const quint64 repeat : {500, 530}) {
            for (const QEvent::Type type : {QEvent::KeyRelease, QEvent::KeyPress}) {
                QKeyEvent event(type, Qt::Key_S, {}, "s");
                event.setTimestamp(repeat);
                QApplication::sendEvent(QApplication::focusWidget(), &event);
            }
        }
        for (const Qt::Key key : {Qt::Key_Delete, Qt::Key_Backspace, Qt::Key_Space})
            QTest::keyClick(QApplication::focusWidget(), key);
        EXPECT_FALSE(window.name.isEditing());
        EXPECT_EQ(window.name.text(), "Mara Lead");

        // The widget with the focus is asked for at each key, since the first letter moves the
        // typing from the list to the name. That letter replaces "Mara Lead" as a whole, and the
        // leading colon of the second case is dropped.
        for (const char* key = typed; *key; ++key)
            QTest::keyClick(QApplication::focusWidget(), *key);
        EXPECT_EQ(window.name.text(), "Evening");
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
        ASSERT_TRUE(window.isOpen());
        ConfirmedMessages messages;
        messages.answer = QMessageBox::Yes;
        // The first Return ended the typing. This one stores, and it has to ask because "Mara
        // Lead" would be gone from place 4.
        QTest::keyClick(QApplication::focusWidget(), Qt::Key_Return);
        EXPECT_EQ(messages.next(), "This replaces your own: Mara Lead. Do you want that?");
        EXPECT_FALSE(window.isOpen());
    }
}

TEST(StoreVoiceWindow, ARefusedStoreLosesNothing)
{
    for (const bool isLookedAt : {false, true}) { // at what the device has there
        Edited framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        framework.edit(78);
        ASSERT_EQ(memory.canUndoRedo(true), S_OK);
        const Window window(memory);
        window.typeName("Evening");
        ConfirmedMessages messages;
        // The device will not answer, so a short wait keeps the test quick.
        memory.core().transfer.setAnswerTime(50);
        // The lambda keeps a copy of the old function before it takes its place. In the first
        // round nothing reaches the device; in the second, only messages with 0 in byte 2 are held
        // back, so the editor still learns what the device has at that place.
        framework.toUnit = [&, toUnit = framework.toUnit](auto message) { // it takes no voice, or has been switched off
            if (isLookedAt && message[2] != 0x00)
                toUnit(message);
        };
        window.storeKey.click();
        const QString expected = isLookedAt ? "Only the editor has stored the voice, since the device does not answer."
                                            : "The voice could not be stored, since the device does not answer.";
        EXPECT_TRUE(messages.next().startsWith(expected));
        // Once the device's voice is known, the editor stores its own copy and the list shows
        // "Evening"; otherwise the editor stores nothing either. In both rounds the window, the
        // edit flag, the undo step and the value 78 stay, so people can try again.
        EXPECT_EQ(window.lists("Evening"), isLookedAt);
        EXPECT_TRUE(window.isOpen());
        EXPECT_TRUE(framework.isMarkedAsEdited());
        EXPECT_EQ(memory.canUndoRedo(true), S_OK);
        EXPECT_EQ(memory.value(volume, part), 78);
        // A voice that only the editor has stored must be reported as a difference from the
        // device.
        EXPECT_EQ(onlyInEditor(memory, SyncRows::Voices).isEmpty(), !isLookedAt);
    }
}

TEST(StoreVoiceWindow, LeavesTheDeviceAVoiceThatPeopleWantToKeep)
{
    Edited framework;
    EditorMemory& memory = framework.memory();
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, 9, 4}); });
    ASSERT_TRUE(framework.goOnline());
    const Window window(memory);
    ConfirmedMessages messages;
    messages.answer = QMessageBox::No;
    // The witness starts after the connection, so what the connection itself changes is not
    // counted.
    Witness witness(memory, &framework.unit);
    window.storeKey.click();
    EXPECT_TRUE(messages.next().contains("this replaces: "));
    EXPECT_TRUE(window.isOpen() && messages.next().isEmpty());
    EXPECT_EQ(witness.changes(), "");
    messages.answer = QMessageBox::Yes;
    window.storeKey.click();
    EXPECT_FALSE(window.isOpen());
    // The refusal is not remembered: the same key asks again, and this time the device's place
    // changes.
    EXPECT_NE(witness.changes().find("unit/user voices/9:4"), std::string::npos);
}

TEST(StoreVoiceWindow, AsksBeforeAnotherVoiceOfPeopleIsGone)
{
    const struct {
        const char* name; // new name of the voice from place 4
        int place;
        const char* question;
    } cases[] = {
        {"Annas Piano", 4, ""},
        {"Annas: Organ", 4, "This replaces your own: Annas Piano. Do you want that?"},
        {"Annas Piano", 5, "This replaces your own: Bass: Ben. Do you want that?"},
        {"Bass: Ben", 5, ""},
        {"Annas Organ", 6, ""},
    };
    // Place 4 holds "Annas Piano", place 5 "Bass: Ben", and place 6 nothing that people have
    // named. A question comes only when the name at the chosen place would be lost, so storing
    // "Bass: Ben" at 5 asks nothing. "Annas: Organ" at 4 does ask.
    for (const auto& [name, program, question] : cases) {
        SCOPED_TRACE(testing::Message() << name << " at " << program);
        Edited framework;
        EditorMemory& memory = framework.memory();
        memory.renameVoice(9, 4, "Annas Piano");
        memory.renameVoice(9, 5, "Bass: Ben");
        memory.changePartProgram(part, 63, 9, 4, true, true);
        memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 44, part);
        constexpr ValueAddress playedName{"kVoiceCommon/kName"};
        // The name is given to the part before the window opens, so the window takes it over
        // without any typing.
        memory.MAPI_setStringParam(playedName.element, playedName.parameter, part, name);
        const Window window(memory);
        // The window begins at place 4, so place 6 takes two steps down.
        for (int row = 4; row < program; ++row)
            QTest::keyClick(&window.places.list(), Qt::Key_Down);
        ConfirmedMessages messages;
        messages.answer = QMessageBox::No;
        Witness witness(memory);
        window.storeKey.click();
        EXPECT_EQ(messages.next().toStdString(), question);
        EXPECT_EQ(window.isOpen(), question[0] != 0);
        // With No as the answer, only the cases without a question may change anything. The cases
        // with one are stored by the second press, after Yes.
        EXPECT_EQ(witness.changes().empty(), question[0] != 0);
        messages.answer = QMessageBox::Yes;
        if (window.isOpen())
            window.storeKey.click();
        EXPECT_FALSE(window.isOpen());
        QString stored;
        memory.voiceName(9, program, &stored);
        EXPECT_TRUE(stored.endsWith(':' + QString(name))) << stored.toStdString();
    }
}

// The window shows what storing would replace. At first, the place of the voice that the part plays is chosen.
TEST(StoreVoiceWindow, FollowsWhatIsStoredAndChosenAtTheDevice)
{
    Edited framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    framework.chooseAtUnit(part, {63, 9, 4});
    const Window window(memory);
    ASSERT_EQ(window.places.currentItemBankProgram(), (VoiceSlot{9, 4}));
    ASSERT_TRUE(window.storeKey.isVisible());

    QString text;
    // The voice is chosen and stored through part 0, so part 2 and the place chosen in the window
    // are not touched. Only the list has to change.
    framework.chooseAtUnit(0, {63, 2, 7});
    framework.storeAtUnit(0, {9, 6});
    ASSERT_EQ(memory.voiceName(9, 6, &text), S_OK);
    EXPECT_TRUE(waitUntil([&] { return window.lists(text.section(':', -1)); })) << text.toStdString();

    framework.chooseAtUnit(part, {63, 9, 5});
    EXPECT_TRUE(waitUntil([&] { return window.places.currentItemBankProgram() == VoiceSlot{9, 5}; }));
    // A preset has no place among the user's banks, so the choice goes and the key with it, until
    // people choose a place themselves.
    framework.chooseAtUnit(part, {63, 1, 5});
    EXPECT_TRUE(waitUntil([&] { return !window.places.currentItemBankProgram(); })) << "a preset";
    EXPECT_FALSE(window.storeKey.isVisible());
}

TEST(StoreVoiceWindow, StoresNoOtherVoiceThanTheOneThatPeopleWereAskedAbout)
{
    Edited framework;
    EditorMemory& memory = framework.memory();
    framework.atUnit([](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, 9, 4}); });
    ASSERT_TRUE(framework.goOnline());
    const Window window(memory);
    Witness witness(memory, &framework.unit);
    // A timer of 0 waits for the next turn of the event loop, which comes inside the message box
    // that the click opens. The part's voice thus changes between the question and the answer, and
    // even a Yes must then store nothing.
    QTimer::singleShot(0, [&] { framework.chooseAtUnit(part, {63, 1, 5}); }); // in the question
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    window.storeKey.click();
    EXPECT_TRUE(messages.next().contains("this replaces: "));
    EXPECT_TRUE(window.isOpen());
    EXPECT_EQ(witness.changes().find("user voices"), std::string::npos);
}

TEST(StoreVoiceWindow, OffersPlacesForTheKindOfVoiceThatPlays)
{
    const struct {
        int bankLsb;
        int program;
        std::set<int> banks;
        bool isInUserBank;
    } cases[] = {
        {0, 3, {8, 9, 10, 15}, false}, {10, 3, {8, 9, 10, 15}, true}, {32, 3, {14}, false},
        {40, 3, {14}, true},           {60, 3, {14, 15}, true}, // a drum voice of the mixing
    };
    Edited framework;
    EditorMemory& memory = framework.memory();
    // Puts a drum voice at place 3 of the mixing's bank, for the last case to play. Its kind and
    // not its bank decides the places on offer: 14 and 15.
    QByteArray drums;
    memory.readContentData(&drums, 14, 0);
    ASSERT_EQ(memory.writeContentData("0:256:Kit", drums, 15, 3), S_OK);
    for (const auto& [bankLsb, program, banks, isInUserBank] : cases) {
        SCOPED_TRACE(bankLsb);
        memory.changePartProgram(part, 63, bankLsb, program, true, false);
        const Window window(memory);
        std::set<int> found;
        // Goes through the items until one has no slot. The set keeps each bank once, however many
        // places it has.
        for (int item = 0; const auto slot = window.places.itemBankProgram(item); ++item)
            found.insert(slot->bank);
        EXPECT_EQ(found, banks);
        // The key is there from the start only if the voice comes from a user bank, since its own
        // place is then chosen already.
        EXPECT_EQ(window.storeKey.isVisible(), isInUserBank);

        // Another kind of voice has come meanwhile, from the device.
        QTest::keyClick(&window.places.list(), Qt::Key_End);
        EXPECT_TRUE(window.storeKey.isVisible());
        // Takes the opposite kind: where bank 8 was on offer the voice was a normal one, so a drum
        // voice from 32 comes next, and otherwise a normal one from 0.
        memory.changePartProgram(part, 63, banks.contains(8) ? 32 : 0, 0, true, false);
        EXPECT_TRUE(waitUntil([&] { return !window.storeKey.isVisible(); }));
        // Return may not get round the hidden key and store a voice in a place for the other kind.
        QTest::keyClick(window.get(), Qt::Key_Return);
        EXPECT_TRUE(window.isOpen());
    }
}

TEST(StoreVoiceWindow, ItsKeysChooseThePlaceUnlessPeopleNameTheVoice)
{
    // Sends the key to whatever has the focus within the window at that moment, so a case that
    // leaves the focus in the wrong widget fails at the last step.
    const auto press = [](const Window& window, Qt::Key key) { QTest::keyClick(window->focusWidget(), key); };
    // The map orders its keys by their addresses and not by their text, so the cases run in no
    // fixed order. Each one gets a framework and a window of its own.
    const std::map<const char*, std::function<void(const Window&)>> cases = {
        {"it has taken the keys from the other windows", [](auto& window) { window->setFocus(Qt::OtherFocusReason); }},
        {"people have given up the name",
         [&](auto& window) {
             window.name.setFocus();
             press(window, Qt::Key_Escape);
         }},
        {"people want to keep what is there",
         [](auto& window) {
             window.typeName("Evening");
             ConfirmedMessages messages;
             messages.answer = QMessageBox::No;
             QTest::mouseClick(&window.storeKey, Qt::LeftButton);
             EXPECT_NE(messages.next(), "");
         }},
        {"Tab has led to the name and back",
         [&](auto& window) {
             press(window, Qt::Key_Tab);
             QTest::keyClicks(window->focusWidget(), "Evening");
             press(window, Qt::Key_Tab);
             EXPECT_EQ(window.name.text(), "Evening");
         }},
    };
    for (const auto& [when, happens] : cases) {
        SCOPED_TRACE(when);
        Edited framework;
        framework.memory().renameVoice(9, 4, "Mara Lead");
        const Window window(framework.memory());
        happens(window);
        // Down moves the choice from place 4 to 5 only if the list has the keys again; in the name
        // field it would leave the choice alone.
        press(window, Qt::Key_Down);
        EXPECT_EQ(window.places.currentItemBankProgram(), (VoiceSlot{9, 5}));
    }
}

TEST(StoreVoiceWindow, ClosesWhenTheDeviceGoesToAnotherMode)
{
    Edited framework;
    const Window window(framework.memory());
    window.name.setFocus();
    QTest::keyClick(&window.name, Qt::Key_Escape); // gives up the name only
    EXPECT_TRUE(window.isOpen());
    framework.chooseModeAtUnit(SimulatedUnit::VoiceMode);
    // The window learns of the new mode through the event loop, so its closing has to be waited
    // for.
    EXPECT_TRUE(waitUntil([&] { return !window.isOpen(); }));
}
