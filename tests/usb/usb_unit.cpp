#include "usb_unit.h"

#include <array>
#include <chrono>
#include <fstream>

#include "multimedia_midi/message_joiner.h"

namespace {

// Connects the unit to the USB port of this name, or to none.
void connectTo(const char* port)
{
    std::ofstream("/sys/kernel/config/usb_gadget/unit/UDC") << port << std::endl;
}

class Line : public MidiLine {
public:
    explicit Line(snd_rawmidi_t* line) : m_line(line) {}
    ~Line() override { snd_rawmidi_close(m_line); }

    bool write(MidiBytes piece) override
    {
        return snd_rawmidi_write(m_line, piece.data(), piece.size()) == static_cast<ssize_t>(piece.size());
    }
    int bytesPerSecond() const override { return 31250; }

private:
    snd_rawmidi_t* const m_line;
};

} // namespace

void UsbUnit::reset()
{
    unit.emplace([this](MidiBytes message) {
        if (m_output)
            m_output->send(message, [](bool) {}); // unlike the editor, a unit drops no value for a newer one
    });
}

void UsbUnit::plugIn()
{
    connectTo("dummy_udc.0");
    snd_rawmidi_t *input, *output;
    while (snd_rawmidi_open(&input, &output, "hw:unit,0,3", 0) < 0)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    m_output = std::make_unique<MidiOutput>(std::make_unique<Line>(output));
    m_thread = std::thread(&UsbUnit::listen, this, input);
}

void UsbUnit::unplug()
{
    if (!m_thread.joinable())
        return;
    connectTo("");
    m_thread.join();
    m_output.reset();
}

void UsbUnit::listen(snd_rawmidi_t* line)
{
    MessageJoiner joiner;
    std::array<unsigned char, 4096> bytes;
    for (ssize_t count; (count = snd_rawmidi_read(line, bytes.data(), bytes.size())) > 0;)
        joiner.add(std::span(bytes).first(count), [this](MidiBytes message) { unit->receive(message); });
    snd_rawmidi_close(line);
}
