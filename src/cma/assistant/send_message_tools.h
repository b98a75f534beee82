#pragma once

#include <initializer_list>

#include "cma/foundation/message_spec.h"
#include "cma/foundation/output_control.h"

namespace CMA {

// Sends messages that are no parameter of a block, or that carry more than one value. Nothing goes to a
// device whose number is off.
class KV_API SendMessageTools {
public:
    explicit SendMessageTools(OutputControl& output) : m_output(output) {}

    void sendParameterChange(const Address& address, std::initializer_list<unsigned char> data);

    // Which part the voice parameters that follow are for.
    void sendCurrentPartSelect(unsigned char part) { sendParameterChange({0x0D, 0, 0}, {part}); }
    void sendStoreCompareFlag(unsigned char value) { sendParameterChange({0x0A, 0, 0x02}, {value}); }
    void sendUtilityParameter(unsigned char value) { sendParameterChange({0x70, 0x02, 0}, {value}); }
    // Nothing for a program that does not exist.
    void sendFavoriteFlag(unsigned char msb, unsigned char lsb, unsigned char program, unsigned char flag);

    // For the tone generator.
    void sendTgDamperOff(unsigned char channel);
    void sendTgTempo(unsigned short tempo);

private:
    OutputControl& m_output;
};

} // namespace CMA
