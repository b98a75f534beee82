/*
 * Times the main window as a user drives it: a press on an entry, or a change of part, drum key or
 * effect type, up to the handled events that paint the result. Page choices get a new Editor and
 * an empty pixmap cache for each iteration, so they include what a page costs at first sight. The
 * other cases keep one Editor for the whole loop and time only repeated changes. Entries are
 * object names of buttons, so a renamed button must also be renamed in the registrations at the
 * end.
 */
#include <benchmark/benchmark.h>

#include <QAbstractButton>
#include <QPixmapCache>
#include <QStackedWidget>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/shell/main_window.h"
#include "widgets/value_fields/CTextSlider.h"
#include "widgets/value_fields/CVPopup.h"

// The main window in use, with the pages in view.

namespace {

struct Editor {
    Editor()
    {
        window.Attach(&framework.memory());
        window.selectMultiPart(0, true);
        window.screenShift(true);
        window.show();
        // The window's own first painting happens here, before a benchmark starts to measure.
        QCoreApplication::processEvents();
    }
    void press(const char* entry)
    {
        // The click runs its slots at once, but painting waits for the event loop. The name must
        // exist in the window, because findChild returns null for an unknown one.
        window.findChild<QAbstractButton*>(entry)->click();
        QCoreApplication::processEvents(); // paints the page
    }

    // Members are destroyed in reverse order, so the window goes before the framework whose memory
    // it is attached to.
    ConnectedFramework framework;
    MainEditorIEditorExtensions window{nullptr, nullptr};
};

// Measures from the click until the page is painted, for the first time since the program was started.
template <class Prepare> void measureChoice(benchmark::State& state, const char* entry, Prepare showEntry)
{
    for (auto _ : state) {
        state.PauseTiming();
        // Pictures that an earlier iteration left in the cache would make this one faster.
        QPixmapCache::clear();
        {
            // The inner block ends the Editor's life while the clock is paused, so neither
            // building nor destroying it counts.
            Editor editor;
            showEntry(editor);
            state.ResumeTiming();
            editor.press(entry);
            state.PauseTiming();
        }
        // The next PauseTiming, or the end of the loop, needs a running clock to stop.
        state.ResumeTiming();
    }
}

// Chooses a page. Some entries are only visible after their group was chosen.
void choosePage(benchmark::State& state, const char* entry, const char* group = nullptr)
{
    // The group is pressed while the clock is paused, so only the entry inside it is measured.
    measureChoice(state, entry, [group](Editor& editor) {
        if (group)
            editor.press(group);
    });
}

// Chooses a common page. If this is the page that is shown at first, another one must be chosen before it.
void chooseCommonPage(benchmark::State& state, const char* entry, const char* before = nullptr)
{
    measureChoice(state, entry, [before](Editor& editor) {
        editor.window.selectMultiCommon();
        QCoreApplication::processEvents();
        if (before)
            editor.press(before);
    });
}

void changePart(benchmark::State& state, const char* entry, const char* group = nullptr)
{
    Editor editor;
    if (group)
        editor.press(group);
    editor.press(entry);
    int part = 0;
    for (auto _ : state) {
        // The Editor starts at part 0, so the first step selects 1 and each later one a different
        // part: after 15 comes 16 % 16 = 0.
        editor.window.selectMultiPart(++part % 16);
        QCoreApplication::processEvents();
    }
}

void changeDrumKey(benchmark::State& state, const char* entry)
{
    Editor editor;
    EditorMemory& memory = editor.framework.memory();
    memory.setValue("kMultiPartVoice/kBankSelectMsb", 0x3F);
    memory.setValue("kMultiPartVoice/kBankSelectLsb", 0x20);
    memory.setValue("kMultiPartVoice/kProgramNumber", 1);
    QCoreApplication::processEvents();
    editor.press(entry);
    const auto& shownKey = *editor.window.findChild<CTextSlider*>("textDrumKey");
    int key = 0;
    for (auto _ : state) {
        // Keys run from 1 to 72 and then on from 0, so each step differs from the one before and
        // the wait can tell the new value from the previous one.
        key = (key + 1) % 73;
        memory.setValue("kEditorState/kSelectElement", key);
        waitUntil([&] { return shownKey.value() == key; });
        QCoreApplication::processEvents(); // paints the page
    }
}

// Measures until the dials of the new type are painted.
void changeEffectType(benchmark::State& state)
{
    Editor editor;
    editor.press("selectPartCommonEffect");
    // The search for the type field and the dials starts at the page now in view, because other
    // pages of the stack may hold children that match as well.
    const QWidget& parameters = *editor.window.findChild<QStackedWidget*>("stackEffectParam")->currentWidget();
    auto& types = *parameters.findChild<CVPopup*>("effectType");
    const auto& dials = *parameters.findChild<QStackedWidget*>();
    for (auto _ : state) {
        // Steps through the types and returns from the greatest to the least, so each iteration
        // sets another one as long as there are two.
        types.setValue(types.value() == types.maximum() ? types.minimum() : types.value() + 1);
        // Qt does not paint a widget whose updates are disabled, so the painting below has to wait
        // for them.
        waitUntil([&] { return dials.updatesEnabled(); });
        QCoreApplication::processEvents();
    }
}

// The second argument only names the case in the report, and the rest go to the function.
BENCHMARK_CAPTURE(choosePage, Arpeggiator, "selectPartCommonArpeggiator")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, ControlSet, "selectPartCommonControlSet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, LFO, "selectPartCommonLFO")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, Effect, "selectPartCommonEffect")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, OscillatorPitch, "selectElementOscillatorPitch")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, FilterTypeFEG, "selectElementFilter")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, FilterScale, "selectElementFilterScale", "selectElementFilter")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, AmplitudeScale, "selectElementAmplitudeScale", "selectElementAmplitude")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, AmplitudeLevelPanAEG, "selectElementAmplitude")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, LFOEQ, "selectElementLFOEQ")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, AllElements, "selectNormalElementAll")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chooseCommonPage, MicroTuning, "selectGlobalSettingsMicroTuning")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chooseCommonPage, ControllerAssign, "selectGlobalSettingsControllerAssign",
                  "selectMultiCommonMultiName")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chooseCommonPage, MultiEffect, "selectMultiCommonEffect", "selectMultiCommonMultiName")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chooseCommonPage, MasterFXEQ, "selectMultiCommonMasterFXEQ")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(chooseCommonPage, MultiName, "selectMultiCommonMultiName")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, General, "selectPartCommonGeneral")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, Arpeggiator, "selectPartCommonArpeggiator")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, ControlSet, "selectPartCommonControlSet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, LFO, "selectPartCommonLFO")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, Effect, "selectPartCommonEffect")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, OscillatorPitch, "selectElementOscillatorPitch")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, FilterTypeFEG, "selectElementFilter")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, FilterScale, "selectElementFilterScale", "selectElementFilter")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AmplitudeScale, "selectElementAmplitudeScale", "selectElementAmplitude")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AmplitudeLevelPanAEG, "selectElementAmplitude")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, LFOEQ, "selectElementLFOEQ")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AllElements, "selectNormalElementAll")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changeDrumKey, Effect, "selectPartCommonEffect")->Unit(benchmark::kMillisecond);
BENCHMARK(changeEffectType)->Unit(benchmark::kMillisecond);

} // namespace
