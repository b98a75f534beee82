#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/framework.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/tests/test_panel.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/window/editor_extensions.h"
#include "effect_framework/window/effect_add_on.h"
#include "memapi/notifiers.h"
#include "memapi/param_info.h"
#include "support/fake_memory_interface.h"
#include "support/pointer_events.h"
#include "support/wait_until.h"

using namespace test_panel;

namespace {

class TestEditor : public AnxEditorIEditorExtensions {
public:
    TestEditor(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
        : AnxEditorIEditorExtensions(addOn, place)
    {
        createEffect(tables);
        openPanel(std::make_unique<JOldGuiEditor>(wrapper(), tables));
    }
    using AnxEditor::panel;

    int shown(Parameter parameter) { return static_cast<int>(panel().storage().deviceValue(parameter)); }
};

constexpr EffectPlace places[] = {{EffectBlock::MultiChorus}};
constexpr AddOnTable table = effectTable({1, 2, 3, {}}, "Test", places);

const QString KnobName = "00kMultiChorusParam16/kParameter1";
constexpr QPoint knobTop(20, 12);
constexpr QPoint knobLeft(12, 20);

class EffectWindow : public testing::Test {
protected:
    EffectWindow()
    {
        for (int parameter = 1; parameter <= AnxEditor::slotCount; ++parameter)
            memory.add(QString("00kMultiChorusParam16/kParameter%1").arg(parameter), {0, 127, 30});
        window.reset(dynamic_cast<TestEditor*>(addOn->CreateEditor(1, nullptr)));
        window->Attach(&memory);
        window->show();
    }

    void click(const QPoint& place, Qt::KeyboardModifiers modifiers = {})
    {
        sendMouse(*window, QEvent::MouseButtonPress, place, modifiers);
        sendMouse(*window, QEvent::MouseButtonRelease, place, modifiers);
    }

    FakeMemoryInterface memory;
    ComPtr<IGenericEditorPluginInterface> addOn{new EffectAddOn<TestEditor>(table, places)};
    std::unique_ptr<TestEditor> window;
};

} // namespace

TEST_F(EffectWindow, CarriesValuesBothWays)
{
    memory.setValue(KnobName, 90);
    EXPECT_EQ(window->shown(Knob), 90);
    click(knobTop);
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>{64});
    click(knobTop);
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>{});
}

TEST_F(EffectWindow, MakesOneUndoStepOfOneGesture)
{
    const int before = memory.value(KnobName);
    sendMouse(*window, QEvent::MouseButtonPress, knobTop);
    QTest::keyPress(window.get(), Qt::Key_Shift);
    sendMouse(*window, QEvent::MouseMove, knobLeft);
    sendMouse(*window, QEvent::MouseButtonRelease, knobLeft);
    ASSERT_EQ(memory.undoSteps.size(), 1U);
    QDataStream step(memory.undoSteps[0]);
    EXPECT_EQ(TParamInfoReader(&step).value, before);
    click(knobTop);
    EXPECT_EQ(memory.undoSteps.size(), 2U);
    turnWheel(*window, knobTop, 120);
    turnWheel(*window, knobTop, 120);
    EXPECT_EQ(memory.undoSteps.size(), 3U);
    EXPECT_EQ(memory.value(KnobName), 66);
}

TEST_F(EffectWindow, BeginsAnotherUndoStepAfterAnUndo)
{
    Framework framework;
    constexpr ValueAddress knob{"kMultiChorusParam16/kParameter1"};
    const auto value = [&] { return framework.memory().value(knob); };
    window.reset(dynamic_cast<TestEditor*>(addOn->CreateEditor(1, nullptr)));
    window->Attach(&framework.memory());
    window->show();
    const int before = value();
    for (int turn = 0; turn < 2; ++turn) {
        turnWheel(*window, knobTop, 120);
        EXPECT_NE(value(), before);
        framework.memory().MAPI_performUndoRedo(true);
        EXPECT_EQ(value(), before) << turn;
    }
    window.reset(); // before the framework
}

TEST_F(EffectWindow, CollectsTheMovementsOfFineWheels)
{
    for (int part = 0; part < 4; ++part)
        turnWheel(*window, knobTop, 30);
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>{31});
}

TEST_F(EffectWindow, GoesToTheDefault)
{
    for (const auto modifier : {Qt::NoModifier, Qt::ShiftModifier}) {
        memory.setValue(KnobName, 90);
        click(knobTop, Qt::ControlModifier | modifier);
        EXPECT_EQ(memory.takeWrittenValues(), QList<int>{30});
    }
}

TEST_F(EffectWindow, TakesTheRangeOfAnotherBlockWithTheSameValues)
{
    memory.setValue(KnobName, 50);
    memory.add("00kMultiChorusParam16/kParameterOfAnother", {0, 100, 0});
    memory.setValue("00kMultiChorusParam16/kParameterOfAnother", 50);
    auto* notifier = window->findChildren<CSimpleNotifier*>().front();
    notifier->setNamedAddress("00kMultiChorusParam16/kParameterOfAnother");
    memory.bind(notifier);
    click(knobTop);
    EXPECT_EQ(memory.takeWrittenValues(), QList<int>{}); // it stands there already
}

TEST_F(EffectWindow, TakesNothingFromTheHandToAnotherPart)
{
    const QString nameOfOther = "00kMultiChorusParam16/kParameterOfAnother";
    memory.add(nameOfOther, {0, 127, 0});
    auto* notifier = window->findChildren<CSimpleNotifier*>().front();
    const auto selectOther = [&] {
        notifier->setNamedAddress(nameOfOther);
        memory.bind(notifier);
    };
    sendMouse(*window, QEvent::MouseButtonPress, knobTop);
    selectOther();
    sendMouse(*window, QEvent::MouseMove, knobLeft);
    sendMouse(*window, QEvent::MouseButtonRelease, knobLeft);
    EXPECT_EQ(memory.value(KnobName), 64);
    EXPECT_EQ(memory.value(nameOfOther), 0);

    notifier->setNamedAddress(KnobName);
    memory.bind(notifier);
    memory.undoSteps.clear();
    turnWheel(*window, knobTop, 120);
    selectOther();
    turnWheel(*window, knobTop, 120);
    EXPECT_EQ(memory.undoSteps.size(), 2U) << "one for each part";
}

TEST_F(EffectWindow, LeavesThePointerToAFingerOrAPen)
{
    memory.knobMode = IMemAPI::KnobMode(2);
    for (const QPointingDevice* device : touchScreenAndPen()) {
        QPoint place = window->mapToGlobal(knobTop);
        QCursor::setPos(place);
        sendMouse(*window, QEvent::MouseButtonPress, knobTop, {}, device);
        for (int i = 0; i < 3; ++i) {
            place.rx() += 50;
            QCursor::setPos(place);
            sendMouse(*window, QEvent::MouseMove, window->mapFromGlobal(place), {}, device);
            EXPECT_EQ(QCursor::pos(), place);
        }
        sendMouse(*window, QEvent::MouseButtonRelease, window->mapFromGlobal(place), {}, device);
        EXPECT_EQ(QCursor::pos(), place);
    }
}

// On some systems neither moves the pointer.
TEST_F(EffectWindow, KeepsWhatAFingerOrAPenHoldsWhereverThePointerIs)
{
    QCursor::setPos(window->mapToGlobal(knobLeft));
    for (const QPointingDevice* device : touchScreenAndPen()) {
        sendMouse(*window, QEvent::MouseButtonPress, knobLeft, {}, device);
        sendMouse(*window, QEvent::MouseMove, knobTop, {}, device);
        letPass(100); // the panel looks where the pointer is
        EXPECT_EQ(memory.value(KnobName), 64) << device->name().toStdString();
        sendMouse(*window, QEvent::MouseButtonRelease, knobTop, {}, device);
    }
    sendMouse(*window, QEvent::MouseButtonPress, knobTop);
    EXPECT_TRUE(waitUntil([&] { return memory.value(KnobName) < 64; })) << "a mouse";
    sendMouse(*window, QEvent::MouseButtonRelease, knobLeft);
}

TEST_F(EffectWindow, ShowsThePointerAgainWhenItsControlWasTakenOff)
{
    memory.knobMode = IMemAPI::KnobMode(2); // it is hidden
    sendMouse(*window, QEvent::MouseButtonPress, knobTop);
    ASSERT_EQ(window->cursor().shape(), Qt::BlankCursor);
    const std::unique_ptr<JPane> knob = window->panel().removePane(window->panel().capturedPane());
    sendMouse(*window, QEvent::MouseButtonRelease, knobTop);
    EXPECT_EQ(window->cursor().shape(), Qt::ArrowCursor);
}

TEST(EffectWrapper, TellsThePanelWhatTheEffectSays)
{
    class Panel : public JOldGuiEditor {
    public:
        using JOldGuiEditor::JOldGuiEditor;

        int blockSize = 0;

    protected:
        void blockSizeChanged(int samples) override { blockSize = samples; }
    };
    class Window : public AnxEditor {
    public:
        Window()
        {
            useEffect(std::make_unique<JEffect>(tables)).setBlockSize(128);
            openPanel(std::make_unique<Panel>(wrapper(), tables));
        }
        using AnxEditor::panel;
        using AnxEditor::wrapper;
    } window;

    const auto& panel = dynamic_cast<Panel&>(window.panel());
    EXPECT_EQ(panel.blockSize, 128);
    window.wrapper().effect().setBlockSize(64);
    EXPECT_EQ(panel.blockSize, 64);
    JGuiEditor* found = nullptr;
    EXPECT_TRUE(window.wrapper().effect().queryEditor(5000, &found));
    EXPECT_EQ(found, &panel);
}

TEST_F(EffectWindow, WorksByItselfWhereTheDeviceHasNoSuchBlock)
{
    FakeMemoryInterface empty;
    window.reset(dynamic_cast<TestEditor*>(addOn->CreateEditor(1, nullptr)));
    window->Attach(&empty);
    window->show();
    click(knobLeft);
    window->grab(); // after which the controls show what the effect has
    EXPECT_EQ(window->shown(Knob), 25);
    click(knobLeft, Qt::ControlModifier);
    EXPECT_TRUE(empty.writes.empty());
    EXPECT_TRUE(empty.undoSteps.empty());
    window.reset(); // before the memory
}
