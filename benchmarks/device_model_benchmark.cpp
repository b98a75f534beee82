#include <malloc.h>
#include <memory>

#include <benchmark/benchmark.h>

#include "cma/assistant/assistant.h"
#include "cma/client/client_interface.h"
#include "cma/tables/parameter_indexes.h"
#include "content_service/server.h"
#include "support/memory_folder.h"

namespace {

// Builds each message and drops it.
struct QuietBridge : CMA::SendMessageBridge {
    bool sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override
    {
        benchmark::DoNotOptimize(record.getData());
        return true;
    }
};

struct Device {
    Device() { assistant.changeState(StmcSrv::StateTyp_GeneralMulti, StmcSrv::StateTyp_GeneralMain); }

    const MemoryFolder folder{"/BENCHMARK"};
    EvtSrv::EventPortManager manager;
    ContSrv::Server contents{&manager, 128, 0, 0, 1, 0, 0, 0, "/BENCHMARK/Preset/", "/BENCHMARK/User/", true};
    QuietBridge bridge;
    CMA::Assistant assistant{&manager, {}, &bridge, nullptr, false};
    CMA::ClientInterface client{&manager};
};

// Measures from a new value to the finished message.
void editAValue(benchmark::State& state)
{
    Device device;
    auto& part = device.assistant.getMultiModel().parts[3].param8;
    unsigned char value = 0;
    for (auto _ : state)
        part.setValue(value = (value + 1) % 128, CMA::PartParam8::kVolume, true);
}

// Measures from the device's message to the stored value. The values are a plain one, one in two bytes, and a byte of
// switches.
void receiveParameterChanges(benchmark::State& state)
{
    Device device;
    unsigned char messages[][12] = {
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x0F, 0x0E, 0, 0xF7},
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x42, 0x07, 0x01, 0, 0, 0xF7},
        {0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, 0x05, 0x20, 0, 0xF7},
    };
    constexpr unsigned sizes[] = {10, 11, 10};
    constexpr unsigned lastData[] = {8, 9, 8};
    unsigned next = 0;
    for (auto _ : state) {
        const unsigned i = next++ % 3;
        messages[i][lastData[i]] = next % 128;
        device.assistant.receiveSystemExclusive(sizes[i], messages[i], 7);
    }
    state.SetItemsProcessed(state.iterations());
}

// Loads sixteen drum voices of 73 keys each. One voice has about 10,000 values.
void loadADrumMulti(benchmark::State& state)
{
    constexpr unsigned userDrumBank = 14;
    Device device;
    device.client.jobMixInit(true, false, true, 0, 0);
    for (auto& part : device.assistant.getMultiModel().parts) {
        const CMA::BankSelect& bank = CMA::voiceBankSelTable[userDrumBank];
        part.voice.setValue(bank.msb, CMA::PartVoice::kBankSelectMsb, true);
        part.voice.setValue(bank.lsb, CMA::PartVoice::kBankSelectLsb, true);
        part.voice.setValue(part.getId(), CMA::PartVoice::kProgramNumber, true);
        device.client.storeMixVoice(part.getId(), userDrumBank, part.getId());
    }
    if (device.client.storeMix(0, false, true) != CMA::JOB::Success)
        state.SkipWithError("nothing was stored");
    for (auto _ : state)
        device.client.reflectMulti(0, true);
}

void buildAllModels(benchmark::State& state)
{
    std::size_t memory = 0;
    for (auto _ : state) {
        const std::size_t before = mallinfo2().uordblks;
        const auto device = std::make_unique<Device>();
        memory = mallinfo2().uordblks - before;
    }
    state.counters["megabytes"] = memory / 1e6;
}

} // namespace

BENCHMARK(editAValue)->Unit(benchmark::kMicrosecond);
BENCHMARK(receiveParameterChanges);
BENCHMARK(loadADrumMulti)->Unit(benchmark::kMillisecond);
BENCHMARK(buildAllModels)->Unit(benchmark::kMillisecond);
