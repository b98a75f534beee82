#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "nbus_driver/async_ports.h"
#include "support/calls_in_turn.h"

// The MIDI ports of a network made of software. The driver's device manager shows them as long as this object exists,
// so delete everything that uses them first. Devices and observers are called on a thread of their own.
class SimulatedPorts {
public:
    using Bytes = std::span<const unsigned char>;

    struct Port {
        std::function<void(Bytes message)> device = [](Bytes) {}; // called with one message after another
        std::uint32_t value = 1;
        std::uint32_t size = 512;
        bool refusing = false;
    };
    struct Node {
        std::uint64_t id = 0;
        std::string name;
        std::vector<Port> ports{Port()};
        std::uint32_t model = 0x110009;
        bool refusing = false;
    };

    explicit SimulatedPorts(const GUID& driverClass = nBUSDriverClasses[0]);
    ~SimulatedPorts();

    void add(Node node);
    void remove(std::uint64_t id);
    void receive(std::uint64_t id, Bytes bytes); // the device says this at all of its open ports

    void setPaused(bool paused) { m_calls.setPaused(paused); } // while it is on, nothing is delivered
    void failAfter(int writes) { m_writesTaken = writes; }
    void recover() { m_writesTaken = unlimited; }

    int openPorts() const;
    int unheard() const { return m_unheard; } // number of messages that an observer didn't take

private:
    struct Connection;
    class Factory;
    class Manager;
    class Device;
    class OpenPort;

    static constexpr int unlimited = 1 << 30;

    const Node* find(std::uint64_t id) const;

    const GUID m_class;
    mutable std::mutex m_mutex;
    std::vector<Node> m_nodes;
    // A port leaves this list when it is closed, even if it is still referred to.
    std::vector<std::shared_ptr<Connection>> m_open;
    std::atomic<int> m_writesTaken = unlimited;
    std::atomic<int> m_unheard = 0;
    CallsInTurn m_calls; // stands last, so that it is destroyed first
};
