#include "cma/job_tools/job_tools.h"

namespace CMA {

TemporaryCoreModel* JobTools::createTemporaryModel()
{
    return nullptr;
}

void JobTools::destroyTemporaryModel(TemporaryCoreModel*) {}

MultiParameterModel* JobTools::getTemporaryMultiModel(TemporaryCoreModel*)
{
    return nullptr;
}

VoiceParameterModel* JobTools::getTemporaryVoiceModel(TemporaryCoreModel*, unsigned)
{
    return nullptr;
}

ArpeggioParameterModel* JobTools::getTemporaryArpeggioModel(TemporaryCoreModel*)
{
    return nullptr;
}

SystemParameterModel* JobTools::getTemporarySystemModel(TemporaryCoreModel*)
{
    return nullptr;
}

MultiParameterModel* JobTools::initTemporaryMultiModel(TemporaryCoreModel*)
{
    return nullptr;
}

VoiceParameterModel* JobTools::initTemporaryVoiceModel(TemporaryCoreModel*, unsigned, bool)
{
    return nullptr;
}

SystemParameterModel* JobTools::initTemporarySystemModel(TemporaryCoreModel*)
{
    return nullptr;
}

ArpeggioParameterModel* JobTools::initTemporaryArpeggioModel(TemporaryCoreModel*)
{
    return nullptr;
}

ArpeggioParameterModel* JobTools::initTemporaryArpeggioModel(TemporaryCoreModel*, bool, unsigned, bool)
{
    return nullptr;
}

JOB::Result JobTools::checkBulkCtrlTarget(unsigned char, unsigned char)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::checkModeForReceivedSysExBulk(TemporaryCoreModel*, unsigned char, unsigned char, unsigned char)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::loadForReceivedSysExBulk(TemporaryCoreModel*, unsigned char, unsigned char)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::storeForReceivedSysExBulk(TemporaryCoreModel*, unsigned char, unsigned char)
{
    return JOB::NotExecuted;
}

} // namespace CMA
