#include <gtest/gtest.h>

#include <QApplication>
#include <QLineEdit>
#include <QMessageBox>
#include <QTest>

#include "com/com_object.h"
#include "com/system_objects.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/mode_sync.h"
#include "memapi/notifiers.h"
#include "support/witness.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CTextSlider.h"

extern "C" IGenericEditorPluginInterface* zeb_factory();

namespace {

using Window = MainEditorIEditorExtensions;

class MainWindow : public testing::Test {
protected:
    MainWindow()
    {
        window.Attach(&memory);
        window.show();
    }

    LibrarySuperClass* library(LibraryKind kind) { return window.library(kind); }
    TreeAndInfo& navigation() { return *window.findChild<TreeAndInfo*>(); }
    // From left to right: the mixer's right edge, and where the navigation pane and the library begin; -1 for what is
    // not there.
    std::array<int, 3> layout()
    {
        std::array<int, 3> places{-1, -1, -1};
        for (const Mixer* mixer : window.findChildren<Mixer*>())
            if (mixer->isVisible())
                places[0] = places[0] < 0 ? mixer->geometry().right() + 1 : -2; // never two
        if (navigation().isVisible())
            places[1] = navigation().parentWidget()->x();
        for (const LibrarySuperClass* open : window.findChildren<LibrarySuperClass*>())
            if (open->isVisible())
                places[2] = open->x();
        return places;
    }
    bool becomes(const std::array<int, 3>& places)
    {
        return waitUntil([&] { return layout() == places; });
    }
    template <class Control> Control* lastShown(const char* name)
    {
        Control* last = nullptr;
        for (auto* control : window.findChildren<Control*>(name))
            last = control->isVisible() ? control : last;
        return last;
    }
    void type(CTextSlider& value, const QString& text, const std::function<void(QWidget&)>& leave)
    {
        ASSERT_TRUE(value.isVisible());
        QTest::mouseDClick(&value, Qt::LeftButton);
        QTest::mouseRelease(&value, Qt::LeftButton);
        auto* field = value.findChild<QLineEdit*>();
        ASSERT_TRUE(field && field->hasFocus());
        QTest::keyClicks(field, text);
        leave(*field);
    }
    int value(ValueAddress address, int channel = 0) { return memory.value(address, channel); }
    std::array<int, 4> selection()
    {
        return {window.selection().kind(), window.selection().mixerArea(), window.selection().currentPart(),
                value("kEditorState/kSelectAudioInputPart")};
    }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    Window window{nullptr, nullptr};
};

constexpr std::array mixerView{805, 811, -1};
constexpr std::array editView{290, 296, -1};
constexpr std::array mixerAndLibrary{493, -1, 499};
constexpr std::array editAndLibrary{290, 296, 499};

} // namespace

TEST_F(MainWindow, SlidesBetweenMixerPageAndLibrary)
{
    EXPECT_EQ(layout(), mixerView);
    QEnterEvent enter({}, {}, {});
    QCoreApplication::sendEvent(&navigation().editSwitch(), &enter);
    EXPECT_TRUE(navigation().information().text().startsWith("Edit Mode Switch\n  Mix Edit Mode\n  Ctrl+Left"));
    window.editMode();
    window.mixerMode(); // while it moves
    EXPECT_TRUE(becomes(editView));
    EXPECT_TRUE(navigation().editSwitch().isChecked());
    navigation().editSwitch().click();
    EXPECT_TRUE(becomes(mixerView));

    window.selectMultiPart(6);
    window.voiceLibrary();
    EXPECT_EQ(library(LibraryKind::Voice)->pos(), QPoint(window.width(), 3)) << "it comes from the right";
    EXPECT_TRUE(becomes(mixerAndLibrary));
    window.selectMultiPart(7);
    qobject_cast<LibraryVoice*>(library(LibraryKind::Voice))->voiceChange(0, 5);
    EXPECT_EQ(value("kMultiPartVoice/kProgramNumber", 7), 5) << "the library goes on with the new part";
    library(LibraryKind::Voice)->setGroupMode(2);
    window.editMode();
    EXPECT_TRUE(becomes(editAndLibrary));
    window.cancel();
    EXPECT_TRUE(becomes(editView));

    window.voiceLibrary();
    EXPECT_EQ(library(LibraryKind::Voice)->groupMode(), 2) << "as it was left";
    window.screenSlide(false, Window::AreaLibrary); // before it has come
    EXPECT_TRUE(waitUntil([this] { return !window.library(LibraryKind::Voice); }));
    EXPECT_EQ(layout(), editView);

    window.waveLibrary(3);
    EXPECT_TRUE(becomes(editAndLibrary));
    navigation().editSwitch().click();
    EXPECT_TRUE(navigation().editSwitch().isChecked()) << "its page stays";
    EXPECT_EQ(layout(), editAndLibrary);
    window.selectMultiPart(2);
    EXPECT_TRUE(becomes(editView)) << "the waveform was for another part";

    window.voiceLibrary();
    window.screenShift(false); // in the midst of it
    EXPECT_EQ(layout(), mixerAndLibrary);
    window.hide();
    window.show();
    EXPECT_EQ(layout(), mixerView);
}

TEST_F(MainWindow, OpensNoLibraryWithoutPartOrRoom)
{
    window.selectMultiCommon();
    window.voiceLibrary(); // of no part
    EXPECT_FALSE(window.library(LibraryKind::Voice));

    const SystemObjects before = systemObjects();
    systemObjects().userObjects = systemObjects().userQuota;
    QTimer::singleShot(0, [] {
        auto* warning = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
        ASSERT_TRUE(warning);
        warning->accept();
    });
    window.multiLibrary();
    systemObjects() = before;
    EXPECT_FALSE(window.library(LibraryKind::Multi));
    EXPECT_EQ(layout(), mixerView);
}

TEST_F(MainWindow, StepsThroughAllThatCanBeSelected)
{
    using enum Selection::Kind;
    const auto partUp = &Window::partUp;
    const auto partDown = &Window::partDown;
    const auto toInputs = +[](Window& shown) { shown.selectADnBUSTab(); };
    const auto toParts = +[](Window& shown) { shown.selectPartTab(); };
    const struct {
        std::function<void(Window&)> step;
        std::array<int, 4> selection;
    } steps[] = {
        {partDown, {Part, 1, 1, 0}},        {partUp, {Part, 1, 0, 0}},
        {partUp, {MultiCommon, 1, 0, 0}},   {partDown, {Part, 1, 0, 0}},
        {toInputs, {AudioInput, 2, 0, 0}},  {partDown, {AudioInput, 2, 0, 1}},
        {partDown, {AudioInput, 2, 0, 1}},  {partUp, {AudioInput, 2, 0, 0}},
        {partUp, {MultiCommon, 2, 0, 0}},   {toParts, {Part, 1, 0, 0}},
        {toInputs, {MultiCommon, 2, 0, 0}}, // each has its own
        {toParts, {Part, 1, 0, 0}},         {[](Window& shown) { shown.selectMultiPart(15); }, {Part, 1, 15, 0}},
        {partDown, {Part, 1, 15, 0}},
    };
    for (std::size_t i = 0; i < std::size(steps); ++i) {
        steps[i].step(window);
        EXPECT_EQ(selection(), steps[i].selection) << "step " << i;
        EXPECT_EQ(value("kEditorState/kSelectTab"), steps[i].selection[1] - 1) << "step " << i;
    }
    EXPECT_EQ(value("kPartSoloParam8/kCurrentSelectPart"), 15);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 4); // at the device
    EXPECT_TRUE(waitUntil([this] { return window.selection().currentPart() == 4; }));
    EXPECT_EQ(value("kEditorState/kSelectPart"), 4);
}

TEST_F(MainWindow, FollowsThePartAndTheSoloChosenAtTheDevice)
{
    using namespace DeviceAddress;
    ASSERT_TRUE(framework.goOnline());
    framework.forgetSent();
    const auto buttons = window.findChildren<COnOffButton*>("buttonSolo").first(16); // of one mixer
    const auto soloAt = [&](int part) {
        return std::ranges::count_if(buttons, &COnOffButton::isChecked) == (part >= 0)
               && (part < 0 || buttons[part]->isChecked());
    };
    const struct {
        ZebEditorMidi::Address address;
        MessageBytes data;
        int part;
        int solo;
    } steps[] = {
        {kSelectPart, {9}, 9, -1}, {kSolo, {1, 4}, 4, 4},  {kSolo, {1, 6}, 6, 6},
        {kSelectPart, {2}, 2, 2},  {kMute, {1, 3}, 2, -1},
    };
    for (const auto& step : steps) {
        framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(step.address, 0, step.data); });
        EXPECT_TRUE(waitUntil([&] { return window.selection().currentPart() == step.part && soloAt(step.solo); }))
            << "step " << &step - steps;
        EXPECT_EQ(value("kEditorState/kSelectPart"), step.part);
    }
    const auto isChange = [](const MessageBytes& message) { return message[2] >> 4 == 1 || message[2] >> 4 == 4; };
    EXPECT_TRUE(std::ranges::none_of(framework.sent(), isChange)) << "the device knows it already";
}

TEST_F(MainWindow, FollowsThePartThatWasChosenAtTheDeviceMeanwhile)
{
    constexpr auto timeToFollow = 100;
    ASSERT_TRUE(framework.goOnline());
    memory.setValue("kVoiceCommonParam8/kVolume", 33, 2); // something to compare
    const struct {
        void (Window::*open)();
        void (Window::*close)();
        unsigned char chosen;
    } cases[] = {{&Window::voiceLibrary, &Window::cancel, 9}, {&Window::doVoiceCompare, &Window::doVoiceCompare, 11}};
    for (const auto& [open, close, chosen] : cases) {
        window.selectMultiPart(2);
        std::invoke(open, window);
        framework.atUnit(
            [&](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kSelectPart, 0, MessageBytes{chosen}); });
        ASSERT_TRUE(waitUntil([&] { return value("kPartSoloParam8/kCurrentSelectPart") == chosen; }));
        letPass(timeToFollow);
        EXPECT_EQ(window.selection().currentPart(), 2);
        std::invoke(close, window);
        EXPECT_TRUE(waitUntil([&] { return window.selection().currentPart() == chosen; })) << int{chosen};
        EXPECT_EQ(value("kEditorState/kSelectPart"), chosen);
    }
}

TEST_F(MainWindow, FollowsTheMode)
{
    window.selectMultiPart(5);
    memory.setValue("kEditorState/kMode", VoiceMode);
    EXPECT_TRUE(waitUntil([this] { return window.selection().voiceMode(); }));
    EXPECT_EQ(window.selection().partInMode(), 0);
    EXPECT_EQ(value("kEditorState/kSelectPart"), 0);
    EXPECT_EQ(layout(), mixerView);
    window.partDown();
    EXPECT_EQ(window.selection().kind(), Selection::Part);
    window.partUp();
    EXPECT_EQ(window.selection().kind(), Selection::MultiCommon);

    memory.setValue("kEditorState/kMode", MultiMode);
    EXPECT_TRUE(waitUntil([this] { return !window.selection().voiceMode(); }));
    window.updateSelectPart(); // the model's part is reported a little later
    EXPECT_EQ(window.selection().currentPart(), 5);
    EXPECT_EQ(value("kEditorState/kSelectPart"), 5);
    EXPECT_TRUE(waitUntil([this] { return window.updatesEnabled(); }));
}

// On a busy machine the window hears of the part after the model has changed its mode, and of the mode later.
TEST_F(MainWindow, KeepsThePartWhileTheModeChanges)
{
    window.selectMultiPart(5);
    for (const int mode : {VoiceMode, MultiMode}) {
        memory.setValue("kEditorState/kMode", mode);
        memory.applicationObject()->changingMode(mode);
        window.updateSelectPart();
        EXPECT_TRUE(waitUntil([&] { return window.selection().voiceMode() == (mode == VoiceMode); }));
    }
    EXPECT_EQ(window.selection().currentPart(), 5);
}

TEST_F(MainWindow, IsPaintedAgainWhenTheLastOfNestedChangesEnds)
{
    ZebQObject& framework = *memory.applicationObject();
    framework.emitModeChanging(true);
    framework.emitModeChanging(true);
    framework.emitModeChanging(false);
    letPass(150);
    EXPECT_FALSE(window.updatesEnabled());
    framework.emitModeChanging(false);
    EXPECT_TRUE(waitUntil([this] { return window.updatesEnabled(); }));
}

TEST_F(MainWindow, TakesOverWhatIsBeingTypedBeforeItShowsSomethingElse)
{
    constexpr ValueAddress volume = "kVoiceCommonParam8/kVolume";
    constexpr ValueAddress inputVolume = "kMultiAudioInputPartParam8/kVolume";
    const auto press = [](Qt::Key key) {
        return [key](QWidget& field) { QTest::keyClick(&field, key, Qt::ControlModifier); };
    };
    const auto click = [this](const char* button) {
        return [this, button](QWidget&) { QTest::mouseClick(lastShown<COnOffButton>(button), Qt::LeftButton); };
    };
    const struct {
        const char* way;
        std::function<void(QWidget&)> leave;
    } cases[] = {{"to the part above", press(Qt::Key_Up)},
                 {"to the part below", press(Qt::Key_Down)},
                 {"to the voice library", press(Qt::Key_L)},
                 {"to the mixer", click("slideScreenButton")},
                 {"to the audio inputs", click("selectADnBUS")}};
    for (const auto& [way, leave] : cases) {
        SCOPED_TRACE(way);
        window.selectMultiPart(3);
        window.screenShift(true);
        memory.setValue(volume, 100, 3);
        QCoreApplication::processEvents();
        Witness witness(memory);
        type(*window.findChild<CEditor*>()->findChild<CTextSlider*>("textVolume"), "77", leave);
        EXPECT_EQ(value(volume, 3), 77);
        EXPECT_EQ(witness.changesBut({"voices/3", "edited/voices/3", "undo"}), "");
        window.cancelLibrary();
    }
    window.screenShift(false);
    type(*lastShown<CTextSlider>("textLevel"), "55", click("selectPart"));
    EXPECT_EQ(value(inputVolume, 1), 55) << "and back to the parts";
}

TEST_F(MainWindow, AnEscapeWhileTypingLeavesTheLibraryOpen)
{
    window.selectMultiPart(3);
    window.voiceLibrary();
    ASSERT_TRUE(becomes(mixerAndLibrary));
    Witness witness(memory);
    type(*window.findChild<Keyboard*>()->findChild<CTextSlider*>("textCutoff"), "77",
         [](QWidget& field) { QTest::keyClick(&field, Qt::Key_Escape); });
    EXPECT_EQ(layout(), mixerAndLibrary);
    EXPECT_EQ(witness.changes(), "");
    QTest::keyClick(&window, Qt::Key_Escape);
    EXPECT_TRUE(becomes(mixerView));
}

TEST_F(MainWindow, SwitchesElementsByKey)
{
    const auto press = [this](const char* keys) {
        for (QAction* action : window.actions())
            if (action->shortcut() == QKeySequence(keys))
                action->trigger();
    };
    constexpr ValueAddress secondElement = ValueAddress("kVoiceElementParam8/kElementAssign").ofElement(1);
    window.selectMultiPart(3);
    const int before = value(secondElement, 3);
    press("Ctrl+2");
    EXPECT_NE(value(secondElement, 3), before);
    press("Ctrl+2");
    EXPECT_EQ(value(secondElement, 3), before);
    window.doUndo();
    EXPECT_NE(value(secondElement, 3), before);
    window.doUndo();
    EXPECT_EQ(value(secondElement, 3), before);
    window.selectMultiCommon();
    press("Ctrl+2");
    EXPECT_EQ(value(secondElement, 3), before);
}

TEST_F(MainWindow, KeepsItsStateInTheProject)
{
    window.selectADnBUSTab();
    window.selectADnBUS(1);
    window.selectPartTab();
    window.selectMultiPart(9);
    window.selectMultiCommon();
    window.screenShift(true);
    window.findChild<Keyboard*>()->setMidiMonitorOn(true);
    QVariant saved;
    window.SavePrivateData(saved);
    const QByteArray record = saved.toByteArray();
    ASSERT_EQ(record.size(), 92);

    Window other(nullptr, nullptr);
    other.Attach(&memory);
    other.selectMultiPart(0);
    const auto hasChanged = [&other] { return other.isEditView() || other.selection().currentPart() != 0; };
    const struct {
        int offset;
        char value;
    } damages[] = {{4, 0}, {4, 3}, {8, 2}, {12, 1}, {16, 16}, {19, -1}, {20, 2}, {24, 3}};
    for (const auto& [offset, value] : damages) {
        QByteArray damaged = record;
        damaged[offset] = value;
        EXPECT_EQ(other.LoadPrivateData(damaged), S_OK);
        EXPECT_FALSE(hasChanged()) << "offset " << offset;
    }
    for (const QByteArray& wrongSize : {record.left(91), record + '\0', QByteArray()})
        EXPECT_EQ(other.LoadPrivateData(wrongSize), S_OK);
    EXPECT_FALSE(hasChanged());

    other.LoadPrivateData(saved);
    QVariant again;
    other.SavePrivateData(again);
    EXPECT_EQ(again.toByteArray().toHex(), record.toHex());
    EXPECT_EQ(other.selection().kind(), Selection::MultiCommon);
    EXPECT_TRUE(other.isEditView());
}

TEST_F(MainWindow, AttachesOnce)
{
    const auto count = [this] { return window.findChildren<CSimpleNotifier*>().size(); };
    const auto before = count();
    EXPECT_EQ(window.Attach(&memory), S_OK);
    EXPECT_EQ(count(), before);
}

TEST_F(MainWindow, BringsTheDeviceIntoStepAfterTheStartUnlessSomebodyWasQuicker)
{
    const auto becomes = [&](int state) { return waitUntil([&] { return value("kEditorState/kOnline") == state; }); };
    auto& button = *window.findChild<ModeSync*>()->findChild<COnOffButton*>("btnOnline");
    QTimer& pause = *window.findChild<QTimer*>("syncDialogTimer");
    memory.setPreventOpenSyncDialog(true);
    framework.preferences.setValue(Preference::syncWhenFound, 1);
    memory.setValue("kMultiPartParam8/kVolume", 33); // Otherwise, a new session would ask first.
    memory.setValue("kEditorState/kOnline", DeviceAnswers);
    EXPECT_TRUE(pause.isActive());
    pause.start(0);
    EXPECT_TRUE(becomes(Online));

    button.click();
    EXPECT_TRUE(becomes(DeviceAnswers));
    pause.start(0);
    button.click();
    EXPECT_FALSE(pause.isActive());
    EXPECT_TRUE(becomes(Online));
}

TEST(MainEditorAddOn, OffersItsWindowAndCommands)
{
    const ComPtr<IGenericEditorPluginInterface> addOn(zeb_factory());
    HRESULT result = S_OK;
    const int count = addOn->GetDescriptorCount(nullptr);
    for (const int outside : {0, count + 1}) {
        EXPECT_FALSE(addOn->GetDescriptor(outside, &result));
        EXPECT_EQ(result, E_FAIL);
    }
    for (int item = 1; item <= count; ++item) {
        TEditorDescriptor* descriptor = addOn->GetMenuDescriptor(item, &result);
        ASSERT_TRUE(descriptor);
        EXPECT_EQ(bool(descriptor->menuPath), item > 1) << item;
        EXPECT_EQ(addOn->FreeDescriptor(descriptor), S_OK);
        EXPECT_FALSE(addOn->CreateEditor(item, &result)) << "before it has a memory";
        EXPECT_EQ(result, E_FAIL);
    }
}
