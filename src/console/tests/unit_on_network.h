#pragma once

#include "console/tests/simulated_device.h"
#include "support/simulated_ports.h"

// A framework, and a simulated unit that it can only reach over the network.
struct UnitOnNetwork {
    explicit UnitOnNetwork(std::uint64_t node)
    {
        framework.toUnit = [](auto) {};
        plugIn(node);
    }

    void plugIn(std::uint64_t asNode)
    {
        node = asNode;
        ports.add({node, "Stage", {{[this](auto message) { atUnit([&](auto& unit) { unit.receive(message); }); }}}});
    }
    void pullOut() { ports.remove(node); }

    template <class Action> void atUnit(Action action)
    {
        const std::lock_guard lock(mutex);
        action(unit);
    }

    SimulatedPorts ports;
    std::atomic<std::uint64_t> node = 0;
    std::mutex mutex;
    SimulatedUnit unit{[this](auto message) { ports.receive(node, message); }};
    ConnectedFramework framework; // ends first
};
