#include <benchmark/benchmark.h>

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/assistant/assistant.h"
#include "cma/client/client_interface.h"
#include "content_service/file.h"
#include "content_service/server.h"
#include "include/device_address_names.h"
#include "support/memory_folder.h"

using namespace DeviceAddress;

namespace {

struct QuietBridge : CMA::SendMessageBridge {
    bool sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override
    {
        benchmark::DoNotOptimize(record.getData());
        return true;
    }
};

struct RecordingBridge : BDA::BulkDumpBridge {
    using BulkDumpBridge::BulkDumpBridge;
    void sendBulkMessage(const unsigned char* message, unsigned length, BDA::DevicePortNum) override
    {
        frames.emplace_back(message, message + length);
    }
    std::vector<BDA::Frame> frames;
};

struct Device {
    explicit Device(StmcSrv::StateType state)
    {
        CMA::ClientInterface(&manager).jobMixInit(true, false, true, 0, 0);
        assistant.changeState(state, StmcSrv::StateTyp_GeneralMain);
    }

    std::vector<BDA::Frame> request(const BDA::Address& address)
    {
        bridge.frames.clear();
        receive({0xF0, 0x43, 0x20, 0x7F, 0x03, address.high, address.mid, address.low, 0xF7});
        return bridge.frames;
    }
    void receive(const BDA::Frame& frame) { bulk.receiveBulkDump(frame.data(), frame.size(), BDA::DevicePort_Editor); }

    const MemoryFolder folder{"/BENCHMARK"};
    EvtSrv::EventPortManager manager;
    ContSrv::Server contents{&manager, 128, 0, 0, 1, 0, 0, 0, "/BENCHMARK/Preset/", "/BENCHMARK/User/", true};
    QuietBridge quiet;
    CMA::Assistant assistant{&manager, {}, &quiet, nullptr, false};
    std::vector<CMA::JobReceiver*> jobs;
    BDA::BulkDumpAssistant bulk{&manager, jobs, assistant.getJobTools(), assistant.getWork()};
    RecordingBridge bridge{bulk};
};

// Receives a whole sound, from its header to the footer. With the footer, the sound replaces the edited one.
void receiveASound(benchmark::State& state, StmcSrv::StateType played, const Address& header)
{
    Device device(played);
    const auto frames = device.request(header);
    if (frames.size() < 3)
        state.SkipWithError("nothing was sent");
    for (auto _ : state)
        for (const BDA::Frame& frame : frames)
            device.receive(frame);
    state.counters["frames"] = frames.size();
}

void sendAVoice(benchmark::State& state)
{
    Device device(StmcSrv::StateTyp_GeneralVoice);
    for (auto _ : state)
        benchmark::DoNotOptimize(device.request(kEditedVoiceHeader));
}

void buildTheAssistant(benchmark::State& state)
{
    Device device(StmcSrv::StateTyp_GeneralVoice);
    std::vector<CMA::JobReceiver*> jobs;
    for (auto _ : state)
        BDA::BulkDumpAssistant(&device.manager, jobs, device.assistant.getJobTools(), device.assistant.getWork());
}

// Receives everything that the device can store, each voice a whole one. The last message stores all of it, over the
// old contents or into a new memory.
void storeAWholeMemory(benchmark::State& state)
{
    Device device(StmcSrv::StateTyp_GeneralVoice);
    auto voice = device.request(kEditedVoiceHeader);
    for (BDA::Frame* frame : {&voice.front(), &voice.back()}) {
        (*frame)[8] = kUserVoiceHeaders[0].mid;
        (*frame)[frame->size() - 2] = BDA::CheckSumCalculator::calculateCheckSum(*frame);
    }
    for (const BDA::Frame& frame : voice)
        device.receive(frame);
    const BDA::Frame dump = device.request(kUserVoiceFiles[0]).at(0);

    constexpr struct {
        Address first;
        int midSum, lowSum;
    } places[] = {{kUserVoiceFiles[0], 3, 128},
                  {kUserDrumVoiceFile, 1, 32},
                  {kMultiVoiceFiles[0], 16, 128},
                  {kMultiFile, 1, 128},
                  {kSettingsFile, 1, 1}};
    std::vector<BDA::Frame> dumps;
    for (const auto& place : places) {
        for (int i = 0; i < place.midSum * place.lowSum; ++i) {
            BDA::Frame& frame = dumps.emplace_back(dump);
            frame[8] = place.first.mid + i / place.lowSum;
            frame[9] = i % place.lowSum;
            frame[frame.size() - 2] = BDA::CheckSumCalculator::calculateCheckSum(frame);
        }
    }
    const BDA::Frame end = device.request(kMemoryEnd).at(0);
    for (auto _ : state) {
        if (state.range(0)) {
            state.PauseTiming();
            ContSrv::File::remove("/BENCHMARK/User/*");
            device.contents.reloadAllConfiguration();
            state.ResumeTiming();
        }
        for (const BDA::Frame& frame : dumps)
            device.receive(frame);
        device.receive(end);
    }
    state.SetItemsProcessed(state.iterations() * dumps.size());
}

} // namespace

BENCHMARK(buildTheAssistant)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(receiveASound, aVoice, StmcSrv::StateTyp_GeneralVoice, kEditedVoiceHeader)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(receiveASound, aMulti, StmcSrv::StateTyp_GeneralMulti, kEditedMultiHeader)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(sendAVoice)->Unit(benchmark::kMillisecond);
BENCHMARK(storeAWholeMemory)->ArgName("new")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
