#include "console/frame/editor_memory.h"
#include "console/nbus/async_manager.h"
#include "console/traffic/receive_threads.h"
#include "include/midi_ports.h"
#include "include/preferences.h"

// All that goes to the ports and comes from them passes here.

HRESULT EditorMemory::MAPI_writeMIDI(const unsigned char* bytes, int length)
{
    const std::lock_guard lock(*mutex()); // first: what other threads send waits for the end of a pause
    if (isOutputSuspended())
        return S_FALSE;
    if (bytes[0] != 0xF0) {
        TMIDIProxyInOut* port = MAPI_ioProxy(0);
        return port && port->sendMidiToHost(length, bytes) ? S_OK : E_FAIL;
    }
    if (!MAPI_prefs())
        return E_FAIL;
    if (preference(Preference::outputPortKind) == Preference::asyncPortKind)
        return m_asyncPorts->write(bytes, length) ? S_OK : E_FAIL;
    return m_ports.devicePort && m_ports.devicePort->sendMidiToHost(length, bytes) ? S_OK : E_FAIL;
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
