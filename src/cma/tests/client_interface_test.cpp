/*
 * Pins down how ClientInterface turns calls into jobs: the event number, the layout of the input
 * bytes and the result that comes back. JobRecorder makes itself public under the name of the
 * device model's port, keeps the latest job and answers with a result that a test can choose. The
 * live models are checked against a whole AssistantDevice instead, and the message model with a
 * Receiver that collects ids.
 */
#include "cma/client/client_interface.h"

#include <functional>

#include <gtest/gtest.h>

#include "cma/assistant/assistant.h"
#include "cma/client/message_model.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

// Stands in for the device model, and answers every job with one result.
struct JobRecorder : EvtSrv::EventPort {
    using Job = std::pair<unsigned, std::vector<unsigned char>>;

    explicit JobRecorder(EvtSrv::EventPortManager* manager) : EventPort(manager) { makePublic(CmaEventPortName); }

    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder* out) override
    {
        const unsigned char* bytes = in->getData();
        // getUsedSize counts the header too, so both ends are measured from the start of the data
        // and the header is left out.
        job = {event, {bytes + EvtSrv::MemoryHolder::HeaderSize, bytes + in->getUsedSize()}};
        if (out)
            out->write32(result);
        // Tells that the event was handled; the result of the job itself travels in out.
        return EvtSrv::EventResult_Success;
    }

    Job job;
    JOB::Result result = JOB::Success;
};

struct Receiver : MessageReceiver {
    using MessageReceiver::MessageReceiver;
    void updateMessageId(unsigned short id) override { ids.push_back(id); }
    std::vector<unsigned short> ids;
};

} // namespace

TEST(ClientInterface, SendsTheInputThatAJobReads)
{
    EvtSrv::EventPortManager manager;
    JobRecorder device(&manager);
    ClientInterface client(&manager);
    struct Case {
        std::function<JOB::Result()> request;
        JobRecorder::Job job;
    };
    // Numbers go out with the lowest byte first: 300 is 0x012C and becomes 44, 1, 0, 0, and the
    // 16-bit 0x8001 becomes 01 80. Both multi requests use job 16 and differ in their first
    // number, 1 or 21.
    const Case cases[] = {
        {[&] { return client.reflectMulti(5, true); }, {16, {1, 0, 0, 0, 5, 0, 0, 0, 1}}},
        {[&] { return client.reflectPresetMulti(300, false); }, {16, {21, 0, 0, 0, 44, 1, 0, 0, 1}}},
        {[&] { return client.storeMix(3, true, true); }, {11, {3, 1}}},
        {[&] { return client.storeVoice(8, 3); }, {13, {0x3F, 0x08, 3}}},
        {[&] { return client.storeMixVoice(2, 15, 4); }, {12, {2, 0, 0, 0, 0x3F, 0x3C, 4}}},
        {[&] { return client.jobMixInit(false, false, true, 0x8001, 3); }, {90, {0, 0, 1, 0x01, 0x80, 3}}},
        {[&] { return client.reflectVoiceForComparison(0x3F, 0, 9, 1, true); }, {20, {0x3F, 0, 9, 1, 0, 0, 0, 1}}},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(each.request(), JOB::Success);
        EXPECT_EQ(device.job, each.job);
    }
}

TEST(ClientInterface, AnswersForWhatStartsNoJob)
{
    EvtSrv::EventPortManager manager;
    JobRecorder device(&manager);
    ClientInterface client(&manager);
    const auto reflect = [&](std::vector<unsigned> numbers) {
        EvtSrv::MemoryHolder message(64);
        for (const unsigned number : numbers)
            message.write32(number);
        // Forgets the previous job, so that it can't pass for one started by this call.
        device.job = {};
        return client.reflect(&message);
    };
    const JobRecorder::Job none;
    EXPECT_EQ(client.reflect(nullptr), JOB::NoInputData);
    EXPECT_EQ(reflect({}), JOB::NoInputData);
    EXPECT_EQ(reflect({17, 5}), JOB::NoInputData);
    EXPECT_EQ(reflect({16, 5, 2, 1}), JOB::NotExecuted);
    EXPECT_EQ(client.changeComparisonOfMulti(2, true), JOB::InvalidArgument);
    EXPECT_EQ(device.job, none);
    // The content number is written as 05 08 3F 00 and the 2 as four bytes, but the closing 1
    // shrinks to one byte.
    EXPECT_EQ(reflect({17, 0x3F0805, 2, 1}), JOB::Success);
    EXPECT_EQ(device.job, (JobRecorder::Job{17, {5, 8, 0x3F, 0, 2, 0, 0, 0, 1}}));
}

TEST(ClientInterface, ReachesTheLiveModels)
{
    AssistantDevice device;
    ClientInterface client(&device.manager);
    EXPECT_EQ(&client.getVceModel(3), &device.assistant.getVoiceModel(3));
    EXPECT_EQ(&client.getMltModel(), &device.assistant.getMultiModel());
    unsigned number = 0;
    EXPECT_EQ(client.getVoiceContentsNumber(1, 2, number), JOB::InvalidArgument);
    // The failed call overwrites the 0 from above with the void number.
    EXPECT_EQ(number, ContSrv::ContentNumber_Void);
}

TEST(ClientInterface, TellsOfAStoreThatFailed)
{
    EvtSrv::EventPortManager manager;
    JobRecorder device(&manager);
    ClientInterface client(&manager);
    device.result = JOB::NoSpace;
    EXPECT_EQ(client.storeVoice(8, 3), JOB::NoSpace);
    EXPECT_EQ(client.storeMixVoice(2, 15, 4), JOB::NoSpace);
    // Voice 16 is refused before the job is sent, or the answer would be NoSpace again.
    EXPECT_EQ(client.storeVoice(16, 3), JOB::InvalidArgument);
    // Takes the recorder out of the client's reach, so its NoSpace no longer comes back.
    device.makeLocal();
    EXPECT_EQ(client.storeMix(3, true, true), JOB::NotHandled);
}

TEST(MessageModel, TellsEveryReceiverOfEveryMessage)
{
    EvtSrv::EventPortManager manager;
    MessageModelInterface server(&manager, "Model_Test", true);
    server.setId(4);
    Receiver receiver(&manager, "Model_Test");
    // The receiver did not exist yet for id 4 and misses it. The repeated 5 must arrive twice, as
    // equal ids are not merged.
    server.setId(5);
    server.setId(5);
    EXPECT_EQ(receiver.ids, (std::vector<unsigned short>{5, 5}));

    Receiver alone(&manager, "Model_Nobody");
    alone.setId(6);
    EXPECT_EQ(alone.ids, (std::vector<unsigned short>{6}));
}
