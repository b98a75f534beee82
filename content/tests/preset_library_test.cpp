#include <algorithm>
#include <fstream>

#include <QTemporaryDir>
#include <gtest/gtest.h>

#include "preset_library.h"

namespace {

// Tables with hardly any sounds. Everything that is missing is a fault of its own and doesn't hide the other faults.
class Tables {
public:
    Tables()
    {
        std::filesystem::create_directory(m_folder / "voices");
        for (const char* table : {"archetypes.txt", "multi_words.txt", "multis.txt", "init_templates.txt",
                                  "arpeggios.txt", "waveforms.txt"})
            write(table, "");
        for (const char* table :
             {"preset1.txt", "preset2.txt", "preset3.txt", "preset4.txt", "preset5.txt", "preset6.txt", "preset7.txt",
              "preset8.txt", "gm.txt", "drums.txt", "gm_drums.txt", "samples.txt"})
            write(std::string("voices/") + table, "");
        write("arpeggio_families.txt", "1 | Runs | Grand\n");
        write("instruments.txt", "1 | Piano | p, f | stereo\n5 | Bell | | mono\n6 | Organ | Full, Soft | mono\n");
        write("archetypes.txt", "Organ: Pipe\n    element: AEG Release Time = 20\n");
        write("words.txt", "bright\n    element: Filter Cutoff Frequency + 40\n"
                           "hall\n    reverb: Type = K7 Hall, Preset = Ballad\n"
                           "odd\n    voice: Reverb Send = 128\n"
                           "lost\n    element: Colour = 1\n");
        std::string keys;
        for (unsigned key = 0; key < SoundMaker::keySum; ++key)
            keys += "C 0 | Kick |\n";
        write("drum_keys.txt", keys);
    }

    void write(const std::string& table, const std::string& text) { std::ofstream(m_folder / table) << text; }

    std::vector<std::string> findFaults()
    {
        std::vector<std::string> faults = PresetLibrary(m_folder).getFaults();
        for (std::string& fault : faults)
            fault.erase(0, m_folder.string().size() + 1);
        return faults;
    }

private:
    QTemporaryDir m_temporary;
    std::filesystem::path m_folder = m_temporary.path().toStdString();
};

} // namespace

TEST(PresetLibrary, TellsEveryFaultWithItsLine)
{
    Tables tables;
    tables.write("voices/preset1.txt", "# Faults begin in line 4\n"
                                       "[Organ: Pipe | Runs]\n"
                                       "Grand | Piano | hall\n"
                                       "GRAND | Piano | bright\n"
                                       "A Name That Is Far Too Long | Piano |\n"
                                       "No Such Word | Piano | shiny\n"
                                       "No Such Instrument | Harp |\n"
                                       "No Such Way | Piano ff |\n"
                                       "How? | Organ |\n"
                                       "Too Many | Piano + Piano + Bell |\n"
                                       "Out of Range | Piano | odd\n"
                                       "No Such Control | Piano | lost\n"
                                       "No Such Runs | Piano | | Walks\n"
                                       "The Same Again | Piano | hall\n"
                                       "[Organ: Mouth | Runs]\n"
                                       "No Such Category | Piano |\n");
    tables.write("multis.txt", "Duo | | Grand, Petit\n");
    tables.write("waveforms.txt", "16:Piano p L\n16:Piano p L\nPiano p R\n");
    const std::vector<std::string> faults = tables.findFaults();
    for (const char* fault : {
             R"(voices/preset1.txt:4: "GRAND" is there twice)",
             R"(voices/preset1.txt:5: "A Name That Is Far Too Long" does not have 1 to 20 characters)",
             R"(voices/preset1.txt:6: unknown word "shiny")",
             R"(voices/preset1.txt:7: unknown instrument "Harp")",
             R"(voices/preset1.txt:8: "Piano" does not play "ff")",
             R"(voices/preset1.txt:9: say how "Organ" plays)",
             R"(voices/preset1.txt:10: a voice has only eight elements, a stereo waveform takes two)",
             R"(voices/preset1.txt:11: "Reverb Send" has no value "128")",
             R"(voices/preset1.txt:12: "element" has no parameter "Colour")",
             R"(voices/preset1.txt:13: unknown arpeggio family "Walks")",
             R"(voices/preset1.txt:14: sounds like "Grand")",
             R"(voices/preset1.txt:16: unknown category "Organ: Mouth")",
             R"(voices/preset1.txt:16: 13 entries where 128 belong)",
             R"(multis.txt:1: unknown voice "Petit")",
             R"(waveforms.txt:2: "16:Piano p L" is already in line 1)",
             R"(waveforms.txt:3: "Piano p R" does not begin with a category's code and a colon)",
         })
        EXPECT_EQ(std::ranges::count(faults, fault), 1) << fault;
}

TEST(PresetLibrary, StopsAtAFaultThatEverythingDependsOn)
{
    Tables tables;
    tables.write("words.txt", "bright\n    element: Filter Cutoff Frequency 40\n");
    EXPECT_EQ(tables.findFaults(),
              std::vector<std::string>{
                  R"(words.txt:2: "Filter Cutoff Frequency 40" is not like "Parameter = value", "Parameter + 1")"});
}
