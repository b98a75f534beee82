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
    return noteName(value) + (value < 24 ? number(value / 12 - 2) : " " + number(value / 12 - 2));
}>();
constexpr Texts<73> drumKeys = list<73, [](int value) { return noteName(value) + number(value / 12); }>();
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
constexpr Texts<12> keyNames = noteNames;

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
    "Equal",        "Pure Major",    "Pure Minor",    "Pythagorean", "1/4 Meantone", "1/5 Meantone", "5-Tone Equal",
    "7-Tone Equal", "19-Tone Equal", "24-Tone Equal", "Young",       "Neidhardt",    "Rameau",       "User1",
    "User2",        "User3",         "User4",         "User5",       "User6",        "User7",        "User8"};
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

} // namespace CMA::texts
