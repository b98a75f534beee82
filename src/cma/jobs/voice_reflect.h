#pragma once

#include "cma/job_tools/voice_content.h"
#include "cma/jobs/waveform_reflect.h"
#include "cma/models/voice_specifications.h"

namespace CMA {

// The base of the jobs that load or store a part's voice.
class KV_API VoiceRecallBase : public WaveformReflect {
public:
    using WaveformReflect::WaveformReflect;

    // Write the live voice into a content, or read it from there. In a multi, what belongs to the multi is left out.
    // Reading returns FileError and changes nothing if the content is damaged.
    void writeLiveMixingVoiceImage(ContSrv::Data& data, unsigned part, const ContSrv::Data* original = nullptr);
    JOB::Result readLiveMixingVoiceImage(ContSrv::Data& data, unsigned part);
    // Returns a stored voice. If there is none, it returns an initial voice with makeDefault, otherwise null.
    std::unique_ptr<ContSrv::Data> readVoiceContent(unsigned voiceKey, bool makeDefault);

protected:
    // Brings an edited voice back after a compare.
    JOB::Result restorePartVoice(ContSrv::Data& data, unsigned part);
    // Initialises what the voice is played with: effects, equalizer, arpeggio, audition.
    void initializePartSettings(unsigned part);

private:
    VoiceContentScope playedWithVoice(unsigned part) const;
};

// Loads a stored voice into a part. If there is no such voice, it loads an initial one.
class KV_API VoiceReflect : public VoiceRecallBase {
public:
    explicit VoiceReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfVoice) : VoiceRecallBase(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // With endMuteAndSolo, it first switches off mute, solo and the assignable switches of the part.
    JOB::Result reflectVoiceContents(unsigned voiceKey, unsigned part, bool endMuteAndSolo);

protected:
    // Whether the user is choosing where to store a sound. The edit marks stay as they are then.
    bool isAtPreStore() const;

private:
    void initializeVoice(unsigned part, bool drum);
    void tellProgramChange(unsigned part, unsigned index);
};

// Loads a voice while the user chooses where to store one: loading is off then, and only on for this job.
class KV_API VoiceReflectAtPreStore : public VoiceReflect {
public:
    explicit VoiceReflectAtPreStore(JobTools* tools) : VoiceReflect(tools, EvtTyp_ReflectOfVoiceAtPreStore) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;
};

} // namespace CMA
