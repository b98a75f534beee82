#include "widgets/equalizer/response_curves.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <limits>

namespace {

using Complex = std::complex<double>;

constexpr int StepsBelow = 240;
constexpr double StepsPerDecade = 80;
constexpr double LevelsPerDecibel = 512;

constexpr std::array PeakQs = {0.1,  0.11, 0.12, 0.14, 0.16, 0.18, 0.2,  0.22, 0.25, 0.28, 0.32, 0.35, 0.4,
                               0.45, 0.5,  0.56, 0.63, 0.7,  0.8,  0.9,  1.0,  1.1,  1.2,  1.4,  1.6,  1.8,
                               2.0,  2.2,  2.5,  2.8,  3.2,  3.5,  4.0,  4.5,  5.0,  5.6,  6.3,  7.0,  8.0,
                               9.0,  10.0, 11.0, 12.0, 13.0, 14.0, 15.0, 16.0, 17.0, 18.0, 19.0, 20.0, 21.0,
                               22.0, 23.0, 24.0, 25.0, 26.0, 27.0, 28.0, 29.0, 30.0, 31.0};

constexpr std::array QsOfDecade = {1.0, 1.1, 1.25, 1.4, 1.6, 1.8, 2.0, 2.2, 2.5, 2.8,
                                   3.2, 3.5, 4.0,  4.5, 5.0, 5.6, 6.3, 7.0, 8.0, 9.0};
constexpr int ShortSeries = 45; // 0.1 to 16
constexpr int LongSeries = 57;  // 0.1 to 63

double seriesQ(int number)
{
    const int count = static_cast<int>(QsOfDecade.size());
    return QsOfDecade[number % count] * std::pow(10, number / count - 1);
}

double amplitude(double decibels)
{
    return std::pow(10, decibels / 20);
}

double decibels(const Complex& transfer)
{
    return 20 * std::log10(std::abs(transfer));
}

// Each function gives the decibels at s = jw, where w is 1 at the filter's own frequency.
template <class Function> ResponseCurve compute(Function decibelsAt)
{
    using Limits = std::numeric_limits<short>;
    ResponseCurve curve;
    for (int steps = -StepsBelow;; ++steps) {
        const double level =
            std::round(LevelsPerDecibel * decibelsAt(Complex(0, std::pow(10, steps / StepsPerDecade))));
        if (steps > 0 && level == 0)
            return curve;
        curve.levels.push_back(static_cast<short>(std::clamp<double>(level, Limits::min(), Limits::max())));
    }
}

template <size_t Count, class Function>
const ResponseCurve& computedOnce(std::array<ResponseCurve, Count>& curves, int index, Function decibelsAt)
{
    ResponseCurve& curve = curves[index];
    if (curve.levels.empty())
        curve = compute(decibelsAt);
    return curve;
}

} // namespace

double ResponseCurve::at(double steps) const
{
    const double place = std::max(steps + StepsBelow, 0.0);
    const auto index = static_cast<size_t>(place);
    if (index >= levels.size())
        return 0;
    const double next = index + 1 < levels.size() ? levels[index + 1] : 0;
    return std::lerp(levels[index], next, place - static_cast<double>(index));
}

const ResponseCurve& peakCurve(int qIndex, int gain)
{
    static std::array<ResponseCurve, PeakQs.size() * MaxPeakDecibels> curves;
    qIndex = std::clamp<int>(qIndex, 0, PeakQs.size() - 1);
    gain = std::clamp(gain, 1, MaxPeakDecibels);
    return computedOnce(curves, qIndex * MaxPeakDecibels + gain - 1, [&](const Complex& s) {
        const double q = PeakQs[qIndex];
        return decibels((s * s + s * amplitude(gain) / q + 1.0) / (s * s + s / q + 1.0));
    });
}

const ResponseCurve& firstOrderShelfCurve(int halfDecibels)
{
    static std::array<ResponseCurve, 37> curves;
    halfDecibels = std::clamp<int>(halfDecibels, 1, curves.size() - 1);
    return computedOnce(curves, halfDecibels,
                        [&](const Complex& s) { return decibels((s + amplitude(halfDecibels / 2.0)) / (s + 1.0)); });
}

const ResponseCurve& secondOrderShelfCurve(int halfDecibels)
{
    static std::array<ResponseCurve, 71> curves;
    halfDecibels = std::clamp<int>(halfDecibels, 1, curves.size() - 1);
    return computedOnce(curves, halfDecibels, [&](const Complex& s) {
        return 2 * decibels((s + amplitude(halfDecibels / 4.0)) / (s + 1.0));
    });
}

const ResponseCurve& firstOrderHighPassCurve()
{
    static const ResponseCurve curve = compute([](const Complex& s) { return decibels(s / (s + 1.0)); });
    return curve;
}

const ResponseCurve& secondOrderHighPassCurve(int qIndex)
{
    static std::array<ResponseCurve, ShortSeries> curves;
    const int number = std::clamp(qIndex / 2, 0, ShortSeries - 1);
    return computedOnce(curves, number,
                        [&](const Complex& s) { return decibels(s * s / (s * s + s / seriesQ(number) + 1.0)); });
}

const ResponseCurve& notchCurve(int qIndex)
{
    static std::array<ResponseCurve, LongSeries> curves;
    const int number = std::clamp(qIndex / 2, 0, LongSeries - 1);
    return computedOnce(curves, number, [&](const Complex& s) {
        return decibels((s * s + 1.0) / (s * s + s / seriesQ(number) + 1.0));
    });
}

const ResponseCurve& bellCurve(int qIndex)
{
    static std::array<ResponseCurve, ShortSeries> curves;
    const int number = std::clamp(qIndex / 2, 0, ShortSeries - 1);
    return computedOnce(curves, number, [&](const Complex& s) {
        const Complex bandPass = s / seriesQ(number) / (s * s + s / seriesQ(number) + 1.0);
        return std::log2(1 + std::abs(bandPass));
    });
}
