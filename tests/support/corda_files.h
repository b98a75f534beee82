#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

// Files of the previous series' instruments, made byte by byte, since no real ones can be had for tests.
namespace CordaFiles {

// Most significant byte first.
std::string number16(unsigned int value);
std::string number32(unsigned int value);

struct Item {
    std::string name;
    unsigned int number = 0;
    std::string data = {};
    unsigned int key = 0;
    std::string references = {}; // each made by one of the functions below
};

// A project file. Contents go by the three letters of their type: "NVC" voices, "DVC" drum voices, "MXV" mixing
// voices, "PPT" and "PST" sample voices, "PFM", "PTN", "SNG", "ARP", "WFM", "SYS" and others.
std::string makeProject(const std::map<std::string, std::vector<Item>>& contents,
                        const std::string& modelCode = "Z1462");

// What a voice uses: the item with that key, at that position of its type's list.
std::string makeReference(const std::string& type, unsigned int key, unsigned int position);
// Where a waveform's samples are in the wave file.
std::string makeWaveReference(unsigned int wave);

// The data of a "PPT" or "PST" item: waveform numbers, from 0, by their places among the 128 voices.
std::string makeSampleVoices(const std::map<unsigned int, unsigned int>& waveforms);

// The data of the only "ARP" item.
struct Arpeggio {
    unsigned char category = 0;
    std::string name;
    std::array<std::string, 4> tracks = {};
    std::string settings = {}; // what follows the name, 42 bytes
};
std::string makeArpeggios(const std::map<unsigned int, Arpeggio>& arpeggios);

// The file with the samples, ".P8A" beside ".P7A": for each wave its keybanks' records, of up to 64 bytes, and
// samples.
struct WaveBlock {
    std::string record;
    std::string samples = {};
};
std::string makeWaves(const std::vector<std::vector<WaveBlock>>& waves);

} // namespace CordaFiles
