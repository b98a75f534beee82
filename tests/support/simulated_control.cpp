#include "support/simulated_control.h"

#include <algorithm>
#include <cstring>

namespace {

template <class Record> Record read(NBusControlDevice::Input input)
{
    Record record{};
    std::memcpy(&record, input.data(), std::min(input.size(), sizeof record));
    return record;
}

int write(NBusControlDevice::Output output, const auto& record)
{
    if (output.size() != sizeof record)
        return NBusError::invalidParameter;
    std::memcpy(output.data(), &record, sizeof record);
    return NBusError::none;
}

} // namespace

class SimulatedControl::Device : public NBusControlDevice {
public:
    Device(SimulatedControl& control, int number) : m_control(control), m_number(number)
    {
        const std::lock_guard lock(m_control.m_mutex);
        m_control.m_open.insert(this);
    }
    ~Device() override
    {
        const std::lock_guard lock(m_control.m_mutex);
        m_control.m_open.erase(this);
    }

    int request(std::uint32_t code, Input input, Output output) override
    {
        const std::lock_guard lock(m_control.m_mutex);
        return m_control.answer(m_number, code, input, output);
    }

    int requestLater(std::uint32_t code, Input input, Output output, Answer answer) override
    {
        const std::lock_guard lock(m_control.m_mutex);
        if (code != NBusControl::waitForChange) {
            const int error = m_control.answer(m_number, code, input, output);
            if (error != NBusError::none || m_control.commandsEndAtOnce)
                return error;
            end(output, std::move(answer));
            return NBusError::pending;
        }
        if (m_untold.empty()) {
            m_waiting.emplace_back(output, std::move(answer));
            return NBusError::pending;
        }
        const std::uint32_t flags = m_untold.front();
        m_untold.pop_front();
        return write(output, flags);
    }

    void cancel() override
    {
        std::deque<std::pair<Output, Answer>> waiting;
        {
            const std::lock_guard lock(m_control.m_mutex);
            waiting.swap(m_waiting);
        }
        for (const auto& [_, answer] : waiting)
            answer(NBusError::aborted, 0);
        m_control.m_calls.cancel(this);
    }

    // The caller holds the control's lock.
    void tell(std::uint32_t flags)
    {
        if (m_waiting.empty()) {
            m_untold.push_back(flags);
            return;
        }
        auto [output, answer] = std::move(m_waiting.front());
        m_waiting.pop_front();
        write(output, flags);
        end(output, std::move(answer));
    }

private:
    void end(Output output, Answer answer)
    {
        m_control.m_calls.add(this, [size = output.size(), answer = std::move(answer)](bool cancelled) {
            answer(cancelled ? NBusError::aborted : NBusError::none, cancelled ? 0 : size);
        });
    }

    SimulatedControl& m_control;
    const int m_number;
    std::deque<std::pair<Output, Answer>> m_waiting; // these requests wait for a change
    std::deque<std::uint32_t> m_untold;              // no request has waited for these changes
};

SimulatedControl::SimulatedControl(int devices)
{
    m_snapshot.localPlug = -1;
    setNBusDriver([this, devices](int number, std::unique_ptr<NBusControlDevice>& opened) {
        if (number >= devices)
            return NBusError::noMoreItems;
        opened = std::make_unique<Device>(*this, number);
        return NBusError::none;
    });
}

SimulatedControl::~SimulatedControl()
{
    setNBusDriver(nullptr);
}

int SimulatedControl::answer(int device, std::uint32_t code, NBusControlDevice::Input input,
                             NBusControlDevice::Output output)
{
    switch (code) {
    case NBusControl::interfaceVersion:
        return write(output, version);
    case NBusControl::generation:
        return write(output, m_snapshot.generation);
    case NBusControl::snapshot: {
        ++m_snapshotsRead;
        if (refusedSnapshots > 0) {
            --refusedSnapshots;
            ++m_snapshot.generation;
        }
        if (read<CPJSnapshot>(input).generation != m_snapshot.generation)
            return NBusError::invalidParameter;
        CPJSnapshot snapshot = m_snapshot;
        if (device < emptyDevices)
            snapshot.nodeCount = 0;
        return write(output, snapshot);
    }
    case NBusControl::executeCommand: {
        m_commands.push_back(read<CPJCommand>(input));
        CPJCommand done = m_commands.back();
        done.result = commandResult;
        return write(output, done);
    }
    case NBusControl::queryValue:
    case NBusControl::getPair: {
        const auto asked = read<std::array<int, 2>>(input);
        return write(output, std::array{asked[0] + 2, asked[1] + 4});
    }
    case NBusControl::setBlock:
        m_block = read<std::array<std::byte, 32>>(input);
        [[fallthrough]];
    case NBusControl::getBlock:
        return write(output, m_block);
    default:
        return NBusError::invalidParameter;
    }
}

void SimulatedControl::change(std::uint32_t flags, const std::function<void(CPJSnapshot&)>& edit)
{
    const std::lock_guard lock(m_mutex);
    edit(m_snapshot);
    ++m_snapshot.generation;
    for (Device* device : m_open)
        device->tell(flags);
}

void SimulatedControl::addNode(std::uint64_t id, const std::string& name)
{
    change(0x1, [&](CPJSnapshot& snapshot) {
        CPJNodeInfo& node = snapshot.nodes[snapshot.nodeCount++].info;
        node = {};
        node.keyLow = static_cast<int>(id);
        node.keyHigh = static_cast<int>(id >> 32);
        node.vendor = 0xA0DE;
        node.model = 0x110009;
        name.copy(node.name.data(), node.name.size());
    });
}

int SimulatedControl::snapshotsRead() const
{
    const std::lock_guard lock(m_mutex);
    return m_snapshotsRead;
}

std::vector<CPJCommand> SimulatedControl::commands() const
{
    const std::lock_guard lock(m_mutex);
    return m_commands;
}
