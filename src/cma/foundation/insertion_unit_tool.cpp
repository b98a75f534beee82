#include "cma/foundation/insertion_unit_tool.h"

#include <algorithm>

namespace CMA {

std::optional<unsigned> InsertionUnitManagementTool::findUnitOfPart(unsigned part) const
{
    const auto found = std::ranges::find(m_parts, part);
    return found == m_parts.end() ? std::nullopt : std::optional<unsigned>(found - m_parts.begin());
}

} // namespace CMA
