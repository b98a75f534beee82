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

// Makes whole MIDI messages out of what a back end receives, and gives them to the registered readers. The
// back end opens the ports; TWinMIDI is the only one.
class KV_API TMIDITransport : public QObject, public TMIDIReaderRefConInterface {
public:
    explicit TMIDITransport(IMIDIPortAccessor* accessor);

    unsigned AddRef() { return ++m_references; }
    unsigned Release(); // the last one destroys the transport

    virtual int numberOfInputs() const = 0;
    virtual int numberOfOutputs() const = 0;
    virtual QUuid getInpPortDescriptor(int port) const = 0;
    virtual QUuid getOutPortDescriptor(int port) const = 0;
    virtual void* openInput(int port) = 0; // ports count from 1
    virtual int closeInput() = 0;
    virtual void* openOutput(int port) = 0;
    virtual int closeOutput() = 0;
    virtual bool outputData(int length, const void* bytes) = 0;

    void terminate() { m_terminated = true; } // no reader is called any more
    bool valid() const { return true; }

    // Readers are called one after the other, on the thread that brings the message.
    void registerMIDIobserver(TMIDIReaderRefConInterface* reader);
    void removeMIDIobserver(TMIDIReaderRefConInterface* reader); // it is not being called when this returns
    void doEvent(const TMIDIEvent& event);

    int midi_msg_length(unsigned char status) const;
    QString friendlyName(const QUuid& port) const;
    int getInpDescriptorPort(const QUuid& port) const;
    int getOutDescriptorPort(const QUuid& port) const;

    // Fills an empty list, in the order of the ports' entry texts.
    static void MIDIPorts(IMIDIPortAccessor* accessor, bool output, TMIDIPortInfoList* list);

protected:
    ~TMIDITransport() override; // through Release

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

// A new transport of this machine's ports, which the caller ends with Release. Null when there is no memory.
KV_API TMIDITransport* MIDITransportInstance(IMIDIPortAccessor* accessor);
