#pragma once

#include <mutex>
#include <optional>
#include <vector>

#include <QStringList>

#include "com/com_object.h"
#include "console/nbus/async_output_thread.h"
#include "console/nbus/async_port.h"
#include "console/nbus/async_port_observer.h"

struct TAsyncPortEntry {
    AsyncPort port;
    QString name; // begins with "! " when the port can't be opened
};

// The ports of the nBUS network by which the device can be reached, and the open one among them. Without a driver
// "Not Assigned" is the only choice.
class KV_API CAsyncManager {
public:
    explicit CAsyncManager(IMemAPI& memory);
    ~CAsyncManager();

    QList<TAsyncPortEntry> listPorts(); // as they are now

    // The ports as dialogs offer them. Positions are those in the names that portNames() has returned last.
    QStringList portNames();
    int findPort(const AsyncPort& port) const; // -1: there is none
    std::optional<AsyncPort> portAt(int index) const;

    bool openPort(const AsyncPort& port);
    void closePort();
    bool isPortOpen() const;
    bool write(const unsigned char* bytes, int length);

    void createOutputThread(); // Nothing is sent before this thread runs.
    void wakeOutputThread() { m_outputThread.wake(); }
    void flushFromThread();

private:
    bool canOpen(InBUSAsyncDevice& device, const AsyncPort& port);
    bool flush();
    bool send(const unsigned char* bytes, std::size_t length);

    ComPtr<InBUSAsyncDeviceManager> m_deviceManager; // null without a driver
    CAsyncPortObserver m_observer;

    mutable std::recursive_mutex m_mutex; // guards all below
    QList<TAsyncPortEntry> m_offered;
    AsyncPort m_selected;
    ComPtr<InBUSAsyncDevice> m_device;
    ComPtr<InBUSAsyncPort> m_port;
    std::vector<unsigned char> m_waiting;
    std::size_t m_capacity = 0; // how much may wait
    bool m_idle = true;         // the port has sent what it got
    bool m_sendFailed = false;

    CAsyncOutputThread m_outputThread; // ends first
};
