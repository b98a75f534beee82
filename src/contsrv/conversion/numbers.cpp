#include "contsrv/conversion/numbers.h"

#include <algorithm>
#include <iterator>

namespace ContSrv {

namespace {

// One line for each number of the previous series, from 0. None has been compared by ear yet: after the first few
// lines, the numbers are spread evenly over this device's lists, which have the same order of instruments. Better lists
// can replace these files.
constexpr unsigned short waveforms[] = {
#include "contsrv/conversion/tables/waveforms.txt"
};
constexpr unsigned short arpeggioTypes[] = {
#include "contsrv/conversion/tables/arpeggio_types.txt"
};

static_assert(std::size(waveforms) == 1936 && std::ranges::max(waveforms) <= 2670);
static_assert(std::size(arpeggioTypes) == 1787 && std::ranges::max(arpeggioTypes) <= 6576);

} // namespace

unsigned short waveformNumber(unsigned char bank, unsigned short number)
{
    if (bank != 0)
        return number + 1;
    return number < std::size(waveforms) ? waveforms[number] : 1;
}

unsigned short arpeggioType(unsigned short type)
{
    return type < std::size(arpeggioTypes) ? arpeggioTypes[type] : 0;
}

} // namespace ContSrv
