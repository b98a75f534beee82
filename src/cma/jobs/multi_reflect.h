#pragma once

#include "cma/jobs/voice_reflect.h"
#include "cma/updaters/block_updater.h"

namespace CMA {

// Loads a stored multi with the voices of its parts. One that is missing becomes the initial multi.
class KV_API MultiReflect : public VoiceReflect {
public:
    explicit MultiReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMulti) : VoiceReflect(tools, event) {}

    // Gets content type, number and whether mute and solo end.
    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // Tells the device the parts' voices, which a whole multi brings along. May be null.
    void setPartVoiceUpdater(BulkParam8Updater* updater) { m_partVoiceUpdater = updater; }

    // Loads a multi's content and the voice of each part. FileError, with nothing changed, when it is damaged.
    JOB::Result reflectMultiData(ContSrv::Data& data);

protected:
    JOB::Result reflectMix(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo);
    // What the parts share, with their settings, but without their voices.
    void reflectMultiCommon(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo);
    void reflectPartVoice(unsigned part);
    JOB::Result readMultiData(ContSrv::Data& data);

private:
    void makeCurrent(unsigned number);
    void reflectPartVoices();

    BulkParam8Updater* m_partVoiceUpdater = nullptr;
};

// The same while a store is being chosen and the models are held fast. Gets the number.
class KV_API MultiReflectAtPreStore : public MultiReflect {
public:
    explicit MultiReflectAtPreStore(JobTools* tools) : MultiReflect(tools, EvtTyp_ReflectOfMultiAtPreStore) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Loads what the parts share. Gets the number, for a multi whether the models are held fast, and whether mute and solo
// end.
class KV_API MultiCommonReflect : public MultiReflect {
public:
    explicit MultiCommonReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMultiCommonBlock)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

// Loads the voice of one part, or as part 16 ends the loading. Gets the part, and for a multi whether the models are
// held fast.
class KV_API MultiPartReflect : public MultiReflect {
public:
    explicit MultiPartReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfMultiPartBlock)
        : MultiReflect(tools, event)
    {
    }

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

} // namespace CMA
