#pragma once

#include <string>

#include "content_service/mem_file.h"

// A file of the previous series holds its user arpeggios as they stood in the instrument's memory: a table of
// pointers, five for each arpeggio, and behind it what they point to.
namespace ContSrv {

inline constexpr unsigned int ArpeggioSum = 256;
// Stands for the offset of an entry's data. Its key is the offset of the table.
inline constexpr unsigned int ArpeggioInTable = 0xFFFFFFFE;

struct ArpeggioPointers {
    unsigned int tracks[4];
    unsigned int settings;

    bool isUsed() const { return (tracks[0] || tracks[1] || tracks[2] || tracks[3]) && settings; }
};

_ContSrvResult readArpeggioPointers(MemFile& file, unsigned int tableOffset, unsigned int number,
                                    ArpeggioPointers& pointers);
// With the code of this device's category in front.
std::string readArpeggioName(MemFile& file, unsigned int tableOffset, const ArpeggioPointers& pointers);
// Writes settings and tracks one after the other, each behind its size.
_ContSrvResult readArpeggio(MemFile& file, unsigned int tableOffset, unsigned int number, Data& arpeggio);

} // namespace ContSrv
