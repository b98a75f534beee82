#include "cma/assistant/assistant.h"

#include <algorithm>

#include "cma/assistant/contents_work.h"
#include "cma/assistant/effect_meter_tool.h"
#include "cma/assistant/physical_controllers.h"
#include "cma/assistant/updater_wiring.h"
#include "cma/jobs/standard_jobs.h"
#include "cma/receiving/system_exclusive_holder.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/debug.h"

namespace CMA {

Assistant::Assistant(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification, SendMessageBridge* bridge,
                     StmcSrv::StateMachine* stateMachine, bool ownsBridge)
    : EventPort(manager), m_ownedBridge(ownsBridge ? bridge : nullptr), m_models(manager, specification),
      m_output(*bridge, stateMachine, m_models.getSystemModel().system.param8),
      m_receivedControl(specification.voice.partSum), m_work(new ContentsWork(manager, ContSrv::cmsName)),
      m_jobTools(new JobTools(m_models, m_output, m_messages, m_receivedControl, *m_work, manager)),
      m_jobs(new StandardJobs(m_jobTools.get())), m_updaters(new UpdaterWiring(m_context))
{
    makePublic(CmaEventPortName);
    m_jobs->setPartVoiceUpdater(&m_updaters->getPartVoiceUpdater());
    m_models.createCorrectUpdaters(m_output.groupId);
    m_models.createProgramChangeUpdater(m_jobs->getVoiceReflect(), m_output.generalState);
    m_models.createWaveSelectChangeUpdater(m_jobs->getWaveformReflect());
    m_models.createWaveNumberChangeUpdater(m_jobs->getWaveformReflect());
    m_output.deviceId.attach();
    m_work->attach(m_jobs->getSystemReflect(), m_jobs->getUserWaveformReload(), m_output, m_models);
    m_controllers = std::make_unique<PhysicalControllers>(*this);
    for (auto& part : getMultiModel().parts)
        part.voice.addUpdater(&bankSelectTool(part.getId()));
    m_received = std::make_unique<SystemExclusiveHolder>(m_output.generalState);
    for (unsigned i = 0; i < m_effectMeters.size(); ++i)
        m_effectMeters[i] = std::make_unique<AnxMonitorManagementTool>(getAdditionalModel().anx.monitor[i], m_models,
                                                                       m_messages, m_output.generalState);
}

Assistant::~Assistant()
{
    makeLocal();
    for (auto& part : getMultiModel().parts)
        part.voice.removeUpdater(&bankSelectTool(part.getId()));
}

ContSrv::Work* Assistant::getWork()
{
    return m_work.get();
}

void Assistant::cycleAnxMonitoring()
{
    for (const auto& meter : m_effectMeters)
        meter->cycle();
}

// The groups here are message sources. Only a few of them have a name (MessageSource), and the owners have none.
unsigned Assistant::ownerIdFromGroupId(unsigned groupId)
{
    switch (groupId) {
    case 1:
    case 2:
        return 2;
    case 4:
        return 1;
    case 11:
    case 12:
    case 17:
    case 18:
        return 3;
    case 25:
    case 26:
    case 27:
    case 28:
        return 0;
    default:
        return 8;
    }
}

void Assistant::enableMultiParamCorrectAndProgramChange(bool enable)
{
    m_models.enableMultiCommonCorrect(enable);
    auto& multi = getMultiModel();
    ModelSrv::ModelParameters<unsigned short>* const effects[] = {
        &multi.reverb.param16, &multi.chorus.param16, &multi.masterEffect.param16, &multi.insertion.blocks[0].param16,
        &multi.insertion.blocks[1].param16};
    for (auto* effect : effects)
        effect->getSpecification().enableLink(enable);
    if (enable) {
        for (auto* effect : effects)
            effect->sendInitialize(&multi);
    }
    m_models.enableMultiPartCorrect(enable);
    m_models.enableProgramChange(enable);
}

EvtSrv::_EventResult Assistant::receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                            EvtSrv::MemoryHolder* out)
{
    constexpr unsigned resultOffset = EvtSrv::MemoryHolder::HeaderSize;
    if (out)
        out->write32(0);
    const auto answer = [&](JOB::Result result) {
        if (out)
            out->getData()[resultOffset] = static_cast<unsigned char>(result);
        return EvtSrv::EventResult_Success;
    };
    const auto run = [&](const auto& jobs) {
        for (const auto& job : jobs) {
            const JOB::Result result = job->receiveEvent(event, in, out);
            if (result != JOB::NotHandled)
                return result;
        }
        return JOB::NotHandled;
    };

    JOB::Result result = run(m_jobs->getGeneralJobs());
    if (result == JOB::NotHandled)
        result = run(m_bulkJobs);
    if (result != JOB::NotHandled)
        return answer(result);

    showJobResult(0);
    result = run(m_jobs->getStoreJobs());
    if (result == JOB::Success) {
        showJobResult(1);
    } else if (result != JOB::NotExecuted) {
        UDebug::dumpError("CMA::Assistant::receiveMain: The event(job) Unknown error. \n");
        showJobResult(2);
    }
    return result == JOB::NotHandled ? EvtSrv::EventResult_NotHandled : answer(result);
}

// The editor's pages watch this value.
void Assistant::showJobResult(unsigned char execute)
{
    auto& editor = getAdditionalModel();
    editor.dialogResult.param8.setValue(execute, AdditionalDialogResultParam8::kExecute, true);
    editor.flush(0);
}

bool Assistant::getJobReceiver(unsigned event, std::vector<JobReceiver*>& receivers)
{
    JobReceiver* job = findJob(event);
    if (job)
        receivers.push_back(job);
    return job;
}

JobReceiver* Assistant::findJob(unsigned event)
{
    for (const auto* jobs : {&m_jobs->getGeneralJobs(), &m_jobs->getStoreJobs()}) {
        for (const auto& job : *jobs) {
            if (job->eventType() == event)
                return job.get();
        }
    }
    const auto job = std::ranges::find(m_bulkJobs, event, &JobReceiver::eventType);
    return job == m_bulkJobs.end() ? nullptr : *job;
}

void Assistant::receiveConnection(const char* client, EvtSrv::MemoryHolder* payload)
{
    EventPort::receiveConnection(client, payload);
    if (!client || std::string_view(client) != CmaToMmsEventPortName || m_client != NoClient)
        return;
    m_client = getClientPortIndex(client);
    m_models.setProgramChangePort(this, m_client);
    m_jobTools->setClientPort(this, m_client);
}

} // namespace CMA
