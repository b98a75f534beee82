#pragma once

#include "arpeggio_families.h"
#include "sound_maker.h"

using PresetVoices = std::map<std::string, PresetVoice>; // by name

struct MadeMulti {
    std::string name;
    ContSrv::Data content;
};

// Reads the tables of multi templates: "name | words | voice (words) plays arpeggio family, voice ...". The voices go
// into the parts from the first one on. The other parts stay free. At most four parts play arpeggios.
class MultiMaker {
public:
    MultiMaker(SoundMaker& sounds, const Words& words, const ArpeggioFamilies& arpeggios, const PresetVoices& voices)
        : m_sounds(sounds), m_words(words), m_arpeggios(arpeggios), m_voices(voices)
    {
    }

    // Returns the multis in the order of the table, without the faulty ones.
    std::vector<MadeMulti> makeMultis(const std::filesystem::path& table, FaultList& faults);

private:
    MadeMulti makeMulti(const TableLine& line);
    void addPart(unsigned part, const std::string& text, const Settings& common, const TableLine& line);

    SoundMaker& m_sounds;
    const Words& m_words;
    const ArpeggioFamilies& m_arpeggios;
    const PresetVoices& m_voices;
    std::map<std::string, TableLine> m_multis; // by name and by content
};
