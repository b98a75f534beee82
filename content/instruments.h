#pragma once

#include <filesystem>
#include <map>
#include <optional>

#include "text_tables.h"

// The waveforms of one instrument. Voices choose them by its name. It was sampled at several loudnesses or in several
// ways, each of them in mono or as a left and a right waveform. Another table has the names that the device shows.
struct Instrument {
    struct Wave {
        unsigned left; // in mono, the only one
        unsigned right = 0;
    };

    unsigned firstWaveform = 0;
    std::vector<std::string> ways; // if there is only one way, its name is empty
    bool isStereo = false;
    unsigned phrase = 0; // its own phrase, with which it is tried out; 0 if it has none

    [[nodiscard]] Wave getWave(unsigned way) const;
    [[nodiscard]] std::optional<Wave> findWay(std::string_view way) const;
};

// The waveforms of a text such as "Upright p/f": an instrument and its ways to play, softest first. Without a way, it
// plays at all its loudnesses.
using Sampled = std::vector<Instrument::Wave>;

class Instruments {
public:
    Instruments(const std::filesystem::path& path, unsigned waveformSum);

    // If there is no such instrument, these throw a TableError for the line.
    [[nodiscard]] const Instrument& find(const std::string& name, const TableLine& line) const;
    [[nodiscard]] Sampled sample(const std::string& text, const TableLine& line) const;
    // Returns the phrase of the instrument whose name the text begins with.
    [[nodiscard]] unsigned findPhrase(std::string_view text) const;

private:
    std::map<std::string, Instrument, std::less<>> m_instruments;
};
