#include <algorithm>
#include <chrono>
#include <thread>

#include "transport/win_midi.h"
#include "transport/win_midi_port_state.h"

namespace {

constexpr std::chrono::milliseconds pauseBetweenPieces{100};

}

void* TWinMIDI::openOutput(int port)
{
    std::lock_guard lock(m_state->portMutex);
    if (port <= 0)
        return m_state->output;
    closeOutput();
    if (midiOutOpen(&m_state->output, port - 1, MidiOutProc, nullptr, CALLBACK_FUNCTION) != MMSYSERR_NOERROR)
        m_state->output = nullptr;
    return m_state->output;
}

int TWinMIDI::closeOutput()
{
    std::lock_guard lock(m_state->portMutex);
    if (!m_state->output)
        return -1;
    midiOutReset(m_state->output);
    for (MIDIHDR& header : m_state->outputHeaders)
        midiOutUnprepareHeader(m_state->output, &header, sizeof header);
    midiOutClose(m_state->output);
    m_state->output = nullptr;
    return 0;
}

void TWinMIDI::MidiOutProc(HMIDIOUT, DWORD message, void*, std::uintptr_t first, std::uintptr_t)
{
    if (message != MOM_DONE)
        return;
    if (void* const done = reinterpret_cast<const MIDIHDR*>(first)->dwUser)
        static_cast<Event*>(done)->set();
}

bool TWinMIDI::outputData(int length, const void* bytes)
{
    return outputLongData(length, static_cast<const unsigned char*>(bytes), 0);
}

bool TWinMIDI::outputData(int count, const unsigned char* data, unsigned char status)
{
    return status >= 0x80 && status < 0xF0 ? outputShortData(count, data, status) : outputLongData(count, data, status);
}

bool TWinMIDI::outputShortData(int count, const unsigned char* data, unsigned char status)
{
    if (!m_state->output)
        return false;
    const DWORD second = count == 1 ? 0 : data[1];
    return midiOutShortMsg(m_state->output, status | data[0] << 8 | second << 16) == MMSYSERR_NOERROR;
}

bool TWinMIDI::outputLongData(int length, const unsigned char* bytes, unsigned char status)
{
    int left = length + (status ? 1 : 0);
    if (left <= 0 || !m_state->output || m_state->outputHeaders.empty())
        return false;
    while (true) {
        const int piece = std::min(left, bufferLength);
        left -= piece;
        if (!outputLongData2(piece, bytes, status, left > 0))
            return false;
        if (left == 0)
            return true;
        bytes += status ? piece - 1 : piece;
        status = 0;
        std::this_thread::sleep_for(pauseBetweenPieces);
    }
}

bool TWinMIDI::outputLongData2(int length, const unsigned char* bytes, unsigned char status, bool wait)
{
    const auto isFree = [this](MIDIHDR& header) {
        if (header.dwFlags & MHDR_DONE)
            return midiOutUnprepareHeader(m_state->output, &header, sizeof header) == MMSYSERR_NOERROR;
        return header.dwFlags == 0;
    };
    MIDIHDR* header;
    while ((header = std::ranges::find_if(m_state->outputHeaders, isFree)) == m_state->outputHeaders.end())
        std::this_thread::yield();

    unsigned char* end = header->lpData;
    if (status)
        *end++ = status;
    std::copy_n(bytes, status ? length - 1 : length, end);
    header->dwBufferLength = length;
    header->dwFlags = 0;
    header->dwUser = wait ? &m_state->outputDone : nullptr;

    midiOutPrepareHeader(m_state->output, header, sizeof *header);
    if (midiOutLongMsg(m_state->output, header, sizeof *header) != MMSYSERR_NOERROR) {
        midiOutUnprepareHeader(m_state->output, header, sizeof *header);
        header->dwFlags = 0;
        return false;
    }
    if (wait)
        m_state->outputDone.wait();
    return true;
}
