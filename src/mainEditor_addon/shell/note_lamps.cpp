#include "mainEditor_addon/shell/note_lamps.h"

#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"

namespace {

constexpr int lowestKey = 21;
constexpr int highestKey = 108;
constexpr int allChannels = 16;

bool hasKey(int note)
{
    return note >= lowestKey && note <= highestKey;
}

} // namespace

NoteLamps::NoteLamps(const Selection& selection, const Views& views) : m_selection(selection), m_views(views)
{
    connect(&selection, &Selection::voiceModeChanged, this, &NoteLamps::clearParts);
}

NoteLamps::~NoteLamps()
{
    if (!m_memory)
        return;
    m_memory->clearNoteOnCallback();
    m_memory->clearNoteOffCallback();
}

void NoteLamps::setMemAPI(ZebIMemAPI& memory)
{
    m_memory = &memory;
    memory.setNoteOffCallback([](QObject* lamps, int channel, int note,
                                 int velocity) { static_cast<NoteLamps*>(lamps)->noteOff(channel, note, velocity); },
                              this);
}

void NoteLamps::setMonitor(bool on)
{
    if (!m_memory)
        return;
    if (!on) {
        m_memory->clearNoteOnCallback();
        return;
    }
    m_memory->setNoteOnCallback([](QObject* lamps, int channel, int note,
                                   int velocity) { static_cast<NoteLamps*>(lamps)->noteOn(channel, note, velocity); },
                                this);
}

int NoteLamps::soundingParts() const
{
    return m_selection.voiceMode() ? 1 : static_cast<int>(m_litParts.size());
}

bool NoteLamps::hears(int part, int channel) const
{
    if (!m_selection.voiceMode())
        return valueAt(*m_memory, "kMultiPartParam8/kReceiveChannel", part) == channel;
    const int received = valueAt(*m_memory, "kSystemParam8/kBasicReceiveChannel");
    return received == channel || received == allChannels;
}

void NoteLamps::showPartNote(int part, bool on)
{
    for (Mixer* mixer : m_views.mixersOfParts(m_selection.voiceMode()))
        mixer->updateNoteOn(part, on);
}

void NoteLamps::noteOn(int channel, int note, int velocity)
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
        m_litParts[part].append(channel);
        if (part == m_selection.partInMode()) {
            m_views.keyboard->receiveNoteOn(channel, note, velocity);
            m_litKeys[note - lowestKey] = channel;
        }
    }
}

// Looks for the parts that the note has lit, since a part may have got another channel by now.
void NoteLamps::noteOff(int channel, int note, int velocity)
{
    if (!hasKey(note))
        return;
    for (int part = 0; part < soundingParts(); ++part)
        if (m_litParts[part].removeOne(channel))
            showPartNote(part, false);
    if (m_litKeys[note - lowestKey] == channel)
        m_views.keyboard->receiveNoteOff(channel, note, velocity);
}

void NoteLamps::clear()
{
    clearParts();
    m_views.keyboard->allNoteOff();
}

void NoteLamps::clearParts()
{
    m_litParts.fill({});
    for (Mixer* mixer : m_views.mixersOfParts(m_selection.voiceMode()))
        for (int part = 0; part < soundingParts(); ++part)
            mixer->noteStatusClear(part);
}

// The window's own functions.

void MainEditorIEditorExtensions::setNoteMonitor(bool on)
{
    m_noteLamps.setMonitor(on);
}

void MainEditorIEditorExtensions::allNoteOff()
{
    m_noteLamps.clear();
}
