#pragma once

#include <atomic>
#include <memory>
#include <mutex>

#include "multimedia_midi/multimedia_midi.h"
#include "transport/event.h"
#include "utilities/circular_buffer.h"

inline constexpr int bufferLength = 4096;
inline constexpr int inputBuffers = 768;
inline constexpr int outputBuffers = 8;

// Buffers in one block of memory. Empty: there was no memory left.
class MidiBuffers {
public:
    explicit MidiBuffers(int count)
        : m_headers(new (std::nothrow) MIDIHDR[count]),
          m_block(new (std::nothrow) unsigned char[count * bufferLength]()), m_count(m_headers && m_block ? count : 0)
    {
        for (int i = 0; i < m_count; ++i) {
            m_headers[i].lpData = &m_block[i * bufferLength];
            m_headers[i].dwBufferLength = bufferLength;
        }
    }

    MIDIHDR* begin() const { return m_headers.get(); }
    MIDIHDR* end() const { return begin() + m_count; }
    bool empty() const { return m_count == 0; }

private:
    const std::unique_ptr<MIDIHDR[]> m_headers;
    const std::unique_ptr<unsigned char[]> m_block;
    const int m_count;
};

struct TWinMIDIPortState {
    std::recursive_mutex portMutex; // held while a port is opened or closed
    const MidiBuffers inputHeaders{inputBuffers};
    const MidiBuffers outputHeaders{outputBuffers};
    HMIDIIN input = nullptr;
    HMIDIOUT output = nullptr;
    Event outputDone;
    std::atomic<bool> inputClosing = false;
    CircularBuffer inputRing{524288};
};
