#include <QDir>
#include <QLibrary>
#include <benchmark/benchmark.h>

#include "com/com_object.h"
#include "effect_addons/wah_touch/tables.h"
#include "effect_framework/panes/front_panel.h"
#include "effect_framework/tests/effect_alone.h"
#include "include/add_on.h"

namespace {

// All of it, at the magnification given in percent.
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

// What the effects add to the start of the program.
void loadTheAddOns(benchmark::State& state)
{
    const QFileInfoList files = QDir(PLUGINS).entryInfoList({"unit_kv_anx*.so"});
    for (auto _ : state) {
        for (const QFileInfo& file : files) {
            QLibrary library(file.filePath());
            using Factory = IGenericEditorPluginInterface* (*)();
            const ComPtr<IGenericEditorPluginInterface> addOn(
                reinterpret_cast<Factory>(library.resolve("zeb_factory"))());
            benchmark::DoNotOptimize(addOn->GetDescriptorCount(nullptr));
        }
        state.PauseTiming();
        for (const QFileInfo& file : files)
            QLibrary(file.filePath()).unload();
        state.ResumeTiming();
    }
    state.counters["addOns"] = static_cast<double>(files.size());
}

BENCHMARK(loadTheAddOns)->Unit(benchmark::kMillisecond);

} // namespace
