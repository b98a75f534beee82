/*
 * Makes the voices, multis, names and arpeggio voices from their tables and collects them as files
 * with their catalogs. The preset voices come first, because multis and arpeggio families look
 * them up by name. The steps share one SoundMaker, and each voice or multi starts anew in it.
 * Faults are gathered along the way, so that one run reports as many as possible.
 */
#include "preset_library.h"

#include <algorithm>
#include <cctype>

#include "cma/job_tools/job_tools.h"

namespace {

constexpr unsigned arpeggioSum = 6633;
constexpr unsigned waveformSum = 2671; // the first one is "no waveform"
constexpr unsigned multiSum = 384;
constexpr unsigned initTemplateSum = 32;

struct PresetBank {
    unsigned bank; // in CMA::voiceBankSelTable
    const char* table;
};
// The order counts if two voices have the same name: multis and arpeggios then get the one from
// the earlier table.
constexpr PresetBank presetBanks[] = {{0, "preset1.txt"}, {1, "preset2.txt"}, {2, "preset3.txt"},  {3, "preset4.txt"},
                                      {4, "preset5.txt"}, {5, "preset6.txt"}, {6, "preset7.txt"},  {7, "preset8.txt"},
                                      {11, "gm.txt"},     {13, "drums.txt"},  {12, "gm_drums.txt"}};
constexpr unsigned userBanks[] = {8, 9, 10, 14};
constexpr unsigned sampleVoices[] = {0x408080, 0x408081, 0x408180, 0x408181, 0x408280, 0x408281};

// Text beyond 63 characters is cut off, so this only suits short patterns.
template <class... Values> std::string format(const char* pattern, Values... values)
{
    char text[64];
    std::snprintf(text, sizeof(text), pattern, values...);
    return text;
}

CMA::VoiceType voiceType(unsigned bank)
{
    const auto& select = CMA::voiceBankSelTable[bank];
    return CMA::isDrumVoiceBank(select.msb, select.lsb) ? CMA::VoiceType_Drum : CMA::VoiceType_Normal;
}

std::string voiceFileName(std::string name)
{
    // "Upright p/f" becomes "Upright p_f.vce". Only the file name changes, the voice keeps its
    // name.
    for (const char forbidden : {'/', '<', '>', '?'})
        std::ranges::replace(name, forbidden, '_');
    return name + ".vce";
}

std::string numberedFileName(unsigned number)
{
    // Six hexadecimal digits with leading zeros, such as "408080-Voice.vce" for 0x408080.
    return format("%06X-Voice.vce", number);
}

// Checks the number of entries. The fault names the last line, because entries are mostly missing or too many there.
void requireSum(const std::filesystem::path& table, std::size_t sum, std::size_t expected)
{
    if (sum == expected)
        return;
    const auto lines = readTable(table);
    throw TableError(lines.empty() ? TableLine{table.string(), 1, false, {}, {}} : lines.back(),
                     format("%zu entries where %zu belong", sum, expected));
}

// Checks a name such as "128:Section Warm L": the category's code, which is its number times 16, a colon, and the name.
void checkCategorizedName(const TableLine& line)
{
    const std::size_t colon = line.text.find(':');
    const std::string name = colon == std::string::npos ? "" : line.text.substr(colon + 1);
    // A missing colon is npos, which is greater than 3 and fails here too. What stands before the
    // colon must be one to three digits: in "128:Section Warm L" the colon is at 3, and so is the
    // first character that is no digit.
    if (colon == 0 || colon > 3 || line.text.find_first_not_of("0123456789") != colon)
        throw TableError(line, inQuotes(line.text) + " does not begin with a category's code and a colon");
    if (name.empty() || name.size() > SoundMaker::nameLength || name.find(':') != std::string::npos)
        throw TableError(line, inQuotes(name) + " is no name of 1 to 20 characters without a colon");
}

} // namespace

bool PresetLibrary::FileNameOrder::operator()(const std::string& left, const std::string& right) const
{
    // The parameter is an unsigned char because std::toupper must not get a negative value. With
    // capitals compared, "analog.vce" comes before "Bass.vce", which plain character codes would
    // reverse. Names that differ only in case are the same key.
    const auto capital = [](unsigned char c) { return std::toupper(c); };
    return std::ranges::lexicographical_compare(left, right, {}, capital, capital);
}

PresetLibrary::PresetLibrary(const std::filesystem::path& tables)
{
    // Catches what the steps don't collect themselves, such as a fault in the words. It ends the
    // making there, and the faults found so far remain.
    m_faults.collect([&] { make(tables); });
}

void PresetLibrary::make(const std::filesystem::path& tables)
{
    const std::string contents = "Preset/contents/";
    Words words;
    words.load(tables / "words.txt");
    words.load(tables / "archetypes.txt");
    const ArpeggioFamilies arpeggios(tables / "arpeggio_families.txt", arpeggioSum);
    VoiceMaker voices(tables, m_sounds, words, arpeggios, waveformSum);
    // Fills m_presetVoices, which the MultiMaker below refers to and findArpeggioVoices searches.
    // It must run before both.
    makePresetVoices(voices, tables / "voices");

    Words multiWords;
    multiWords.load(tables / "multi_words.txt");
    MultiMaker multis(m_sounds, multiWords, arpeggios, m_presetVoices);
    // From here on, the order of the calls is the order of the files in the pack.
    addNames(tables / "arpeggios.txt", contents + "arpeggio.cfg", arpeggioSum, false);
    // Both tables go through the same maker, so a template can't repeat the name or the content of
    // an init template.
    addMultis(multis, tables / "init_templates.txt", contents + "inittemplate", initTemplateSum);
    addMultis(multis, tables / "multis.txt", contents + "template", multiSum);
    addPresetVoices();
    addNames(tables / "waveforms.txt", contents + "waveform.cfg", waveformSum, true);
    addUserVoices();
    findArpeggioVoices(arpeggios);
}

void PresetLibrary::addNames(const std::filesystem::path& table, const std::string& catalogPath, unsigned sum,
                             bool fromZero)
{
    ContSrv::Catalog catalog;
    // This entry isn't in the table but counts towards the sum: 2671 waveforms need 2670 lines.
    if (fromZero)
        catalog[0].name = "0:---";
    std::map<std::string, unsigned> lines;
    for (const TableLine& line : readTable(table)) {
        m_faults.collect([&] {
            checkCategorizedName(line);
            // The key starts at the colon, so a name may not appear again under another category
            // either. The check above has made sure that there is a colon.
            const auto [other, isNew] = lines.emplace(line.text.substr(line.text.find(':')), line.number);
            if (!isNew)
                throw TableError(line, inQuotes(line.text) + format(" is already in line %u", other->second));
            // Numbers start at 1 in both cases: with entry 0 present the size is already 1,
            // without it the size is 0 and 1 is added. A faulty line takes no number.
            catalog[catalog.size() + !fromZero].name = line.text;
        });
    }
    m_faults.collect([&] { requireSum(table, catalog.size(), sum); });
    m_files.add(catalogPath, *makeCatalogData(catalog));
}

void PresetLibrary::addMultis(MultiMaker& maker, const std::filesystem::path& table, const std::string& folder,
                              unsigned sum)
{
    ContSrv::Catalog catalog;
    for (const MadeMulti& multi : maker.makeMultis(table, m_faults)) {
        // The size is taken before the entry is added, so numbers start at 0. Below, the entry is
        // already counted, hence the - 1: the first file is "000-Template.mlt".
        auto& entry = catalog[catalog.size()];
        entry.name = multi.name;
        entry.fileName = format("%03zu-Template.mlt", catalog.size() - 1);
        m_files.add(folder + "/" + entry.fileName, multi.content);
    }
    m_faults.collect([&] { requireSum(table, catalog.size(), sum); });
    m_files.add(folder + ".cfg", *makeCatalogData(catalog));
}

void PresetLibrary::makePresetVoices(VoiceMaker& maker, const std::filesystem::path& folder)
{
    // Files each voice three ways: by number for the catalog, by file name for the pack, and by
    // name for multis and arpeggios.
    const auto add = [&](unsigned number, const std::string& fileName, const MadeVoice& voice) {
        m_voices[number] = {0, voice.description, fileName};
        m_voiceFiles.emplace(fileName, voice.content);
        m_presetVoices.emplace(voice.name, PresetVoice{number, voice.content});
    };
    for (const auto& [bank, table] : presetBanks) {
        const auto voices = maker.makeVoices(folder / table, voiceType(bank), m_faults);
        // A faulty voice is missing from the list, so it can lead to this fault as well as its
        // own.
        m_faults.collect([&] { requireSum(folder / table, voices.size(), CMA::voiceProgramNumberSum[bank]); });
        for (unsigned program = 0; program < voices.size(); ++program)
            add(CMA::JobTools::getVoiceContentNumber(bank, program), voiceFileName(voices[program].name),
                voices[program]);
    }
    const auto voices = maker.makeSampleVoices(folder / "samples.txt", m_faults);
    m_faults.collect([&] { requireSum(folder / "samples.txt", voices.size(), std::size(sampleVoices)); });
    // Surplus lines have no number. They are already a fault, and the limit keeps the loop within
    // the array.
    for (unsigned i = 0; i < std::min(voices.size(), std::size(sampleVoices)); ++i)
        add(sampleVoices[i], numberedFileName(sampleVoices[i]), voices[i]);
}

void PresetLibrary::addPresetVoices()
{
    // These two plain voices become files among the others, sorted by name, but get no entry in
    // the catalog.
    m_sounds.startVoice(CMA::VoiceType_Normal);
    m_voiceFiles.emplace("normal.vce", m_sounds.makeVoice());
    m_sounds.startVoice(CMA::VoiceType_Drum);
    m_voiceFiles.emplace("drum.vce", m_sounds.makeVoice());
    for (const auto& [fileName, voice] : m_voiceFiles)
        m_files.add("Preset/contents/voice/" + fileName, voice);
    m_files.add("Preset/contents/voice.cfg", *makeCatalogData(m_voices));
}

void PresetLibrary::addUserVoices()
{
    const std::string folder = "UserTemplate/contents/current/voice";
    ContSrv::Catalog catalog;
    for (const unsigned bank : userBanks) {
        for (unsigned program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            const unsigned number = CMA::JobTools::getVoiceContentNumber(bank, program);
            const std::string fileName = numberedFileName(number);
            // Each user voice is a new one of its bank's type. It must be started before makeVoice
            // and describeVoice, which both read the current voice.
            m_sounds.startVoice(voiceType(bank));
            m_files.add(folder + "/" + fileName, m_sounds.makeVoice());
            catalog[number] = {0, m_sounds.describeVoice(), fileName};
        }
    }
    m_files.add(folder + ".cfg", *makeCatalogData(catalog));
}

void PresetLibrary::findArpeggioVoices(const ArpeggioFamilies& families)
{
    const auto& all = families.getAll();
    for (std::size_t i = 0; i < all.size(); ++i) {
        m_faults.collect([&] {
            const auto voice = m_presetVoices.find(all[i].voice);
            if (voice == m_presetVoices.end())
                throw TableError(all[i].line, "unknown voice " + inQuotes(all[i].voice));
            // A family reaches up to the first type of the next one, so the families must be in
            // ascending order. If they start at 1 and 5, the first voice is written four times.
            // The last family runs through type 6633.
            const unsigned end = i + 1 < all.size() ? all[i + 1].firstType : arpeggioSum + 1;
            const unsigned number = voice->second.contentNumber;
            // Three bytes, the highest first: 0x408180 becomes 0x40, 0x81, 0x80. The types have no
            // numbers in the data, their position tells them apart.
            const unsigned char place[] = {static_cast<unsigned char>(number >> 16),
                                           static_cast<unsigned char>(number >> 8), static_cast<unsigned char>(number)};
            for (unsigned type = all[i].firstType; type < end; ++type)
                m_arpeggioVoices.writeBytes(place, sizeof(place));
        });
    }
}
