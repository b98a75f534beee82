/*
 * Walks the small state-keeping tools of the assistant through short orders of calls, where later
 * expectations rest on the state that earlier calls left. They run without a device, except for
 * the send tools, whose commands are recorded by the bridge of a WiredDevice.
 */
#include <gtest/gtest.h>

#include "cma/foundation/group_id_tool.h"
#include "cma/foundation/insertion_unit_tool.h"
#include "cma/foundation/received_control_tools.h"
#include "cma/foundation/state_tools.h"
#include "cma/tests/wired_device.h"

TEST(GroupIdManagementTool, ReturnsToTheInterruptedGroup)
{
    CMA::GroupIdManagementTool tool;
    {
        // The groups nest: 37 at the start, 38 for Silent, 39 for FollowUp. Popping by hand ends
        // FollowUp early, and leaving the block must still lead back to 37.
        const CMA::OutputGroupScope silent(tool, CMA::OutputGroup::Silent);
        const CMA::OutputGroupScope followUp(tool, CMA::OutputGroup::FollowUp);
        EXPECT_EQ(tool.currentGroupId(), 39u);
        tool.popGroupId();
        EXPECT_EQ(tool.currentGroupId(), 38u);
    }
    EXPECT_EQ(tool.currentGroupId(), 37u);
}

TEST(ActionStateManagementTool, TogglesWhatWasSet)
{
    CMA::ActionStateManagementTool tool;
    tool.setAction(CMA::Action::MultiReflect | CMA::Action::BulkTransmission);
    tool.toggleAction(CMA::Action::BulkTransmission);
    EXPECT_TRUE(tool.isActionActive(CMA::Action::AnyReflect));
    EXPECT_FALSE(tool.isActionActive(CMA::Action::BulkTransmission));
    EXPECT_TRUE(tool.isActionState(CMA::Action::MultiReflect));
}

TEST(GeneralStateManagementTool, AsksTheStateMachineForOtherStates)
{
    StmcSrv::StateMachine machine;
    CMA::GeneralStateManagementTool tool(&machine);
    // A request moves the machine but not the tool's own state, so isMultiState still answers
    // false. Without a machine the answer is 2 instead of 1.
    EXPECT_EQ(tool.requestMultiState(false), 1u);
    EXPECT_EQ(machine.getCurrentState(), StmcSrv::StateTyp_GeneralMulti);
    EXPECT_FALSE(tool.isMultiState());
    EXPECT_EQ(CMA::GeneralStateManagementTool(nullptr).requestVoiceState(false), 2u);
}

TEST(InsertionUnitManagementTool, FindsUnitsByTheirParts)
{
    CMA::InsertionUnitManagementTool tool;
    EXPECT_EQ(tool.findUnitOfPart(9), std::nullopt);
    for (unsigned unit = 0; unit < 8; ++unit) {
        EXPECT_EQ(tool.findFreeUnit(), unit);
        // Parts are handed out backwards, so that unit and part differ: unit 6 gets part 15 - 6 =
        // 9.
        tool.assignUnit(unit, 15 - unit);
    }
    EXPECT_EQ(tool.findFreeUnit(), std::nullopt);
    EXPECT_EQ(tool.findUnitOfPart(9), 6u);
    tool.assignUnit(6, CMA::InsertionUnitManagementTool::Free);
    EXPECT_EQ(tool.findFreeUnit(), 6u);
}

TEST(SendMessageTools, TellTheToneGeneratorWhatIsMutedAndHowAPartPlays)
{
    using Commands = decltype(small::RecordingBridge::tgCommands);
    WiredDevice device;
    device.messages.sendTgInputMute(2, 1);
    device.messages.sendTgMonitorMute(3, 1);
    device.messages.sendTgInsertionBypass({1, 2, 3, 4});
    device.messages.sendTgDrumVoiceType(5);
    // The comparison covers order and repeats, so the last command must come three times.
    EXPECT_EQ(device.bridge.tgCommands, (Commands{{0xF0000302, {0, 0, 0}},
                                                  {0xF0000100, {0, 0, 1}},
                                                  {0xF4000101, {1, 2, 3}},
                                                  {0xF0000205, {0, 0, 0}},
                                                  {0xF0000205, {0, 0, 0}},
                                                  {0xF0000205, {0, 0, 0}}}));
}

TEST(BankSelectManagementTool, WaitsForTheProgramChange)
{
    CMA::BankSelectManagementTool tool;
    tool.setMsb(63);
    EXPECT_FALSE(tool.isBankSelectReceived());
    tool.setLsb(0);
    // MSB 63 alone did not count as a bank select. With LSB 0 and this update it does, and the
    // update with 2 puts the MSB back to None.
    tool.update(nullptr, 5, 1);
    EXPECT_TRUE(tool.isBankSelectReceived());
    tool.update(nullptr, 5, 2);
    EXPECT_EQ(tool.msb(), CMA::BankSelectManagementTool::None);
}

TEST(RegisterdParameterManagementTool, TheLatestCompleteNumberIsActive)
{
    CMA::RegisterdParameterManagementTool tool;
    tool.setRpnMsb(0);
    EXPECT_EQ(tool.getRpnNumber(), std::nullopt);
    tool.setRpnLsb(1);
    EXPECT_EQ(tool.getRpnNumber(), 1);
    tool.setNrpnMsb(1);
    EXPECT_EQ(tool.getRpnNumber(), std::nullopt);
    tool.setNrpnLsb(8);
    EXPECT_TRUE(tool.isNrpnActive());
    tool.setRpnMsb(2);
    // The LSB 1 set earlier has outlived the NRPN, so the new MSB completes it to 2 * 256 + 1 =
    // 0x201.
    EXPECT_EQ(tool.getRpnNumber(), 0x201);
    // An LSB of 0xFF leaves neither kind of number active.
    tool.setNrpnLsb(0xFF);
    EXPECT_EQ(tool.getRpnNumber(), std::nullopt);
    EXPECT_FALSE(tool.isNrpnActive());
}
