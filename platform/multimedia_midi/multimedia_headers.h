/*
 * Finds devices by their number and moves buffers through their states. A header is prepared, then
 * queued by enqueue(), and is the caller's again after giveBack(). In flags, that is 2, then 6,
 * then 3.
 */
#pragma once

#include "multimedia_midi/back_end.h"
#include "multimedia_midi/multimedia_midi.h"

// What the input and the output operations share.

inline QString portOfDevice(DWORD device, bool output)
{
    // The number is an index into the present list of names, so it may mean another port after one
    // has come or gone.
    return midiBackEnd()->ports(output).value(device); // Null: there is no such device.
}

inline MMRESULT readCapabilities(DWORD device, bool output, MIDIINCAPSW* capabilities)
{
    capabilities->szPname = portOfDevice(device, output);
    return capabilities->szPname.isNull() ? MMSYSERR_BADDEVICEID : MMSYSERR_NOERROR;
}

inline MMRESULT prepare(MIDIHDR* header)
{
    header->dwFlags |= MHDR_PREPARED;
    return MMSYSERR_NOERROR;
}

inline MMRESULT unprepare(MIDIHDR* header)
{
    if (header->dwFlags & MHDR_INQUEUE)
        return MIDIERR_STILLPLAYING;
    header->dwFlags &= ~MHDR_PREPARED;
    return MMSYSERR_NOERROR;
}

inline MMRESULT enqueue(MIDIHDR* header)
{
    if (!(header->dwFlags & MHDR_PREPARED))
        return MIDIERR_UNPREPARED;
    if (header->dwFlags & MHDR_INQUEUE)
        return MIDIERR_STILLPLAYING;
    header->dwFlags = MHDR_PREPARED | MHDR_INQUEUE;
    return MMSYSERR_NOERROR;
}

inline void giveBack(MIDIHDR* header)
{
    // Keeps MHDR_PREPARED, so the caller can queue the buffer again without preparing it anew.
    header->dwFlags = MHDR_PREPARED | MHDR_DONE;
}
