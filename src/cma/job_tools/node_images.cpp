#include "cma/job_tools/job_tools.h"

namespace CMA {

void JobTools::writeNodeImage(ContSrv::Data&, ModelSrv::ModelPart&) {}

bool JobTools::readNodeImage(ContSrv::Data&, ModelSrv::ModelPart&, bool)
{
    return false;
}

bool JobTools::skipSection(ContSrv::Data&)
{
    return false;
}

void JobTools::reserveNodeSection(ContSrv::Data&, ModelSrv::ModelPart&) {}

bool JobTools::seekContentSection(ContSrv::Data&, Section, unsigned)
{
    return false;
}

bool JobTools::readReverbImage(ContSrv::Data&, unsigned)
{
    return false;
}

bool JobTools::readChorusImage(ContSrv::Data&, unsigned)
{
    return false;
}

bool JobTools::readMultiInsertionImage(ContSrv::Data&)
{
    return false;
}

bool JobTools::readMasterEqImage(ContSrv::Data&)
{
    return false;
}

bool JobTools::readMasterEffectImage(ContSrv::Data&)
{
    return false;
}

bool JobTools::readVoiceCommonImage(ContSrv::Data&, unsigned)
{
    return false;
}

bool JobTools::readVoiceElementImage(ContSrv::Data&, unsigned, unsigned)
{
    return false;
}

bool JobTools::readVoiceInsertionImage(ContSrv::Data&, unsigned)
{
    return false;
}

bool JobTools::readAuditionImage(ContSrv::Data&, unsigned)
{
    return false;
}

} // namespace CMA
