#include "console/nbus/driver_system_win.h"

#include "console/nbus/driver_requests.h"
#include "console/nbus/snapshot.h"

// What the driver is told to do, and what it answers by itself, without a snapshot.

namespace {

CPJCommand commandWith(int code, int first, int second, int third = 0)
{
    CPJCommand command{};
    command.code = code;
    command.hasArguments = 1;
    command.first = first;
    command.second = second;
    command.third = third;
    return command;
}

} // namespace

template <std::size_t size>
int CPJSystemWin::query(std::uint32_t code, const std::array<int, size>& input, std::array<int, size>& answer)
{
    const std::lock_guard lock(m_lock);
    return m_current ? request(*m_current, code, bytesOf(input), answer) : NBusError::invalidHandle;
}

// In the messages to and from the driver, these values are twice as high.

int CPJSystemWin::getDriverPair(int* first, int* second)
{
    std::array<int, 2> pair{};
    if (const int error = query(NBusControl::getPair, {}, pair))
        return error;
    *first = pair[0] / 2;
    *second = pair[1] / 2;
    return NBusError::none;
}

int CPJSystemWin::queryDriverValue(int value, int* answer)
{
    std::array<int, 2> pair{};
    if (const int error = query(NBusControl::queryValue, {static_cast<int>(2u * value), 0}, pair))
        return error;
    *answer = pair[0] / 2;
    return NBusError::none;
}

int CPJSystemWin::getDriverBlock(int* block)
{
    std::array<int, 8> answer{};
    if (const int error = query(NBusControl::getBlock, {}, answer))
        return error;
    std::ranges::copy(answer, block);
    return NBusError::none;
}

int CPJSystemWin::setDriverBlock(const int* block)
{
    std::array<int, 8> values{};
    std::copy_n(block, values.size(), values.begin());
    return query(NBusControl::setBlock, values, values);
}

int CPJSystemWin::setNotificationCallback(Callback callback, std::intptr_t userData)
{
    const std::lock_guard lock(m_lock);
    if (callback && m_callback)
        return PJError::failed;
    m_callback = callback;
    m_userData = callback ? userData : 0;
    return NBusError::none;
}

int CPJSystemWin::sendCommand4(int argument)
{
    CPJCommand command{};
    command.code = 4;
    command.argumentOf4 = argument;
    return sendCommand(command);
}

int CPJSystemWin::sendNodeCommand14(int keyLow, int keyHigh)
{
    if (keyLow == -1 && keyHigh == -1)
        return NBusError::invalidParameter;
    const std::lock_guard lock(m_lock);
    const CPJNode* node = findNode(m_snapshot, keyLow, keyHigh);
    const CPJPlug* plug = node ? findPlug(*node, CPJPlug::Output) : nullptr;
    if (!plug)
        return NBusError::invalidParameter;
    CPJCommand command{};
    command.code = 14;
    command.argumentOf14 = plug->identifier;
    return executeCommand(command, false);
}

int CPJSystemWin::sendCommand5(int first, int second, int third)
{
    return sendCommand(commandWith(5, first, second, third));
}

int CPJSystemWin::sendCommand8(int first, int second, int third)
{
    return sendCommand(commandWith(8, first, second, third));
}

int CPJSystemWin::sendCommand16(int first, int second)
{
    return sendCommand(commandWith(16, first, second));
}

// Asks one device after another, until one has carried the command out.
int CPJSystemWin::sendCommand15ToAll()
{
    const std::lock_guard lock(m_lock);
    CPJCommand command{};
    command.code = 15;
    int result = PJError::failed;
    NBusControlDevice* const current = m_current;
    for (const auto& device : m_devices) {
        m_current = device.get();
        result = executeCommand(command, true);
        if (result == NBusError::none)
            break;
    }
    m_current = current;
    return result;
}

int CPJSystemWin::sendCommand(const CPJCommand& command)
{
    const std::lock_guard lock(m_lock);
    return executeCommand(command, false);
}

// Without "wait", success only means that the driver has taken the command.
int CPJSystemWin::executeCommand(const CPJCommand& command, bool wait)
{
    CommandSlot& slot = m_commands[m_nextCommand];
    if (!m_current)
        return NBusError::invalidHandle;
    if (slot.running)
        return NBusError::busy;
    m_nextCommand = (m_nextCommand + 1) % m_commands.size();
    slot.command = command;
    slot.running = true;
    const int error =
        m_current->requestLater(NBusControl::executeCommand, bytesOf(slot.command),
                                std::as_writable_bytes(std::span(&slot.command, 1)), [&slot](int error, std::size_t) {
                                    slot.error = error;
                                    slot.running = false;
                                    slot.running.notify_all();
                                });
    if (error != NBusError::pending) {
        slot.running = false;
        if (error != NBusError::none)
            return error;
        return slot.command.result ? slot.command.result : PJError::noResult;
    }
    if (!wait)
        return NBusError::none;
    slot.running.wait(true);
    return slot.error ? slot.error : slot.command.result;
}
