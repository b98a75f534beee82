/*
 * Walks a message down a tree of handlers by its address, one byte per level. SysExHigh first
 * checks the editor's mode and then finds a child by the middle byte, and the SysExMidBase below
 * finds the last handler by the low byte. A child missing at either level gives NotHandled.
 */
#include "cma/receiving/receive_tree.h"

#include "cma/assistant/assistant.h"
#include "system_service/debug.h"

namespace CMA {

MIDIBase* SysExMidBase::getChild(unsigned char key) const
{
    const auto child = m_children.find(key);
    return child == m_children.end() ? nullptr : child->second.get();
}

JOB::Result SysExMidBase::parameterChange(Assistant& assistant, const Address& address,
                                          std::span<const unsigned char> data)
{
    UDebug::dumpDummy("SysExMidBase::parameterChange [%02x][%02x][%02x] \n", address.high, address.mid, address.low);
    MIDIBase* child = getChild(address.low);
    if (!child)
        return JOB::NotHandled;
    // Checked on the last handler, since the level above passes the data on without looking at it.
    if (!child->checkLength(data)) {
        UDebug::dumpDummy("The length of the message is not correct. \n");
        return JOB::NotHandled;
    }
    return child->parameterChange(assistant, address, data);
}

JOB::Result SysExMidBase::request(Assistant& assistant, const Address& address)
{
    UDebug::dumpDummy("SysExMidBase::request [%02x][%02x][%02x] \n", address.high, address.mid, address.low);
    MIDIBase* child = getChild(address.low);
    return child ? child->request(assistant, address) : JOB::NotHandled;
}

// One node goes under sum neighbouring keys, so getMid(0, 16) lets middle bytes 0 to 15 share
// their children. If first has a child already, sum is ignored. It must be at least 1, as the node
// is read back under first.
SysExMidBase& SysExHigh::getMid(unsigned char first, unsigned sum)
{
    if (!hasChild(first)) {
        const auto mid = std::make_shared<SysExMidBase>();
        for (unsigned i = 0; i < sum; ++i)
            addChild(first + i, mid);
    }
    // The cast holds only while the children of this level are SysExMidBase nodes.
    return static_cast<SysExMidBase&>(*getChild(first));
}

JOB::Result SysExHigh::checkMode(Assistant& assistant) const
{
    const auto admitWhen = [](bool allowed) { return allowed ? JOB::Success : JOB::ModeError; };
    switch (m_gate) {
    case ModeGate::None:
        return JOB::Success;
    case ModeGate::Multi:
        return admitWhen(assistant.isStateMulti());
    case ModeGate::Voice:
        return admitWhen(assistant.isStateVoice());
    case ModeGate::NormalVoice:
    case ModeGate::DrumVoice:
        break;
    }
    if (!assistant.isStateVoice() && !assistant.isStateMulti())
        return JOB::ModeError;
    const unsigned char voiceType = assistant.getVoiceModel(receivedVoicePart(assistant)).getVoiceType();
    // The gate becomes 1 for drums and 0 for normal, so voice type 1 passes DrumVoice and fails
    // NormalVoice.
    return voiceType == (m_gate == ModeGate::DrumVoice) ? JOB::Success : JOB::VoiceTypeError;
}

JOB::Result SysExHigh::parameterChange(Assistant& assistant, const Address& address,
                                       std::span<const unsigned char> data)
{
    // A VoiceTypeError is passed on as ModeError too.
    if (checkMode(assistant) != JOB::Success)
        return JOB::ModeError;
    MIDIBase* child = getChild(address.mid);
    return child ? child->parameterChange(assistant, address, data) : JOB::NotHandled;
}

JOB::Result SysExHigh::request(Assistant& assistant, const Address& address)
{
    if (checkMode(assistant) != JOB::Success)
        return JOB::ModeError;
    MIDIBase* child = getChild(address.mid);
    return child ? child->request(assistant, address) : JOB::NotHandled;
}

unsigned receivedVoicePart(const Assistant& assistant)
{
    return assistant.isStateVoice() ? 0 : assistant.receivedPart();
}

} // namespace CMA
