/*
 * Binds each set of parameters to its address tables and states for the whole block how the middle
 * byte counts and how a value is written. addresses() picks one of a block's three tables from its
 * owner, the device's state and the voice type; an empty result means that the block can't be
 * addressed now. The blocks differ only in data, so a change to one case in addresses() affects
 * every block with that owner. In each definition the order counts: sizes, then the tables for
 * multi, normal voice and drum voice, with {} holding the place of one that is absent.
 */
#include "cma/tables/message_blocks.h"

#include "cma/tables/additional_tables.h"
#include "cma/tables/arpeggio_tables.h"
#include "cma/tables/multi_tables.h"
#include "cma/tables/system_tables.h"
#include "cma/tables/voice_common_tables.h"
#include "cma/tables/voice_element_tables.h"

namespace CMA {

AddressTable MessageBlock::addresses(StmcSrv::StateType state, unsigned voiceType) const
{
    const bool playsMulti = state == StmcSrv::StateTyp_GeneralMulti;
    const bool playsVoice = state == StmcSrv::StateTyp_GeneralVoice;
    // A voice type other than 0 or 1 gives an empty table. This doesn't touch what is read from
    // the multi table, since those cases never look at the voice.
    const AddressTable voice = voiceType == 0 ? normalVoice : voiceType == 1 ? drumVoice : AddressTable();
    switch (owner) {
    case BlockOwner::Device:
        // Neither the state nor the voice type matters here. A block of the device therefore has
        // its only table in the place of the multi's.
        return multi;
    case BlockOwner::Multi:
        return playsMulti ? multi : AddressTable();
    case BlockOwner::VoiceMode:
        return playsVoice ? voice : AddressTable();
    case BlockOwner::CurrentMode:
        // In a state that is neither multi nor voice, both tests are false and the block has no
        // addresses.
        return playsMulti ? multi : playsVoice ? voice : AddressTable();
    case BlockOwner::Voice:
        // Unlike VoiceMode, this stays addressable while a multi plays, and it still uses the
        // voice tables then.
        return playsMulti || playsVoice ? voice : AddressTable();
    }
    // Reached only if owner holds none of the enumerators. Without a default in the switch, a
    // compiler can warn when a new enumerator has no case.
    return {};
}

namespace messageBlocks {

using enum BlockOwner;
using enum MidByte;
using enum WireValue;

// clang-format off

// The multi, in voice mode partly the single voice.
constinit const MessageBlock audioPartParam8{CurrentMode, AudioInputPart, Stored, sysExSpecMultiAudioPartParam8Table,
    sysExMultiAudioPartParam8Table, sysExVoiceAudioPartParam8Table, sysExVoiceAudioPartParam8Table};
// constinit makes the build fail unless the block is a constant, so it is ready before any dynamic
// initialisation that might read it.
constinit const MessageBlock multiName{Multi, Listed, Stored, {}, sysExMultiNameTable};
// One size table serves all three address tables, so the sizes must suit the multi, the normal
// voice and the drum voice alike.
constinit const MessageBlock reverbParam8{CurrentMode, Listed, Stored, sysExSpecMultiReverbParam8Table,
    sysExMultiReverbParam8Table, sysExNormalVoiceReverbParam8Table, sysExDrumVoiceReverbParam8Table};
constinit const MessageBlock chorusParam8{CurrentMode, Listed, Stored, sysExSpecMultiChorusParam8Table,
    sysExMultiChorusParam8Table, sysExNormalVoiceChorusParam8Table, sysExDrumVoiceChorusParam8Table};
constinit const MessageBlock arpeggioCommonParam8{CurrentMode, Listed, Stored, sysExSpecArpCommonParam8Table,
    sysExMultiArpCommonParam8Table, sysExNormalVoiceArpCommonParam8Table, sysExDrumVoiceArpCommonParam8Table};
constinit const MessageBlock arpeggioCommonParam16{CurrentMode, Listed, Stored, sysExSpecArpCommonParam16Table,
    sysExMultiArpCommonParam16Table, sysExNormalVoiceArpCommonParam16Table, sysExDrumVoiceArpCommonParam16Table};
// The counterpart is systemMasterEffectParam8, with the same sizes but the owner VoiceMode. While
// a multi plays only this block has addresses, and while a single voice plays only the other.
constinit const MessageBlock multiMasterEffectParam8{Multi, Listed, Stored, sysExSpecMasterEffectParam8Table,
    sysExMultiMasterEffectParam8Table};
constinit const MessageBlock multiCommonParam8{Multi, Listed, Stored, sysExSpecMultiCommonParam8Table,
    sysExMultiCommonParam8Table};
constinit const MessageBlock multiMasterEqParam8{Multi, Listed, Stored, sysExSpecMasterEqParam8Table,
    sysExMultiMasterEqParam8Table};
// All nine EffectBank blocks share sysExSpecEffectParam16Table, so a change to that table reaches
// reverb, chorus, master and insertion effects at once.
constinit const MessageBlock chorusParam16{CurrentMode, Listed, EffectBank, sysExSpecEffectParam16Table,
    sysExMultiChorusParam16Table, sysExNormalVoiceChorusParam16Table, sysExDrumVoiceChorusParam16Table};
// Both voice places name the same table, so the addresses don't depend on whether the voice is
// normal or drum.
constinit const MessageBlock audioInputInsertionAParam16{CurrentMode, Listed, EffectBank, sysExSpecEffectParam16Table,
    sysExMultiInsAParam16Table, sysExADInsAParam16Table, sysExADInsAParam16Table};
constinit const MessageBlock audioInputInsertionBParam16{CurrentMode, Listed, EffectBank, sysExSpecEffectParam16Table,
    sysExMultiInsBParam16Table, sysExADInsBParam16Table, sysExADInsBParam16Table};
constinit const MessageBlock reverbParam16{CurrentMode, Listed, EffectBank, sysExSpecEffectParam16Table,
    sysExMultiReverbParam16Table, sysExNormalVoiceReverbParam16Table, sysExDrumVoiceReverbParam16Table};
constinit const MessageBlock multiMasterEffectParam16{Multi, Listed, EffectBank, sysExSpecEffectParam16Table,
    sysExMultiMasterEffectParam16Table};
constinit const MessageBlock partEqParam8{CurrentMode, Part, Stored, sysExSpecMultiPartEqParam8Table,
    sysExMultiPartEqParam8Table, sysExNormalVoicePartEqParam8Table, sysExDrumVoicePartEqParam8Table};
// Has no voice tables: in voice mode the result is empty, while partEqParam8 and partVoice can
// still be addressed there.
constinit const MessageBlock multiPartParam8{Multi, Part, PartDetuneAndSwitch, sysExSpecMultiPartParam8Table,
    sysExMultiPartParam8Table};
// The voice type makes no difference to the addresses, but it must still be 0 or 1, or addresses()
// returns an empty table in voice mode.
constinit const MessageBlock partVoice{CurrentMode, Part, Stored, sysExSpecMultiPartVoiceTable,
    sysExMultiPartVoiceTable, sysExVoicePartVoiceTable, sysExVoicePartVoiceTable};
constinit const MessageBlock arpeggioPartParam8{CurrentMode, Part, Stored, sysExSpecArpPartParam8Table,
    sysExMultiArpPartParam8Table, sysExNormalVoiceArpPartParam8Table, sysExDrumVoiceArpPartParam8Table};
constinit const MessageBlock arpeggioPartParam16{CurrentMode, Part, Stored, sysExSpecArpPartParam16Table,
    sysExMultiArpPartParam16Table, sysExNormalVoiceArpPartParam16Table, sysExDrumVoiceArpPartParam16Table};

// The device's settings.
constinit const MessageBlock systemSeqSetupParam8{Device, Listed, Stored, sysExSpecSeqSetupParam8Table,
    sysExSystemSeqSetupParam8Table};
constinit const MessageBlock microTuningName{Device, MicroTuningName, Stored, {}, sysExMicroTuningNameTable};
constinit const MessageBlock quickSetupName{Device, QuickSetup, Stored, {}, sysExQuickSetupNameTable};
// Uses the table that audioPartParam8 has for voice mode. In that mode both blocks return the same
// addresses, so an address alone doesn't tell them apart; in multi mode they differ.
constinit const MessageBlock systemAudioPartParam8{Device, AudioInputPart, Stored, sysExSpecMultiAudioPartParam8Table,
    sysExVoiceAudioPartParam8Table};
// The empty third table is the multi's, which VoiceMode never reads.
constinit const MessageBlock systemMasterEffectParam16{VoiceMode, Listed, EffectBank, sysExSpecEffectParam16Table,
    {}, sysExVoiceMasterEffectParam16Table, sysExVoiceMasterEffectParam16Table};
constinit const MessageBlock systemMasterEffectParam8{VoiceMode, Listed, Stored, sysExSpecMasterEffectParam8Table,
    {}, sysExVoiceMasterEffectParam8Table, sysExVoiceMasterEffectParam8Table};
constinit const MessageBlock systemMasterEqParam8{VoiceMode, Listed, Stored, sysExSpecMasterEqParam8Table,
    {}, sysExVoiceMasterEqParam8Table, sysExVoiceMasterEqParam8Table};
// The values of a tuning count from 0x30 and its name from 0x50: for index 2, the middle byte is
// 0x32 here and 0x52 in microTuningName.
constinit const MessageBlock systemMicroTuningParam8{Device, MicroTuning, Stored, sysExSpecMicroTuningParam8Table,
    sysExSystemMicroTuningParam8Table};
constinit const MessageBlock systemParam16{Device, Listed, MasterTune, sysExSpecSystemParam16Table,
    sysExSystemParam16Table};
constinit const MessageBlock systemParam8{Device, Listed, OutputGains, sysExSpecSystemParam8Table,
    sysExSystemParam8Table};
constinit const MessageBlock systemQuickSetupParam8{Device, QuickSetup, Stored, sysExSpecQuickSetupParam8Table,
    sysExSystemQuickSetupParam8Table};

// A voice.
constinit const MessageBlock voiceName{Voice, Listed, Stored, {},
    {}, sysExNormalVoiceNameTable, sysExDrumVoiceNameTable};
constinit const MessageBlock voiceInsertionParam8{Voice, Listed, Stored, sysExSpecInsParam8Table,
    {}, sysExNormalVoiceInsParam8Table, sysExDrumVoiceInsParam8Table};
constinit const MessageBlock voiceAuditionParam8{Voice, Listed, Stored, sysExSpecVoiceAuditionParam8Table,
    {}, sysExNormalVoiceAuditionParam8Table, sysExDrumVoiceAuditionParam8Table};
constinit const MessageBlock voiceCommonParam8{Voice, Listed, Stored, sysExSpecVoiceCommonParam8Table,
    {}, sysExNormalVoiceCommonParam8Table, sysExDrumVoiceCommonParam8Table};
constinit const MessageBlock voiceAuditionParam16{Voice, Listed, Stored, sysExSpecVoiceAuditionParam16Table,
    {}, sysExNormalVoiceAuditionParam16Table, sysExDrumVoiceAuditionParam16Table};
// Normal and drum voices have tables of their own, so the voice type must be known before an
// element's address is looked up.
constinit const MessageBlock voiceElementParam8{Voice, Element, Stored, sysExSpecVoiceElementParam8Table,
    {}, sysExNormalVoiceElementParam8Table, sysExDrumVoiceElementParam8Table};
constinit const MessageBlock voiceElementParam16{Voice, Element, Stored, sysExSpecVoiceElementParam16Table,
    {}, sysExNormalVoiceElementParam16Table, sysExDrumVoiceElementParam16Table};
constinit const MessageBlock voiceInsertionLParam16{Voice, Listed, EffectBank, sysExSpecEffectParam16Table,
    {}, sysExNormalVoiceInsLParam16Table, sysExDrumVoiceInsLParam16Table};
constinit const MessageBlock voiceInsertionAParam16{Voice, Listed, EffectBank, sysExSpecEffectParam16Table,
    {}, sysExNormalVoiceInsAParam16Table, sysExDrumVoiceInsAParam16Table};
constinit const MessageBlock voiceInsertionBParam16{Voice, Listed, EffectBank, sysExSpecEffectParam16Table,
    {}, sysExNormalVoiceInsBParam16Table, sysExDrumVoiceInsBParam16Table};

// Parameters that the editor has besides the device's memory.
constinit const MessageBlock additionalSwitchParam8{Device, Listed, AssignableSwitch, ADD::sysExSpecAddAsgnSwParam8Table,
    ADD::sysExAddAsgnSwParam8Table};
// Like the others from ADD, this block is owned by Device and so keeps its addresses in every
// state.
constinit const MessageBlock additionalAuditionParam8{Device, Listed, Stored, ADD::sysExSpecAddAuditionParam8Table,
    ADD::sysExAddAuditionParam8Table};
// The middle byte is Listed, so unlike in multiPartParam8 no part number is added to it.
constinit const MessageBlock additionalMultiPartParam8{Device, Listed, Stored, ADD::sysExSpecAddMultiPartParam8Table,
    ADD::sysExAddMultiPartParam8Table};
constinit const MessageBlock additionalTempoParam8{Device, Listed, Stored, ADD::sysExSpecAddTempoParam8Table,
    ADD::sysExAddTempoParam8Table};
constinit const MessageBlock additionalEffectBypassParam8{Device, Listed, Stored, ADD::sysExSpecAddFxBypassParam8Table,
    ADD::sysExAddFxBypassParam8Table};
constinit const MessageBlock additionalMultiParam8{Device, Listed, Stored, ADD::sysExSpecAddMultiParam8Table,
    ADD::sysExAddMultiParam8Table};

// clang-format on

} // namespace messageBlocks

} // namespace CMA
