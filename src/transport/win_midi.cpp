#include "transport/win_midi.h"

#include <algorithm>
#include <thread>

#include "transport/win_midi_port_state.h"

namespace {

// What the callback hands to the push thread: the kind of message, and the packed message or the number
// of the buffer.
struct RingRecord {
    DWORD message;
    DWORD parameter;
};
static_assert(sizeof(RingRecord) == 8);

// Short messages are dropped if less than this is free in the ring. This room is for buffers: a buffer that is dropped
// would never go back to the device.
constexpr LONG spaceForShortMessage = 6160;

} // namespace

TWinMIDI::TWinMIDI(IMIDIPortAccessor* accessor) : TMIDITransport(accessor), m_state(new TWinMIDIPortState) {}

TWinMIDI::~TWinMIDI()
{
    closeInput();
    closeOutput();
}

int TWinMIDI::numberOfInputs() const
{
    return accessor ? accessor->numberOfPlugs(false) : 0;
}

int TWinMIDI::numberOfOutputs() const
{
    return accessor ? accessor->numberOfPlugs(true) : 0;
}

QUuid TWinMIDI::getInpPortDescriptor(int port) const
{
    return portDescriptor(port, false);
}

QUuid TWinMIDI::getOutPortDescriptor(int port) const
{
    return portDescriptor(port, true);
}

QUuid TWinMIDI::portDescriptor(int port, bool output) const
{
    if (!accessor)
        return {};
    const TSystemMIDIMap& plugs = accessor->plugs(output);
    for (auto plug = plugs.begin(); plug != plugs.end(); ++plug) {
        const QStringList entry = plug->split(';', Qt::SkipEmptyParts);
        if (!entry.isEmpty() && entry[0].toInt() == port)
            return plug.key();
    }
    return {};
}

void* TWinMIDI::openInput(int port)
{
    std::lock_guard lock(m_state->portMutex);
    if (port <= 0)
        return m_state->input;
    closeInput();
    if (!m_state->inputHeaders.empty())
        startInput(port);
    return m_state->input;
}

void TWinMIDI::startInput(int port)
{
    // Records of an earlier input are dropped, since their buffers are queued again below.
    m_state->inputRing.lock();
    m_state->inputRing.read(nullptr, m_state->inputRing.avail());
    m_state->inputRing.unlock();
    forgetUnfinishedMessage();

    enum errCode { OpenFailed, BufferRefused, StartFailed };
    try {
        if (midiInOpen(&m_state->input, port - 1, MidiInProc, this, CALLBACK_FUNCTION) != MMSYSERR_NOERROR)
            throw OpenFailed;
        for (MIDIHDR& header : m_state->inputHeaders) {
            header.lpNext = nullptr;
            header.dwUser = nullptr;
            header.dwOffset = 0;
            header.dwBytesRecorded = 0;
            header.dwFlags = 0;
            midiInPrepareHeader(m_state->input, &header, sizeof header);
            if (midiInAddBuffer(m_state->input, &header, sizeof header) != MMSYSERR_NOERROR)
                throw BufferRefused;
        }
        if (midiInStart(m_state->input) != MMSYSERR_NOERROR)
            throw StartFailed;
        startPusherThread();
    } catch (errCode) {
        closeInput();
    }
}

int TWinMIDI::closeInput()
{
    std::lock_guard lock(m_state->portMutex);
    if (!m_state->input)
        return -1;
    m_state->inputClosing = true;
    stopPusherThread();
    const HMIDIIN input = std::exchange(m_state->input, nullptr);
    midiInStop(input);
    midiInReset(input);
    for (MIDIHDR& header : m_state->inputHeaders)
        midiInUnprepareHeader(input, &header, sizeof header);
    midiInClose(input);
    m_state->inputClosing = false;
    return 0;
}

void TWinMIDI::MidiInProc(HMIDIIN, DWORD message, void* instance, std::uintptr_t first, std::uintptr_t)
{
    TWinMIDI& transport = *static_cast<TWinMIDI*>(instance);
    TWinMIDIPortState& state = *transport.m_state;
    RingRecord record{message, static_cast<DWORD>(first)};
    if (message == MIM_LONGDATA || message == MIM_LONGERROR)
        record.parameter = reinterpret_cast<MIDIHDR*>(first) - state.inputHeaders.begin();

    const LONG needed = message == MIM_DATA ? spaceForShortMessage : sizeof record;
    state.inputRing.lock();
    if (!state.inputClosing && state.inputRing.space() >= needed)
        state.inputRing.write(reinterpret_cast<const unsigned char*>(&record), sizeof record);
    state.inputRing.unlock();
    if (!state.inputClosing)
        transport.inputEvent().set();
}

int TWinMIDI::read(int, const unsigned char*, bool first, bool second)
{
    while (true) {
        RingRecord record;
        m_state->inputRing.lock();
        const LONG held = m_state->inputRing.read(reinterpret_cast<unsigned char*>(&record), sizeof record);
        m_state->inputRing.unlock();
        if (held == 0)
            return 0;

        switch (record.message) {
        case MIM_CLOSE:
            return 1;
        case MIM_DATA: {
            const DWORD packed = record.parameter;
            const unsigned char bytes[] = {static_cast<unsigned char>(packed), static_cast<unsigned char>(packed >> 8),
                                           static_cast<unsigned char>(packed >> 16),
                                           static_cast<unsigned char>(packed >> 24)};
            TMIDITransport::read(sizeof bytes, bytes, first, second);
            break;
        }
        case MIM_LONGDATA:
        case MIM_LONGERROR: {
            MIDIHDR& header = m_state->inputHeaders.begin()[record.parameter];
            unsigned char bytes[bufferLength];
            const int length = record.message == MIM_LONGDATA ? std::min<int>(header.dwBytesRecorded, bufferLength) : 0;
            std::copy_n(header.lpData, length, bytes);
            giveBack(header);
            TMIDITransport::read(length, bytes, first, second);
            break;
        }
        }
    }
}

// Gives the buffer back before the readers are called, since the device needs it and they may take long.
void TWinMIDI::giveBack(MIDIHDR& header)
{
    MMRESULT result;
    while ((result = midiInUnprepareHeader(m_state->input, &header, sizeof header)) == MIDIERR_STILLPLAYING)
        std::this_thread::yield();
    if (result != MMSYSERR_NOERROR)
        return;
    header.dwFlags = 0;
    header.dwBytesRecorded = 0;
    if (midiInPrepareHeader(m_state->input, &header, sizeof header) == MMSYSERR_NOERROR)
        midiInAddBuffer(m_state->input, &header, sizeof header);
}
