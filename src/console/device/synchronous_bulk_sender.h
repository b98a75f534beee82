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

// Sends the voices that were stored while the editor was online, as one transfer, and reads which voices the device has
// in given places.
class KV_API CSynchronousBulkSender : public QThread {
public:
    using StoredVoices = std::vector<StoredVoice>;

    CSynchronousBulkSender(NamedValues& memory, KnownDevice& device, BulkTransfer& transfer);
    ~CSynchronousBulkSender() override { stop(); }
    void stop();

    void enqueue(int bankIndex, int number);
    void sendQueued(); // Sends the voices that wait. Returns when the device has them, refuses them, or has gone.
    bool hasUnsent();  // Whether voices are waiting or still on their way.
    // Reads the voices that the device has there. Returns nothing if it has not answered every request.
    std::optional<StoredVoices> readVoices(const QList<VoiceSlot>& places);
    bool receiveVoice(std::span<const unsigned char> dump); // false when it is damaged

protected:
    void run() override;

private:
    using Contents = std::deque<std::pair<int, int>>;

    void wakeAndWait(std::chrono::milliseconds atMost);
    void dropQueue();
    bool waitForTransfer();
    void transfer();
    void bulkEnded(bool completed);

    NamedValues& m_memory;
    KnownDevice& m_device;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    Contents m_queue;
    Contents m_places; // places whose voices are to be read from the device
    StoredVoices m_voices;
    enum { Idle, Transferring, Completed, Failed } m_state = Idle;
    bool m_isSending = false;
    bool m_done = true; // false: the thread has voices to send or to read
    bool m_stopping = false;
};
