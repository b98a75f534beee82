#include "cma/model_updaters/core_model_server.h"

#include "cma/models/model_names.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

// Makes the updater if there is none yet.
template <class Updater, class... Arguments> void createOnce(std::optional<Updater>& updater, Arguments&... arguments)
{
    if (!updater)
        updater.emplace(arguments...);
}

template <class... Updaters> void enableExisting(bool enable, std::optional<Updaters>&... updaters)
{
    const auto enableOne = [enable](auto& updater) {
        if (updater)
            updater->enableExec(enable);
    };
    (enableOne(updaters), ...);
}

} // namespace

CoreModelServer::CoreModelServer(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification)
    : m_multi(new MultiParameterModel(manager, specification.multi)), m_voices(manager, specification.voice, true),
      m_waveform(new WaveParameterModel(manager, specification.waveform)),
      m_arpeggio(new ArpeggioParameterModel(manager)),
      m_system(new SystemParameterModel(manager, specification.system)),
      m_additional(new AdditionalParameterModel(manager))
{
    m_multi->startAsServer(modelNames::multi, false);
    m_voices.startAsServer();
    m_waveform->startAsServer(modelNames::wave, false);
    m_arpeggio->startAsServer(modelNames::arpeggio, false);
    m_system->startAsServer(modelNames::system, false);
    m_additional->startAsServer(modelNames::additional, false);

    m_system->initialize(true);
    m_multi->insertionSwitchAllOff();
    unsigned unit = 0;
    for (auto& part : m_multi->parts) {
        const unsigned char on = part.param8.getDefault(PartParam8::kInsertionSwitch);
        part.param8.setValue(on, PartParam8::kInsertionSwitch, true);
        if (on)
            m_insertionUnits.assignUnit(unit++, part.getId());
    }
    m_additional->initialize(false);
}

void CoreModelServer::createCorrectUpdaters(GroupIdManagementTool& groupId)
{
    createOnce(m_voiceTypeChange, m_voices);
    createOnce(m_voiceCommonCorrect, m_voices);
    createOnce(m_voiceElementCorrect, m_voices);
    createOnce(m_multiCommonCorrect, *m_multi);
    createOnce(m_multiPartCorrect, *m_multi, m_voices, groupId);
    createOnce(m_masterEqCorrect, *this);
    createOnce(m_auditionSwCorrect, *this);
}

void CoreModelServer::createMultiChangeUpdater(JobReceiver& reflect)
{
    createOnce(m_multiChange, *m_additional, reflect);
}

void CoreModelServer::createDemoChangeUpdater(JobReceiver& reflect)
{
    createOnce(m_demoChange, *m_additional, reflect);
}

void CoreModelServer::createProgramChangeUpdater(JobReceiver& voiceReflect,
                                                 const GeneralStateManagementTool& generalState)
{
    createOnce(m_programChange, *m_multi, voiceReflect, generalState);
}

void CoreModelServer::createWaveSelectChangeUpdater(JobReceiver& waveformReflect)
{
    createOnce(m_waveSelectChange, m_voices, waveformReflect);
}

void CoreModelServer::createWaveNumberChangeUpdater(JobReceiver& waveformReflect)
{
    createOnce(m_waveNumberChange, m_voices, waveformReflect);
}

void CoreModelServer::setProgramChangePort(EvtSrv::EventPort* port, unsigned client)
{
    if (m_programChange)
        m_programChange->setPort(port, client);
}

void CoreModelServer::enableMultiChange(bool enable)
{
    enableExisting(enable, m_multiChange, m_multiCommonCorrect, m_multiPartCorrect);
}

void CoreModelServer::enableDemoChange(bool enable)
{
    enableExisting(enable, m_demoChange);
}

void CoreModelServer::enableProgramChange(bool enable)
{
    enableExisting(enable, m_programChange, m_voiceCommonCorrect);
}

void CoreModelServer::enableWaveChange(bool enable)
{
    enableExisting(enable, m_waveSelectChange, m_waveNumberChange);
}

void CoreModelServer::enableVoiceTypeChange(bool enable)
{
    enableExisting(enable, m_voiceTypeChange);
}

void CoreModelServer::enableMultiCommonCorrect(bool enable)
{
    enableExisting(enable, m_multiCommonCorrect, m_masterEqCorrect);
}

void CoreModelServer::enableMultiPartCorrect(bool enable)
{
    enableExisting(enable, m_multiPartCorrect);
}

void CoreModelServer::enableVoiceCommonCorrect(bool enable)
{
    enableExisting(enable, m_voiceCommonCorrect);
}

void CoreModelServer::enableVoiceElementCorrect(bool enable)
{
    enableExisting(enable, m_voiceElementCorrect);
}

void CoreModelServer::enableMasterEqCorrect(bool enable)
{
    enableExisting(enable, m_masterEqCorrect);
}

} // namespace CMA
