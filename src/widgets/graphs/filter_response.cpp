#include "widgets/graphs/filter_response.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

enum Shape { Open, LowPass, HighPass, BandPass, BandReject, OnePole };
enum Frequency { Cutoff, Second };
enum Damping { ByResonance, Fixed };
enum Connection { InSeries, Parallel };
enum Controls { NoControl, CutoffOnly, Resonance, ResonanceAndDistance };

struct SectionKind {
    Shape shape = Open;
    Frequency frequency = Cutoff;
    Damping damping = ByResonance;
};

struct FilterKind {
    Controls controls;
    Connection connection;
    SectionKind first;
    SectionKind second;
};

constexpr std::array<FilterKind, Thru + 1> Filters{{
    {Resonance, InSeries, {LowPass, Cutoff, ByResonance}, {LowPass, Cutoff, ByResonance}},                  // Lpf24D
    {Resonance, InSeries, {LowPass, Cutoff, ByResonance}, {LowPass, Cutoff, Fixed}},                        // Lpf24A
    {Resonance, InSeries, {LowPass, Cutoff, ByResonance}, {OnePole, Cutoff, ByResonance}},                  // Lpf18
    {Resonance, InSeries, {LowPass, Second, ByResonance}, {OnePole, Cutoff, ByResonance}},                  // Lpf18S
    {Resonance, InSeries, {LowPass, Cutoff, ByResonance}, {}},                                              // Lpf12
    {CutoffOnly, InSeries, {OnePole, Cutoff, ByResonance}, {}},                                             // Lpf6
    {Resonance, InSeries, {HighPass, Cutoff, ByResonance}, {HighPass, Cutoff, ByResonance}},                // Hpf24D
    {Resonance, InSeries, {HighPass, Cutoff, ByResonance}, {}},                                             // Hpf12A
    {Resonance, InSeries, {BandPass, Cutoff, ByResonance}, {BandPass, Cutoff, ByResonance}},                // Bpf12D
    {Resonance, InSeries, {LowPass, Second, Fixed}, {HighPass, Cutoff, Fixed}},                             // Bpfw
    {Resonance, InSeries, {BandPass, Cutoff, ByResonance}, {}},                                             // Bpf6
    {Resonance, InSeries, {BandReject, Cutoff, ByResonance}, {BandReject, Cutoff, ByResonance}},            // Bef12
    {Resonance, InSeries, {BandReject, Cutoff, ByResonance}, {}},                                           // Bef6
    {ResonanceAndDistance, Parallel, {LowPass, Cutoff, ByResonance}, {LowPass, Second, ByResonance}},       // DualLPF
    {ResonanceAndDistance, Parallel, {HighPass, Cutoff, ByResonance}, {HighPass, Second, ByResonance}},     // DualHPF
    {ResonanceAndDistance, Parallel, {BandPass, Cutoff, ByResonance}, {BandPass, Second, ByResonance}},     // DualBPF
    {ResonanceAndDistance, InSeries, {BandReject, Second, ByResonance}, {BandReject, Cutoff, ByResonance}}, // DualBEF
    {ResonanceAndDistance, Parallel, {LowPass, Cutoff, ByResonance}, {BandPass, Second, ByResonance}}, // Lpf12_Bpf6
    {NoControl, InSeries, {}, {}},                                                                     // Thru
}};

const FilterKind& kindOf(int type)
{
    return Filters[type >= 0 && type < Thru ? type : Thru];
}

constexpr double SampleRate = 44100;

double hertz(double frequency)
{
    return 0.88355125 * std::exp2(5 * frequency / 128);
}

double coefficient(double hertz)
{
    return 2 * std::sin(std::numbers::pi * std::min(hertz, SampleRate / 2) / SampleRate);
}

} // namespace

bool FilterResponse::hasResonance(int type)
{
    return kindOf(type).controls >= Resonance;
}

bool FilterResponse::hasDistance(int type)
{
    return kindOf(type).controls == ResonanceAndDistance;
}

FilterResponse::FilterResponse(int type, const FilterValues& values)
{
    double cutoff = hertz(values.cutoff);
    double second = 0;
    if (type == Lpf18S) {
        second = cutoff * std::exp2(3.3041666666666667);
    } else if (type == Bpfw) { // The resonance of this filter is the width of its band.
        const double halfWidth = std::exp2(2 * values.resonance / 127.0);
        second = cutoff * halfWidth;
        cutoff /= halfWidth;
    } else {
        const int distance = values.distance == 255 ? 256 : values.distance;
        second = hertz(values.cutoff + std::floor(1.6 * (distance - 128) + 0.5));
    }

    const double damping = std::pow(10, 0.01875 * (16 - values.resonance));
    const double fixedDamping = std::pow(10, 0.3);
    const auto section = [&](const SectionKind& kind) {
        return Section{kind.shape, coefficient(kind.frequency == Cutoff ? cutoff : second),
                       kind.damping == Fixed ? fixedDamping : damping};
    };
    m_first = section(kindOf(type).first);
    m_second = section(kindOf(type).second);
    m_parallel = kindOf(type).connection == Parallel;
}

FilterResponse::Complex FilterResponse::Section::response(Complex delay) const
{
    const double f = frequency;
    const Complex delay2 = delay * delay;
    const Complex twoPoles = 1.0 + (f * f + damping * f - 2) * delay + (1 - damping * f) * delay2;
    switch (shape) {
    case LowPass:
        return f * f / twoPoles;
    case HighPass:
        return (1.0 - 2.0 * delay + delay2) / twoPoles;
    case BandPass:
        return (f - f * delay) / twoPoles;
    case BandReject:
        return (1.0 + (f * f - 2) * delay + delay2) / twoPoles;
    case OnePole:
        return f / (1.0 - (1 - f) * delay);
    default:
        return 1;
    }
}

double FilterResponse::decibels(double frequency) const
{
    constexpr double Silence = -270;
    const Complex delay = std::polar(1.0, -2 * std::numbers::pi * hertz(frequency) / SampleRate);
    const Complex first = m_first.response(delay);
    const Complex second = m_second.response(delay);
    const double power = std::norm(m_parallel ? first + second : first * second);
    return power > 0 ? std::max(10 * std::log10(power), Silence) : Silence;
}
