#pragma once

#include <QThread>

class EditorMemory;

// Sends the contents that were stored while the device was there, as one transfer.
class CSynchronousBulkSender : public QThread {
public:
    explicit CSynchronousBulkSender(EditorMemory& memory) : m_memory(memory) {}

    void enqueue(int /*bankIndex*/, int /*number*/) {}
    void sendQueued() {}
    void bulkEnded(bool /*completed*/) {}

private:
    [[maybe_unused]] EditorMemory& m_memory;
};
