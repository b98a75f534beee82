/*
 * Answers each of these three requests for an image with JOB::NotExecuted and leaves the model and
 * the data as they were.
 */
#include "cma/job_tools/job_tools.h"

namespace CMA {

JOB::Result JobTools::writeMultiContentImage(TemporaryCoreModel*, ContSrv::Data&, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::writeMixingVoiceImage(TemporaryCoreModel*, ContSrv::Data&, unsigned)
{
    return JOB::NotExecuted;
}

JOB::Result JobTools::readTemporaryMixingVoiceImage(TemporaryCoreModel*, ContSrv::Data&, unsigned)
{
    return JOB::NotExecuted;
}

} // namespace CMA
