/*
 * Connects devices made of software to the program through ports in memory, without a thread of
 * its own. The ports, the readers and the watchers are in one shared State, which connections and
 * lines keep alive even after the MemoryPorts is gone. Bytes from a device go through receive() to
 * the readers of that input name, and bytes from the program go through a Line to the device's
 * function. Both ways, a joiner makes whole messages of the pieces. The functions are called
 * without the State's mutex, so they may use the ports themselves.
 */
#include "multimedia_midi/memory_ports.h"

#include <algorithm>
#include <map>

#include "multimedia_midi/callbacks.h"
#include "multimedia_midi/message_joiner.h"

namespace {

// Each receiver gets a joiner of its own, which keeps an unfinished message between calls. With
// the pieces 90 3C and then 40 (hexadecimal), the receiver is called once, with all three bytes.
MidiBackEnd::Receiver joined(MidiBackEnd::Receiver receiver)
{
    return [joiner = MessageJoiner(), receiver = std::move(receiver)](MidiBytes bytes) mutable {
        joiner.add(bytes, receiver);
    };
}

struct Port {
    QString name;
    int bytesPerSecond = 0;
    Callbacks<MidiBytes> device; // the device behind an output
    MidiConnection deviceConnection;
};

} // namespace

struct MemoryPorts::State {
    MidiConnection add(bool output, std::shared_ptr<Port> port, const std::shared_ptr<State>& self)
    {
        {
            std::lock_guard lock(mutex);
            plugged[output].push_back(port);
        }
        // The lock is released by now, because a watcher may call ports(), which takes the same
        // mutex.
        changed.call();
        return {port.get(), [self, output, port](void*) {
                    {
                        std::lock_guard lock(self->mutex);
                        std::erase(self->plugged[output], port);
                    }
                    // A Line may have found the port just before it was unplugged. This waits for
                    // a device function that is still running and prevents later calls.
                    port->deviceConnection.reset();
                    self->changed.call();
                }};
    }

    std::shared_ptr<Port> find(bool output, const QString& name)
    {
        std::lock_guard lock(mutex);
        // If several ports have the same name, the one plugged in first is found.
        const auto found = std::ranges::find(plugged[output], name, &Port::name);
        return found == plugged[output].end() ? nullptr : *found;
    }

    std::mutex mutex;
    std::vector<std::shared_ptr<Port>> plugged[2];   // inputs, outputs
    std::map<QString, Callbacks<MidiBytes>> readers; // stay here while their port is unplugged
    Callbacks<> changed;
};

class MemoryPorts::Line : public MidiLine {
public:
    Line(std::shared_ptr<State> state, const Port& port)
        : m_state(std::move(state)), m_name(port.name), m_bytesPerSecond(port.bytesPerSecond)
    {
    }

    bool write(MidiBytes piece) override
    {
        // Looks the port up by name for each piece, so the line works again once a port with this
        // name is plugged in again. The speed stays the one from when the line was opened.
        const std::shared_ptr<Port> port = m_state->find(true, m_name);
        if (port)
            port->device.call(piece);
        return port != nullptr;
    }
    int bytesPerSecond() const override { return m_bytesPerSecond; }

private:
    const std::shared_ptr<State> m_state;
    const QString m_name;
    const int m_bytesPerSecond;
};

MemoryPorts::MemoryPorts() : m_state(std::make_shared<State>()) {}

MidiConnection MemoryPorts::addInput(const QString& name)
{
    const auto port = std::make_shared<Port>();
    port->name = name;
    return m_state->add(false, port, m_state);
}

MidiConnection MemoryPorts::addOutput(const QString& name, Receiver device, int bytesPerSecond)
{
    const auto port = std::make_shared<Port>();
    port->name = name;
    port->bytesPerSecond = bytesPerSecond;
    port->deviceConnection = port->device.add(joined(std::move(device)));
    return m_state->add(true, port, m_state);
}

void MemoryPorts::receive(const QString& input, MidiBytes bytes)
{
    if (!m_state->find(false, input))
        return;
    Callbacks<MidiBytes>* readers;
    {
        std::lock_guard lock(m_state->mutex);
        // The pointer can be used after the lock is released: adding to a map does not move its
        // other elements, and no reader list is ever erased.
        readers = &m_state->readers[input];
    }
    readers->call(bytes);
}

QStringList MemoryPorts::ports(bool output) const
{
    std::lock_guard lock(m_state->mutex);
    QStringList names;
    for (const auto& port : m_state->plugged[output])
        names += port->name;
    return names;
}

MidiConnection MemoryPorts::openInput(const QString& port, Receiver receiver)
{
    if (!m_state->find(false, port))
        return nullptr;
    std::lock_guard lock(m_state->mutex);
    return m_state->readers[port].add(joined(std::move(receiver)));
}

std::unique_ptr<MidiLine> MemoryPorts::openLine(const QString& port)
{
    const std::shared_ptr<Port> plugged = m_state->find(true, port);
    return plugged ? std::make_unique<Line>(m_state, *plugged) : nullptr;
}

MidiConnection MemoryPorts::watchPorts(std::function<void()> changed)
{
    return m_state->changed.add(std::move(changed));
}
