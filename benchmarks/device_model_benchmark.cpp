#include <malloc.h>
#include <memory>

#include <benchmark/benchmark.h>

#include "cma/models/core_model_server.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/small_device_model.h"

namespace {

constexpr unsigned All = ModelSrv::ModelPartIndex_All;

// Builds each message and drops it.
struct QuietBridge : CMA::SendMessageBridge {
    void sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override { benchmark::DoNotOptimize(record.getData()); }
};

// All models, with an updater on every set of the voices' elements.
struct WiredModels {
    WiredModels()
    {
        output.generalState.setCurrentState(StmcSrv::StateTyp_GeneralMulti);
        for (unsigned part = 0; part < 16; ++part) {
            for (auto& element : core.getVoiceModel(part).elements) {
                element.param8.addUpdater(&updater8);
                element.param16.addUpdater(&updater16);
            }
        }
    }

    EvtSrv::EventPortManager manager;
    CMA::CoreModelServer core{&manager};
    QuietBridge bridge;
    CMA::OutputControl output{bridge, nullptr, core.getSystemModel().system.param8};
    small::PartAddresses<unsigned char> addresses8{136, 1};
    small::PartAddresses<unsigned short> addresses16{1, 2};
    CMA::UpdaterToSendBulkMeassage<unsigned char> updater8{addresses8, output, CMA::Action::BulkTransmission};
    CMA::UpdaterToSendBulkMeassage<unsigned short> updater16{addresses16, output, CMA::Action::BulkTransmission};
};

// From a value to the finished message.
void editAValue(benchmark::State& state)
{
    WiredModels models;
    auto& key = models.core.getVoiceModel(3).elements[40].param8;
    unsigned char value = 0;
    for (auto _ : state)
        key.setValue(value = (value + 1) % 128, CMA::VoiceElementParam8::kElementLevel, true);
}

// A drum voice with its 73 keys, about 10,000 values; with 1 each of them is sent, too.
void loadADrumVoice(benchmark::State& state)
{
    WiredModels models;
    const CMA::OutputGroupScope group(models.output.groupId,
                                      state.range(0) ? CMA::OutputGroup::Edit : CMA::OutputGroup::Silent);
    auto& voice = models.core.getVoiceModel(3);
    voice.initialize(CMA::VoiceType_Drum);
    std::vector<unsigned char> image(voice.getMemorySize(All));
    unsigned size = image.size();
    voice.createMemoryImage(size, image.data(), All);
    for (auto _ : state)
        voice.setMemoryImage(image.data(), size, true, All);
}

void buildAllModels(benchmark::State& state)
{
    std::size_t memory = 0;
    for (auto _ : state) {
        const std::size_t before = mallinfo2().uordblks;
        const auto models = std::make_unique<WiredModels>();
        memory = mallinfo2().uordblks - before;
    }
    state.counters["megabytes"] = memory / 1e6;
}

} // namespace

BENCHMARK(editAValue)->Unit(benchmark::kMicrosecond);
BENCHMARK(loadADrumVoice)->Unit(benchmark::kMillisecond)->Arg(0)->Arg(1);
BENCHMARK(buildAllModels)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
