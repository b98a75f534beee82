#include "cma/jobs/compare_jobs.h"

#include "cma/job_tools/multi_content.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

JOB::Result MixRecallCompare::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t mode = 0;
    if (!in || !in->read8(mode))
        return JOB::NoInputData;
    if (mode > 1)
        return JOB::InvalidArgument;
    tools()->notifyStopArpeggio();
    if (mode == 0)
        return restoreCompareData();
    saveCompareData();
    return reflectMix(ContSrv::ContType_Multi, getCurrentNumber(), false);
}

void MixRecallCompare::saveCompareData()
{
    tools()->getCompareData().clear();
    writeMultiContent(tools()->getCompareData(), tools()->getCoreModel());
    for (auto& part : tools()->getAdditionalModel().voice.parts) {
        ContSrv::Data& voice = tools()->getPartCompareData(part.getId());
        voice.clear();
        if (part.param8.getValue(AdditionalVoicePartParam8::kModeEditCompare) == EditMode_Edited)
            writeLiveMixingVoiceImage(voice, part.getId());
    }
}

JOB::Result MixRecallCompare::restoreCompareData()
{
    const ActionScope reflect(tools()->getOutputControl().actionState, Action::MultiReflect);
    const JOB::Result result = readMultiData(tools()->getCompareData());
    if (result != JOB::Success)
        return result;
    for (unsigned part = 0; part < tools()->getMultiModel().getPartSum(); ++part) {
        ContSrv::Data& voice = tools()->getPartCompareData(part);
        if (voice.getSize() > 0 && restorePartVoice(voice, part) == JOB::Success)
            tools()->setPartEditMark(part);
        else
            reflectVoiceContents(tools()->getPlayedVoiceNumber(part), part, false);
    }
    return JOB::Success;
}

unsigned char MixRecallCompare::getCurrentNumber() const
{
    return tools()->getAdditionalModel().multi.param8.getValue(AdditionalMultiParam8::kCurrentNumber);
}

JOB::Result MultiRecallCompareAtPreStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t mode = 0;
    if (!in || !in->read8(mode))
        return JOB::NoInputData;
    if (mode > 1)
        return JOB::InvalidArgument;
    if (mode == 1 && tools()->isMultiState())
        saveCompareData();
    tools()->getCoreModel().enableAllUpdates(mode == 0);
    if (mode == 1 || !tools()->isMultiState())
        return JOB::Success;
    tools()->setCurrentMultiNumber(getCurrentNumber());
    return restoreCompareData();
}

JOB::Result VoiceRecallCompare::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t mode = 0;
    std::uint32_t part = 0;
    if (!in || !in->read8(mode) || !in->read32(part))
        return JOB::NoInputData;
    if (mode > 1 || part >= tools()->getVoiceModels().getPartSum())
        return JOB::InvalidArgument;
    if (mode == 0)
        return endCompare(part);
    ContSrv::Data& edited = tools()->getPartCompareData(part);
    edited.clear();
    writeLiveMixingVoiceImage(edited, part);
    // The part's own settings are saved, too, because every voice that it plays during the compare changes them.
    writeNodeImage(edited, tools()->getMultiModel().parts[part]);
    return beginCompare(part);
}

JOB::Result VoiceRecallCompare::beginCompare(unsigned part)
{
    return reflectVoiceContents(tools()->getPlayedVoiceNumber(part), part, true);
}

JOB::Result VoiceRecallCompare::endCompare(unsigned part)
{
    const ActionScope reflect(tools()->getOutputControl().actionState, Action::VoiceReflect);
    ContSrv::Data& edited = tools()->getPartCompareData(part);
    const JOB::Result result = restorePartVoice(edited, part);
    if (result == JOB::Success)
        NodeImageReader(tools()->getCoreModel(), edited).readPart(tools()->getMultiModel().parts[part]);
    return result;
}

JOB::Result VoiceRecallCompareAtPreStore::beginCompare(unsigned part)
{
    tools()->getCoreModel().enableUpdates(part, false);
    return JOB::Success;
}

JOB::Result VoiceRecallCompareAtPreStore::endCompare(unsigned part)
{
    tools()->getCoreModel().enableUpdates(part, true);
    return VoiceRecallCompare::endCompare(part);
}

} // namespace CMA
