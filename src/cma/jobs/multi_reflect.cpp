#include "cma/jobs/multi_reflect.h"

namespace CMA {

void MultiRecallBase::enableModelUpdate(bool) {}

JOB::Result MultiRecallBase::readMultiData(ContSrv::Data&, unsigned&)
{
    return JOB::NotExecuted;
}

void MultiRecallBase::writeMultiData(ContSrv::Data&, unsigned, bool) {}

JOB::Result MultiReflect::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    return JOB::NotExecuted;
}

} // namespace CMA
