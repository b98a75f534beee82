#pragma once

#include <optional>
#include <thread>

#include <alsa/asoundlib.h>

#include "host/simulated_device/simulated_unit.h"
#include "multimedia_midi/output.h"

// A CORDA-UNIT KV at the other end of a USB cable: the kernel's driver finds its four ports, and everything but notes
// goes through the last one.
class UsbUnit {
public:
    UsbUnit() { reset(); }
    ~UsbUnit() { unplug(); }
    UsbUnit(const UsbUnit&) = delete;

    void plugIn();
    void unplug();

    void reset(); // resets it to the factory's state; only while it is unplugged
    std::optional<SimulatedUnit> unit;

private:
    void listen(snd_rawmidi_t* line);

    std::unique_ptr<MidiOutput> m_output;
    std::thread m_thread;
};
