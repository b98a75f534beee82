#pragma once

#include "system_service/event_port.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

// The top of a model tree, and its event port. Every user of a root that was made with "new" calls releaseModel(). The
// last call deletes the root.
class KV_API ModelRoot : public ModelNode, public EvtSrv::EventPort {
public:
    enum EventType : unsigned {
        // Every event begins with the path of its part: a 32-bit count of child ids, then the ids, from the root down.
        EvtTyp_Model_Initialize = 0x4D000001,
        // After the path come a 32-bit index, one byte for "notify", and the values as the part encodes them.
        EvtTyp_Model_Set = 0x4D000002,
    };

    explicit ModelRoot(EvtSrv::EventPortManager* manager);

    unsigned getClass() const override { return 2; }
    ModelRoot* getRoot() override { return this; }
    EvtSrv::_EventResult receiveMain(const char* source, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder* out) override;

    // Starts a model without a public name. The flag has no effect, here and below.
    _ModelResult start(bool flag);
    // Starts the model under a name, so that getModelClientProxy() finds it. The server is always in this process.
    _ModelResult startAsServer(const char* name, bool flag);
    _ModelResult startAsLocalServer(const char* name, bool flag);
    // Starts the model of a client whose server doesn't exist. Later clients of this name find this model. NotHandled:
    // the name is taken, so only the owner can use the model.
    _ModelResult startAsClient(const char* name);
    // Stops the model if no others use it.
    _ModelResult stop();

    // Returns the running root with this name and counts one more user. Null: there is none.
    static ModelRoot* getModelClientProxy(EvtSrv::EventPortManager* manager, const char* name);
    // Counts one user less. The last one deletes the root. True: others still use it.
    bool releaseModel();

private:
    ModelPart* readPart(EvtSrv::MemoryHolder& holder);

    unsigned m_uses = 1;
    bool m_started = false;
};

} // namespace ModelSrv
