#include "content_service/server.h"

#include "content_service/catalogs/content_library.h"

namespace ContSrv {

Server::Server(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit, unsigned int,
               unsigned int, unsigned int, unsigned int, unsigned int, const char* presetDirectory,
               const char* userDirectory, bool)
    : Interface(manager),
      m_library(std::make_unique<ContentLibrary>(presetDirectory, userDirectory, multiSum, mixingVoiceLimit))
{
    makePublic(cmsName);
}

Server::~Server()
{
    makeLocal();
}

_ContSrvResult Server::getPresetDirectory(std::string& directory)
{
    directory = m_library->getPresetDirectory();
    return directory.empty() ? ContSrvResult_NothingThere : ContSrvResult_Success;
}

std::string Server::getWorkDirectory(_ContType type)
{
    const ContentKind* kind = findContentKind(type);
    return kind ? m_library->getUserFolder(*kind) : std::string();
}

_ContSrvResult Server::setEntryInformation(_ContType type, ProjectFile::EntryElement& entry)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return ContSrvResult_Success;
    if (entry.contentNumber >= ContentNumber_Unused)
        entry.contentNumber = m_library->findFreeNumber(type, 1, 0xFFFF); // Waveform 0 means "none".
    if (m_library->setName(type, entry.contentNumber, entry.name) != ContSrvResult_Success)
        return ContSrvResult_NotRegistered;
    entry.dataFilename = makeContentFileName(*kind, entry.contentNumber);
    return ContSrvResult_Success;
}

_ContSrvResult Server::overwriteConfiguration(_ContType, bool)
{
    return ContSrvResult_Success; // Does nothing: catalogs are written with every change.
}

_ContSrvResult Server::reloadAllConfiguration()
{
    m_library->reload();
    return ContSrvResult_Success;
}

std::string Server::getSampleVoiceName(unsigned int waveformNumber)
{
    std::string name;
    getContentName(ContType_Waveform, waveformNumber, name);
    return name;
}

_ContSrvResult Server::getUnusedSampleVoiceNumber(unsigned int& number)
{
    // Each group of 256 voice numbers begins with 128 sample voices.
    for (unsigned int first = 0x3F8000; first <= 0x3FFFFF; first += 0x100) {
        number = m_library->findFreeNumber(ContType_Voice, first, first + 127);
        if (number != ContentNumber_Void)
            return ContSrvResult_Success;
    }
    return ContSrvResult_NotRegistered;
}

_ContSrvResult Server::getWaveformFileName(unsigned int number, std::string& path)
{
    _ContentInfo information;
    const _ContSrvResult result = getContentInformation(ContType_Waveform, number, information);
    return result == ContSrvResult_Success ? getFilename(ContType_Waveform, number, path) : result;
}

bool Server::getCancelFlag(unsigned int progressId)
{
    const std::lock_guard lock(m_cancelMutex);
    return m_cancelled.contains(progressId);
}

void Server::setCancelFlag(unsigned int progressId, bool cancelled)
{
    const std::lock_guard lock(m_cancelMutex);
    if (cancelled)
        m_cancelled.insert(progressId);
    else
        m_cancelled.erase(progressId);
}

_ContSrvResult Server::sendLoadProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                        _ContSrvResult result, unsigned int contentNumber, bool)
{
    EvtSrv::MemoryHolder message(64);
    for (const unsigned int number : {progressId, value, static_cast<unsigned int>(result), contentNumber})
        message.write32(number);
    const auto sent = sendClientPort(request, EvtTyp_LoadProgress, &message, nullptr, EvtSrv::EvtBehave_Void);
    return static_cast<_ContSrvResult>(sent);
}

_ContSrvResult Server::sendSaveProgress(unsigned int request, unsigned int progressId, unsigned int value,
                                        _ContSrvResult result, bool)
{
    EvtSrv::MemoryHolder message(64);
    for (const unsigned int number : {progressId, value, static_cast<unsigned int>(result)})
        message.write32(number);
    const auto sent = sendClientPort(request, EvtTyp_SaveProgress, &message, nullptr, EvtSrv::EvtBehave_Void);
    return static_cast<_ContSrvResult>(sent);
}

ProjectFile* Server::createProjectFile(const char* path, unsigned int openMode, unsigned int number,
                                       _ContSrvResult& result)
{
    auto file = std::make_unique<ProjectFile>(path, openMode, this, number, result);
    return result == ContSrvResult_Success ? file.release() : nullptr;
}

} // namespace ContSrv
