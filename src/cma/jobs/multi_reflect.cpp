#include "cma/jobs/multi_reflect.h"

#include "cma/job_tools/multi_content.h"
#include "cma/jobs/mix_init_job.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

JOB::Result MultiReflect::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint32_t type = 0;
    std::uint32_t number = 0;
    std::uint8_t endMuteAndSolo = 0;
    if (!in || !in->read32(type) || !in->read32(number) || !in->read8(endMuteAndSolo))
        return JOB::NoInputData;
    tools()->notifyStopAll();
    if (type == ContSrv::ContType_Multi)
        makeCurrent(number);
    return reflectMix(static_cast<ContSrv::_ContType>(type), number, endMuteAndSolo);
}

// Makes this the current multi: its parts play its own mixing voices, and storing it under another number copies them.
void MultiReflect::makeCurrent(unsigned number)
{
    auto& editor = tools()->getAdditionalModel().multi.param8;
    if (number <= editor.getSpecification().getMax(AdditionalMultiParam8::kCurrentNumber))
        editor.setValue(number, AdditionalMultiParam8::kCurrentNumber, true);
}

JOB::Result MultiReflect::reflectMix(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo)
{
    reflectMultiCommon(type, number, endMuteAndSolo);
    if (!isAtPreStore())
        tools()->clearMultiEditMark();
    reflectPartVoices();
    return JOB::Success;
}

void MultiReflect::reflectMultiCommon(ContSrv::_ContType type, unsigned number, bool endMuteAndSolo)
{
    if (endMuteAndSolo)
        tools()->turnoffMultiMutoSoloSwitch();
    const auto stored = tools()->loadContent(type, number);
    if (stored && readMultiData(*stored) == JOB::Success)
        return;
    const ActionScope reflect(tools()->getOutputControl().actionState, Action::MultiReflect);
    JobMixInit(tools()).initializeMix({.all = true, .withVoices = false});
}

JOB::Result MultiReflect::readMultiData(ContSrv::Data& data)
{
    if (!isMultiContent(data, tools()->getCoreModel()))
        return JOB::FileError;
    OutputControl& output = tools()->getOutputControl();
    const ActionScope reflect(output.actionState, Action::MultiReflect);
    {
        const OutputGroupScope followUp(output.groupId, OutputGroup::FollowUp);
        tools()->turnoffAllInsertionSwitch();
        tools()->turnoffAllArpeggioSwitch();
    }
    if (m_partVoiceUpdater)
        m_partVoiceUpdater->enableExec(false);
    readMultiContent(data, tools()->getCoreModel());
    if (m_partVoiceUpdater)
        m_partVoiceUpdater->enableExec(true);
    return JOB::Success;
}

JOB::Result MultiReflect::reflectMultiData(ContSrv::Data& data)
{
    const ActionScope reflect(tools()->getOutputControl().actionState, Action::MultiReflect);
    const JOB::Result result = readMultiData(data);
    for (unsigned part = 0; result == JOB::Success && part < tools()->getMultiModel().getPartSum(); ++part)
        reflectVoiceContents(tools()->getPlayedVoiceNumber(part), part, false);
    return result;
}

void MultiReflect::reflectPartVoices()
{
    for (unsigned part = 0; part < tools()->getMultiModel().getPartSum(); ++part)
        reflectPartVoice(part);
}

void MultiReflect::reflectPartVoice(unsigned part)
{
    const ActionScope reflect(tools()->getOutputControl().actionState, Action::MultiReflect);
    reflectVoiceContents(tools()->getPlayedVoiceNumber(part), part, true);
}

JOB::Result MultiReflectAtPreStore::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint32_t number = 0;
    if (!in || !in->read32(number))
        return JOB::NoInputData;
    tools()->notifyStopAll();
    tools()->getCoreModel().enableAllUpdates(true);
    tools()->setCurrentMultiNumber(number);
    const JOB::Result result = reflectMix(ContSrv::ContType_Multi, number, true);
    tools()->getCoreModel().enableAllUpdates(false);
    return result;
}

JOB::Result MultiCommonReflect::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    const bool isDemo = eventType() == EvtTyp_ReflectOfDemoCommonBlock;
    std::uint32_t number = 0;
    std::uint8_t heldFast = 0;
    std::uint8_t endMuteAndSolo = 0;
    if (!in || !in->read32(number) || (!isDemo && !in->read8(heldFast)) || !in->read8(endMuteAndSolo))
        return JOB::NoInputData;
    if (heldFast)
        tools()->getCoreModel().enableAllUpdates(true);
    reflectMultiCommon(isDemo ? ContSrv::ContType_Demo : ContSrv::ContType_Multi, number, endMuteAndSolo);
    if (heldFast)
        tools()->getCoreModel().enableAllUpdates(false);
    else
        tools()->clearMultiEditMark();
    return JOB::Success;
}

JOB::Result MultiPartReflect::execEvent(EvtSrv::MemoryHolder* in, EvtSrv::MemoryHolder*)
{
    std::uint8_t part = 0;
    std::uint8_t heldFast = 0;
    if (!in || !in->read8(part) || (eventType() == EvtTyp_ReflectOfMultiPartBlock && !in->read8(heldFast)))
        return JOB::NoInputData;
    const unsigned partSum = tools()->getMultiModel().getPartSum();
    if (part > partSum)
        return JOB::InvalidArgument;
    if (part == partSum) {
        if (!heldFast)
            tools()->sendMixStoreCommand();
        return JOB::Success;
    }
    if (heldFast)
        tools()->getCoreModel().enableAllUpdates(true);
    reflectPartVoice(part);
    if (heldFast)
        tools()->getCoreModel().enableAllUpdates(false);
    return JOB::Success;
}

} // namespace CMA
