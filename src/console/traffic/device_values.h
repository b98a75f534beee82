#pragma once

#include <map>
#include <span>

#include <QObject>

#include "cma/tables/message_blocks.h"
#include "com/api.h"

class NamedValues;

// Gives the device model the values that the device sends. Some values change others in the device, which it doesn't
// send by itself. So these are requested.
class KV_API DeviceValues : public QObject {
public:
    explicit DeviceValues(NamedValues& memory);

    bool feed(std::span<const unsigned char> message);

private:
    void requestSettled(CMA::AddressTable values);

    NamedValues& m_memory;
    std::map<const void*, int> m_requests; // calls of requestSettled() for each table; only the last one asks
};
