/*
 * Turns parameter changes into jobs. The updaters watch the parameters passed to their
 * constructors, ignore changes at other indexes than their own, and write the job's input into a
 * MemoryHolder, which execJob hands over in a direct call. A program change in voice mode is
 * offered to a client first. The jobs are used at each change, so they must outlive the updaters.
 */
#include "cma/model_updaters/change_updaters.h"

#include "cma/foundation/changed_part.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

constexpr unsigned ContentNumber = 0;
constexpr unsigned WaveNumber = 0;
// The longest input here is the request in askClient, with 4 + 4 + 4 + 1 = 13 bytes.
constexpr unsigned JobInputSize = 64; // all inputs fit

void execJob(JobReceiver& job, EvtSrv::MemoryHolder& input)
{
    // After writing, the position is behind the last value. The job has to read from the first
    // byte after the header.
    input.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
    job.execEvent(&input, nullptr);
}

void reflectWaveform(JobReceiver& job, ModelSrv::ModelPart& elementParameters)
{
    // The cast holds because both callers watch nothing but parameters of voice elements.
    auto& element = static_cast<VoiceParameterModel::ElementNode&>(*elementParameters.getParentNode());
    EvtSrv::MemoryHolder input(JobInputSize);
    input.write32(static_cast<VoiceParameterModel*>(element.getRoot())->getPart());
    input.write32(element.getId());
    // An update brings only the value that changed, but the job needs number and select, so both
    // are read from the element.
    input.write16(element.param16.getValue(WaveNumber));
    input.write8(element.param8.getValue(VoiceElementParam8::kWaveSelect));
    execJob(job, input);
}

} // namespace

ContentChangeUpdater::ContentChangeUpdater(ModelSrv::ModelLeavesBase<unsigned char>& selection, JobReceiver& reflect)
    : m_reflect(reflect)
{
    watch(selection);
}

void ContentChangeUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>&, unsigned char value, unsigned index)
{
    if (index != ContentNumber)
        return;
    EvtSrv::MemoryHolder input(JobInputSize);
    input.write32(value);
    input.write8(1);
    execJob(m_reflect, input);
}

ProgramChangeUpdater::ProgramChangeUpdater(MultiParameterModel& multi, JobReceiver& voiceReflect,
                                           const GeneralStateManagementTool& generalState)
    : m_voiceReflect(voiceReflect), m_generalState(generalState)
{
    for (auto& part : multi.parts)
        watch(part.voice);
}

void ProgramChangeUpdater::setPort(EvtSrv::EventPort* port, unsigned client)
{
    m_port = port;
    m_client = client;
}

void ProgramChangeUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char value,
                                      unsigned index)
{
    // A new bank alone loads nothing. The program starts the loading, so the bank has to be set
    // before it.
    if (index != PartVoice::kProgramNumber)
        return;
    // The key holds MSB, LSB and program in one byte each: 63, 8 and 5 give 0x3F0805. The program
    // comes from the update itself.
    const unsigned voiceKey = parameters.getValue(PartVoice::kBankSelectMsb) << 16
                              | parameters.getValue(PartVoice::kBankSelectLsb) << 8 | value;
    const unsigned part = getParentNodeId(&parameters);
    // If the client has gone, the voice is loaded here.
    if (m_port && m_generalState.isVoiceState() && askClient(voiceKey, part))
        return;
    EvtSrv::MemoryHolder input(JobInputSize);
    input.write32(voiceKey);
    input.write32(part);
    // VoiceReflect reads this as endMuteAndSolo, so mute and solo end with a program change.
    input.write8(1);
    execJob(m_voiceReflect, input);
}

bool ProgramChangeUpdater::askClient(unsigned voiceKey, unsigned part)
{
    EvtSrv::MemoryHolder request(JobInputSize);
    // The request starts with the type of the job to run; what follows is the same input as in the
    // direct call.
    request.write32(EvtTyp_ReflectOfVoice);
    request.write32(voiceKey);
    request.write32(part);
    request.write8(1);
    // A result other than success makes execUpdate load the voice itself.
    return m_port->sendClientPort(m_client, EvtTyp_StopAll, &request, nullptr, EvtSrv::EvtBehave_Void)
           == EvtSrv::EventResult_Success;
}

WaveSelectChangeUpdater::WaveSelectChangeUpdater(VoiceParameterModelMap& voices, JobReceiver& waveformReflect)
    : m_waveformReflect(waveformReflect)
{
    for (unsigned part = 0; part < voices.getPartSum(); ++part)
        for (auto& element : voices.parts(part).elements)
            watch(element.param8);
}

void WaveSelectChangeUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned char>& parameters, unsigned char,
                                         unsigned index)
{
    if (index == VoiceElementParam8::kWaveSelect)
        reflectWaveform(m_waveformReflect, parameters);
}

WaveNumberChangeUpdater::WaveNumberChangeUpdater(VoiceParameterModelMap& voices, JobReceiver& waveformReflect)
    : m_waveformReflect(waveformReflect)
{
    // The wave number is a 16-bit parameter and the select an 8-bit one, so each needs its own
    // updater. Both start the same job.
    for (unsigned part = 0; part < voices.getPartSum(); ++part)
        for (auto& element : voices.parts(part).elements)
            watch(element.param16);
}

void WaveNumberChangeUpdater::execUpdate(ModelSrv::ModelLeavesBase<unsigned short>& parameters, unsigned short,
                                         unsigned index)
{
    if (index == WaveNumber)
        reflectWaveform(m_waveformReflect, parameters);
}

} // namespace CMA
