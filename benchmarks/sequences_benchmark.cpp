/*
 * Builds one large song in memory and times its conversion, into new output each time.
 */
#include <benchmark/benchmark.h>

#include "contsrv/conversion/content_converter.h"

namespace {

// A song whose tempo changes a million times, once every tick.
void convertAMillionTempos(benchmark::State& state)
{
    constexpr unsigned int changes = 1'000'000;
    // Four bytes per change fill 31,250 blocks of 128, and the one block more leaves room for the
    // end byte. The sum, 31,251, still fits the 16 bits it is written in below.
    constexpr unsigned int tempoTrackSize = changes * 4 / 128 + 1;
    ContSrv::Data song;
    song.setUsedSize(ContSrv::Data::HeaderSize + (tempoTrackSize + 1) * 128 + 52);
    const auto blocks = static_cast<unsigned short>(tempoTrackSize);
    song.seekPayload(86);
    song.write(&blocks, 1);
    song.seekPayload(128);
    for (unsigned int i = 0; i < changes; ++i) {
        const unsigned char change[] = {0x81, 0xF5, static_cast<unsigned char>(i % 128), 9};
        song.write(change, 4);
    }
    const unsigned char end = 0xF2;
    song.write(&end, 1);

    EvtSrv::EventPortManager manager;
    ContSrv::ContentConverter converter(&manager, {});
    for (auto _ : state) {
        ContSrv::Data converted;
        // Output of under seven bytes per change, here 7,000,000, also counts as a failure.
        if (converter.convertSong(&song, &converted) != ContSrv::ContSrvResult_Success
            || converted.getSize() < changes * 7)
            state.SkipWithError("the song was not converted");
    }
}

} // namespace

BENCHMARK(convertAMillionTempos)->Unit(benchmark::kMillisecond);
