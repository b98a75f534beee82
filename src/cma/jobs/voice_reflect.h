#pragma once

#include "cma/job_tools/voice_content.h"
#include "cma/jobs/waveform_reflect.h"
#include "cma/models/voice_specifications.h"

namespace CMA {

// What jobs on a part's voice have in common.
class KV_API VoiceRecallBase : public WaveformReflect {
public:
    using WaveformReflect::WaveformReflect;

    // Between the live voice and a content. What belongs to the multi is left out while one is played. Reading answers
    // FileError, with nothing changed, when the content is damaged.
    void writeLiveMixingVoiceImage(ContSrv::Data& data, unsigned part, const ContSrv::Data* original = nullptr);
    JOB::Result readLiveMixingVoiceImage(ContSrv::Data& data, unsigned part);
    // A stored voice. With makeDefault, a missing one is an initial voice; otherwise the answer is null.
    std::unique_ptr<ContSrv::Data> readVoiceContent(unsigned voiceKey, bool makeDefault);

protected:
    // Brings an edited voice back.
    JOB::Result restorePartVoice(ContSrv::Data& data, unsigned part);
    // What a voice plays with: effects, equalizer, arpeggio, audition.
    void initializePartSettings(unsigned part);

private:
    VoiceContentScope playedWithVoice(unsigned part) const;
};

// Loads a stored voice into a part. One that is missing becomes an initial voice.
class KV_API VoiceReflect : public VoiceRecallBase {
public:
    explicit VoiceReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfVoice) : VoiceRecallBase(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // With endMuteAndSolo, mute, solo and the assignable switches of the part go off first.
    JOB::Result reflectVoiceContents(unsigned voiceKey, unsigned part, bool endMuteAndSolo);

protected:
    // Whether a store is being chosen, which leaves the edit marks as they are.
    bool isAtPreStore() const;

private:
    void initializeVoice(unsigned part, bool drum);
    void tellProgramChange(unsigned part, unsigned index);
};

// The same while a store is being chosen and the models are held fast.
class KV_API VoiceReflectAtPreStore : public VoiceReflect {
public:
    explicit VoiceReflectAtPreStore(JobTools* tools) : VoiceReflect(tools, EvtTyp_ReflectOfVoiceAtPreStore) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

} // namespace CMA
