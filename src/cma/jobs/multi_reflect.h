#pragma once

#include "cma/jobs/voice_reflect.h"
#include "cma/updaters/block_updater.h"

namespace CMA {

// Loads a stored multi with the voices of its parts. If there is no such multi, it loads the initial one.
class KV_API MultiReflect : public VoiceReflect {
public:
    explicit MultiReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMulti) : VoiceReflect(tools, event) {}

    // The input is the content type, the number, and whether mute and solo end.
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // This updater sends the parts' voices to the device. It is off while a whole multi is loaded. May be null.
    void setPartVoiceUpdater(BulkParam8Updater* updater) { m_partVoiceUpdater = updater; }

    // Loads a multi's content and the voice of each part; mute and solo stay. Returns FileError and changes nothing if
    // the content is damaged.
    JOB::Result reflectMultiData(ContSrv::Data& data);

protected:
    JOB::Result reflectMix(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo);
    // Loads all but the voices of the parts.
    void reflectMultiCommon(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo);
    void reflectPartVoice(unsigned part);
    JOB::Result readMultiData(ContSrv::Data& data);

private:
    void makeCurrent(unsigned number);
    void reflectPartVoices();

    BulkParam8Updater* m_partVoiceUpdater = nullptr;
};

// Loads a multi while the user chooses a place to store one. Loading is switched off all that time, so the job switches
// it on, and off again at its end. The input is the number of the multi.
class KV_API MultiReflectAtPreStore : public MultiReflect {
public:
    explicit MultiReflectAtPreStore(JobTools* tools) : MultiReflect(tools, EvtTyp_ReflectOfMultiAtPreStore) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Loads all but the voices of the parts. Its input is the number, a byte that is 1 if loading is off (then this job
// switches it on meanwhile), and a byte that is 1 if mute and solo end. For a demo, the first byte is left out.
class KV_API MultiCommonReflect : public MultiReflect {
public:
    explicit MultiCommonReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMultiCommonBlock)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Loads the voice of one part. Part 16 loads nothing, but tells the device that another multi is played. The input is
// the part and, for a multi, a byte that is 1 if loading is off. Then this job switches it on meanwhile.
class KV_API MultiPartReflect : public MultiReflect {
public:
    explicit MultiPartReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMultiPartBlock)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

} // namespace CMA
