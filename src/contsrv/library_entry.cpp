#include "contsrv/library_entry.h"

#include <algorithm>
#include <cstdlib>
#include <new>
#include <string>
#include <string_view>

namespace {

constexpr std::size_t longestFolder = 259;

std::string folderOf(const char* variable)
{
    const char* value = std::getenv(variable);
    const std::string folder = value ? value : "";
    return folder.size() <= longestFolder ? folder : std::string();
}

} // namespace

ContSrv::StationServer* libdvnappcs_init(int argc, const char** argv, ContentServerContext* context)
{
    const auto isGiven = [=](std::string_view argument) {
        return std::find(argv, argv + argc, argument) != argv + argc;
    };
    return new (std::nothrow) ContSrv::StationServer(
        context->eventPortManager, 128, 0, 0, 1, 0, 0, 0, folderOf("CORDA_KV_EDITOR_PRESET").c_str(),
        folderOf("CORDA_KV_EDITOR_USER").c_str(), isGiven("--start-local"), isGiven("--load-waveimage"));
}

void libdvnappcs_fin(ContSrv::StationServer* server)
{
    delete server;
}
