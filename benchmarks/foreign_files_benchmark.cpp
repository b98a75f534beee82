#include <benchmark/benchmark.h>

#include "contsrv/project_files/corda_project_file.h"
#include "contsrv/station_server.h"
#include "support/corda_files.h"
#include "support/memory_folder.h"

using namespace ContSrv;

namespace {

constexpr char root[] = "/FOREIGN FILES BENCHMARK";

struct Station {
    const MemoryFolder folder{root};
    EvtSrv::EventPortManager events;
    StationServer server{
        &events, 128,  0, 0, 1, 0, 0, 0, (root + std::string("/Preset")).c_str(), (root + std::string("/User")).c_str(),
        true,    false};
};

void listVoices(benchmark::State& state, const std::string& bytes, std::size_t voiceSum)
{
    Station station;
    Data data(static_cast<unsigned int>(bytes.size()), 0);
    data.write(reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<unsigned int>(bytes.size()));
    for (auto _ : state) {
        _ContSrvResult result;
        CordaProjectFile file(&data, OpenMode_Read, &station.server, 1, result);
        std::vector<ProjectFile::EntryElement> voices;
        file.getEntryList(voices, ContType_Voice, ContentNumber_All);
        if (voices.size() != voiceSum)
            state.SkipWithError("not all voices were listed");
    }
}

void listAVoiceEditorFile(benchmark::State& state)
{
    constexpr std::size_t fileSize = 522624;
    std::vector<CordaFiles::Item> voices(256, {"Some Voice", 0, std::string(948, '\1')});
    std::vector<CordaFiles::Item> drums(32, {"Some Kit", 0, std::string(3915, '\1')});
    std::string bytes = CordaFiles::makeProject({{"NVC", voices}, {"DVC", drums}});
    bytes.resize(fileSize);
    listVoices(state, bytes, 288);
}

// Every voice names four songs only by their keys. These take longest to find.
void listVoicesThatUseManyItems(benchmark::State& state)
{
    constexpr unsigned int itemSum = 4000;
    std::vector<CordaFiles::Item> voices, songs;
    for (unsigned int i = 0; i < itemSum; ++i) {
        std::string references;
        for (unsigned int k = 0; k < 4; ++k)
            references += CordaFiles::makeReference("SNG", (i * 7 + k) % itemSum, itemSum);
        voices.push_back({"Some Voice", i, std::string(32, '\1'), i, references});
        songs.push_back({"Some Song", i, "song", i});
    }
    listVoices(state, CordaFiles::makeProject({{"NVC", voices}, {"SNG", songs}}), itemSum);
}

} // namespace

BENCHMARK(listAVoiceEditorFile)->Unit(benchmark::kMillisecond);
BENCHMARK(listVoicesThatUseManyItems)->Unit(benchmark::kMillisecond);
