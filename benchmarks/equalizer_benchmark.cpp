#include <QApplication>
#include <benchmark/benchmark.h>

#include "support/fake_memory_interface.h"
#include "widgets/equalizer/CMasterEqCurve.h"

namespace {

constexpr int Bands = 5;

// Five bands on 210 points, as after each step of a drag.
void repaintAnEqualizer(benchmark::State& state)
{
    FakeMemoryInterface memory;
    QStringList names;
    for (int band = 0; band < Bands; ++band) {
        const QString name = QString("Eq%1/").arg(band);
        memory.add(name + "kGain", {52, 76, 70});
        memory.add(name + "kFrequency", {4, 58, 10 + 10 * band});
        memory.add(name + "kQ", {1, 120, 10});
        memory.add(name + "kShape", {0, 1, 0});
        names << name + "kGain" << name + "kFrequency" << name + "kQ" << name + "kShape";
    }
    CMasterEqCurve curve;
    curve.resize(242, 103);
    curve.setGraphArea({18, 10, 210, 79});
    curve.setGainMin(-24);
    curve.setGainMax(24);
    curve.setRatioValue(3.8);
    curve.setBandCount(Bands);
    curve.setNamedAddress(names.join(';'));
    memory.bind(&curve);

    QPixmap screen(curve.size() * curve.devicePixelRatio());
    screen.setDevicePixelRatio(curve.devicePixelRatio());
    int step = 0;
    for (auto _ : state) {
        memory.setValue("Eq2/kGain", 52 + step++ % 24);
        curve.render(&screen);
    }
}

BENCHMARK(repaintAnEqualizer)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
