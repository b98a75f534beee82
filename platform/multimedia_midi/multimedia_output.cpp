/*
 * Offers the outputs of the back end as numbered devices. Opening turns the number into a port
 * name, and from then on the device goes by that name, even if the numbers shift. Short messages
 * are unpacked and sent at once to the MidiOutput; long ones go there with a function that reports
 * MOM_DONE and gives the buffer back.
 */
#include "multimedia_midi/message_joiner.h"
#include "multimedia_midi/multimedia_headers.h"

struct MidiOutDevice {
    const QString port;
    const MidiCallback<HMIDIOUT> callback;
    void* const instance;
    std::unique_ptr<MidiOutput> output;

    // An output stays open while its device is away, so the list of ports is asked before each
    // message.
    bool pluggedIn() const { return midiBackEnd()->ports(true).contains(port); }
};

DWORD midiOutGetNumDevs()
{
    return midiBackEnd()->ports(true).size();
}

MMRESULT midiOutGetDevCapsW(DWORD device, MIDIOUTCAPSW* capabilities, DWORD)
{
    return readCapabilities(device, true, capabilities);
}

MMRESULT midiOutOpen(HMIDIOUT* result, DWORD device, MidiCallback<HMIDIOUT> callback, void* instance, DWORD)
{
    const QString port = portOfDevice(device, true);
    std::unique_ptr<MidiOutput> output = openMidiOutput(port);
    if (!output)
        return MMSYSERR_BADDEVICEID;
    *result = new MidiOutDevice{port, callback, instance, std::move(output)};
    return MMSYSERR_NOERROR;
}

MMRESULT midiOutPrepareHeader(HMIDIOUT, MIDIHDR* header, DWORD)
{
    return prepare(header);
}

MMRESULT midiOutUnprepareHeader(HMIDIOUT, MIDIHDR* header, DWORD)
{
    return unprepare(header);
}

MMRESULT midiOutShortMsg(HMIDIOUT device, DWORD message)
{
    if (!device->pluggedIn())
        return MMSYSERR_NODRIVER;
    // The lowest byte is the status: 0x403C90 is sent as 90 3C 40. For 0x05C0, only C0 05 is sent,
    // since that kind has two bytes.
    const unsigned char bytes[] = {static_cast<unsigned char>(message), static_cast<unsigned char>(message >> 8),
                                   static_cast<unsigned char>(message >> 16)};
    device->output->send({bytes, channelMessageLength(bytes[0])});
    return MMSYSERR_NOERROR;
}

MMRESULT midiOutLongMsg(HMIDIOUT device, MIDIHDR* header, DWORD)
{
    if (!device->pluggedIn())
        return MMSYSERR_NODRIVER;
    // Comes after the check of the port, so that a header refused for a missing device is not left
    // marked as queued.
    if (const MMRESULT refused = enqueue(header))
        return refused;
    device->output->send({header->lpData, header->dwBufferLength}, [device, header](bool) {
        // Runs the callback first, since the caller may fill the buffer again after giveBack().
        device->callback(device, MOM_DONE, device->instance, reinterpret_cast<std::uintptr_t>(header), 0);
        giveBack(header);
    });
    return MMSYSERR_NOERROR;
}

MMRESULT midiOutReset(HMIDIOUT device)
{
    device->output->discard();
    return MMSYSERR_NOERROR;
}

MMRESULT midiOutClose(HMIDIOUT device)
{
    // The functions given to send() use the bare device pointer, so the output has to go while the
    // device still exists.
    device->output.reset();
    delete device;
    return MMSYSERR_NOERROR;
}
