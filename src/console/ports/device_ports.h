#pragma once

#include <array>

#include <QUuid>

#include "console/nbus/async_manager.h"
#include "console/ports/midi_port_name_manager.h"

class NamedValues;
class TMIDIProxyInOut;
struct StoredPort;

// The ports of this editor, as the preferences name them. Port 0 of the host carries notes. Its port 1 talks to the
// device, or a port of the nBUS network does so in its place. No two editors use the same port.
class KV_API DevicePorts {
public:
    explicit DevicePorts(NamedValues& memory);

    CMidiPortNameManager& names() { return m_names; }
    CAsyncManager& async() { return m_async; } // ports of the nBUS network

    // Operations of ZebIMemAPI:
    HRESULT asyncPortNames(QStringList* names);
    HRESULT asyncPortIndex(int* index, const std::uint64_t& device, int port);
    HRESULT asyncPortInfo(int index, std::uint64_t* device, int* port);
    HRESULT currentAsyncPort(std::uint64_t* device, int* port); // the one in use

    TMIDIProxyInOut* hostPort() const { return m_hostPort; } // port 1 of the host
    void setHostPort(TMIDIProxyInOut* port);

    bool areAssigned(); // Whether the editor has a port to the device and one from it.
    HRESULT write(const unsigned char* bytes, int length);

    // Opens the ports that the preferences name. With releaseConflicts, gives up those that another editor uses.
    HRESULT applyPreferences(bool releaseConflicts);
    void release(); // Leaves the ports to other editors.

    // Chooses a device that is there. Keeps the stored choice only if no editor uses ports yet, and if that device is
    // there or something was edited. Returns whether it has chosen one.
    bool chooseDevice();
    // Opens the ports of the chosen device if they are there. If no device was ever chosen, chooses one first. Call it
    // when ports or preferences have changed.
    void findChosenDevice();

private:
    // device_ports.cpp
    bool usesAsyncPort();
    bool send(const unsigned char* systemExclusive, int length);
    QUuid findStoredPort(const StoredPort& port, bool output, bool releaseConflicts);
    void reservePorts(int port, const QUuid& input, const QUuid& output);
    void reserveAsyncPort(const AsyncPort& port);
    void applyChannelPort(bool releaseConflicts);
    void applyDevicePort(bool releaseConflicts);
    void applyAsyncPort(bool releaseConflicts);

    // automatic_association.cpp
    bool hasStoredPorts();
    bool wasDeviceChosen();
    QString storedDeviceName();
    bool areStoredPortsPresent();
    bool associateAsyncPort();
    bool associateDevice();

    NamedValues& m_memory;
    CMidiPortNameManager m_names;
    CAsyncManager m_async;
    TMIDIProxyInOut* m_hostPort = nullptr;
    std::array<QUuid, 4> m_reserved; // input and output of port 0, then of port 1
    AsyncPort m_asyncPort;           // none while the host's port talks to the device
};
