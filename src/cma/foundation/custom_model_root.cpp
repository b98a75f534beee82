#include "cma/foundation/custom_model_root.h"

#include "system_service/debug.h"

namespace CMA {

void CustomModelRoot::setupReadOnly()
{
    UDebug::dumpDummy("----- Setup read-only! -----\n");
    m_readOnly = true;
}

void CustomModelRoot::cancelReadOnly()
{
    UDebug::dumpDummy("----- Cancel read-only! -----\n");
    m_readOnly = false;
}

EvtSrv::_EventResult CustomModelRoot::receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                                  EvtSrv::MemoryHolder* out)
{
    if (!m_readOnly || event != EvtTyp_Model_Set)
        return ModelRoot::receiveMain(source, event, in, out);
    UDebug::dumpDummy("----- It's read-only now. -----\n");
    return EvtSrv::EventResult_Success;
}

} // namespace CMA
