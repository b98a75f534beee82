/*
 * Appends parameter records of eight bytes: the value 0x140 follows its code as 00 00 01 40.
 */
#include "cma/foundation/tg_interface_buffer.h"

namespace CMA {

void TGInterfaceBuffer::addParameInterface(const std::array<unsigned char, 4>& code, unsigned value)
{
    writeBytes(code.data(), code.size());
    for (const unsigned shift : {24, 16, 8, 0})
        write8(static_cast<unsigned char>(value >> shift));
}

} // namespace CMA
