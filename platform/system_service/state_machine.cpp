#include "system_service/state_machine.h"

namespace StmcSrv {

unsigned StateMachineBase::changeStateReservedToManager(StateType state, bool)
{
    m_state = state;
    return 1;
}

} // namespace StmcSrv
