/*
 * Each store job here writes live values into a new content and passes it to storeContent; edit
 * marks and flags are cleared only after that succeeded. The voice jobs share storeVoice, which
 * lets storeVoiceFile build the content and then updates the name, the mark and the progress. The
 * job for a part's voice adds steps around it: it looks for space, copies the part's parameters
 * into the voice first, and afterwards marks other parts that play the same voice.
 */
#include "cma/jobs/store_jobs.h"

#include "cma/job_tools/multi_content.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

JOB::Result SystemStore::execEvent(EvtSrv::MemoryHolder*, EvtSrv::MemoryHolder*)
{
    auto data = std::make_unique<ContSrv::Data>();
    writeSystemContent(*data, tools()->getSystemModel());
    const JOB::Result result = tools()->storeContent(ContSrv::ContType_System, 0, std::move(data));
    if (result == JOB::Success) {
        tools()->getAdditionalModel().utility.param8.setValue(0, AdditionalUtilityParam8::kModeEdit, false);
        tools()->sendSystemStoreCommand();
    }
    return result;
}

JOB::Result JobMixStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t number = 0;
    std::uint8_t withMixingVoices = 0;
    if (!in || !in->read8(number) || !in->read8(withMixingVoices))
        return JOB::NoInputData;
    auto data = std::make_unique<ContSrv::Data>();
    writeMultiContent(*data, tools()->getCoreModel());
    const JOB::Result stored = tools()->storeContent(ContSrv::ContType_Multi, number, std::move(data));
    if (stored != JOB::Success)
        return stored;
    tools()->setTemplateName(number);

    const unsigned char current =
        tools()->getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kCurrentNumber);
    // A multi stored under its own number already has its mixing voices, so nothing is copied
    // then. With current 5 and number 9, the voices of multi 5 are copied to multi 9.
    if (withMixingVoices && current != number) {
        const JOB::Result copied =
            tools()->copyMixingVoiceAll(ContSrv::ContType_Multi, current, ContSrv::ContType_Multi, number);
        // NotHandled doesn't count as a failure. After another error the multi itself is already
        // stored, but its edit mark stays.
        if (copied != JOB::Success && copied != JOB::NotHandled)
            return copied;
    }
    tools()->clearMultiEditMark();
    return JOB::Success;
}

JOB::Result JobVoiceStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    Place place;
    return in && place.read(*in) ? storeVoice(place, 0) : JOB::NoInputData;
}

JOB::Result JobVoiceStore::storeVoice(const Place& place, unsigned part)
{
    const JOB::Result result = storeVoiceFile(place.key(), part);
    if (result == JOB::Success) {
        tools()->setVoiceContentName(place.key(), tools()->getVoiceModel(part));
        tools()->clearPartEditMark(part);
    }
    auto& editor = tools()->getAdditionalModel();
    // Progress reaches 100 after a failure too: it says that the job has ended, not that it
    // succeeded.
    editor.dialogResult.param8.setValue(100, AdditionalDialogResultParam8::kProgress, true);
    editor.flush(0);
    if (result == JOB::Success)
        tools()->sendStoreCommand(part, place.lsb, place.program);
    return result;
}

// In a multi, effects and arpeggio belong to the multi: the voice keeps those that it was stored with. The live models
// may contain values of earlier voices that this voice doesn't use. It is written from new models, which have none of
// them.
JOB::Result JobVoiceStore::storeVoiceFile(unsigned voiceKey, unsigned part)
{
    // Outside voice mode, the voice that the part plays supplies the effects and arpeggio to keep.
    // With makeDefault, a voice that was never stored gives initial values.
    const auto original =
        tools()->isVoiceState() ? nullptr : readVoiceContent(tools()->getPlayedVoiceNumber(part), true);
    ContSrv::Data live;
    writeLiveMixingVoiceImage(live, part, original.get());
    const std::unique_ptr<TemporaryCoreModel> models(tools()->createTemporaryModel());
    // The qualifier is needed: without it, the inherited member readVoiceContent would hide the
    // free function. The temporary models use part 0, whatever part the voice comes from.
    if (!CMA::readVoiceContent(live, *models, 0))
        return JOB::FileError;
    auto data = std::make_unique<ContSrv::Data>();
    writeVoiceContent(*data, *models, 0);
    return tools()->storeContent(ContSrv::ContType_Voice, voiceKey, std::move(data));
}

JOB::Result JobMixVoiceStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint32_t part = 0;
    Place place;
    if (!in || !in->read32(part) || !place.read(*in))
        return JOB::NoInputData;
    if (part >= tools()->getMultiModel().getPartSum())
        return JOB::InvalidArgument;

    // The place is a mixing voice if the mixing voice bank with the same program gives the same
    // key. Storing over an existing one needs no check for space.
    const bool isMixingVoice = JobTools::getVoiceContentNumber(mixingVoiceBank, place.program) == place.key();
    if (isMixingVoice && tools()->checkPresenceOfMixVoiceContent(place.key()) != JOB::Success) {
        const JOB::Result space = tools()->checkMixingVoiceStoreSpace(true);
        if (space != JOB::Success)
            return space;
    }
    {
        // The copy must come before storeVoice, which writes the voice as it is then. The scope
        // ends first because writing the live voice looks at the current output group.
        const OutputGroupScope storing(tools()->getOutputControl().groupId, OutputGroup::VoiceStore);
        tools()->copyPartParametersToVoice(part);
    }
    const JOB::Result result = storeVoice(place, part);
    if (result == JOB::Success)
        markPartsThatPlay(place.key(), part);
    return result;
}

// The other parts with this voice go on playing its old version, so they count as edited now.
void JobMixVoiceStore::markPartsThatPlay(unsigned voiceKey, unsigned storedPart)
{
    for (unsigned part = 0; part < tools()->getMultiModel().getPartSum(); ++part) {
        const auto& editor = tools()->getAdditionalModel().voice.parts[part].param8;
        // If parts 0, 3 and 7 play this voice and part 3 was stored, 0 and 7 are marked. A part
        // that isn't in the stored state keeps its state.
        if (part != storedPart && tools()->getPlayedVoiceNumber(part) == voiceKey
            && editor.getValue(AdditionalVoicePartParam8::kModeEditCompare) == EditMode_Stored)
            tools()->setPartEditMark(part);
    }
}

} // namespace CMA
