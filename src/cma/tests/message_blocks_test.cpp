/*
 * Looks up single parameters in the message blocks and compares their device address and size with
 * fixed expectations. The address depends on what is being played and on the type of the voice, so
 * the cases repeat some parameters under several states. addressOf() does the lookup, and the test
 * walks through the cases.
 */
#include <gtest/gtest.h>

#include "cma/tables/message_blocks.h"
#include "cma/tables/parameter_indexes.h"

using namespace CMA;
using namespace StmcSrv;

namespace {

// Voice types as the address lookup numbers them. One case passes 2, a type without a table, and
// expects no address.
constexpr unsigned normal = 0;
constexpr unsigned drum = 1;

// Refers to its block without copying it, so the block must outlive the case. An empty address
// means that the parameter can't be reached in that state.
struct Case {
    const MessageBlock& block;
    StateType state;
    unsigned voiceType;
    unsigned index;
    std::optional<Address> address;
    unsigned size;
};

// A table that is too short, or empty, and an entry without an address both give nullopt, so the
// caller need not tell them apart.
std::optional<Address> addressOf(const Case& place)
{
    const AddressTable addresses = place.block.addresses(place.state, place.voiceType);
    return place.index < addresses.size() ? addresses[place.index] : std::nullopt;
}

} // namespace

TEST(MessageBlocks, FollowTheStateAndTheVoiceType)
{
    using namespace messageBlocks;
    // The return level of the reverb shows the pattern: 0x36 leads its address in a multi, 0x40 in
    // a normal voice and 0x46 in a drum voice, while the two lower bytes stay 0x01 and 0x23.
    const Case cases[] = {
        {reverbParam8, StateTyp_GeneralMulti, drum, ReverbParam8::kReturn, Address(0x36, 0x01, 0x23), 1},
        {reverbParam8, StateTyp_GeneralVoice, normal, ReverbParam8::kReturn, Address(0x40, 0x01, 0x23), 1},
        {reverbParam8, StateTyp_GeneralVoice, drum, ReverbParam8::kReturn, Address(0x46, 0x01, 0x23), 1},
        {reverbParam8, StateTyp_GeneralDemo, normal, ReverbParam8::kReturn, std::nullopt, 1},
        {reverbParam8, StateTyp_GeneralVoice, 2, ReverbParam8::kReturn, std::nullopt, 1},
        {multiPartParam8, StateTyp_GeneralMulti, normal, PartParam8::kVolume, Address(0x37, 0, 0x0E), 1},
        {multiPartParam8, StateTyp_GeneralMulti, normal, PartParam8::kInsertionSwitch, Address(0x36, 0, 0x4D), 4},
        {multiPartParam8, StateTyp_GeneralVoice, normal, PartParam8::kVolume, std::nullopt, 1},
        {partVoice, StateTyp_GeneralVoice, drum, PartVoice::kProgramNumber, Address(0x65, 0, 2), 1},
        {audioPartParam8, StateTyp_GeneralVoice, normal, AudioInputPartParam8::kPan, Address(0, 0, 2), 1},
        {voiceElementParam8, StateTyp_GeneralMulti, normal, VoiceElementParam8::kFilterCutoffFrequency,
         Address(0x42, 0, 1), 2},
        {voiceElementParam8, StateTyp_GeneralVoice, drum, VoiceElementParam8::kFilterCutoffFrequency,
         Address(0x47, 0, 0x20), 2},
        {voiceCommonParam8, StateTyp_GeneralVoice, drum, VoiceCommonParam8::kPitchBendRangeUpper,
         Address(0x46, 0, 0x42), 1},
        {voiceInsertionBParam16, StateTyp_GeneralVoice, drum, 20, Address(0x46, 4, 0x21), 2},
        {voiceInsertionLParam16, StateTyp_GeneralVoice, normal, 36, Address(0x40, 5, 0x41), 2},
        {systemMasterEqParam8, StateTyp_GeneralVoice, drum, MasterEqParam8::kEqGain1, Address(0, 0x20, 0), 1},
        {systemMasterEqParam8, StateTyp_GeneralMulti, normal, MasterEqParam8::kEqGain1, std::nullopt, 1},
        {systemParam16, StateTyp_GeneralDemo, normal, 0, Address(0, 0, 2), 4},
    };
    for (const Case& place : cases) {
        // The pointer difference is the index of the case, which a failure then reports.
        SCOPED_TRACE(&place - cases);
        // Compares the optionals as a whole: two empty ones are equal, an empty one and an address
        // are not.
        EXPECT_TRUE(addressOf(place) == place.address);
        // The size comes from the block and not from the state, so it is checked even where no
        // address exists. The index must therefore lie within the block's sizes.
        EXPECT_EQ(place.block.sizes[place.index].size, place.size);
    }
}
