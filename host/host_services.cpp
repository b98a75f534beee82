#include "host/host_services.h"

#include <cstring>

#include "com/task_memory.h"
#include "include/midi_kinds.h"

HRESULT HostServices::QueryInterface(const GUID& interfaceId, void** out)
{
    if (interfaceId == IID_IUnknown || interfaceId == IID_IConnectionPointContainer)
        *out = static_cast<IConnectionPointContainer*>(this);
    else if (interfaceId == IID_IMPPortList)
        *out = static_cast<IMPPortList*>(this);
    else if (interfaceId == IID_IMPPortRegistration)
        *out = static_cast<IMPPortRegistration*>(this);
    else
        *out = nullptr;
    return *out ? S_OK : E_NOINTERFACE;
}

HRESULT HostServices::FindConnectionPoint(const GUID& sinkInterfaceId, IConnectionPoint** point)
{
    *point = sinkInterfaceId == IID_IMPNotificationSink ? this : nullptr;
    return *point ? S_OK : E_NOINTERFACE;
}

// There is one editor, so one cookie is enough.
HRESULT HostServices::Advise(IUnknown* sink, DWORD* cookie)
{
    auto found = queryInterface<IMPNotificationSink>(sink, IID_IMPNotificationSink);
    *cookie = found ? 1 : 0;
    const std::lock_guard lock(m_mutex);
    m_sink.swap(found);
    return *cookie ? S_OK : E_NOINTERFACE;
}

HRESULT HostServices::Unadvise(DWORD)
{
    ComPtr<IMPNotificationSink> ended;
    const std::lock_guard lock(m_mutex);
    m_sink.swap(ended);
    return S_OK;
}

void HostServices::tellPortsChanged()
{
    const std::lock_guard lock(m_mutex);
    const tagMPMSG message{messagePortsChanged};
    if (m_sink)
        m_sink->OnNotify(&message);
}

HRESULT HostServices::GetPorts(bool output, TMIDIPortInfoList* ports)
{
    *ports = m_ports.list(output);
    return ports->ports ? S_OK : E_OUTOFMEMORY;
}

HRESULT HostServices::RegisterPort(int action, const GUID* port, const unsigned short*, const GUID*, IUnknown*,
                                   int position)
{
    const QUuid id = uuidFromGuid(*port);
    const bool output = m_ports.isOutput(id);
    if (action == Remove) {
        m_ports.use(position, output, {});
        return S_OK;
    }
    return m_ports.use(position, output, id) ? S_OK : E_FAIL;
}

HRESULT HostMidiOutput::QueryInterface(const GUID& interfaceId, void** out)
{
    *out = interfaceId == IID_IUnknown ? static_cast<IMPMidiOutput*>(this) : nullptr;
    return *out ? S_OK : E_NOINTERFACE;
}

HRESULT HostMidiOutput::SendEvents(const THostMidiEvent* events, int count)
{
    HRESULT result = S_OK;
    for (const THostMidiEvent& event : std::span(events, static_cast<std::size_t>(count))) {
        std::vector<unsigned char> message;
        if (event.kind == THostMidiEvent::SystemExclusive) {
            message.push_back(0xF0);
            message.insert(message.end(), event.data, event.data + event.length);
        } else if (const auto status = statusOfKind(event.kind)) {
            message.push_back(static_cast<unsigned char>(*status | event.channel));
            message.insert(message.end(), event.bytes, event.bytes + kindOfStatus(*status).length - 1);
        }
        if (message.empty() || !m_ports.send(event.port, message))
            result = E_FAIL;
    }
    return result;
}

namespace {

class OneMessage : public IMPEventSource {
public:
    OneMessage(int port, MidiBytes message) : m_port(port), m_message(message) {}

    HRESULT FirstEvent(LONG* handle, THostMidiEvent* event, LONG* more, DWORD) override
    {
        *event = {};
        event->port = m_port;
        if (m_message.front() == 0xF0) {
            const MidiBytes data = m_message.subspan(1);
            event->data = static_cast<unsigned char*>(CoTaskMemAlloc(data.size()));
            if (!event->data)
                return E_OUTOFMEMORY;
            std::memcpy(event->data, data.data(), data.size());
            event->kind = THostMidiEvent::SystemExclusive;
            event->length = static_cast<LONG>(data.size());
        } else {
            event->kind = kindOfStatus(m_message.front()).kind;
            event->channel = m_message.front() & 0x0F;
            std::memcpy(event->bytes, m_message.data() + 1, std::min(m_message.size() - 1, sizeof event->bytes));
        }
        *handle = 1;
        *more = 0;
        return S_OK;
    }
    HRESULT NextEvent(LONG*, THostMidiEvent*, LONG*, DWORD) override { return E_FAIL; }

private:
    const int m_port;
    const MidiBytes m_message;
};

} // namespace

void deliver(IMPEventFilter& editor, int port, MidiBytes message)
{
    const bool isWhole = message.size() > 1 && message[0] >= 0x80 && (message[0] < 0xF0 || message.back() == 0xF7);
    if (!isWhole || message[0] > 0xF0)
        return;
    OneMessage source(port, message);
    const TMidiFilterContext context{{}, TMidiFilterContext::forEditor};
    editor.filterHostEvents(&source, &context);
}
