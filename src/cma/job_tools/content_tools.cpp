#include "cma/job_tools/job_tools.h"

namespace CMA {

unsigned JobTools::getVoiceContentNumber(unsigned, unsigned char)
{
    return 0;
}

unsigned JobTools::getPerfContentNumber(unsigned char, unsigned char, unsigned char)
{
    return 0;
}

unsigned JobTools::getPerfContentNumber(unsigned, unsigned char)
{
    return 0;
}

bool JobTools::isDrumVoiceContent(unsigned)
{
    return false;
}

JOB::Result JobTools::getVoiceContentName(unsigned, std::string&)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::getWaveformContentName(unsigned, unsigned, std::string&)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::getArpeggioContentName(unsigned, unsigned, std::string&)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::getArpeggioContentName(unsigned, std::string&)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::setVoiceContentName(unsigned, unsigned, const char*, unsigned, unsigned, unsigned, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::setPerformanceContentName(unsigned, const char*, unsigned, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::setTemplateName(unsigned, const char*)
{
    return JOB::NotExecuted;
}

ContSrv::DataFile* JobTools::openContentDataFile(const char*, unsigned)
{
    return nullptr;
}

ContSrv::DataFile* JobTools::openContentDataFile(ContSrv::_ContType, unsigned, unsigned)
{
    return nullptr;
}

ContSrv::Data* JobTools::catchContentData(ContSrv::DataFile*)
{
    return nullptr;
}

ContSrv::_ContSrvResult JobTools::releaseContentData(ContSrv::DataFile*, ContSrv::Data*)
{
    return ContSrv::ContSrvResult_NothingThere;
}

void JobTools::closeContentDataFile(ContSrv::DataFile*) {}

JOB::Result JobTools::checkWaveformContent(unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::copyMixingVoice(ContSrv::_ContType, unsigned, unsigned, ContSrv::_ContType, unsigned, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::copyMixingVoiceAll(ContSrv::_ContType, unsigned, ContSrv::_ContType, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::removeMixingVoice(ContSrv::_ContType, unsigned, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::checkMixingVoiceStoreSpace(bool)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::checkPresenceOfMixVoiceContent(unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::setCurrentMultiNumber(unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::checkCopyVoiceInMultiStore()
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::getLastSampleVoiceNumber(unsigned, unsigned&)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::setRelatedWaveformFile(unsigned, const std::vector<unsigned>&)
{
    return JOB::NotExecuted;
}

} // namespace CMA
