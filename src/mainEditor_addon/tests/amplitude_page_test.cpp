#include <gtest/gtest.h>

#include "mainEditor_addon/element_pages/ElementAmplitudeLevelPanAEG.h"
#include "mainEditor_addon/tests/lit_point.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/graphs/CEnvelopeEdit.h"

namespace {

enum Mode { Voice, Multi = 5 };
constexpr int part = 3;

struct AmplitudePage : testing::Test {
    AmplitudePage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
        page.show();
    }

    void set(const QString& name, int value) { setNamedValue(memory, name, value, part); }
    QWidget& control(const char* name) { return *page.findChild<QWidget*>(name); }

    Framework framework;
    EditorMemory& memory = framework.memory();
    ElementAmplitudeLevelPanAEG page{nullptr};
};

} // namespace

TEST_F(AmplitudePage, ShowsWhatVoiceTypeModeAndDamperCallFor)
{
    // One control for each rule.
    const std::initializer_list<const char*> controls = {"ampElementLevel", "ampPan", "ampScallingPan", "aegInitLevel",
                                                         "aegSustainTime"};
    const struct {
        Mode mode;
        bool partUsesPan;
        bool drum;
        bool halfDamper;
        QStringList hidden;
    } cases[] = {
        {Multi, true, false, true, {}},
        {Multi, true, false, false, {"aegSustainTime"}},
        {Multi, false, false, true, {"ampPan", "ampScallingPan"}},
        {Voice, false, false, true, {}},
        {Voice, false, true, true, {"ampScallingPan", "aegInitLevel", "aegSustainTime"}},
        {Multi, false, true, true, {"ampPan", "ampScallingPan", "aegInitLevel", "aegSustainTime"}},
    };
    for (const auto& [mode, partUsesPan, drum, halfDamper, expected] : cases) {
        const auto hidden = [&] {
            QStringList names;
            for (const char* name : controls)
                if (!control(name).isVisible())
                    names += name;
            return names;
        };
        page.setDrumVoice(drum);
        set("00kEditorState/kMode", mode);
        set("FEkMultiPartParam8/kVoicePanOnOff", partUsesPan);
        set("FCkVoiceElementParam8/kHalfDamperSwitch", halfDamper);
        EXPECT_EQ(hidden(), expected) << mode << partUsesPan << drum << halfDamper;
        page.setPart(part); // binding the controls shows them all
        EXPECT_EQ(hidden(), expected) << mode << partUsesPan << drum << halfDamper;
    }
}

TEST_F(AmplitudePage, LightsTheHandleOfTheControlUnderThePointer)
{
    auto& envelope = *page.findChild<CEnvelopeEdit*>("voiceAmplitude");
    int time = 20;
    for (const char* name : {"Attack", "Decay1", "Decay2", "Release", "Sustain"})
        set(QStringLiteral("FCkVoiceElementParam8/kAeg%1Time").arg(name), time += 5);
    set("FCkVoiceElementParam8/kHalfDamperSwitch", 1);

    const struct {
        const char* control;
        int point;
        int pointOfDrumKey;
    } cases[] = {
        {"textAegInitLevel", 0, -1}, {"aegAttackTime", 1, 0},    {"textDecay1Time", 2, 1},  {"aegDecay1Level", 2, 1},
        {"aegDecay2Time", 3, 2},     {"textReleaseTime", 4, -1}, {"aegSustainTime", 5, -1}, {"ampPan", -1, -1},
    };
    for (const auto& [name, point, unused] : cases)
        EXPECT_EQ(litPoint(envelope, control(name)), point) << name;
    page.setDrumVoice(true);
    for (const auto& [name, unused, point] : cases)
        EXPECT_EQ(control(name).isVisible() ? litPoint(envelope, control(name)) : -1, point) << name;
}
