#pragma once

#include <bitset>

#include "cma/jobs/voice_reflect.h"

namespace CMA {

// What jobs that set a part's voice, or some of it, to the initial one have in common.
class KV_API JobVoiceInitBase : public VoiceRecallBase {
public:
    using VoiceRecallBase::VoiceRecallBase;

protected:
    struct Choice {
        bool all = false; // or else what follows
        bool common = false;
        std::bitset<256> elements; // by any number that a byte holds
        bool withWave = false;     // whether elements lose their waveforms, too
    };

    JOB::Result initialize(unsigned part, VoiceType type, const Choice& choice);
    // As a job: for the voice that is played alone.
    template <class Initialize> JOB::Result initializePlayedVoice(Initialize initialize);

private:
    void initializeElement(VoiceParameterModel::ElementNode& element, bool withWave);
};

class KV_API JobVoiceInitNormal : public JobVoiceInitBase {
public:
    explicit JobVoiceInitNormal(JobTools* tools) : JobVoiceInitBase(tools, EvtTyp_JobVoiceInit_Normal) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    // Elements are bits.
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, unsigned char elements);
};

class KV_API JobVoiceInitDrum : public JobVoiceInitBase {
public:
    explicit JobVoiceInitDrum(JobTools* tools) : JobVoiceInitBase(tools, EvtTyp_JobVoiceInit_Drum) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, bool oneKey, unsigned char key);
    // For many keys. With all, every key loses its waveform, too.
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, unsigned keySum, const bool* keys);
};

} // namespace CMA
