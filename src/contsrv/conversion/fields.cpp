/*
 * Maps record bytes whose values can't be copied as they stand, in functions that a field table
 * can name as readers.
 */
#include "contsrv/conversion/fields.h"

#include <iterator>

namespace ContSrv {

unsigned char eqGainAt(const unsigned char* record, unsigned int offset)
{
    constexpr unsigned char noGain = 64;
    return record[offset] ? record[offset] : noGain;
}

unsigned char knobFunctionAt(const unsigned char* record, unsigned int offset)
{
    static constexpr unsigned char functions[] = {1, 0, 3, 2, 0, 3};
    return record[offset] < std::size(functions) ? functions[record[offset]] : 0;
}

unsigned char controllerDestinationAt(const unsigned char* record, unsigned int offset)
{
    // The destinations stand in another order here: those of effects, elements and the voice.
    const unsigned char destination = record[offset] & 0x7F;
    if (destination == 0 || destination > 68)
        return destination;
    // Each range is shifted as a whole: 1 to 3 become 65 to 67, 4 to 35 become 1 to 32, and 36 to
    // 68 become 68 to 100.
    return destination <= 3 ? destination + 64 : destination <= 35 ? destination - 3 : destination + 32;
}

} // namespace ContSrv
