#include "console/frame/editor_memory.h"
#include "console/traffic/audition.h"
#include "console/traffic/receive_threads.h"
#include "include/midi_ports.h"

// All that goes to the ports and comes from them passes here.

HRESULT EditorMemory::MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                     IClientServices* services)
{
    const std::lock_guard lock(*mutex());
    if (!port)
        endAudition(*this);
    if (index == 1) {
        m_ports.setHostPort(port);
        return NamedValues::MAPI_associate(MAPI_ioProxy(0), preferences, 0, services);
    }
    if (index == 0 && port)
        port->setChannelPort(true);
    return NamedValues::MAPI_associate(port, preferences, index, services);
}

HRESULT EditorMemory::MAPI_writeMIDI(const unsigned char* bytes, int length)
{
    const std::lock_guard lock(*mutex()); // first: what other threads send waits for the end of a pause
    if (isOutputSuspended())
        return S_FALSE;
    if (bytes[0] != 0xF0) {
        TMIDIProxyInOut* port = MAPI_ioProxy(0);
        return port && port->sendMidiToHost(length, bytes) ? S_OK : E_FAIL;
    }
    return m_ports.send(bytes, length) ? S_OK : E_FAIL;
}

HRESULT EditorMemory::MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                            bool channelMessage)
{
    if (!m_preReceiveThread || !m_receiveThread || !bytes || length <= 0)
        return E_FAIL;
    const auto* message = static_cast<const unsigned char*>(bytes);
    if (channelMessage) {
        const int kind = message[0] >> 4;
        if (port != 0 || length != 3 || (kind != 8 && kind != 9))
            return E_FAIL;
        m_receiveThread->enqueue(message, length);
        return S_OK;
    }
    if (port != 1)
        return E_FAIL;
    std::vector<unsigned char> whole(message, message + length);
    if (systemExclusive)
        whole.insert(whole.begin(), 0xF0); // hosts leave it out
    m_preReceiveThread->enqueue(whole.data(), static_cast<int>(whole.size()));
    m_receiveThread->enqueue(whole.data(), static_cast<int>(whole.size()));
    return S_OK;
}
