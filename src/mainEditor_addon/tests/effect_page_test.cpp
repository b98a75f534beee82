#include <gtest/gtest.h>

#include <QLabel>
#include <QStackedWidget>
#include <QTest>

#include "mainEditor_addon/effect_pages/ADnBusEffect.h"
#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "mainEditor_addon/effect_pages/EffectElementOut.h"
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/effect_pages/MultiCommonEffect.h"
#include "mainEditor_addon/effect_pages/PartCommonEffect.h"
#include "mainEditor_addon/tests/named_value.h"
#include "utilities/picture.h"
#include "widgets/buttons/CRadioButton.h"

namespace {

template <class Page> struct EffectPage : testing::Test {
    EffectPage()
    {
        page.setMemAPI(&memory);
        page.setPart(0);
        page.show();
        page.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&page));
    }

    void set(const QString& name, int value) { setNamedValue(memory, name, value); }
    QWidget& control(const char* name) { return *page.template findChild<QWidget*>(name); }
    QWidget* parameters() { return page.template findChild<QStackedWidget*>("stackEffectParam")->currentWidget(); }
    QWidget* widgetAt(const QWidget& control) { return page.childAt(control.mapTo(&page, control.rect().center())); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    Page page{nullptr};
};

using MultiEffectPage = EffectPage<MultiCommonEffect>;
using AudioInputEffectPage = EffectPage<ADnBusEffect>;

struct PartEffectPage : EffectPage<PartCommonEffect> {
    void playDrums()
    {
        memory.setValue("kMultiPartVoice/kBankSelectMsb", 0x3F);
        memory.setValue("kMultiPartVoice/kBankSelectLsb", 0x20);
        memory.setValue("kMultiPartVoice/kProgramNumber", 1);
        page.setDrumVoice(true);
    }
    std::string shown()
    {
        const struct {
            const char* name;
            const QWidget* control;
        } controls[] = {
            {"switches", &control("insertionEffectSwFrame")},
            {"insertion", &control("selectInsertionEffectB")},
            {"sends", control("reverb").findChild<QWidget*>("textReverbSend")},
            {"insertionSends", &control("dialInsChorusSend")},
            {"keySends", page.findChild<EffectElementOutDrum*>()->findChild<QWidget*>("dialChorusSend")},
        };
        QStringList names;
        for (const auto& [name, control] : controls)
            if (control->isVisible())
                names.append(name);
        return names.join(' ').toStdString();
    }
};

} // namespace

TEST_F(MultiEffectPage, ShowsTheParametersOfTheEffectThatPeopleGoTo)
{
    EXPECT_TRUE(qobject_cast<EffectParamChorus*>(parameters()));
    QTest::mouseClick(&control("selectReverb"), Qt::LeftButton);
    EXPECT_TRUE(qobject_cast<EffectParamReverb*>(parameters()));
    control("dialChorusPan").setFocus();
    EXPECT_TRUE(qobject_cast<EffectParamChorus*>(parameters()));
    control("reverbPreset").setFocus();
    page.effectSelect(EffectSelect::InsertionB); // an effect of parts, not of this page
    EXPECT_EQ(page.selectedEffect(), EffectSelect::Reverb);
    EXPECT_TRUE(qobject_cast<EffectParamReverb*>(parameters()));
}

TEST_F(MultiEffectPage, LetsPeopleSelectAnEffectWhileACompareRuns)
{
    page.cover(true);
    ASSERT_EQ(widgetAt(control("selectReverb")), &control("selectReverb"));
    QTest::mouseClick(&control("selectReverb"), Qt::LeftButton);
    EXPECT_EQ(page.selectedEffect(), EffectSelect::Reverb);
    EXPECT_TRUE(qobject_cast<QLabel*>(widgetAt(*parameters()))) << "the cover";
    EXPECT_TRUE(qobject_cast<QLabel*>(widgetAt(control("reverbType"))));
}

TEST_F(MultiEffectPage, UndoesAnotherTypeWithItsPresetAndParameters)
{
    const struct {
        ValueAddress type, preset, parameter;
        const char* list;
        EffectSelect effect;
    } effects[] = {
        {"kMultiChorusParam16/kTypeIndex", "kMultiChorusParam16/kTemplateNumber", "kMultiChorusParam16/kParameter1",
         "chorusType", EffectSelect::Chorus},
        {"kMultiReverbParam16/kTypeIndex", "kMultiReverbParam16/kTemplateNumber", "kMultiReverbParam16/kParameter1",
         "reverbType", EffectSelect::Reverb},
    };
    for (const auto& [type, preset, parameter, list, effect] : effects) {
        page.effectSelect(effect);
        const auto values = [&] { return QList{memory.value(type), memory.value(preset), memory.value(parameter)}; };
        memory.setValue(preset, 1);
        memory.setValue(parameter, memory.value(parameter) + 1);
        const QList<int> before = values();
        for (QWidget* types : {&control(list), parameters()->findChild<QWidget*>("effectType")}) {
            memory.MAPI_flushUndoBuffers();
            QTest::keyClick(types, Qt::Key_Up);
            EXPECT_NE(memory.value(type), before[0]) << list;
            EXPECT_EQ(memory.value(preset), 0) << list;
            memory.MAPI_performUndoRedo(true);
            EXPECT_EQ(values(), before) << list;
        }
    }
}

TEST_F(AudioInputEffectPage, HasLevelsForTheEffectsOnlyWhereTheSoundIsMixed)
{
    page.setPart(1);
    for (const int output : {0, 2, 0}) {
        setNamedValue(memory, "FEkMultiAudioInputPartParam8/kOutputSelect", output, 1);
        for (const char* name : {"dialDryLevel", "textDryLevel", "dialChorusSend", "textReverbSend"})
            EXPECT_EQ(control(name).isVisible(), output == 0) << name;
        page.setPart(1); // binding shows every control
    }
}

TEST_F(PartEffectPage, ShowsWhatTheSoundPasses)
{
    enum Mode { Voice = 0, Multi = 5 };
    const struct {
        Mode mode;
        bool drum;
        int output, insertion, keyRoute, keyOutput;
        const char* shown;
    } ways[] = {
        {Multi, false, 0, 1, 0, 0, "switches insertion sends"},
        {Multi, false, 3, 0, 0, 0, "switches"},
        {Voice, false, 3, 0, 0, 0, "insertion sends"},
        {Voice, true, 3, 0, 0, 0, "insertion sends keySends"},
        {Voice, true, 3, 0, 0, 2, "insertion sends"},
        {Voice, true, 0, 0, 2, 0, "insertion sends insertionSends"},
        {Multi, true, 25, 1, 0, 0, "switches insertion sends keySends"},
        {Multi, true, 25, 1, 1, 0, "switches insertion sends insertionSends"},
        {Multi, true, 25, 0, 1, 0, "switches sends insertionSends keySends"},
        {Multi, true, 3, 1, 0, 0, "switches insertion"},
    };
    constexpr int key = 40;
    set("00kEditorState/kSelectElement", key);
    for (int row = 0; const auto& way : ways) {
        SCOPED_TRACE(row++);
        set("00kEditorState/kMode", way.mode);
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode() == (way.mode == Voice); }));
        if (way.drum)
            playDrums();
        set("FEkMultiPartParam8/kOutputSelect", way.output);
        set("FEkMultiPartParam8/kInsertionSwitch", way.insertion);
        memory.setValue(ValueAddress("kVoiceElementParam8/kInsertionEffectSwitch").ofElement(key), way.keyRoute);
        memory.setValue(ValueAddress("kVoiceElementParam8/kOutputSelect").ofElement(key), way.keyOutput);
        EXPECT_TRUE(waitUntil([&] { return shown() == way.shown; })) << shown();
        page.setPart(0); // binding shows every control
        EXPECT_EQ(shown(), way.shown);
    }
}

TEST_F(PartEffectPage, GoesToTheChorusWhenThePartLosesItsInsertionEffects)
{
    set("FEkMultiPartParam8/kInsertionSwitch", 1);
    page.effectSelect(EffectSelect::InsertionB);
    EXPECT_TRUE(qobject_cast<EffectParamPartInsertion*>(parameters()));
    set("FEkMultiPartParam8/kInsertionSwitch", 0);
    EXPECT_EQ(page.selectedEffect(), EffectSelect::Chorus);
    EXPECT_TRUE(qobject_cast<EffectParamChorus*>(parameters()));
    page.effectSelect(EffectSelect::InsertionA);
    EXPECT_EQ(page.selectedEffect(), EffectSelect::Chorus);
    set("FEkMultiPartParam8/kInsertionSwitch", 1);
    control("insertionEffectAPreset").setFocus();
    EXPECT_EQ(page.selectedEffect(), EffectSelect::InsertionA);
}

TEST_F(PartEffectPage, TurnsTheParametersOfTheInsertionEffectThatIsSelected)
{
    set("FEkMultiPartParam8/kInsertionSwitch", 1);
    const auto types = [this] {
        constexpr ValueAddress type{"kVoiceInsertionBlockParam16/kTypeIndex"};
        return std::array{memory.value(type), memory.value(type.ofElement(1))};
    };
    for (const int effect : {1, 0}) {
        page.effectSelect(effect == 1 ? EffectSelect::InsertionB : EffectSelect::InsertionA);
        const auto before = types();
        QTest::keyClick(parameters()->findChild<QWidget*>("effectType"), Qt::Key_Up);
        EXPECT_NE(types()[effect], before[effect]);
        EXPECT_EQ(types()[1 - effect], before[1 - effect]);
    }
}

TEST_F(PartEffectPage, DrawsTheWayToTheEffects)
{
    EffectConnection expected;
    const auto drawn = [](EffectConnection& diagram) {
        return diagram.grab({0, 0, 210, 94}).toImage().convertToFormat(QImage::Format_RGB32);
    };
    const auto isDrawn = [&] { return drawn(*page.findChild<EffectConnection*>()) == drawn(expected); };
    for (int element = 0; element < 8; ++element) {
        const QString values = QStringLiteral("FE0%1kVoiceElementParam8/").arg(element);
        set(values + "kElementAssign", element % 2);
        set(values + "kInsertionEffectSwitch", element % 3);
        expected.setElementSw(element, element % 2 != 0);
        expected.setElementOut(element, element % 3);
    }
    set("FEkMultiPartParam8/kInsertionSwitch", 1);
    set("FEkVoiceInsertionParam8/kConnectType", 2);
    expected.setDiagramMode(EffectConnection::NormalVoice);
    expected.setInsertionEffectSw(true);
    expected.setEffectConnection(2);
    EXPECT_TRUE(waitUntil(isDrawn));

    playDrums();
    set("00kEditorState/kSelectElement", 42);
    memory.setValue(ValueAddress("kVoiceElementParam8/kElementAssign").ofElement(42), 1);
    memory.setValue(ValueAddress("kVoiceElementParam8/kInsertionEffectSwitch").ofElement(42), 2);
    memory.setValue("kVoiceInsertionParam8/kConnectType", 1);
    expected.setDiagramMode(EffectConnection::DrumVoice);
    expected.setDrumKeySw(true);
    expected.setDrumKeyName("F#3");
    expected.setDrumKeyOut(2);
    expected.setEffectConnection(1);
    EXPECT_TRUE(waitUntil(isDrawn));
}

TEST_F(PartEffectPage, WaitsForNoOtherTypeWhenAnotherVoiceHasTheSameOne)
{
    set("00kEditorState/kMode", 0);
    ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
    page.effectSelect(EffectSelect::Chorus);
    const auto& dials = *parameters()->findChild<QStackedWidget*>();
    playDrums();
    EXPECT_FALSE(dials.updatesEnabled()) << "the type was announced";
    EXPECT_TRUE(waitUntil([&] { return dials.updatesEnabled(); }, 700));
}

TEST_F(PartEffectPage, BrightensTheArrowsOfAnElementThatIsOn)
{
    const auto isBright = [this](const char* button) {
        return page.findChild<CRadioButton*>(button)->combinedImage().cacheKey()
               == picture(":/img/editor/cukv_efc_arw_blu_on.png").cacheKey();
    };
    set("FE03kVoiceElementParam8/kElementAssign", 0);
    EXPECT_FALSE(isBright("btnElementOut4B"));
    EXPECT_TRUE(isBright("btnElementOut5B"));
    playDrums();
    EXPECT_TRUE(waitUntil([&] { return isBright("btnElementOutB"); }));
}
