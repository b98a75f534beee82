#pragma once

#include "multimedia_midi/back_end.h"

// Ports that exist only in this program: tests and devices made of software stand behind them.
class KV_API MemoryPorts : public MidiBackEnd {
public:
    MemoryPorts();

    // Plugs in one port of a device; letting go of the result unplugs it. The program sees it as an input or
    // an output of that name.
    [[nodiscard]] MidiConnection addInput(const QString& name);
    // Calls with each whole message that the program sends there, on a thread of that output.
    [[nodiscard]] MidiConnection addOutput(const QString& name, Receiver device, int bytesPerSecond = 0);

    // What the device says: arrives before this returns, whole or in pieces, if the program has opened the
    // input and it is plugged in.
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
