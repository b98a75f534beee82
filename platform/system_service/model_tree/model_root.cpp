#include "system_service/model_tree/model_root.h"

#include <mutex>

namespace ModelSrv {

ModelRoot::ModelRoot(EvtSrv::EventPortManager* manager) : ModelNode(nullptr, nullptr), EventPort(manager) {}

_ModelResult ModelRoot::start(bool)
{
    if (!m_started)
        init();
    m_started = true;
    return ModelResult_Success;
}

_ModelResult ModelRoot::startAsServer(const char* name, bool flag)
{
    makePublic(name);
    return start(flag);
}

_ModelResult ModelRoot::startAsLocalServer(const char* name, bool flag)
{
    return startAsServer(name, flag);
}

_ModelResult ModelRoot::startAsClient(const char* name)
{
    start(false);
    const std::lock_guard guard(*getEventPortManager());
    if (getEventPortManager()->findPort(name))
        return ModelResult_NotHandled;
    makePublic(name);
    return ModelResult_Success;
}

_ModelResult ModelRoot::stop()
{
    {
        const std::lock_guard guard(*getEventPortManager());
        if (m_uses > 1 || !m_started)
            return ModelResult_Success;
        m_started = false;
    }
    makeLocal();
    return fin();
}

ModelRoot* ModelRoot::getModelClientProxy(EvtSrv::EventPortManager* manager, const char* name)
{
    ModelRoot* root;
    {
        const std::lock_guard guard(*manager);
        root = dynamic_cast<ModelRoot*>(manager->findPort(name));
        if (!root || root->m_uses == 0)
            return nullptr;
        ++root->m_uses;
    }
    root->notifyConnectionFromClient();
    return root;
}

bool ModelRoot::releaseModel()
{
    {
        const std::lock_guard guard(*getEventPortManager());
        --m_uses;
        if (m_uses > 0) {
            notifyDisconnectionFromClient();
            return true;
        }
    }
    stop();
    delete this;
    return false;
}

EvtSrv::_EventResult ModelRoot::receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                            EvtSrv::MemoryHolder*)
{
    ModelPart* part = in ? readPart(*in) : nullptr;
    auto result = ModelResult_NotHandled;
    if (part && event == EvtTyp_Model_Initialize)
        result = part->sendEvent(this, event);
    std::uint32_t index;
    std::uint8_t notify;
    if (part && event == EvtTyp_Model_Set && in->read32(index) && in->read8(notify))
        result = part->deserialize(*in, index, this, notify != 0);
    return result == ModelResult_Success ? EvtSrv::EventResult_Success : EvtSrv::EventResult_NotHandled;
}

ModelPart* ModelRoot::readPart(EvtSrv::MemoryHolder& holder)
{
    std::uint32_t count;
    if (!holder.read32(count))
        return nullptr;
    ModelPart* part = this;
    for (std::uint32_t id; part && count > 0; --count)
        part = holder.read32(id) ? part->getChildPart(id) : nullptr;
    return part;
}

} // namespace ModelSrv
