#pragma once

#include <QThread>

#include "transport/midi_transport.h"

// Waits for the transport's input event, and then takes the input from the back end.
class TMIDIEventPushThread : public QThread {
public:
    TMIDIEventPushThread(TMIDIReaderRefConInterface& transport, Event& input) : m_transport(transport), m_input(input)
    {
    }
    void requestStop() { m_stop = true; }

protected:
    void run() override
    {
        while (!m_stop) {
            m_input.wait();
            m_transport.read(0, nullptr, true, false);
        }
    }

private:
    TMIDIReaderRefConInterface& m_transport;
    Event& m_input;
    std::atomic<bool> m_stop = false;
};
