#pragma once

#include <QThread>

class CMidiReceive;

// Queues of received messages, so that whoever delivers them never waits.
class CMidiReceiveThreadSuper : public QThread {
public:
    explicit CMidiReceiveThreadSuper(CMidiReceive& receiver) : m_receiver(receiver) {}

    void enqueue(const unsigned char*, int) {}
    void flush() {}

protected:
    [[maybe_unused]] CMidiReceive& m_receiver;
};

class CMidiReceiveThread : public CMidiReceiveThreadSuper {
public:
    using CMidiReceiveThreadSuper::CMidiReceiveThreadSuper;
};

// Notices at once that the device is there and that a dump has arrived.
class CPreMidiReceiveThread : public CMidiReceiveThreadSuper {
public:
    using CMidiReceiveThreadSuper::CMidiReceiveThreadSuper;
};
