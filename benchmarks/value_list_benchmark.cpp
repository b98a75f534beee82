/*
 * Times how quickly a value field opens its list of 2000 values, in a program of its own that
 * needs no display.
 */
#include <QApplication>
#include <benchmark/benchmark.h>

#include "support/fake_memory_interface.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

// From the click to the list on the screen.
void openAValueList(benchmark::State& state)
{
    FakeMemoryInterface memory;
    memory.add("Part/kWave", {0, static_cast<int>(state.range(0)) - 1, 1000});
    CVPopup popup;
    popup.setSelectRect({0, 0, 80, 11});
    popup.setPopupGeometry({-2, -78, 99, 173});
    popup.setTrim(true);
    popup.setNamedAddress("Part/kWave");
    memory.bind(&popup);

    for (auto _ : state) {
        popup.openConfirm();
        QApplication::processEvents();
        // Closing the list is left out of the time, and its events are handled so that they do not
        // fall into the next opening.
        state.PauseTiming();
        popup.popupClose();
        QApplication::processEvents();
        state.ResumeTiming();
    }
}

BENCHMARK(openAValueList)->Arg(2000)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    // QApplication picks its platform when it is constructed, so this comes first.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
