#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/window_values.h"
#include "memapi/editor_interface.h"

// Notes from the device light the lamps of the parts that hear them, and the keys of the part that is selected.

namespace {

constexpr int lowestKey = 21;
constexpr int highestKey = 108;
constexpr int allChannels = 16;

bool hasKey(int note)
{
    return note >= lowestKey && note <= highestKey;
}

} // namespace

void MainEditorIEditorExtensions::watchNotes()
{
    m_memory->setNoteOffCallback(
        [](QObject* window, int channel, int note, int velocity) {
            static_cast<MainEditorIEditorExtensions*>(window)->noteOff(channel, note, velocity);
        },
        this);
}

void MainEditorIEditorExtensions::setNoteMonitor(bool on)
{
    if (!m_memory)
        return;
    if (!on) {
        m_memory->clearNoteOnCallback();
        return;
    }
    m_memory->setNoteOnCallback(
        [](QObject* window, int channel, int note, int velocity) {
            static_cast<MainEditorIEditorExtensions*>(window)->noteOn(channel, note, velocity);
        },
        this);
}

int MainEditorIEditorExtensions::soundingParts() const
{
    return m_selection.voiceMode() ? 1 : static_cast<int>(m_litParts.size());
}

bool MainEditorIEditorExtensions::hears(int part, int channel) const
{
    if (!m_selection.voiceMode())
        return value(kMultiPartParam8::kReceiveChannel, part) == channel;
    const int received = value(kSystemParam8::kBasicReceiveChannel);
    return received == channel || received == allChannels;
}

void MainEditorIEditorExtensions::showPartNote(int part, bool on)
{
    for (Mixer* mixer : mixers(m_selection.voiceMode() ? Mixer::Kind::Voice : Mixer::Kind::Parts))
        mixer->updateNoteOn(part, on);
}

void MainEditorIEditorExtensions::noteOn(int channel, int note, int velocity)
{
    if (!hasKey(note))
        return;
    if (velocity == 0) {
        noteOff(channel, note, velocity);
        return;
    }
    for (int part = 0; part < soundingParts(); ++part) {
        if (!hears(part, channel))
            continue;
        showPartNote(part, true);
        m_litParts[part] = channel;
        if (part == m_selection.partInMode()) {
            m_keyboard->receiveNoteOn(channel, note, velocity);
            m_litKeys[note - lowestKey] = channel;
        }
    }
}

// A part may have got another channel since.
void MainEditorIEditorExtensions::noteOff(int channel, int note, int velocity)
{
    if (!hasKey(note))
        return;
    for (int part = 0; part < soundingParts(); ++part)
        if (m_litParts[part] == channel)
            showPartNote(part, false);
    if (m_litKeys[note - lowestKey] == channel)
        m_keyboard->receiveNoteOff(channel, note, velocity);
}

void MainEditorIEditorExtensions::allNoteOff()
{
    for (Mixer* mixer : mixers(m_selection.voiceMode() ? Mixer::Kind::Voice : Mixer::Kind::Parts))
        for (int part = 0; part < soundingParts(); ++part)
            mixer->noteStatusClear(part);
    m_keyboard->allNoteOff();
}
