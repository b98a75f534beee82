/*
 * Keeps one driver function for the whole process. The lock is held while it opens a device, so it
 * must not call setNBusDriver().
 */
#include "nbus_driver/control_device.h"

#include <mutex>

namespace {

std::mutex mutex;
NBusDriver current;

} // namespace

int openNBusControlDevice(int number, std::unique_ptr<NBusControlDevice>& opened)
{
    const std::lock_guard lock(mutex);
    return current ? current(number, opened) : NBusError::noMoreItems;
}

void setNBusDriver(NBusDriver driver)
{
    const std::lock_guard lock(mutex);
    current = std::move(driver);
}
