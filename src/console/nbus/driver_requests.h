#pragma once

#include "nbus_driver/control_device.h"

template <class Record> NBusControlDevice::Input bytesOf(const Record& record)
{
    return std::as_bytes(std::span(&record, 1));
}

template <class Record>
int request(NBusControlDevice& device, std::uint32_t code, NBusControlDevice::Input input, Record& answer)
{
    return device.request(code, input, std::as_writable_bytes(std::span(&answer, 1)));
}
