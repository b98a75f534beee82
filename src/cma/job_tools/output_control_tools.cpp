#include "cma/job_tools/job_tools.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

// Changes the mark without a notification. During a compare, the model refuses "stored", because the edited sound is
// still kept then.
void JobTools::markMulti(EditMode mode)
{
    getAdditionalModel().multi.param8.setValue(mode, AdditionalMultiParam8::kModeEditCompare, false);
}

void JobTools::markPart(unsigned part, EditMode mode)
{
    getAdditionalModel().voice.parts[part].param8.setValue(mode, AdditionalVoicePartParam8::kModeEditCompare, false);
}

void JobTools::turnoffAllArpeggioSwitch()
{
    for (auto& part : getArpeggioModel().parts)
        part.param8.setValue(0, ArpeggioPartParam8::kSwitch, true);
}

void JobTools::turnoffMultiMutoSoloSwitch()
{
    auto& multi = getAdditionalModel().multi;
    multi.param8.setValue(0, AdditionalMultiParam8::kSoloSwitch, true);
    for (auto& part : multi.parts)
        part.param8.setValue(0, AdditionalMuteParam8::kMuteSwitch, true);
}

void JobTools::turnoffVoiceMutoSoloSwitch(unsigned part)
{
    auto& voice = getAdditionalModel().voice.parts[part];
    voice.param8.setValue(0, AdditionalVoicePartParam8::kSoloSwitch, true);
    for (auto& element : voice.elements)
        element.param8.setValue(0, AdditionalMuteParam8::kMuteSwitch, true);
}

void JobTools::turnoffAssignableFuncSwitch(unsigned part)
{
    auto& switches = getAdditionalModel().asgnSw.parts[part].param8;
    switches.setValue(0, AdditionalAsgnSwParam8::kSw1, true);
    switches.setValue(0, AdditionalAsgnSwParam8::kSw2, true);
}

void JobTools::resetControllers()
{
    m_messages.sendTgTuningResetAll();
    for (unsigned part = 0; part < 5; ++part)
        turnoffAssignableFuncSwitch(part);
}

void JobTools::changeoverControllerReset(unsigned char part, bool restore)
{
    const OutputGroupScope followUp(m_output.groupId, OutputGroup::FollowUp);
    notifyControllerReset(restore);
    if (restore)
        return;
    m_messages.sendTgTuningReset(part);
    turnoffAssignableFuncSwitch(part);
}

void JobTools::changeoverControllerReset(bool restore)
{
    notifyControllerReset(restore);
    if (!restore)
        resetControllers();
}

// Notifies the updaters of a value without storing it.
void JobTools::notifyControllerReset(bool restore)
{
    auto& settings = getSystemModel().system.param8;
    const unsigned char value = restore ? settings.getValue(SystemParam8::kControllerReset) : 1;
    settings.notifyUpdatersWithValue(value, SystemParam8::kControllerReset, false);
}

void JobTools::setClientPort(EvtSrv::EventPort* port, unsigned client)
{
    m_clientPort = port;
    m_client = client;
}

void JobTools::askClient(JobEvent event)
{
    if (!m_clientPort)
        return;
    EvtSrv::MemoryHolder input(996);
    EvtSrv::MemoryHolder answer(996);
    m_clientPort->sendClientPort(m_client, event, &input, &answer, EvtSrv::EvtBehave_Void);
}

void JobTools::sendStoreCommand(unsigned char part, unsigned char bankLsb, unsigned char program)
{
    if (currentGroupId() == OutputGroup::Edit)
        m_messages.sendRemoteCommand3(part, bankLsb, program);
}

void JobTools::sendSystemStoreCommand()
{
    if (currentGroupId() == OutputGroup::Edit)
        m_messages.sendRemoteCommand7();
}

void JobTools::sendVoiceInitCommand()
{
    if (isVoiceState())
        m_messages.sendRemoteCommand5();
}

} // namespace CMA
