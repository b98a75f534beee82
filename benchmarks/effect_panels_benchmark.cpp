#include <list>

#include <QDir>
#include <QLibrary>
#include <QWidget>
#include <benchmark/benchmark.h>

#include "com/com_object.h"
#include "effect_addons/wah_touch/tables.h"
#include "effect_framework/controls/front_panel.h"
#include "effect_framework/tests/effect_alone.h"
#include "include/add_on.h"

namespace {

// Draws a whole panel, at the magnification given in percent.
void drawAPanel(benchmark::State& state)
{
    EffectAlone wrapper(wah_touch::tables);
    JOldHoverGuiEditor panel(wrapper, wah_touch::tables);
    panel.open();
    JCanvas canvas(panelRect, static_cast<double>(state.range()) / 100);
    for (auto _ : state) {
        panel.setDirty(true);
        panel.draw(canvas);
    }
    panel.close();
}

BENCHMARK(drawAPanel)->Arg(100)->Arg(150)->Arg(200)->Unit(benchmark::kMicrosecond);

QFileInfoList addOnFiles()
{
    return QDir(PLUGINS).entryInfoList({"unit_kv_anx*.so"});
}

ComPtr<IGenericEditorPluginInterface> addOnOf(QLibrary& library)
{
    using Factory = IGenericEditorPluginInterface* (*)();
    return ComPtr<IGenericEditorPluginInterface>(reinterpret_cast<Factory>(library.resolve("zeb_factory"))());
}

// Measures from opening a panel until it is painted, with pictures that are not loaded yet. QT_SCALE_FACTOR magnifies
// it.
void openAPanelForTheFirstTime(benchmark::State& state)
{
    const QFileInfo file = addOnFiles().at(state.range());
    state.SetLabel(file.baseName().toStdString());
    QLibrary library(file.filePath());
    for (auto _ : state) {
        const ComPtr<IGenericEditorPluginInterface> addOn = addOnOf(library);
        const std::unique_ptr<QWidget> panel(addOn->CreateEditor(1, nullptr));
        benchmark::DoNotOptimize(panel->grab());
    }
    library.unload();
}

BENCHMARK(openAPanelForTheFirstTime)->DenseRange(0, 9)->Iterations(1)->Unit(benchmark::kMillisecond);

// Measures how much longer the program takes to start because of the effects.
void loadTheAddOns(benchmark::State& state)
{
    const QFileInfoList files = addOnFiles();
    for (auto _ : state) {
        std::list<QLibrary> libraries;
        for (const QFileInfo& file : files)
            benchmark::DoNotOptimize(addOnOf(libraries.emplace_back(file.filePath()))->GetDescriptorCount(nullptr));
        state.PauseTiming();
        for (QLibrary& library : libraries)
            if (!library.unload())
                state.SkipWithError("An add-on stays loaded");
        state.ResumeTiming();
    }
    state.counters["addOns"] = static_cast<double>(files.size());
}

BENCHMARK(loadTheAddOns)->Unit(benchmark::kMillisecond);

} // namespace
