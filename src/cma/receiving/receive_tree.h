#pragma once

#include <map>
#include <memory>

#include "cma/receiving/midi_base.h"

namespace CMA {

// Passes messages to its children by the low byte of the address.
class KV_API SysExMidBase : public MIDIBase {
public:
    // If the key has a child already, the old one stays. One child may have several keys.
    void addChild(unsigned char key, std::shared_ptr<MIDIBase> child) { m_children.emplace(key, std::move(child)); }
    bool hasChild(unsigned char key) const { return m_children.contains(key); }
    unsigned childCount() const { return m_children.size(); }
    // Null if there is none.
    MIDIBase* getChild(unsigned char key) const;

    JOB::Result parameterChange(Assistant& assistant, const Address& address,
                                std::span<const unsigned char> data) override;
    JOB::Result request(Assistant& assistant, const Address& address) override;

private:
    std::map<unsigned char, std::shared_ptr<MIDIBase>> m_children;
};

// The modes in which messages of a high byte are taken.
enum class ModeGate { None, Multi, Voice, NormalVoice, DrumVoice };

// Passes messages to its children by the middle byte of the address.
class KV_API SysExHigh : public SysExMidBase {
public:
    explicit SysExHigh(ModeGate gate) : m_gate(gate) {}

    // Returns the node that these middle bytes share. It is made when it is first asked for.
    SysExMidBase& getMid(unsigned char first, unsigned sum = 1);
    // Returns Success, ModeError, or VoiceTypeError if the message is for the other type of voice than the part has.
    JOB::Result checkMode(Assistant& assistant) const;

    JOB::Result parameterChange(Assistant& assistant, const Address& address,
                                std::span<const unsigned char> data) override;
    JOB::Result request(Assistant& assistant, const Address& address) override;

private:
    ModeGate m_gate;
};

// The part whose voice a received message is for: the first one in voice state, else the one chosen last.
KV_API unsigned receivedVoicePart(const Assistant& assistant);

} // namespace CMA
