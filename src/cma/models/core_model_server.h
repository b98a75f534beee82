/*
 * Owns one set of models and hands them out through the accessors of CoreModel, so that code
 * written for CoreModel can work on the live set. The constructor creates and starts the models,
 * so the accessors can be used as soon as it is done. They return plain references, which don't
 * keep a model alive.
 */
#pragma once

#include "cma/models/core_model.h"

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

private:
    // Destroying this object releases the model instead of deleting it, so a client that still
    // uses the model can outlast the server.
    OwnedModel<MultiParameterModel> m_multi;
    VoiceParameterModelMap m_voices;
    OwnedModel<WaveParameterModel> m_waveform;
    OwnedModel<ArpeggioParameterModel> m_arpeggio;
    OwnedModel<SystemParameterModel> m_system;
    OwnedModel<AdditionalParameterModel> m_additional;
    InsertionUnitManagementTool m_insertionUnits;
};

} // namespace CMA
