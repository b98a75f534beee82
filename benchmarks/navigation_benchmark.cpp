#include <benchmark/benchmark.h>

#include <QAbstractButton>
#include <QPixmapCache>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/shell/main_window.h"

// The main window as people work in it, with the pages in view.

namespace {

struct Editor {
    Editor()
    {
        window.Attach(&framework.memory());
        window.selectMultiPart(0, true);
        window.screenShift(true);
        window.show();
        QCoreApplication::processEvents();
    }
    void press(const char* entry)
    {
        window.findChild<QAbstractButton*>(entry)->click();
        QCoreApplication::processEvents(); // the painting
    }

    ConnectedFramework framework;
    MainEditorIEditorExtensions window{nullptr, nullptr};
};

// From the click to the picture, for the first time since the program was started.
template <class Prepare> void measureChoice(benchmark::State& state, const char* entry, Prepare showEntry)
{
    for (auto _ : state) {
        state.PauseTiming();
        QPixmapCache::clear();
        {
            Editor editor;
            showEntry(editor);
            state.ResumeTiming();
            editor.press(entry);
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}

// Some entries show only in their group.
void choosePage(benchmark::State& state, const char* entry, const char* group = nullptr)
{
    measureChoice(state, entry, [group](Editor& editor) {
        if (group)
            editor.press(group);
    });
}

// Not the page that is shown at first, unless another one is chosen before.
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
        editor.window.selectMultiPart(++part % 16);
        QCoreApplication::processEvents();
    }
}

BENCHMARK_CAPTURE(choosePage, Arpeggiator, "selectPartCommonArpeggiator")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, ControlSet, "selectPartCommonControlSet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(choosePage, LFO, "selectPartCommonLFO")->Unit(benchmark::kMillisecond);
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
BENCHMARK_CAPTURE(chooseCommonPage, MultiName, "selectMultiCommonMultiName")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, General, "selectPartCommonGeneral")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, Arpeggiator, "selectPartCommonArpeggiator")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, ControlSet, "selectPartCommonControlSet")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, LFO, "selectPartCommonLFO")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, OscillatorPitch, "selectElementOscillatorPitch")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, FilterTypeFEG, "selectElementFilter")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, FilterScale, "selectElementFilterScale", "selectElementFilter")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AmplitudeScale, "selectElementAmplitudeScale", "selectElementAmplitude")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AmplitudeLevelPanAEG, "selectElementAmplitude")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, LFOEQ, "selectElementLFOEQ")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changePart, AllElements, "selectNormalElementAll")->Unit(benchmark::kMillisecond);

} // namespace
