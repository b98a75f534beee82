#pragma once

#include <functional>
#include <memory>

#include <QStringList>

#include "multimedia_midi/line.h"
#include "multimedia_midi/output.h"

// An open input, or a watch of the ports. Deleting it closes the input or ends the watch, and waits for a running
// callback. So don't hold a lock that the callback takes.
using MidiConnection = std::shared_ptr<void>;

// Where the program finds its MIDI ports. A port is known by its name. If its device goes away, it stays open, and is
// connected again when a device with this name comes back.
class KV_API MidiBackEnd {
public:
    virtual ~MidiBackEnd() = default;

    virtual QStringList ports(bool output) const = 0;

    // Calls the receiver on a MIDI thread with each whole channel message or system-exclusive message. Clocks and other
    // real-time messages are left out. Null: there is no such port.
    using Receiver = std::function<void(MidiBytes message)>;
    virtual MidiConnection openInput(const QString& port, Receiver receiver) = 0;

    virtual std::unique_ptr<MidiLine> openLine(const QString& port) = 0; // Null: there is no such port.

    // Calls the function on a MIDI thread after a port has come or gone.
    virtual MidiConnection watchPorts(std::function<void()> changed) = 0;

    // Whether a device has stored something that will be lost when the program ends.
    virtual bool forgetsStoredSounds() const { return false; }
};

// The back end from setMidiBackEnd(), else the ports of this machine. Without a sequencer, it has no ports.
KV_API std::shared_ptr<MidiBackEnd> midiBackEnd();
KV_API void setMidiBackEnd(std::shared_ptr<MidiBackEnd> backEnd); // Null: the ports of this machine again.

KV_API bool forgetsStoredSounds(); // Asks the present back end.

// Whether this is one of the unit's own USB ports. If the unit is behind a MIDI interface, it is not.
KV_API bool isPortOfUnit(const QString& port);

KV_API std::unique_ptr<MidiOutput> openMidiOutput(const QString& port); // Null: there is no such port.
