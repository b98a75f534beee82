#pragma once

#include "console/nbus/driver_system_win.h"

namespace Halvorsen {

// The driver's view of the network, for as long as it is needed.
class CPJDriverLib {
public:
    CPJDriverLib() { m_system->open(); } // without a driver there is nothing to see
    virtual ~CPJDriverLib() = default;

    bool getSystemInfo(CPJSystemInfo* info) { return m_system->getSystemInfo(info) == NBusError::none; }

private:
    const std::unique_ptr<CPJSystem> m_system = std::make_unique<CPJSystemWin>();
};

} // namespace Halvorsen
