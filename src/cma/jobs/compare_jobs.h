#pragma once

#include "cma/jobs/multi_reflect.h"

// Replace an edited sound by the stored one, or bring the edited one back. The first byte of the input is 1 to hear the
// stored sound.
namespace CMA {

class KV_API MixRecallCompare : public MultiReflect {
public:
    explicit MixRecallCompare(JobTools* tools, JobEvent event = EvtTyp_RecallCompareOfMulti)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

protected:
    // Saves the multi and those of its voices that are edited.
    void saveCompareData();
    JOB::Result restoreCompareData();
    unsigned char getCurrentNumber() const;
};

// Switches the compare on and off while the user chooses a place to store the multi. Input 1 saves the edited multi and
// switches loading off. Input 0 switches loading on and brings the edited multi back.
class KV_API MultiRecallCompareAtPreStore : public MixRecallCompare {
public:
    explicit MultiRecallCompareAtPreStore(JobTools* tools)
        : MixRecallCompare(tools, EvtTyp_RecallCompareOfMultiAtPreStore)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Compares the voice of one part. The second value of the input is the number of the part, 32 bits.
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
