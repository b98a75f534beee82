#pragma once

#include "cma/jobs/waveform_reflect.h"

namespace CMA {

// What jobs on a part's voice have in common.
class KV_API VoiceRecallBase : public WaveformReflect {
public:
    using WaveformReflect::WaveformReflect;

    // Store the part's live voice under its content number.
    JOB::Result storeVoiceFile(unsigned voiceKey, unsigned part);
    // What belongs to a voice beside its own parameters: effects, part equalizer, arpeggio, audition.
    void initializePartSettings(unsigned part);
    void resendPartVoice(unsigned part);

    // The content of a voice as sections. Outside voice state, what belongs to the multi keeps the bytes that are
    // already there.
    void writeLiveMixingVoiceImage(ContSrv::Data& data, unsigned part);
    // FileError, with nothing changed, when the content is damaged.
    JOB::Result readLiveMixingVoiceImage(ContSrv::Data& data, unsigned part);
    // Copies a stored voice. With makeDefault, a missing one becomes an initial voice.
    JOB::Result readVoiceContent(unsigned voiceKey, ContSrv::Data& data, bool makeDefault);
    // Whether loading changes the multi, the part's voice and the arpeggios.
    void enableModelUpdates(bool enable, unsigned part);
};

// Loads a stored voice into a part. One that is missing becomes an initial voice.
class KV_API VoiceReflect : public VoiceRecallBase {
public:
    explicit VoiceReflect(JobTools* tools, JobEvent event = EvtTyp_ReflectOfVoice) : VoiceRecallBase(tools, event) {}

    JOB::Result execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder* out) override;

    // With endMuteAndSolo, mute, solo and the assignable switches of the part go off first.
    JOB::Result reflectVoiceContents(unsigned voiceKey, unsigned part, bool endMuteAndSolo);
};

} // namespace CMA
