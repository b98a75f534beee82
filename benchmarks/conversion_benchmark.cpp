#include <benchmark/benchmark.h>

#include "contsrv/conversion/content_converter.h"

namespace {

ContSrv::Data recordOf(unsigned size)
{
    ContSrv::Data record;
    record.setUsedSize(ContSrv::Data::HeaderSize + size);
    for (unsigned i = 0; i < size; ++i)
        record.getPayload()[i] = i % 128;
    return record;
}

// All voices of a file of the previous series: 256 normal ones and 32 drum voices.
void convertAFileOfVoices(benchmark::State& state)
{
    EvtSrv::EventPortManager manager;
    ContSrv::ContentConverter converter(&manager, {1, 1, 3});
    const ContSrv::Data normal = recordOf(948);
    const ContSrv::Data drum = recordOf(3915);
    for (auto _ : state) {
        for (unsigned voice = 0; voice < 288; ++voice) {
            const bool isDrum = voice >= 256;
            ContSrv::Data record = isDrum ? drum : normal;
            ContSrv::Data target;
            const auto result =
                isDrum ? converter.convertDrumVoice(&record, &target) : converter.convertNormalVoice(&record, &target);
            if (result != ContSrv::ContSrvResult_Success)
                state.SkipWithError("a voice was not converted");
        }
    }
}

void makeAConverter(benchmark::State& state)
{
    EvtSrv::EventPortManager manager;
    for (auto _ : state)
        ContSrv::ContentConverter converter(&manager, {1, 1, 3});
}

} // namespace

BENCHMARK(convertAFileOfVoices)->Unit(benchmark::kMillisecond);
BENCHMARK(makeAConverter)->Unit(benchmark::kMillisecond);
