#include <gtest/gtest.h>

#include <QDragEnterEvent>
#include <QMimeData>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/library_browser/copied_voices.h"
#include "mainEditor_addon/mixers/CMixerPartSelect.h"
#include "mainEditor_addon/mixers/mixer.h"
#include "mainEditor_addon/shell/main_window.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CPluralButtons.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr ValueAddress soloPart{"kPartSoloParam8/kCurrentSelectPart"};
constexpr ValueAddress soloSwitch{"kPartSoloParam8/kSoloSwitch"};
constexpr ValueAddress mute{"kPartMuteParam8/kMuteSwitch"};
constexpr ValueAddress bankMsb{"kMultiPartVoice/kBankSelectMsb"};
constexpr ValueAddress output{"kMultiPartParam8/kOutputSelect"};
constexpr ValueAddress firstCategory{"kVoiceCommonParam8/kVoiceCategory1Main"};
constexpr ValueAddress secondCategory{"kVoiceCommonParam8/kVoiceCategory2Main"};
constexpr ValueAddress voiceEdited{"kEditFlag/kVoice"};

struct Mixers : testing::Test {
    Mixer& make(Mixer::Kind kind, Mixer::Form form)
    {
        Mixer* mixer = Mixer::create(kind, form, window);
        mixer->attach(framework.memory());
        return *mixer;
    }
    void set(ValueAddress address, int part, int value)
    {
        framework.memory().MAPI_setIndParam(address.element, address.parameter, static_cast<short>(part), value, ~0U,
                                            IMemAPI::DefaultPostAction);
    }
    int value(ValueAddress address, int part)
    {
        return framework.memory().MAPI_getIndParam(address.element, address.parameter, static_cast<short>(part), false,
                                                   nullptr);
    }
    // What lies on top there gets the click.
    static void click(Mixer& mixer, const QPoint& position)
    {
        QWidget* target = mixer.childAt(position);
        QTest::mouseClick(target, Qt::LeftButton, {}, target->mapFrom(&mixer, position));
    }
    static QList<CMixerPartSelect*> selectButtons(const Mixer& mixer)
    {
        return mixer.findChildren<CMixerPartSelect*>();
    }
    static int selected(const Mixer& mixer)
    {
        const auto buttons = selectButtons(mixer);
        return static_cast<int>(std::ranges::find_if(buttons, &CMixerPartSelect::isChecked) - buttons.begin()) - 1;
    }
    static QString text(const QWidget* strip, const char* label) { return strip->findChild<CExpress*>(label)->text(); }

    ConnectedFramework framework;
    MainEditorIEditorExtensions window{nullptr, nullptr};
};

} // namespace

// Binding a control to its value shows it, so this is also about what happens afterwards.
TEST_F(Mixers, ShowWhatFitsIntoTheirWidth)
{
    for (const auto kind : {Mixer::Kind::Parts, Mixer::Kind::Voice, Mixer::Kind::AudioInputs})
        for (const auto form : {Mixer::Form::Small, Mixer::Form::Large}) {
            Mixer& mixer = make(kind, form);
            const std::array widths =
                form == Mixer::Form::Small ? std::array{290, 805, 290} : std::array{805, 493, 805};
            for (const int width : widths) {
                mixer.stretch(width == 805);
                for (const QFrame* strip : mixer.findChildren<QFrame*>(QRegularExpression("^frame|Bar$"))) {
                    QList<QWidget*> shown = strip->findChildren<QWidget*>(QRegularExpression("."));
                    shown.removeIf([](const QWidget* control) { return control->isHidden(); });
                    for (const QWidget* one : shown) {
                        EXPECT_LE(strip->x() + one->geometry().right(), width) << one->objectName().toStdString();
                        for (const QWidget* other : shown) // a fader's end lies below its number
                            EXPECT_TRUE(one == other || (one->geometry() & other->geometry()).width() < 5)
                                << one->objectName().toStdString() << ' ' << other->objectName().toStdString();
                    }
                }
            }
        }
}

TEST_F(Mixers, UndoAnotherEffectTypeWithItsPreset)
{
    const struct {
        const char* list;
        ValueAddress type, preset;
    } effects[] = {
        {"chorusType", "kMultiChorusParam16/kTypeIndex", "kMultiChorusParam16/kTemplateNumber"},
        {"reverbType", "kMultiReverbParam16/kTypeIndex", "kMultiReverbParam16/kTemplateNumber"},
        {"masterEffectTypeL", "kMultiMasterEffectParam16/kTypeIndex", "kMultiMasterEffectParam16/kTemplateNumber"},
        {"masterEffectTypeM", "kMultiMasterEffectParam16/kTypeIndex", "kMultiMasterEffectParam16/kTemplateNumber"},
    };
    for (const auto kind : {Mixer::Kind::Parts, Mixer::Kind::Voice, Mixer::Kind::AudioInputs}) {
        const Mixer& mixer = make(kind, Mixer::Form::Large);
        for (const auto& [list, type, preset] : effects) {
            set(preset, 0, 1);
            const int before = value(type, 0);
            QTest::keyClick(mixer.findChild<CVPopup*>(list), Qt::Key_Up);
            EXPECT_NE(value(type, 0), before) << list;
            EXPECT_EQ(value(preset, 0), 0) << list;
            framework.memory().MAPI_performUndoRedo(true);
            EXPECT_EQ(value(type, 0), before) << list;
            EXPECT_EQ(value(preset, 0), 1) << list;
        }
    }
}

TEST_F(Mixers, TellEachPartsVoice)
{
    const Mixer& small = make(Mixer::Kind::Parts, Mixer::Form::Small);
    Mixer& large = make(Mixer::Kind::Parts, Mixer::Form::Large);
    const QWidget* smallStrip = small.findChildren<QFrame*>("MixerPartSBar")[3];
    const QWidget* largeStrip = large.findChildren<QFrame*>("MixerPartLBar")[3];

    framework.memory().changePartProgram(3, 63, 3, 15, true, true);
    QString name; // after its bank and number
    framework.memory().voiceName(3, 15, &name);
    name = name.section(':', 2);
    EXPECT_TRUE(waitUntil([&] { return text(smallStrip, "labelVoiceName") == name; })) << name.toStdString();
    EXPECT_EQ(text(largeStrip, "labelVoiceName"), name);
    EXPECT_EQ(text(largeStrip, "labelBank"), "PR4");
    EXPECT_EQ(text(largeStrip, "labelProgramNumber"), "016");

    const int none = framework.memory().MAPI_getIndParamMax(firstCategory.element, firstCategory.parameter, 3, nullptr);
    const struct {
        int first;
        int second;
        const char* small;
        const char* large;
    } categories[] = {{0, 1, "Pn", "Pn/Kb"}, {0, none, "Pn", "Pn"}, {none, 1, "Kb", "Kb"}, {none, none, "--", "--"}};
    for (const auto& expected : categories) {
        set(firstCategory, 3, expected.first);
        set(secondCategory, 3, expected.second);
        EXPECT_TRUE(waitUntil([&] { return text(smallStrip, "labelCategory") == expected.small; })) << expected.small;
        EXPECT_TRUE(waitUntil([&] { return text(largeStrip, "labelCategory") == expected.large; })) << expected.large;
    }
    set(secondCategory, 3, 1);
    large.refresh();
    set(secondCategory, 3, none);
    EXPECT_TRUE(waitUntil([&] { return text(largeStrip, "labelCategory") == "--"; })) << "changed back at once";
    set(bankMsb, 3, 17);
    EXPECT_TRUE(waitUntil([&] { return text(largeStrip, "labelBank") == "---"; }));
}

TEST_F(Mixers, OfferSendsOnlyWhereTheyAreHeard)
{
    Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Large);
    const QWidget* send = mixer.findChildren<QFrame*>("MixerPartLBar")[2]->findChild<QWidget*>("dialChorusSend");
    for (const auto& [value, heard] : {std::pair(3, false), {25, true}, {24, false}, {0, true}}) {
        set(output, 2, value);
        EXPECT_TRUE(waitUntil([&] { return !send->isHidden() == heard; })) << value;
        mixer.stretch(false);
        EXPECT_TRUE(send->isHidden());
        mixer.stretch(true);
        EXPECT_EQ(!send->isHidden(), heard) << value;
    }
}

TEST_F(Mixers, NameTheOutputsOfDrumVoices)
{
    const Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Large);
    const auto* popup = mixer.findChildren<QFrame*>("MixerPartLBar")[2]->findChild<CVPopup*>("popupOutputSelect");
    set(output, 2, 25);
    EXPECT_TRUE(waitUntil([&] { return popup->text() == "L&R(dr)"; }));
    framework.memory().changePartProgram(2, 63, 32, 0, true, true);
    EXPECT_TRUE(waitUntil([&] { return popup->text() == "drum"; })) << popup->text().toStdString();
}

TEST_F(Mixers, ShowTheOnePartThatPlaysSolo)
{
    const Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Small);
    const auto buttons = mixer.findChildren<COnOffButton*>("buttonSolo");
    const auto lit = [&] {
        QList<int> parts;
        for (int part = 0; part < buttons.size(); ++part)
            if (buttons[part]->isChecked())
                parts += part;
        return parts;
    };
    set(soloPart, 0, 1);
    set(soloSwitch, 0, 1);
    EXPECT_TRUE(waitUntil([&] { return lit() == QList<int>{1}; }));
    set(soloPart, 0, 4);
    EXPECT_TRUE(waitUntil([&] { return lit() == QList<int>{4}; }));
    set(soloSwitch, 0, 0);
    EXPECT_TRUE(waitUntil([&] { return lit() == QList<int>{}; }));
}

TEST_F(Mixers, SelectAPartWhereNoControlIs)
{
    Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Large);
    mixer.setPart(6);
    EXPECT_EQ(selected(mixer), 6);
    for (const int absent : {-1, 16}) {
        mixer.setPart(absent);
        EXPECT_EQ(selected(mixer), 6);
    }
    constexpr int thirdStrip = 70 + 2 * 27;
    click(mixer, {457, thirdStrip + 15}); // between two knobs
    EXPECT_EQ(selected(mixer), 2);
    click(mixer, {43, thirdStrip + 27 + 25}); // below a mute button
    EXPECT_EQ(selected(mixer), 3);
    EXPECT_EQ(value(mute, 3), 0);
    click(mixer, {43, thirdStrip + 15});
    EXPECT_EQ(selected(mixer), 3);
    EXPECT_EQ(value(mute, 2), 1);
    mixer.setMultiCommon();
    EXPECT_EQ(selected(mixer), -1);
}

TEST_F(Mixers, LetNothingBeEditedDuringACompare)
{
    const struct {
        Mixer::Kind kind;
        bool canChangeArea;
    } cases[] = {{Mixer::Kind::Parts, true}, {Mixer::Kind::Voice, false}, {Mixer::Kind::AudioInputs, true}};
    for (const auto& [kind, canChangeArea] : cases) {
        Mixer& mixer = make(kind, Mixer::Form::Large);
        const QPoint select(15, 85);
        const QPoint fader(570, 85);
        const QPoint area(kind == Mixer::Kind::AudioInputs ? 20 : 200, 515);
        const QWidget* button = mixer.childAt(select);
        const QWidget* level = mixer.childAt(fader);
        const QWidget* areaButton = mixer.childAt(area);

        const QSize wide = mixer.size();
        mixer.resize(493, wide.height()); // the window can make it wide again during the compare
        mixer.multiCompareMode(true);
        mixer.resize(wide);
        EXPECT_EQ(mixer.childAt(select), button);
        EXPECT_NE(mixer.childAt(fader), level);
        EXPECT_EQ(mixer.childAt(area) == areaButton, canChangeArea);
        mixer.multiCompareMode(false);
        EXPECT_EQ(mixer.childAt(fader), level);

        mixer.voiceCompareMode(true);
        for (const QPoint& covered : {select, fader, area})
            EXPECT_EQ(mixer.childAt(covered), mixer.childAt(400, 400));
        mixer.voiceCompareMode(false);
        EXPECT_EQ(mixer.childAt(select), button);
    }
}

TEST_F(Mixers, TakeOneVoiceFromTheirOwnLibrary)
{
    const Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Small);
    QWidget* strip = mixer.findChildren<QFrame*>("MixerPartSBar")[3];
    const auto own = static_cast<quint32>(window.winId());
    const struct {
        quint32 editor;
        bool isBank;
        int count;
        int missing; // bytes at the end
        bool taken;
    } cases[] = {{own, false, 1, 0, true},  {own + 1, false, 1, 0, false}, {own, true, 1, 0, false},
                 {own, false, 2, 0, false}, {own, false, 1, 1, false},     {own, false, 1, 20, false}};
    for (const auto& drag : cases) {
        const CopiedVoices block{.window = drag.editor,
                                 .isBank = drag.isBank,
                                 .voices = QList<VoiceChange>(drag.count, {{2, 77}, {"Voice", "data"}})};
        const std::unique_ptr<QMimeData> data(block.toMimeData());
        const QString format = data->formats().first();
        data->setData(format, data->data(format).chopped(drag.missing));
        QDragEnterEvent event({100, 15}, Qt::CopyAction | Qt::MoveAction, data.get(), Qt::LeftButton, {});
        QCoreApplication::sendEvent(strip, &event);
        EXPECT_EQ(event.isAccepted(), drag.taken) << &drag - cases;
    }
}

TEST_F(Mixers, LightAPartsLamps)
{
    Mixer& mixer = make(Mixer::Kind::Parts, Mixer::Form::Small);
    CMixerPartSelect* button = selectButtons(mixer)[4 + 1];
    const QImage dark = button->grab().toImage();
    mixer.updateNoteOn(4, true);
    mixer.updateNoteOn(4, true);
    mixer.updateNoteOn(4, false);
    letPass(150);
    EXPECT_NE(button->grab().toImage(), dark);
    mixer.updateNoteOn(4, false);
    EXPECT_TRUE(waitUntil([&] { return button->grab().toImage() == dark; }));
    mixer.updateNoteOn(4, true);
    mixer.noteStatusClear(4);
    EXPECT_EQ(button->grab().toImage(), dark);

    set(voiceEdited, 4, 1);
    EXPECT_TRUE(waitUntil([&] { return button->grab().toImage() != dark; }));
    set(voiceEdited, 4, 0);
    EXPECT_TRUE(waitUntil([&] { return button->grab().toImage() == dark; }));
}
