#include <thread>

#include <gtest/gtest.h>

#include <QDialog>
#include <QMenu>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>

#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/wait_until.h"
#include "widgets/keyboard/CDrumKeyboard.h"

namespace {

const QColor Held = Qt::cyan;
const QColor On = Qt::blue;
const QColor Selected = Qt::red;
const QColor SelectedAndOn = Qt::yellow;
const QColor Disabled = Qt::gray;

const QPoint A(3, 40), ASharp(12, 5), B(20, 40), C(30, 40), D(45, 40), E(58, 40); // notes 21 to 28

class Memory : public FakeMemoryInterface {
public:
    HRESULT assignPartElementContext2(QObject* root, int, int element) override
    {
        bind(root, element);
        return S_OK;
    }
};

template <class Keyboard> class KeyboardFixture : public testing::Test {
protected:
    KeyboardFixture()
    {
        keyboard.resize(677, 59);
        keyboard.setNoteNumMin(21);
        keyboard.setNoteNumMax(108);
        keyboard.setOctaveWidth(91);
        keyboard.setWhiteKeySize({13, 55});
        keyboard.setBlackKeySize({10, 32});
        keyboard.setPushKeyColor(Held);
        keyboard.setElementOnKeyColor(On);
        keyboard.setElementSelectKeyColor(Selected);
        keyboard.setElementSelectPlusOnColor(SelectedAndOn);
        keyboard.setDisableKeyColor(Disabled);
        QObject::connect(&keyboard, &CKeyboard::keyOn, [this](int note) { played.append(note); });
        QObject::connect(&keyboard, &CKeyboard::keyOff, [this](int note) { played.append(-note); });
    }

    void bindToDrumVoice()
    {
        memory.add("Drum/kSwitch", {0, 1, 0}, CKeyboard::DrumKeyCount);
        memory.add("State/kSelected", {0, 72, 4});
        keyboard.setNamedAddress("Drum/kSwitch");
        keyboard.setElementNamedAddress("State/kSelected");
        memory.bind(&keyboard);
        keyboard.setPart(0);
        keyboard.setDrumMode(true);
    }

    void mouse(QEvent::Type type, const QPoint& position, Qt::KeyboardModifiers modifiers = {})
    {
        const Qt::MouseButtons buttons = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(type, position, position, type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton, buttons,
                          modifiers);
        QApplication::sendEvent(&keyboard, &event);
    }
    void press(const QPoint& position, Qt::KeyboardModifiers modifiers = {})
    {
        mouse(QEvent::MouseButtonPress, position, modifiers);
    }
    void move(const QPoint& position, Qt::KeyboardModifiers modifiers = {})
    {
        mouse(QEvent::MouseMove, position, modifiers);
    }
    void release(const QPoint& position) { mouse(QEvent::MouseButtonRelease, position); }

    QList<int> notesOn() const
    {
        QList<int> notes;
        for (int note = 0; note < CKeyboard::NoteCount; ++note)
            if (keyboard.getElementOnOffStateValue(note) > 0)
                notes.append(note);
        return notes;
    }

    Memory memory;
    Keyboard keyboard;
    QList<int> played; // negative: released
};

using KeyboardTest = KeyboardFixture<CKeyboard>;
using DrumKeyboardTest = KeyboardFixture<CDrumKeyboard>;

TEST_F(KeyboardTest, FindsTheKeyAtEachPoint)
{
    const struct {
        QPoint position;
        int note;
    } keys[] = {{{0, 0}, 21},     {{7, 31}, 21},   {{9, 31}, 22},  {{9, 32}, 21},  {{13, 54}, 23},
                {{18, 0}, 23},    {{26, 0}, 24},   {{38, 54}, 24}, {{39, 54}, 26}, {{675, 0}, 108},
                {{675, 54}, 108}, {{675, 55}, -1}, {{-1, 10}, -1}, {{676, 10}, -1}};
    for (const auto& key : keys)
        EXPECT_EQ(keyboard.getKeyFromPos(key.position), key.note) << key.position.x() << ", " << key.position.y();
    EXPECT_EQ(keyboard.getKeyFromPosCalcWidthArea({675, 90}), 108);
    EXPECT_EQ(keyboard.getKeyFromPosCalcWidthArea({9, -9}), 22);
}

TEST_F(KeyboardTest, PlaysLouderFurtherDown)
{
    QSignalSpy notes(&keyboard, &CKeyboard::keyOn);
    for (const int y : {0, 15, 31, 54})
        press({3, y});
    EXPECT_EQ(notes, (QList<QVariantList>{{21, 0}, {21, 61}, {21, 127}, {21, 127}}));
}

TEST_F(KeyboardTest, GlidesFromKeyToKey)
{
    press(A);
    move(A + QPoint(1, 1));
    move(ASharp);
    EXPECT_EQ(shownColor(keyboard, ASharp), Held);
    move(ASharp - QPoint(0, 50));
    move(B);
    release(B);
    EXPECT_EQ(played, (QList<int>{21, -21, 22, -22, 23, -23}));
    EXPECT_FALSE(shownColor(keyboard, B).isValid());
}

TEST_F(KeyboardTest, ReleasesItsNoteBeforeAMenuOpens)
{
    press(A);
    QTest::mouseClick(&keyboard, Qt::RightButton, {}, A);
    EXPECT_EQ(played, (QList<int>{21, -21}));
}

TEST_F(KeyboardTest, ShowsNotesFromOtherThreads)
{
    keyboard.receiveNoteOn(0, 21, 100); // before the keyboard is first shown
    EXPECT_EQ(shownColor(keyboard, A), Held);

    std::thread([&] {
        keyboard.receiveNoteOn(0, 24, 100);
        keyboard.receiveNoteOn(0, 127, 100); // is not on the keyboard
        keyboard.receiveNoteOff(0, 21, 0);
    }).join();
    QApplication::processEvents();
    EXPECT_EQ(shownColor(keyboard, C), Held);
    EXPECT_FALSE(shownColor(keyboard, A).isValid());
    keyboard.allNoteOff();
    EXPECT_FALSE(shownColor(keyboard, C).isValid());
    EXPECT_TRUE(played.isEmpty());
}

TEST_F(KeyboardTest, DrumKeysSelectTheirElement)
{
    bindToDrumVoice();
    EXPECT_EQ(shownColor(keyboard, E), Selected);
    EXPECT_EQ(shownColor(keyboard, A), Disabled);
    memory.setValue("Drum/kSwitch", 1, 4);
    EXPECT_EQ(shownColor(keyboard, E), SelectedAndOn);

    press(C);
    EXPECT_EQ(memory.value("State/kSelected"), 0);
    EXPECT_EQ(shownColor(keyboard, E), On);
    release(C);
    press(A); // sounds, but has no element
    release(A);
    EXPECT_EQ(memory.value("State/kSelected"), 0);
    EXPECT_EQ(played, (QList<int>{24, -24, 21, -21}));

    keyboard.receiveNoteOn(0, 26, 100);
    keyboard.receiveNoteOff(0, 26, 0);
    EXPECT_TRUE(waitUntil([&] { return memory.value("State/kSelected") == 2; }));
}

TEST_F(KeyboardTest, KeepsTheElementThatPeopleWorkOn)
{
    bindToDrumVoice();
    keyboard.show();
    const auto select = [&] { // by playing the device
        keyboard.receiveNoteOn(0, 26, 100);
        keyboard.receiveNoteOff(0, 26, 0);
        letPass(150);
        return memory.value("State/kSelected");
    };
    QTest::mousePress(keyboard.windowHandle(), Qt::LeftButton, {}, C);
    EXPECT_EQ(select(), 0);
    QTest::mouseRelease(keyboard.windowHandle(), Qt::LeftButton, {}, C);
    QMenu menu;
    menu.addAction("Initialize key");
    menu.popup({});
    EXPECT_EQ(select(), 0);
    menu.close();
    EXPECT_EQ(select(), 2);
}

TEST_F(KeyboardTest, EndsItsNoteWhenAWindowOrMenuComes)
{
    QDialog dialog;
    QMenu menu;
    menu.addAction("Copy");
    keyboard.show();
    for (QWidget* window : {static_cast<QWidget*>(&dialog), static_cast<QWidget*>(&menu)}) {
        keyboard.activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&keyboard));
        QTest::mousePress(keyboard.windowHandle(), Qt::LeftButton, {}, A);
        window->show();
        EXPECT_TRUE(waitUntil([&] { return played == QList<int>{21, -21}; }));
        window->close();
        QTest::mouseRelease(keyboard.windowHandle(), Qt::LeftButton, {}, A);
        played.clear();
    }
}

TEST_F(KeyboardTest, ShiftDragsSwitchDrumKeys)
{
    bindToDrumVoice();
    press(C, Qt::ShiftModifier);
    move(E, Qt::ShiftModifier); // faster than key by key
    release(E);
    EXPECT_EQ(notesOn(), (QList<int>{24, 26, 28}));
    EXPECT_TRUE(played.isEmpty());

    press(D);
    move(D, Qt::ShiftModifier); // Shift comes later
    move(E, Qt::ShiftModifier);
    release(E);
    EXPECT_EQ(notesOn(), QList<int>{24});
    EXPECT_EQ(played, (QList<int>{26, -26}));

    keyboard.setCompareMode(true);
    press(C, Qt::ShiftModifier);
    release(C);
    EXPECT_EQ(notesOn(), QList<int>{24});
}

TEST_F(DrumKeyboardTest, ChoosesTheKeysPassed)
{
    QSignalSpy changes(&keyboard, &CKeyboard::elementOnOffChanged);
    press(C);
    move(E);
    release(E);
    EXPECT_EQ(notesOn(), (QList<int>{24, 26, 28}));
    EXPECT_EQ(played, (QList<int>{24, -24, 28, -28}));
    EXPECT_EQ(changes.size(), 3);
    EXPECT_EQ(shownColor(keyboard, D), On);

    press(E);
    move(D);
    release(D);
    EXPECT_EQ(notesOn(), QList<int>{24});
    press(A); // has no switch
    release(A);
    EXPECT_EQ(notesOn(), QList<int>{24});

    changes.clear();
    keyboard.allOnOff(true);
    EXPECT_EQ(changes.size(), 72);
    EXPECT_TRUE(std::ranges::all_of(keyboard.getElementOnOffArray(), std::identity()));
}

} // namespace
