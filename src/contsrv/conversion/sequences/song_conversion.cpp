/*
 * Converts a song into a sequence with one control track and a note track for each track that is
 * not empty. readSong only divides the source into blocks. writeSongControlTrack merges the tempo
 * track and the meter track, which keep their own time, into one map ordered by time, and writes
 * its events. The note tracks go through writeNoteTrack, and the arrangement at the end refers to
 * all of them by name and starts them at 0.
 */
#include <array>
#include <map>

#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/sequences/event_stream.h"

namespace ContSrv {

namespace {

constexpr unsigned int namePlace = 32;
constexpr unsigned int controlSizesPlace = 86;
constexpr unsigned int trackSizesPlace = 92;
constexpr unsigned int tracksPlace = 128;
constexpr unsigned int tempoPlace = 48; // behind all tracks
constexpr unsigned char trackSum = 16;

// What changes at one time. Without a tempo or a time signature, the earlier one stays.
struct ControlEvent {
    unsigned int tempo = 0;
    std::optional<TimeSignature> signature;
};

using ControlEvents = std::map<unsigned int, ControlEvent>; // by their times

struct Song {
    std::string name;
    unsigned int tempo;
    SourceReader tempoTrack;
    SourceReader meterTrack;
    std::map<unsigned int, SourceReader> tracks; // by their numbers, without the empty ones
};

_ContSrvResult readSong(SourceReader source, Song& song)
{
    source.seek(namePlace);
    song.name = source.readName(10);
    source.seek(controlSizesPlace);
    // This size and those of the tracks count units of 128 bytes.
    const unsigned int tempoTrackSize = source.read16() * 128u;
    const unsigned int meterTrackSize = source.read16() * 128u;

    source.seek(trackSizesPlace);
    // The place moves through the track data, while the reader itself goes through the table of
    // sizes.
    std::size_t place = tracksPlace;
    for (unsigned int number = 0; number < trackSum; ++number) {
        const unsigned int size = source.read16() * 128u;
        if (size > 0)
            song.tracks.insert({number, source.getBlock(place, size)});
        place += size;
    }
    // The tempo track follows the sixteen tracks, and the meter track follows the tempo track.
    song.tempoTrack = source.getBlock(place, tempoTrackSize);
    song.meterTrack = source.getBlock(place + tempoTrackSize, meterTrackSize);

    source.seek(place + tempoTrackSize + meterTrackSize + tempoPlace);
    song.tempo = source.read16();
    source.read16(); // has no meaning here, but belongs to a complete song
    return source.getResult();
}

_ContSrvResult readTempoTrack(SourceReader source, ControlEvents& events)
{
    unsigned int time = 0;
    while (const unsigned char* status = source.read(1)) {
        if (*status >= 0x80 && *status < 0xC0) {
            time += readStep(source, *status);
        } else if (*status == 0xF0) {
            // The one data byte of this event has no use here, but must be passed over.
            source.read(1);
        } else if (*status == 0xF2) {
            return ContSrvResult_Success;
        } else if (*status == 0xF5) {
            // The low seven bits come first: 48 and 9 give 1200. A later tempo at the same time
            // replaces the earlier one, and at time 0 that is the song's own tempo.
            if (const unsigned char* tempo = source.read(2))
                events[time].tempo = (tempo[1] & 0x7Fu) << 7 | (tempo[0] & 0x7F);
        } else {
            // Unlike convertEvent, both control tracks accept no unknown events.
            return ContSrvResult_FormatError;
        }
    }
    return source.getResult();
}

_ContSrvResult readMeterTrack(SourceReader source, ControlEvents& events)
{
    unsigned int time = 0;
    // Steps in this track count measures, so their ticks depend on the time signature. Until the
    // first one is read, it is 4/4, with 1920 ticks.
    unsigned int measure = TimeSignature().getMeasureLength();
    while (const unsigned char* status = source.read(1)) {
        if (*status >= 0xC0 && *status < 0xD0) {
            // The number of measures has eleven bits. 0xC0 and 4 in 4/4 give 4 * 1920 = 7680
            // ticks.
            time += ((*status & 0x0Fu) << 7 | (source.read8() & 0x7F)) * measure;
        } else if (*status == 0xF0) {
            source.read(1);
        } else if (*status == 0xF2) {
            return ContSrvResult_Success;
        } else if (*status == 0xF7) {
            const unsigned char* code = source.read(1);
            if (!code)
                break;
            const auto signature = readTimeSignature(*code);
            if (!signature)
                return ContSrvResult_FormatError;
            // The new length holds for the steps after this event; the time reached so far stays.
            measure = signature->getMeasureLength();
            events[time].signature = signature;
        } else {
            return ContSrvResult_FormatError;
        }
    }
    return source.getResult();
}

_ContSrvResult writeSongControlTrack(const Song& song, ChunkWriter& target, const std::string& name)
{
    // The entry at 0 gives the song a time signature even if the meter track is empty or starts
    // later.
    ControlEvents events{{0, {song.tempo, TimeSignature()}}};
    _ContSrvResult result = ContSrvResult_Success;
    if (!song.tempoTrack.isEmpty())
        result = readTempoTrack(song.tempoTrack, events);
    if (result == ContSrvResult_Success && !song.meterTrack.isEmpty())
        result = readMeterTrack(song.meterTrack, events);
    // Both tracks are read before the chunk begins, so that a failure leaves no chunk without its
    // length.
    if (result != ContSrvResult_Success)
        return result;

    const unsigned int chunk = target.startChunk("CTrk");
    TrackWriter track(target, name);
    // The map yields ascending times. TrackWriter needs them, because it writes the unsigned
    // difference from the event before.
    for (const auto& [time, event] : events) {
        // A tempo of 0 in the tempo track can leave an entry with nothing to write.
        if (!event.signature && event.tempo == 0)
            continue;
        track.setTime(time);
        if (event.signature)
            track.writeTimeSignature(*event.signature);
        if (event.tempo > 0)
            track.writeTempo(event.tempo);
    }
    track.writeEndOfTrack();
    target.finishChunk(chunk);
    return ContSrvResult_Success;
}

void writeSongChunk(ChunkWriter& target, const std::string& name)
{
    const unsigned int chunk = target.startChunk("SNGa");
    target.writeName(name);
    target.write({0, 0, 0});
    target.finishChunk(chunk);
}

// Used for the note track and for its place in the arrangement, which must have the same name.
// Track 7 becomes "007:".
std::string getNoteTrackName(unsigned int number)
{
    return getTrackName("", number, 3, "");
}

} // namespace

_ContSrvResult ContentConverter::convertSong(Data* source, Data* target)
{
    Song song;
    _ContSrvResult result = readSong(SourceReader(*source), song);
    if (result != ContSrvResult_Success)
        return result;

    ChunkWriter writer(*target);
    // The 1 stands for the control track.
    writePhraseHeader(writer, song.name, 1 + static_cast<unsigned int>(song.tracks.size()));
    const std::string controlName = getTrackName("C", 0, 2, song.name);
    result = writeSongControlTrack(song, writer, controlName);
    for (auto track = song.tracks.begin(); result == ContSrvResult_Success && track != song.tracks.end(); ++track)
        result = writeNoteTrack(track->second, writer, getNoteTrackName(track->first));
    if (result != ContSrvResult_Success)
        return result;

    writeSongChunk(writer, song.name);
    writeTrackChunk(writer, 0, 0);
    writePhraseChunk(writer, controlName, 0);
    // All sixteen tracks get a track chunk, but an empty one has no phrase to refer to.
    for (unsigned char number = 0; number < trackSum; ++number) {
        writeTrackChunk(writer, 1, number);
        if (song.tracks.contains(number))
            writePhraseChunk(writer, getNoteTrackName(number), 0);
    }
    return writer.getResult();
}

} // namespace ContSrv
