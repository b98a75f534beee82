/*
 * Writes the events of a track in the manner of a MIDI file. Callers move the current time
 * forward, and writeEvent puts the ticks since the previous event before each new one. The methods
 * for longer events start with writeEvent and append the rest.
 */
#include "contsrv/conversion/sequences/track_writer.h"

#include <algorithm>

namespace ContSrv {

TrackWriter::TrackWriter(ChunkWriter& target, const std::string& name) : m_target(target)
{
    writeEvent({0xFF, 0x03, static_cast<unsigned char>(name.size())});
    m_target.writeText(name);
}

void TrackWriter::writeEvent(std::initializer_list<unsigned char> bytes)
{
    m_target.writeVarData(m_time - m_lastTime);
    m_lastTime = m_time;
    m_target.write(bytes);
}

void TrackWriter::writeNote(unsigned char note, unsigned char velocity, unsigned int gate)
{
    // The gate time follows the event, so no separate event ends the note.
    writeEvent({0x91, note, velocity, 0});
    m_target.writeVarData(gate);
}

void TrackWriter::writeExclusive(std::span<const unsigned char> bytes)
{
    writeEvent({0xF0});
    m_target.writeVarData(static_cast<unsigned int>(bytes.size()));
    m_target.write(bytes);
}

void TrackWriter::writeTimeSignature(const TimeSignature& signature)
{
    writeEvent({0xFF, 0x58, 4});
    m_target.write(signature.getBytes());
}

void TrackWriter::writeTempo(unsigned int tempo)
{
    constexpr unsigned int tenMinutes = 600'000'000; // in microseconds
    constexpr unsigned int usualTempo = 1200;        // if none was set
    // The tempo is in tenths of a beat per minute: 1200 gives 500000 microseconds for a beat. The
    // limit keeps very slow tempos within the three bytes written below.
    const unsigned int beat = std::min(tenMinutes / (tempo > 0 ? tempo : usualTempo), 0xFFFFFFu);
    writeEvent({0xFF, 0x51, 3, static_cast<unsigned char>(beat >> 16), static_cast<unsigned char>(beat >> 8),
                static_cast<unsigned char>(beat)});
}

std::string getTrackName(const char* letter, unsigned int number, unsigned int digits, const std::string& name)
{
    const std::string text = std::to_string(number);
    // The number must not have more digits than asked for, as the difference is unsigned.
    return letter + std::string(digits - text.size(), '0') + text + ":" + name;
}

} // namespace ContSrv
