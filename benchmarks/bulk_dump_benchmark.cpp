#include <benchmark/benchmark.h>

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/assistant/assistant.h"
#include "cma/client/client_interface.h"
#include "content_service/file.h"
#include "content_service/server.h"

namespace {

struct QuietBridge : CMA::SendMessageBridge {
    void sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override { benchmark::DoNotOptimize(record.getData()); }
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
    ~Device() { ContSrv::File::remove("/BENCHMARK/*"); }

    std::vector<BDA::Frame> request(const BDA::Address& address)
    {
        bridge.frames.clear();
        receive({0xF0, 0x43, 0x20, 0x7F, 0x03, address.high, address.mid, address.low, 0xF7});
        return bridge.frames;
    }
    void receive(const BDA::Frame& frame) { bulk.receiveBulkDump(frame.data(), frame.size(), BDA::DevicePort_Editor); }

    EvtSrv::EventPortManager manager;
    ContSrv::Server contents{&manager, 128, 0, 0, 1, 0, 0, 0, "/BENCHMARK/Preset/", "/BENCHMARK/User/", true};
    QuietBridge quiet;
    CMA::Assistant assistant{&manager, {}, &quiet, nullptr, false};
    std::vector<CMA::JobReceiver*> jobs;
    BDA::BulkDumpAssistant bulk{&manager, jobs, assistant.getJobTools(), assistant.getWork()};
    RecordingBridge bridge{bulk};
};

// From the header to the footer, which puts the sound in the place of the edited one.
void receiveASound(benchmark::State& state, StmcSrv::StateType played, unsigned char mid)
{
    Device device(played);
    const auto frames = device.request({0x0E, mid, 0});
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
        benchmark::DoNotOptimize(device.request({0x0E, 0x0F, 0}));
}

void buildTheAssistant(benchmark::State& state)
{
    Device device(StmcSrv::StateTyp_GeneralVoice);
    std::vector<CMA::JobReceiver*> jobs;
    for (auto _ : state)
        BDA::BulkDumpAssistant(&device.manager, jobs, device.assistant.getJobTools(), device.assistant.getWork());
}

// All that the device can hold, each voice a whole one. The end stores them, over the old ones or into a new memory.
void storeAWholeMemory(benchmark::State& state)
{
    Device device(StmcSrv::StateTyp_GeneralVoice);
    auto voice = device.request({0x0E, 0x0F, 0});
    for (BDA::Frame* frame : {&voice.front(), &voice.back()}) {
        (*frame)[8] = 0x0A;
        (*frame)[frame->size() - 2] = BDA::CheckSumCalculator::calculateCheckSum(*frame);
    }
    for (const BDA::Frame& frame : voice)
        device.receive(frame);
    const BDA::Frame dump = device.request({0x0C, 0x0A, 0}).at(0);

    constexpr struct {
        unsigned char firstMid, midSum, lowSum;
    } places[] = {{0x0A, 3, 128}, {0x28, 1, 32}, {0x10, 16, 128}, {0x50, 1, 128}, {0x7F, 1, 1}};
    std::vector<BDA::Frame> dumps;
    for (const auto& place : places) {
        for (int i = 0; i < place.midSum * place.lowSum; ++i) {
            BDA::Frame& frame = dumps.emplace_back(dump);
            frame[8] = place.firstMid + i / place.lowSum;
            frame[9] = i % place.lowSum;
            frame[frame.size() - 2] = BDA::CheckSumCalculator::calculateCheckSum(frame);
        }
    }
    const BDA::Frame end = device.request({0x11, 0x01, 0}).at(0);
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
BENCHMARK_CAPTURE(receiveASound, aVoice, StmcSrv::StateTyp_GeneralVoice, 0x0F)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(receiveASound, aMulti, StmcSrv::StateTyp_GeneralMulti, 0x5F)->Unit(benchmark::kMillisecond);
BENCHMARK(sendAVoice)->Unit(benchmark::kMillisecond);
BENCHMARK(storeAWholeMemory)->ArgName("new")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
