#pragma once

#include <algorithm>
#include <mutex>
#include <vector>

#include <QUuid>

#include "console/nbus/async_port.h"

// The ports that the editors of this process use, and those that they have claimed and will use soon. Hold the mutex
// while you read or change the lists.
template <class Port> struct ReservedPorts {
    std::vector<Port> inUse;
    std::vector<Port> claimed;

    bool isTaken(const Port& port) const { return contains(inUse, port) || contains(claimed, port); }
    bool isEmpty() const { return inUse.empty() && claimed.empty(); }

    // Replaces the port that an editor uses and keeps in the slot. The new one may be none.
    void reserve(Port& slot, const Port& port)
    {
        release(slot);
        if (port != Port())
            inUse.push_back(port);
        slot = port;
        removeFirst(claimed, port);
    }
    void release(const Port& port) { removeFirst(inUse, port); }

private:
    static bool contains(const std::vector<Port>& ports, const Port& port)
    {
        return std::ranges::find(ports, port) != ports.end();
    }
    static void removeFirst(std::vector<Port>& ports, const Port& port)
    {
        const auto found = std::ranges::find(ports, port);
        if (found != ports.end())
            ports.erase(found);
    }
};

struct PortReservations {
    std::recursive_mutex mutex;
    ReservedPorts<QUuid> midi;
    ReservedPorts<AsyncPort> async;

    bool areEmpty() const { return midi.isEmpty() && async.isEmpty(); }
};

PortReservations& portReservations();
