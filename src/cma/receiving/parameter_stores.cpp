/*
 * Turns the data bytes of a received parameter into values of the model. findParameterStore
 * selects the function for a parameter: one from the table of special stores, the one for effect
 * types, or storeValue, which goes by the number of bytes. Where one message fills several
 * switches, all but the last are stored under the Silent group, so that one message at most goes
 * out in return. Bank select bytes wait outside the model until a program number arrives and
 * takeBankSelect moves them into the voice.
 */
#include "cma/receiving/parameter_stores.h"

#include <algorithm>
#include <limits>

#include "cma/foundation/changed_part.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

using Data = std::span<const unsigned char>;
using Parameters8 = ModelParams<unsigned char>;
using Parameters16 = ModelParams<unsigned short>;

// Joins the bits that are spread over the data, the highest first.
unsigned joinBits(Data data, unsigned bitsEach)
{
    // With 7 bits each, 0x01 and 0x05 give 133; with 4 bits each, 1, 2, 3, 4 give 0x1234. Higher
    // bits of a byte are dropped, and empty data give 0.
    unsigned value = 0;
    for (const unsigned char byte : data)
        value = value << bitsEach | (byte & ((1u << bitsEach) - 1));
    return value;
}

template <class T> void storeValue(Assistant&, ModelParams<T>& parameters, unsigned index, Data data)
{
    // Four bytes carry 4 bits each, any other number of bytes 7 bits each.
    const unsigned value = joinBits(data, data.size() == 4 ? 4 : 7);
    // Limits the value instead of letting it wrap: 0x02 and 0x2C give 300, which an 8-bit
    // parameter stores as 255 and not as 44.
    parameters.setValue(std::min<unsigned>(value, std::numeric_limits<T>::max()), index, true);
}

// For parameters with 4 bits per byte though they have fewer than four bytes. 0x08 and 0x02 give
// 130 here, where storeValue would read 1026.
void storeNibbles(Assistant&, Parameters8& parameters, unsigned index, Data data)
{
    parameters.setValue(joinBits(data, 4), index, true);
}

// Ignores all bytes before the last one. The data must not be empty.
void storeLastByte(Assistant&, Parameters8& parameters, unsigned index, Data data)
{
    parameters.setValue(data.back(), index, true);
}

// Each bit of the mask is one switch. Only the last one may send a message, because one message contains them all.
template <unsigned char mask>
void storeSwitches(Assistant& assistant, Parameters8& parameters, unsigned index, Data data)
{
    GroupIdManagementTool& groupId = assistant.getOutputControl().groupId;
    // Ends after the highest bit of the mask. Clear bits are skipped without moving the index, so
    // the switches lie side by side in the model: the mask 0x6F puts bits 0 to 3, 5 and 6 into six
    // neighbouring values.
    for (unsigned bit = 0; mask >> bit; ++bit) {
        if (!(mask >> bit & 1))
            continue;
        const bool isLast = mask >> bit == 1;
        // The last switch keeps the group that is already in force, so a silence set by the caller
        // still holds.
        const OutputGroupScope group(groupId, isLast ? groupId.currentGroupId() : OutputGroup::Silent);
        parameters.setValue(data.back() >> bit & 1, index++, true);
    }
}

// Stores the switches of all parts, with one message at most. Parts that give back their insertion effects come first,
// because there are not enough effects for all.
void storeInsertionSwitches(Assistant& assistant, Parameters8&, unsigned index, Data data)
{
    // The lowest bit belongs to part 0, so a last byte of 0x05 means parts 0 and 2.
    const unsigned switches = joinBits(data, 7);
    auto& parts = assistant.getMultiModel().parts;
    const unsigned last = parts.size() - 1;
    const auto isOn = [&](unsigned part) { return switches >> part & 1; };
    {
        const OutputGroupScope quiet(assistant.getOutputControl().groupId, OutputGroup::Silent);
        // Includes the last part, so that it too gives back its effect before others ask for one.
        for (unsigned part = 0; part <= last; ++part) {
            if (!isOn(part))
                parts[part].param8.setValue(0, index, true);
        }
        for (unsigned part = 0; part < last; ++part) {
            if (isOn(part))
                parts[part].param8.setValue(1, index, true);
        }
    }
    // Stored whether on or off, since this is the one call that may send.
    parts[last].param8.setValue(isOn(last), index, true);
}

void storePartVoice(Assistant& assistant, Parameters8& voice, unsigned index, Data data)
{
    using namespace PartVoice;
    // While this value is set, bank bytes are dropped as well and don't wait for later.
    if (assistant.getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kChangeDisturb))
        return;
    const unsigned part = getParentNodeId(&voice);
    BankSelectManagementTool& waiting = assistant.secondBankSelectTool(part);
    if (index == kBankSelectMsb)
        return waiting.setMsb(data[0]);
    if (index == kBankSelectLsb)
        return waiting.setLsb(data[0]);
    takeBankSelect(waiting, voice, true);
    // Looks up the bank after takeBankSelect has updated it. In an unknown bank, the program
    // number is dropped; otherwise it is limited to the last program, so a bank of 5 turns 9 into
    // 4.
    if (const auto bank = assistant.getMultiModel().parts[part].currentBankSelectIndx(true))
        voice.setValue(std::min<unsigned>(data[0], voiceProgramNumberSum[*bank] - 1), kProgramNumber, true);
}

void storeEffectType(Assistant&, Parameters16& parameters, unsigned, Data data)
{
    // One message carries both halves of the type. The MSB goes first, so whoever is notified of
    // the LSB finds the type complete.
    parameters.setValue(data[0], EffectParam16::kTypeMsb, true);
    parameters.setValue(data[1], EffectParam16::kTypeLsb, true);
}

// One data byte fills the seven values from here on: bit 0 goes to index 9, bit 6 to index 15.
constexpr unsigned FirstOutputGain = 9;

// How special parameters are stored. For all others, the number of data bytes decides.
constexpr struct {
    // For stores that fill several switches, the index is that of the first one.
    const MessageBlock& block;
    unsigned index;
    ParameterStore<unsigned char> store;
} specialStores[] = {
    {messageBlocks::partVoice, PartVoice::kBankSelectMsb, storePartVoice},
    {messageBlocks::partVoice, PartVoice::kBankSelectLsb, storePartVoice},
    {messageBlocks::partVoice, PartVoice::kProgramNumber, storePartVoice},
    {messageBlocks::multiPartParam8, PartParam8::kDetune, storeNibbles},
    {messageBlocks::multiPartParam8, PartParam8::kReceiveControlChange, storeSwitches<0x7C>},
    {messageBlocks::multiPartParam8, PartParam8::kReceiveVolumeExpression, storeSwitches<0x6F>},
    {messageBlocks::multiPartParam8, PartParam8::kReceiveFs, storeSwitches<0x7F>},
    {messageBlocks::multiPartParam8, PartParam8::kInsertionSwitch, storeInsertionSwitches},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet1Destination, storeLastByte},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet2Destination, storeLastByte},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet3Destination, storeLastByte},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet4Destination, storeLastByte},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet5Destination, storeLastByte},
    {messageBlocks::voiceCommonParam8, VoiceCommonParam8::kControllerSet6Destination, storeLastByte},
    {messageBlocks::voiceElementParam8, VoiceElementParam8::kControlBox1Sw, storeSwitches<0x3F>},
    {messageBlocks::voiceElementParam8, VoiceElementParam8::kLfoBox1Sw, storeSwitches<0x07>},
    {messageBlocks::systemParam8, FirstOutputGain, storeSwitches<0x7F>},
};

} // namespace

template <> ParameterStore<unsigned char> findParameterStore(const MessageBlock& block, unsigned index)
{
    for (const auto& special : specialStores) {
        // Compares addresses and not contents, so the caller must pass the very object from
        // messageBlocks.
        if (&special.block == &block && special.index == index)
            return special.store;
    }
    return storeValue<unsigned char>;
}

template <> ParameterStore<unsigned short> findParameterStore(const MessageBlock& block, unsigned index)
{
    // The effect type is handled at the index of its LSB; that store then writes the MSB, too.
    const bool isType = block.wireValue == WireValue::EffectBank && index == EffectParam16::kTypeLsb;
    return isType ? storeEffectType : storeValue<unsigned short>;
}

void takeBankSelect(BankSelectManagementTool& waiting, Parameters8& partVoice, bool allBanks)
{
    if (waiting.isBankSelectReceived() && findVoiceBank(waiting.msb(), waiting.lsb(), allBanks)) {
        partVoice.setValue(waiting.msb(), PartVoice::kBankSelectMsb, true);
        partVoice.setValue(waiting.lsb(), PartVoice::kBankSelectLsb, true);
    }
    // Cleared even if the bank was unknown, so that it can't take effect with a later program
    // number. This must come last, as the lines above still read the waiting bytes.
    waiting.clear();
}

} // namespace CMA
