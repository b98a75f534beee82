#pragma once

#include "com/api.h"

namespace StmcSrv {

using StateType = unsigned;

inline constexpr StateType StateTyp_Void = 0;
inline constexpr StateType StateTyp_GeneralMain = 1;
inline constexpr StateType StateTyp_GeneralVoice = 2;
inline constexpr StateType StateTyp_GeneralMulti = 3;
inline constexpr StateType StateTyp_GeneralDemo = 4;

// Knows the state that was set last.
class KV_API StateMachineBase {
public:
    virtual ~StateMachineBase() = default;

    // Sets the state, for any caller. The flag has no effect. Returns 1.
    unsigned changeStateReservedToManager(StateType state, bool flag);
    StateType getCurrentState() const { return m_state; }

private:
    StateType m_state = StateTyp_Void;
};

class KV_API StateMachine : public StateMachineBase {};

} // namespace StmcSrv
