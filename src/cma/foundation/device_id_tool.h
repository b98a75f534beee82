#pragma once

#include "system_service/model_tree/parameter_set.h"

namespace CMA {

// Follows the system parameter "Device Number": 0 to 15, 16 for all devices, 17 for off.
class KV_API DeviceIdManagementTool : public ModelSrv::ModelUpdater<unsigned char> {
public:
    explicit DeviceIdManagementTool(ModelSrv::ModelParameters<unsigned char>& systemParameters);
    ~DeviceIdManagementTool() override;

    // Begins to follow. Call it after the updaters that send are attached: when the device asks for a value, only the
    // first updater of its set is called.
    void attach();

    // Whether the device listens at all.
    bool isDeviceNumberOn() const { return m_deviceNumber < 17; }
    // The low half of a message's status byte.
    unsigned char sysExDeviceNumber() const { return m_deviceNumber == 16 ? 0 : m_deviceNumber & 0x0F; }

    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    ModelSrv::ModelParameters<unsigned char>& m_systemParameters;
    unsigned char m_deviceNumber;
    bool m_attached = false;
};

} // namespace CMA
