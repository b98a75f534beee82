/*
 * Passes the messages of the device model and the dumps of the bulk assistant on to
 * MAPI_writeMIDI().
 */
#include "console/assistants/midi_bridges.h"

#include "cma/foundation/sysex_message_buffer.h"
#include "console/name_map/named_values.h"

bool CEditorSendMessage::hearsCommonMessages()
{
    return m_memory.isOnline() || !m_memory.isTransferFree();
}

bool CEditorSendMessage::sendMIDICommonMessage(EvtSrv::MemoryHolder& record)
{
    const std::span<const unsigned char> message = CMA::SysExMessageBuffer::readMessage(record);
    return hearsCommonMessages() && !message.empty()
           && m_memory.MAPI_writeMIDI(message.data(), static_cast<int>(message.size())) == S_OK;
}

void CEditorSendBulk::sendBulkMessage(const unsigned char* bytes, unsigned int length, BDA::DevicePortNum)
{
    const bool sent = m_memory.MAPI_writeMIDI(bytes, static_cast<int>(length)) >= S_OK;
    // One failure sticks: later dumps that go out don't turn Failed back into Sent. Only begin()
    // does away with it.
    m_state = sent && m_state != Failed ? Sent : Failed;
}
