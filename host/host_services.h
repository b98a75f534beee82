#pragma once

#include "com/com_object.h"
#include "com/connection_point.h"
#include "host/host_ports.h"
#include "include/host_interfaces.h"

// An object that lives longer than the editor, so that its references need no counting.
template <class... Interfaces> class Uncounted : public Interfaces... {
public:
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }
};

// What the editor needs from its host: the MIDI ports, and a message when they change.
class HostServices : public Uncounted<IConnectionPointContainer, IMPPortList, IMPPortRegistration, IConnectionPoint> {
public:
    explicit HostServices(HostPorts& ports) : m_ports(ports) {}

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    HRESULT FindConnectionPoint(const GUID& sinkInterfaceId, IConnectionPoint** point) override;
    HRESULT Advise(IUnknown* sink, DWORD* cookie) override;
    HRESULT Unadvise(DWORD cookie) override;
    HRESULT GetPorts(bool output, TMIDIPortInfoList* ports) override;
    HRESULT RegisterPort(int action, const GUID* port, const unsigned short* name, const GUID* classId, IUnknown* owner,
                         int position) override;

    void tellPortsChanged(); // on any thread

private:
    HostPorts& m_ports;
    std::mutex m_mutex;
    ComPtr<IMPNotificationSink> m_sink;
};

// Where the editor's MIDI messages go.
class HostMidiOutput : public Uncounted<IMPMidiOutput> {
public:
    explicit HostMidiOutput(HostPorts& ports) : m_ports(ports) {}

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    HRESULT SendEvents(const THostMidiEvent* events, int count) override;

private:
    HostPorts& m_ports;
};

// Hands a message that came from a port to the editor.
void deliver(IMPEventFilter& editor, int port, MidiBytes message);
