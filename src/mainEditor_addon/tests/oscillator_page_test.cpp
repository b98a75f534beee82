#include <gtest/gtest.h>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"
#include "mainEditor_addon/tests/host_window.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

struct OscillatorPage : testing::Test {
    OscillatorPage() { page.setMemAPI(&memory); }

    void set(const QString& name, int value, int part = 0, int element = 0)
    {
        CSimpleNotifier notifier;
        notifier.setNamedAddress(name);
        memory.assignPartElementContext(&notifier, part, element);
        notifier.setValue(value);
        ASSERT_EQ(notifier.getValue(), value) << name.toStdString();
    }
    void playDrums()
    {
        memory.setValue("kMultiPartVoice/kBankSelectMsb", 0x3F);
        memory.setValue("kMultiPartVoice/kBankSelectLsb", 0x20);
        memory.setValue("kMultiPartVoice/kProgramNumber", 1);
    }
    template <class Widget> Widget& child(const char* name) { return *page.findChild<Widget*>(name); }
    std::string text(const char* name) { return child<CExpress>(name).text().toStdString(); }
    std::string shown()
    {
        QStringList names;
        for (const char* name :
             {"velocityLimit", "PEGFrame", "keyOnDelay", "tempoPopup", "assignMode", "dialReverbSend", "outputSelect"})
            if (!child<QWidget>(name).isHidden())
                names.append(name);
        return names.join(' ').toStdString();
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    ElementOscillatorPitch page{nullptr};
};

struct KeyRouting {
    bool voiceMode;
    int partOutput;
    int partInsertion;
    int keyInsertion;
    int keyOutput;
    const char* shown;
};

} // namespace

TEST_F(OscillatorPage, FollowsPartAndElement)
{
    set("FCkVoiceElementParam8/kCoarseTune", 70, 2, 5);
    set("FCkVoiceElementParam8/kCoarseTune", 60, 2, 6);
    auto& tune = child<CPopupDial>("coarseTune");
    page.setPartElement(2, 5);
    EXPECT_EQ(tune.value(), 70);
    page.setPartElement(2, 6);
    EXPECT_EQ(tune.value(), 60);
    page.setPart(3);
    set("FCkVoiceElementParam8/kCoarseTune", 50, 3, 6);
    EXPECT_TRUE(waitUntil([&] { return tune.value() == 50; }));
}

TEST_F(OscillatorPage, NamesTheWave)
{
    page.setPartElement(1, 3);
    set("FCkVoiceElementParam16/kWaveNumber", 6, 1, 3);
    EXPECT_TRUE(waitUntil([&] { return text("labelWaveNumber") == "6"; }));
    EXPECT_EQ(text("labelWaveBank"), "Preset");
    EXPECT_EQ(text("labelCategory"), "Ap");
    EXPECT_EQ(text("labelWaveName"), "Concert Grand mp R");
}

TEST_F(OscillatorPage, SwapsTheDelayForATempo)
{
    page.setPartElement(1, 3);
    EXPECT_EQ(shown(), "velocityLimit PEGFrame keyOnDelay");
    set("FCkVoiceElementParam8/kKeyOnDelayTempoSync", 1, 1, 3);
    EXPECT_TRUE(waitUntil([&] { return shown() == "velocityLimit PEGFrame tempoPopup"; }));
    page.setPartElement(1, 3); // binding shows all controls
    EXPECT_EQ(shown(), "velocityLimit PEGFrame tempoPopup");
    page.setPartElement(1, 4);
    EXPECT_EQ(shown(), "velocityLimit PEGFrame keyOnDelay");
}

TEST_F(OscillatorPage, OffersADrumKeyWhatItsRoutingLeavesToIt)
{
    const KeyRouting routings[] = {
        {true, 3, 1, 0, 0, "assignMode dialReverbSend outputSelect"},
        {true, 3, 1, 0, 2, "assignMode outputSelect"},
        {true, 3, 0, 1, 0, "assignMode"},
        {false, 0, 1, 0, 2, "assignMode dialReverbSend"},
        {false, 0, 1, 2, 0, "assignMode"},
        {false, 0, 0, 2, 0, "assignMode dialReverbSend"},
        {false, 3, 1, 0, 0, "assignMode"},
        {false, 25, 1, 0, 0, "assignMode dialReverbSend outputSelect"},
        {false, 25, 0, 1, 4, "assignMode outputSelect"},
        {false, 25, 1, 1, 0, "assignMode"},
    };
    page.setDrumVoice(true);
    page.setPartElement(0, 40);
    for (const KeyRouting& routing : routings) {
        set("00kEditorState/kMode", routing.voiceMode ? 0 : 5);
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode() == routing.voiceMode; }));
        playDrums();
        set("FEkMultiPartParam8/kOutputSelect", routing.partOutput);
        set("FEkMultiPartParam8/kInsertionSwitch", routing.partInsertion);
        set("FCkVoiceElementParam8/kInsertionEffectSwitch", routing.keyInsertion, 0, 40);
        set("FCkVoiceElementParam8/kOutputSelect", routing.keyOutput, 0, 40);
        EXPECT_TRUE(waitUntil([&] { return shown() == routing.shown; })) << shown() << " for " << &routing - routings;
        page.setPartElement(0, 40);
        EXPECT_EQ(shown(), routing.shown);
    }
    EXPECT_EQ(page.pasteExclusions(), QStringList(child<CVPopup>("outputSelect").namedAddress()));
    page.setDrumVoice(false);
    EXPECT_EQ(shown(), "velocityLimit PEGFrame keyOnDelay");
}

TEST_F(OscillatorPage, LightsTheArrowsOfAnElementThatIsOn)
{
    const auto arrow = [&] { return child<CRadioButton>("btnElementOutB").combinedImage().cacheKey(); };
    set("FCkVoiceElementParam8/kElementAssign", 0, 0, 1);
    set("FCkVoiceElementParam8/kElementAssign", 1, 0, 2);
    page.setPartElement(0, 1);
    EXPECT_EQ(arrow(), picture(":/img/editor/cukv_efc_arw_blu_off.png").cacheKey());
    page.setPartElement(0, 2);
    EXPECT_EQ(arrow(), picture(":/img/editor/cukv_efc_arw_blu_on.png").cacheKey());
}

TEST(OscillatorPageInWindow, TellsAboutTheWave)
{
    EditorWindow<Framework> editor;
    const auto& information = *editor.window.findChild<CLabelDisplay*>("info");
    auto page = std::make_unique<ElementOscillatorPitch>(&editor.window);
    page->setMemAPI(&editor.framework.memory());
    page->setPartElement(1, 2);
    page->findChild<CLabelDisplay*>("labelWaveLibrary")->showInformation();
    const auto shows = [&](const QString& name) {
        return waitUntil([&] { return information.text().startsWith(name + "\n  Ap\n  Preset : "); });
    };

    editor.framework.memory().setValue("kEditorState/kMode", MultiMode);
    EXPECT_TRUE(shows("Part2 - Element3"));
    page->setDrumVoice(true);
    page->setPartElement(1, 1);
    EXPECT_TRUE(shows("Part2 - Drum Key C#0"));
    editor.framework.memory().setValue("kEditorState/kMode", VoiceMode);
    EXPECT_TRUE(shows("Drum Key C#0"));
    page.reset();
    EXPECT_EQ(information.text(), "");
}
