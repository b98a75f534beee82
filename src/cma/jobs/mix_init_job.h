#pragma once

#include "cma/jobs/voice_reflect.h"

namespace CMA {

// Sets the multi, or some of it, to the initial one.
class KV_API JobMixInit : public VoiceReflect {
public:
    explicit JobMixInit(JobTools* tools) : VoiceReflect(tools, EvtTyp_JobMixInit) {}

    struct Choice {
        bool all = false; // or else what follows
        bool common = false;
        unsigned short parts = 0; // bits
        unsigned char audioInputs = 0;
        bool gm = false;        // with the voices of the GM standard
        bool withVoices = true; // load them, too
    };

    // Gets all, GM and common as bytes, the parts as 16 bits and the audio inputs as a byte.
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    void initializeMix(const Choice& choice);

private:
    void initializeMultiCommon(bool gm);
    void initializePart(MultiParameterModel::PartNode& part, const Choice& choice);
    void initializeAudioInputPart(unsigned input);
};

} // namespace CMA
