/*
 * Moves voices between stored contents and a part of the live models. playedWithVoice decides from
 * the mode, the output group and the running action whether effects and arpeggio go with the
 * voice, and live reading and writing both start from its answer. VoiceReflect gives notice of the
 * change, loads the content or an initial voice, reflects the waveforms and gives notice again.
 * Scopes set the action and the group for the calls inside them, so moving a call across a scope's
 * end can change what is loaded.
 */
#include "cma/jobs/voice_reflect.h"

#include "cma/jobs/voice_init_jobs.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

VoiceContentScope VoiceRecallBase::playedWithVoice(unsigned part) const
{
    VoiceContentScope scope;
    scope.effects = tools()->isVoiceState();
    // During a program change the arpeggio stays as it is, in voice mode too.
    const bool keepsArpeggio = tools()->currentGroupId() == OutputGroup::ProgramChange;
    scope.arpeggioCommon = scope.effects && !keepsArpeggio;
    const bool playsMulti = tools()->isMultiState() || tools()->isDemoState();
    const bool takesArpeggio =
        tools()->getMultiModel().parts[part].param8.getValue(PartParam8::kVoiceToArpTypeSwitch) == 1;
    // In voice mode the part's arpeggio comes with the voice. In a multi it does so if the part's
    // switch is 1, but not while a whole multi is being loaded, as the voices would then replace
    // the multi's arpeggio.
    scope.arpeggioPart =
        !keepsArpeggio
        && (scope.effects || (playsMulti && takesArpeggio && !tools()->isActionActive(Action::MultiReflect)));
    return scope;
}

void VoiceRecallBase::writeLiveMixingVoiceImage(ContSrv::Data& data, unsigned part, const ContSrv::Data* original)
{
    VoiceContentScope scope = playedWithVoice(part);
    // The arpeggio is stored even if the part would not load it.
    scope.arpeggioPart = tools()->currentGroupId() != OutputGroup::ProgramChange;
    writeVoiceContent(data, tools()->getCoreModel(), part, scope, original);
}

JOB::Result VoiceRecallBase::readLiveMixingVoiceImage(ContSrv::Data& data, unsigned part)
{
    const ActionScope bulk(tools()->getOutputControl().actionState, Action::BulkTransmission);
    // A knob may control the arpeggio's switch, so the stored switch is loaded after the knobs were sent.
    const auto setUpPart = [&] { tools()->sendPartVoiceSetup(part); };
    const bool isRead = CMA::readVoiceContent(data, tools()->getCoreModel(), part, playedWithVoice(part), setUpPart);
    return isRead ? JOB::Success : JOB::FileError;
}

std::unique_ptr<ContSrv::Data> VoiceRecallBase::readVoiceContent(unsigned voiceKey, bool makeDefault)
{
    auto stored = tools()->loadContent(ContSrv::ContType_Voice, voiceKey);
    if (stored || !makeDefault)
        return stored;
    const std::unique_ptr<TemporaryCoreModel> models(tools()->createTemporaryModel());
    // There is no content to ask, so the key alone decides between a drum and a normal voice.
    tools()->initTemporaryVoiceModel(models.get(), 0, !JobTools::isDrumVoiceContent(voiceKey));
    tools()->initTemporaryMultiModel(models.get());
    tools()->initTemporaryArpeggioModel(models.get(), true, 0, true);
    auto initial = std::make_unique<ContSrv::Data>();
    writeVoiceContent(*initial, *models, 0);
    // Sets the payload back to its start, so that the caller can read this content like a loaded
    // one.
    initial->seekPayload(0);
    return initial;
}

JOB::Result VoiceRecallBase::restorePartVoice(ContSrv::Data& data, unsigned part)
{
    OutputControl& output = tools()->getOutputControl();
    const ActionScope reflect(output.actionState, Action::VoiceReflect);
    // Here the group also covers the reading, unlike in reflectVoiceContents, so the arpeggio
    // isn't left out as it is in a program change.
    const OutputGroupScope followUp(output.groupId, OutputGroup::FollowUp);
    const JOB::Result result = readLiveMixingVoiceImage(data, part);
    if (result == JOB::Success)
        reflectPartWaveforms(part);
    return result;
}

void VoiceRecallBase::initializePartSettings(unsigned part)
{
    auto& multi = tools()->getMultiModel();
    auto& voice = tools()->getVoiceModel(part);
    // Reverb, chorus and the part's equalizer are kept in the multi model. Outside voice mode they
    // belong to the multi and must not change with a voice.
    if (tools()->isVoiceState()) {
        multi.reverb.initialize(true);
        multi.chorus.initialize(true);
        multi.parts[part].eq.initialize(true);
    }
    const VoiceContentScope scope = playedWithVoice(part);
    auto& arpeggio = tools()->getArpeggioModel();
    // The flag is 1 while the arpeggio is being initialised. Further arpeggio changes belong
    // before the line that sets it back to 0.
    arpeggio.commonFlag.param8.setValue(1, ArpeggioCommonFlagParam8::kReflect, false);
    if (scope.arpeggioCommon)
        arpeggio.common.initialize(true);
    if (scope.arpeggioPart)
        arpeggio.parts[part].initialize(voice.getVoiceType(), true);
    // Comes after the common block was initialised, which would otherwise overwrite the switch.
    if (scope.arpeggioCommon)
        arpeggio.common.param8.setValue(1, ArpeggioCommonParam8::kSwitch, true);
    arpeggio.commonFlag.param8.setValue(0, ArpeggioCommonFlagParam8::kReflect, false);
    voice.audition.initialize(true);
}

JOB::Result VoiceReflect::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint32_t voiceKey = 0;
    std::uint32_t part = 0;
    std::uint8_t endMuteAndSolo = 0;
    // The order and widths must match what ProgramChangeUpdater writes: 32 bits for the key, 32
    // for the part, 8 for the flag.
    if (!in || !in->read32(voiceKey) || !in->read32(part) || !in->read8(endMuteAndSolo))
        return JOB::NoInputData;
    return reflectVoiceContents(voiceKey, part, endMuteAndSolo);
}

JOB::Result VoiceReflect::reflectVoiceContents(unsigned voiceKey, unsigned part, bool endMuteAndSolo)
{
    if (part >= tools()->getVoiceModels().getPartSum())
        return JOB::InvalidArgument;
    OutputControl& output = tools()->getOutputControl();
    {
        // This group ends before the voice is loaded. Loading must see the caller's group, since
        // playedWithVoice checks it for a program change.
        const OutputGroupScope followUp(output.groupId, OutputGroup::FollowUp);
        tellProgramChange(part, AdditionalVoicePartParam8::kChangeTrigger);
        if (endMuteAndSolo) {
            // Mute and solo are always switched off here, but the assignable switches only if the
            // system setting is 1.
            if (tools()->getSystemModel().system.param8.getValue(SystemParam8::kControllerReset) == 1)
                tools()->turnoffAssignableFuncSwitch(part);
            tools()->turnoffVoiceMutoSoloSwitch(part);
        }
    }
    {
        const ActionScope reflect(output.actionState, Action::VoiceReflect);
        const auto stored = readVoiceContent(voiceKey, false);
        // A damaged content is treated like a missing one. Reading it changed nothing, so the
        // initial voice takes its place and the job still succeeds.
        if (!stored || readLiveMixingVoiceImage(*stored, part) != JOB::Success)
            initializeVoice(part, JobTools::isDrumVoiceContent(voiceKey));
        reflectPartWaveforms(part);
        if (!isAtPreStore())
            tools()->clearPartEditMark(part);
    }
    tellProgramChange(part, AdditionalVoicePartParam8::kChangeExecute);
    return JOB::Success;
}

void VoiceReflect::initializeVoice(unsigned part, bool drum)
{
    // The null pointer selects the overload for several keys. Its first flag covers all keys, so
    // the list can be empty.
    if (drum)
        JobVoiceInitDrum(tools()).initialize(part, true, true, true, 0, nullptr);
    else
        JobVoiceInitNormal(tools()).initialize(part, true, true, true, 0);
}

bool VoiceReflect::isAtPreStore() const
{
    return eventType() == EvtTyp_ReflectOfVoiceAtPreStore || eventType() == EvtTyp_ReflectOfMultiAtPreStore;
}

// Notifies the views that show the part's voice.
void VoiceReflect::tellProgramChange(unsigned part, unsigned index)
{
    auto& editor = tools()->getAdditionalModel().voice.parts[part].param8;
    // Writes the value that is already there: the write serves as a signal and changes no state.
    editor.setValue(editor.getValue(index), index, true);
}

JOB::Result VoiceReflectAtPreStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t msb = 0;
    std::uint8_t lsb = 0;
    std::uint8_t program = 0;
    std::uint32_t part = 0;
    if (!in || !in->read8(msb) || !in->read8(lsb) || !in->read8(program) || !in->read32(part))
        return JOB::NoInputData;
    // Checked here as well, because enableUpdates uses the part before reflectVoiceContents can
    // refuse it.
    if (part >= tools()->getVoiceModels().getPartSum())
        return JOB::InvalidArgument;
    tools()->getCoreModel().enableUpdates(part, true);
    const JOB::Result result = reflectVoiceContents(JobTools::getVoiceContentNumber(msb, lsb, program), part, true);
    // Runs after a failed load too, so that updates never stay enabled for the part.
    tools()->getCoreModel().enableUpdates(part, false);
    return result;
}

} // namespace CMA
