#include "cma/assistant/assistant.h"

namespace CMA {

ModelSrv::_ModelResult Assistant::receiveProgramChange(unsigned char, unsigned char, unsigned)
{
    return ModelSrv::ModelResult_Success;
}

ModelSrv::_ModelResult Assistant::receiveControlChange(unsigned char, unsigned char, unsigned, unsigned char)
{
    return ModelSrv::ModelResult_Success;
}

ModelSrv::_ModelResult Assistant::receiveAfterTouch(unsigned char, unsigned char)
{
    return ModelSrv::ModelResult_NotHandled;
}

ModelSrv::_ModelResult Assistant::receivePitchBend(unsigned char, unsigned char, unsigned char, unsigned)
{
    return ModelSrv::ModelResult_NotHandled;
}

ModelSrv::_ModelResult Assistant::receiveRealTimeMessage(unsigned char, unsigned)
{
    return ModelSrv::ModelResult_NotHandled;
}

} // namespace CMA
