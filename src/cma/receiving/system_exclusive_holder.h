#pragma once

#include "cma/foundation/state_tools.h"
#include "cma/receiving/receive_tree.h"

namespace CMA {

// The root of the receive tree. It passes a message to the handler of its address.
class KV_API SystemExclusiveHolder {
public:
    explicit SystemExclusiveHolder(GeneralStateManagementTool& generalState);

    JOB::Result receivedParameterChange(Assistant& assistant, const Address& address,
                                        std::span<const unsigned char> data);
    JOB::Result receivedRequest(Assistant& assistant, const Address& address);

    // The key is the high byte of the address.
    void addChild(unsigned char key, std::shared_ptr<MIDIBase> child) { m_children.emplace(key, std::move(child)); }

private:
    MIDIBase* getChild(unsigned char key) const;

    std::map<unsigned char, std::shared_ptr<MIDIBase>> m_children;
};

// Fill the tree with the parameters and names of the device's memory, and with what is done at its panel.
void addParameterHandlers(SystemExclusiveHolder& holder);
void addOperationHandlers(SystemExclusiveHolder& holder, GeneralStateManagementTool& generalState);

} // namespace CMA
