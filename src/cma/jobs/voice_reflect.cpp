#include "cma/jobs/voice_reflect.h"

namespace CMA {

JOB::Result VoiceRecallBase::storeVoiceFile(unsigned, unsigned)
{
    return JOB::NotExecuted;
}

void VoiceRecallBase::initializePartSettings(unsigned) {}

void VoiceRecallBase::resendPartVoice(unsigned) {}

void VoiceRecallBase::writeLiveMixingVoiceImage(ContSrv::Data&, unsigned) {}

JOB::Result VoiceRecallBase::readLiveMixingVoiceImage(ContSrv::Data&, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result VoiceRecallBase::readVoiceContent(unsigned, ContSrv::Data&, bool)
{
    return JOB::NotExecuted;
}

void VoiceRecallBase::enableModelUpdates(bool, unsigned) {}

JOB::Result VoiceReflect::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    return JOB::NotExecuted;
}

JOB::Result VoiceReflect::reflectVoiceContents(unsigned, unsigned, bool)
{
    return JOB::NotExecuted;
}

} // namespace CMA
