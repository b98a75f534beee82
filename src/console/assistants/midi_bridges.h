#pragma once

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/foundation/send_message_bridge.h"

class NamedValues;

// What the device model has to say to the device. Nobody listens while the editor is offline, and channel messages are
// never sent.
class CEditorSendMessage : public CMA::SendMessageBridge {
public:
    explicit CEditorSendMessage(NamedValues& memory) : m_memory(memory) {}

    bool sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override;
    bool hearsCommonMessages() override;

private:
    NamedValues& m_memory;
};

// The bulk dumps that answer a request. Nobody hears of one that could not be sent, so whoever asks looks afterwards.
class CEditorSendBulk : public BDA::BulkDumpBridge {
public:
    CEditorSendBulk(BDA::BulkDumpAssistant& assistant, NamedValues& memory)
        : BulkDumpBridge(assistant), m_memory(memory)
    {
    }

    void begin() { m_state = NothingSent; }
    bool hasSentAll() const { return m_state == Sent; }
    void sendBulkMessage(const unsigned char* bytes, unsigned int length, BDA::DevicePortNum port) override;

private:
    NamedValues& m_memory;
    enum { NothingSent, Sent, Failed } m_state = NothingSent;
};
