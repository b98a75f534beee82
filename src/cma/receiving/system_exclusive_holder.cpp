/*
 * Takes a received message at the top of the tree and picks the subtree by the high byte of the
 * address, returning that subtree's result, or NotHandled if the key has none.
 */
#include "cma/receiving/system_exclusive_holder.h"

namespace CMA {

SystemExclusiveHolder::SystemExclusiveHolder(GeneralStateManagementTool& generalState)
{
    // addChild keeps the first child of a key, so these handlers win if both calls add the same
    // high byte.
    addParameterHandlers(*this);
    addOperationHandlers(*this, generalState);
}

JOB::Result SystemExclusiveHolder::receivedParameterChange(Assistant& assistant, const Address& address,
                                                           std::span<const unsigned char> data)
{
    MIDIBase* child = getChild(address.high);
    return child ? child->parameterChange(assistant, address, data) : JOB::NotHandled;
}

JOB::Result SystemExclusiveHolder::receivedRequest(Assistant& assistant, const Address& address)
{
    MIDIBase* child = getChild(address.high);
    return child ? child->request(assistant, address) : JOB::NotHandled;
}

MIDIBase* SystemExclusiveHolder::getChild(unsigned char key) const
{
    const auto child = m_children.find(key);
    return child == m_children.end() ? nullptr : child->second.get();
}

} // namespace CMA
