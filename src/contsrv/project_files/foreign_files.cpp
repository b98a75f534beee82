#include <algorithm>
#include <string_view>

#include <sys/stat.h>

#include "contsrv/project_files/corda_project_file.h"
#include "contsrv/station_server.h"

namespace ContSrv {

namespace {

struct ForeignFile {
    std::string_view ending;
    unsigned int kind; // number of the file's kind in a file list
};

constexpr ForeignFile foreignFiles[] = {
    {ProjectExtension_CordaTrAll, 1},      {ProjectExtension_CordaLqAll, 1},
    {ProjectExtension_CordaLqVoice, 2},    {ProjectExtension_CordaLqWaveform, 3},
    {ProjectExtension_CordaLqArpeggio, 4}, {ProjectExtension_CordaLqPattern, 5},
    {ProjectExtension_CordaLqSong, 6},     {ProjectExtension_CordaLqVoiceEditor, 7},
};

// Null if the name is not one of the previous series.
const ForeignFile* findForeignFile(std::string_view name)
{
    std::string ending(name.substr(name.size() - std::min<std::size_t>(name.size(), 4)));
    std::ranges::transform(ending, ending.begin(), [](char letter) {
        return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 'a' + 'A') : letter;
    });
    const auto* file = std::ranges::find(foreignFiles, ending, &ForeignFile::ending);
    return file == std::end(foreignFiles) ? nullptr : file;
}

} // namespace

_ContSrvResult StationServer::encodeFileListElement(EvtSrv::MemoryHolder& records, const std::string& directory,
                                                    const char* name)
{
    if (Server::encodeFileListElement(records, directory, name) == ContSrvResult_Success)
        return ContSrvResult_Success;
    std::string path = directory + name;
    if (path.ends_with('/'))
        path.pop_back();
    struct stat status;
    if (stat(path.c_str(), &status) != 0)
        return ContSrvResult_StatusError;
    const ForeignFile* file = findForeignFile(name);
    if (!S_ISREG(status.st_mode) || !file)
        return ContSrvResult_Success;

    const std::string_view text(name);
    records.write32(file->kind);
    records.write32(static_cast<unsigned int>(text.size()));
    records.writeBytes(text.data(), static_cast<unsigned int>(text.size()));
    records.write32(status.st_mode & S_IRWXU);
    records.write32(status.st_uid);
    records.write32(status.st_gid);
    for (const auto value : {status.st_size, status.st_atime, status.st_mtime, status.st_ctime})
        records.write32(static_cast<unsigned int>(value));
    return ContSrvResult_Success;
}

ProjectFile* StationServer::createProjectFile(const char* path, unsigned int openMode, unsigned int number,
                                              _ContSrvResult& result)
{
    if (ProjectFile* file = Server::createProjectFile(path, openMode, number, result))
        return file;
    if (openMode != OpenMode_Read || !findForeignFile(path))
        return nullptr;
    auto file = std::make_unique<CordaProjectFile>(path, openMode, this, number, result);
    return result == ContSrvResult_Success ? file.release() : nullptr;
}

} // namespace ContSrv
