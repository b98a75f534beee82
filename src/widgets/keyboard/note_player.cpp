#include "widgets/keyboard/note_player.h"

#include <algorithm>
#include <chrono>

#include "include/memory_interface.h"
#include "include/preferences.h"

using namespace std::chrono_literals;

namespace {

constexpr int midiChannels = 16;
constexpr int noteOff = 0x80;
constexpr int noteOn = 0x90;

} // namespace

NotePlayer::NotePlayer()
{
    m_retry.setSingleShot(true);
    m_retry.setInterval(50ms);
    m_retry.callOnTimeout([this] { sendNoteOffs(); });
}

void NotePlayer::press(int channel, int note, int velocity)
{
    if (m_heldNote >= 0)
        release(m_heldNote, velocity);
    sendNoteOffs();
    m_channel = channel < midiChannels ? channel : 0;
    // A note-on with the velocity 0 would end the note.
    send({static_cast<unsigned char>(noteOn | m_channel), static_cast<unsigned char>(note),
          static_cast<unsigned char>(std::max(velocityFor(velocity), 1))});
    m_heldNote = note;
}

void NotePlayer::release(int note, int velocity)
{
    if (note != m_heldNote)
        end();
    m_heldNote = -1;
    m_noteOffs.append({static_cast<unsigned char>(noteOff | m_channel), static_cast<unsigned char>(note),
                       static_cast<unsigned char>(velocityFor(velocity))});
    sendNoteOffs();
}

void NotePlayer::end()
{
    if (m_heldNote >= 0)
        release(m_heldNote, 0);
}

// Tries again until all note-offs are sent, or the note would sound for ever. While the device gets many values at
// once, nothing else goes out.
void NotePlayer::sendNoteOffs()
{
    while (!m_noteOffs.isEmpty() && send(m_noteOffs.first()))
        m_noteOffs.removeFirst();
    if (!m_noteOffs.isEmpty())
        m_retry.start();
}

// Returns false if the message has to wait.
bool NotePlayer::send(const Message& message)
{
    return !m_memory || m_memory->MAPI_writeMIDI(message.data(), static_cast<int>(message.size())) != S_FALSE;
}

int NotePlayer::velocityFor(int velocity) const
{
    IPrefsQuery* preferences = m_memory ? m_memory->MAPI_prefs() : nullptr;
    const bool fixed = preferences && preferences->value(Preference::usesFixedVelocity).toInt() != 0;
    return std::clamp(fixed ? preferences->value(Preference::fixedVelocity).toInt() : velocity, 0, 127);
}
