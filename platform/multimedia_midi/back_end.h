#pragma once

#include <functional>
#include <memory>

#include <QStringList>

#include "multimedia_midi/line.h"
#include "multimedia_midi/output.h"

// Letting go of it closes the input or ends the watch that it stands for. That waits for a call that is under
// way, so nobody may hold a lock then that the called function takes.
using MidiConnection = std::shared_ptr<void>;

// Where the program finds its MIDI ports. They are known by name: a port whose device goes away stays open,
// and is connected again as soon as a device of that name returns.
class KV_API MidiBackEnd {
public:
    virtual ~MidiBackEnd() = default;

    virtual QStringList ports(bool output) const = 0;

    // Hands on whole messages, on a MIDI thread: channel messages and system-exclusive ones, never a clock or
    // another real-time message. Null when there is no such port.
    using Receiver = std::function<void(MidiBytes message)>;
    virtual MidiConnection openInput(const QString& port, Receiver receiver) = 0;

    virtual std::unique_ptr<MidiLine> openLine(const QString& port) = 0; // null when there is no such port

    // Calls on a MIDI thread whenever a port has come or gone.
    virtual MidiConnection watchPorts(std::function<void()> changed) = 0;

    // Whether a device behind them has stored something and lasts only as long as the program.
    virtual bool forgetsStoredSounds() const { return false; }
};

// The ports of this machine, unless others were set. Without a sequencer there are none.
KV_API std::shared_ptr<MidiBackEnd> midiBackEnd();
KV_API void setMidiBackEnd(std::shared_ptr<MidiBackEnd> backEnd); // null: those of this machine again

KV_API bool forgetsStoredSounds(); // the device behind the ports that are in use

// Whether the port is one of the unit's own, at a USB cable. A MIDI interface can lead to the unit, too.
KV_API bool isPortOfUnit(const QString& port);

KV_API std::unique_ptr<MidiOutput> openMidiOutput(const QString& port); // null when there is no such port
