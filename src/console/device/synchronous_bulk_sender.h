#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include <QList>
#include <QThread>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/stored_voice.h"

class BulkTransfer;
class KnownDevice;
class NamedValues;
struct VoiceSlot;

// Sends the contents that were stored while the device was there, as one transfer, and looks what the device has in
// their places.
class KV_API CSynchronousBulkSender : public QThread {
public:
    using StoredVoices = std::vector<StoredVoice>;

    CSynchronousBulkSender(NamedValues& memory, KnownDevice& device, BulkTransfer& transfer);
    ~CSynchronousBulkSender() override { stop(); }
    void stop();

    void enqueue(int bankIndex, int number);
    void sendQueued(); // returns when the device has them, or doesn't take them
    bool hasUnsent();  // or some that are still on their way
    // What the device has there. Nothing when it did not tell it all.
    std::optional<StoredVoices> readVoices(const QList<VoiceSlot>& places);
    bool receiveVoice(std::span<const unsigned char> dump); // false when it is damaged

protected:
    void run() override;

private:
    using Contents = std::deque<std::pair<int, int>>;

    void work(std::chrono::milliseconds atMost);
    void dropQueue();
    bool waitForTransfer();
    void transfer();
    void bulkEnded(bool completed);

    NamedValues& m_memory;
    KnownDevice& m_device;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    Contents m_queue;
    Contents m_places; // to look into
    StoredVoices m_voices;
    enum { Idle, Transferring, Completed, Failed } m_state = Idle;
    bool m_isSending = false;
    bool m_done = true; // with all that work() was called for
    bool m_stopping = false;
};
