#pragma once

#include "cma/models/core_model.h"
#include "cma/updaters/send_message_tools.h"

namespace CMA {

// Shows the levels within a modelled effect: the editor chooses the effect and the kind of meter in the monitor's
// parameters, and finds two levels there as long as the monitor is on.
class KV_API AnxMonitorManagementTool : public ModelSrv::ModelUpdater<unsigned char> {
public:
    using MonitorNode = AdditionalParameterModel::AnxNode::MonitorNode;

    AnxMonitorManagementTool(MonitorNode& monitor, CoreModel& models, SendMessageTools& messages,
                             const GeneralStateManagementTool& generalState);
    ~AnxMonitorManagementTool() override;

    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
    // Measures the levels again, at about every 50th call. Call it regularly.
    void cycle();

private:
    enum Kind : unsigned char { LevelMeter, GainReductionMeter, WahLamps, NoMeter };
    // The effect that is watched, in the numbers of the tone generator.
    struct Source {
        Kind kind = NoMeter;
        unsigned char unit = 0;
        unsigned char block = 0;
    };

    unsigned char get(unsigned index) const { return m_monitor.param8.getValue(index); }
    Source findSource() const;
    void measure(bool notify);
    unsigned char toSegment(Kind kind, unsigned short level) const;

    MonitorNode& m_monitor;
    CoreModel& m_models;
    SendMessageTools& m_messages;
    const GeneralStateManagementTool& m_generalState;
    unsigned char m_type = NoMeter;
    unsigned m_pausedCycles = 0;
    bool m_active = false;
};

} // namespace CMA
