/*
 * Keeps the one back end that the program shares. midiBackEnd() chooses it when there is none, the
 * sequencer's ports or else an empty MemoryPorts, and returns the same one until setMidiBackEnd()
 * replaces it. One mutex guards the pointer. Callers get a shared copy, so a replaced back end
 * lives on while one of them still uses it.
 */
#include "multimedia_midi/back_end.h"

#include <mutex>

#include <QCoreApplication>

#include "multimedia_midi/alsa_ports.h"
#include "multimedia_midi/memory_ports.h"

namespace {

std::shared_ptr<MidiBackEnd> portsOfThisMachine()
{
    if (std::shared_ptr<MidiBackEnd> ports = AlsaPorts::open()) {
        // The ports' thread has to end before the libraries that it uses are unloaded.
        qAddPostRoutine([] { setMidiBackEnd(nullptr); });
        return ports;
    }
    qWarning("This computer's MIDI sequencer does not answer, so there are no MIDI ports.");
    return std::make_shared<MemoryPorts>();
}

std::mutex mutex;
std::shared_ptr<MidiBackEnd> current;

} // namespace

std::shared_ptr<MidiBackEnd> midiBackEnd()
{
    std::lock_guard lock(mutex);
    if (!current)
        current = portsOfThisMachine();
    return current;
}

void setMidiBackEnd(std::shared_ptr<MidiBackEnd> backEnd)
{
    std::lock_guard lock(mutex);
    current.swap(backEnd); // The former back end is deleted later, without the lock.
}

bool forgetsStoredSounds()
{
    std::unique_lock lock(mutex);
    // Reads the pointer instead of calling midiBackEnd(), which would open the ports just to
    // answer this. With no back end yet, the answer is false.
    const std::shared_ptr<MidiBackEnd> inUse = current;
    lock.unlock();
    return inUse && inUse->forgetsStoredSounds();
}

bool isPortOfUnit(const QString& port)
{
    return port.contains(QLatin1String("CORDA-U"));
}

std::unique_ptr<MidiOutput> openMidiOutput(const QString& port)
{
    std::unique_ptr<MidiLine> line = midiBackEnd()->openLine(port);
    return line ? std::make_unique<MidiOutput>(std::move(line)) : nullptr;
}
