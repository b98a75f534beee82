#pragma once

#include <deque>
#include <functional>
#include <set>
#include <vector>

#include "nbus_driver/control_device.h"
#include "nbus_driver/control_records.h"
#include "support/calls_in_turn.h"

// The control devices of a network made of software. They belong to the same network. The driver can open them as long
// as this object exists, so delete everything that uses them first. Requests end on a thread of their own.
class SimulatedControl {
public:
    explicit SimulatedControl(int devices = 1);
    ~SimulatedControl();

    // Makes the driver report a change.
    void change(std::uint32_t flags, const std::function<void(CPJSnapshot& snapshot)>& edit);
    void addNode(std::uint64_t id, const std::string& name);
    void setPaused(bool paused) { m_calls.setPaused(paused); } // while it is on, pending requests wait

    // The driver's answers. Change them only while no request is running.
    int version = 37;
    int refusedSnapshots = 0; // this many fail next, as if the network had changed meanwhile
    int emptyDevices = 0;     // this many devices, from the first one on, see no nodes
    int commandResult = 1;
    bool commandsEndAtOnce = false;

    // What the driver was asked:
    int snapshotsRead() const;
    std::vector<CPJCommand> commands() const;

private:
    class Device;

    int answer(int device, std::uint32_t code, NBusControlDevice::Input input, NBusControlDevice::Output output);

    mutable std::mutex m_mutex;
    CPJSnapshot m_snapshot{};
    int m_snapshotsRead = 0;
    std::vector<CPJCommand> m_commands;
    std::array<std::byte, 32> m_block{};
    std::set<Device*> m_open;
    CallsInTurn m_calls; // stands last, so that it is destroyed first
};
