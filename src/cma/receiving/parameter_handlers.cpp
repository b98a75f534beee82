/*
 * Builds one handler for each listed address of the device's parameters and name characters and
 * adds it to the tree in SystemExclusiveHolder, by high, middle and low address byte. The lists of
 * received blocks tell how to get from a message's target to the model leaf. When a message
 * arrives, SysExLowBase checks the mode and collects the target models, and its subclass finds the
 * leaf and stores or answers. Handlers keep no state between messages, just what was worked out
 * when they were built.
 */
#include "cma/receiving/parameter_stores.h"
#include "cma/receiving/system_exclusive_holder.h"
#include "include/device_address_names.h"

namespace CMA {

namespace {

using namespace messageBlocks;

// The models that a message can be for.
struct Target {
    MultiParameterModel& multi;
    // The voice of the part that findTarget was given: the receiving part for a change, the first
    // part for a request.
    VoiceParameterModel& voice;
    ArpeggioParameterModel& arpeggio;
    SystemParameterModel& system;
    unsigned number; // of the part, element, drum key, tuning or setup
};

// Ties the description of a block to the function that finds its leaf. The block is held by
// reference on purpose: findParameterStore recognizes special parameters by the block's address,
// so a copy would match none of them.
template <class Leaf> struct ReceivedBlock {
    const MessageBlock& block;
    Leaf& (*find)(const Target&);
};
using Name = ModelSrv::ModelPart;
using Param8 = ModelParams<unsigned char>;
using Param16 = ModelParams<unsigned short>;

// clang-format off

constexpr ReceivedBlock<Name> names[] = {
    {multiName,       [](const Target& to) -> Name& { return to.multi.common.name; }},
    {voiceName,       [](const Target& to) -> Name& { return to.voice.common.name; }},
    {microTuningName, [](const Target& to) -> Name& { return to.system.microTunings[to.number].name; }},
    {quickSetupName,  [](const Target& to) -> Name& { return to.system.quickSetups[to.number].name; }},
};

// The functions use the number as an index without testing it. They depend on getMidBytes, which
// must not name more middle bytes than the model has entries. Rows with a fixed index, like that
// of the audio input, ignore the number.
constexpr ReceivedBlock<Param8> blocks8[] = {
    {systemParam8,             [](const Target& to) -> Param8& { return to.system.system.param8; }},
    {systemSeqSetupParam8,     [](const Target& to) -> Param8& { return to.system.sequencer.param8; }},
    {systemMasterEqParam8,     [](const Target& to) -> Param8& { return to.system.master.eq.param8; }},
    {systemMasterEffectParam8, [](const Target& to) -> Param8& { return to.system.master.effect.param8; }},
    {systemMicroTuningParam8,  [](const Target& to) -> Param8& { return to.system.microTunings[to.number].param8; }},
    {systemAudioPartParam8,    [](const Target& to) -> Param8& { return to.system.audioInputParts[1].param8; }},
    {systemQuickSetupParam8,   [](const Target& to) -> Param8& { return to.system.quickSetups[to.number].param8; }},
    {multiCommonParam8,        [](const Target& to) -> Param8& { return to.multi.common.param8; }},
    {reverbParam8,             [](const Target& to) -> Param8& { return to.multi.reverb.param8; }},
    {chorusParam8,             [](const Target& to) -> Param8& { return to.multi.chorus.param8; }},
    {multiMasterEqParam8,      [](const Target& to) -> Param8& { return to.multi.masterEq.param8; }},
    {multiMasterEffectParam8,  [](const Target& to) -> Param8& { return to.multi.masterEffect.param8; }},
    {partVoice,                [](const Target& to) -> Param8& { return to.multi.parts[to.number].voice; }},
    {multiPartParam8,          [](const Target& to) -> Param8& { return to.multi.parts[to.number].param8; }},
    {partEqParam8,             [](const Target& to) -> Param8& { return to.multi.parts[to.number].eq.param8; }},
    // Must stand after the settings' audio input and the parts, which share some of its addresses.
    {audioPartParam8,          [](const Target& to) -> Param8& { return to.multi.audioInputParts[1].param8; }},
    {arpeggioCommonParam8,     [](const Target& to) -> Param8& { return to.arpeggio.common.param8; }},
    {arpeggioPartParam8,       [](const Target& to) -> Param8& { return to.arpeggio.parts[to.number].param8; }},
    {voiceCommonParam8,        [](const Target& to) -> Param8& { return to.voice.common.param8; }},
    {voiceInsertionParam8,     [](const Target& to) -> Param8& { return to.voice.insertion.param8; }},
    {voiceAuditionParam8,      [](const Target& to) -> Param8& { return to.voice.audition.param8; }},
    {voiceElementParam8,       [](const Target& to) -> Param8& { return to.voice.elements[to.number].param8; }},
};

// The two insertion blocks have a row each because their index comes from the row and not from the
// address.
constexpr ReceivedBlock<Param16> blocks16[] = {
    {systemParam16,             [](const Target& to) -> Param16& { return to.system.system.param16; }},
    {systemMasterEffectParam16, [](const Target& to) -> Param16& { return to.system.master.effect.param16; }},
    {reverbParam16,             [](const Target& to) -> Param16& { return to.multi.reverb.param16; }},
    {chorusParam16,             [](const Target& to) -> Param16& { return to.multi.chorus.param16; }},
    {multiMasterEffectParam16,  [](const Target& to) -> Param16& { return to.multi.masterEffect.param16; }},
    {arpeggioCommonParam16,     [](const Target& to) -> Param16& { return to.arpeggio.common.param16; }},
    {arpeggioPartParam16,       [](const Target& to) -> Param16& { return to.arpeggio.parts[to.number].param16; }},
    {voiceInsertionAParam16,    [](const Target& to) -> Param16& { return to.voice.insertion.blocks[0].param16; }},
    {voiceInsertionBParam16,    [](const Target& to) -> Param16& { return to.voice.insertion.blocks[1].param16; }},
    {voiceAuditionParam16,      [](const Target& to) -> Param16& { return to.voice.audition.param16; }},
    {voiceElementParam16,       [](const Target& to) -> Param16& { return to.voice.elements[to.number].param16; }},
};

// clang-format on

// Takes one parameter of the device's memory, or one character of a name.
class SysExLowBase : public MIDIBase {
public:
    struct Place {
        // Position in the block's address table, which is also the index of the parameter in its
        // leaf or of the character in the name.
        unsigned index;
        unsigned char firstMid; // middle byte of number 0
        // Set if the address was found under the high byte of a normal or drum voice.
        bool isVoice;
    };

    // A block without a list of sizes has one data byte per entry. A voice address alone doesn't
    // demand voice mode; the block must also belong to the current mode.
    SysExLowBase(const MessageBlock& block, const Place& place)
        : m_place(place), m_size(block.sizes.empty() ? 1 : block.sizes[place.index].size),
          m_needsVoiceMode(place.isVoice && block.owner == BlockOwner::CurrentMode)
    {
    }

    // The length must match exactly. The stores read data[0], data[1] or the last byte without a
    // test, and some choose the number of bits per byte by the length.
    bool checkLength(std::span<const unsigned char> data) const final { return data.size() == m_size; }

    JOB::Result parameterChange(Assistant& assistant, const Address& address, std::span<const unsigned char> data) final
    {
        // Tested before any model is looked up, so a change in the wrong mode leaves everything as
        // it was.
        if (m_needsVoiceMode && !assistant.isStateVoice())
            return JOB::ModeError;
        store(assistant, findTarget(assistant, address, receivedVoicePart(assistant)), data);
        return JOB::Success;
    }

    JOB::Result request(Assistant& assistant, const Address& address) final
    {
        if (m_needsVoiceMode && !assistant.isStateVoice())
            return JOB::ModeError;
        constexpr unsigned answeringVoice = 0; // voice parameters are read from the first part, in a multi, too
        answer(assistant, findTarget(assistant, address, answeringVoice), address);
        return JOB::Success;
    }

protected:
    unsigned index() const { return m_place.index; }

    // Both are called after the mode check. A store writes the value and notifies; an answer
    // leaves the model unchanged.
    virtual void store(Assistant& assistant, const Target& target, std::span<const unsigned char> data) const = 0;
    virtual void answer(Assistant& assistant, const Target& target, const Address& address) const = 0;

private:
    Target findTarget(Assistant& assistant, const Address& address, unsigned voicePart) const
    {
        // The number counts from the first middle byte of the handler: with parts, which start at
        // 0, middle byte 5 is part 5, and under high byte 0x39, which starts at 0x41, the number
        // is 0. A middle byte below the first would wrap to a huge number, so a handler may be
        // registered just from its firstMid upwards.
        return {assistant.getMultiModel(), assistant.getVoiceModel(voicePart), assistant.getArpeggioModel(),
                assistant.getSystemModel(), static_cast<unsigned>(address.mid - m_place.firstMid)};
    }

    Place m_place;
    unsigned m_size;
    bool m_needsVoiceMode;
};

// Handles a parameter of 8 or 16 bits. The store function is looked up once, in the constructor,
// so a message needs no search.
template <class T> class ParameterHandler : public SysExLowBase {
public:
    ParameterHandler(const ReceivedBlock<ModelParams<T>>& received, const Place& place)
        : SysExLowBase(received.block, place), m_find(received.find),
          m_store(findParameterStore<T>(received.block, place.index))
    {
    }

protected:
    void store(Assistant& assistant, const Target& target, std::span<const unsigned char> data) const override
    {
        m_store(assistant, m_find(target), index(), data);
    }
    // Sends the parameter: the first updater is the one that sends.
    void answer(Assistant&, const Target& target, const Address&) const override
    {
        m_find(target).notifyUpdaters(index(), false);
    }

private:
    ModelParams<T>& (*m_find)(const Target&);
    ParameterStore<T> m_store;
};

// Handles a single character of a name, although the name is read and written as a whole.
class NameHandler : public SysExLowBase {
public:
    NameHandler(const ReceivedBlock<Name>& received, const Place& place)
        : SysExLowBase(received.block, place), m_find(received.find),
          m_isContentName(received.block.owner != BlockOwner::Device)
    {
    }

protected:
    void store(Assistant&, const Target& target, std::span<const unsigned char> data) const override
    {
        Name& name = m_find(target);
        // The whole text is copied out, changed at one place and written back with notification.
        // Each received character therefore notifies the watchers of the complete name.
        std::vector<unsigned char> text(name.getMemorySize(All));
        name.getFromServer(text.data(), All, name.getRoot(), false);
        // A colon is replaced by a blank: in stored names, it separates the category codes from the name.
        text[index()] = m_isContentName && data[0] == ':' ? ' ' : data[0];
        name.setToServer(text.data(), All, name.getRoot(), true);
    }
    void answer(Assistant& assistant, const Target& target, const Address& address) const override
    {
        // Sends the one character to the address that was asked for. The updaters aren't used
        // here, unlike in ParameterHandler, because the request is for a character and not for the
        // name.
        const auto* text = static_cast<const unsigned char*>(m_find(target).getMemory(All));
        assistant.getSendMessageTools().sendParameterChange(address, {text[index()]});
    }

private:
    static constexpr unsigned All = ModelSrv::ModelPartIndex_All;

    Name& (*m_find)(const Target&);
    // False for names that belong to the device itself; these keep their colons.
    bool m_isContentName;
};

// The overload for names. addBlock calls makeHandler for every kind of leaf, and the type of the
// received block selects this one or the template below.
std::shared_ptr<MIDIBase> makeHandler(const ReceivedBlock<Name>& received, const SysExLowBase::Place& place)
{
    return std::make_shared<NameHandler>(received, place);
}

template <class T>
std::shared_ptr<MIDIBase> makeHandler(const ReceivedBlock<ModelParams<T>>& received, const SysExLowBase::Place& place)
{
    return std::make_shared<ParameterHandler<T>>(received, place);
}

// A run of neighbouring middle bytes. A sum of 0, the default in HighByte, means that no run is
// given.
struct MidBytes {
    unsigned char first;
    unsigned sum;
};

// Each entry becomes one node of the tree, with the gate that its messages have to pass. The run
// {0, 16} at 0x37, for example, covers the middle bytes 0 to 15, one for each part.
constexpr struct HighByte {
    unsigned char value;
    ModeGate gate;
    MidBytes numbers = {}; // set if the middle byte is a number at all addresses with this high byte
} highBytes[] = {
    {0x00, ModeGate::None},
    {0x36, ModeGate::Multi},
    {0x37, ModeGate::Multi, {0, 16}}, // parts
    {0x38, ModeGate::Multi, {0, 16}}, // their arpeggios
    {0x39, ModeGate::Multi, {0x41, 1}},
    {0x40, ModeGate::NormalVoice},
    {0x41, ModeGate::NormalVoice, {0, 8}}, // elements
    {0x42, ModeGate::NormalVoice, {0, 8}},
    {0x46, ModeGate::DrumVoice},
    {0x47, ModeGate::DrumVoice, {0, 73}}, // keys
};

// Returns the middle bytes of all addresses that lead to the parameter listed with this one.
MidBytes getMidBytes(const MessageBlock& block, const Address& listed, const HighByte& high)
{
    // A run given for the high byte goes first and overrides what the block says about its middle
    // byte.
    if (high.numbers.sum > 0)
        return high.numbers;
    // Without a gate, the high byte is shared by different kinds of data, so the block has to tell
    // what its middle byte means. A parameter listed for one micro tuning thus gets a handler that
    // serves them all.
    if (high.gate == ModeGate::None) {
        switch (block.midByte) {
        case MidByte::MicroTuning:
            return {DeviceAddress::kMicroTunings[0].mid, DeviceAddress::kMicroTunings.size()};
        case MidByte::AudioInputPart:
            return {DeviceAddress::kAudioInputPart.mid, 1};
        case MidByte::MicroTuningName:
            return {DeviceAddress::kMicroTuningNames[0].mid, DeviceAddress::kMicroTuningNames.size()};
        case MidByte::QuickSetup:
            return {DeviceAddress::kQuickSetups[0].mid, DeviceAddress::kQuickSetups.size()};
        default:
            break;
        }
    }
    // Everything else is found at the listed middle byte alone, and its number is 0.
    return {listed.mid, 1};
}

template <class Leaf> void addBlock(SysExHigh& node, const HighByte& high, const ReceivedBlock<Leaf>& received)
{
    const MessageBlock& block = received.block;
    // A parameter can be listed in more than one of the three tables and then gets a handler for
    // each of its addresses.
    for (const AddressTable& addresses : {block.multi, block.normalVoice, block.drumVoice}) {
        for (unsigned index = 0; index < addresses.size(); ++index) {
            const auto& address = addresses[index];
            // The position in the table is the index of the parameter, so entries without an
            // address are skipped here but must stay in the table. Addresses with another high
            // byte are left to the pass for that byte.
            if (!address || address->high != high.value)
                continue;
            const MidBytes mid = getMidBytes(block, *address, high);
            const bool isVoice = high.gate == ModeGate::NormalVoice || high.gate == ModeGate::DrumVoice;
            // One handler serves the whole run of middle bytes. It is given the first of them to
            // work out the number from a message's address.
            node.getMid(mid.first, mid.sum).addChild(address->low, makeHandler(received, {index, mid.first, isVoice}));
        }
    }
}

} // namespace

void addParameterHandlers(SystemExclusiveHolder& holder)
{
    // Walks through all blocks once per high byte. A block whose addresses have a high byte that
    // isn't in the list gets no handler for them.
    for (const HighByte& high : highBytes) {
        const auto node = std::make_shared<SysExHigh>(high.gate);
        for (const auto& received : names)
            addBlock(*node, high, received);
        for (const auto& received : blocks8)
            addBlock(*node, high, received);
        for (const auto& received : blocks16)
            addBlock(*node, high, received);
        holder.addChild(high.value, node);
    }
}

} // namespace CMA
