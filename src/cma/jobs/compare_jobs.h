#pragma once

#include "cma/jobs/multi_reflect.h"

// Exchange an edited sound with the stored one and back. The first byte of the input is 1 to hear the stored one.
namespace CMA {

class KV_API MixRecallCompare : public MultiReflect {
public:
    explicit MixRecallCompare(JobTools* tools, JobEvent event = EvtTyp_RecallCompareOfMulti)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

protected:
    // The multi, and the voices that are edited, too.
    void saveCompareData();
    JOB::Result restoreCompareData();
    unsigned char getCurrentNumber() const;
};

// While a store is being chosen, the edited multi is held fast, and comes back at the end.
class KV_API MultiRecallCompareAtPreStore : public MixRecallCompare {
public:
    explicit MultiRecallCompareAtPreStore(JobTools* tools)
        : MixRecallCompare(tools, EvtTyp_RecallCompareOfMultiAtPreStore)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// The voice of one part, whose number follows in the input, 32 bits.
class KV_API VoiceRecallCompare : public VoiceReflect {
public:
    explicit VoiceRecallCompare(JobTools* tools, JobEvent event = EvtTyp_RecallCompareOfVoice)
        : VoiceReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

protected:
    virtual JOB::Result beginCompare(unsigned part);
    virtual JOB::Result endCompare(unsigned part);
};

class KV_API VoiceRecallCompareAtPreStore : public VoiceRecallCompare {
public:
    explicit VoiceRecallCompareAtPreStore(JobTools* tools)
        : VoiceRecallCompare(tools, EvtTyp_RecallCompareOfVoiceAtPreStore)
    {
    }

protected:
    JOB::Result beginCompare(unsigned part) override;
    JOB::Result endCompare(unsigned part) override;
};

} // namespace CMA
