#pragma once

#include "multimedia_midi/back_end.h"

// Ports that exist only in this program, for tests and for devices made of software.
class KV_API MemoryPorts : public MidiBackEnd {
public:
    MemoryPorts();

    // Plug in a port of a device. Deleting the result unplugs it. The program sees an input or an output with this
    // name.
    [[nodiscard]] MidiConnection addInput(const QString& name);
    // Calls "device" with each whole message that the program sends there, on the output's own thread.
    [[nodiscard]] MidiConnection addOutput(const QString& name, Receiver device, int bytesPerSecond = 0);

    // Sends bytes of the device, a whole message or a piece, to the program. They have arrived when this returns. They
    // are lost if the input is not open or not plugged in.
    void receive(const QString& input, MidiBytes bytes);

    QStringList ports(bool output) const override;
    MidiConnection openInput(const QString& port, Receiver receiver) override;
    std::unique_ptr<MidiLine> openLine(const QString& port) override;
    MidiConnection watchPorts(std::function<void()> changed) override;

private:
    struct State;
    class Line;
    const std::shared_ptr<State> m_state;
};
