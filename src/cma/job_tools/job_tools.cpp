/*
 * Stores references to the servers and tools it is given and copies none of them, so they must
 * live longer than this object.
 */
#include "cma/job_tools/job_tools.h"

namespace CMA {

JobTools::JobTools(CoreModelServer& models, OutputControl& output, SendMessageTools& messages,
                   RecevedMidiCtrlManagementTool& receivedControl, ContSrv::Work& work,
                   EvtSrv::EventPortManager* manager)
    : m_models(models), m_output(output), m_messages(messages), m_receivedControl(receivedControl), m_work(work),
      m_manager(manager)
{
}

JobTools::~JobTools() = default;

} // namespace CMA
