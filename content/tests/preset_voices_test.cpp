#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <ranges>
#include <set>

#include "cma/job_tools/voice_content.h"
#include "cma/tables/parameter_indexes.h"
#include "console/assistants/vocabulary.h"
#include "made_sounds.h"

// Rules for every voice of the program, including the blank ones in the user banks. Everything that a voice shows must
// have an effect.
namespace {

using namespace CMA;
using namespace VoiceElementParam8;
namespace Common = VoiceCommonParam8;
using Element = VoiceParameterModel::ElementNode;

// The source stands before its destination, and the depth after it.
constexpr unsigned controllerDestinations[] = {Common::kControllerSet1Destination, Common::kControllerSet2Destination,
                                               Common::kControllerSet3Destination, Common::kControllerSet4Destination,
                                               Common::kControllerSet5Destination, Common::kControllerSet6Destination};
constexpr unsigned lfoDestinations[] = {Common::kLfoBox1Destination, Common::kLfoBox2Destination,
                                        Common::kLfoBox3Destination};

struct Voice {
    std::string name;
    CoreModel& models;
    VoiceParameterModel& model = models.getVoiceModel(0);
    bool isKit = model.getVoiceType() == VoiceType_Drum;
    std::vector<Element*> elements{}; // only those that sound
};

template <class Check> void forEachVoice(Check check)
{
    EvtSrv::EventPortManager manager;
    for (const auto& [path, contents] : madeFiles()) {
        if (!path.ends_with(".vce"))
            continue;
        TemporaryCoreModel models(&manager);
        ContSrv::Data data = contents;
        ASSERT_TRUE(readVoiceContent(data, models, 0)) << path;
        Voice voice{trimmed(models.getVoiceModel(0).common.name.getString()), models};
        for (unsigned i = 0; i < (voice.isKit ? SoundMaker::keySum : SoundMaker::elementSum); ++i) {
            if (Element& element = voice.model.elements[i]; element.param8.getValue(kElementAssign))
                voice.elements.push_back(&element);
        }
        check(voice);
    }
}

template <class Check> void forEachElement(Check check)
{
    forEachVoice([&](const Voice& voice) {
        for (const Element* element : voice.elements)
            check(voice, [&](unsigned index) { return element->param8.getValue(index); });
    });
}

// Whether any element is heard through this insertion effect: it goes into the effect itself, or into the other one,
// which goes into this one.
bool reaches(const Voice& voice, unsigned block)
{
    enum Connection : unsigned char { Parallel, AToB, BToA };
    const unsigned char fromOther = block == 0 ? BToA : AToB;
    const bool isBehindOther = voice.model.insertion.param8.getValue(0) == fromOther;
    return std::ranges::any_of(voice.elements, [&](const Element* element) {
        const unsigned char into = element->param8.getValue(kInsertionEffectSwitch);
        return into == block + 1 || (into != 0 && isBehindOther);
    });
}

// Whether turning the effect's parameter can be heard. The destination is a text such as "insA-prm16".
bool hearsInsertion(const Voice& voice, const std::string& destination, bool upwards)
{
    const unsigned block = destination[3] - 'A';
    const unsigned index = EffectParam16::kParameter1 + std::stoi(destination.substr(destination.find("prm") + 3)) - 1;
    const auto& effect = voice.model.insertion.blocks[block].param16;
    const auto& specification = effect.getSpecification();
    const unsigned end = upwards ? specification.getMax(index) : specification.getMin(index);
    return reaches(voice, block) && specification.isParamEnabled(index) && effect.getValue(index) != end;
}

bool hearsFilter(const Voice& voice, const std::string& destination, bool upwards)
{
    constexpr unsigned char nearlyOpen = 240;
    return std::ranges::any_of(voice.elements, [&](const Element* element) {
        const bool isOpen = element->param8.getValue(kFilterCutoffFrequency) >= nearlyOpen;
        return shownValue(element->param8, kFilterType) != "thru" && !(destination == "cutoff" && upwards && isOpen);
    });
}

bool hears(const Voice& voice, const std::string& destination, bool upwards)
{
    if (destination.starts_with("ins"))
        return hearsInsertion(voice, destination, upwards);
    const bool isFilter = std::set<std::string>{"cutoff", "resonance", "F mod", "reso"}.contains(destination);
    return !isFilter || hearsFilter(voice, destination, upwards);
}

} // namespace

TEST(PresetVoices, HearTheInsertionEffectsThatTheyShow)
{
    forEachVoice([](const Voice& voice) {
        for (unsigned block = 0; block < 2; ++block) {
            auto& effect = voice.model.insertion.blocks[block].param16;
            EXPECT_TRUE(effect.getValue(EffectParam16::kTypeIndex) == 0 || reaches(voice, block))
                << voice.name << ": " << shownValue(effect, EffectParam16::kTypeIndex);
        }
    });
}

TEST(PresetVoices, SendToTheChorusThatTheyChoose)
{
    forEachVoice([](const Voice& voice) {
        const auto& chorus = voice.models.getMultiModel().chorus.param16;
        const bool isChosen =
            chorus.getValue(EffectParam16::kTypeIndex) != chorus.getDefault(EffectParam16::kTypeIndex);
        EXPECT_TRUE(!isChosen || voice.model.common.param8.getValue(Common::kChorusSend) > 0) << voice.name;
    });
}

TEST(PresetVoices, HearTheirControllers)
{
    forEachVoice([](const Voice& voice) {
        const auto& common = voice.model.common.param8;
        for (const unsigned index : controllerDestinations) {
            const std::string source = shownValue(common, index - 1);
            const std::string destination = shownValue(common, index);
            const bool upwards = common.getValue(index + 1) > 64;
            const bool turnsBothWays = source.starts_with("Assign") || source == "PitchBend";
            EXPECT_TRUE(destination == "off" || hears(voice, destination, upwards)
                        || (turnsBothWays && hears(voice, destination, !upwards)))
                << voice.name << ": " << source << " to " << destination;
        }
    });
}

TEST(PresetVoices, HearTheirLfo)
{
    forEachVoice([](const Voice& voice) {
        const auto& common = voice.model.common.param8;
        for (const unsigned index : lfoDestinations) {
            if (voice.isKit || common.getValue(index + 1) == 0)
                continue;
            const std::string moved = shownValue(common, index);
            EXPECT_TRUE(hears(voice, moved, true) || hears(voice, moved, false)) << voice.name << ": " << moved;
            EXPECT_FALSE(moved == "pan" && shownValue(common, Common::kLfoWave) == "triangle+")
                << voice.name << " wanders to one side only";
        }
    });
}

TEST(PresetVoices, PlayTheirArpeggios)
{
    constexpr int categoryOfKits = 12;
    const std::vector<TableLine> types = readTable(TABLES "/arpeggios.txt");
    forEachVoice([&](const Voice& voice) {
        auto& arpeggio = voice.models.getArpeggioModel();
        EXPECT_TRUE(arpeggio.common.param8.getValue(ArpeggioCommonParam8::kSwitch)) << voice.name;
        const std::string& type = types.at(arpeggio.parts[0].param16.getValue(0) - 1).text;
        EXPECT_TRUE(!voice.isKit || std::stoi(type) / 16 == categoryOfKits) << voice.name << " plays " << type;
    });
}

// Echoes in another time would fall between the notes. A slapback is so short that it belongs to its note.
TEST(PresetVoices, EchoInTimeWithThePatternsThatTheyPlay)
{
    std::set<std::string> players;
    for (const TableLine& line : readTable(TABLES "/multis.txt")) {
        for (const std::string& part : split(line.columns[2], ',')) {
            if (const std::size_t end = part.find(" plays "); end != std::string::npos)
                players.insert(readDescribed(part.substr(0, end), line).name);
        }
    }
    const auto hasOwnTime = [](const auto& block) {
        constexpr unsigned short longestSlapback = 1500; // in tenths of a millisecond
        const auto& effect = block.param16;
        return std::ranges::any_of(std::views::iota(0U, effect.getSpecification().getParamSum()), [&](unsigned index) {
            return std::string_view(effect.getSpecification().getName(index)).starts_with("Delay Time")
                   && shownValue(effect, index).ends_with("ms") && effect.getValue(index) > longestSlapback;
        });
    };
    forEachVoice([&](const Voice& voice) {
        const auto& arpeggio = voice.models.getArpeggioModel().parts[0].param8;
        if (arpeggio.getValue(ArpeggioPartParam8::kSwitch) == 0 && !players.contains(voice.name))
            return;
        EXPECT_FALSE(hasOwnTime(voice.models.getMultiModel().chorus)
                     || std::ranges::any_of(voice.model.insertion.blocks, hasOwnTime))
            << voice.name;
    });
}

// Hits that are played by hand rarely meet the beat of a slicer, which would swallow their beginnings.
TEST(PresetVoices, LeaveTheHitsOfKitsWhole)
{
    forEachVoice([](const Voice& voice) {
        for (const auto& block : voice.model.insertion.blocks)
            EXPECT_FALSE(voice.isKit && shownValue(block.param16, EffectParam16::kTypeIndex) == "Slice") << voice.name;
    });
}

TEST(PresetVoices, GetNoSofterWhenPlayedHarder)
{
    forEachElement([](const Voice& voice, auto value) {
        constexpr unsigned char even = 64;
        EXPECT_GE(value(kLevelVelocitySnesitivity), even) << voice.name;
        EXPECT_GE(value(kFilterCutoffVelocitySensitivity), even) << voice.name;
    });
}

TEST(PresetVoices, SoundHoweverANoteIsPlayed)
{
    forEachVoice([](const Voice& voice) {
        std::set<unsigned> velocities;
        for (const Element* element : voice.elements) {
            const auto& values = element->param8;
            constexpr unsigned char middleC = 60;
            const bool isOrdinary = voice.isKit || shownValue(values, kSaMode) == "normal";
            if (!isOrdinary || values.getValue(kNoteLimitLow) > middleC || values.getValue(kNoteLimitHigh) < middleC)
                continue;
            const unsigned loudest = values.getValue(kVelocityLimitHigh);
            for (unsigned velocity = values.getValue(kVelocityLimitLow); velocity <= loudest; ++velocity)
                velocities.insert(velocity);
        }
        EXPECT_TRUE(voice.isKit || velocities.size() == 127)
            << voice.name << " sounds at " << velocities.size() << " of 127 velocities";
    });
}

TEST(PresetVoices, StaySoftOnceTheyHaveFaded)
{
    forEachElement([](const Voice& voice, auto value) {
        constexpr int gentleSwell = 20;
        EXPECT_LE(voice.isKit ? 0 : value(kAegDecay2Level), value(kAegDecay1Level) + gentleSwell) << voice.name;
    });
}

TEST(PresetVoices, PlayTheChordsOfGmFiles)
{
    std::set<std::string> names;
    for (const TableLine& line : readTable(TABLES "/voices/gm.txt"))
        names.insert(line.columns[0]);
    forEachVoice([&](const Voice& voice) {
        if (!names.contains(voice.name))
            return;
        EXPECT_EQ(shownValue(voice.model.common.param8, Common::kMonoPolyMode), "poly") << voice.name;
        EXPECT_EQ(shownValue(voice.model.common.param8, Common::kPortamentoSwitch), "off") << voice.name;
    });
}

// A plain note would sound on beside the fall, the shake or the growl. Basses may do this, because patterns play them
// hard.
TEST(PresetVoices, PlayNothingBesideTheAccentsThatTheyPromise)
{
    forEachVoice([](const Voice& voice) {
        constexpr unsigned bass = 4;
        const bool isPromised =
            voice.model.common.param8.getValue(Common::kVoiceCategory1Main) != bass
            && std::ranges::any_of(std::array{"Fall", "Shake", "Shaking", "Slides", "Growl", "Honk", "Flutter", "Rips"},
                                   [&](const char* word) { return voice.name.find(word) != std::string::npos; });
        const auto isBeside = [](const Element* accent, const Element* other) {
            const auto& values = accent->param8;
            const auto& others = other->param8;
            return values.getValue(kElementGroupNumber) != others.getValue(kElementGroupNumber)
                   && values.getValue(kVelocityLimitLow) > 1
                   && values.getValue(kVelocityLimitLow) <= others.getValue(kVelocityLimitHigh)
                   && others.getValue(kVelocityLimitLow) <= values.getValue(kVelocityLimitHigh);
        };
        for (const Element* accent : isPromised ? voice.elements : std::vector<Element*>{})
            EXPECT_TRUE(std::ranges::none_of(voice.elements, std::bind_front(isBeside, accent))) << voice.name;
    });
}

// Each is blown, rolled or on tape.
TEST(PresetVoices, HoldNotesThatDoNotFade)
{
    const std::vector<TableLine> waveforms = readTable(TABLES "/waveforms.txt");
    forEachVoice([&](const Voice& voice) {
        for (const Element* element : voice.isKit ? std::vector<Element*>{} : voice.elements) {
            const std::string& waveform = waveforms.at(element->param16.getValue(0) - 1).text;
            const bool isHeld = std::ranges::any_of(
                std::array{"Melodica", "Tape Flute", "Tape Strings", "Tape Choir", "Marimba Roll", "Timpani Roll"},
                [&](const char* instrument) { return waveform.find(instrument) != std::string::npos; });
            EXPECT_TRUE(!isHeld || element->param8.getValue(kAegDecay2Level) >= 64) << voice.name;
        }
    });
}

// Most voices have an equal tuning. Of the historic tunings, only Young's well-tempered one is close to it.
TEST(PresetVoices, AreInTuneWithOthersOfTheirMulti)
{
    std::set<std::string> names;
    for (const char* table : {TABLES "/init_templates.txt", TABLES "/multis.txt"}) {
        for (const TableLine& line : readTable(table)) {
            for (const std::string& part : split(line.columns[2], ','))
                names.insert(readDescribed(part.substr(0, part.find(" plays ")), line).name);
        }
    }
    forEachVoice([&](const Voice& voice) {
        if (voice.isKit || !names.contains(voice.name))
            return;
        const std::string tuning = shownValue(voice.model.common.param8, Common::kMicroTuningScale);
        EXPECT_TRUE(tuning.ends_with("Equal") || tuning == "Young") << voice.name << ": " << tuning;
    });
}

// "Analog Tom High" belongs to the set "Analog".
TEST(PresetVoices, HaveTomsAndHatsOfOneSet)
{
    const std::vector<TableLine> waveforms = readTable(TABLES "/waveforms.txt");
    forEachVoice([&](const Voice& voice) {
        std::set<std::string> sets;
        for (const Element* element : voice.isKit ? voice.elements : std::vector<Element*>{}) {
            const std::string& waveform = waveforms.at(element->param16.getValue(0) - 1).text;
            for (const char* drum : {" Tom ", " Floor ", " Hat "}) {
                if (const std::size_t end = waveform.find(drum); end != std::string::npos)
                    sets.insert(waveform.substr(0, end));
            }
        }
        EXPECT_LE(sets.size(), 1) << voice.name << " mixes " << *sets.begin() << " and " << *sets.rbegin();
    });
}

// A low pass below middle C leaves hardly anything of most sounds. Basses are lower, and an envelope opens the filter.
TEST(PresetVoices, LetMiddleCThroughTheirFilters)
{
    forEachVoice([](const Voice& voice) {
        constexpr unsigned bass = 4;
        constexpr unsigned char middleC = 107; // as a frequency of the element's equalizer
        constexpr unsigned char noEnvelope = 64;
        const bool isLow = voice.model.common.param8.getValue(Common::kVoiceCategory1Main) == bass;
        EXPECT_TRUE(voice.isKit || isLow
                    || std::ranges::any_of(voice.elements,
                                           [&](const Element* element) {
                                               return !shownValue(element->param8, kFilterType).starts_with("LPF")
                                                      || element->param8.getValue(kFilterCutoffFrequency) >= middleC
                                                      || element->param8.getValue(kFegDepth) != noEnvelope;
                                           }))
            << voice.name;
    });
}

// Acoustic instruments have no pickup.
TEST(PresetVoices, PlayAcousticInstrumentsWithoutAmplifier)
{
    const std::vector<TableLine> waveforms = readTable(TABLES "/waveforms.txt");
    forEachVoice([&](const Voice& voice) {
        const bool isAcoustic = std::ranges::any_of(voice.elements, [&](const Element* element) {
            const std::string& waveform = waveforms.at(element->param16.getValue(0) - 1).text;
            return std::ranges::any_of(
                std::array{"Harpsichord", "Clavichord", "Virginal", "Psaltery", "Pipe ", "Reed Organ", "Nylon Guitar",
                           "Steel Finger", "Flamenco Gtr", "Banjo"},
                [&](const char* instrument) { return waveform.find(instrument) != std::string::npos; });
        });
        for (const auto& block : voice.model.insertion.blocks) {
            const std::string type = shownValue(block.param16, EffectParam16::kTypeIndex);
            const bool needsPickup = type.starts_with("AMP") || type.ends_with("Wah");
            EXPECT_FALSE(isAcoustic && needsPickup) << voice.name << " goes through " << type;
        }
    });
}

TEST(PresetVoices, MoveTheEffectsThatNeedAHand)
{
    forEachVoice([](const Voice& voice) {
        const auto& common = voice.model.common.param8;
        std::set<std::string> moved;
        for (const unsigned index : controllerDestinations)
            moved.insert(shownValue(common, index));
        for (const unsigned index : lfoDestinations)
            moved.insert(shownValue(common, index));
        for (const unsigned block : {0, 1}) {
            const std::string type = shownValue(voice.model.insertion.blocks[block].param16, EffectParam16::kTypeIndex);
            const bool needsHand = type == "Talking Modulator" || type == "ANX Pedal Wah";
            EXPECT_TRUE(!needsHand || moved.contains(block == 0 ? "insA-prm1" : "insB-prm1"))
                << voice.name << ": " << type;
        }
    });
}

TEST(PresetVoices, AreTriedWithThePhraseOfTheirInstrument)
{
    const std::map<std::string, std::string> phrases{{"Solo Viola", "21:Viola"},
                                                     {"Steel Pan Beach", "05:Steel1"},
                                                     {"Techno Bunker Kit", "06:Techno"},
                                                     {"Jazz Brush Kit", "06:Brush"}};
    forEachVoice([&](const Voice& voice) {
        const auto phrase = phrases.find(voice.name);
        if (phrase == phrases.end())
            return;
        EXPECT_EQ(vocabulary::phrase(voice.model.audition.param16.getValue(0)), phrase->second) << voice.name;
    });
}

// Of two effects for one block, the last one would replace the first.
TEST(PresetVoices, NameOneEffectForEachBlock)
{
    Words words;
    words.load(TABLES "/words.txt");
    for (const auto& file : std::filesystem::directory_iterator(TABLES "/voices")) {
        for (const TableLine& line : readTable(file.path())) {
            std::map<std::string, std::string> chosen;
            for (const std::string& word : split(line.columns.size() > 2 ? line.columns[2] : "", ' ')) {
                for (const Setting& setting : word.empty() || word == "very" ? Settings{} : words.find(word, line)) {
                    const bool isFirst = setting.parameter != "Type" || chosen.emplace(setting.scope, word).second;
                    EXPECT_TRUE(isFirst) << line.columns[0] << ": " << chosen[setting.scope] << " and " << word;
                }
            }
        }
    }
}
