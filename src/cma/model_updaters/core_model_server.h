#pragma once

#include "cma/model_updaters/change_updaters.h"
#include "cma/model_updaters/correct_updaters.h"

namespace CMA {

// The live models, which clients find by their names.
class KV_API CoreModelServer : public CoreModel {
public:
    explicit CoreModelServer(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification = {});

    MultiParameterModel& getMultiModel() override { return *m_multi; }
    VoiceParameterModel& getVoiceModel(unsigned part) override { return m_voices.parts(part); }
    VoiceParameterModelMap& getVoiceModels() override { return m_voices; }
    WaveParameterModel& getWaveformModel() override { return *m_waveform; }
    ArpeggioParameterModel& getArpeggioModel() override { return *m_arpeggio; }
    SystemParameterModel& getSystemModel() override { return *m_system; }
    AdditionalParameterModel& getAdditionalModel() override { return *m_additional; }
    InsertionUnitManagementTool& getInsertionUnitTool() override { return m_insertionUnits; }

    // From this call on, parameters that depend on a changed one are corrected. Attach the updaters that send to the
    // device before it: when the device asks for a value, only the first updater of its set is called.
    void createCorrectUpdaters(GroupIdManagementTool& groupId);
    void createMultiChangeUpdater(JobReceiver& reflect);
    void createDemoChangeUpdater(JobReceiver& reflect);
    void createProgramChangeUpdater(JobReceiver& voiceReflect, const GeneralStateManagementTool& generalState);
    void createWaveSelectChangeUpdater(JobReceiver& waveformReflect);
    void createWaveNumberChangeUpdater(JobReceiver& waveformReflect);
    void setProgramChangePort(EvtSrv::EventPort* port, unsigned client);

    void enableMultiChange(bool enable) override;
    void enableDemoChange(bool enable) override;
    void enableProgramChange(bool enable) override;
    void enableWaveChange(bool enable) override;
    void enableVoiceTypeChange(bool enable) override;
    void enableMultiCommonCorrect(bool enable) override;
    void enableMultiPartCorrect(bool enable) override;
    void enableVoiceCommonCorrect(bool enable) override;
    void enableVoiceElementCorrect(bool enable) override;
    void enableMasterEqCorrect(bool enable) override;

private:
    OwnedModel<MultiParameterModel> m_multi;
    VoiceParameterModelMap m_voices;
    OwnedModel<WaveParameterModel> m_waveform;
    OwnedModel<ArpeggioParameterModel> m_arpeggio;
    OwnedModel<SystemParameterModel> m_system;
    OwnedModel<AdditionalParameterModel> m_additional;
    InsertionUnitManagementTool m_insertionUnits;

    std::optional<MultiChangeUpdater> m_multiChange;
    std::optional<DemoChangeUpdater> m_demoChange;
    std::optional<ProgramChangeUpdater> m_programChange;
    std::optional<WaveSelectChangeUpdater> m_waveSelectChange;
    std::optional<WaveNumberChangeUpdater> m_waveNumberChange;
    std::optional<VoiceTypeChangeUpdater> m_voiceTypeChange;
    std::optional<VoiceCommonCorrectUpdater> m_voiceCommonCorrect;
    std::optional<VoiceElementCorrectUpdater> m_voiceElementCorrect;
    std::optional<MultiCommonCorrectUpdater> m_multiCommonCorrect;
    std::optional<MultiPartCorrectUpdater> m_multiPartCorrect;
    std::optional<MasterEqCorrectUpdater> m_masterEqCorrect;
    std::optional<AuditionSwCorrectUpdater> m_auditionSwCorrect;
};

} // namespace CMA
