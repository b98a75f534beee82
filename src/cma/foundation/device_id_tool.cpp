#include "cma/foundation/device_id_tool.h"

namespace CMA {

namespace {

constexpr unsigned DeviceNumber = 43;

}

DeviceIdManagementTool::DeviceIdManagementTool(ModelSrv::ModelParameters<unsigned char>& systemParameters)
    : m_systemParameters(systemParameters), m_deviceNumber(systemParameters.getValue(DeviceNumber))
{
}

DeviceIdManagementTool::~DeviceIdManagementTool()
{
    if (m_attached)
        m_systemParameters.removeUpdater(this);
}

void DeviceIdManagementTool::attach()
{
    if (!m_attached)
        m_systemParameters.addUpdater(this, true);
    m_attached = true;
}

void DeviceIdManagementTool::update(ModelSrv::ModelPart*, unsigned char value, unsigned index)
{
    if (index == DeviceNumber)
        m_deviceNumber = value;
}

} // namespace CMA
