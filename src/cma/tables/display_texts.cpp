#include "cma/tables/display_texts.h"

#include "cma/tables/text_writer.h"

namespace CMA::texts {

// Numbers, most with an offset or a unit.
constexpr Texts<128> offsets = list<128, [](int value) { return signedNumber(value - 64); }>();
constexpr Texts<256> wideOffsets = list<256, [](int value) { return signedNumber(value - 128); }>();
constexpr Texts<256> offsetPercents = list<256, [](int value) { return signedNumber(value - 128) + "%"; }>();
constexpr Texts<201> feedbackPercents = list<201, [](int value) { return signedNumber(value - 100) + "%"; }>();
constexpr Texts<128> keyFollows = list<128, [](int value) {
    return signedNumber(value <= 64   ? between(-200, 0, value, 64)
                        : value <= 96 ? between(0, 100, value - 64, 32)
                                      : between(100, 200, value - 96, 31))
           + "%";
}>();
constexpr Texts<201> percents = list<201, [](int value) { return number(value) + "%"; }>();
constexpr Texts<128> semitones = list<128, [](int value) { return signedNumber(value - 64) + "semi"; }>();
constexpr Texts<128> cents = list<128, [](int value) { return signedNumber(value - 64) + "cent"; }>();
constexpr Texts<256> detunes = list<256, [](int value) { return signedDecimal(value - 128, 1) + "Hz"; }>();
constexpr Texts<21> presences = list<21, [](int value) { return signedNumber(value - 10); }>();
constexpr Texts<128> filterResonances = list<128, [](int value) { return signedNumber(value - 16); }>();
constexpr Texts<128> halves = list<128, [](int value) { return signedUnlessZero((value - 64) * 5, 1); }>();
constexpr Texts<121> tenths = list<121, [](int value) { return decimal(value, 1); }>();
constexpr Texts<20> dampOffsets = list<20, [](int value) { return decimal(value - 10, 1); }>();
constexpr Texts<128> decibels = list<128, [](int value) { return signedNumber(value - 64) + "dB"; }>();
constexpr Texts<127> thresholds = list<127, [](int value) { return signedNumber(value - 127) + "dB"; }>();
constexpr Texts<43> outputDecibels = list<43, [](int value) { return signedNumber(value - 6) + "dB"; }>();
constexpr Texts<56> bandDecibels =
    list<56, [](int value) { return value == 0 ? Text("-@dB") : signedNumber(value - 37) + "dB"; }>();
constexpr Texts<97> eqDecibels =
    list<97, [](int value) { return signedDecimal(between(-1200, 1200, value - 32, 64), 2) + "dB"; }>();
constexpr Texts<361> fineDecibels = list<361, [](int value) { return signedUnlessZero(value - 180, 1) + "dB"; }>();
constexpr Texts<128> halfDecibels = list<128, [](int value) { return signedUnlessZero((value - 64) * 5, 1) + "dB"; }>();
constexpr Texts<81> overdriveDecibels = list<81, [](int value) { return signedUnlessZero(value * 5, 1) + "dB"; }>();
constexpr Texts<128> milliseconds = list<128, [](int value) { return signedNumber(value - 64) + "ms"; }>();
constexpr Texts<128> initialDelays =
    list<128, [](int value) { return decimal(between(1, 2000, value, 127), 1) + "ms"; }>();
constexpr Texts<128> pitchDelays =
    list<128, [](int value) { return decimal(between(1, 4000, value, 127), 1) + "ms"; }>();
constexpr Texts<128> delayOffsets =
    list<128, [](int value) { return decimal(between(0, 500, value, 127), 1) + "ms"; }>();
constexpr Texts<128> roomSizes = list<128, [](int value) { return decimal(between(1, 200, value, 127), 1); }>();
constexpr Texts<105> roomLengths = list<105, [](int value) { return decimal(between(5, 302, value, 104), 1) + "m"; }>();
constexpr Texts<61> micAngles = list<61, [](int value) { return number(value * 3) + "deg"; }>();
constexpr Texts<125> phaseDifferences = list<125, [](int value) { return signedNumber((value - 64) * 3) + "deg"; }>();
constexpr Texts<17> modulationPhases = list<17, [](int value) {
    return (value - 8) % 2 ? decimal((value - 8) * 225, 1) : number((value - 8) * 45 / 2);
}>();
constexpr Texts<128> pans =
    list<128, [](int value) { return value == 64 ? Text("C") : (value < 64 ? "L" : "R") + number(distance(value)); }>();
constexpr Texts<128> dryWetBalances = list<128, [](int value) { return balance(value, "D", "W"); }>();
constexpr Texts<128> reflectionBalances = list<128, [](int value) { return balance(value, "E", "R"); }>();
constexpr Texts<128> rotorHornBalances = list<128, [](int value) { return balance(value, "R", "H"); }>();
constexpr Texts<128> notes = list<128, [](int value) {
    return noteNames[value % 12] + (value < 24 ? number(value / 12 - 2) : " " + number(value / 12 - 2));
}>();
constexpr Texts<73> drumKeys = list<73, [](int value) { return noteNames[value % 12] + number(value / 12); }>();
constexpr Texts<128> programNumbers = list<128, [](int value) { return number(value + 1, 3); }>();
constexpr Texts<128> programNumbersWithBank = list<128, [](int value) {
    return number(value + 1, 3) + "(" + Text::of('A' + value / 16) + number(value % 16 + 1, 2) + ")";
}>();
constexpr Texts<286> phraseNumbers = list<286, [](int value) { return number(value, 3); }>();
constexpr Texts<128> numbersOrOff = list<128, [](int value) { return value == 0 ? Text("off") : number(value); }>();
constexpr Texts<128> numbersOrHold = list<128, [](int value) { return value == 127 ? Text("hold") : number(value); }>();

// Switches and choices of many blocks.
constexpr Texts<2> offOn{"off", "on"};
constexpr Texts<2> onOff{"on", "off"};
constexpr Texts<16> channels{"1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12", "13", "14", "15", "16"};
constexpr Texts<25> elementOutputs{"L&R", "asL&R", "m1&2", "m3&4", "m5&6", "m7&8", "m9&10", "m11&12", "m13&14",
                                   "asL", "asR",   "m1",   "m2",   "m3",   "m4",   "m5",    "m6",     "m7",
                                   "m8",  "m9",    "m10",  "m11",  "m12",  "m13",  "m14"};
constexpr Texts<10> letters{"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"};
constexpr Texts<2> monoPoly{"mono", "poly"};
constexpr Texts<2> monoStereo{"mono", "stereo"};
constexpr Texts<2> momentaryLatch{"momentary", "latch"};
constexpr Texts<2> holdReset{"hold", "reset"};
constexpr Texts<2> upDown{"up", "down"};
constexpr Texts<2> slowFast{"slow", "fast"};
constexpr Texts<2> singleMulti{"single", "multi"};
constexpr Texts<4> knobFunctions{"tone1", "tone2", "EQ", "Assign"};
constexpr Texts<3> connectTypes{"parallel", "ins A \\ B", "ins B \\ A"};
constexpr Texts<26> outputs = with(elementOutputs, "L&R");
constexpr Texts<26> drumVoiceOutputs = with(elementOutputs, "drum");
constexpr Texts<26> audioInputOutputs = with(elementOutputs, "ins L");
constexpr Texts<4> audioInputModes{"L mono", "R mono", "L+R mono", "stereo"};
constexpr Texts<2> portamentoModes{"fingered", "fulltime"};
constexpr Texts<4> portamentoTimeModes{"rate1", "time1", "rate2", "time2"};
constexpr Texts<17> channelsOrOff = with(channels, "off");
constexpr Texts<18> channelsOmniOff = with(channels, "omni", "off");
constexpr Texts<18> channelsAllOff = with(channels, "all", "off");
constexpr Texts<17> channelsOrReceived = with(channels, "rcv ch");
constexpr Texts<16> parts{"part1", "part2",  "part3",  "part4",  "part5",  "part6",  "part7",  "part8",
                          "part9", "part10", "part11", "part12", "part13", "part14", "part15", "part16"};
constexpr Texts<12> keyNames{"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};

// System.
constexpr Texts<2> outputGains{"+0dB", "+6dB"};
constexpr Texts<3> midiPorts{"MIDI", "USB", "nBUS"};
constexpr Texts<2> auditionSwitchFunctions{"audition sw", "arpeggio sw"};
constexpr Texts<8> knobDisplayTimes{"off", "1 sec", "1.5 sec", "2 sec", "3 sec", "4 sec", "5 sec", "keep"};
constexpr Texts<4> powerOnModes{"multi", "voice(USER1)", "voice(PRE1)", "voice(GM)"};
constexpr Texts<4> bulkIntervals{"0ms", "10ms", "20ms", "30ms"};
constexpr Texts<2> arpeggioSelectModes{"inc", "direct"};
constexpr Texts<3> audioSetups{"stand alone", "with PC", "with PC (DirectMonitor)"};
constexpr Texts<2> protectOn{"protect", "on"};
constexpr Texts<4> dawTypes{"Orbalt", "Logic", "Sonar", "Digital Performer"};
constexpr Texts<2> networkFunctions{"nBUS", "FW"};
constexpr Texts<3> syncSources{"internal", "external", "auto"};
constexpr Texts<2> allOffOn{"all off", "all on"};

// Arpeggio. The note signs are characters of the display font.
constexpr Texts<8> quantizeValues{"  off", "&  60", "%' 80", "% 120", "$'160", "$ 240", "#'320", "# 480"};
constexpr Texts<5> arpeggioNumbers{"ARP1", "ARP2", "ARP3", "ARP4", "ARP5"};
constexpr Texts<3> arpeggioHolds{"sync-off", "off", "on"};
constexpr Texts<7> unitMultiples{"50%", "66%", "75%", "100%", "133%", "150%", "200%"};
constexpr Texts<5> arpeggioKeyModes{"sort", "thru", "direct", "sort+direct", "thru+direct"};
constexpr Texts<2> velocityModes{"original", "thru"};
constexpr Texts<2> changeTimings{"realtime", "measure"};
constexpr Texts<2> triggerModes{"gate", "toggle"};

// Voice.
constexpr Texts<21> microTunings{
    "Equal",        "Pure Major", "Pure Minor", "Pythagorean", "1/4 Meantone", "1/5 Meantone", "1/6 Meantone",
    "Werckmeister", "Kirnberger", "Vallotti",   "Young",       "Neidhardt",    "Rameau",       "User1",
    "User2",        "User3",      "User4",      "User5",       "User6",        "User7",        "User8"};
constexpr Texts<12> controllerSources{"PitchBend", "ModWheel", "AfterTch", "FootCtrl 1", "FootSw",   "Ribbon",
                                      "Breath",    "Assign 1", "Assign 2", "FootCtrl 2", "A.Func 1", "A.Func 2"};
constexpr Texts<70> controllerDestinations{
    "off",         "insA-prm1",   "insA-prm2",    "insA-prm3",    "insA-prm4",    "insA-prm5",    "insA-prm6",
    "insA-prm7",   "insA-prm8",   "insA-prm9",    "insA-prm10",   "insA-prm11",   "insA-prm12",   "insA-prm13",
    "insA-prm14",  "insA-prm15",  "insA-prm16",   "insB-prm1",    "insB-prm2",    "insB-prm3",    "insB-prm4",
    "insB-prm5",   "insB-prm6",   "insB-prm7",    "insB-prm8",    "insB-prm9",    "insB-prm10",   "insB-prm11",
    "insB-prm12",  "insB-prm13",  "insB-prm14",   "insB-prm15",   "insB-prm16",   "volume",       "reverb send",
    "chorus send", "pan",         "coarse tune",  "fine tune",    "porta time",   "PEG depth",    "PEG attack",
    "PEG decay",   "PEG release", "AEG attack",   "AEG decay",    "AEG sustain",  "AEG release",  "FEG attack",
    "FEG decay",   "FEG sustain", "FEG release",  "FEG depth",    "LFO speed",    "LFO delay",    "LFO fade in",
    "LFO depth 1", "LFO depth 2", "LFO depth 3",  "el LFO speed", "el LFO A mod", "el LFO P mod", "el LFO F mod",
    "EQ low gain", "EQ mid gain", "EQ high gain", "cutoff",       "resonance",    "HPF cutoff",   "Mono/Poly"};
constexpr Texts<38> lfoDestinations{
    "insA-prm1", "insA-prm2",  "insA-prm3",  "insA-prm4",  "insA-prm5",  "insA-prm6",  "insA-prm7",  "insA-prm8",
    "insA-prm9", "insA-prm10", "insA-prm11", "insA-prm12", "insA-prm13", "insA-prm14", "insA-prm15", "insA-prm16",
    "insB-prm1", "insB-prm2",  "insB-prm3",  "insB-prm4",  "insB-prm5",  "insB-prm6",  "insB-prm7",  "insB-prm8",
    "insB-prm9", "insB-prm10", "insB-prm11", "insB-prm12", "insB-prm13", "insB-prm14", "insB-prm15", "insB-prm16",
    "A mod",     "P mod",      "F mod",      "reso",       "pan",        "LFO spd"};
constexpr Texts<6> lfoPhases{"0~", "90~", "120~", "180~", "240~", "270~"};
constexpr Texts<13> lfoWaves{"triangle", "triangle+", "saw up",    "saw down", "squ1/4", "squ1/3", "square",
                             "squ2/3",   "squ3/4",    "trapezoid", "S/H1",     "S/H2",   "user"};
constexpr Texts<25> lfoTempoSpeeds{"32nd/3",  "64th.",    "32nd",     "16th/3",  "32nd.",   "16th",    "8th/3",
                                   "16th.",   "8th",      "4th/3",    "8th.",    "4th",     "2nd/3",   "4th.",
                                   "2nd",     "whole/3",  "2nd.",     "4th x 4", "4th x 5", "4th x 6", "4th x 7",
                                   "4th x 8", "4th x 16", "4th x 32", "4th x 64"};
constexpr Texts<3> lfoKeyOnResets{"off", "each-on", "1st-on"};
constexpr Texts<2> lfoPlayModes{"loop", "one shot"};
constexpr Texts<7> userLfoCycles{"2 steps", "3 steps", "4 steps", "6 steps", "8 steps", "12 steps", "16 steps"};
constexpr Texts<4> userLfoSlopes{"off", "up", "down", "up & down"};
constexpr Texts<1> waveBanks{"PRE"};
constexpr Texts<8> saControls{"normal",      "legato",     "key off sound", "wave cycle",
                              "wave random", "all AF off", "AF 1 on",       "AF 2 on"};
constexpr Texts<8> saControlsShort{"normal", "legato", "key off", "w.cycl", "w.rndm", "allAFoff", "AF 1 on", "AF 2 on"};
constexpr Texts<3> insertionSwitches{"thru", "ins A", "ins B"};
constexpr Texts<5> envelopeSegments{"attack", "atk+dcy", "decay", "atk+rls", "all"};
constexpr Texts<19> filterTypes{"LPF24D",  "LPF24A",  "LPF18",   "LPF18s",     "LPF12", "LPF6", "HPF24D",
                                "HPF12",   "BPF12D",  "BPFw",    "BPF6",       "BEF12", "BEF6", "DualLPF",
                                "DualHPF", "DualBPF", "DualBEF", "LPF12+BPF6", "thru"};
constexpr Texts<19> filterTypesShort{"LPF24D", "LPF24A", "LPF18", "LPF18s", "LPF12", "LPF6", "HPF24D",
                                     "HPF12",  "BPF12D", "BPFw",  "BPF6",   "BEF12", "BEF6", "D LPF",
                                     "D HPF",  "D BPF",  "D BEF", "LPF12B", "thru"};
constexpr Texts<6> elementEqTypes{"2 Band", "P.EQ", "Boost6", "Boost12", "Boost18", "thru"};
constexpr Texts<3> elementLfoWaves{"saw", "triangle", "square"};
constexpr Texts<2> eqShapes{"shelv", "peak"};

// Editor state.
constexpr Texts<4> keyboardTypes{"CORDA KV6", "CORDA KV7", "CORDA KV8", "ARP1"};
constexpr Texts<2> meteredEffects{"insertion", "master"};
constexpr Texts<4> meterTypes{"Level Meter", "GR Meter", "LED Wah", "---"};
constexpr Texts<4> favorites{"Nothing (false)", "Both Category On (true)", "First Category On", "Second Category On"};

// Effects.
constexpr Texts<30> noteLengths{"32nd/3", "64th.",  "32nd",   "16th/3", "32nd.",  "16th",  "8th/3", "16th.",
                                "8th",    "4th/3",  "8th.",   "4th",    "2nd/3",  "4th.",  "2nd",   "whole/3",
                                "2nd.",   "4thX4",  "4thX5",  "4thX6",  "4thX7",  "4thX8", "4thX9", "4thX10",
                                "4thX11", "4thX12", "4thX13", "4thX14", "4thX15", "4thX16"};
constexpr Texts<3> delayInputs{"L", "R", "L&R"};
constexpr Texts<2> delayControls{"normal", "scratch"};
constexpr Texts<3> flangerLfoWaves{"Triangle", "Sine", "Random"};
constexpr Texts<3> phaseResets{"off", "KeyOnRst", "SEQ Rst"};
constexpr Texts<6> phaserStages{"4", "6", "8", "10", "12", "16"};
constexpr Texts<6> panDirections{"L<>R", "L>>R", "L<<R", "Lturn", "Rturn", "L/R"};
constexpr Texts<5> distortionDevices{"tr", "vin_tube", "dst1", "dst2", "fuzz"};
constexpr Texts<6> speakerTypes{"Flat", "Stack", "Combo", "Twin", "Radio", "Megaphone"};
constexpr Texts<7> ampTypes{"off", "stack", "combo", "tube", "crunch", "hi gain", "british"};
constexpr Texts<5> compressorRatios{"2", "4", "8", "12", "20"};
constexpr Texts<2> compressorMeters{"Out", "GR"};
constexpr Texts<8> ratios{"1.0", "1.5", "2.0", "3.0", "5.0", "7.0", "10.0", "20.0"};
constexpr Texts<30> attackTimes = list<30, [](int value) {
    return word("1 2 3 4 5 6 7 8 9 10 12 14 16 18 20 23 26 30 35 40 47 55 65 77 90 105 125 145 170 200", value) + "ms";
}>();
constexpr Texts<24> releaseTimes = list<24, [](int value) {
    return word("10 13 18 24 31 41 54 72 95 125 165 220 290 390 510 680 820 980 1200 1400 1700 2000 2500 3000", value)
           + "ms";
}>();
constexpr Texts<2> wahWaves{"Sin", "Trp"};
constexpr Texts<4> wahTypes{"High", "Mid", "Low", "Bass"};
constexpr Texts<6> loFiFilters{"thru", "PowerBass", "Radio", "Telephone", "Clean", "Low"};
constexpr Texts<2> ringLfoWaves{"tri", "sine"};
constexpr Texts<6> dynamicFilterTypes{"LPF 12dB", "LPF 18dB", "LPF 24dB", "HPF", "BPF", "BEF"};
constexpr Texts<4> modWaves{"TypeA", "TypeB", "TypeC", "TypeD"};
constexpr Texts<4> tremoloWaves{"tri", "sine", "saw up", "saw down"};
constexpr Texts<2> normalInverse{"normal", "inverse"};
constexpr Texts<5> vowels{"a", "i", "u", "e", "o"};
constexpr Texts<3> pedalResponses{"slow", "normal", "fast"};
constexpr Texts<6> reflectionTypes{"S-hall", "L-hall", "random", "reverse", "plate", "spring"};

// Frequencies, widths and times of effects.
constexpr Texts<61> frequencies = list<61, [](int value) {
    return word("20 22 25 28 32 36 40 45 50 56 63 70 80 90 100 110 125 140 160 180 200 225 250 280 315 355 400 450 500 "
                "560 630 700 800 900 1.0k 1.1k 1.2k 1.4k 1.6k 1.8k 2.0k 2.2k 2.5k 2.8k 3.2k 3.6k 4.0k 4.5k 5.0k 5.6k "
                "6.3k 7.0k 8.0k 9.0k 10.0k 11.0k 12.0k 14.0k 16.0k 18.0k 20.0k",
                value)
           + "Hz";
}>();
constexpr Texts<61> masterEqFrequencies = list<61, [](int value) {
    return word("20 22 25 28 32 36 40 45 50 56 63 70 80 90 100 110 125 140 160 180 200 225 250 280 315 355 400 450 500 "
                "560 630 700 800 900 1.0k 1.1k 1.2k 1.4k 1.6k 1.8k 2.0k 2.2k 2.5k 2.8k 3.2k 3.6k 4.0k 4.5k 5.0k 5.6k "
                "6.3k 7.0k 8.0k 9.0k 10k 11k 12k 14k 16k 18k 20k",
                value)
           + "Hz";
}>();
constexpr Texts<59> vocoderHpfFrequencies = list<59, [](int value) {
    return word("20Hz 22Hz 25Hz 28Hz 32Hz 36Hz 40Hz 45Hz 50Hz 56Hz 63Hz 70Hz 80Hz 90Hz 100Hz 110Hz 125Hz 140Hz 160Hz "
                "180Hz 200Hz 225Hz 250Hz 280Hz 315Hz 355Hz 400Hz thru 500Hz 560Hz 630Hz 700Hz 800Hz 900Hz 1.0kHz "
                "1.1kHz 1.2kHz 1.4kHz 1.6kHz 1.8kHz 2.0kHz 2.2kHz 2.5kHz 2.8kHz 3.2kHz 3.6kHz 4.0kHz 4.5kHz 5.0kHz "
                "5.6kHz 6.3kHz 7.0kHz 8.0kHz 9.0kHz 10.0kHz 11.0kHz 12.0kHz 14.0kHz 16.0kHz",
                value);
}>();
constexpr Texts<137> fineFrequencies = list<137, [](int value) {
    return word("16.0 17.0 18.0 19.0 20.0 21.2 22.4 23.6 25.0 26.5 28.0 30.0 31.5 33.5 35.5 37.5 40.0 42.5 45.0 47.5 "
                "50.0 53.0 56.0 60.0 63.0 67.0 71.0 75.0 80.0 85.0 90.0 95.0 100 106 112 118 125 132 140 150 160 170 "
                "180 190 200 212 224 236 250 265 280 300 315 335 355 375 400 425 450 475 500 530 560 600 630 670 710 "
                "750 800 850 900 950 1.00k 1.06k 1.12k 1.18k 1.25k 1.32k 1.40k 1.50k 1.60k 1.70k 1.80k 1.90k 2.00k "
                "2.12k 2.24k 2.36k 2.50k 2.65k 2.80k 3.00k 3.15k 3.35k 3.55k 3.75k 4.00k 4.25k 4.50k 4.75k 5.00k 5.30k "
                "5.60k 6.00k 6.30k 6.70k 7.10k 7.50k 8.00k 8.50k 9.00k 9.50k 10.0k 10.6k 11.2k 11.8k 12.5k 13.2k 14.0k "
                "15.0k 16.0k 17.0k 18.0k 19.0k 20.0k 21.2k 22.4k 23.6k 25.0k 26.5k 28.0k 30.0k 31.5k 33.5k 35.5k 37.5k "
                "40.0k",
                value)
           + "Hz";
}>();
constexpr Texts<61> qValues = list<61, [](int value) {
    return word(
        "0.50 0.53 0.56 0.59 0.63 0.67 0.71 0.75 0.79 0.84 0.89 0.94 1.00 1.06 1.12 1.19 1.26 1.33 1.41 1.50 1.59 1.68 "
        "1.78 1.89 2.00 2.12 2.24 2.38 2.52 2.67 2.83 3.00 3.17 3.36 3.56 3.78 4.00 4.24 4.49 4.76 5.04 5.34 5.66 5.99 "
        "6.35 6.73 7.13 7.55 8.00 8.48 8.98 9.51 10.08 10.68 11.31 11.99 12.70 13.45 14.25 15.10 16.00",
        value);
}>();
constexpr Texts<70> hallTimes = list<70, [](int value) {
    return word("0.3 0.4 0.5 0.6 0.7 0.8 0.9 1.0 1.1 1.2 1.3 1.4 1.5 1.6 1.7 1.8 1.9 2.0 2.1 2.2 2.3 2.4 2.5 2.6 2.7 "
                "2.8 2.9 3.0 3.1 3.2 3.3 3.4 3.5 3.6 3.7 3.8 3.9 4.0 4.1 4.2 4.3 4.4 4.5 4.6 4.7 4.8 4.9 5.0 5.5 6.0 "
                "6.5 7.0 7.5 8.0 8.5 9.0 9.5 10.0 10.5 11.0 11.5 12.0 12.5 13.0 13.5 14.0 15.0 16.0 17.0 18.0",
                value)
           + "s";
}>();
constexpr Texts<70> roomTimes = list<70, [](int value) {
    return word("0.3 0.4 0.5 0.6 0.7 0.8 0.9 1.0 1.1 1.2 1.3 1.4 1.5 1.6 1.7 1.8 1.9 2.0 2.1 2.2 2.3 2.4 2.5 2.6 2.7 "
                "2.8 2.9 3.0 3.1 3.2 3.3 3.4 3.5 3.6 3.7 3.8 3.9 4.0 4.1 4.2 4.3 4.4 4.5 4.6 4.7 4.8 4.9 5.0 5.1 5.2 "
                "5.3 5.4 5.5 5.6 5.7 5.8 5.9 6.0 6.1 6.2 6.3 6.4 6.5 6.6 6.7 6.8 6.9 7.0 8.0 10.0",
                value)
           + "s";
}>();
constexpr Texts<70> reverbTimes = list<70, [](int value) {
    return word("0.3 0.4 0.5 0.6 0.7 0.8 0.9 1.0 1.1 1.2 1.3 1.4 1.5 1.6 1.7 1.8 1.9 2.0 2.1 2.2 2.3 2.4 2.5 2.6 2.7 "
                "2.8 2.9 3.0 3.1 3.2 3.3 3.4 3.5 3.6 3.7 3.8 3.9 4.0 4.1 4.2 4.3 4.4 4.5 4.6 4.7 4.8 4.9 5.0 5.5 6.0 "
                "6.5 7.0 7.5 8.0 8.5 9.0 9.5 10.0 11.0 12.0 13.0 14.0 15.0 16.0 17.0 18.0 19.0 20.0 25.0 30.0",
                value)
           + "s";
}>();

// Curves of the modelled effects and filters: measured at some points, evenly curved between them. Each
// text is there once, so that it leads back to its value.
constexpr Texts<255> wahSpeeds = list<255, [](int value) {
    return word("0.100 0.102 0.104 0.107 0.109 0.111 0.113 0.116 0.118 0.121 0.123 0.126 0.129 0.131 0.134 0.137 0.140 "
                "0.143 0.146 0.149 0.152 0.156 0.159 0.162 0.166 0.169 0.173 0.176 0.180 0.184 0.188 0.192 0.196 0.200 "
                "0.204 0.209 0.213 0.218 0.222 0.227 0.232 0.237 0.242 0.247 0.252 0.258 0.263 0.269 0.274 0.280 0.286 "
                "0.292 0.298 0.305 0.311 0.318 0.325 0.331 0.338 0.346 0.353 0.361 0.368 0.376 0.384 0.392 0.400 0.409 "
                "0.417 0.426 0.435 0.444 0.453 0.463 0.473 0.483 0.493 0.503 0.514 0.524 0.535 0.547 0.558 0.570 0.582 "
                "0.594 0.606 0.619 0.632 0.645 0.659 0.673 0.687 0.701 0.716 0.731 0.746 0.762 0.778 0.794 0.811 0.828 "
                "0.846 0.863 0.881 0.900 0.919 0.938 0.958 0.978 0.998 1.019 1.041 1.063 1.085 1.108 1.131 1.155 1.179 "
                "1.204 1.229 1.255 1.281 1.308 1.335 1.363 1.392 1.421 1.451 1.482 1.513 1.545 1.578 1.611 1.646 1.680 "
                "1.716 1.752 1.789 1.827 1.866 1.906 1.946 1.987 2.029 2.072 2.116 2.161 2.207 2.254 2.301 2.350 2.400 "
                "2.451 2.503 2.556 2.610 2.665 2.722 2.779 2.838 2.898 2.960 3.023 3.087 3.152 3.219 3.287 3.357 3.428 "
                "3.500 3.575 3.650 3.728 3.807 3.887 3.970 4.054 4.140 4.227 4.317 4.408 4.502 4.597 4.695 4.794 4.896 "
                "4.999 5.105 5.214 5.324 5.437 5.552 5.667 5.784 5.903 6.025 6.150 6.277 6.406 6.538 6.673 6.811 6.952 "
                "7.096 7.242 7.392 7.544 7.700 7.859 8.022 8.187 8.356 8.529 8.705 8.885 9.068 9.256 9.447 9.642 9.841 "
                "10.09 10.30 10.52 10.74 10.96 11.19 11.43 11.67 11.91 12.16 12.41 12.67 12.94 13.21 13.49 13.77 14.06 "
                "14.35 14.65 14.96 15.27 15.59 15.92 16.26 16.60 16.94 17.30 17.66 18.03 18.41 18.79 19.19 19.59 20.00",
                value)
           + "Hz";
}>();
constexpr Texts<253> phaserSpeeds = list<253, [](int value) {
    return word("0.100 0.102 0.104 0.106 0.108 0.110 0.112 0.114 0.116 0.118 0.121 0.123 0.125 0.128 0.130 0.133 0.135 "
                "0.138 0.140 0.143 0.146 0.149 0.151 0.154 0.157 0.160 0.163 0.166 0.169 0.173 0.176 0.179 0.183 0.186 "
                "0.190 0.193 0.197 0.201 0.205 0.209 0.212 0.217 0.221 0.225 0.229 0.233 0.238 0.242 0.247 0.252 0.257 "
                "0.261 0.266 0.271 0.277 0.282 0.287 0.293 0.298 0.304 0.310 0.316 0.322 0.328 0.334 0.340 0.346 0.353 "
                "0.359 0.366 0.372 0.379 0.386 0.393 0.400 0.407 0.415 0.422 0.430 0.438 0.446 0.454 0.462 0.471 0.479 "
                "0.488 0.497 0.506 0.515 0.525 0.534 0.544 0.554 0.564 0.574 0.585 0.596 0.606 0.617 0.629 0.640 0.652 "
                "0.664 0.676 0.688 0.701 0.714 0.727 0.740 0.753 0.767 0.781 0.795 0.810 0.825 0.840 0.855 0.871 0.886 "
                "0.903 0.919 0.936 0.953 0.970 0.988 1.006 1.024 1.043 1.062 1.081 1.101 1.121 1.141 1.162 1.183 1.205 "
                "1.227 1.249 1.272 1.295 1.318 1.342 1.367 1.392 1.417 1.443 1.469 1.496 1.523 1.550 1.579 1.607 1.637 "
                "1.666 1.697 1.728 1.759 1.791 1.823 1.857 1.890 1.925 1.960 1.995 2.032 2.069 2.106 2.145 2.184 2.223 "
                "2.264 2.305 2.347 2.389 2.433 2.477 2.522 2.568 2.615 2.662 2.711 2.760 2.810 2.861 2.913 2.966 3.020 "
                "3.075 3.131 3.188 3.246 3.305 3.365 3.427 3.490 3.554 3.619 3.685 3.753 3.822 3.892 3.963 4.036 4.110 "
                "4.186 4.263 4.341 4.421 4.502 4.584 4.668 4.754 4.841 4.930 5.021 5.113 5.207 5.302 5.400 5.499 5.600 "
                "5.702 5.807 5.914 6.022 6.133 6.245 6.360 6.477 6.596 6.717 6.840 6.966 7.093 7.224 7.356 7.491 7.629 "
                "7.769 7.911 8.057 8.204 8.355 8.508 8.665 8.824 8.986 9.150 9.318 9.489 9.664 9.841 10.00",
                value)
           + "Hz";
}>();
constexpr Texts<236> flangerSpeeds = list<236, [](int value) {
    return word("0.040 0.042 0.043 0.044 0.046 0.047 0.048 0.050 0.051 0.053 0.054 0.056 0.057 0.059 0.061 0.062 0.064 "
                "0.066 0.068 0.070 0.072 0.074 0.076 0.078 0.080 0.082 0.085 0.087 0.090 0.092 0.095 0.098 0.100 0.103 "
                "0.106 0.109 0.112 0.116 0.119 0.122 0.126 0.129 0.133 0.137 0.141 0.145 0.149 0.153 0.158 0.162 0.167 "
                "0.171 0.176 0.181 0.186 0.192 0.197 0.203 0.209 0.215 0.221 0.227 0.233 0.240 0.247 0.252 0.258 0.264 "
                "0.269 0.275 0.281 0.287 0.294 0.300 0.307 0.313 0.320 0.327 0.334 0.342 0.349 0.357 0.365 0.373 0.381 "
                "0.389 0.398 0.406 0.415 0.424 0.434 0.443 0.453 0.463 0.473 0.483 0.494 0.505 0.516 0.527 0.538 0.550 "
                "0.562 0.575 0.587 0.600 0.613 0.627 0.640 0.654 0.669 0.683 0.698 0.713 0.729 0.745 0.761 0.778 0.795 "
                "0.813 0.830 0.849 0.867 0.886 0.906 0.926 0.946 0.967 0.988 1.010 1.032 1.054 1.077 1.101 1.125 1.150 "
                "1.175 1.201 1.227 1.254 1.281 1.309 1.338 1.367 1.397 1.428 1.459 1.491 1.524 1.557 1.591 1.626 1.662 "
                "1.698 1.735 1.773 1.812 1.852 1.892 1.934 1.976 2.020 2.064 2.109 2.155 2.202 2.251 2.300 2.350 2.402 "
                "2.454 2.508 2.563 2.619 2.676 2.735 2.795 2.856 2.919 2.983 3.048 3.115 3.183 3.253 3.324 3.397 3.471 "
                "3.547 3.625 3.704 3.785 3.868 3.953 4.039 4.127 4.217 4.308 4.402 4.498 4.595 4.695 4.797 4.902 5.008 "
                "5.117 5.229 5.342 5.458 5.577 5.698 5.822 5.949 6.078 6.210 6.345 6.483 6.624 6.768 6.916 7.066 7.220 "
                "7.377 7.537 7.701 7.868 8.040 8.214 8.393 8.576 8.762 8.953 9.147 9.346 9.549 9.757 10.00",
                value)
           + "Hz";
}>();
constexpr Texts<128> lfoSpeeds = list<128, [](int value) {
    return word("0.00 0.04 0.08 0.13 0.17 0.21 0.25 0.29 0.34 0.38 0.42 0.46 0.50 0.55 0.59 0.63 0.67 0.71 0.76 0.80 "
                "0.84 0.88 0.92 0.97 1.01 1.05 1.09 1.13 1.18 1.22 1.26 1.30 1.34 1.39 1.43 1.47 1.51 1.55 1.60 1.64 "
                "1.68 1.72 1.76 1.81 1.85 1.89 1.93 1.97 2.02 2.06 2.10 2.14 2.18 2.23 2.27 2.31 2.35 2.39 2.44 2.48 "
                "2.52 2.56 2.60 2.65 2.69 2.81 2.93 3.06 3.19 3.33 3.48 3.63 3.79 3.95 4.12 4.30 4.49 4.69 4.89 5.11 "
                "5.33 5.56 5.80 6.06 6.32 6.60 6.89 7.19 7.50 7.83 8.17 8.53 8.90 9.29 9.69 10.1 10.6 11.0 11.5 12.0 "
                "12.5 13.1 13.6 14.2 14.9 15.5 16.2 16.9 17.6 18.4 19.2 20.0 20.9 21.8 22.8 23.8 24.8 25.9 27.0 28.2 "
                "29.4 30.7 32.1 33.5 34.9 36.4 38.0 39.7",
                value)
           + "Hz";
}>();
constexpr Texts<201> compressorLevels = list<201, [](int value) {
    return word("-@ -138.0 -120.0 -109.4 -101.9 -96.12 -91.37 -87.36 -83.88 -80.81 -78.06 -75.58 -73.31 -71.23 -69.29 "
                "-67.50 -65.81 -64.23 -62.75 -61.34 -60.00 -58.73 -57.52 -56.36 -55.25 -54.19 -53.16 -52.18 -51.23 "
                "-50.32 -49.43 -48.58 -47.75 -46.95 -46.17 -45.42 -44.68 -43.97 -43.27 -42.60 -41.94 -41.29 -40.67 "
                "-40.05 -39.45 -38.87 -38.30 -37.74 -37.19 -36.65 -36.12 -35.61 -35.10 -34.61 -34.12 -33.64 -33.17 "
                "-32.71 -32.26 -31.81 -31.37 -30.94 -30.52 -30.10 -29.69 -29.29 -28.89 -28.50 -28.11 -27.73 -27.36 "
                "-26.99 -26.62 -26.26 -25.91 -25.56 -25.21 -24.87 -24.54 -24.20 -23.88 -23.55 -23.23 -22.92 -22.61 "
                "-22.30 -21.99 -21.69 -21.39 -21.10 -20.81 -20.52 -20.23 -19.95 -19.67 -19.40 -19.13 -18.86 -18.59 "
                "-18.32 -18.06 -17.80 -17.55 -17.29 -17.04 -16.79 -16.54 -16.30 -16.06 -15.82 -15.58 -15.34 -15.11 "
                "-14.88 -14.65 -14.42 -14.19 -13.97 -13.75 -13.53 -13.31 -13.09 -12.88 -12.67 -12.46 -12.25 -12.04 "
                "-11.83 -11.63 -11.43 -11.23 -11.03 -10.83 -10.63 -10.44 -10.24 -10.05 -9.86 -9.67 -9.48 -9.29 -9.11 "
                "-8.92 -8.74 -8.56 -8.38 -8.20 -8.02 -7.85 -7.67 -7.50 -7.32 -7.15 -6.98 -6.81 -6.64 -6.47 -6.31 -6.14 "
                "-5.98 -5.81 -5.65 -5.49 -5.33 -5.17 -5.01 -4.86 -4.70 -4.54 -4.39 -4.23 -4.08 -3.93 -3.78 -3.63 -3.48 "
                "-3.33 -3.18 -3.04 -2.89 -2.75 -2.60 -2.46 -2.31 -2.17 -2.03 -1.89 -1.75 -1.61 -1.47 -1.34 -1.20 -1.06 "
                "-0.93 -0.79 -0.66 -0.53 -0.39 -0.26 -0.13 0.00",
                value)
           + "dB";
}>();
constexpr Texts<201> compressorAttacks = list<201, [](int value) {
    return word("0.022 0.023 0.024 0.025 0.026 0.027 0.030 0.034 0.039 0.044 0.051 0.058 0.067 0.077 0.088 0.100 0.114 "
                "0.129 0.145 0.163 0.182 0.202 0.225 0.248 0.274 0.301 0.329 0.360 0.392 0.426 0.461 0.499 0.538 0.580 "
                "0.623 0.668 0.715 0.764 0.815 0.868 0.924 0.981 1.041 1.102 1.166 1.232 1.301 1.371 1.444 1.519 1.597 "
                "1.677 1.759 1.844 1.931 2.020 2.112 2.207 2.304 2.404 2.506 2.611 2.718 2.828 2.940 3.056 3.174 3.295 "
                "3.418 3.544 3.673 3.805 3.940 4.077 4.218 4.361 4.507 4.656 4.808 4.962 5.120 5.281 5.445 5.612 5.782 "
                "5.955 6.131 6.310 6.492 6.677 6.866 7.057 7.252 7.450 7.652 7.856 8.064 8.275 8.489 8.707 8.928 9.152 "
                "9.380 9.611 9.845 10.08 10.33 10.57 10.82 11.07 11.32 11.58 11.84 12.11 12.38 12.65 12.93 13.21 13.49 "
                "13.78 14.07 14.36 14.66 14.97 15.27 15.58 15.89 16.21 16.53 16.85 17.18 17.51 17.85 18.19 18.53 18.88 "
                "19.23 19.59 19.95 20.31 20.68 21.05 21.42 21.80 22.18 22.57 22.96 23.35 23.75 24.16 24.56 24.97 25.39 "
                "25.81 26.23 26.66 27.09 27.53 27.97 28.41 28.86 29.31 29.77 30.23 30.70 31.17 31.64 32.12 32.60 33.09 "
                "33.58 34.08 34.58 35.08 35.59 36.10 36.62 37.14 37.67 38.20 38.73 39.27 39.82 40.37 40.92 41.48 42.04 "
                "42.61 43.18 43.76 44.34 44.92 45.51 46.11 46.71 47.31 47.92 48.53 49.15 49.77 50.40",
                value)
           + "ms";
}>();
constexpr Texts<201> compressorReleases = list<201, [](int value) {
    return word("10.88 10.90 10.94 11.00 11.10 11.22 11.36 11.54 11.74 11.96 12.22 12.50 12.80 13.14 13.50 13.88 14.30 "
                "14.74 15.20 15.70 16.22 16.76 17.34 17.94 18.56 19.22 19.90 20.60 21.34 22.10 22.88 23.70 24.54 25.40 "
                "26.30 27.22 28.16 29.14 30.14 31.16 32.22 33.30 34.40 35.54 36.70 37.88 39.10 40.34 41.60 42.90 44.22 "
                "45.56 46.94 48.34 49.76 51.22 52.70 54.20 55.74 57.30 58.88 60.50 62.14 63.80 65.50 67.22 68.96 70.74 "
                "72.54 74.36 76.22 78.10 80.00 81.94 83.90 85.88 87.90 89.94 92.00 94.10 96.22 98.36 100.54 102.74 "
                "104.96 107.22 109.50 111.80 114.14 116.50 118.88 121.30 123.74 126.20 128.70 131.22 133.76 136.34 "
                "138.94 141.56 144.22 146.90 149.60 152.34 155.10 157.88 160.70 163.54 166.40 169.30 172.22 175.16 "
                "178.14 181.14 184.16 187.22 190.30 193.40 196.54 199.70 202.88 206.10 209.34 212.61 215.90 219.22 "
                "222.57 225.94 229.34 232.77 236.22 239.70 243.21 246.74 250.30 253.89 257.50 261.14 264.81 268.50 "
                "272.22 275.97 279.74 283.54 287.37 291.22 295.10 299.01 302.94 306.90 310.89 314.90 318.94 323.01 "
                "327.10 331.22 335.37 339.54 343.74 347.97 352.22 356.50 360.81 365.14 369.50 373.89 378.30 382.74 "
                "387.21 391.70 396.22 400.77 405.34 409.94 414.57 419.22 423.90 428.61 433.34 438.10 442.89 447.70 "
                "452.54 457.41 462.30 467.22 472.17 477.14 482.14 487.17 492.22 497.30 502.41 507.54 512.70 517.89 "
                "523.10 528.34 533.61 538.90 544.22",
                value)
           + "ms";
}>();
constexpr Texts<256> eqFrequencies = list<256, [](int value) {
    return word("14.0 14.4 14.8 15.2 15.6 16.1 16.5 17.0 17.5 18.0 18.5 19.0 19.5 20.1 20.6 21.2 21.8 22.4 23.1 23.7 "
                "24.4 25.1 25.8 26.5 27.2 28.0 28.8 29.6 30.4 31.3 32.2 33.1 34.0 34.9 35.9 36.9 38.0 39.0 40.1 41.3 "
                "42.4 43.6 44.8 46.1 47.4 48.7 50.1 51.5 53.0 54.4 56.0 57.5 59.2 60.8 62.5 64.3 66.1 68.0 69.9 71.8 "
                "73.9 75.9 78.1 80.3 82.5 84.8 87.2 89.7 92.2 94.8 97.4 100.2 103.0 105.9 108.9 111.9 115.1 118.3 "
                "121.6 125.0 128.6 132.2 135.9 139.7 143.5 147.4 151.4 155.5 159.7 164.0 168.4 173.0 177.7 182.5 187.4 "
                "192.5 197.7 203.1 208.6 214.2 220.0 226.0 232.1 238.4 244.9 251.5 258.3 265.3 272.5 279.9 287.4 295.2 "
                "303.2 311.4 319.9 328.5 337.4 346.6 355.9 365.6 375.5 385.7 396.1 406.8 417.8 429.2 440.8 452.7 465.0 "
                "477.6 490.5 503.8 517.6 531.8 546.4 561.3 576.7 592.5 608.8 625.4 642.6 660.2 678.3 696.9 716.0 735.6 "
                "755.7 776.4 797.7 819.6 842.0 865.1 888.8 913.2 938.2 963.9 990.3 1.02k 1.05k 1.07k 1.10k 1.13k 1.16k "
                "1.20k 1.23k 1.26k 1.30k 1.33k 1.37k 1.41k 1.45k 1.49k 1.53k 1.57k 1.61k 1.66k 1.70k 1.75k 1.80k 1.84k "
                "1.89k 1.95k 2.00k 2.06k 2.11k 2.17k 2.23k 2.29k 2.36k 2.42k 2.49k 2.56k 2.63k 2.70k 2.78k 2.86k 2.94k "
                "3.02k 3.10k 3.19k 3.28k 3.37k 3.46k 3.56k 3.66k 3.76k 3.86k 3.97k 4.08k 4.20k 4.31k 4.43k 4.56k 4.68k "
                "4.81k 4.95k 5.09k 5.23k 5.37k 5.52k 5.68k 5.83k 6.00k 6.16k 6.33k 6.51k 6.69k 6.88k 7.07k 7.27k 7.47k "
                "7.68k 7.89k 8.11k 8.33k 8.57k 8.80k 9.05k 9.30k 9.56k 9.83k 10.1k 10.4k 10.6k 10.9k 11.1k 11.4k 11.7k "
                "12.0k 12.3k 12.6k 12.9k 13.2k 13.4k 13.7k 14.0k",
                value)
           + "Hz";
}>();
constexpr Texts<32> eqQValues = list<32, [](int value) {
    return word("0.7 0.8 0.9 1.0 1.1 1.2 1.3 1.4 1.5 1.6 1.7 1.8 2.0 2.2 2.4 2.6 2.8 3.1 3.3 3.6 4.0 4.3 4.7 5.1 5.6 "
                "6.1 6.7 7.3 7.9 8.7 9.4 10.3",
                value);
}>();
constexpr Texts<128> dynamicAttacks = list<128, [](int value) {
    return word("0.3 0.32 0.33 0.35 0.37 0.39 0.41 0.43 0.46 0.48 0.51 0.53 0.56 0.59 0.62 0.66 0.69 0.73 0.77 0.81 "
                "0.85 0.90 0.95 1.00 1.05 1.11 1.17 1.23 1.29 1.36 1.44 1.51 1.59 1.68 1.77 1.86 1.96 2.07 2.18 2.30 "
                "2.42 2.55 2.69 2.83 2.98 3.14 3.31 3.49 3.67 3.87 4.08 4.30 4.53 4.77 5.03 5.30 5.58 5.88 6.19 6.52 "
                "6.87 7.24 7.63 8.04 8.47 8.92 9.40 9.91 10.4 11.0 11.6 12.2 12.9 13.5 14.3 15.0 15.8 16.7 17.6 18.5 "
                "19.5 20.6 21.7 22.8 24.1 25.3 26.7 28.1 29.6 31.2 32.9 34.7 36.5 38.5 40.5 42.7 45.0 47.4 50.0 52.6 "
                "55.5 58.4 61.6 64.9 68.3 72.0 75.9 79.9 84.2 88.7 93.5 98.5 104 109 115 121 128 135 142 150 158 166 "
                "175 184 194 204 215 227",
                value)
           + "ms";
}>();
constexpr Texts<128> dynamicReleases = list<128, [](int value) {
    return word("2.6 2.74 2.89 3.05 3.21 3.39 3.57 3.77 3.97 4.19 4.42 4.66 4.91 5.18 5.46 5.76 6.07 6.40 6.75 7.11 "
                "7.50 7.91 8.34 8.79 9.27 9.77 10.3 10.9 11.5 12.1 12.7 13.4 14.2 14.9 15.7 16.6 17.5 18.5 19.5 20.5 "
                "21.6 22.8 24.1 25.4 26.7 28.2 29.7 31.3 33.1 34.9 36.7 38.7 40.9 43.1 45.4 47.9 50.5 53.2 56.1 59.2 "
                "62.4 65.8 69.4 73.2 77.1 81.3 85.8 90.4 95.4 101 106 112 118 124 131 138 146 154 162 171 180 190 200 "
                "211 223 235 247 261 275 290 306 322 340 358 378 399 420 443 467 493 519 548 577 609 642 677 714 753 "
                "794 837 882 930 981 1034 1090 1150 1212 1278 1348 1421 1498 1580 1666 1756 1852 1953 2059 2171",
                value)
           + "ms";
}>();
constexpr Texts<140> flangerDelays = list<140, [](int value) {
    return word("0.09 0.10 0.11 0.12 0.13 0.14 0.15 0.16 0.17 0.18 0.19 0.20 0.21 0.22 0.23 0.24 0.25 0.26 0.27 0.28 "
                "0.29 0.30 0.31 0.32 0.33 0.34 0.35 0.36 0.37 0.38 0.39 0.40 0.41 0.42 0.43 0.44 0.45 0.46 0.47 0.48 "
                "0.51 0.53 0.55 0.58 0.60 0.63 0.65 0.68 0.71 0.75 0.78 0.81 0.85 0.89 0.92 0.97 1.01 1.05 1.10 1.15 "
                "1.20 1.25 1.31 1.36 1.42 1.49 1.55 1.62 1.69 1.77 1.84 1.93 2.01 2.10 2.19 2.29 2.39 2.50 2.61 2.72 "
                "2.84 2.96 3.10 3.23 3.37 3.52 3.68 3.84 4.01 4.19 4.37 4.56 4.77 4.98 5.20 5.42 5.66 5.91 6.17 6.45 "
                "6.73 7.03 7.34 7.66 8.00 8.35 8.72 9.10 9.50 9.92 10.36 10.82 11.30 11.79 12.31 12.86 13.42 14.01 "
                "14.63 15.28 15.95 16.65 17.39 18.16 18.96 19.79 20.66 21.58 22.53 23.52 24.56 25.64 26.77 27.95 29.18 "
                "30.47 31.81 33.22 34.68 36.21",
                value)
           + "ms";
}>();
constexpr Texts<128> ringFrequencies = list<128, [](int value) {
    return word("0.5 0.54 0.58 0.62 0.67 0.72 0.77 0.83 0.89 0.96 1.03 1.11 1.19 1.28 1.38 1.48 1.60 1.72 1.84 1.98 "
                "2.13 2.29 2.47 2.65 2.85 3.06 3.30 3.54 3.81 4.10 4.40 4.74 5.09 5.47 5.89 6.33 6.81 7.32 7.87 8.46 "
                "9.10 9.78 10.5 11.3 12.2 13.1 14.1 15.1 16.2 17.5 18.8 20.2 21.7 23.3 25.1 27.0 29.0 31.2 33.6 36.1 "
                "38.8 41.7 44.8 48.2 51.8 55.7 59.9 64.4 69.3 74.5 80.1 86.1 92.6 99.6 107 115 124 133 143 154 165 178 "
                "191 206 221 238 256 275 296 318 342 367 395 425 457 491 528 568 610 656 706 759 816 877 943 1.01k "
                "1.09k 1.17k 1.26k 1.36k 1.46k 1.57k 1.68k 1.81k 1.95k 2.09k 2.25k 2.42k 2.60k 2.80k 3.01k 3.24k 3.48k "
                "3.74k 4.02k 4.32k 4.65k 5.00k",
                value)
           + "Hz";
}>();
constexpr Texts<128> samplingFrequencies = list<128, [](int value) {
    return word(
        "44.1kHz 22.1kHz 14.7kHz 11.0kHz 8.82kHz 7.35kHz 6.30kHz 5.51kHz 4.90kHz 4.41kHz 4.01kHz 3.68kHz 3.39kHz "
        "3.15kHz 2.94kHz 2.76kHz 2.59kHz 2.45kHz 2.32kHz 2.21kHz 2.10kHz 2.00kHz 1.92kHz 1.84kHz 1.76kHz 1.70kHz "
        "1.63kHz 1.58kHz 1.52kHz 1.47kHz 1.42kHz 1.38kHz 1.34kHz 1.30kHz 1.26kHz 1.23kHz 1.19kHz 1.16kHz 1.13kHz "
        "1.10kHz 1.08kHz 1.05kHz 1.03kHz 1.00kHz 980.0Hz 958.7Hz 938.3Hz 918.8Hz 900.0Hz 882.0Hz 864.7Hz 848.1Hz "
        "832.1Hz 816.7Hz 801.8Hz 787.5Hz 773.7Hz 760.3Hz 747.5Hz 735.0Hz 723.0Hz 711.3Hz 700.0Hz 689.1Hz 678.5Hz "
        "668.2Hz 658.2Hz 648.5Hz 639.1Hz 630.0Hz 621.1Hz 612.5Hz 604.1Hz 595.9Hz 588.0Hz 580.3Hz 572.7Hz 565.4Hz "
        "558.2Hz 551.3Hz 544.4Hz 537.8Hz 531.3Hz 525.0Hz 518.8Hz 512.8Hz 506.9Hz 501.1Hz 495.5Hz 490.0Hz 484.6Hz "
        "479.3Hz 474.2Hz 469.1Hz 464.2Hz 459.4Hz 454.6Hz 450.0Hz 445.5Hz 441.0Hz 436.6Hz 432.4Hz 428.2Hz 424.0Hz "
        "420.0Hz 416.0Hz 412.1Hz 408.3Hz 404.6Hz 400.9Hz 397.3Hz 393.8Hz 390.3Hz 386.8Hz 383.5Hz 380.2Hz 376.9Hz "
        "373.7Hz 370.6Hz 367.5Hz 364.5Hz 361.5Hz 358.5Hz 355.6Hz 352.8Hz 350.0Hz 347.2Hz 344.5Hz",
        value);
}>();

} // namespace CMA::texts
