#pragma once

#include <array>
#include <cstddef>

#include "com/api.h"

// What the device shows instead of a value: text i belongs to the value i, or to the i-th allowed value of
// a parameter whose range has gaps. "@" is the display's sign for infinity.
namespace CMA::texts {

template <std::size_t count> using Texts = std::array<const char*, count>;

// Numbers, most with an offset or a unit.
extern KV_API const Texts<128> offsets;
extern KV_API const Texts<256> wideOffsets;
extern KV_API const Texts<256> offsetPercents;
extern KV_API const Texts<201> feedbackPercents;
extern KV_API const Texts<128> keyFollows;
extern KV_API const Texts<201> percents;
extern KV_API const Texts<128> semitones;
extern KV_API const Texts<128> cents;
extern KV_API const Texts<256> detunes;
extern KV_API const Texts<21> presences;
extern KV_API const Texts<128> filterResonances;
extern KV_API const Texts<128> halves;
extern KV_API const Texts<121> tenths;
extern KV_API const Texts<20> dampOffsets;
extern KV_API const Texts<128> decibels;
extern KV_API const Texts<127> thresholds;
extern KV_API const Texts<43> outputDecibels;
extern KV_API const Texts<56> bandDecibels;
extern KV_API const Texts<97> eqDecibels;
extern KV_API const Texts<361> fineDecibels;
extern KV_API const Texts<128> halfDecibels;
extern KV_API const Texts<81> overdriveDecibels;
extern KV_API const Texts<128> milliseconds;
extern KV_API const Texts<128> initialDelays;
extern KV_API const Texts<128> pitchDelays;
extern KV_API const Texts<128> delayOffsets;
extern KV_API const Texts<128> roomSizes;
extern KV_API const Texts<105> roomLengths;
extern KV_API const Texts<61> micAngles;
extern KV_API const Texts<125> phaseDifferences;
extern KV_API const Texts<17> modulationPhases;
extern KV_API const Texts<128> pans;
extern KV_API const Texts<128> dryWetBalances;
extern KV_API const Texts<128> reflectionBalances;
extern KV_API const Texts<128> rotorHornBalances;
extern KV_API const Texts<128> notes;
extern KV_API const Texts<73> drumKeys;
extern KV_API const Texts<128> programNumbers;
extern KV_API const Texts<128> programNumbersWithBank;
extern KV_API const Texts<286> phraseNumbers;
extern KV_API const Texts<128> numbersOrOff;
extern KV_API const Texts<128> numbersOrHold;

// Switches and choices of many blocks.
extern KV_API const Texts<2> offOn;
extern KV_API const Texts<2> onOff;
extern KV_API const Texts<16> channels;
extern KV_API const Texts<25> elementOutputs;
extern KV_API const Texts<10> letters;
extern KV_API const Texts<2> monoPoly;
extern KV_API const Texts<2> monoStereo;
extern KV_API const Texts<2> momentaryLatch;
extern KV_API const Texts<2> holdReset;
extern KV_API const Texts<2> upDown;
extern KV_API const Texts<2> slowFast;
extern KV_API const Texts<2> singleMulti;
extern KV_API const Texts<4> knobFunctions;
extern KV_API const Texts<3> connectTypes;
extern KV_API const Texts<26> outputs;
extern KV_API const Texts<26> drumVoiceOutputs;
extern KV_API const Texts<26> audioInputOutputs;
extern KV_API const Texts<4> audioInputModes;
extern KV_API const Texts<2> portamentoModes;
extern KV_API const Texts<4> portamentoTimeModes;
extern KV_API const Texts<17> channelsOrOff;
extern KV_API const Texts<18> channelsOmniOff;
extern KV_API const Texts<18> channelsAllOff;
extern KV_API const Texts<17> channelsOrReceived;
extern KV_API const Texts<16> parts;
extern KV_API const Texts<12> keyNames;

// System.
extern KV_API const Texts<2> outputGains;
extern KV_API const Texts<3> midiPorts;
extern KV_API const Texts<2> auditionSwitchFunctions;
extern KV_API const Texts<8> knobDisplayTimes;
extern KV_API const Texts<4> powerOnModes;
extern KV_API const Texts<4> bulkIntervals;
extern KV_API const Texts<2> arpeggioSelectModes;
extern KV_API const Texts<3> audioSetups;
extern KV_API const Texts<2> protectOn;
extern KV_API const Texts<4> dawTypes;
extern KV_API const Texts<2> networkFunctions;
extern KV_API const Texts<3> syncSources;
extern KV_API const Texts<2> allOffOn;

// Arpeggio. The note signs are characters of the display font.
extern KV_API const Texts<8> quantizeValues;
extern KV_API const Texts<5> arpeggioNumbers;
extern KV_API const Texts<3> arpeggioHolds;
extern KV_API const Texts<7> unitMultiples;
extern KV_API const Texts<5> arpeggioKeyModes;
extern KV_API const Texts<2> velocityModes;
extern KV_API const Texts<2> changeTimings;
extern KV_API const Texts<2> triggerModes;

// Voice.
extern KV_API const Texts<21> microTunings;
extern KV_API const Texts<12> controllerSources;
extern KV_API const Texts<70> controllerDestinations;
extern KV_API const Texts<38> lfoDestinations;
extern KV_API const Texts<6> lfoPhases;
extern KV_API const Texts<13> lfoWaves;
extern KV_API const Texts<25> lfoTempoSpeeds;
extern KV_API const Texts<3> lfoKeyOnResets;
extern KV_API const Texts<2> lfoPlayModes;
extern KV_API const Texts<7> userLfoCycles;
extern KV_API const Texts<4> userLfoSlopes;
extern KV_API const Texts<1> waveBanks;
extern KV_API const Texts<8> saControls;
extern KV_API const Texts<8> saControlsShort;
extern KV_API const Texts<3> insertionSwitches;
extern KV_API const Texts<5> envelopeSegments;
extern KV_API const Texts<19> filterTypes;
extern KV_API const Texts<19> filterTypesShort;
extern KV_API const Texts<6> elementEqTypes;
extern KV_API const Texts<3> elementLfoWaves;
extern KV_API const Texts<2> eqShapes;

// Editor state.
extern KV_API const Texts<4> keyboardTypes;
extern KV_API const Texts<2> meteredEffects;
extern KV_API const Texts<4> meterTypes;
extern KV_API const Texts<4> favorites;

// Effects.
extern KV_API const Texts<30> noteLengths;
extern KV_API const Texts<3> delayInputs;
extern KV_API const Texts<2> delayControls;
extern KV_API const Texts<3> flangerLfoWaves;
extern KV_API const Texts<3> phaseResets;
extern KV_API const Texts<6> phaserStages;
extern KV_API const Texts<6> panDirections;
extern KV_API const Texts<5> distortionDevices;
extern KV_API const Texts<6> speakerTypes;
extern KV_API const Texts<7> ampTypes;
extern KV_API const Texts<5> compressorRatios;
extern KV_API const Texts<2> compressorMeters;
extern KV_API const Texts<8> ratios;
extern KV_API const Texts<30> attackTimes;
extern KV_API const Texts<24> releaseTimes;
extern KV_API const Texts<2> wahWaves;
extern KV_API const Texts<4> wahTypes;
extern KV_API const Texts<6> loFiFilters;
extern KV_API const Texts<2> ringLfoWaves;
extern KV_API const Texts<6> dynamicFilterTypes;
extern KV_API const Texts<4> modWaves;
extern KV_API const Texts<4> tremoloWaves;
extern KV_API const Texts<2> normalInverse;
extern KV_API const Texts<5> vowels;
extern KV_API const Texts<3> pedalResponses;
extern KV_API const Texts<6> reflectionTypes;

// Frequencies, widths and times of effects.
extern KV_API const Texts<61> frequencies;
extern KV_API const Texts<61> masterEqFrequencies;
extern KV_API const Texts<59> vocoderHpfFrequencies;
extern KV_API const Texts<137> fineFrequencies;
extern KV_API const Texts<61> qValues;
extern KV_API const Texts<70> hallTimes;
extern KV_API const Texts<70> roomTimes;
extern KV_API const Texts<70> reverbTimes;

// Curves of the modelled effects and filters.
extern KV_API const Texts<255> wahSpeeds;
extern KV_API const Texts<253> phaserSpeeds;
extern KV_API const Texts<236> flangerSpeeds;
extern KV_API const Texts<128> lfoSpeeds;
extern KV_API const Texts<201> compressorLevels;
extern KV_API const Texts<201> compressorAttacks;
extern KV_API const Texts<201> compressorReleases;
extern KV_API const Texts<256> eqFrequencies;
extern KV_API const Texts<32> eqQValues;
extern KV_API const Texts<128> dynamicAttacks;
extern KV_API const Texts<128> dynamicReleases;
extern KV_API const Texts<140> flangerDelays;
extern KV_API const Texts<128> ringFrequencies;
extern KV_API const Texts<128> samplingFrequencies;

} // namespace CMA::texts
