#pragma once

#include <optional>

#include "cma/model_updaters/correct_updaters.h"

namespace CMA {

// Models for one job, which no client can find. Each model is made when it is first asked for.
class KV_API TemporaryCoreModel : public CoreModel {
public:
    explicit TemporaryCoreModel(EvtSrv::EventPortManager* manager, const CoreModelSpec& specification = {});

    MultiParameterModel& getMultiModel() override;
    VoiceParameterModel& getVoiceModel(unsigned part) override { return m_voices.parts(part); }
    VoiceParameterModelMap& getVoiceModels() override { return m_voices; }
    WaveParameterModel& getWaveformModel() override;
    ArpeggioParameterModel& getArpeggioModel() override;
    SystemParameterModel& getSystemModel() override;
    AdditionalParameterModel& getAdditionalModel() override;
    // The first call gives units to all parts that use the insertion effects.
    InsertionUnitManagementTool& getInsertionUnitTool() override;

    void enableVoiceTypeChange(bool enable) override { m_voiceTypeChange.enableExec(enable); }

private:
    EvtSrv::EventPortManager* m_manager;
    CoreModelSpec m_specification;
    OwnedModel<MultiParameterModel> m_multi;
    VoiceParameterModelMap m_voices;
    VoiceTypeChangeUpdater m_voiceTypeChange{m_voices};
    OwnedModel<WaveParameterModel> m_waveform;
    OwnedModel<ArpeggioParameterModel> m_arpeggio;
    OwnedModel<SystemParameterModel> m_system;
    OwnedModel<AdditionalParameterModel> m_additional;
    std::optional<InsertionUnitManagementTool> m_insertionUnits;
};

} // namespace CMA
