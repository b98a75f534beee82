/*
 * Passes a state request to the state machine and returns its answer, or 2 without one.
 */
#include "cma/assistant/state_tools.h"

namespace CMA {

unsigned GeneralStateManagementTool::requestState(StmcSrv::StateType state, bool flag)
{
    constexpr unsigned noStateMachine = 2;
    return m_stateMachine ? m_stateMachine->changeStateReservedToManager(state, flag) : noStateMachine;
}

} // namespace CMA
