/*
 * Holds the name, range and display texts of common effect parameters in one place, so that an
 * effect's row only adds a number and the preset values. A parameter has no row number of its own,
 * because its place can differ between effects. Narrowing a range here affects each effect that
 * uses the parameter, so check that their preset values still fit.
 */
#pragma once

#include "cma/tables/effect_rows.h"

// Parameters that several effects have.
namespace CMA::effects {

inline constexpr Parameter diffusion{"Diffusion", 0, 10};
inline constexpr Parameter initialDelay{"Initial Delay", 0, 127, texts::initialDelays};
inline constexpr Parameter hpfCutoff{"HPF Cutoff", 0, 52, texts::frequencies};
// It shares the frequencies table with hpfCutoff, but the ranges only overlap from 34 to 52. A
// value that suits one filter may be out of range for the other.
inline constexpr Parameter lpfCutoff{"LPF Cutoff", 34, 60, texts::frequencies};
inline constexpr Parameter reverbTime{"Reverb Time", 0, 69, texts::reverbTimes};
inline constexpr Parameter reverbDelay{"Reverb Delay", 0, 127, texts::initialDelays};
inline constexpr Parameter density{"Density", 0, 4};
inline constexpr Parameter erRevBalance{"ER/Rev Balance", 1, 127, texts::reflectionBalances, 64};
inline constexpr Parameter feedbackHighDamp{"Feedback High Damp", 1, 10, texts::tenths};
inline constexpr Parameter feedbackLevel{"Feedback Level", 1, 127, texts::offsets, 64};
// The name is the same as that of initialDelay, and so are the texts. Only the upper limit
// differs, 63 instead of 127, so the displayed name doesn't tell which of the two an effect uses.
inline constexpr Parameter shortInitialDelay{"Initial Delay", 0, 63, texts::initialDelays};
inline constexpr Parameter dryWetBalance{"Dry/Wet Balance", 1, 127, texts::dryWetBalances, 64};
inline constexpr Parameter shortReverbDelay{"Reverb Delay", 0, 63, texts::initialDelays};
inline constexpr Parameter eqLowFrequency{"EQ Low Frequency", 4, 40, texts::frequencies};
// 64 is the middle of the range, with twelve steps on either side.
inline constexpr Parameter eqLowGain{"EQ Low Gain", 52, 76, texts::decibels, 64};
inline constexpr Parameter eqHighFrequency{"EQ High Frequency", 28, 58, texts::frequencies};
inline constexpr Parameter eqHighGain{"EQ High Gain", 52, 76, texts::decibels, 64};
inline constexpr Parameter lag{"Lag", 1, 127, texts::milliseconds, 64};
inline constexpr Parameter lfoSpeed{"LFO Speed", 0, 127, texts::lfoSpeeds};
inline constexpr Parameter pmDepth{"PM Depth", 0, 127};
inline constexpr Parameter delayOffset{"Delay Offset", 0, 127, texts::delayOffsets};
inline constexpr Parameter eqMidFrequency{"EQ Mid Frequency", 14, 54, texts::frequencies};
inline constexpr Parameter eqMidGain{"EQ Mid Gain", 52, 76, texts::decibels, 64};
inline constexpr Parameter eqMidWidth{"EQ Mid Width", 1, 120, texts::tenths};
inline constexpr Parameter inputMode{"Input Mode", 0, 1, texts::monoStereo};
inline constexpr Parameter amDepth{"AM Depth", 0, 127};
inline constexpr Parameter lfoDepth{"LFO Depth", 0, 127};
inline constexpr Parameter manual{"Manual", 0, 127};
inline constexpr Parameter depth{"Depth", 0, 127};
inline constexpr Parameter feedback{"Feedback", 0, 127};
inline constexpr Parameter sensitivity{"Sensitivity", 0, 127};
inline constexpr Parameter attackTime{"Attack Time", 0, 127, texts::dynamicAttacks};
inline constexpr Parameter releaseTime{"Release Time", 0, 127, texts::dynamicReleases};
inline constexpr Parameter releaseCurve{"Release Curve", 0, 127};
inline constexpr Parameter direction{"Direction", 0, 1, texts::upDown};
inline constexpr Parameter thresholdLevel{"Threshold Level", 0, 127};
inline constexpr Parameter levelOffset{"Level Offset", 0, 127};
inline constexpr Parameter drive{"Drive", 0, 127};
inline constexpr Parameter outputLevel{"Output Level", 0, 127};
inline constexpr Parameter bottom{"Bottom", 0, 127};
inline constexpr Parameter top{"Top", 0, 127};
inline constexpr Parameter resonanceOffset{"Resonance Offset", 40, 88, texts::halves, 64};
inline constexpr Parameter wahType{"Type", 0, 3, texts::wahTypes};
inline constexpr Parameter overdrive{"Overdrive", 0, 80, texts::overdriveDecibels};
// Here 64 isn't the middle: there are forty steps below it and twenty above.
inline constexpr Parameter output{"Output", 24, 84, texts::halfDecibels, 64};
inline constexpr Parameter modSpeed{"Mod Speed", 0, 127};

} // namespace CMA::effects
