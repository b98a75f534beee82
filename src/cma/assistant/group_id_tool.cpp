/*
 * Keeps the current group id and stacks the interrupted ones, so nested pushes unwind in reverse
 * order; a surplus pop changes nothing.
 */
#include "cma/assistant/group_id_tool.h"

namespace CMA {

void GroupIdManagementTool::pushGroupId(unsigned id)
{
    m_interrupted.push_back(m_current);
    m_current = id;
}

void GroupIdManagementTool::popGroupId()
{
    if (m_interrupted.empty())
        return;
    m_current = m_interrupted.back();
    m_interrupted.pop_back();
}

} // namespace CMA
