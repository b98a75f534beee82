#pragma once

#include <array>
#include <atomic>
#include <shared_mutex>
#include <vector>

#include "com/com_object.h"
#include "include/host_interfaces.h"

class CompIMPInitialise;
class IMemAPI;

// One MIDI port of the framework, joined to the ports of the host that are assigned to it.
class KV_API TInputOutput : public TMIDIProxyInOut, public IMIDIPortAccessor {
public:
    TInputOutput(CompIMPInitialise& owner, IMPMidiOutput* hostOutput, int index);

    void refreshPorts();  // reads the host's lists
    void reassignPorts(); // finds its ports again when the lists have changed
    void setMemory(IMemAPI* memory) { m_memory = memory; }
    LONG hostInput() const { return m_used[0].hostPort; }

    int read(int length, const unsigned char* bytes, bool systemExclusive, bool channelMessage) override;
    bool sendMidiToHost(int length, const unsigned char* bytes) override;
    QUuid portDescriptor(int direction) const override;
    int assignPorts(const QUuid* inputAndOutput, int port) override;
    void setChannelPort(bool channelPort) override { m_isChannelPort = channelPort; }
    bool isChannelPort() const override { return m_isChannelPort; }

    void Release() override { delete this; }
    QUuid portIdentity(const QString& name, bool output) const override;
    QString portName(const QUuid& port) const override;
    int numberOfPlugs(bool output) const override { return static_cast<int>(m_names[output].size()); }
    const TSystemMIDIMap& plugs(bool output) const override { return m_names[output]; }

private:
    ~TInputOutput() override;

    void readPorts(bool output);
    void assignPort(const QUuid& id, bool output, int port);
    HRESULT registerPort(int action, const QUuid& id, int port);

    struct UsedPort {
        std::atomic<LONG> hostPort = 0; // read on MIDI threads; 0 for none
        QUuid id;
        bool assigned = false;
    };

    CompIMPInitialise& m_owner;
    IMPMidiOutput* const m_hostOutput;
    const int m_index;
    std::atomic<IMemAPI*> m_memory = nullptr;
    ComPtr<IMPPortList> m_portList;
    ComPtr<IMPPortRegistration> m_registration;
    // Inputs, outputs
    QMap<QUuid, LONG> m_numbers[2];
    TSystemMIDIMap m_names[2];
    UsedPort m_used[2];
    std::atomic<bool> m_isChannelPort = false;
};

// The bridges by the framework's port numbers. MIDI threads hold the mutex shared while they deliver.
struct PortBridges {
    std::shared_mutex mutex;
    std::vector<ComPtr<TInputOutput>> all;
};
