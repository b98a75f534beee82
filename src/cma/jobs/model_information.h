#pragma once

#include "cma/job_tools/job_tools.h"

namespace CMA {

// Answers with three numbers: how many parts, elements and the like a model has.
class KV_API ModelInformation : public JobReceiver {
public:
    using Count = std::array<unsigned, 3> (*)(JobTools& tools);
    ModelInformation(JobTools* tools, JobEvent event, Count count) : JobReceiver(tools, event), m_count(count) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder* out) override
    {
        if (!out)
            return JOB::Failure;
        for (const unsigned number : m_count(*tools()))
            out->write32(number);
        return JOB::Success;
    }

private:
    Count m_count;
};

} // namespace CMA
