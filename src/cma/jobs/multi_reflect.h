#pragma once

#include "cma/jobs/voice_reflect.h"
#include "cma/updaters/multi_part_updater.h"

namespace CMA {

// What jobs on the whole multi have in common.
class KV_API MultiRecallBase : public VoiceReflect {
public:
    using VoiceReflect::VoiceReflect;

    // Whether loading changes the multi, all voices and the arpeggios.
    void enableModelUpdate(bool enable);

    // The content of a multi as sections; the voices are contents of their own. FileError when it is damaged.
    JOB::Result readMultiData(ContSrv::Data& data, unsigned& partSum);
    // With knobsCentred, the assignable knobs stand in the middle in what is written.
    virtual void writeMultiData(ContSrv::Data& data, unsigned partSum, bool knobsCentred);
};

// Loads a stored multi with the voices of its parts. One that is missing becomes the initial multi.
class KV_API MultiReflect : public MultiRecallBase {
public:
    explicit MultiReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMulti) : MultiRecallBase(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // Silent while a multi is loaded. May be null.
    void setPartVoiceUpdater(BulkParam8Updater* updater) { m_partVoiceUpdater = updater; }

private:
    BulkParam8Updater* m_partVoiceUpdater = nullptr;
};

} // namespace CMA
