#include "cma/assistant/assistant.h"

namespace CMA {

ModelSrv::_ModelResult Assistant::receiveSystemExclusive(unsigned, const unsigned char*, unsigned, unsigned char)
{
    return ModelSrv::ModelResult_Success;
}

void Assistant::receiveUniversalMessage(std::span<const unsigned char>) {}

} // namespace CMA
