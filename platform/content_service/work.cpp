/*
 * Forwards requests about stored contents to the library of a content server, which is looked up
 * anew for each request. Requests that the library must answer return NothingThere without it.
 * Files opened here belong to the caller until closeDataFile() takes them back, deletes them and
 * reports stored ones to the library. Catalog writing can be held back with postponeConfig() until
 * sync() ends the delay.
 */
#include "content_service/work.h"

#include <memory>

#include "content_service/catalogs/content_library.h"
#include "content_service/server.h"

namespace ContSrv {

Work::Work(EvtSrv::EventPortManager* manager, const char* serverName)
    : Interface(manager), m_serverName(serverName ? serverName : "")
{
}

ContentLibrary* Work::getLibrary()
{
    EvtSrv::EventPortManager* manager = getEventPortManager();
    // dynamic_cast gives null both for a missing port and for a port of another kind, so the one
    // test below covers both cases.
    auto* server = manager ? dynamic_cast<Server*>(manager->findPort(m_serverName.c_str())) : nullptr;
    return server ? server->getLibrary() : nullptr;
}

_ContSrvResult Work::getVersionValue(unsigned char& version)
{
    version = 1;
    return ContSrvResult_Success;
}

int Work::getLoadSaveFlag()
{
    const ContentLibrary* library = getLibrary();
    // Any number of running transfers above 0 gives 1; without a library the answer is 0.
    return library && library->transfers > 0 ? 1 : 0;
}

_ContSrvResult Work::setContentName(_ContType type, unsigned int number, const std::string& name, bool)
{
    ContentLibrary* library = getLibrary();
    return library ? library->setName(type, number, name) : ContSrvResult_NothingThere;
}

void Work::addCategoryString(std::string& name, unsigned int main1, unsigned int sub1, unsigned int main2,
                             unsigned int sub2)
{
    // The codes are collected first so that the first category stays in front of the second. Main
    // 2 and sub 3 give 2 x 16 + 3 = 35; with no second category "Piano" becomes "35:Piano".
    std::string codes;
    if (main1 != 0xFFFFFFFF)
        codes += std::to_string(main1 * 16 + sub1) + ':';
    if (main2 != 0xFFFFFFFF)
        codes += std::to_string(main2 * 16 + sub2) + ':';
    name.insert(0, codes);
}

_ContSrvResult Work::setContentFavoriteFlag(_ContType type, unsigned int number, _ContFavoriteFlag flag, bool)
{
    ContentLibrary* library = getLibrary();
    return library ? library->setFavorite(type, number, flag) : ContSrvResult_NothingThere;
}

_ContSrvResult Work::clearContentFavoriteFlag(_ContType type, unsigned int number, bool sync)
{
    return setContentFavoriteFlag(type, number, ContFavoriteFlag_None, sync);
}

_ContSrvResult Work::getDataFilePath(_ContType type, unsigned int number, std::string& path)
{
    return getFilename(type, number, path);
}

DataFile* Work::openDataFile(const std::string& path, unsigned int openMode)
{
    auto file = std::make_unique<DataFile>(path.c_str(), openMode);
    // A file that did not open is deleted here by the unique_ptr; release() hands over an open
    // one.
    return file->isOpen() ? file.release() : nullptr;
}

_ContSrvResult Work::closeDataFile(DataFile* file, int)
{
    // Deletes the file at return, even after a failed close(). The path and the stored state are
    // therefore read before that.
    const std::unique_ptr<DataFile> closing(file);
    if (!file)
        return ContSrvResult_NotOpen;
    const _ContSrvResult result = file->close();
    ContentLibrary* library = getLibrary();
    // The library hears of the file only when it was stored, whatever close() returned.
    if (library && file->isStored())
        library->noteStored(file->getPath());
    return result;
}

WaveformFile* Work::openWaveformFile(unsigned int number, unsigned int openMode)
{
    std::string path;
    if (getFilename(ContType_Waveform, number, path) != ContSrvResult_Success)
        return nullptr;
    auto file = std::make_unique<WaveformFile>(path.c_str(), openMode);
    return file->isOpen() ? file.release() : nullptr;
}

_ContSrvResult Work::closeWaveformFile(WaveformFile* file)
{
    return closeDataFile(file);
}

_ContSrvResult Work::setCurrentMultiNumber(_ContType type, unsigned int number)
{
    ContentLibrary* library = getLibrary();
    return library ? library->setCurrentMulti(type, number) : ContSrvResult_NothingThere;
}

unsigned int Work::getMixingVoiceNumber(_ContType type, unsigned int number, unsigned int part)
{
    // Works without the library, so getting a number is no sign that the voice exists.
    return type == ContType_Multi ? makeMixingVoiceNumber(number, part) : ContentNumber_Void;
}

_ContSrvResult Work::getMixingVoiceSum(_ContType type, unsigned int number, unsigned int& used, unsigned int& maximum)
{
    ContentLibrary* library = getLibrary();
    return library ? library->countMixingVoices(type, number, used, maximum) : ContSrvResult_NothingThere;
}

_ContSrvResult Work::getMixingVoiceSumSync(unsigned int& used, unsigned int& maximum)
{
    return getMixingVoiceSum(ContType_Multi, ContentNumber_All, used, maximum);
}

_ContSrvResult Work::copyMixingVoice(_ContType type1, unsigned int number1, unsigned int voice1, _ContType type2,
                                     unsigned int number2, unsigned int voice2)
{
    ContentLibrary* library = getLibrary();
    // Both ends must be multis, since the library call below takes their numbers without a type.
    if (!library || type1 != ContType_Multi || type2 != ContType_Multi)
        return ContSrvResult_NothingThere;
    return library->copyMixingVoices(number1, voice1, number2, voice2);
}

_ContSrvResult Work::removeMixingVoice(_ContType type, unsigned int number, unsigned int voice)
{
    ContentLibrary* library = getLibrary();
    return library ? library->removeMixingVoices(type, number, voice) : ContSrvResult_NothingThere;
}

_ContSrvResult Work::getLastSampleVoice(unsigned int group, unsigned int& number)
{
    number = ContentNumber_Void;
    _ContentInfo information;
    // Runs through the whole group without stopping at a gap, so the highest existing voice stays
    // in number.
    for (unsigned int voice = 0; voice < 128; ++voice) {
        // Group 1 and voice 5 give 0x3F8000 + 0x100 + 5 = 0x3F8105.
        const unsigned int candidate = 0x3F8000 + 0x100 * group + voice;
        if (getContentInformation(ContType_Voice, candidate, information) == ContSrvResult_Success)
            number = candidate;
    }
    return number == ContentNumber_Void ? ContSrvResult_NothingThere : ContSrvResult_Success;
}

_ContSrvResult Work::setRelatedWaveformFiles(unsigned int number, const std::vector<unsigned int>&, bool)
{
    _ContentInfo information;
    return getContentInformation(ContType_Voice, number, information);
}

void Work::postponeConfig()
{
    // Without a library there is nothing to hold back, so the call does nothing and reports
    // nothing.
    if (ContentLibrary* library = getLibrary())
        library->postponeCatalogs();
}

_ContSrvResult Work::requestOverWriteConfig(_ContType type)
{
    ContentLibrary* library = getLibrary();
    return library ? library->writeChangedCatalog(type) : ContSrvResult_NothingThere;
}

_ContSrvResult Work::sync()
{
    ContentLibrary* library = getLibrary();
    return library ? library->endPostponing() : ContSrvResult_NothingThere;
}

} // namespace ContSrv
