/*
 * Computes how loud a modelled reverb is over time by stretching a measured one. The constructor
 * turns the straight build-up and the exponential segments of a Reference into a table of
 * decibels. The setters for time, room size and decay clamp their value and call updateKnee(),
 * which derives the scales from a wanted time to a measured one. envelopeAt() applies these scales
 * and reads the table through decibelsAt(), and sampleEnvelope() calls it for a row of evenly
 * spaced moments.
 */
#include "effect_addons/reverb/reverb_curve.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float samplesPerMillisecond = 44.1F;
constexpr int segmentLength = 4000; // samples

// A part of the envelope in which the level falls or rises evenly in decibels.
struct Segment {
    // The level at the segment's start. After 4000 samples it has reached that of the next
    // segment: 21268 * exp(-8.5859108e-05 * 4000) is about 15086.
    float amplitude;
    float rate; // the change for each sample, as a natural logarithm
};

constexpr Segment hallSegments[] = {
    {21268, -8.5859108e-05}, {15086, -5.5616089e-05}, {12077, -3.6750029e-05}, {10426, -2.859895e-05},
    {9299, -9.6546908e-05},  {6320, -0.0001023373},   {4197, -7.4134252e-05},  {3120, -0.000141996},
    {1768, -0.00014447029},  {992, -3.1946889e-05},   {873, -8.717215e-05},    {616, -3.38471e-05},
    {538, -6.9761343e-05},   {407, -6.0905521e-05},   {319, -2.296696e-05},    {291, -5.4500539e-05},
    {234, -1.770651e-05},    {218, -8.1592316e-06},   {211, -2.620852e-05}};
constexpr Segment roomSegments[] = {
    {24015, -0.000244}, {9051, -0.000323}, {2489, -0.00032}, {691, -0.000324}, {189, -0.000318}};

float decibels(float amplitude)
{
    // The logarithm of 0 is minus infinity, so silence gets a finite level instead.
    return amplitude > 0 ? 20 * std::log10(amplitude) : -100;
}

// Converts a value of the device into its time. The steps become larger and larger.
float seconds(int index)
{
    // Steps of 0.1 s lead to 5 s, steps of 0.5 s to 10 s and steps of 1 s to 20 s: 26 gives 2.9,
    // 57 gives 10 and 67 gives 20.
    if (index < 48)
        return 0.3F + 0.1F * static_cast<float>(index);
    if (index < 58)
        return 5.5F + 0.5F * static_cast<float>(index - 48);
    return index < 68 ? static_cast<float>(index - 47) : index == 68 ? 25 : 30;
}

float initialDelay(int index)
{
    // Rounds to a tenth of a millisecond: 0 gives 0.1, 64 gives 100.8 and 127 gives 200.
    return std::floor((0.1F + static_cast<float>(index) * 199.9F / 127) * 10 + 0.5F) / 10;
}

} // namespace

struct AnxReverbCurve::Reference {
    int onset;   // samples until the tail begins
    // Multiplied by the onset it must give the first segment's amplitude, or the level jumps
    // there: 2.5939751 * 8199 is about 21268.
    float slope; // the slope of the build-up, for each sample
    std::span<const Segment> segments;
    int timeIndex; // the parameters with which the reverb was measured
    int roomSize;
    int decay;

    float onsetTime() const { return static_cast<float>(onset) / samplesPerMillisecond; }

    float amplitudeAt(int sample) const
    {
        if (sample <= onset)
            return slope * static_cast<float>(sample);
        // After the last segment the index stays there, so that segment's fall simply goes on.
        const int index = std::min((sample - onset) / segmentLength, static_cast<int>(segments.size()) - 1);
        const Segment& segment = segments[index];
        return segment.amplitude * std::exp(segment.rate * static_cast<float>(sample - onset - segmentLength * index));
    }

    float reverbTime(int timeIndex, int size) const
    {
        const int larger = size - roomSize;
        const float factor = std::pow(larger < 0 ? 0.965F : 1.035F, static_cast<float>(std::abs(larger)));
        return std::floor(factor * seconds(timeIndex) * 1000 + 0.5F);
    }
};

const AnxReverbCurve::Reference& AnxReverbCurve::referenceOf(Kind kind)
{
    static constexpr Reference hall{8199, 2.5939751F, hallSegments, 26, 30, 51};
    static constexpr Reference room{2808, 8.55235F, roomSegments, 2, 19, 26};
    return kind == Hall ? hall : room;
}

AnxReverbCurve::AnxReverbCurve(Kind kind)
    : m_reference(referenceOf(kind)), m_timeIndex(m_reference.timeIndex), m_roomSize(m_reference.roomSize),
      m_decay(m_reference.decay), m_initialDelay(initialDelay(0))
{
    const auto tail = static_cast<float>(m_reference.segments.size() * segmentLength);
    m_decibels.resize(static_cast<std::size_t>(tail / samplesPerMillisecond + m_reference.onsetTime()));
    for (std::size_t time = 1; time < m_decibels.size(); ++time)
        m_decibels[time] =
            decibels(m_reference.amplitudeAt(static_cast<int>(static_cast<float>(time) * samplesPerMillisecond)));
    // The amplitude at time 0 is 0, and its -100 dB would distort the interpolation in the first
    // millisecond. The entry continues the line through the next two instead.
    m_decibels[0] = 2 * m_decibels[1] - m_decibels[2];
    updateKnee();
}

void AnxReverbCurve::setReverbTime(int value)
{
    m_timeIndex = std::clamp(value, 0, 69);
    updateKnee();
}

void AnxReverbCurve::setInitialDelay(int value)
{
    // Needs no updateKnee(), because the delay only shifts the moments in sampleEnvelope().
    m_initialDelay = initialDelay(std::clamp(value, 0, 127));
}

void AnxReverbCurve::setRoomSize(int value)
{
    m_roomSize = std::clamp(value, 0, 31);
    updateKnee();
}

void AnxReverbCurve::setDecay(int value)
{
    m_decay = std::clamp(value, 0, 63);
    updateKnee();
}

float AnxReverbCurve::reverbTime() const
{
    return m_reference.reverbTime(m_timeIndex, m_roomSize);
}

void AnxReverbCurve::updateKnee()
{
    const float onset = m_reference.onsetTime();
    const float measuredTime = m_reference.reverbTime(m_reference.timeIndex, m_reference.roomSize);
    const float measuredShare = onset / measuredTime; // the build-up's share
    // The limit keeps 1 - share, a divisor below, at 0.6 or more.
    const float share =
        std::min(measuredShare * std::exp(0.044F * static_cast<float>(m_decay - m_reference.decay)), 0.4F);
    m_knee = reverbTime() * share;
    m_buildUpScale = onset / m_knee;
    // With the offset this maps the knee to the measured onset, and reverbTime() to measuredTime.
    m_tailScale = (1 - measuredShare) * (measuredTime / reverbTime()) / (1 - share);
    m_tailOffset = onset - m_tailScale * m_knee;
}

float AnxReverbCurve::decibelsAt(float time) const
{
    // The time must not be negative, since it becomes an unsigned index.
    const auto index = static_cast<std::size_t>(time);
    const std::size_t last = m_decibels.size() - 1;
    if (index < last)
        return std::lerp(m_decibels[index], m_decibels[index + 1], time - static_cast<float>(index));
    constexpr float decibelsPerNeper = 8.685889638F;
    const float fall = m_reference.segments.back().rate * samplesPerMillisecond * decibelsPerNeper;
    return m_decibels[last] + (time - static_cast<float>(m_decibels.size())) * fall;
}

float AnxReverbCurve::envelopeAt(float time) const
{
    // The tail is shown in decibels, with 30 as 0 and 90 as 1. The hall's peak of 21268 is 86.55
    // dB and gives 0.94.
    if (time > m_knee)
        return std::clamp((decibelsAt(time * m_tailScale + m_tailOffset) - 30) / 60, 0.0F, 1.0F);
    // The build-up is shown as a ratio of amplitudes, so it rises in a straight line.
    const float loudest = m_decibels[static_cast<std::size_t>(m_reference.onsetTime())];
    return std::pow(10.0F, (decibelsAt(time * m_buildUpScale) - loudest) / 20);
}

void AnxReverbCurve::sampleEnvelope(std::span<float> levels, float interval) const
{
    // The remainder puts a whole number of intervals between the first sample and the knee. With a
    // knee at 185.9, a delay of 0.1 and an interval of 66.7, sampling begins at 52.6 and the third
    // sample meets the knee.
    float time = std::fmod(m_knee + m_initialDelay, interval) - m_initialDelay;
    for (float& level : levels) {
        level = time < 0 ? 0 : envelopeAt(time);
        time += interval;
    }
}
