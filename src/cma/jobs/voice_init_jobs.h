#pragma once

#include <bitset>

#include "cma/jobs/voice_reflect.h"

namespace CMA {

// The base of the jobs that initialise a part's voice, or some of it.
class KV_API JobVoiceInitBase : public VoiceRecallBase {
public:
    using VoiceRecallBase::VoiceRecallBase;

protected:
    struct Choice {
        bool all = false; // everything; otherwise common and elements choose
        bool common = false;
        std::bitset<256> elements; // by element or key number
        bool withWave = false;     // whether elements also lose their waveforms
    };

    JOB::Result initialize(unsigned part, VoiceType type, const Choice& choice);
    // Initialises the voice of voice mode, when an event starts the job.
    template <class Initialize> JOB::Result initializePlayedVoice(Initialize initialize);

private:
    void initializeElement(VoiceParameterModel::ElementNode& element, bool withWave);
};

class KV_API JobVoiceInitNormal : public JobVoiceInitBase {
public:
    explicit JobVoiceInitNormal(JobTools* tools) : JobVoiceInitBase(tools, EvtTyp_JobVoiceInit_Normal) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    // In elements, each bit stands for one element.
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, unsigned char elements);
};

class KV_API JobVoiceInitDrum : public JobVoiceInitBase {
public:
    explicit JobVoiceInitDrum(JobTools* tools) : JobVoiceInitBase(tools, EvtTyp_JobVoiceInit_Drum) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, bool oneKey, unsigned char key);
    // Initialises several keys. With all, every key also loses its waveform.
    JOB::Result initialize(unsigned part, bool all, bool withWave, bool common, unsigned keySum, const bool* keys);
};

} // namespace CMA
