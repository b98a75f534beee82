#pragma once

#include "system_service/model_tree/model_root.h"

namespace CMA {

// The root of every device model. While it is read-only, clients cannot set values through its port.
class KV_API CustomModelRoot : public ModelSrv::ModelRoot {
public:
    using ModelRoot::ModelRoot;

    bool isReadOnly() const { return m_readOnly; }
    void enableReadOnly(bool enable) { m_readOnly = enable; }
    void setupReadOnly();
    void cancelReadOnly();

    EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder* out) override;

private:
    bool m_readOnly = false;
};

} // namespace CMA
