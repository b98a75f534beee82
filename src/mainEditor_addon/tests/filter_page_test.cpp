/*
 * Drives a filter page that is bound to part 3 of the framework's memory and checks what it shows.
 * One test writes filter types and compares the invisible controls and a caption with a table; the
 * other finds out which handle a graph lights for a given control. Values go in by name through
 * the memory, and results are read from the page's child widgets, so the page itself carries them
 * across.
 */
#include <gtest/gtest.h>

#include "mainEditor_addon/element_pages/ElementFilterTypeFEG.h"
#include "mainEditor_addon/tests/lit_point.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/graphs/CEnvelopeEdit.h"
#include "widgets/graphs/CFilterEdit.h"
#include "widgets/graphs/filter_response.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

constexpr int part = 3;

struct FilterPage : testing::Test {
    FilterPage()
    {
        page.setMemAPI(&memory);
        page.setPart(part);
        page.show();
    }

    // The result of findChild() is dereferenced at once, so the name has to be that of a child of
    // the given class.
    template <class Widget = QWidget> Widget& control(const char* name) { return *page.findChild<Widget*>(name); }
    // The names come out in the order of this list, and QStringList compares by order, so the
    // expected lists below must keep it. isVisible() is false for any child of a hidden page,
    // which is why the constructor shows the page.
    QStringList hidden()
    {
        QStringList names;
        for (const char* name : {"filterCutoff", "filterCutoffVeloSense", "filterResonance",
                                 "filterResonanceVeloSensitivity", "filterDistance", "hpfCutoffFrequency",
                                 "cutoffKeyFollowSens", "hpfkeyFollow", "filterType", "filterGain", "FEGFrame"})
            if (!control(name).isVisible())
                names += name;
        return names;
    }

    Framework framework;
    EditorMemory& memory = framework.memory();
    // Declared after the framework, so the page is destroyed before the memory it is bound to.
    ElementFilterTypeFEG page{nullptr};
};

} // namespace

TEST_F(FilterPage, ShowsWhatTheFilterTypeHas)
{
    const struct {
        int type;
        const char* caption;
        QStringList hidden;
    } cases[] = {
        {Lpf12, "Resonance", {"filterDistance"}},
        {Lpf6, "Resonance", {"filterResonance", "filterDistance"}},
        {Bpfw, "Width", {"filterDistance", "hpfCutoffFrequency", "hpfkeyFollow"}},
        {Bef6, "Resonance", {"filterDistance", "hpfCutoffFrequency", "hpfkeyFollow"}},
        {DualLPF, "Resonance", {"hpfCutoffFrequency", "hpfkeyFollow"}},
        {Lpf12_Bpf6, "Resonance", {"hpfCutoffFrequency", "hpfkeyFollow"}},
        {Thru,
         "Resonance",
         {"filterCutoff", "filterCutoffVeloSense", "filterResonance", "filterResonanceVeloSensitivity",
          "filterDistance", "hpfCutoffFrequency", "cutoffKeyFollowSens", "hpfkeyFollow"}},
    };
    const auto& caption = control<CLabelDisplay>("resonanseWidth");
    for (const auto& [type, text, expected] : cases) {
        setNamedValue(memory, "FCkVoiceElementParam8/kFilterType", type, part);
        EXPECT_EQ(hidden(), expected) << type;
        EXPECT_EQ(caption.text(), text) << type;
        page.setPart(part); // binding the controls shows them all
        EXPECT_EQ(hidden(), expected) << type;
    }

    page.setDrumVoice(true); // whose keys do not know the type
    // Thru, the last type of the table, is still set for part 3, yet filterCutoff and
    // hpfCutoffFrequency are visible again: for a drum voice the type no longer decides.
    EXPECT_EQ(hidden(), QStringList({"filterResonanceVeloSensitivity", "filterDistance", "cutoffKeyFollowSens",
                                     "hpfkeyFollow", "filterType", "filterGain", "FEGFrame"}));
}

TEST_F(FilterPage, LightsTheHandleOfTheControlUnderThePointer)
{
    int time = 20;
    for (const char* name : {"Hold", "Attack", "Decay1", "Decay2", "Release"})
        setNamedValue(memory, QStringLiteral("FCkVoiceElementParam8/kFeg%1Time").arg(name), ++time, part);
    // The table above has filterDistance visible for DualLPF, so the second handle has a control
    // that can light it.
    setNamedValue(memory, "FCkVoiceElementParam8/kFilterType", DualLPF, part);

    // Each control lights a handle in at most one of the graphs. The expected value is -1 where
    // none is lit, as in both graphs for filterGain and fegDepth.
    const struct {
        const char* control;
        int filterPoint;
        int envelopePoint;
    } cases[] = {
        {"filterResonance", 0, -1},  {"textFilterDistance", 1, -1}, {"filterGain", -1, -1},
        {"textFegHoldLevel", -1, 0}, {"fegAttackTime", -1, 1},      {"textDecay1Time", -1, 2},
        {"fegDecay2Level", -1, 3},   {"fegReleaseTime", -1, 4},     {"fegDepth", -1, -1},
    };
    for (const auto& [name, filterPoint, envelopePoint] : cases) {
        EXPECT_EQ(litPoint(control<CFilterEdit>("filterGraph"), control(name)), filterPoint) << name;
        EXPECT_EQ(litPoint(control<CEnvelopeEdit>("filterEG"), control(name)), envelopePoint) << name;
    }
}
