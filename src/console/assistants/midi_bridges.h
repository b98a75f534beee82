#pragma once

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/foundation/send_message_bridge.h"

class NamedValues;

// Sends the device model's messages to the device while the editor is online or a transfer runs, and drops them
// otherwise. Channel messages are never sent.
class CEditorSendMessage : public CMA::SendMessageBridge {
public:
    explicit CEditorSendMessage(NamedValues& memory) : m_memory(memory) {}

    bool sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override;
    bool hearsCommonMessages() override;

private:
    NamedValues& m_memory;
};

// Sends the bulk dumps that answer a request. A failed dump is not reported: check hasSentAll() after the request.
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
