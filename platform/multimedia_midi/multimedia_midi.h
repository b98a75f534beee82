#pragma once

#include <atomic>
#include <cstdint>

#include <QString>

#include "com/api.h"
#include "com/fixed_types.h"

// The MIDI operations that the transport calls. Devices have numbers, the caller owns the buffers, and a callback tells
// what happens. They use the ports of midiBackEnd().

using MMRESULT = DWORD;
inline constexpr MMRESULT MMSYSERR_NOERROR = 0;
inline constexpr MMRESULT MMSYSERR_BADDEVICEID = 2;
inline constexpr MMRESULT MMSYSERR_NODRIVER = 6; // the device has been unplugged
inline constexpr MMRESULT MIDIERR_UNPREPARED = 64;
inline constexpr MMRESULT MIDIERR_STILLPLAYING = 65;

inline constexpr DWORD MHDR_DONE = 1;
inline constexpr DWORD MHDR_PREPARED = 2;
inline constexpr DWORD MHDR_INQUEUE = 4;

// A buffer for system-exclusive bytes. Its flags change on a MIDI thread.
struct MIDIHDR {
    unsigned char* lpData = nullptr;
    DWORD dwBufferLength = 0;
    DWORD dwBytesRecorded = 0;
    void* dwUser = nullptr;
    std::atomic<DWORD> dwFlags = 0;
    MIDIHDR* lpNext = nullptr;
    DWORD dwOffset = 0;
};

using HMIDIIN = struct MidiInDevice*;
using HMIDIOUT = struct MidiOutDevice*;

// The kinds of messages that a callback gets. For an input, the first parameter is the packed MIDI message, or the
// address of the buffer.
inline constexpr DWORD MIM_CLOSE = 0x3C2;
inline constexpr DWORD MIM_DATA = 0x3C3;
inline constexpr DWORD MIM_LONGDATA = 0x3C4;
inline constexpr DWORD MIM_ERROR = 0x3C5;
inline constexpr DWORD MIM_LONGERROR = 0x3C6;
inline constexpr DWORD MOM_DONE = 0x3C9;

template <class Device>
using MidiCallback = void (*)(Device device, DWORD message, void* instance, std::uintptr_t first,
                              std::uintptr_t second);
inline constexpr DWORD CALLBACK_FUNCTION = 0x30000;

struct MIDIINCAPSW {
    QString szPname;
};
using MIDIOUTCAPSW = MIDIINCAPSW;

extern "C" {

KV_API DWORD midiInGetNumDevs();
KV_API MMRESULT midiInGetDevCapsW(DWORD device, MIDIINCAPSW* capabilities, DWORD size);
KV_API MMRESULT midiInOpen(HMIDIIN* result, DWORD device, MidiCallback<HMIDIIN> callback, void* instance, DWORD flags);
KV_API MMRESULT midiInPrepareHeader(HMIDIIN device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiInUnprepareHeader(HMIDIIN device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiInAddBuffer(HMIDIIN device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiInStart(HMIDIIN device);
KV_API MMRESULT midiInStop(HMIDIIN device);
KV_API MMRESULT midiInReset(HMIDIIN device); // Gives every buffer back, empty.
KV_API MMRESULT midiInClose(HMIDIIN device);

KV_API DWORD midiOutGetNumDevs();
KV_API MMRESULT midiOutGetDevCapsW(DWORD device, MIDIOUTCAPSW* capabilities, DWORD size);
KV_API MMRESULT midiOutOpen(HMIDIOUT* result, DWORD device, MidiCallback<HMIDIOUT> callback, void* instance,
                            DWORD flags);
KV_API MMRESULT midiOutPrepareHeader(HMIDIOUT device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiOutUnprepareHeader(HMIDIOUT device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiOutShortMsg(HMIDIOUT device, DWORD message);
KV_API MMRESULT midiOutLongMsg(HMIDIOUT device, MIDIHDR* header, DWORD size);
KV_API MMRESULT midiOutReset(HMIDIOUT device); // Gives every buffer back.
KV_API MMRESULT midiOutClose(HMIDIOUT device);
}
