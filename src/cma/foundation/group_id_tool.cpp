#include "cma/foundation/group_id_tool.h"

namespace CMA {

void GroupIdManagementTool::pushGroupId(unsigned id)
{
    const bool isSilent = id < OutputGroup::FirstInside || id == OutputGroup::Silent || id == OutputGroup::FollowUp;
    m_interrupted.push_back(m_current);
    m_current = {id, id == OutputGroup::Answer || (m_current.isSending && !isSilent)};
}

void GroupIdManagementTool::popGroupId()
{
    if (m_interrupted.empty())
        return;
    m_current = m_interrupted.back();
    m_interrupted.pop_back();
}

} // namespace CMA
