#pragma once

#include <memory>

#include "multimedia_midi/multimedia_midi.h"
#include "transport/midi_transport.h"

struct TWinMIDIPortState;

// One input and one output port of the machine. Received bytes wait in a ring until the push thread takes them. Only
// one thread at a time may call outputData() or closeOutput().
class KV_API TWinMIDI : public TMIDITransport {
public:
    explicit TWinMIDI(IMIDIPortAccessor* accessor);

    int numberOfInputs() const override;
    int numberOfOutputs() const override;
    QUuid getInpPortDescriptor(int port) const override;
    QUuid getOutPortDescriptor(int port) const override;
    void* openInput(int port) override; // Closes the open port first.
    int closeInput() override;
    void* openOutput(int port) override;
    int closeOutput() override;
    bool outputData(int length, const void* bytes) override;

protected:
    ~TWinMIDI() override;
    int read(int length, const unsigned char* bytes, bool first, bool second) override;

    // status: is sent before the data if it is at least 0x80. 0: none.
    bool outputData(int count, const unsigned char* data, unsigned char status);

private:
    static void MidiInProc(HMIDIIN device, DWORD message, void* instance, std::uintptr_t first, std::uintptr_t second);
    static void MidiOutProc(HMIDIOUT device, DWORD message, void* instance, std::uintptr_t first,
                            std::uintptr_t second);

    QUuid portDescriptor(int port, bool output) const;
    void startInput(int port);
    void giveBack(MIDIHDR& header);

    bool outputShortData(int count, const unsigned char* data, unsigned char status);
    bool outputLongData(int length, const unsigned char* bytes, unsigned char status);
    bool outputLongData2(int length, const unsigned char* bytes, unsigned char status, bool wait);

    std::unique_ptr<TWinMIDIPortState> m_state;
};
