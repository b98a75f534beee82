#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

// Files of the previous series' instruments. They are made byte by byte, because there are no real ones for tests.
namespace CordaFiles {

// These write the most significant byte first.
std::string number16(unsigned int value);
std::string number32(unsigned int value);

struct Item {
    std::string name;
    unsigned int number = 0;
    std::string data = {};
    unsigned int key = 0;
    std::string references = {}; // each made by one of the functions below
};

// Makes a project file. The keys are the three letters of a type: "NVC" voices, "DVC" drum voices, "MXV" mixing voices,
// "PPT" and "PST" sample voices, "PFM", "PTN", "SNG", "ARP", "WFM", "SYS" and others.
std::string makeProject(const std::map<std::string, std::vector<Item>>& contents,
                        const std::string& modelCode = "Z1462");

// Makes a voice's reference to an item: its key, and its position in the list of its type.
std::string makeReference(const std::string& type, unsigned int key, unsigned int position);
// Makes the reference of a waveform to its samples in the wave file.
std::string makeWaveReference(unsigned int wave);

// Makes the data of a "PPT" or "PST" item. The keys are places among the 128 voices, the values waveform numbers from
// 0.
std::string makeSampleVoices(const std::map<unsigned int, unsigned int>& waveforms);

// The data of the only "ARP" item.
struct Arpeggio {
    unsigned char category = 0;
    std::string name;
    std::array<std::string, 4> tracks = {};
    std::string settings = {}; // what follows the name, 42 bytes
};
std::string makeArpeggios(const std::map<unsigned int, Arpeggio>& arpeggios);

// Makes the file with the samples, ".P8A" beside ".P7A". Each wave has its keybanks' records, of up to 64 bytes, and
// samples.
struct WaveBlock {
    std::string record;
    std::string samples = {};
};
std::string makeWaves(const std::vector<std::vector<WaveBlock>>& waves);

} // namespace CordaFiles
