/*
 * Carries MIDI between one port of the framework and the host: read hands incoming bytes to the
 * memory interface, and sendMidiToHost packs outgoing bytes into host events. In the arrays, index
 * 0 stands for input and 1 for output. refreshPorts fills the maps from id to number and name, and
 * assignPort looks the ids up there, so the lists must be fresh before ports are assigned or
 * reassigned.
 */
#include "genericeditor/port_bridge.h"

#include "com/task_memory.h"
#include "genericeditor/main_object.h"
#include "include/memory_interface.h"
#include "include/midi_kinds.h"

namespace {

constexpr int devicePort = 1;

} // namespace

// Only reads the lists. Until setMemory and assignPorts have been called, read takes nothing and
// sendMidiToHost returns false.
TInputOutput::TInputOutput(CompIMPInitialise& owner, IMPMidiOutput* hostOutput, int index)
    : m_owner(owner), m_hostOutput(hostOutput), m_index(index),
      m_portList(queryInterface<IMPPortList>(owner.hostServices(), IID_IMPPortList)),
      m_registration(queryInterface<IMPPortRegistration>(owner.hostServices(), IID_IMPPortRegistration))
{
    refreshPorts();
}

TInputOutput::~TInputOutput()
{
    for (const bool output : {true, false}) {
        if (m_used[output].assigned)
            registerPort(IMPPortRegistration::Remove, m_used[output].id, m_index);
    }
}

void TInputOutput::refreshPorts()
{
    if (!m_portList)
        return;
    readPorts(false);
    readPorts(true);
}

void TInputOutput::readPorts(bool output)
{
    // Emptied before the query, so after a failure no port counts as present.
    m_numbers[output].clear();
    m_names[output].clear();
    TMIDIPortInfoList list;
    if (m_portList->GetPorts(output, &list) < S_OK)
        return;
    for (int i = 0; i < list.count; ++i) {
        const TMIDIPortInfo& port = list.ports[i];
        const QUuid id = uuidFromGuid(port.id);
        m_numbers[output][id] = port.port;
        // The number in front, as in "3;Piano", keeps devices of the same name apart. portIdentity
        // relies on that when it searches by name.
        m_names[output][id] =
            QStringLiteral("%1;").arg(port.port) + QString::fromUtf16(reinterpret_cast<const char16_t*>(port.name));
        CoTaskMemFree(port.name);
    }
    CoTaskMemFree(list.ports);
}

// Works because assignPort keeps the id of a port that it couldn't find: a device that was
// unplugged is found again once it is back in the lists.
void TInputOutput::reassignPorts()
{
    const QUuid ids[] = {m_used[0].id, m_used[1].id};
    assignPorts(ids, m_index);
}

int TInputOutput::read(int length, const unsigned char* bytes, bool systemExclusive, bool channelMessage)
{
    // Loaded once, so the test and the call use the same pointer even if setMemory runs in
    // between.
    IMemAPI* memory = m_memory;
    const bool taken =
        memory && memory->MAPI_readMIDIFromPort(m_index, bytes, length, systemExclusive, channelMessage) == S_OK;
    return taken ? length : 0;
}

bool TInputOutput::sendMidiToHost(int length, const unsigned char* bytes)
{
    static std::atomic<std::uint64_t> sequence = 0;
    const LONG port = m_used[1].hostPort;
    if (!m_memory || !m_hostOutput || port == 0 || length <= 0)
        return false;

    THostMidiEvent event;
    event.port = port;
    const unsigned char status = bytes[0];
    if (status == 0xF0) {
        event.kind = THostMidiEvent::SystemExclusive;
        // The status byte is left out of length and data: F0 43 F7 is sent as two bytes, 43 F7.
        // The data still lie in the caller's buffer.
        event.length = length - 1;
        event.data = const_cast<unsigned char*>(bytes + 1); // the host only reads it
    } else if (status >= 0x80 && status < 0xF0 && length <= 5) {
        // At most four data bytes follow the status. For 93 3C 64 the channel is 3, and 3C 64 are
        // copied.
        event.kind = kindOfStatus(status).kind;
        event.channel = status & 0x0F;
        std::copy_n(bytes + 1, length - 1, event.bytes);
    } else {
        return true; // nothing that the device would understand
    }
    // The counter is static, so events of all ports share one sequence.
    event.sequence = sequence++;
    return m_hostOutput->SendEvents(&event, 1) == S_OK;
}

QUuid TInputOutput::portDescriptor(int direction) const
{
    const bool known = direction == 0 || direction == 1;
    return known && m_used[direction].assigned ? m_used[direction].id : QUuid();
}

int TInputOutput::assignPorts(const QUuid* inputAndOutput, int port)
{
    assignPort(inputAndOutput[1], true, port);
    assignPort(inputAndOutput[0], false, port);
    return 0;
}

void TInputOutput::assignPort(const QUuid& id, bool output, int port)
{
    UsedPort& used = m_used[output];
    const LONG hostPort = m_numbers[output].value(id, 0);
    const bool found = hostPort != 0;
    // Without a registration interface, being in the list is enough. Otherwise a new port is
    // added, a vanished one removed, and a changed id reported as a change.
    if (!m_registration) {
        used.assigned = found;
    } else if (!used.assigned) {
        used.assigned = found && registerPort(IMPPortRegistration::Add, id, port) >= S_OK;
    } else if (!found) {
        // Needs the old id, so it must run before used.id is overwritten below.
        registerPort(IMPPortRegistration::Remove, used.id, port);
        used.assigned = false;
    } else if (id != used.id) {
        registerPort(IMPPortRegistration::Change, id, port);
    }
    used.hostPort = hostPort;
    used.id = id;
}

HRESULT TInputOutput::registerPort(int action, const QUuid& id, int port)
{
    if (!m_registration)
        return E_FAIL;
    const GUID guid = guidFromUuid(id);
    const auto* name = port == devicePort ? reinterpret_cast<const unsigned short*>(u"- Reserved") : nullptr;
    // The host counts from 0 here, so port 1 is passed as 0.
    return m_registration->RegisterPort(action, &guid, name, &CLSID_EditorMainObject, &m_owner, port - 1);
}

QUuid TInputOutput::portIdentity(const QString& name, bool output) const
{
    return m_names[output].key(name);
}

QString TInputOutput::portName(const QUuid& port) const
{
    // Looks among the inputs first, then the outputs, and falls back to the placeholder.
    return m_names[0].value(port, m_names[1].value(port, QStringLiteral("<unknown port name>")));
}
