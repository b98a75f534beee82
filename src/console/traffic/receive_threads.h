#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <list>
#include <map>
#include <mutex>
#include <vector>

#include <QThread>

#include "com/api.h"
#include "com/fixed_types.h"

class CMidiReceive;

// Queues received messages, so that the thread that delivers them never waits. The first message starts the thread
// that processes them.
class CMidiReceiveThreadSuper : public QThread {
public:
    explicit CMidiReceiveThreadSuper(CMidiReceive& receiver) : m_receiver(receiver) {}

    void enqueue(const unsigned char* bytes, int length);
    // Returns when everything is done and the device has been quiet for this time. The caller must not hold the
    // interface's lock, which the thread needs.
    void flush(std::chrono::milliseconds quietTime);

protected:
    struct Message {
        std::vector<unsigned char> bytes;

        int length() const { return static_cast<int>(bytes.size()); }
    };
    using Queue = std::list<Message>;

    virtual bool acceptMessage(int length, const unsigned char* bytes) = 0;
    // messageAdded: the last message of the queue is new. messageTaken: this one is about to leave the queue.
    virtual void messageAdded(Queue&) {}
    virtual void messageTaken(Queue::iterator) {}
    virtual void process(const Message& message) = 0;
    virtual void drained() {}

    void end(); // derived classes call it in their destructors
    void run() final;

    CMidiReceive& m_receiver;

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    Queue m_queue;
    std::chrono::steady_clock::time_point m_lastArrival;
    bool m_busy = false;
    bool m_stopping = false;
};

// Hands the messages to CMidiReceive. Of volumes and chosen programs that wait, only the newest of each part counts.
class CMidiReceiveThread : public CMidiReceiveThreadSuper {
public:
    using CMidiReceiveThreadSuper::CMidiReceiveThreadSuper;
    ~CMidiReceiveThread() override { end(); }

protected:
    bool acceptMessage(int length, const unsigned char* bytes) override;
    void messageAdded(Queue& queue) override;
    void messageTaken(Queue::iterator message) override;
    void process(const Message& message) override;
    void drained() override;

private:
    std::map<int, Queue::iterator> m_programChanges; // by their part
};

// Notices at once that the device is there.
class CPreMidiReceiveThread : public CMidiReceiveThreadSuper {
public:
    using CMidiReceiveThreadSuper::CMidiReceiveThreadSuper;
    ~CPreMidiReceiveThread() override { end(); }

protected:
    bool acceptMessage(int length, const unsigned char* bytes) override;
    void process(const Message& message) override;
};

// A device that has been quiet for so long has said everything.
constexpr std::chrono::milliseconds usualQuietTime{500};

// All that comes from the ports.
class KV_API ReceivedMessages {
public:
    explicit ReceivedMessages(CMidiReceive& receiver) : m_receiving(receiver), m_noticing(receiver) {}

    // MAPI_readMIDIFromPort() and flushReceiveQueue() of the memory interface.
    HRESULT read(int port, const void* bytes, int length, bool systemExclusive, bool channelMessage);
    void flush(bool untilQuiet);

    void setQuietTime(std::chrono::milliseconds time) { m_quietTime = time; }

private:
    CMidiReceiveThread m_receiving;
    CPreMidiReceiveThread m_noticing; // ends first
    std::atomic<std::chrono::milliseconds> m_quietTime{usualQuietTime};
};
