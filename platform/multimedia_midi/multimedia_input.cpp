/*
 * Offers the inputs of the back end as numbered devices that report through a callback. The back
 * end calls received() on a MIDI thread: short messages go to the callback packed in a number,
 * longer ones are copied into buffers that the caller has queued. The mutex guards only the queue
 * and is never held during a callback, since the callback may queue a buffer again. Before
 * midiInClose(), the queue has to be empty, which midiInReset() sees to.
 */
#include <algorithm>
#include <chrono>
#include <deque>
#include <mutex>

#include "multimedia_midi/multimedia_headers.h"

struct MidiInDevice {
    using Clock = std::chrono::steady_clock;

    MidiInDevice(MidiCallback<HMIDIIN> callback, void* instance) : callback(callback), instance(instance) {}

    void received(MidiBytes message);
    void tell(DWORD news, std::uintptr_t parameter);
    std::vector<MIDIHDR*> takeBuffersFor(std::size_t length);

    const MidiCallback<HMIDIIN> callback;
    void* const instance;
    std::atomic<bool> started = false;
    std::atomic<Clock::time_point> startedAt{};
    std::mutex mutex;
    std::deque<MIDIHDR*> buffers;
    MidiConnection input;
};

// The time that the callback gets is in milliseconds since the last midiInStart().
void MidiInDevice::tell(DWORD news, std::uintptr_t parameter)
{
    const auto time = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - startedAt.load());
    callback(this, news, instance, parameter, time.count());
}

void MidiInDevice::received(MidiBytes message)
{
    if (!started)
        return;
    // Channel messages are packed with the status in the lowest byte: 90 3C 40 becomes 0x403C90.
    if (message[0] < 0xF0) {
        DWORD packed = 0;
        for (std::size_t i = 0; i < message.size(); ++i)
            packed |= DWORD(message[i]) << (8 * i);
        tell(MIM_DATA, packed);
        return;
    }
    // A message can fill several buffers. With buffers of 256 bytes, one of 300 bytes takes two,
    // which record 256 and 44 bytes. If the queued buffers have too little room, the loop does not
    // run and the message is dropped.
    for (MIDIHDR* buffer : takeBuffersFor(message.size())) {
        const std::size_t length = std::min<std::size_t>(message.size(), buffer->dwBufferLength);
        std::copy_n(message.begin(), length, buffer->lpData);
        message = message.subspan(length);
        buffer->dwBytesRecorded = length;
        // Has to come before the callback: while MHDR_INQUEUE is set, midiInAddBuffer() would
        // refuse the buffer.
        giveBack(buffer);
        tell(MIM_LONGDATA, reinterpret_cast<std::uintptr_t>(buffer));
    }
}

// Returns no buffers if there are too few, since half a message would be joined to the next one.
std::vector<MIDIHDR*> MidiInDevice::takeBuffersFor(std::size_t length)
{
    std::lock_guard lock(mutex);
    std::size_t count = 0, room = 0;
    // Counts first and takes later, so the queue stays as it was if the room is not enough.
    while (room < length) {
        if (count == buffers.size())
            return {};
        room += buffers[count++]->dwBufferLength;
    }
    const std::vector taken(buffers.begin(), buffers.begin() + count);
    buffers.erase(buffers.begin(), buffers.begin() + count);
    return taken;
}

DWORD midiInGetNumDevs()
{
    return midiBackEnd()->ports(false).size();
}

MMRESULT midiInGetDevCapsW(DWORD device, MIDIINCAPSW* capabilities, DWORD)
{
    return readCapabilities(device, false, capabilities);
}

MMRESULT midiInOpen(HMIDIIN* result, DWORD device, MidiCallback<HMIDIIN> callback, void* instance, DWORD)
{
    auto opened = std::make_unique<MidiInDevice>(callback, instance);
    // The receiver holds a bare pointer to the device, so the input must be closed before the
    // device is deleted. Messages that come before midiInStart() are ignored.
    opened->input = midiBackEnd()->openInput(portOfDevice(device, false),
                                             [in = opened.get()](MidiBytes message) { in->received(message); });
    if (!opened->input)
        return MMSYSERR_BADDEVICEID;
    *result = opened.release();
    return MMSYSERR_NOERROR;
}

MMRESULT midiInPrepareHeader(HMIDIIN, MIDIHDR* header, DWORD)
{
    return prepare(header);
}

MMRESULT midiInUnprepareHeader(HMIDIIN, MIDIHDR* header, DWORD)
{
    return unprepare(header);
}

MMRESULT midiInAddBuffer(HMIDIIN device, MIDIHDR* header, DWORD)
{
    std::lock_guard lock(device->mutex);
    const MMRESULT result = enqueue(header);
    if (result == MMSYSERR_NOERROR)
        device->buffers.push_back(header);
    return result;
}

MMRESULT midiInStart(HMIDIIN device)
{
    // Set before "started", so that no message is timed from an earlier start.
    device->startedAt = MidiInDevice::Clock::now();
    device->started = true;
    return MMSYSERR_NOERROR;
}

MMRESULT midiInStop(HMIDIIN device)
{
    device->started = false;
    return MMSYSERR_NOERROR;
}

MMRESULT midiInReset(HMIDIIN device)
{
    device->started = false;
    std::deque<MIDIHDR*> unused;
    {
        std::lock_guard lock(device->mutex);
        // Empties the queue in one step under the lock. The callbacks below can then run without
        // it.
        unused.swap(device->buffers);
    }
    for (MIDIHDR* buffer : unused) {
        buffer->dwBytesRecorded = 0;
        giveBack(buffer);
        device->tell(MIM_LONGDATA, reinterpret_cast<std::uintptr_t>(buffer));
    }
    return MMSYSERR_NOERROR;
}

MMRESULT midiInClose(HMIDIIN device)
{
    {
        std::lock_guard lock(device->mutex);
        if (!device->buffers.empty())
            return MIDIERR_STILLPLAYING;
    }
    // Waits for a receiver that is running on a MIDI thread. After this, no message can reach the
    // device, so MIM_CLOSE is the last news and the device can be deleted.
    device->input.reset();
    device->tell(MIM_CLOSE, 0);
    delete device;
    return MMSYSERR_NOERROR;
}
