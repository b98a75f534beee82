#pragma once

#include "cma/foundation/insertion_unit_tool.h"
#include "cma/models/additional_parameter_model.h"
#include "cma/models/arpeggio_parameter_model.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/models/system_parameter_model.h"
#include "cma/models/voice_parameter_model_map.h"
#include "cma/models/wave_parameter_model.h"
#include "system_service/state_machine.h"

namespace CMA {

// How many of everything the device has.
struct CoreModelSpec {
    MultiModelSpec multi;
    VoiceModelSpec voice;
    WaveformModelSpec waveform{1, 1, 1};
    SystemModelSpec system;
};

// One set of all models of the device: the live one, or one for a job's own use.
class KV_API CoreModel {
public:
    virtual ~CoreModel() = default;

    virtual MultiParameterModel& getMultiModel() = 0;
    virtual VoiceParameterModel& getVoiceModel(unsigned part) = 0;
    virtual VoiceParameterModelMap& getVoiceModels() = 0;
    virtual WaveParameterModel& getWaveformModel() = 0;
    virtual ArpeggioParameterModel& getArpeggioModel() = 0;
    virtual SystemParameterModel& getSystemModel() = 0;
    virtual AdditionalParameterModel& getAdditionalModel() = 0;
    virtual InsertionUnitManagementTool& getInsertionUnitTool() = 0;

    // The state is only kept here, and changing it has no effect on the models.
    void setCurrentState(StmcSrv::StateType state) { m_state = state; }
    StmcSrv::StateType getCurrentState() const { return m_state; }

    // Switch loading for a part's voice and all that plays with it, or for everything. While it is off, loaded values
    // are ignored.
    void enableUpdates(unsigned part, bool enable);
    void enableAllUpdates(bool enable);

    // Switch off the updaters that load sounds or correct values, while you set values that belong together.
    virtual void enableMultiChange(bool) {}
    virtual void enableDemoChange(bool) {}
    virtual void enableProgramChange(bool) {}
    virtual void enableWaveChange(bool) {}
    virtual void enableVoiceTypeChange(bool) {}
    virtual void enableMultiCommonCorrect(bool) {}
    virtual void enableMultiPartCorrect(bool) {}
    virtual void enableVoiceCommonCorrect(bool) {}
    virtual void enableVoiceElementCorrect(bool) {}
    virtual void enableMasterEqCorrect(bool) {}

private:
    StmcSrv::StateType m_state = StmcSrv::StateTyp_Void;
};

} // namespace CMA
