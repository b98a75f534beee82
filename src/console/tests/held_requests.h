/*
 * Puts a filter in place of the framework's toUnit, which queues matching requests and hands other
 * messages to the former handler. The queue is touched inside atUnit calls.
 */
#pragma once

#include "console/tests/simulated_device.h"

// Holds back the requests for one address on their way to the unit, until they are released.
class HeldRequests {
public:
    HeldRequests(ConnectedFramework& framework, const ZebEditorMidi::Address& address)
        : m_framework(framework), m_ask(framework.toUnit)
    {
        framework.atUnit([this, address](SimulatedUnit&) {
            m_framework.toUnit = [this, address](auto message) {
                // A request has nine bytes, a third byte from 0x20 to 0x2F, and its address in
                // bytes 5 to 7.
                const bool isRequest = message.size() == 9 && (message[2] & 0xF0) == 0x20;
                if (isRequest && ZebEditorMidi::Address{message[5], message[6], message[7]} == address)
                    m_waiting.emplace_back(message.begin(), message.end());
                else
                    m_ask(message);
            };
        });
    }
    ~HeldRequests() { release(); }
    Q_DISABLE_COPY_MOVE(HeldRequests)

    bool isEmpty()
    {
        bool isEmpty = false;
        m_framework.atUnit([&](SimulatedUnit&) { isEmpty = m_waiting.empty(); });
        return isEmpty;
    }
    void release()
    {
        // The handler is put back before the queue is sent in its order of arrival. The exchange
        // empties the queue, so the destructor sends nothing twice.
        m_framework.atUnit([this](SimulatedUnit&) {
            m_framework.toUnit = m_ask;
            std::ranges::for_each(std::exchange(m_waiting, {}), m_ask);
        });
    }

private:
    ConnectedFramework& m_framework;
    const std::function<void(std::span<const unsigned char>)> m_ask;
    std::vector<MessageBytes> m_waiting;
};
