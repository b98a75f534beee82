#pragma once

#include <set>

#include "arpeggio_families.h"
#include "sound_maker.h"

struct MadeVoice {
    std::string name;
    std::string description; // for the catalog
    ContSrv::Data content;
};

// Reads the tables of voices. A heading, "[Strings: Solo | Fiddle Tune]", names the category and the arpeggio family
// for the voices below it. These start from the category's archetype. A voice is "name | instruments | words | arpeggio
// family | second category". The last two may be missing.
class VoiceMaker {
public:
    VoiceMaker(const std::filesystem::path& tables, SoundMaker& sounds, const Words& words,
               const ArpeggioFamilies& arpeggios, unsigned waveformSum);

    // Returns the voices in the order of the table. A faulty voice has only its name, so that the others keep their
    // places.
    std::vector<MadeVoice> makeVoices(const std::filesystem::path& table, CMA::VoiceType type, FaultList& faults);
    // Returns voices for the user's own samples.
    std::vector<MadeVoice> makeSampleVoices(const std::filesystem::path& table, FaultList& faults);

private:
    std::vector<MadeVoice> readVoices(const std::filesystem::path& table, CMA::VoiceType type, bool isSample,
                                      FaultList& faults);

    struct Key {
        std::vector<std::string> roles; // sounds of a drum kit for this key; it plays the first that it has
        std::string words;
    };
    // The own words of a layer or a drum key. They are applied after the archetype.
    struct Detail {
        unsigned place;
        std::string words;
    };
    using Details = std::vector<Detail>;
    struct Heading {
        std::string category;
        std::string arpeggio;
    };

    MadeVoice makeVoice(const TableLine& line, const Heading& heading, CMA::VoiceType type, bool isSample);
    void checkName(const TableLine& line);
    void checkSound(const TableLine& line, unsigned mainCategory);
    void choosePhrase(const TableLine& line, bool isDrum);
    Details addLayers(const TableLine& line);
    Details addKit(const TableLine& line);
    void layOutKeys(const std::vector<std::string>& instruments, const TableLine& line);

    SoundMaker& m_sounds;
    const Words& m_words;
    const ArpeggioFamilies& m_arpeggios;
    Instruments m_instruments;
    std::vector<Key> m_keys;
    std::set<std::string> m_names; // in capitals, because the case does not tell their files apart
    std::map<std::string, TableLine> m_soundsOfCategories;
};

// Reads a text such as "Strings: Ensemble". Throws a TableError for a category that the device doesn't have.
VoiceCategory readCategory(const std::string& text, const TableLine& line);
