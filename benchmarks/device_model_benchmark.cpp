#include <memory>

#include <benchmark/benchmark.h>

#include "cma/tests/small_device_model.h"

namespace {

// Builds each message and drops it.
struct QuietBridge : CMA::SendMessageBridge {
    void sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override { benchmark::DoNotOptimize(record.getData()); }
};

// A drum voice has 73 keys of 136 values and a few more.
constexpr unsigned Keys = 73;
constexpr unsigned KeyParameters = 136;

constexpr auto keyParameters = [] {
    std::array<CMA::ParamSpec<unsigned char>, KeyParameters> parameters;
    parameters.fill({"Value", 128, 127, 0, 0, 0});
    return parameters;
}();

struct Key : ModelSrv::ModelNode {
    Key(ModelSrv::ModelPart* parent, const char* name, CMA::ParamSpecInterface<unsigned char>& specification)
        : ModelNode(parent, name), param8(specification, this, "param8")
    {
    }

    CMA::ModelParams<unsigned char> param8;
};

struct DrumVoice : CMA::CustomModelRoot {
    using CustomModelRoot::CustomModelRoot;

    CMA::ParamSpecInterface<unsigned char> specification{keyParameters};
    CMA::ParamSpecInterface<unsigned char> systemSpecification{small::system8};
    CMA::ModelParams<unsigned char> system{systemSpecification, this, "system"};
    ModelSrv::ModelNodeArray<Key> keys{this, "keys", Keys, specification};
};

struct WiredVoice {
    WiredVoice()
    {
        output.generalState.setCurrentState(StmcSrv::StateTyp_GeneralMulti);
        for (Key& key : voice.keys)
            key.param8.addUpdater(&updater);
    }

    EvtSrv::EventPortManager manager;
    DrumVoice voice{&manager};
    QuietBridge bridge;
    CMA::OutputControl output{bridge, nullptr, voice.system};
    small::PartAddresses<unsigned char> addresses{KeyParameters, 1};
    CMA::UpdaterToSendBulkMeassage<unsigned char> updater{addresses, output, CMA::Action::BulkTransmission};
};

// From a value to the finished message.
void editAValue(benchmark::State& state)
{
    WiredVoice wired;
    unsigned char value = 0;
    for (auto _ : state)
        wired.voice.keys[40].param8.setValue(value = (value + 1) % 128, 7, true);
}

// All values of a drum voice; with 1 each of them is sent, too.
void loadADrumVoice(benchmark::State& state)
{
    WiredVoice wired;
    const CMA::OutputGroupScope group(wired.output.groupId,
                                      state.range(0) ? CMA::OutputGroup::Edit : CMA::OutputGroup::Silent);
    const std::vector<unsigned char> image(wired.voice.keys.getMemorySize(ModelSrv::ModelPartIndex_All), 100);
    for (auto _ : state)
        wired.voice.keys.setMemoryImage(image.data(), static_cast<unsigned>(image.size()), true,
                                        ModelSrv::ModelPartIndex_All);
}

// The nodes of all voices of a multi, with an updater each.
void buildSixteenDrumVoices(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(std::make_unique<WiredVoice[]>(16));
}

} // namespace

BENCHMARK(editAValue)->Unit(benchmark::kMicrosecond);
BENCHMARK(loadADrumVoice)->Unit(benchmark::kMillisecond)->Arg(0)->Arg(1);
BENCHMARK(buildSixteenDrumVoices)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
