#pragma once

#include "com/api.h"

namespace StmcSrv {

using StateType = unsigned;

inline constexpr StateType StateTyp_Void = 0;
inline constexpr StateType StateTyp_GeneralMain = 1;
inline constexpr StateType StateTyp_GeneralVoice = 2;
inline constexpr StateType StateTyp_GeneralMulti = 3;
inline constexpr StateType StateTyp_GeneralDemo = 4;

// Keeps the state that was asked for last.
class KV_API StateMachineBase {
public:
    virtual ~StateMachineBase() = default;

    // Answers 1. The change takes place at once, whatever the flag says.
    unsigned changeStateReservedToManager(StateType state, bool flag);
    StateType getCurrentState() const { return m_state; }

private:
    StateType m_state = StateTyp_Void;
};

class KV_API StateMachine : public StateMachineBase {};

} // namespace StmcSrv
