#pragma once

#include <string>

#include "content_service/mem_file.h"

// A file of the previous series contains its user arpeggios as they stood in the instrument's memory: a table with five
// pointers for each arpeggio, and then the data that they point to.
namespace ContSrv {

inline constexpr unsigned int ArpeggioSum = 256;
// An entry with this data offset has its data in an arpeggio table. Its key is the offset of that table.
inline constexpr unsigned int ArpeggioInTable = 0xFFFFFFFE;

struct ArpeggioPointers {
    unsigned int tracks[4];
    unsigned int settings;

    bool isUsed() const { return (tracks[0] || tracks[1] || tracks[2] || tracks[3]) && settings; }
};

_ContSrvResult readArpeggioPointers(MemFile& file, unsigned int tableOffset, unsigned int number,
                                    ArpeggioPointers& pointers);
// Returns the name, with the code of this device's category before it.
std::string readArpeggioName(MemFile& file, unsigned int tableOffset, const ArpeggioPointers& pointers);
// Reads an arpeggio of the file into `arpeggio`: the settings and then the tracks, each with its size before it.
_ContSrvResult readArpeggio(MemFile& file, unsigned int tableOffset, unsigned int number, Data& arpeggio);

} // namespace ContSrv
