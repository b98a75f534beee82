#include <functional>
#include <thread>

#include <gtest/gtest.h>

#include <QApplication>
#include <QDialog>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

#include "memapi/param_info.h"
#include "painted_strip.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/buttons/CSpinButton.h"
#include "widgets/foundation/cache_server.h"

namespace {

const QColor Off = Qt::black;
const QColor On = Qt::red;
const QColor Pressed = Qt::green;
const QColor Disabled = Qt::gray;

const QString Name = "Part/kSwitch";

class ButtonTest : public testing::Test {
protected:
    void add(int maximum, int value) { memory.add(Name, {0, maximum, value}, 4); }

    // Binds everything in the window to the second of four channels.
    void bind()
    {
        memory.bind(&window, 1);
        memory.writes.clear();
    }

    QList<int> written()
    {
        QList<int> values;
        for (const auto& write : memory.writes) {
            EXPECT_EQ(write.address.channel, 1);
            values.append(write.value);
        }
        memory.writes.clear();
        return values;
    }

    void press(QWidget& button, const QPoint& position = {5, 5})
    {
        QTest::mousePress(&button, Qt::LeftButton, {}, position);
    }

    void release(QWidget& button, const QPoint& position = {5, 5})
    {
        QTest::mouseRelease(&button, Qt::LeftButton, {}, position);
    }

    FakeMemoryInterface memory;
    QWidget window;
};

class OnOffButtonTest : public ButtonTest {
protected:
    OnOffButtonTest()
    {
        button.resize(10, 10);
        button.setNamedAddress(Name);
    }

    COnOffButton button{&window};
};

struct SwitchRule {
    const char* name;
    bool inverted;
    int clipValue;
    bool hasOffState;
    int stored;
    bool on;
    QList<int> writtenByClick;
};

class OnOffButtonRules : public OnOffButtonTest, public testing::WithParamInterface<SwitchRule> {};

TEST_P(OnOffButtonRules, ShowsAndWritesTheValueThatMeansOn)
{
    const SwitchRule& rule = GetParam();
    add(5, rule.stored);
    button.setInvertedLogic(rule.inverted);
    button.setBoolClipValue(rule.clipValue);
    button.setHasOffState(rule.hasOffState);
    bind();
    EXPECT_EQ(button.isChecked(), rule.on);

    press(button);
    release(button);
    EXPECT_EQ(written(), rule.writtenByClick);
    EXPECT_EQ(button.isChecked(), rule.on == rule.writtenByClick.isEmpty());
}

INSTANTIATE_TEST_SUITE_P(, OnOffButtonRules,
                         testing::Values(SwitchRule{"TurnsOn", false, 0, false, 0, false, {1}},
                                         SwitchRule{"TurnsOff", false, 0, false, 1, true, {0}},
                                         SwitchRule{"InvertedTurnsOn", true, 0, false, 1, false, {0}},
                                         SwitchRule{"InvertedTurnsOff", true, 0, false, 0, true, {1}},
                                         SwitchRule{"Chooses", false, 3, false, 5, false, {2}},
                                         SwitchRule{"KeepsTheChosen", false, 3, false, 2, true, {}},
                                         SwitchRule{"GivesUpTheChosen", false, 3, true, 2, true, {0}}),
                         [](const auto& info) { return info.param.name; });

TEST_F(OnOffButtonTest, WritesNothingWithoutItsObserver)
{
    add(1, 0);
    button.disconnectAutomaticObserver();
    button.setCombinedImage(paintedStrip({10, 10}, {Off, On}));
    button.setnSubImages(2);
    bind();
    EXPECT_EQ(shownColor(button), Off);
    button.setChecked(true);
    EXPECT_EQ(written(), QList<int>());
    EXPECT_EQ(shownColor(button), On);
    EXPECT_FALSE(button.setClicked(true));
    EXPECT_TRUE(button.setClicked(false));
}

TEST_F(ButtonTest, ADerivedButtonBlinksUntilItIsPressed)
{
    struct BlinkingButton : COnOffButton {
        using COnOffButton::COnOffButton;
        bool blinkingMode() const override { return true; }
    };
    BlinkingButton button(&window);
    button.resize(10, 10);
    button.setCombinedImage(paintedStrip({10, 10}, {Off, On, Pressed}));
    button.setnSubImages(3);
    button.setNamedAddress(Name);
    add(1, 0);
    bind();
    memory.MAPI_blinkingTimer(nullptr, nullptr)->start(5);
    const auto isLit = [&] { return button.staticPixmap().toImage().pixelColor(5, 5) == On; };
    EXPECT_TRUE(waitUntil(isLit)) << "before it is shown";
    for (const QColor& color : {On, Off, On})
        EXPECT_TRUE(waitUntil([&] { return shownColor(button) == color; }));
    button.setClicked(true);
    EXPECT_EQ(shownColor(button), Pressed);
}

TEST(SharedPictures, BelongToButtonsOfOneNameInACacheServer)
{
    struct Container : QWidget, TCacheServer {};
    Container container;
    QWidget inside(&container);
    const auto addButton = [&](const char* name, bool hasPicture = true) {
        auto* button = new COnOffButton(&inside, name);
        if (hasPicture)
            button->setCombinedImage(paintedStrip({10, 10}, {Off, On}));
        button->ensurePolished();
        QEvent polish(QEvent::Polish);
        QApplication::sendEvent(button, &polish);
        return button->combinedImage().cacheKey();
    };
    addButton("mute", false);
    const auto first = addButton("mute");
    EXPECT_EQ(addButton("mute"), first);
    EXPECT_EQ(addButton("mute", false), first);
    EXPECT_NE(addButton("solo"), first);
}

TEST_F(OnOffButtonTest, FollowsItsParameterSilently)
{
    add(1, 0);
    bind();
    memory.setValue(Name, 1, 1);
    EXPECT_TRUE(button.isChecked());
    memory.setValue(Name, 0, 2);
    EXPECT_TRUE(button.isChecked()) << "another channel";
    EXPECT_EQ(written(), QList<int>());
}

TEST_F(OnOffButtonTest, IsOnlyTouchedOnTheGuiThread)
{
    add(1, 0);
    bind();
    {
        const TMemSilentHelper silent(button.silentCounter, ProxyOperation::ValueChanged);
        button.setChecked(true);
    }
    std::thread([&] { button.process(nullptr, ProxyOperation::ValueChanged, 0); }).join();
    EXPECT_TRUE(button.isChecked());
    EXPECT_TRUE(waitUntil([&] { return !button.isChecked(); }));
}

TEST_F(OnOffButtonTest, ResetsAndPastesAreWritten)
{
    add(1, 1);
    bind();
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    button.copyParameters(stream, 0);
    EXPECT_EQ(written(), QList<int>());

    memory.setValue(Name, 0, 1);
    button.reset2AltDefaults(0);
    EXPECT_EQ(written(), QList<int>());
    button.reset2defaults(0);
    EXPECT_EQ(written(), QList<int>{1});

    memory.setValue(Name, 0, 1);
    stream.device()->reset();
    button.pasteParameters(stream, 0);
    EXPECT_EQ(written(), QList<int>{1});
    EXPECT_TRUE(button.isChecked());
}

TEST_F(OnOffButtonTest, ReturnsToTheStoredStateWhenAWriteIsRefused)
{
    add(5, 0);
    button.setBoolClipValue(3);
    button.setInvertedLogic(true);
    bind();
    ASSERT_TRUE(button.isChecked());
    memory.refusesWrites = true;
    press(button);
    release(button);
    EXPECT_TRUE(button.isChecked());
}

TEST_F(OnOffButtonTest, ActsAtThePressWhenSoTriggered)
{
    add(1, 0);
    button.setOnStateTrigger(COnOffButton::buttonPush);
    bind();
    press(button);
    EXPECT_EQ(written(), QList<int>{1});
    release(button);
    EXPECT_EQ(written(), QList<int>());

    press(button);
    EXPECT_EQ(written(), QList<int>());
    release(button);
    EXPECT_EQ(written(), QList<int>{0}) << "turning off waits for the release";
}

TEST_F(OnOffButtonTest, DoesNothingWhenReleasedOutsideOrLocked)
{
    add(1, 0);
    bind();
    press(button);
    QTest::mouseMove(&button, {50, 5});
    release(button, {50, 5});
    button.setDisabledUI(true);
    press(button);
    release(button);
    EXPECT_EQ(written(), QList<int>());
    EXPECT_FALSE(button.isChecked());
}

TEST_F(OnOffButtonTest, SetsTheNotifierThatReplacesItsAddress)
{
    add(1, 0);
    CSimpleNotifier notifier(&window);
    notifier.setNamedAddress(Name);
    button.setNamedAddress("");
    button.setSelectionObject(&notifier);
    bind();
    press(button);
    release(button);
    EXPECT_EQ(written(), QList<int>{1});
    button.setNonBoolValue(0);
    EXPECT_EQ(written(), QList<int>{0});
}

struct OnOffLook {
    const char* name;
    QList<QColor> rows;
    QColor pressed;
    QColor disabled;
};

class OnOffButtonLooks : public OnOffButtonTest, public testing::WithParamInterface<OnOffLook> {};

TEST_P(OnOffButtonLooks, ShowsTheRowOfItsState)
{
    const OnOffLook& look = GetParam();
    button.setCombinedImage(paintedStrip({10, 10}, look.rows));
    button.setnSubImages(static_cast<int>(look.rows.size()));
    EXPECT_EQ(shownColor(button), Off);
    press(button);
    EXPECT_EQ(shownColor(button), look.pressed);
    QTest::mouseMove(&button, {50, 5});
    EXPECT_EQ(shownColor(button), Off);
    QTest::mouseMove(&button, {5, 5});
    release(button);
    EXPECT_EQ(shownColor(button), look.pressed) << "a short click is to be seen";
    EXPECT_TRUE(waitUntil([&] { return shownColor(button) == On; }));

    button.setEnabled(false);
    EXPECT_EQ(shownColor(button), look.disabled);
}

INSTANTIATE_TEST_SUITE_P(, OnOffButtonLooks,
                         testing::Values(OnOffLook{"TwoRows", {Off, On}, On, Off},
                                         OnOffLook{"ThreeRows", {Off, On, Pressed}, Pressed, Off},
                                         OnOffLook{"FourRows", {Off, On, Pressed, Disabled}, Pressed, Disabled}),
                         [](const auto& info) { return info.param.name; });

TEST_F(OnOffButtonTest, IsNoLongerPressedAfterItWasHidden)
{
    button.setCombinedImage(paintedStrip({10, 10}, {Off, On, Pressed}));
    button.setnSubImages(3);
    window.show();
    press(button);
    window.hide();
    window.show();
    EXPECT_EQ(shownColor(button), Off);
}

TEST_F(OnOffButtonTest, ShowsOneOfSeveralColumnsAtItsDrawPoint)
{
    button.setCombinedImage(paintedStrip({5, 5}, {Off, Disabled, On, Pressed}, 2));
    button.setnSubImages(2);
    button.setnImageCategories(2);
    button.setWidgetPicDrawPoint({5, 0});
    EXPECT_EQ(shownColor(button, {0, 0}), QColor());
    EXPECT_EQ(shownColor(button, {5, 0}), Off);
    button.setCurrentImage(1);
    EXPECT_EQ(shownColor(button, {5, 0}), Disabled);
    button.setCurrentImage(2);
    button.setChecked(true);
    EXPECT_EQ(shownColor(button, {5, 0}), Pressed);
}

class RadioButtonTest : public ButtonTest {
protected:
    RadioButtonTest()
    {
        add(5, 0);
        for (int i = 0; i < 3; ++i) {
            buttons[i].setGeometry(10 * i, 0, 10, 10);
            buttons[i].setOnValue(i);
            buttons[i].setNamedAddress(Name);
        }
    }

    QList<bool> checked() const { return {buttons[0].isChecked(), buttons[1].isChecked(), buttons[2].isChecked()}; }

    CRadioButton buttons[3]{CRadioButton(&window), CRadioButton(&window), CRadioButton(&window)};
};

TEST_F(RadioButtonTest, ChoosesItsValueWithOneWrite)
{
    bind();
    EXPECT_EQ(checked(), (QList<bool>{true, false, false}));
    const QSignalSpy chosen(&buttons[2], SIGNAL(valueChanged(int)));
    press(buttons[2]);
    EXPECT_EQ(written(), QList<int>());
    release(buttons[2]);
    EXPECT_EQ(written(), QList<int>{2});
    EXPECT_EQ(checked(), (QList<bool>{false, false, true}));

    press(buttons[2]);
    release(buttons[2]);
    EXPECT_EQ(written(), QList<int>());
    EXPECT_EQ(checked(), (QList<bool>{false, false, true}));
    EXPECT_EQ(chosen.count(), 1);

    buttons[1].setOnTrigger(CRadioButton::buttonPush);
    press(buttons[1]);
    EXPECT_EQ(written(), QList<int>{1});
}

TEST_F(RadioButtonTest, NoneIsCheckedForAValueWithoutButton)
{
    bind();
    memory.setValue(Name, 5, 1);
    EXPECT_EQ(checked(), (QList<bool>{false, false, false}));
    memory.setValue(Name, 1, 1);
    EXPECT_EQ(checked(), (QList<bool>{false, true, false}));
    EXPECT_EQ(written(), QList<int>());

    buttons[1].reset2defaults(0);
    EXPECT_EQ(written(), QList<int>{0});
    EXPECT_EQ(checked(), (QList<bool>{true, false, false}));
}

TEST_F(RadioButtonTest, IsNeitherUncheckedByAClickNorByTheSpaceBar)
{
    QWidget parent;
    CRadioButton alone(&parent);
    alone.resize(10, 10);
    QTest::keyClick(&alone, Qt::Key_Space);
    EXPECT_FALSE(alone.isChecked());
    alone.click();
    alone.click();
    EXPECT_TRUE(alone.isChecked());
}

TEST_F(RadioButtonTest, ReactsAndDrawsWithinItsRectangle)
{
    CRadioButton& button = buttons[1];
    button.resize(20, 10);
    button.setRadioDrawWidgetRect({10, 0, 10, 10});
    button.setAlignment(Qt::AlignRight | Qt::AlignBottom);
    button.setCombinedImage(paintedStrip({4, 4}, {On, Off, Pressed}));
    button.setnSubImages(3);
    EXPECT_EQ(shownColor(button, {15, 9}), QColor());
    EXPECT_EQ(shownColor(button, {16, 5}), QColor());
    EXPECT_EQ(shownColor(button, {16, 6}), Off);

    press(button, {5, 5});
    release(button, {5, 5});
    EXPECT_FALSE(button.isChecked());
    press(button, {15, 5});
    EXPECT_EQ(shownColor(button, {16, 6}), Pressed);
    release(button, {15, 5});
    EXPECT_EQ(shownColor(button, {16, 6}), On);

    button.setCombinedImage(paintedStrip({4, 4}, {Off, On}));
    button.setnSubImages(2);
    EXPECT_EQ(shownColor(button, {16, 6}), On);

    button.setEnabled(false);
    const QColor grey = shownColor(button, {16, 6});
    EXPECT_TRUE(grey.isValid() && grey.saturation() == 0) << "no colour while disabled";
}

TEST_F(RadioButtonTest, ShowsSeparatePicturesInTheirSize)
{
    CRadioButton& button = buttons[1];
    button.setOffState(paintedStrip({12, 8}, {Off}));
    button.setOnState(paintedStrip({12, 8}, {On}));
    button.setTrackingState(paintedStrip({12, 8}, {Pressed}));
    EXPECT_EQ(button.size(), QSize(12, 8));
    EXPECT_EQ(shownColor(button), Off);
    press(button);
    release(button);
    EXPECT_EQ(shownColor(button), Pressed);
    EXPECT_TRUE(waitUntil([&] { return shownColor(button) == On; }));
}

class PluralButtonsTest : public ButtonTest {
protected:
    PluralButtonsTest()
    {
        QStringList names;
        for (int i = 0; i < 6; ++i) {
            names.append("Part/kSwitch" + QString::number(i));
            memory.add(names.last(), {0, 5, 0}, 4);
        }
        row.resize(60, 10);
        row.setVertical(false);
        row.setButtonImage(paintedStrip({6, 6}, {Off, On}));
        row.setButtonCount(6);
        row.setSubImages(2);
        row.setButtonInterval(10);
        row.setNamedAddress(names.join(';'));
    }

    QString states() const
    {
        QString text;
        for (const bool on : row.states())
            text += on ? '1' : '0';
        return text;
    }

    void hover(const QPoint& position)
    {
        QMouseEvent event(QEvent::MouseMove, position, row.mapToGlobal(position), Qt::NoButton, {}, {});
        QApplication::sendEvent(&row, &event);
    }

    CPluralButtons row{&window};
};

TEST_F(PluralButtonsTest, GivesAllButtonsUnderADragTheStateOfTheFirst)
{
    memory.setValue("Part/kSwitch4", 5, 1);
    bind();
    EXPECT_EQ(states(), "000010");
    press(row, {12, 3});
    EXPECT_EQ(written(), QList<int>{1});
    QTest::mouseMove(&row, {32, 3});
    EXPECT_EQ(written(), (QList<int>{1, 1})) << "the button that was skipped, too";
    QTest::mouseMove(&row, {200, 3});
    release(row, {200, 3});
    EXPECT_EQ(written(), QList<int>{1}) << "the fifth was on already and keeps its value";
    EXPECT_EQ(states(), "011111");
    EXPECT_EQ(memory.value("Part/kSwitch4", 1), 5);

    hover({2, 3});
    EXPECT_EQ(states(), "011111") << "the drag is over";
    EXPECT_EQ(shownColor(row, {2, 2}), Off);
    EXPECT_EQ(shownColor(row, {12, 2}), On);
    EXPECT_EQ(shownColor(row, {18, 2}), QColor());
}

TEST_F(PluralButtonsTest, EndsADragWhoseReleaseItMissed)
{
    bind();
    press(row, {12, 3});
    hover({32, 3});
    EXPECT_EQ(states(), "010000");
    release(row, {32, 3});
}

TEST_F(PluralButtonsTest, FollowsItsParametersAndNamesTheHoveredOne)
{
    bind();
    const QSignalSpy changes(&row, SIGNAL(onOffChanged()));
    memory.setValue("Part/kSwitch3", 1, 1);
    EXPECT_EQ(states(), "000100");
    EXPECT_EQ(changes.count(), 1);

    EXPECT_TRUE(row.getAddressList().isEmpty());
    hover({32, 3});
    ASSERT_EQ(row.getAddressList().size(), 1);
    EXPECT_EQ(row.getAddressList().first()->parameter, 3);
    hover({38, 3});
    EXPECT_TRUE(row.getAddressList().isEmpty());

    memory.refusesWrites = true;
    row.setAllButtonOn(true);
    EXPECT_EQ(states(), "000100");
}

TEST_F(PluralButtonsTest, CopiesEachValueAndForgetsReplacedAddresses)
{
    bind();
    QByteArray records;
    QDataStream stream(&records, QIODevice::ReadWrite);
    row.copyParameters(stream, 0);
    stream.device()->reset();
    int count = 0;
    for (; !stream.atEnd(); ++count)
        EXPECT_EQ(TParamInfoReader(&stream).parameter, count);
    EXPECT_EQ(count, 6);

    row.setNamedAddress("Part/kSwitch1;Part/kSwitch0");
    bind();
    memory.setValue("Part/kSwitch0", 1, 1);
    EXPECT_EQ(states(), "010000");
}

class SpinButtonTest : public ButtonTest {
protected:
    SpinButtonTest()
    {
        spin.resize(10, 20);
        spin.setPageStep(10);
        spin.setNamedAddress(Name);
    }

    void click(const QPoint& position) { QTest::mouseClick(&spin, Qt::LeftButton, {}, position); }

    void turnWheel(int angle) { ::turnWheel(spin, {5, 5}, angle); }

    const QPoint upper{5, 5};
    const QPoint lower{5, 15};
    CSpinButton spin{&window};
};

TEST_F(SpinButtonTest, StepsWithinTheRangeOfItsParameter)
{
    add(12, 11);
    bind();
    click(upper);
    click(upper);
    EXPECT_EQ(written(), QList<int>{12});
    click(lower);
    turnWheel(-120);
    QTest::keyClick(&spin, Qt::Key_Left);
    EXPECT_EQ(written(), (QList<int>{11, 10, 9}));
    QTest::keyClick(&spin, Qt::Key_PageDown);
    QTest::keyClick(&spin, Qt::Key_PageUp);
    EXPECT_EQ(written(), (QList<int>{0, 10}));
}

TEST_F(SpinButtonTest, LoopsFromOneEndToTheOther)
{
    add(12, 12);
    spin.setLoop(true);
    bind();
    click(upper);
    click(lower);
    EXPECT_EQ(written(), (QList<int>{0, 12}));
    QTest::keyClick(&spin, Qt::Key_PageUp);
    EXPECT_EQ(written(), QList<int>{9});
}

TEST_F(SpinButtonTest, TurnsAroundWhenThePreferencesSaySo)
{
    add(12, 6);
    memory.wheelMode = 2;
    spin.setCombinedImage(paintedStrip({10, 20}, {Off, On, Pressed}));
    bind();
    press(spin, upper);
    EXPECT_EQ(shownColor(spin), On) << "the arrow under the pointer";
    release(spin, upper);
    turnWheel(120);
    EXPECT_EQ(written(), (QList<int>{5, 4}));
    spin.setActionAccordingToMemAPI(false);
    click(upper);
    EXPECT_EQ(written(), QList<int>{5});
}

TEST_F(SpinButtonTest, RepeatsWhileHeldInTheDirectionOfThePointer)
{
    add(100, 50);
    spin.setCombinedImage(paintedStrip({10, 20}, {Off, On, Pressed}));
    bind();
    press(spin, upper);
    EXPECT_EQ(shownColor(spin), On);
    EXPECT_TRUE(waitUntil([&] { return spin.value() == 53; }));
    QTest::mouseMove(&spin, lower);
    EXPECT_TRUE(waitUntil([&] { return spin.value() == 51; }));
    EXPECT_EQ(shownColor(spin), Pressed);
    release(spin, lower);
    const int value = spin.value();
    EXPECT_TRUE(waitUntil([&] { return shownColor(spin) == Off; }));
    letPass(150);
    EXPECT_EQ(spin.value(), value);
}

TEST_F(SpinButtonTest, StopsRepeatingWhenItIsHidden)
{
    add(100, 50);
    bind();
    window.show();
    press(spin, upper);
    window.hide();
    letPass(350);
    EXPECT_EQ(spin.value(), 51);
}

TEST_F(SpinButtonTest, LetsGoWhenAnotherPartOrWindowComes)
{
    add(100, 50);
    QDialog dialog(&window);
    dialog.setModal(true);
    QWidget other;
    const std::function<void()> arrivals[] = {[&] { memory.bind(&window, 2); }, [&] { dialog.show(); },
                                              [&] { other.show(); }};
    for (const auto& arrive : arrivals) {
        bind();
        window.show();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
        press(spin, upper);
        arrive();
        const int value = spin.value();
        letPass(350);
        EXPECT_EQ(spin.value(), value) << &arrive - arrivals;
        release(spin, upper);
        dialog.hide();
        window.activateWindow();
    }
}

TEST_F(SpinButtonTest, TellsTheTextOfEachValueItIsGiven)
{
    add(12, 6);
    bind();
    const QSignalSpy texts(&spin, SIGNAL(valueChanged(QString)));
    memory.setValue(Name, 6, 1);
    memory.setValue(Name, 7, 1);
    ASSERT_EQ(texts.count(), 2);
    EXPECT_EQ(texts[1][0].toString(), "7");
    EXPECT_EQ(written(), QList<int>());
}

} // namespace
