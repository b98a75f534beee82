/*
 * Converts between a parameter's normalised value, from 0 to 1, and its device value, and writes
 * device values as text. Each row of the table joins a text function, a curve and the way back
 * along that curve. The curves don't clamp their results, so limiting them is left to the caller.
 */
#include "effect_framework/values/converters.h"

#include <cmath>
#include <cstdint>

namespace {

template <int width, int decimals> QString fixed(float value)
{
    return QString::asprintf("%*.*f", width, decimals, value);
}

// Cuts off the fraction, then keeps 16 bits: 2.9 becomes 2, and 32768 wraps to -32768.
int whole(float value)
{
    return static_cast<std::int16_t>(static_cast<int>(value));
}

QString integer(float value)
{
    return QString::asprintf("%d", whole(value));
}

QString threeDigits(float value)
{
    return QString::asprintf("%03d", whole(value));
}

QString twoPlaces(float value)
{
    return QString::asprintf("%2d", whole(value));
}

QString tenfold(float value)
{
    return fixed<5, 2>(value * 10);
}

QString oneToTen(float value)
{
    return fixed<5, 2>(value * 9 + 1);
}

QString levelOrOff(float value)
{
    // The comparison is exact. linear() returns the minimum itself at 0, so a range that starts at
    // -54 does reach it.
    return value == -54 ? QStringLiteral("[]") : fixed<10, 3>(value);
}

// Equal steps.

float linear(float normalised, float minimum, float maximum)
{
    return minimum + (maximum - minimum) * normalised;
}

float linearWhole(float normalised, float minimum, float maximum)
{
    const float value = linear(normalised, minimum, maximum);
    // At 0 the minimum is cut off, not rounded: a minimum of 0.5 gives 0, where rounding would
    // give 1.
    return static_cast<float>(whole(normalised == 0 ? value : std::round(value)));
}

float fromLinear(float value, float minimum, float maximum)
{
    return (value - minimum) / (maximum - minimum);
}

// Equal ratios, as for frequencies.

float exponential(float normalised, float minimum, float maximum)
{
    // Both ends must have the same sign, and neither may be 0. From 20 to 20000, the middle, 0.5,
    // gives about 632.
    return minimum * std::exp(std::log(maximum / minimum) * normalised);
}

float fromExponential(float value, float minimum, float maximum)
{
    return std::log(value / minimum) / std::log(maximum / minimum);
}

float fastExponential(float normalised, float minimum, float maximum)
{
    // The power lifts the middle: 0.5 becomes about 0.637, so a range of 20 to 20000 gives about
    // 1630 there.
    return exponential(std::pow(normalised, 0.65F), minimum, maximum);
}

float fromFastExponential(float value, float minimum, float maximum)
{
    // A value below the minimum makes the base negative and the result NaN, which normalise() in
    // the storage turns into 0.
    return std::pow(fromExponential(value, minimum, maximum), 1 / 0.65F);
}

float slowExponential(float normalised, float minimum, float maximum)
{
    return exponential(std::pow(normalised, 1.164F), minimum, maximum);
}

float fromSlowExponential(float value, float minimum, float maximum)
{
    return std::pow(fromExponential(value, minimum, maximum), 1 / 1.164F);
}

// From 0.1 to 10, for every range.

float factor(float normalised, float, float)
{
    return std::pow(10.0F, (normalised - 0.5F) * 2);
}

float fromFactor(float value, float, float)
{
    return std::log10(value) / 2 + 0.5F;
}

} // namespace

const ConverterRecord standardConverters[18] = {
    {fixed<10, 3>, linear, fromLinear},
    {fixed<10, 2>, linear, fromLinear},
    {fixed<6, 2>, linear, fromLinear},
    {fixed<5, 2>, linear, fromLinear},
    {fixed<5, 1>, linear, fromLinear},
    {integer, linearWhole, fromLinear},
    {threeDigits, linearWhole, fromLinear},
    {twoPlaces, linearWhole, fromLinear},
    {fixed<10, 3>, exponential, fromExponential},
    {fixed<5, 2>, exponential, fromExponential},
    {fixed<6, 2>, exponential, fromExponential},
    {fixed<10, 2>, exponential, fromExponential},
    {tenfold, linear, fromLinear},
    {oneToTen, linear, fromLinear},
    {fixed<5, 2>, factor, fromFactor},
    {levelOrOff, linear, fromLinear},
    {fixed<5, 2>, fastExponential, fromFastExponential},
    {fixed<5, 2>, slowExponential, fromSlowExponential},
};
