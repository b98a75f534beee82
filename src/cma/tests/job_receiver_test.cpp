/*
 * A bulk job whose request succeeds must answer event 104 with Success and leave
 * EvtTyp_JobMixBulk, which belongs to another job, as NotHandled.
 */
#include <gtest/gtest.h>

#include "cma/foundation/job_receiver.h"

TEST(JobReceiver, TakesItsOwnEventOnly)
{
    struct AllBulk : CMA::JobAllBulkBase {
        using BulkJobBase::BulkJobBase;
        CMA::JOB::Result requestBulk() override { return CMA::JOB::Success; }
    } job(nullptr);
    EXPECT_EQ(job.receiveEvent(CMA::EvtTyp_JobMixBulk, nullptr, nullptr), CMA::JOB::NotHandled);
    EXPECT_EQ(job.receiveEvent(104, nullptr, nullptr), CMA::JOB::Success);
}
