/*
 * Lists the effect types that each kind of block offers and derives three exported tables from
 * each list: bank selects, categories, and parameter specs with presets. One index finds a type in
 * both the bank and the spec table, and a category marks its start with such an index. The lists
 * only point at constant effects, either whole or in the forms that sent and reverb derive from
 * them. The order of a list is therefore part of its meaning: a type inserted in the middle moves
 * the index of all those after it.
 */
#include "cma/tables/effect_types.h"

#include "cma/tables/amplifier_effects.h"
#include "cma/tables/chorus_effects.h"
#include "cma/tables/delay_effects.h"
#include "cma/tables/reverb_effects.h"
#include "cma/tables/sound_shaping_effects.h"

namespace CMA {

namespace effects {

namespace {

// All 32 parameters are unused, but there is still one preset, so a reader of the first preset
// finds one here too.
constexpr auto noEffect = withoutParameters("No Effect", {"No Template"});
constexpr auto thru = withoutParameters("Thru", {"No Template"});
constexpr auto thruL = withoutParameters("Thru", {"---"});

// clang-format off

constexpr Type reverbTypes[] = {
    {0x00, 0x00, "---",    noEffect},
    {0x01, 0x00, "Reverb", lumaPHall},
    {0x01, 0x01, "Reverb", k7Hall},
    {0x01, 0x02, "Reverb", reverb<tqmHall>},
    {0x01, 0x10, "Reverb", lumaPRoom},
    {0x01, 0x11, "Reverb", k7Room},
    {0x01, 0x12, "Reverb", reverb<tqmRoom>},
    {0x01, 0x20, "Reverb", k7Plate},
    {0x01, 0x30, "Reverb", reverb<tqmStage>},
    {0x01, 0x40, "Reverb", spaceSimulator},
};

// sent removes parameter 10 unless told otherwise, as for anxFlanger, whose mix is number 7. The
// two anxPhaser effects are listed whole, as in insertionTypes. Places don't follow the LSB:
// delayLrStereo with 0x48 comes after delayLcr with 0x50, so a place can't be worked out from the
// bank select.
constexpr Type chorusTypes[] = {
    {0x00, 0x00, "---",     noEffect},
    {0x01, 0x02, "Reverb",  sent<tqmHall>},
    {0x01, 0x12, "Reverb",  sent<tqmRoom>},
    {0x01, 0x30, "Reverb",  sent<tqmStage>},
    {0x02, 0x00, "Delay",   sent<crossDelay>},
    {0x02, 0x10, "Delay",   sent<tempoCrossDelay>},
    {0x02, 0x20, "Delay",   sent<tempoDelayMono>},
    {0x02, 0x28, "Delay",   sent<tempoDelayStereo>},
    {0x02, 0x40, "Delay",   sent<delayLr>},
    {0x02, 0x50, "Delay",   sent<delayLcr>},
    {0x02, 0x48, "Delay",   sent<delayLrStereo>},
    {0x03, 0x00, "Chorus",  sent<gChorus>},
    {0x03, 0x10, "Chorus",  sent<twoModulator>},
    {0x03, 0x20, "Chorus",  sent<tqmChorus>},
    {0x03, 0x30, "Chorus",  sent<symphonic>},
    {0x03, 0x40, "Chorus",  sent<ensembleDetune>},
    {0x04, 0x00, "Flanger", sent<anxFlanger, 7>},
    {0x04, 0x10, "Flanger", sent<classicFlanger>},
    {0x04, 0x20, "Flanger", sent<tempoFlanger>},
    {0x05, 0x00, "Phaser",  anxPhaserMono},
    {0x05, 0x10, "Phaser",  anxPhaserStereo},
    {0x05, 0x20, "Phaser",  sent<tempoPhaser>},
    {0x0D, 0x50, "Misc",    sent<earlyReflection>},
};

// There is no entry without an effect, so index 0 is already a real one. defaultMasterEffectType
// is 3, which is multiBandComp here; a type inserted before it would shift the default.
constexpr Type masterTypes[] = {
    {0x02, 0x48, "Delay",      delayLrStereo},
    {0x07, 0x30, "Distortion", compDistortionDelay},
    {0x08, 0x00, "Compressor", anxCompressor376},
    {0x08, 0x20, "Compressor", multiBandComp},
    {0x0B, 0x00, "Lo-Fi",      loFi},
    {0x0C, 0x00, "Tech",       ringModulator},
    {0x0C, 0x20, "Tech",       dynamicFilter},
    {0x0C, 0x40, "Tech",       isolator},
    {0x0C, 0x50, "Tech",       slice},
};

// Two other files depend on this order: console/editing/insertion_parameter_names.cpp has a row for each type, and
// mainEditor_addon/effect_pages/effect_editors.h has the places of the types with a front panel.
constexpr Type insertionTypes[] = {
    {0x00, 0x00, "---",         thru},
    {0x01, 0x02, "Reverb",      tqmHall},
    {0x01, 0x12, "Reverb",      tqmRoom},
    {0x01, 0x30, "Reverb",      tqmStage},
    {0x02, 0x00, "Delay",       crossDelay},
    {0x02, 0x10, "Delay",       tempoCrossDelay},
    {0x02, 0x20, "Delay",       tempoDelayMono},
    {0x02, 0x28, "Delay",       tempoDelayStereo},
    {0x02, 0x30, "Delay",       controlDelay},
    {0x02, 0x40, "Delay",       delayLr},
    {0x02, 0x50, "Delay",       delayLcr},
    {0x02, 0x48, "Delay",       delayLrStereo},
    {0x03, 0x00, "Chorus",      gChorus},
    {0x03, 0x10, "Chorus",      twoModulator},
    {0x03, 0x20, "Chorus",      tqmChorus},
    {0x03, 0x30, "Chorus",      symphonic},
    {0x03, 0x40, "Chorus",      ensembleDetune},
    {0x04, 0x00, "Flanger",     anxFlanger},
    {0x04, 0x10, "Flanger",     classicFlanger},
    {0x04, 0x20, "Flanger",     tempoFlanger},
    {0x04, 0x30, "Flanger",     dynamicFlanger},
    {0x05, 0x00, "Phaser",      anxPhaserMono},
    {0x05, 0x10, "Phaser",      anxPhaserStereo},
    {0x05, 0x20, "Phaser",      tempoPhaser},
    {0x05, 0x30, "Phaser",      dynamicPhaser},
    {0x06, 0x00, "Trem&Rotary", autoPan},
    {0x06, 0x10, "Trem&Rotary", tremolo},
    {0x06, 0x20, "Trem&Rotary", rotarySpeaker},
    {0x07, 0x00, "Distortion",  ampSimulator1},
    {0x07, 0x10, "Distortion",  ampSimulator2},
    {0x07, 0x20, "Distortion",  compDistortion},
    {0x07, 0x30, "Distortion",  compDistortionDelay},
    {0x08, 0x00, "Compressor",  anxCompressor376},
    {0x08, 0x10, "Compressor",  classicCompressor},
    {0x08, 0x20, "Compressor",  multiBandComp},
    {0x0A, 0x00, "Wah",         anxAutoWah},
    {0x0A, 0x10, "Wah",         anxTouchWah},
    {0x0A, 0x20, "Wah",         anxPedalWah},
    {0x0B, 0x00, "Lo-Fi",       loFi},
    {0x0B, 0x10, "Lo-Fi",       noisy},
    {0x0B, 0x20, "Lo-Fi",       digitalTurntable},
    {0x0C, 0x00, "Tech",        ringModulator},
    {0x0C, 0x10, "Tech",        dynamicRingModulator},
    {0x0C, 0x20, "Tech",        dynamicFilter},
    {0x0C, 0x30, "Tech",        autoSynth},
    {0x0C, 0x40, "Tech",        isolator},
    {0x0C, 0x50, "Tech",        slice},
    {0x0C, 0x60, "Tech",        techModulation},
    {0x0D, 0x00, "Misc",        anxEq501},
    {0x0D, 0x10, "Misc",        harmonicEnhancer},
    {0x0D, 0x20, "Misc",        talkingModulator},
    {0x0D, 0x30, "Misc",        damperResonance},
    {0x0D, 0x40, "Misc",        pitchChange},
    {0x0D, 0x50, "Misc",        earlyReflection},
};

constexpr Type insertionLTypes[] = {
    {0x00, 0x00, "---",  thruL},
    {0x0D, 0x60, "Misc", vocoder},
};

// clang-format on

} // namespace

} // namespace effects

// banks() returns an array as long as the list, so a type added without changing the 10 here and
// in the header doesn't compile. A constexpr variable alone would have internal linkage; the
// extern declarations in the header make these tables visible to other files.
constexpr std::array<BankSelect, 10> reverbTypeTable = effects::banks(effects::reverbTypes);
// Type 0, "---", opens the first category and type 1 opens "Reverb". Types 2 to 9 repeat that text
// and add nothing, which makes 2.
constexpr std::array<EffectCategory, 2> reverbCategoryTable = effects::categories<2>(effects::reverbTypes);
// Passes on 16 of the 32 parameter slots, while each preset keeps 32 values. A reader must take
// the number of parameters from the span and not from the preset.
constexpr EffectSpecs<10> reverbParameterSpecTable = effects::specs<16>(effects::reverbTypes);

constexpr std::array<BankSelect, 23> chorusTypeTable = effects::banks(effects::chorusTypes);
// The categories begin at types 0, 1, 4, 11, 16, 19 and 22. defaultChorusType is 11, the first
// type of "Chorus", so one more delay would shift both.
constexpr std::array<EffectCategory, 7> chorusCategoryTable = effects::categories<7>(effects::chorusTypes);
constexpr EffectSpecs<23> chorusParameterSpecTable = effects::specs<16>(effects::chorusTypes);

constexpr std::array<BankSelect, 9> masterTypeTable = effects::banks(effects::masterTypes);
constexpr std::array<EffectCategory, 5> masterCategoryTable = effects::categories<5>(effects::masterTypes);
constexpr EffectSpecs<9> masterParameterSpecTable = effects::specs<16>(effects::masterTypes);

constexpr std::array<BankSelect, 54> insertionTypeTable = effects::banks(effects::insertionTypes);
// The last category, "Misc", begins at type 48. No other follows to mark its end, so it runs to
// the end of the list, type 53.
constexpr std::array<EffectCategory, 13> insertionCategoryTable = effects::categories<13>(effects::insertionTypes);
constexpr EffectSpecs<54> insertionParameterSpecTable = effects::specs<16>(effects::insertionTypes);

constexpr std::array<BankSelect, 2> insertionLTypeTable = effects::banks(effects::insertionLTypes);
constexpr std::array<EffectCategory, 2> insertionLCategoryTable = effects::categories<2>(effects::insertionLTypes);
// Takes all 32 slots, twice as many as for the other blocks. thruL has the same length, with each
// slot an unusedParameter.
constexpr EffectSpecs<2> insertionLParameterSpecTable = effects::specs<32>(effects::insertionLTypes);

} // namespace CMA
