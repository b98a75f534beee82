#include <gtest/gtest.h>

#include "cma/assistant/group_id_tool.h"
#include "cma/assistant/state_tools.h"

TEST(GroupIdManagementTool, ReturnsToTheInterruptedGroup)
{
    CMA::GroupIdManagementTool tool;
    {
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
    EXPECT_EQ(tool.requestMultiState(false), 1u);
    EXPECT_EQ(machine.getCurrentState(), StmcSrv::StateTyp_GeneralMulti);
    EXPECT_FALSE(tool.isMultiState());
    EXPECT_EQ(CMA::GeneralStateManagementTool(nullptr).requestVoiceState(false), 2u);
}
