/*
 * Times the painting of a dial and an equalizer curve, and the opening of a value list, all fed by
 * a FakeMemoryInterface. The first two render into a pixmap made once by screenFor, so they need
 * neither a shown window nor the event loop to paint. The list does need the event loop, which is
 * why its benchmark handles events.
 */
#include <QApplication>
#include <benchmark/benchmark.h>

#include "support/fake_memory_interface.h"
#include "utilities/picture.h"
#include "widgets/equalizer/CMasterEqCurve.h"
#include "widgets/value_fields/CPopupDial.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

constexpr int Bands = 5;

// Pixels are the logical size times the ratio: a 31 by 31 dial at ratio 2 gets 62 by 62. Setting
// the ratio lets widgets paint in logical units.
QPixmap screenFor(const QWidget& widget)
{
    QPixmap screen(widget.size() * widget.devicePixelRatio());
    screen.setDevicePixelRatio(widget.devicePixelRatio());
    return screen;
}

// Repaints a dial as after each step of a drag.
void repaintADial(benchmark::State& state)
{
    FakeMemoryInterface memory;
    memory.add("Part/kVolume", {0, 127, 64});
    CPopupDial dial;
    dial.resize(31, 31);
    dial.setCombinedImage(picture(":/img/common/cukv_knb_l_center.png"));
    dial.setnSubImages(121);
    dial.setNamedAddress("Part/kVolume");
    memory.bind(&dial);

    QPixmap screen = screenFor(dial);
    int step = 0;
    for (auto _ : state) {
        memory.setValue("Part/kVolume", step++ % 128);
        dial.render(&screen);
    }
}

BENCHMARK(repaintADial)->Unit(benchmark::kMicrosecond);

// Repaints five bands on 210 points, as after each step of a drag.
void repaintAnEqualizer(benchmark::State& state)
{
    FakeMemoryInterface memory;
    QStringList names;
    for (int band = 0; band < Bands; ++band) {
        const QString name = QString("Eq%1/").arg(band);
        memory.add(name + "kGain", {52, 76, 70});
        // Gives frequencies 10, 20, 30, 40 and 50, within the limits 4 and 58.
        memory.add(name + "kFrequency", {4, 58, 10 + 10 * band});
        memory.add(name + "kQ", {1, 120, 10});
        memory.add(name + "kShape", {0, 1, 0});
        // The curve gets a single address, in which each band's four names follow in this order.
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

    QPixmap screen = screenFor(curve);
    int step = 0;
    for (auto _ : state) {
        // Runs from 52 to 75, within the limits of the gain, and changes only the middle band.
        memory.setValue("Eq2/kGain", 52 + step++ % 24);
        curve.render(&screen);
    }
}

BENCHMARK(repaintAnEqualizer)->Unit(benchmark::kMicrosecond);

// Measures from the click until the list is on the screen.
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
        // Closing is needed before the next opening, but not measured.
        state.PauseTiming();
        popup.popupClose();
        QApplication::processEvents();
        state.ResumeTiming();
    }
}

BENCHMARK(openAValueList)->Arg(2000)->Unit(benchmark::kMillisecond);

} // namespace
