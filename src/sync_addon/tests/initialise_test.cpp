#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "support/open_window.h"
#include "sync_addon/InitMixing.h"
#include "sync_addon/InitPart.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/keyboard/CDrumKeyboard.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress pan{"kVoiceElementParam8/kPan"};

// The window is named by what it does.
struct Initialise : testing::Test {
    EditorMemory& memory() { return framework.memory(); }
    OpenWindow<InitMixing> openMixing() { return OpenWindow<InitMixing>(memory(), mixing); }
    OpenWindow<InitPart> openPart() { return OpenWindow<InitPart>(memory(), part); }

    ConnectedFramework framework;
    const KeptSelection<MixingSelection> mixing = nothingKept<MixingSelection>();
    const KeptSelection<PartSelection> part = nothingKept<PartSelection>();
};

} // namespace

TEST_F(Initialise, GivesTheChosenPartsOfTheMixingTheirFirstValues)
{
    memory().setValue("kEditorState/kSelectPartBar", 1);
    memory().setValue("kEditorState/kSelectPart", 4);
    for (const int part : {3, 4})
        memory().setValue(volume, 1, part);
    const OpenWindow<InitMixing> window = openMixing();
    EXPECT_FALSE(window.button("btnMaster").isChecked());
    window.control<CVPopup>("outputTemplate").setValue(1);
    window.button("btnStart").click();
    EXPECT_FALSE(window.isOpen());
    EXPECT_EQ(memory().value(volume, 3), 1);
    EXPECT_NE(memory().value(volume, 4), 1);
    EXPECT_EQ(memory().value("kMultiPartParam8/kOutputSelect", 4), 5);
}

TEST_F(Initialise, KeepsWhatPeopleChoseButFollowsTheMixer)
{
    memory().setValue("kEditorState/kSelectPartBar", 0);
    const auto parts = [](const OpenWindow<InitMixing>& window) {
        return window.control<CPluralButtons>("btnsPart").states().count(true);
    };
    {
        const OpenWindow<InitMixing> window = openMixing();
        EXPECT_EQ(parts(window), 16);
        window.button("btnClear").click();
        EXPECT_FALSE(window.button("btnStart").isVisible());
        window.control<CPluralButtons>("btnsPart").setOn(true, 2);
        window.control<CPluralButtons>("btnsPart").setOn(true, 7);
        window->close();
    }
    memory().setValue("kEditorState/kSelectPartBar", 1);
    {
        const OpenWindow<InitMixing> window = openMixing();
        EXPECT_EQ(parts(window), 1);
        window->close();
    }
    memory().setValue("kEditorState/kSelectTab", 1);
    const OpenWindow<InitMixing> window = openMixing();
    EXPECT_EQ(parts(window), 2);
    EXPECT_TRUE(window.button("btnNBUS").isChecked());
}

TEST_F(Initialise, TakesTheMixersSelectionForNobodysChoice)
{
    for (const int initialTemplate : {0, 2}) { // 2 hides the parts
        const KeptSelection<MixingSelection> kept = nothingKept<MixingSelection>();
        memory().setValue("kEditorState/kSelectPartBar", 1);
        {
            const OpenWindow<InitMixing> window(memory(), kept);
            EXPECT_FALSE(window.button("btnMaster").isChecked());
            window.control<CVPopup>("lstTemplate").setValue(initialTemplate);
            window->close();
        }
        memory().setValue("kEditorState/kSelectPartBar", 0);
        const OpenWindow<InitMixing> window(memory(), kept);
        EXPECT_TRUE(window.button("btnMaster").isChecked()) << initialTemplate;
        EXPECT_EQ(window.control<CPluralButtons>("btnsPart").states().count(true), 16) << initialTemplate;
        EXPECT_EQ(window.control<CVPopup>("lstTemplate").value(), initialTemplate);
    }
}

// A template replaces the whole multi. But if a part is selected, the user wants to initialise only this part.
TEST_F(Initialise, BeginsWithTheLastTemplateOnlyWhereNoPartIsSelected)
{
    const struct {
        bool isPartSelected;
        int shown;
        int chosen;
    } windows[] = {{false, 0, 2}, {true, 0, 0},  {true, 0, 0}, {false, 2, 2},
                   {true, 0, 3},  {false, 3, 0}, {false, 0, 0}};
    for (const auto& [isPartSelected, shown, chosen] : windows) {
        memory().setValue("kEditorState/kSelectPartBar", isPartSelected);
        const OpenWindow<InitMixing> window = openMixing();
        auto& list = window.control<CVPopup>("lstTemplate");
        EXPECT_EQ(list.value(), shown);
        list.setValue(chosen);
        window->close();
    }
}

// They still write a name, and open the window without knowing it.
TEST_F(Initialise, LeavesAloneWhoeverGoesOnTyping)
{
    const struct {
        Qt::Key key;
        const char* text;
        bool closes;
    } keys[] = {{Qt::Key_S, "S", true},     {Qt::Key_7, "7", true},    {Qt::Key_Delete, "\x7F", true},
                {Qt::Key_Tab, "\t", false}, {Qt::Key_Down, "", false}, {Qt::Key_Space, " ", false}};
    for (const auto& [key, text, closes] : keys) {
        const OpenWindow<InitMixing> mixing = openMixing();
        const OpenWindow<InitPart> part = openPart();
        for (QWidget* window : std::initializer_list<QWidget*>{mixing.get(), part.get()})
            QTest::sendKeyEvent(QTest::Click, window, key, text, {});
        EXPECT_EQ(mixing.isOpen(), !closes) << text;
        EXPECT_EQ(part.isOpen(), !closes) << text;
    }
}

TEST_F(Initialise, GivesTheChosenElementsTheirFirstValues)
{
    memory().setValue("kEditorState/kSelectPart", 4);
    for (const int element : {2, 5})
        memory().setValue(pan.ofElement(element), 3, 4);
    const OpenWindow<InitPart> window = openPart();
    EXPECT_FALSE(window.control<QWidget>("drumkeySelectKeyboard").isVisible());
    window.button("btnClear").click();
    EXPECT_FALSE(window.button("btnStart").isVisible());
    QTest::keyClick(window.get(), Qt::Key_Return);
    ASSERT_TRUE(window.isOpen());
    window.control<CPluralButtons>("btnsElement").setOn(true, 5);
    EXPECT_TRUE(window.button("btnWave").isVisible());
    QTest::keyClick(window.get(), Qt::Key_Return);
    EXPECT_FALSE(window.isOpen());
    EXPECT_EQ(memory().value(pan.ofElement(2), 4), 3);
    EXPECT_NE(memory().value(pan.ofElement(5), 4), 3);
}

// The sound of the other mode is not the one that the user wants to initialise.
TEST_F(Initialise, EndsWhenTheDeviceGoesToAnotherMode)
{
    ASSERT_TRUE(framework.goOnline());
    const OpenWindow<InitMixing> mixing = openMixing();
    const OpenWindow<InitPart> part = openPart();
    letPass(50);
    EXPECT_TRUE(mixing.isOpen() && part.isOpen());
    framework.atUnit([](SimulatedUnit& unit) { unit.chooseMode(SimulatedUnit::VoiceMode); });
    EXPECT_TRUE(waitUntil([&] { return !mixing.isOpen() && !part.isOpen(); }));
}

// The editor isn't online, so it keeps the sound that the user wants to initialise.
TEST_F(Initialise, GoesOnWhenOnlyTheDeviceGoesToAnotherMode)
{
    const OpenWindow<InitMixing> mixing = openMixing();
    const OpenWindow<InitPart> part = openPart();
    const auto modeOfDevice = [&] { return memory().value("kEditorState/kModeOnHardwareSide"); };
    const int before = modeOfDevice();
    framework.atUnit([&](SimulatedUnit& unit) {
        unit.chooseMode(before == SimulatedUnit::VoiceMode ? SimulatedUnit::MultiMode : SimulatedUnit::VoiceMode);
    });
    memory().flushReceiveQueue();
    ASSERT_NE(modeOfDevice(), before);
    letPass(50);
    EXPECT_TRUE(mixing.isOpen() && part.isOpen());
}

// With the compare, the part gets a voice of the other kind back.
TEST_F(Initialise, FindsTheVoiceAsItIsAfterACompare)
{
    memory().setValue("kEditorState/kSelectPart", 4);
    memory().resetCompareData();
    memory().changePartProgram(4, 63, 32, 0, true, false);
    ASSERT_EQ(memory().setCompare(true), S_OK);
    ASSERT_EQ(memory().value("kVoiceCommon/kType", 4), 0);
    QObject::connect(memory().applicationObject(), &ZebQObject::cancelCompare, [this] { memory().setCompare(false); });
    const OpenWindow<InitPart> window = openPart();
    EXPECT_TRUE(window.control<QWidget>("drumkeySelectKeyboard").isVisible());
    EXPECT_TRUE(window.button("btnStart").isVisible());
}

TEST_F(Initialise, GivesOnlyTheCommonSettingsTheirFirstValues)
{
    constexpr ValueAddress voiceVolume{"kVoiceCommonParam8/kVolume"};
    memory().setValue("kEditorState/kSelectPart", 4);
    for (const int bank : {0, 32}) { // of normal voices and of drums
        memory().changePartProgram(4, 63, bank, 0, true, false);
        memory().setValue(voiceVolume, 3, 4);
        memory().setValue(pan, 3, 4);
        const OpenWindow<InitPart> window = openPart();
        window.button("btnClear").click();
        window.button("btnCommon").click();
        window.button("btnStart").click();
        EXPECT_FALSE(window.isOpen());
        EXPECT_NE(memory().value(voiceVolume, 4), 3) << bank;
        EXPECT_EQ(memory().value(pan, 4), 3) << bank;
    }
}

TEST_F(Initialise, PlaysTheDrumKeysThatAreChosen)
{
    memory().setValue("kEditorState/kSelectPart", 4);
    memory().changePartProgram(4, 63, 32, 0, true, false);
    memory().setValue("kMultiPartParam8/kReceiveChannel", 9, 4);
    QStringList played;
    framework.channelPort.send = [&](auto message) {
        played += QByteArray(reinterpret_cast<const char*>(message.data()), std::ssize(message)).toHex(' ');
        return true;
    };
    const auto keyAt = [](const CDrumKeyboard& keys, int note) {
        for (int x = 0; x < keys.width(); ++x)
            if (keys.getKeyFromPos({x, keys.height() - 8}) == note)
                return QPoint(x + 3, keys.height() - 8);
        return QPoint();
    };
    {
        const OpenWindow<InitPart> window = openPart();
        auto& keys = window.control<CDrumKeyboard>("drumkeySelectKeyboard");
        ASSERT_TRUE(keys.isVisible());
        QTest::mousePress(&keys, Qt::LeftButton, {}, keyAt(keys, 60));
        ASSERT_EQ(played.size(), 1);
        EXPECT_TRUE(played.first().startsWith("99 3c"));
        window->close();
        EXPECT_EQ(played.last(), "89 3c 00");
    }
    const OpenWindow<InitPart> window = openPart();
    const auto& keys = window.control<CDrumKeyboard>("drumkeySelectKeyboard");
    EXPECT_EQ(keys.getElementOnOffStateValue(60), 0);
    EXPECT_EQ(keys.getElementOnOffStateValue(62), 1);

    // The part gets a voice of the other kind.
    memory().changePartProgram(4, 63, 0, 0, true, false);
    EXPECT_TRUE(waitUntil([&] { return !window.button("btnStart").isVisible(); }));
}
