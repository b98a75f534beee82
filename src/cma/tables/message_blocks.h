#pragma once

#include "cma/foundation/message_spec.h"

// The addresses of all parameters in the device, for messages in both directions. Each set of parameters in the model
// has one block.
namespace CMA {

// What a block belongs to. This decides when it has addresses, and which.
enum class BlockOwner {
    Device,      // the same addresses in every state
    Multi,       // only while the device plays a multi
    VoiceMode,   // only while the device plays a single voice
    CurrentMode, // the multi or the single voice that is being played
    Voice        // each voice, in a multi too
};

// What the middle byte of the address counts. Where an enumerator has a value, counting starts there.
enum class MidByte {
    Listed, // nothing: the byte is as listed
    Part,   // the part: in multi mode, its number is added to the listed byte, except if all parts share the address
    Element,
    MicroTuning = 0x30,
    AudioInputPart = 0x40,
    MicroTuningName = 0x50,
    QuickSetup = 0x60
};

// How a value is written into a message.
enum class WireValue {
    Stored,
    EffectBank,          // MSB and LSB of the effect's type in one value
    AssignableSwitch,    // two nibbles
    PartDetuneAndSwitch, // detune in two nibbles; the insertion switches of all parts in one value
    MasterTune,          // four nibbles
    OutputGains          // the individual outputs' gains as bits of one byte
};

struct MessageBlock {
    BlockOwner owner;
    MidByte midByte;
    WireValue wireValue;
    SizeTable sizes;         // empty for names, each character of which takes a byte
    AddressTable multi = {}; // includes the blocks that belong to the device
    AddressTable normalVoice = {};
    AddressTable drumVoice = {};

    // Returns the block's addresses in this state of the device, for a normal voice (0) or a drum voice (1). They are
    // empty if the block can't be addressed.
    KV_API AddressTable addresses(StmcSrv::StateType state, unsigned voiceType) const;
};

namespace messageBlocks {

// The multi. In voice mode, some of these blocks belong to the single voice.
extern KV_API const MessageBlock audioPartParam8;
extern KV_API const MessageBlock multiName;
extern KV_API const MessageBlock reverbParam8;
extern KV_API const MessageBlock chorusParam8;
extern KV_API const MessageBlock arpeggioCommonParam8;
extern KV_API const MessageBlock arpeggioCommonParam16;
extern KV_API const MessageBlock multiMasterEffectParam8;
extern KV_API const MessageBlock multiCommonParam8;
extern KV_API const MessageBlock multiMasterEqParam8;
extern KV_API const MessageBlock chorusParam16;
extern KV_API const MessageBlock audioInputInsertionAParam16;
extern KV_API const MessageBlock audioInputInsertionBParam16;
extern KV_API const MessageBlock reverbParam16;
extern KV_API const MessageBlock multiMasterEffectParam16;
extern KV_API const MessageBlock partEqParam8;
extern KV_API const MessageBlock multiPartParam8;
extern KV_API const MessageBlock partVoice;
extern KV_API const MessageBlock arpeggioPartParam8;
extern KV_API const MessageBlock arpeggioPartParam16;

// The device's settings.
extern KV_API const MessageBlock systemSeqSetupParam8;
extern KV_API const MessageBlock microTuningName;
extern KV_API const MessageBlock quickSetupName;
extern KV_API const MessageBlock systemAudioPartParam8;
extern KV_API const MessageBlock systemMasterEffectParam16;
extern KV_API const MessageBlock systemMasterEffectParam8;
extern KV_API const MessageBlock systemMasterEqParam8;
extern KV_API const MessageBlock systemMicroTuningParam8;
extern KV_API const MessageBlock systemParam16;
extern KV_API const MessageBlock systemParam8;
extern KV_API const MessageBlock systemQuickSetupParam8;

// A voice.
extern KV_API const MessageBlock voiceName;
extern KV_API const MessageBlock voiceInsertionParam8;
extern KV_API const MessageBlock voiceAuditionParam8;
extern KV_API const MessageBlock voiceCommonParam8;
extern KV_API const MessageBlock voiceAuditionParam16;
extern KV_API const MessageBlock voiceElementParam8;
extern KV_API const MessageBlock voiceElementParam16;
extern KV_API const MessageBlock voiceInsertionLParam16;
extern KV_API const MessageBlock voiceInsertionAParam16;
extern KV_API const MessageBlock voiceInsertionBParam16;

// Parameters that the editor has besides the device's memory.
extern KV_API const MessageBlock additionalSwitchParam8;
extern KV_API const MessageBlock additionalAuditionParam8;
extern KV_API const MessageBlock additionalMultiPartParam8;
extern KV_API const MessageBlock additionalTempoParam8;
extern KV_API const MessageBlock additionalEffectBypassParam8;
extern KV_API const MessageBlock additionalMultiParam8;

} // namespace messageBlocks

} // namespace CMA
