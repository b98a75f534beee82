#pragma once

#include <filesystem>
#include <map>
#include <optional>

#include "text_tables.h"

// What the voices call the waveforms: an instrument was sampled at several loudnesses or in several ways, each of
// them in mono or as a left and a right waveform. The names that the device shows are a table of their own.
struct Instrument {
    struct Wave {
        unsigned left; // the only one of a mono recording
        unsigned right = 0;
    };

    unsigned firstWaveform = 0;
    std::vector<std::string> ways; // one empty way when there is only one
    bool isStereo = false;
    unsigned phrase = 0; // of its own, with which it is tried out

    [[nodiscard]] Wave getWave(unsigned way) const;
    [[nodiscard]] std::optional<Wave> findWay(std::string_view way) const;
};

// "Upright p/f": an instrument and how it plays, softest first. Without a way it plays at all its loudnesses.
using Sampled = std::vector<Instrument::Wave>;

class Instruments {
public:
    Instruments(const std::filesystem::path& path, unsigned waveformSum);

    // Throw a TableError for the line that asks when there is no such instrument.
    [[nodiscard]] const Instrument& find(const std::string& name, const TableLine& line) const;
    [[nodiscard]] Sampled sample(const std::string& text, const TableLine& line) const;
    // The phrase of the instrument that the text begins with.
    [[nodiscard]] unsigned findPhrase(std::string_view text) const;

private:
    std::map<std::string, Instrument, std::less<>> m_instruments;
};
