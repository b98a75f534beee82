#pragma once

#include <optional>

#include "com/api.h"
#include "system_service/state_machine.h"

namespace CMA {

// Knows whether the device plays a voice, a multi or a demo.
class KV_API GeneralStateManagementTool {
public:
    // The state machine may be null. It is not deleted here.
    explicit GeneralStateManagementTool(StmcSrv::StateMachine* stateMachine) : m_stateMachine(stateMachine) {}

    StmcSrv::StateType currentState() const { return m_state; }
    void setCurrentState(StmcSrv::StateType state) { m_state = state; }
    bool isVoiceState() const { return m_state == StmcSrv::StateTyp_GeneralVoice; }
    bool isMultiState() const { return m_state == StmcSrv::StateTyp_GeneralMulti; }
    bool isDemoState() const { return m_state == StmcSrv::StateTyp_GeneralDemo; }

    // The number of the state in device messages. Nothing before the first mode is chosen.
    std::optional<unsigned char> deviceMode() const;

    // Ask the state machine for another state, and return its result, or 2 if there is no state machine.
    unsigned requestVoiceState(bool flag) { return requestState(StmcSrv::StateTyp_GeneralVoice, flag); }
    unsigned requestMultiState(bool flag) { return requestState(StmcSrv::StateTyp_GeneralMulti, flag); }
    unsigned requestDemoState(bool flag) { return requestState(StmcSrv::StateTyp_GeneralDemo, flag); }

private:
    unsigned requestState(StmcSrv::StateType state, bool flag);

    StmcSrv::StateMachine* m_stateMachine;
    StmcSrv::StateType m_state = StmcSrv::StateTyp_GeneralMain;
};

// Work during which updaters behave differently.
namespace Action {
enum : unsigned {
    BulkTransmission = 0x01,
    WaveformBulkTransmission = 0x02,
    MultiReflect = 0x08,
    VoiceReflect = 0x10,
    AnyReflect = 0x3C,
    KnobValuesSentAgain = 0x40,
    KnobValuesOnlyStored = 0x80,
};
}

// Knows which actions are under way.
class KV_API ActionStateManagementTool {
public:
    void setAction(unsigned mask) { m_actions |= mask; }
    // Ends the actions of the mask that are under way, and begins the others.
    void toggleAction(unsigned mask) { m_actions ^= mask; }
    bool isActionActive(unsigned mask) const { return (m_actions & mask) != 0; }
    bool isActionState(unsigned actions) const { return m_actions == actions; }

private:
    unsigned m_actions = 0;
};

// An action that is under way as long as this object lives. It may be nested.
class ActionScope {
public:
    ActionScope(ActionStateManagementTool& tool, unsigned action)
        : m_tool(tool), m_begun(tool.isActionActive(action) ? 0 : action)
    {
        m_tool.setAction(m_begun);
    }
    ~ActionScope() { m_tool.toggleAction(m_begun); }
    ActionScope(const ActionScope&) = delete;
    ActionScope& operator=(const ActionScope&) = delete;

private:
    ActionStateManagementTool& m_tool;
    unsigned m_begun;
};

} // namespace CMA
