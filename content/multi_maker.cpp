/*
 * Turns each line of a table into a multi by driving a shared SoundMaker: start, settings of the
 * whole multi, parts, content. That SoundMaker holds the multi in progress, so lines are handled
 * strictly one after the other. A faulty line leaves out its own multi, and the next one starts
 * anew.
 */
#include "multi_maker.h"

#include <algorithm>

namespace {

constexpr unsigned partSum = 16;

bool belongsToPart(const Setting& setting)
{
    return setting.scope == "part" || setting.scope == "arpeggios";
}

} // namespace

std::vector<MadeMulti> MultiMaker::makeMultis(const std::filesystem::path& table, FaultList& faults)
{
    std::vector<MadeMulti> multis;
    faults.collect([&] {
        for (const TableLine& line : readTable(table))
            faults.collect([&] { multis.push_back(makeMulti(line)); });
    });
    return multis;
}

MadeMulti MultiMaker::makeMulti(const TableLine& line)
{
    if (line.columns.size() != 3)
        throw TableError(line, "a multi is: name | words | voices of its parts");
    const std::string& name = line.columns[0];
    if (name.empty() || name.size() > SoundMaker::nameLength)
        throw TableError(line, inQuotes(name) + " does not have 1 to 20 characters");
    const auto requireNew = [&](const std::string& key, const char* fault) {
        // Names and contents are keys of one map that lives as long as the maker, so they must
        // differ across all tables it reads. A name stays taken even if its line fails later.
        const auto [other, isNew] = m_multis.emplace(key, line);
        if (!isNew)
            throw TableError(line, std::string(fault) + inQuotes(other->second.columns[0]));
    };
    requireNew(name, "there already is ");

    Settings settings = m_words.describe(line.columns[1], line);
    // Moves the settings of parts to the front and yields the others, both in their old order, so
    // that later settings still win. The others are applied once here. Repeated for each part, a
    // step such as "+ 12" would add up.
    const auto shared = std::ranges::stable_partition(settings, belongsToPart);
    m_sounds.startMulti();
    m_sounds.apply({shared.begin(), shared.end()}, line);
    settings.erase(shared.begin(), shared.end());
    const auto parts = line.columns[2].empty() ? std::vector<std::string>{} : split(line.columns[2], ',');
    if (parts.size() > partSum)
        throw TableError(line, "a multi has sixteen parts");
    for (unsigned part = 0; part < parts.size(); ++part)
        addPart(part, parts[part], settings, line);

    // The content is compared before the name is set, or else the name would hide that two multis
    // are equal.
    const ContSrv::Data nameless = m_sounds.makeMulti();
    requireNew({reinterpret_cast<const char*>(nameless.getPayload()), nameless.getSize()}, "is the same as ");
    m_sounds.nameMulti(name);
    return {name, m_sounds.makeMulti()};
}

void MultiMaker::addPart(unsigned part, const std::string& text, const Settings& common, const TableLine& line)
{
    constexpr std::string_view plays = " plays ";
    // Without an arpeggio, this is the size of the text. In "Upright (soft) plays Funk" it is 14,
    // so the voice is "Upright (soft)" and the family starts at 14 + 7 = 21.
    const std::size_t arpeggio = std::min(text.find(plays), text.size());
    const Described played = readDescribed(text.substr(0, arpeggio), line);
    const auto voice = m_voices.find(played.name);
    if (voice == m_voices.end())
        throw TableError(line, "unknown voice " + inQuotes(played.name));
    // The voice must come first, because it overwrites settings of the part. The common words
    // follow, then the part's own words, which therefore win.
    m_sounds.setPartVoice(part, voice->second);
    m_sounds.applyToPart(part, common, line);
    m_sounds.applyToPart(part, m_words.describe(played.words, line), line);
    if (arpeggio == text.size())
        return;
    m_sounds.playPartArpeggios(part, m_arpeggios.find(text.substr(arpeggio + plays.size()), line).firstType);
    m_sounds.applyToPart(part, {{"arpeggios", "Switch", Setting::Change::Value, "on", 0}}, line);
}
