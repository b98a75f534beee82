#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include <QObject>

#include "include/midi_ports.h"
#include "transport/event.h"

class TMIDIEventPushThread;

struct TMIDIEvent {
    QByteArray bytes; // one message
};

// Joins received bytes into whole MIDI messages, and gives them to the registered readers. A derived class, the back
// end, opens the ports. TWinMIDI is the only one.
class KV_API TMIDITransport : public QObject, public TMIDIReaderRefConInterface {
public:
    explicit TMIDITransport(IMIDIPortAccessor* accessor);

    unsigned AddRef() { return ++m_references; }
    unsigned Release(); // The last Release() deletes the transport.

    virtual int numberOfInputs() const = 0;
    virtual int numberOfOutputs() const = 0;
    virtual QUuid getInpPortDescriptor(int port) const = 0;
    virtual QUuid getOutPortDescriptor(int port) const = 0;
    virtual void* openInput(int port) = 0; // Ports count from 1.
    virtual int closeInput() = 0;
    virtual void* openOutput(int port) = 0;
    virtual int closeOutput() = 0;
    virtual bool outputData(int length, const void* bytes) = 0;

    void terminate() { m_terminated = true; } // From now on, no reader is called.
    bool valid() const { return true; }

    // Readers are called one after the other, on the thread that brings the message.
    void registerMIDIobserver(TMIDIReaderRefConInterface* reader);
    void removeMIDIobserver(TMIDIReaderRefConInterface* reader); // Waits until the reader isn't being called any more.
    void doEvent(const TMIDIEvent& event);

    int midi_msg_length(unsigned char status) const;
    QString friendlyName(const QUuid& port) const;
    int getInpDescriptorPort(const QUuid& port) const;
    int getOutDescriptorPort(const QUuid& port) const;

    // Fills the list, sorted by the ports' entry texts. Does nothing if it isn't empty.
    static void MIDIPorts(IMIDIPortAccessor* accessor, bool output, TMIDIPortInfoList* list);

protected:
    ~TMIDITransport() override; // Only Release() calls it.

    int read(int length, const unsigned char* bytes, bool first, bool second) override;
    void forgetUnfinishedMessage();

    void startPusherThread();
    void stopPusherThread();
    Event& inputEvent() { return m_inputEvent; }

    IMIDIPortAccessor* const accessor;

private:
    void deliver(int length, const unsigned char* bytes, bool first);
    void join(int length, const unsigned char* bytes, bool first);
    QString entry(const QUuid& port, bool output) const;

    unsigned m_references = 1;
    std::atomic<bool> m_terminated = false;
    std::vector<TMIDIReaderRefConInterface*> m_readers;
    std::optional<QByteArray> m_unfinished; // a system-exclusive message that has begun
    std::unique_ptr<TMIDIEventPushThread> m_pushThread;
    Event m_inputEvent; // wakes the push thread
    std::recursive_mutex m_mutex;
};

// Makes a transport for this machine's ports. The caller ends it with Release(). Null: there is no memory left.
KV_API TMIDITransport* MIDITransportInstance(IMIDIPortAccessor* accessor);
