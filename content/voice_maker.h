#pragma once

#include <set>

#include "arpeggio_families.h"
#include "sound_maker.h"

struct MadeVoice {
    std::string name;
    std::string description; // for the catalog
    ContSrv::Data content;
};

// Reads the tables of voices. A heading, "[Strings: Solo | Fiddle Tune]", names the category, whose archetype the
// voices below it depart from, and the arpeggio family that suits them. A voice is "name | instruments | words |
// arpeggio family | second category", of which the last two may be missing.
class VoiceMaker {
public:
    VoiceMaker(const std::filesystem::path& tables, SoundMaker& sounds, const Words& words,
               const ArpeggioFamilies& arpeggios, unsigned waveformSum);

    // The voices in the order of the table. A faulty one is empty but for its name, so that the others keep their
    // places.
    std::vector<MadeVoice> makeVoices(const std::filesystem::path& table, CMA::VoiceType type, FaultList& faults);
    // Voices that play the user's own samples.
    std::vector<MadeVoice> makeSampleVoices(const std::filesystem::path& table, FaultList& faults);

private:
    std::vector<MadeVoice> readVoices(const std::filesystem::path& table, CMA::VoiceType type, bool isSample,
                                      FaultList& faults);

    struct Key {
        std::vector<std::string> roles; // what a drum kit plays there: the first that it has
        std::string words;
    };
    // What a layer or a drum key has of its own. It is set when the archetype is there.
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
    std::set<std::string> m_names; // in capitals, as their files are told apart
    std::map<std::string, TableLine> m_soundsOfCategories;
};

// "Strings: Ensemble"; throws a TableError for a category that the device does not have.
VoiceCategory readCategory(const std::string& text, const TableLine& line);
