#include "cma/client/client_interface.h"

#include "cma/assistant/assistant.h"
#include "cma/models/model_names.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

void writeField(EvtSrv::MemoryHolder& input, unsigned value)
{
    input.write32(value);
}
void writeField(EvtSrv::MemoryHolder& input, unsigned short value)
{
    input.write16(value);
}
void writeField(EvtSrv::MemoryHolder& input, unsigned char value)
{
    input.write8(value);
}
void writeField(EvtSrv::MemoryHolder& input, bool value)
{
    input.write8(value);
}

} // namespace

ClientInterface::ClientInterface(EvtSrv::EventPortManager* manager, const char* name) : EventPort(manager)
{
    connect(CmaEventPortName, name, nullptr);
}

template <class... Fields> JOB::Result ClientInterface::sendJob(JobEvent event, bool wait, Fields... fields)
{
    EvtSrv::MemoryHolder answer(996);
    return sendJob(event, wait ? &answer : nullptr, fields...);
}

template <class... Fields>
JOB::Result ClientInterface::sendJob(JobEvent event, EvtSrv::MemoryHolder* answer, Fields... fields)
{
    EvtSrv::MemoryHolder input(996);
    (writeField(input, fields), ...);
    const EvtSrv::_EventResult sent = sendServerPort(event, &input, answer, EvtSrv::EvtBehave_Void);
    std::uint8_t result = 0;
    if (!answer || sent != EvtSrv::EventResult_Success || !answer->read8(result))
        return static_cast<JOB::Result>(sent);
    return static_cast<JOB::Result>(result);
}

JOB::Result ClientInterface::reflectMulti(unsigned char number, bool wait)
{
    return sendJob(EvtTyp_ReflectOfMulti, wait, unsigned(ContSrv::ContType_Multi), unsigned(number), true);
}

JOB::Result ClientInterface::reflectPresetMulti(unsigned short number, bool wait)
{
    return sendJob(EvtTyp_ReflectOfMulti, wait, unsigned(ContSrv::ContType_MultiTemplate), unsigned(number), true);
}

JOB::Result ClientInterface::reflectInitialMulti(unsigned short number, bool wait)
{
    return sendJob(EvtTyp_ReflectOfMulti, wait, unsigned(ContSrv::ContType_InitTemplate), unsigned(number), true);
}

JOB::Result ClientInterface::reflectMultiCommon(unsigned char number, bool compare, bool wait)
{
    return sendJob(EvtTyp_ReflectOfMultiCommonBlock, wait, unsigned(number), compare, true);
}

JOB::Result ClientInterface::reflectMultiPart(unsigned char part, bool compare, bool wait)
{
    return sendJob(EvtTyp_ReflectOfMultiPartBlock, wait, part, compare);
}

JOB::Result ClientInterface::reflectDemoCommon(unsigned char number, bool wait)
{
    return sendJob(EvtTyp_ReflectOfDemoCommonBlock, wait, unsigned(number), true);
}

JOB::Result ClientInterface::reflectDemoPart(unsigned char part, bool wait)
{
    return sendJob(EvtTyp_ReflectOfDemoPartBlock, wait, part);
}

JOB::Result ClientInterface::reloadUserWaveform()
{
    return sendJob(EvtTyp_UserWaveformReload, false);
}

JOB::Result ClientInterface::reflect(EvtSrv::MemoryHolder* message)
{
    std::uint32_t event = 0;
    if (!message || message->seek(EvtSrv::MemoryHolder::HeaderSize, 0) != 0 || !message->read32(event))
        return JOB::NoInputData;
    if (event != EvtTyp_ReflectOfVoice)
        return JOB::NotExecuted;
    std::uint32_t number = 0;
    std::uint32_t part = 0;
    std::uint8_t endMuteAndSolo = 0;
    if (!message->read32(number) || !message->read32(part) || !message->read8(endMuteAndSolo))
        return JOB::NoInputData;
    return sendJob(EvtTyp_ReflectOfVoice, false, number, part, endMuteAndSolo != 0);
}

JOB::Result ClientInterface::getVoiceContentsNumber(unsigned char multi, unsigned char part, unsigned& number)
{
    EvtSrv::MemoryHolder answer(996);
    const JOB::Result result = sendJob(EvtTyp_GetProgramNumberForAppointPart, &answer,
                                       unsigned(ContSrv::ContType_Multi), unsigned(multi), unsigned(part));
    std::uint32_t found = 0;
    answer.seek(EvtSrv::MemoryHolder::HeaderSize + 4, 0); // the result takes as much room as a number
    number = answer.read32(found) ? found : ContSrv::ContentNumber_Void;
    return result;
}

JOB::Result ClientInterface::storeUtility()
{
    return sendJob(EvtTyp_StoreOfSystem, true);
}

JOB::Result ClientInterface::storeMix(unsigned char number, bool copyMixingVoices, bool wait)
{
    return sendJob(EvtTyp_StoreOfMix, wait, number, copyMixingVoices);
}

JOB::Result ClientInterface::storeVoice(unsigned char bank, unsigned char number)
{
    if (bank >= voiceBankSum)
        return JOB::InvalidArgument;
    const BankSelect& select = voiceBankSelTable[bank];
    return sendJob(EvtTyp_StoreOfVoice, true, select.msb, select.lsb, number);
}

JOB::Result ClientInterface::storeMixVoice(unsigned part, unsigned char bank, unsigned char number)
{
    if (bank >= voiceBankSum)
        return JOB::InvalidArgument;
    const BankSelect& select = voiceBankSelTable[bank];
    return sendJob(EvtTyp_StoreOfMixVoice, true, part, select.msb, select.lsb, number);
}

JOB::Result ClientInterface::jobMixInit(bool all, bool gm, bool common, unsigned short parts, unsigned char audioInputs)
{
    return sendJob(EvtTyp_JobMixInit, false, all, gm, common, parts, audioInputs);
}

JOB::Result ClientInterface::jobVoiceInitNormal(bool all, bool withWave, bool common, unsigned char elements)
{
    return sendJob(EvtTyp_JobVoiceInit_Normal, true, all, withWave, common, elements);
}

JOB::Result ClientInterface::jobVoiceInitDrum(bool all, bool withWave, bool common, bool oneKey, unsigned char key)
{
    return sendJob(EvtTyp_JobVoiceInit_Drum, true, all, withWave, common, oneKey, key);
}

void ClientInterface::beginComparisonOfMulti()
{
    getAddModel().multi.param8.setValue(1, AdditionalMultiParam8::kStoreCompareFlag, false);
}

void ClientInterface::reflectMultiForComparison(unsigned char number)
{
    getAddModel().multi.param8.setValue(number, AdditionalMultiParam8::kProgramNumber, true);
}

void ClientInterface::finishComparisonOfMulti()
{
    getAddModel().multi.param8.setValue(0, AdditionalMultiParam8::kStoreCompareFlag, false);
}

JOB::Result ClientInterface::changeComparisonOfMulti(unsigned char on, bool wait)
{
    if (on > 1) {
        UDebug::dumpDummy("< CMA::ClientInterface::changeComparisonOfMulti > Argument Error.\n");
        return JOB::InvalidArgument;
    }
    return sendJob(EvtTyp_RecallCompareOfMultiAtPreStore, wait, on);
}

JOB::Result ClientInterface::beginComparisonOfVoice(unsigned part, bool wait)
{
    getAddModel().voice.parts[part].param8.setValue(1, AdditionalVoicePartParam8::kStoreCompareFlag, false);
    return sendJob(EvtTyp_RecallCompareOfVoiceAtPreStore, wait, true, part);
}

JOB::Result ClientInterface::reflectVoiceForComparison(unsigned char msb, unsigned char lsb, unsigned char program,
                                                       unsigned part, bool wait)
{
    return sendJob(EvtTyp_ReflectOfVoiceAtPreStore, wait, msb, lsb, program, part, true);
}

JOB::Result ClientInterface::finishComparisonOfVoice(unsigned part, bool wait)
{
    const JOB::Result result = sendJob(EvtTyp_RecallCompareOfVoiceAtPreStore, wait, false, part);
    getAddModel().voice.parts[part].param8.setValue(0, AdditionalVoicePartParam8::kStoreCompareFlag, false);
    return result;
}

template <class Model> Model& ClientInterface::getModel(OwnedModel<Model>& model, const std::string& name)
{
    if (!model) {
        auto* root = ModelSrv::ModelRoot::getModelClientProxy(getEventPortManager(), name.c_str());
        model.reset(static_cast<Model*>(root));
    }
    return *model;
}

AdditionalParameterModel& ClientInterface::getAddModel()
{
    return getModel(m_additional, modelNames::additional);
}

SystemParameterModel& ClientInterface::getSysModel()
{
    return getModel(m_system, modelNames::system);
}

MultiParameterModel& ClientInterface::getMltModel()
{
    return getModel(m_multi, modelNames::multi);
}

ArpeggioParameterModel& ClientInterface::getArpModel()
{
    return getModel(m_arpeggio, modelNames::arpeggio);
}

VoiceParameterModel& ClientInterface::getVceModel(unsigned part)
{
    return getModel(m_voices[part & 0x0F], modelNames::voice(part & 0x0F));
}

} // namespace CMA
