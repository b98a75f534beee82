#include <gtest/gtest.h>

#include <QLabel>
#include <QStackedWidget>
#include <QTest>

#include "mainEditor_addon/effect_pages/ADnBusEffect.h"
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/effect_pages/MultiCommonEffect.h"
#include "mainEditor_addon/tests/named_value.h"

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

} // namespace

TEST_F(MultiEffectPage, ShowsTheParametersOfTheEffectThatPeopleGoTo)
{
    EXPECT_TRUE(qobject_cast<EffectParamChorus*>(parameters()));
    QTest::mouseClick(&control("selectReverb"), Qt::LeftButton);
    EXPECT_TRUE(qobject_cast<EffectParamReverb*>(parameters()));
    control("dialChorusPan").setFocus();
    EXPECT_TRUE(qobject_cast<EffectParamChorus*>(parameters()));
    control("reverbPreset").setFocus();
    page.effectSelect(EffectSelect::InsertionB); // which belongs to a part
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
