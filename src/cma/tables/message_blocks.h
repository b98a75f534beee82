#pragma once

#include "cma/foundation/message_spec.h"

// Which parameter lies where in the device, for the messages in both directions: one block for each set of
// parameters in the model.
namespace CMA {

// What a block belongs to decides when it has addresses, and which.
enum class BlockOwner {
    Device,      // the same addresses in every state
    Multi,       // only while the device plays a multi
    VoiceMode,   // only while it plays a single voice
    CurrentMode, // the multi or the single voice, whichever is played
    Voice        // each voice, in a multi too
};

// What the middle byte of the address counts. Those with a value start there.
enum class MidByte {
    Listed, // nothing, it is as listed
    Part,   // the part; as listed for a single voice and for an address that all parts share
    Element,
    MicroTuning = 0x30,
    AudioInputPart = 0x40,
    MicroTuningName = 0x50,
    QuickSetup = 0x60
};

// How a value is written into a message when it isn't sent as it is stored.
enum class WireValue {
    Stored,
    EffectBank,          // MSB and LSB of the effect's type together
    AssignableSwitch,    // two nibbles
    PartDetuneAndSwitch, // detune in two nibbles, the insertion switches of all parts together
    MasterTune,          // four nibbles
    OutputGains          // the individual outputs' gains as bits of one byte
};

struct MessageBlock {
    BlockOwner owner;
    MidByte midByte;
    WireValue wireValue;
    SizeTable sizes;         // none for names, whose characters take a byte each
    AddressTable multi = {}; // or the only one
    AddressTable normalVoice = {};
    AddressTable drumVoice = {};

    // Where the block lies in this state of the device, for a normal voice (0) or a drum voice (1). Empty when the
    // block can't be addressed.
    KV_API AddressTable addresses(StmcSrv::StateType state, unsigned voiceType) const;
};

namespace messageBlocks {

// The multi, in voice mode partly the single voice.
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

// What the editor keeps beside the device's memory.
extern KV_API const MessageBlock additionalSwitchParam8;
extern KV_API const MessageBlock additionalAuditionParam8;
extern KV_API const MessageBlock additionalMultiPartParam8;
extern KV_API const MessageBlock additionalTempoParam8;
extern KV_API const MessageBlock additionalEffectBypassParam8;
extern KV_API const MessageBlock additionalMultiParam8;

} // namespace messageBlocks

} // namespace CMA
