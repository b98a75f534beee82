#pragma once

#include "cma/jobs/voice_reflect.h"

// Write live sounds and settings into the contents. If storing fails, the sound still counts as edited.
namespace CMA {

class KV_API SystemStore : public JobReceiver {
public:
    explicit SystemStore(JobTools* tools) : JobReceiver(tools, EvtTyp_StoreOfSystem) {}
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Stores the multi. The input is the number, and whether the current multi's mixing voices are copied.
class KV_API JobMixStore : public JobReceiver {
public:
    explicit JobMixStore(JobTools* tools) : JobReceiver(tools, EvtTyp_StoreOfMix) {}
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Stores the voice of voice mode. The input is bank select and program.
class KV_API JobVoiceStore : public VoiceRecallBase {
public:
    explicit JobVoiceStore(JobTools* tools, JobEvent event = EvtTyp_StoreOfVoice) : VoiceRecallBase(tools, event) {}
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

protected:
    struct Place {
        std::uint8_t msb = 0;
        std::uint8_t lsb = 0;
        std::uint8_t program = 0;

        bool read(EvtSrv::MemoryHolder& in) { return in.read8(msb) && in.read8(lsb) && in.read8(program); }
        unsigned key() const { return JobTools::getVoiceContentNumber(msb, lsb, program); }
    };

    JOB::Result storeVoice(const Place& place, unsigned part);

private:
    JOB::Result storeVoiceFile(unsigned voiceKey, unsigned part);
};

// Stores the voice of a part, as a mixing voice of the multi or in a user bank. The input begins with the part, 32
// bits.
class KV_API JobMixVoiceStore : public JobVoiceStore {
public:
    explicit JobMixVoiceStore(JobTools* tools) : JobVoiceStore(tools, EvtTyp_StoreOfMixVoice) {}
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

private:
    void markPartsThatPlay(unsigned voiceKey, unsigned storedPart);
};

} // namespace CMA
