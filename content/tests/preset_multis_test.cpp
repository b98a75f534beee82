#include <algorithm>
#include <ranges>

#include <gtest/gtest.h>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/tables/part_and_voice_settings.h"
#include "made_sounds.h"

namespace {

using namespace CMA;

std::string nameOf(const auto& sound)
{
    return trimmed(sound.common.name.getString());
}

// The multis of the program, and the templates of new ones.
class PresetMultis : public testing::Test {
protected:
    // Checks the rule for each multi, and shows the names of those that break it.
    template <class Rule> void expectOfAll(Rule isKept)
    {
        std::string broken;
        for (const auto& [path, content] : madeFiles()) {
            if (!path.ends_with(".mlt"))
                continue;
            ContSrv::Data data = content;
            ASSERT_TRUE(isMultiContent(data, m_models)) << path;
            readMultiContent(data, m_models);
            if (!isKept())
                broken += "\n" + nameOf(m_multi);
        }
        EXPECT_EQ(broken, "");
    }

    template <class Question> static bool anyPart(Question question)
    {
        return std::ranges::any_of(std::views::iota(0U, 16U), question);
    }

    [[nodiscard]] unsigned char valueOf(unsigned part, unsigned parameter) const
    {
        return m_multi.parts[part].param8.getValue(parameter);
    }
    [[nodiscard]] bool playsArpeggio(unsigned part) const
    {
        return m_arpeggio.parts[part].param8.getValue(ArpeggioPartParam8::kSwitch) == 1;
    }

    // Returns the parts of the current multi as its table describes them, and loads their voices.
    std::vector<Described> readParts()
    {
        static const std::map<std::string, ContSrv::Data> voices = readVoices();
        static const std::map<std::string, TableLine> lines = readLines();
        const TableLine& line = lines.at(nameOf(m_multi));
        std::vector<Described> parts;
        for (const std::string& text : split(line.columns[2], ',')) {
            if (text.empty())
                continue;
            ContSrv::Data voice =
                voices.at(parts.emplace_back(readDescribed(text.substr(0, text.find(" plays ")), line)).name);
            EXPECT_TRUE(readVoiceContent(voice, m_models, parts.size() - 1, {false, false, false}));
        }
        for (unsigned part = parts.size(); part < 16; ++part)
            m_models.getVoiceModel(part).initialize(VoiceType_Normal);
        return parts;
    }

    // Checks that some part sends to the effect, if a word has chosen the effect.
    template <class Effect> void expectSendsTo(Effect MultiParameterModel::*effect, unsigned send)
    {
        TemporaryCoreModel initialModels(&m_manager);
        initialModels.getMultiModel().initialize(false);
        const auto& initial = (initialModels.getMultiModel().*effect).param16;
        const auto& current = (m_multi.*effect).param16;
        const auto isInitial = [&](unsigned index) { return current.getValue(index) == initial.getValue(index); };
        expectOfAll([&] {
            if (isInitial(EffectParam16::kTypeIndex) && isInitial(EffectParam16::kTemplateNumber))
                return true;
            return anyPart([&](unsigned part) {
                const auto& settings = m_multi.parts[part].param8;
                return settings.getValue(send) > settings.getDefault(send);
            });
        });
    }

private:
    static std::map<std::string, ContSrv::Data> readVoices()
    {
        EvtSrv::EventPortManager manager;
        TemporaryCoreModel models(&manager);
        std::map<std::string, ContSrv::Data> voices;
        for (const auto& [path, content] : madeFiles()) {
            if (!path.starts_with("Preset/contents/voice/"))
                continue;
            ContSrv::Data data = content;
            EXPECT_TRUE(readVoiceContent(data, models, 0)) << path;
            voices.emplace(nameOf(models.getVoiceModel(0)), content);
        }
        return voices;
    }
    static std::map<std::string, TableLine> readLines()
    {
        std::map<std::string, TableLine> lines;
        for (const char* table : {TABLES "/init_templates.txt", TABLES "/multis.txt"}) {
            for (const TableLine& line : readTable(table))
                lines.emplace(line.columns[0], line);
        }
        return lines;
    }

protected:
    EvtSrv::EventPortManager m_manager;
    TemporaryCoreModel m_models{&m_manager};
    MultiParameterModel& m_multi = m_models.getMultiModel();
    ArpeggioParameterModel& m_arpeggio = m_models.getArpeggioModel();
};

} // namespace

TEST_F(PresetMultis, SendToTheReverbThatTheyChoose)
{
    expectSendsTo(&MultiParameterModel::reverb, PartParam8::kReverbSend);
}

TEST_F(PresetMultis, SendToTheChorusThatTheyChoose)
{
    expectSendsTo(&MultiParameterModel::chorus, PartParam8::kChorusSend);
}

TEST_F(PresetMultis, HaveTheArpeggioOnWhereAPartPlaysOne)
{
    expectOfAll([&] {
        const bool isOn = m_arpeggio.common.param8.getValue(ArpeggioCommonParam8::kSwitch) == 1;
        return isOn || !anyPart([&](unsigned part) { return playsArpeggio(part); });
    });
}

TEST_F(PresetMultis, HaveNoSilentKeyInTheMiddle)
{
    expectOfAll([&] {
        std::string keys(128, ' '); // keys that sound on the first channel, where all splits are played
        for (unsigned part = 0; part < 16; ++part) {
            const auto& settings = m_multi.parts[part].param8;
            if (settings.getValue(PartParam8::kReceiveChannel) == 0)
                std::fill(keys.begin() + settings.getValue(PartParam8::kNoteLimitLow),
                          keys.begin() + settings.getValue(PartParam8::kNoteLimitHigh) + 1, '*');
        }
        return trimmed(keys).find(' ') == std::string::npos;
    });
}

// A solo must not begin among the keys of an arpeggio. Its notes would change what the arpeggio plays, even if the solo
// is an arpeggio itself. Drums that are played on all keys are no problem.
TEST_F(PresetMultis, KeepTheSoloOutOfTheArpeggios)
{
    using namespace PartParam8;
    const auto isInside = [&](unsigned solo, unsigned band) {
        const unsigned char first = valueOf(band, kNoteLimitLow);
        const unsigned char last = valueOf(band, kNoteLimitHigh);
        const unsigned char begin = valueOf(solo, kNoteLimitLow);
        return valueOf(solo, kReceiveChannel) == valueOf(band, kReceiveChannel) && (first > 0 || last < 127)
               && first < begin && begin <= last;
    };
    expectOfAll([&] {
        return !anyPart([&](unsigned solo) {
            return anyPart([&](unsigned band) { return playsArpeggio(band) && isInside(solo, band); });
        });
    });
}

// Pitch bend, aftertouch and the modulation wheel are meant for the solo. The right hand plays it, if no arpeggio plays
// there.
TEST_F(PresetMultis, MoveNoArpeggioBehindTheSolo)
{
    using namespace PartParam8;
    constexpr unsigned char firstOfSolo = 60;
    const auto isRight = [&](unsigned part) { return valueOf(part, kNoteLimitLow) >= firstOfSolo; };
    const auto isLeft = [&](unsigned part) { return valueOf(part, kNoteLimitHigh) < firstOfSolo; };
    const auto isMoved = [&](unsigned part) {
        return valueOf(part, kReceivePb) || valueOf(part, kReceiveAt) || valueOf(part, kReceiveMw);
    };
    expectOfAll([&] {
        return !anyPart(isRight) || anyPart([&](unsigned part) { return isRight(part) && playsArpeggio(part); })
               || !anyPart([&](unsigned part) { return isLeft(part) && playsArpeggio(part) && isMoved(part); });
    });
}

// Files often choose programs without a bank, and then the part's own bank counts.
TEST_F(PresetMultis, PlayGmFilesWithTheGmBank)
{
    constexpr unsigned drums = 9;
    const auto isOther = [&](unsigned part) {
        return m_multi.parts[part].voice.getValue(PartVoice::kBankSelectMsb) != (part == drums ? 127 : 0);
    };
    expectOfAll([&] { return nameOf(m_multi) != "GM Song" || !anyPart(isOther); });
}

TEST_F(PresetMultis, LeaveEachPartTwoOctavesOfAnOrdinaryKeyboard)
{
    constexpr unsigned char lastOf61Keys = 96;
    expectOfAll([&] {
        return !anyPart([&](unsigned part) { return valueOf(part, PartParam8::kNoteLimitLow) > lastOf61Keys - 24; });
    });
}

TEST_F(PresetMultis, AreMonoAndGlideWhereTheirVoicesDoOrTheirWordsSayIt)
{
    Words words;
    words.load(TABLES "/multi_words.txt");
    const auto isWanted = [&](const Described& played, unsigned part) {
        const Settings own = words.describe(played.words, {});
        const auto& settings = m_multi.parts[part].param8;
        const auto& voice = m_models.getVoiceModel(part);
        return std::ranges::all_of(playSettings, [&](const SharedSetting& setting) {
            const std::string name = settings.getSpecification().getName(setting.part);
            const unsigned char wanted = voice.getVoiceType() == VoiceType_Drum
                                             ? settings.getDefault(setting.part)
                                             : voice.common.param8.getValue(setting.voice);
            return settings.getValue(setting.part) == wanted || std::ranges::count(own, name, &Setting::parameter) > 0;
        });
    };
    expectOfAll([&] {
        bool isKept = true;
        unsigned part = 0;
        for (const Described& played : readParts())
            isKept &= isWanted(played, part++);
        return isKept;
    });
}

// A piano needs the pedal, but it would hold all notes of a melody beside the piano.
TEST_F(PresetMultis, KeepThePedalOfAPianoFromWhatHoldsItsNotes)
{
    using namespace PartParam8;
    const auto isPiano = [&](unsigned part) {
        constexpr unsigned char lastPianos = 1; // acoustic pianos are the first category, the others the second
        const auto& voice = m_models.getVoiceModel(part).common.param8;
        return !playsArpeggio(part) && voice.getValue(VoiceCommonParam8::kVoiceCategory1Main) <= lastPianos;
    };
    const auto holdsNotes = [&](unsigned part) {
        auto& voice = m_models.getVoiceModel(part);
        const auto isHeld = [&](unsigned element) {
            const auto& values = voice.elements[element].param8;
            return values.getValue(VoiceElementParam8::kElementAssign)
                   && values.getValue(VoiceElementParam8::kAegDecay2Level) > 0;
        };
        return voice.getVoiceType() != VoiceType_Drum
               && std::ranges::any_of(std::views::iota(0U, SoundMaker::elementSum), isHeld);
    };
    const auto isBeside = [&](unsigned part, unsigned other) {
        return valueOf(part, kReceiveChannel) == valueOf(other, kReceiveChannel)
               && (valueOf(part, kNoteLimitHigh) < valueOf(other, kNoteLimitLow)
                   || valueOf(other, kNoteLimitHigh) < valueOf(part, kNoteLimitLow));
    };
    expectOfAll([&] {
        readParts();
        return !anyPart([&](unsigned part) {
            return valueOf(part, kReceiveSustainSostenute) && holdsNotes(part)
                   && anyPart([&](unsigned other) { return isPiano(other) && isBeside(part, other); });
        });
    });
}

// Only the first eight parts have insertion effects. A voice needs its amplifier or rotary speaker more than a chorus.
TEST_F(PresetMultis, PlayAmplifiersAndRotorsWhereThePartsHaveThem)
{
    const auto isNeeded = [](const auto& block) {
        const std::string type = shownValue(block.param16, EffectParam16::kTypeIndex);
        return type.starts_with("AMP") || type.starts_with("Rotary");
    };
    expectOfAll([&] {
        readParts();
        return !anyPart([&](unsigned part) {
            return valueOf(part, PartParam8::kInsertionSwitch) == 0
                   && std::ranges::any_of(m_models.getVoiceModel(part).insertion.blocks, isNeeded);
        });
    });
}
