#include "cma/foundation/received_control_tools.h"

namespace CMA {

void BankSelectManagementTool::update(ModelSrv::ModelPart*, unsigned char, unsigned index)
{
    constexpr unsigned programNumber = 2;
    if (index == programNumber)
        clear();
}

std::optional<unsigned short> RegisterdParameterManagementTool::getRpnNumber() const
{
    if (m_active != &m_rpn)
        return std::nullopt;
    return (m_rpn.msb & 0x7F) << 8 | (m_rpn.lsb & 0x7F);
}

void RegisterdParameterManagementTool::set(const Number& number, unsigned char& half, unsigned char value)
{
    half = value;
    m_active = number.msb != 0xFF && number.lsb != 0xFF ? &number : nullptr;
}

void RecevedMidiCtrlManagementTool::setReceivedPart(unsigned char part)
{
    if (part < m_partSum)
        m_part = part;
}

void RecevedMidiCtrlManagementTool::setBulkTarget(unsigned char first, unsigned char second)
{
    m_bulkTargetFirst = first;
    m_bulkTargetSecond = second;
}

} // namespace CMA
