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

    std::vector<BDA::Frame> request(unsigned char mid)
    {
        bridge.frames.clear();
        receive({0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, mid, 0, 0xF7});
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
    const auto frames = device.request(mid);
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
        benchmark::DoNotOptimize(device.request(0x0F));
}

} // namespace

BENCHMARK_CAPTURE(receiveASound, aVoice, StmcSrv::StateTyp_GeneralVoice, 0x0F)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(receiveASound, aMulti, StmcSrv::StateTyp_GeneralMulti, 0x5F)->Unit(benchmark::kMillisecond);
BENCHMARK(sendAVoice)->Unit(benchmark::kMillisecond);

BENCHMARK_MAIN();
