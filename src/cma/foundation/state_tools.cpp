#include "cma/foundation/state_tools.h"

namespace CMA {

unsigned GeneralStateManagementTool::requestState(StmcSrv::StateType state, bool flag)
{
    constexpr unsigned noStateMachine = 2;
    return m_stateMachine ? m_stateMachine->changeStateReservedToManager(state, flag) : noStateMachine;
}

std::optional<unsigned char> GeneralStateManagementTool::deviceMode() const
{
    switch (m_state) {
    case StmcSrv::StateTyp_GeneralVoice:
        return 0;
    case StmcSrv::StateTyp_GeneralMulti:
        return 5;
    case StmcSrv::StateTyp_GeneralDemo:
        return 6;
    default:
        return {};
    }
}

} // namespace CMA
