/*
 * Checks the updaters that a core model installs on its parameters: a value set with notification
 * on (the last argument true) makes them start a job, ask a connected client or correct a
 * dependent value. The fixture owns the model and the tools its updaters work with, and recording
 * doubles keep the bytes that arrive, so a test changes a parameter and then compares the recorded
 * inputs or reads the model back. Several tests end by switching an updater off and showing that
 * the same kind of change then has no effect. The last one covers lifetime, where a model outlives
 * the server that attached the updaters.
 */
#include <gtest/gtest.h>

#include "cma/model_updaters/core_model_server.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"

namespace {

using Bytes = std::vector<unsigned char>;

// Drops the holder's header: the content runs from HeaderSize up to the used size, which counts
// from the start of the data.
Bytes payload(const EvtSrv::MemoryHolder& holder)
{
    return {holder.getData() + EvtSrv::MemoryHolder::HeaderSize, holder.getData() + holder.getUsedSize()};
}

// Keeps the inputs that it was started with.
struct RecordingJob : CMA::JobReceiver {
    // The recorders share one event type, even those used for waveforms, multis and demos; the
    // tests tell them apart by object.
    RecordingJob() : JobReceiver(nullptr, CMA::EvtTyp_ReflectOfVoice) {}
    CMA::JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*) override
    {
        // The read position must stand right behind the header, where a job finds its first
        // argument.
        EXPECT_EQ(in->tell(), unsigned{EvtSrv::MemoryHolder::HeaderSize});
        inputs.push_back(payload(*in));
        return CMA::JOB::Success;
    }

    std::vector<Bytes> inputs;
};

struct RecordingClient : EvtSrv::EventPort {
    using EventPort::EventPort;
    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder*) override
    {
        // This is the one event the client may be asked with here; another one fails the test.
        EXPECT_EQ(event, CMA::EvtTyp_StopAll);
        requests.push_back(payload(*in));
        return EvtSrv::EventResult_Success;
    }

    std::vector<Bytes> requests;
};

struct ModelUpdaters : testing::Test {
    ModelUpdaters()
    {
        core.createCorrectUpdaters(groupId);
        core.createProgramChangeUpdater(voiceReflect, generalState);
        core.createWaveSelectChangeUpdater(waveformReflect);
        core.createWaveNumberChangeUpdater(waveformReflect);
    }

    EvtSrv::EventPortManager manager;
    CMA::GroupIdManagementTool groupId;
    CMA::GeneralStateManagementTool generalState{nullptr};
    RecordingJob voiceReflect;
    RecordingJob waveformReflect;
    // Declared last and so destroyed first: its updaters were given the tools and jobs above,
    // which have to outlive them.
    CMA::CoreModelServer core{&manager};
};

} // namespace

TEST_F(ModelUpdaters, AProgramChangeLoadsTheVoice)
{
    auto& selection = core.getMultiModel().parts[3].voice;
    // The bank is set before the program because the program number's change triggers the load,
    // and the job input carries the bank as well. Three notified changes give one input.
    const auto selectProgram = [&](unsigned char program) {
        selection.setValue(63, CMA::PartVoice::kBankSelectMsb, true);
        selection.setValue(8, CMA::PartVoice::kBankSelectLsb, true);
        selection.setValue(program, CMA::PartVoice::kProgramNumber, true);
    };
    selectProgram(5);
    // The input holds the program, the LSB, the MSB and a zero byte, then part 3 in four bytes
    // with the low byte first, then a 1.
    EXPECT_EQ(voiceReflect.inputs, std::vector<Bytes>({{5, 8, 63, 0, 3, 0, 0, 0, 1}}));

    EvtSrv::EventPort server(&manager);
    server.makePublic("Server");
    {
        // Lives in an inner block so that the test can go on without the client while the server
        // port still exists.
        RecordingClient client(&manager);
        client.connect("Server", "Client", nullptr);
        core.setProgramChangePort(&server, server.getClientPortIndex("Client"));
        selectProgram(6);
        EXPECT_EQ(voiceReflect.inputs.size(), 2u) << "only a single voice is the client's business";
        generalState.setCurrentState(StmcSrv::StateTyp_GeneralVoice);
        selectProgram(7);
        // In the single voice state the request goes to the client instead of the job. Four bytes
        // holding 17 precede the same nine bytes that a job gets.
        EXPECT_EQ(client.requests, std::vector<Bytes>({{17, 0, 0, 0, 7, 8, 63, 0, 3, 0, 0, 0, 1}}));
        EXPECT_EQ(voiceReflect.inputs.size(), 2u);
    }
    // The state is still the single voice and the core still has its port set, so with no client
    // behind it the change must fall back to the job.
    selectProgram(8);
    EXPECT_EQ(voiceReflect.inputs.size(), 3u) << "the client has gone";

    core.enableProgramChange(false);
    selectProgram(9);
    EXPECT_EQ(voiceReflect.inputs.size(), 3u);
}

TEST_F(ModelUpdaters, AnotherWaveformIsLoaded)
{
    auto& element = core.getVoiceModel(2).elements[6];
    element.param16.setValue(300, 0, true);
    element.param8.setValue(0, CMA::VoiceElementParam8::kWaveSelect, true);
    element.param8.setValue(1, CMA::VoiceElementParam8::kPan, true);
    // After this, the two changes that each started a load above must add nothing to the inputs.
    core.enableWaveChange(false);
    element.param16.setValue(301, 0, true);
    element.param8.setValue(0, CMA::VoiceElementParam8::kWaveSelect, true);
    const Bytes input{2, 0, 0, 0, 6, 0, 0, 0, 44, 1, 0}; // the part, the element, 300 of the presets
    // The wave number and the wave select each start a load with the complete selection, hence two
    // equal inputs; the pan starts none. 300 is 1 * 256 + 44, so it appears as 44, 1.
    EXPECT_EQ(waveformReflect.inputs, std::vector<Bytes>({input, input}));
}

TEST_F(ModelUpdaters, AnotherMultiOrDemoIsLoaded)
{
    RecordingJob multiReflect;
    RecordingJob demoReflect;
    core.createMultiChangeUpdater(multiReflect);
    core.createDemoChangeUpdater(demoReflect);
    auto& editor = core.getAdditionalModel();
    editor.multi.param8.setValue(9, 0, true);
    editor.demo.param8.setValue(1, 0, true);
    core.enableMultiChange(false);
    editor.multi.param8.setValue(10, 0, true);
    // The number takes four bytes, low byte first, and a 1 follows. Number 10 is missing because
    // it was set after the switch-off.
    EXPECT_EQ(multiReflect.inputs, std::vector<Bytes>({{9, 0, 0, 0, 1}}));
    EXPECT_EQ(demoReflect.inputs, std::vector<Bytes>({{1, 0, 0, 0, 1}}));
}

TEST_F(ModelUpdaters, AnEqualizerTypeBringsItsSettings)
{
    using namespace CMA::VoiceElementParam8;
    const struct {
        unsigned char type;
        std::array<unsigned char, 5> settings;
    } cases[] = {
        {1, {0, 157, 64, 131, 32}},
        {2, {0, 46, 32, 131, 32}},
        {5, {0, 46, 32, 131, 32}},
        {0, {0, 54, 64, 231, 64}},
    };
    // A normal voice has eight elements, so index 7 below is its last one.
    core.getVoiceModel(1).initialize(CMA::VoiceType_Normal);
    auto& element = core.getVoiceModel(1).elements[7].param8;
    for (const auto& [type, settings] : cases) {
        element.setValue(type, kEqType, true);
        // The five settings lie next to each other from kEqResonance on, so the offset i also
        // indexes the expected array.
        for (unsigned i = 0; i < settings.size(); ++i)
            EXPECT_EQ(element.getValue(kEqResonance + i), settings[i]) << int{type} << " " << i;
    }
    core.enableVoiceElementCorrect(false);
    element.setValue(1, kEqType, true);
    // Type 0 came last in the table and left 54 here. With the updater on, type 1 would have
    // brought 157.
    EXPECT_EQ(element.getValue(kEq1Frequency), 54);
}

TEST_F(ModelUpdaters, DependentValuesFollow)
{
    auto& voice = core.getVoiceModel(4).common.param8;
    auto& multi = core.getMultiModel();
    auto& system = core.getSystemModel();
    auto& audition = core.getAdditionalModel().audition.param8;
    // Each row names a dependent value, the value it starts with, the change that is made and the
    // result. The two rows for the system's master EQ show that a frequency is only raised to the
    // limit: 4 becomes 10, but 12 stays.
    const struct {
        ModelSrv::ModelLeavesBase<unsigned char>& dependent;
        unsigned dependentIndex;
        unsigned char before;
        ModelSrv::ModelLeavesBase<unsigned char>& changed;
        unsigned index;
        unsigned char value;
        unsigned char after;
    } cases[] = {
        {voice, 1, 5, voice, 0, 4, 4}, // the sub categories of each main category
        {voice, 3, 5, voice, 2, 16, 0},
        {multi.common.param8, 1, 8, multi.common.param8, 0, 4, 3},
        {multi.masterEq.param8, 1, 4, multi.masterEq.param8, 3, 1, 10}, // a peak's lowest frequency
        {system.master.eq.param8, 1, 4, system.master.eq.param8, 3, 1, 10},
        {system.master.eq.param8, 1, 12, system.master.eq.param8, 3, 1, 12},
        {audition, 0, 1, system.system.param8, 20, 0, 0},
    };
    for (const auto& [dependent, dependentIndex, before, changed, index, value, after] : cases) {
        // The deciding value goes back to 0 first, because it limits what the dependent one
        // accepts. Both are set without notification, so no updater runs yet.
        changed.setValue(0, index, false);
        dependent.setValue(before, dependentIndex, false);
        // Without this check a start value that was refused or limited could make the row pass for
        // the wrong reason.
        ASSERT_EQ(dependent.getValue(dependentIndex), before);
        changed.setValue(value, index, true);
        EXPECT_EQ(dependent.getValue(dependentIndex), after) << dependentIndex << " after " << index;
    }
}

TEST_F(ModelUpdaters, APartTellsItsVoiceWithoutChangingIt)
{
    // Declared before the server below, so it is still there when the server and its models are
    // destroyed.
    struct : ModelSrv::ModelUpdater<unsigned char> {
        using ModelUpdater::update;
        void update(ModelSrv::ModelPart*, unsigned char value, unsigned index) override
        {
            told.emplace_back(index, value);
            // The group is read during the update, since it is back at Edit once the change is
            // over.
            groups.push_back(groupId->currentGroupId());
        }
        const CMA::GroupIdManagementTool* groupId;
        std::vector<std::pair<unsigned, unsigned>> told;
        std::vector<unsigned> groups;
    } sender;
    sender.groupId = &groupId;

    // The first updater of a set gets the value, so the sending ones are attached before the others.
    CMA::CoreModelServer server(&manager);
    auto& voice = server.getVoiceModel(11).common.param8;
    voice.addUpdater(&sender);
    server.createCorrectUpdaters(groupId);
    auto& part = server.getMultiModel().parts[11].param8;
    part.setValue(0, CMA::PartParam8::kPartMode, true);
    part.setValue(99, CMA::PartParam8::kReverbSend, true);
    part.setValue(98, CMA::PartParam8::kChorusSend, true);
    part.setValue(97, CMA::PartParam8::kVolume, true);
    // Part mode, reverb send and chorus send reach the voice's updater under the voice's own
    // indexes 25, 35 and 36. The volume of 97 has no counterpart there and is not told.
    EXPECT_EQ(sender.told, (std::vector<std::pair<unsigned, unsigned>>{{25, 0}, {35, 99}, {36, 98}}));
    EXPECT_EQ(sender.groups, std::vector<unsigned>(3, CMA::OutputGroup::FollowUp));
    EXPECT_EQ(groupId.currentGroupId(), unsigned{CMA::OutputGroup::Edit});
    // The value was handed to the updater only; the voice keeps its own reverb send.
    EXPECT_NE(voice.getValue(CMA::VoiceCommonParam8::kReverbSend), 99);
}

TEST_F(ModelUpdaters, TheVoiceTypeDecidesTheNumberOfElements)
{
    CMA::TemporaryCoreModel temporary(&manager);
    // The casts give both pointers one type for the list. No create method is called for the
    // temporary model here, so it must have the rule from its construction.
    for (CMA::CoreModel* models : {static_cast<CMA::CoreModel*>(&core), static_cast<CMA::CoreModel*>(&temporary)}) {
        auto& common = models->getVoiceModels().parts(9).common;
        const auto elementsOf = [&](CMA::VoiceType type) {
            common.type.setValue(type, true);
            return common.param8.getValue(CMA::VoiceCommonParam8::kNumberOfElement);
        };
        EXPECT_EQ(elementsOf(CMA::VoiceType_Drum), 73);
        EXPECT_EQ(elementsOf(CMA::VoiceType_Normal), 8);
        models->enableVoiceTypeChange(false);
        // The type does change to drum, but with the updater off the count stays at the 8 of the
        // normal voice.
        EXPECT_EQ(elementsOf(CMA::VoiceType_Drum), 8);
    }
}

// A client may keep a model longer than the device lives.
TEST(CoreModelServer, TakesItsUpdatersWithIt)
{
    EvtSrv::EventPortManager manager;
    CMA::GroupIdManagementTool groupId;
    // Held by pointer so that the test can destroy it before the manager.
    auto core = std::make_unique<CMA::CoreModelServer>(&manager);
    core->createCorrectUpdaters(groupId);
    auto* voice = &core->getVoiceModel(0);
    // Asking by name takes a hold on the model for the client, which releaseModel gives back at
    // the end. The equal address shows that it is the server's own model, not a copy.
    ASSERT_EQ(ModelSrv::ModelRoot::getModelClientProxy(&manager, "Model_VoiceParameterPart1"), voice);
    core.reset();
    // A notified change after the server's end would call a destroyed updater if one were still
    // attached.
    voice->common.type.setValue(CMA::VoiceType_Drum, true);
    EXPECT_EQ(voice->common.type.getUpdaterSum() + voice->elements[0].param8.getUpdaterSum(), 0u);
    voice->releaseModel();
}
