#pragma once

#include "cma/jobs/voice_reflect.h"

namespace CMA {

// Initialises the multi, or some of it.
class KV_API JobMixInit : public VoiceReflect {
public:
    explicit JobMixInit(JobTools* tools) : VoiceReflect(tools, EvtTyp_JobMixInit) {}

    struct Choice {
        bool all = false; // everything; otherwise common, parts and audioInputs choose
        bool common = false;
        unsigned short parts = 0; // one bit for each part
        unsigned char audioInputs = 0;
        bool gm = false;        // with the voices of the GM standard
        bool withVoices = true; // whether the voices of the parts are loaded, too
    };

    // Reads all, gm and common from a byte each, parts from 16 bits and audioInputs from a byte.
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
    void initializeMix(const Choice& choice);

private:
    void initializeMultiCommon(bool gm);
    void initializePart(MultiParameterModel::PartNode& part, const Choice& choice);
    void initializeAudioInputPart(unsigned input);
};

} // namespace CMA
