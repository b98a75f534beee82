#pragma once

#include "system_service/event_port.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

// The top of a model tree, and its event port. A root made with new belongs to all its users: each of
// them calls releaseModel, and the last call deletes it.
class KV_API ModelRoot : public ModelNode, public EvtSrv::EventPort {
public:
    enum EventType : unsigned {
        // Both say which part they are for: a 32-bit count of child ids and the ids, from the root down.
        EvtTyp_Model_Initialize = 0x4D000001,
        // Followed by a 32-bit index, one byte for notify, and the values as the part encodes them.
        EvtTyp_Model_Set = 0x4D000002,
    };

    explicit ModelRoot(EvtSrv::EventPortManager* manager);

    unsigned getClass() const override { return 2; }
    ModelRoot* getRoot() override { return this; }
    EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder* out) override;

    // Starts a model that others cannot find by name.
    _ModelResult start(bool flag);
    // Start it under a name that getModelClientProxy finds. Here the server is always in this process.
    _ModelResult startAsServer(const char* name, bool flag);
    _ModelResult startAsLocalServer(const char* name, bool flag);
    // For the first client of a name without a server: later clients then find this model. NotHandled
    // when the name is taken; the model works for its owner alone then.
    _ModelResult startAsClient(const char* name);
    // Stops the model, unless others still use it.
    _ModelResult stop();

    // The live root of that name, with one more use, or null.
    static ModelRoot* getModelClientProxy(EvtSrv::EventPortManager* manager, const char* name);
    // Drops one use and deletes the root with the last. True while others still use it.
    bool releaseModel();

private:
    ModelPart* readPart(EvtSrv::MemoryHolder& holder);

    unsigned m_uses = 1;
    bool m_started = false;
};

} // namespace ModelSrv
