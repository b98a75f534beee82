#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/tests/host_window.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CTextSlider.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr ValueAddress insertionType("kVoiceInsertionBlockParam16/kTypeIndex");
constexpr ValueAddress insertionParameter("kVoiceInsertionBlockParam16/kParameter1");
enum InsertionType { Thru, TouchWah = 36 };

constexpr auto ofTouchWah =
    "Sensitivity, Bottom, Top, Resonance Offset, Direction, Type, Overdrive, Output, Attack Offset";

// A host with the front panels of all effects. Each has the effect's first parameter.
struct PanelHost : HostWindow {
    HRESULT OpenEditor(const GUID* editorClass, int index, QWidget** window, const QRect*, bool) override
    {
        opened = uuidFromGuid(*editorClass).toString() + QString::number(index);
        if (!hasPanels)
            return E_FAIL;
        panel = *window = new QWidget;
        panel->resize(301, 150);
        (new CTextSlider(panel))->setNamedAddress("FCkVoiceInsertionBlockParam16/kParameter1");
        return S_OK;
    }
    HRESULT ReparentEditor(QWidget* window, QWidget* parent, const QPoint& position, bool show) override
    {
        window->setParent(parent);
        window->move(position);
        window->setVisible(show);
        return S_OK;
    }

    bool hasPanels = true;
    QString opened;
    QPointer<QWidget> panel;
};

struct EffectParameters : testing::Test {
    EffectParameters() { memory.MAPI_associate(nullptr, &preferences, 0, &host); }
    ~EffectParameters() override { memory.MAPI_associate(nullptr, nullptr, 0, nullptr); }

    void show(EffectParamSuperClass& parameters)
    {
        parameters.attachMemAPI(&memory);
        parameters.show();
    }
    static std::string titles(const QWidget& parameters)
    {
        QStringList titles;
        for (int number = 1; number <= 16; ++number) {
            const auto child = [&](const char* name) { return name + QString::number(number); };
            const QString title = parameters.findChild<CExpress*>(child("effectTitleParam"))->text();
            for (const char* name : {"effectDialParam", "effectTextParam"})
                EXPECT_EQ(parameters.findChild<QWidget*>(child(name))->isVisible(), !title.isEmpty()) << number;
            if (!title.isEmpty())
                titles.append(title);
        }
        return titles.join(", ").toStdString();
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    PreferencesInMemory preferences;
    PanelHost host;
};

} // namespace

TEST_F(EffectParameters, HaveADialForEachThatTheTypeUses)
{
    host.hasPanels = false;
    EffectParamPartInsertion parameters;
    show(parameters);
    parameters.setPartInsertionBlock(2, 1);
    EXPECT_EQ(titles(parameters), "");
    memory.setValue(insertionType.ofElement(1), TouchWah, 2);
    EXPECT_TRUE(waitUntil([&] { return titles(parameters) == ofTouchWah; })) << titles(parameters);

    memory.setValue(insertionType, TouchWah, 5);
    parameters.setPartInsertionBlock(5, 0); // binding shows all dials
    EXPECT_EQ(titles(parameters), ofTouchWah);
    parameters.setPartInsertionBlock(5, 1);
    EXPECT_EQ(titles(parameters), "");
}

TEST_F(EffectParameters, GiveWayToTheFrontPanelOfTheirEffect)
{
    memory.setValue(insertionType.ofElement(1), TouchWah, 2);
    memory.setValue(insertionParameter.ofElement(1), 77, 2);
    EffectParamPartInsertion parameters;
    show(parameters);
    EXPECT_FALSE(host.panel);
    parameters.setPartInsertionBlock(2, 1);
    ASSERT_TRUE(host.panel);
    EXPECT_TRUE(host.panel->isVisible());
    EXPECT_EQ(host.panel->mapTo(&parameters, QPoint()), QPoint(128 + 37, 13 + 15));
    const auto value = [&] { return host.panel->findChild<CTextSlider*>()->value(); };
    EXPECT_EQ(value(), 77);

    memory.setValue(insertionType, TouchWah, 3);
    memory.setValue(insertionParameter, 50, 3);
    const QPointer<QWidget> before = host.panel;
    parameters.setPartInsertionBlock(3, 0);
    EXPECT_EQ(host.panel, before);
    EXPECT_EQ(value(), 50);

    parameters.hide();
    EXPECT_FALSE(host.panel);
    parameters.show();
    EXPECT_EQ(value(), 50);

    host.panel->setFocusPolicy(Qt::StrongFocus);
    memory.setValue(insertionType, Thru, 3);
    EXPECT_TRUE(waitUntil([&] { return !host.panel; }));
}

TEST_F(EffectParameters, AskForTheFrontPanelOfTheirBlock)
{
    EffectParamChorus chorus;
    EffectParamReverb reverb;
    EffectParamMaster master;
    const struct {
        EffectParamSuperClass& parameters;
        ValueAddress type;
        int value;
        const char* opened;
    } effects[] = {
        {chorus, "kMultiChorusParam16/kTypeIndex", 16, "{0642d776-aa2e-4a3a-95d3-9f619a81186e}2"},
        {reverb, "kMultiReverbParam16/kTypeIndex", 4, "{fe6de772-986c-4181-aec5-9773aa39ea08}1"},
        {master, "kMultiMasterEffectParam16/kTypeIndex", 2, "{571ac43b-f1e4-483f-b516-3dbb619a467f}3"},
    };
    for (const auto& [parameters, type, value, opened] : effects) {
        memory.setValue(type, value);
        show(parameters);
        EXPECT_EQ(host.opened, opened);
    }
}

TEST_F(EffectParameters, ComeBackTogetherWhenATypeOrPresetIsUndone)
{
    EffectParamPartInsertion insertion;
    EffectParamChorus chorus;
    EffectParamReverb reverb;
    EffectParamMaster master;
    const struct {
        EffectParamSuperClass& parameters;
        ValueAddress type, preset, first;
        int part;
    } effects[] = {
        {insertion, insertionType.ofElement(1),
         ValueAddress("kVoiceInsertionBlockParam16/kTemplateNumber").ofElement(1), insertionParameter.ofElement(1), 2},
        {chorus, "kMultiChorusParam16/kTypeIndex", "kMultiChorusParam16/kTemplateNumber",
         "kMultiChorusParam16/kParameter1", 0},
        {reverb, "kMultiReverbParam16/kTypeIndex", "kMultiReverbParam16/kTemplateNumber",
         "kMultiReverbParam16/kParameter1", 0},
        {master, "kMultiMasterEffectParam16/kTypeIndex", "kMultiMasterEffectParam16/kTemplateNumber",
         "kMultiMasterEffectParam16/kParameter1", 0},
    };
    host.hasPanels = false;
    for (const auto& [parameters, type, preset, first, part] : effects) {
        show(parameters);
        insertion.setPartInsertionBlock(2, 1);
        const auto values = [&] {
            QList<int> values = {memory.value(type, part), memory.value(preset, part)};
            for (int number = 0; number < 16; ++number)
                values.append(memory.value(first.next(number), part));
            return values;
        };
        memory.setValue(type, 3, part);
        memory.setValue(preset, 1, part);
        memory.setValue(first, memory.value(first, part) + 1, part);
        const QList<int> before = values();
        const auto list = [&](const char* name) { return parameters.findChild<CVPopup*>(name); };
        EXPECT_TRUE(waitUntil([&] { return list("effectType")->value() == 3 && list("effectPreset")->value() == 1; }));
        for (const char* changed : {"effectType", "effectPreset"}) {
            memory.MAPI_flushUndoBuffers();
            QTest::keyClick(list(changed), Qt::Key_Down);
            EXPECT_NE(values().first(2), before.first(2)) << changed;
            memory.MAPI_performUndoRedo(true);
            EXPECT_EQ(values(), before) << changed;
        }
    }
}
