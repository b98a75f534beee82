/*
 * Runs a whole Assistant and checks that an edit leaves it as a message and that an unknown job is
 * refused.
 */
#include "cma/tests/assistant_device.h"

#include <gtest/gtest.h>

#include "cma/tables/parameter_indexes.h"

TEST(Assistant, SendsEditsAndNothingAtItsStart)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralMulti);
    EXPECT_TRUE(device.takeSent().empty());

    device.assistant.getMultiModel().parts[3].param8.setValue(100, CMA::PartParam8::kVolume, true);
    const std::vector<AssistantDevice::Message> sent = device.takeSent();
    ASSERT_FALSE(sent.empty());
    // The second 03 is the part and 100 the new value.
    EXPECT_EQ(sent.back(), (AssistantDevice::Message{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x03, 0x0E, 100, 0xF7}));
}

TEST(Assistant, AnswersAnUnknownJobAsFailed)
{
    AssistantDevice device;
    EvtSrv::MemoryHolder answer(996);
    // The failure shows twice, in the returned result and as 2 in the dialog result.
    EXPECT_EQ(device.assistant.receiveMain("", 999, nullptr, &answer), EvtSrv::EventResult_NotHandled);
    EXPECT_EQ(device.assistant.getAdditionalModel().dialogResult.param8.getValue(0), 2);
}
