#include "cma/assistant/assistant.h"

namespace CMA {

void Assistant::changeState(StmcSrv::StateType state, StmcSrv::StateType)
{
    m_output.generalState.setCurrentState(state);
}

void Assistant::leaveVoiceState() {}

void Assistant::leaveMultiState() {}

void Assistant::enterVoiceState() {}

void Assistant::enterMultiState() {}

} // namespace CMA
