/*
 * Reads a table of instruments and turns a text that names one, alone or with ways of playing,
 * into waveform numbers. The constructor refuses waveforms out of range and repeated names, so
 * later look-ups can compute numbers with getWave without checking them again. A text that does
 * not fit throws a TableError for its line, except in findPhrase, which returns 0.
 */
#include "instruments.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::array<std::string_view, 6> loudnesses{"pp", "p", "mp", "mf", "f", "ff"};

unsigned readNumber(const std::string& text, const TableLine& line)
{
    // At most five digits are let through, so stoul can neither fail nor overflow.
    if (text.empty() || text.size() > 5 || text.find_first_not_of("0123456789") != std::string::npos)
        throw TableError(line, inQuotes(text) + " is not a number");
    return static_cast<unsigned>(std::stoul(text));
}

Instrument readInstrument(const TableLine& line)
{
    const auto& columns = line.columns;
    if (columns.size() < 4 || columns.size() > 5 || (columns[3] != "mono" && columns[3] != "stereo"))
        throw TableError(line, "an instrument is: first waveform | name | ways | mono or stereo | phrase");
    return {readNumber(columns[0], line), split(columns[2], ','), columns[3] == "stereo",
            columns.size() == 5 ? readNumber(columns[4], line) : 0};
}

} // namespace

// A stereo way takes two waveforms in a row: from 100, way 2 is 104 and 105, while in mono it is
// 102.
Instrument::Wave Instrument::getWave(unsigned way) const
{
    return isStereo ? Wave{firstWaveform + 2 * way, firstWaveform + 2 * way + 1} : Wave{firstWaveform + way};
}

std::optional<Instrument::Wave> Instrument::findWay(std::string_view way) const
{
    const auto found = std::ranges::find(ways, way);
    return found == ways.end() ? std::nullopt : std::optional(getWave(found - ways.begin()));
}

Instruments::Instruments(const std::filesystem::path& path, unsigned waveformSum)
{
    for (const TableLine& line : readTable(path)) {
        const Instrument instrument = readInstrument(line);
        // The last way has the highest waveforms, so checking it covers the others.
        const Instrument::Wave last = instrument.getWave(instrument.ways.size() - 1);
        if (instrument.firstWaveform == 0 || std::max(last.left, last.right) >= waveformSum)
            throw TableError(line, "there are no such waveforms");
        if (!m_instruments.emplace(line.columns[1], instrument).second)
            throw TableError(line, inQuotes(line.columns[1]) + " is there twice");
    }
}

const Instrument& Instruments::find(const std::string& name, const TableLine& line) const
{
    const auto found = m_instruments.find(name);
    if (found == m_instruments.end())
        throw TableError(line, "unknown instrument " + inQuotes(name));
    return found->second;
}

Sampled Instruments::sample(const std::string& text, const TableLine& line) const
{
    Sampled waves;
    if (const auto found = m_instruments.find(text); found != m_instruments.end()) {
        const Instrument& instrument = found->second;
        // Without a way in the text, all ways are taken, but only if there is just one or the
        // first is a loudness.
        const bool isPlayable = instrument.ways.size() == 1 || std::ranges::count(loudnesses, instrument.ways[0]);
        if (!isPlayable)
            throw TableError(line, "say how " + inQuotes(text) + " plays");
        for (unsigned way = 0; way < instrument.ways.size(); ++way)
            waves.push_back(instrument.getWave(way));
        return waves;
    }
    // The name and the ways may contain blanks, so each blank can be the end of the name.
    for (std::size_t end = text.rfind(' '); end != std::string::npos && end > 0; end = text.rfind(' ', end - 1)) {
        // For "Grand Piano pp/ff", the first try is "Grand Piano". The longest known name decides:
        // if it lacks a way, this throws and tries no shorter name.
        const auto found = m_instruments.find(std::string_view(text).substr(0, end));
        if (found == m_instruments.end())
            continue;
        for (const std::string& way : split(std::string_view(text).substr(end), '/')) {
            const auto wave = found->second.findWay(way);
            if (!wave)
                throw TableError(line, inQuotes(found->first) + " does not play " + inQuotes(way));
            waves.push_back(*wave);
        }
        return waves;
    }
    throw TableError(line, "unknown instrument " + inQuotes(text));
}

unsigned Instruments::findPhrase(std::string_view text) const
{
    // Of the names that the text begins with, the longest one stands last.
    for (auto next = m_instruments.upper_bound(text); next != m_instruments.begin();) {
        // A beginning of the text never sorts after the text itself, so the walk back starts
        // behind all of them. With "Piano" and "Piano Soft", the text "Piano Soft 2" meets "Piano
        // Soft" first.
        --next;
        if (text.starts_with(next->first))
            return next->second.phrase;
    }
    return 0;
}
