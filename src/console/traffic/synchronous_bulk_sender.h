#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <span>
#include <utility>

#include <QStringList>
#include <QThread>

#include "com/api.h"
#include "com/fixed_types.h"
#include "include/device_address.h"

class EditorMemory;
struct VoiceSlot;

// Sends the contents that were stored while the device was there, as one transfer, and looks what the device has in
// their places.
class CSynchronousBulkSender : public QThread {
public:
    explicit CSynchronousBulkSender(EditorMemory& memory) : m_memory(memory) {}
    ~CSynchronousBulkSender() override { stop(); }
    void stop();

    void enqueue(int bankIndex, int number);
    void sendQueued(); // returns when the device has them, or doesn't take them
    // The names of the device's voices, empty where it has none. Nothing when it did not tell them all.
    std::optional<QStringList> readNames(const QList<VoiceSlot>& places);
    HRESULT receiveVoice(std::span<const unsigned char> dump); // S_FALSE: repeated on its way
    void bulkEnded(bool completed);

protected:
    void run() override;

private:
    using Contents = std::deque<std::pair<int, int>>;

    void work(std::chrono::milliseconds atMost);
    void dropQueue();
    bool waitForTransfer();
    void transfer();

    EditorMemory& m_memory;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    Contents m_queue;
    Contents m_places; // to look into
    QStringList m_names;
    std::optional<ZebEditorMidi::Address> m_lastVoice;
    enum { Idle, Transferring, Completed, Failed } m_state = Idle;
    bool m_done = true; // with all that work() was called for
    bool m_stopping = false;
};
