#pragma once

#include "contsrv/conversion/sequences/chunk_writer.h"
#include "contsrv/conversion/sequences/time_signature.h"

namespace ContSrv {

// Writes one track: its name, and then its events, each after the ticks since the event before.
class TrackWriter {
public:
    TrackWriter(ChunkWriter& target, const std::string& name);

    void setTime(unsigned int ticks) { m_time = ticks; }
    void advance(unsigned int ticks) { m_time += ticks; }

    void writeEvent(std::initializer_list<unsigned char> bytes);
    void writeNote(unsigned char note, unsigned char velocity, unsigned int gate);
    void writeExclusive(std::span<const unsigned char> bytes);
    void writeTimeSignature(const TimeSignature& signature);
    void writeTempo(unsigned int tempo); // in tenths of a beat per minute
    void writeEndOfTrack() { writeEvent({0xFF, 0x2F, 0x00}); }

private:
    ChunkWriter& m_target;
    unsigned int m_time = 0;
    unsigned int m_lastTime = 0;
};

// Returns a letter, the track's number with this many digits, and its name, as in "A02:Funk".
std::string getTrackName(const char* letter, unsigned int number, unsigned int digits, const std::string& name);

} // namespace ContSrv
