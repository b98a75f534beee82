#include "widgets/equalizer/eq_response.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <span>

#include "widgets/equalizer/response_curves.h"

namespace {

constexpr int LevelsPerFactorTwo = 3072;
constexpr int Silence = -65536;

using Group = std::span<const SEqBand>;

double shelfLevel(const SEqBand& band, double steps)
{
    const int halfDecibels = (std::abs(band.gain) + 49) / 50;
    const ResponseCurve& curve =
        band.variant == 1 ? secondOrderShelfCurve(halfDecibels) : firstOrderShelfCurve(halfDecibels);
    return band.gain < 0 ? -curve.at(steps) : curve.at(steps);
}

double highPassLevel(const SEqBand& band, double steps)
{
    return (band.variant == 1 ? secondOrderHighPassCurve(band.qIndex) : firstOrderHighPassCurve()).at(steps);
}

// The band's level at a distance of "steps" above its frequency.
double levelOf(const SEqBand& band, double steps)
{
    const bool usesGain =
        band.shape == EqPeak || band.shape == EqBell || band.shape == EqLowShelf || band.shape == EqHighShelf;
    if (!band.enabled || band.bypass || (usesGain && band.gain == 0))
        return 0;
    switch (band.shape) {
    case EqPeak: {
        const int decibels = std::min((std::abs(band.gain) + 99) / 100, MaxPeakDecibels);
        return peakCurve(band.qIndex, decibels).at(steps) * band.gain / (decibels * 100);
    }
    case EqBell:
        return bellCurve(band.qIndex).at(steps) * band.gain / 100;
    case EqNotch:
        return notchCurve(band.qIndex).at(steps);
    case EqHighPass:
        return highPassLevel(band, steps);
    case EqLowPass:
        return highPassLevel(band, -steps);
    case EqLowShelf:
        return shelfLevel(band, steps);
    case EqHighShelf:
        return shelfLevel(band, -steps);
    default:
        return 0;
    }
}

// Adds what a band does to each point.
void addLevels(std::vector<int>& levels, const SEqPoints& axis, const SEqBand& band)
{
    const int last = static_cast<int>(levels.size()) - 1;
    const int span = axis.freqMax - axis.freqMin;
    const int center = (band.frequency - axis.freqMin) * last / span; // can lie outside the points
    for (int point = 0; point <= last; ++point)
        levels[point] +=
            static_cast<int>(std::lround(levelOf(band, static_cast<double>(point - center) * span / last)));
}

// The signals of parallel bands add up, not their levels.
void addParallelLevels(SEqPoints& points, Group group, bool absoluteSum)
{
    std::vector<double> sums(points.levels.size());
    for (const SEqBand& band : group) {
        std::vector<int> levels(points.levels.size());
        addLevels(levels, points, band);
        for (size_t i = 0; i < sums.size(); ++i)
            sums[i] += std::exp2(static_cast<double>(levels[i]) / LevelsPerFactorTwo) - (band.addsDry ? 0 : 1);
    }
    for (size_t i = 0; i < sums.size(); ++i) {
        const double sum = absoluteSum ? std::abs(sums[i]) : sums[i];
        if (sum > 0)
            points.levels[i] += static_cast<int>(std::lround(LevelsPerFactorTwo * std::log2(sum)));
        else
            points.levels[i] = Silence;
    }
}

} // namespace

bool calcEqResponse(SEqPoints& points, const SEqBands& bands)
{
    std::ranges::fill(points.levels, 0);
    for (auto first = bands.bands.begin(); first != bands.bands.end();) {
        const auto end =
            std::find_if(first, bands.bands.end(), [&](const SEqBand& band) { return band.group != first->group; });
        const Group group(first, end);
        if (std::ranges::any_of(group, [](const SEqBand& band) { return band.shape >= EqShapeCount; }))
            return false;
        if (group.size() == 1)
            addLevels(points.levels, points, group.front());
        else
            addParallelLevels(points, group, bands.absoluteSums);
        first = end;
    }
    return true;
}
