#pragma once

#include <array>
#include <optional>

#include "com/api.h"

namespace CMA {

// Knows which parts hold the device's eight insertion units.
class KV_API InsertionUnitManagementTool {
public:
    static constexpr unsigned Free = 127; // stands in the place of a part's number

    InsertionUnitManagementTool() { m_parts.fill(Free); }

    std::optional<unsigned> findUnitOfPart(unsigned part) const;
    std::optional<unsigned> findFreeUnit() const { return findUnitOfPart(Free); }
    unsigned getPartOfUnit(unsigned unit) const { return m_parts.at(unit); }
    // Units have the same numbers in the editor and in the tone generator.
    unsigned getUnitNumber(unsigned unit) const { return unit; }
    unsigned getTgUnitNumber(unsigned unit) const { return unit; }
    void assignUnit(unsigned unit, unsigned part) { m_parts.at(unit) = part; }

private:
    std::array<unsigned, 8> m_parts;
};

} // namespace CMA
