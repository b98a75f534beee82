#include "voice_maker.h"

#include <algorithm>
#include <cctype>

#include "console/assistants/vocabulary.h"

namespace {

constexpr unsigned noCategory = 16;
constexpr unsigned subCategorySum = 5;

enum Column : unsigned { Name, Played, Description, Arpeggio, SecondCategory, ColumnSum };

std::string inCapitals(std::string text)
{
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return static_cast<char>(std::toupper(c)); });
    return text;
}

} // namespace

VoiceCategory readCategory(const std::string& text, const TableLine& line)
{
    for (unsigned char main = 0; main < noCategory; ++main) {
        const std::string prefix = std::string(vocabulary::voiceMainCategory(main)) + ": ";
        for (unsigned char sub = 0; sub < subCategorySum && text.starts_with(prefix); ++sub) {
            if (text == prefix + vocabulary::voiceSubCategory(main, sub))
                return {main, sub};
        }
    }
    throw TableError(line, "unknown category " + inQuotes(text));
}

VoiceMaker::VoiceMaker(const std::filesystem::path& tables, SoundMaker& sounds, const Words& words,
                       const ArpeggioFamilies& arpeggios, unsigned waveformSum)
    : m_sounds(sounds), m_words(words), m_arpeggios(arpeggios), m_instruments(tables / "instruments.txt", waveformSum)
{
    for (const TableLine& line : readTable(tables / "drum_keys.txt")) {
        if (line.columns.size() != 3)
            throw TableError(line, "a key is: note | sound | words");
        m_keys.push_back({split(line.columns[1], ','), line.columns[2]});
    }
    if (m_keys.size() != SoundMaker::keySum)
        throw TableError({(tables / "drum_keys.txt").string(), unsigned(m_keys.size()), false, {}, {}},
                         "a drum voice has 73 keys");
    m_names = {"NORMAL", "DRUM"}; // the files of the initialized voices
}

std::vector<MadeVoice> VoiceMaker::makeVoices(const std::filesystem::path& table, CMA::VoiceType type,
                                              FaultList& faults)
{
    return readVoices(table, type, false, faults);
}

std::vector<MadeVoice> VoiceMaker::makeSampleVoices(const std::filesystem::path& table, FaultList& faults)
{
    return readVoices(table, CMA::VoiceType_Normal, true, faults);
}

std::vector<MadeVoice> VoiceMaker::readVoices(const std::filesystem::path& table, CMA::VoiceType type, bool isSample,
                                              FaultList& faults)
{
    std::vector<MadeVoice> voices;
    Heading heading;
    faults.collect([&] {
        for (const TableLine& line : readTable(table)) {
            if (line.text.starts_with('[') && line.text.ends_with(']')) {
                const auto columns = split(line.text.substr(1, line.text.size() - 2), '|');
                heading = {columns.front(), columns.back()};
                continue;
            }
            voices.emplace_back().name = line.columns[Name];
            faults.collect([&] { voices.back() = makeVoice(line, heading, type, isSample); });
        }
    });
    return voices;
}

MadeVoice VoiceMaker::makeVoice(const TableLine& line, const Heading& heading, CMA::VoiceType type, bool isSample)
{
    if (line.columns.size() < Description || line.columns.size() > ColumnSum)
        throw TableError(line, "a voice is: name | instruments | words | arpeggio family | second category");
    TableLine voice = line;
    voice.columns.resize(ColumnSum);
    checkName(voice);
    const VoiceCategory first = readCategory(heading.category, voice);
    const std::string& second = voice.columns[SecondCategory];

    m_sounds.startVoice(type);
    const bool isDrum = type == CMA::VoiceType_Drum;
    const Details details = isDrum ? addKit(voice) : addLayers(voice);
    m_sounds.apply(m_words.find(heading.category, voice), voice);
    choosePhrase(voice, isDrum);
    for (const Detail& detail : details) {
        const Settings settings = m_words.describe(detail.words, voice);
        isDrum ? m_sounds.applyToKey(detail.place, settings, voice)
               : m_sounds.applyToLayer(detail.place, settings, voice);
    }
    m_sounds.apply(m_words.describe(voice.columns[Description], voice), voice);
    checkSound(voice, first.main);

    const std::string& arpeggio = voice.columns[Arpeggio].empty() ? heading.arpeggio : voice.columns[Arpeggio];
    m_sounds.playArpeggios(m_arpeggios.find(arpeggio, voice).firstType);
    m_sounds.nameVoice(voice.columns[Name]);
    m_sounds.setCategories(first, second.empty() ? VoiceCategory{} : readCategory(second, voice));
    return {voice.columns[Name], m_sounds.describeVoice(),
            isSample ? m_sounds.makeSampleVoice() : m_sounds.makeVoice()};
}

void VoiceMaker::checkName(const TableLine& line)
{
    const std::string& name = line.columns[Name];
    if (name.empty() || name.size() > SoundMaker::nameLength)
        throw TableError(line, inQuotes(name) + " does not have 1 to 20 characters");
    if (std::ranges::any_of(name, [](char c) { return c < ' ' || c > '~' || c == ':'; }))
        throw TableError(line, inQuotes(name) + " has a character that names cannot have");
    if (!m_names.insert(inCapitals(name)).second)
        throw TableError(line, inQuotes(name) + " is there twice");
}

void VoiceMaker::checkSound(const TableLine& line, unsigned mainCategory)
{
    const ContSrv::Data voice = m_sounds.makeVoice();
    std::string sound(reinterpret_cast<const char*>(voice.getPayload()), voice.getSize());
    sound += static_cast<char>(mainCategory);
    const auto [other, isNew] = m_soundsOfCategories.emplace(std::move(sound), line);
    if (!isNew)
        throw TableError(line, "sounds like " + inQuotes(other->second.columns[Name]));
}

// The phrase is that of the first layer. Of several drum kits, it is that of the last one, which is heard most.
void VoiceMaker::choosePhrase(const TableLine& line, bool isDrum)
{
    const auto layers = split(line.columns[Played], '+');
    if (const unsigned phrase = m_instruments.findPhrase(isDrum ? layers.back() : layers.front()))
        m_sounds.apply({{"audition", "Audition Phrase Number", Setting::Change::Value, std::to_string(phrase), 0}},
                       line);
}

VoiceMaker::Details VoiceMaker::addLayers(const TableLine& line)
{
    Details details;
    for (const std::string& text : split(line.columns[Played], '+')) {
        const Described layer = readDescribed(text, line);
        m_sounds.addLayer(m_instruments.sample(layer.name, line), line);
        details.push_back({static_cast<unsigned>(details.size()), layer.words});
    }
    return details;
}

// "Basic Kit + Rock Kit": each key plays the sound of the last kit that has one for it. "Conga, Bongo": the sounds of
// all these instruments lie side by side on the keys.
VoiceMaker::Details VoiceMaker::addKit(const TableLine& line)
{
    if (const auto instruments = split(line.columns[Played], ','); instruments.size() > 1) {
        layOutKeys(instruments, line);
        return {};
    }
    std::vector<const Instrument*> kits;
    for (const std::string& name : split(line.columns[Played], '+'))
        kits.insert(kits.begin(), &m_instruments.find(name, line));
    Details details;
    for (unsigned key = 0; key < m_keys.size(); ++key) {
        std::optional<Instrument::Wave> wave;
        for (const Instrument* kit : kits) {
            for (const std::string& role : m_keys[key].roles)
                wave = wave ? wave : kit->findWay(role);
        }
        if (!wave)
            throw TableError(line, "no kit has the sound " + inQuotes(m_keys[key].roles.front()));
        m_sounds.setKey(key, wave->left);
        details.push_back({key, m_keys[key].words});
    }
    return details;
}

void VoiceMaker::layOutKeys(const std::vector<std::string>& instruments, const TableLine& line)
{
    std::vector<unsigned> waveforms;
    for (const std::string& name : instruments) {
        const Instrument& instrument = m_instruments.find(name, line);
        for (unsigned way = 0; way < instrument.ways.size(); ++way)
            waveforms.push_back(instrument.getWave(way).left);
    }
    for (unsigned key = 0; key < SoundMaker::keySum; ++key)
        m_sounds.setKey(key, waveforms[key % waveforms.size()]);
}
