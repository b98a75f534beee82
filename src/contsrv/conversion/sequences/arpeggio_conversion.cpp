/*
 * Converts an arpeggio of the previous series into a sequence. readArpeggio first gathers the
 * header, the tracks that have events, the time signature and the name, and rejects a wrong
 * header, track code or time signature before anything is written. convertArpeggio then writes a
 * chunk with parameters and events for each of these tracks, and after them the chunks that
 * arrange them. The arrangement names the tracks, so both sides take the names from
 * Arpeggio::getTrackName.
 */
#include <algorithm>
#include <vector>

#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/names.h"
#include "contsrv/conversion/sequences/event_stream.h"

namespace ContSrv {

namespace {

constexpr unsigned int headerSize = 53;
constexpr unsigned int nameLength = 8;
constexpr unsigned int trackSum = 4;
constexpr unsigned int keySum = 16;

// Offsets in the header.
constexpr unsigned int namePlace = 3;
constexpr unsigned int timeSignaturePlace = 11;
constexpr unsigned int lengthPlace = 12;
constexpr unsigned int trackCodePlace = 13;
constexpr unsigned int separateOutputsPlace = 17;
constexpr unsigned int noteOffsetPlace = 18;
constexpr unsigned int keyPlace = 19;
constexpr unsigned int keyValuePlace = 35;
constexpr unsigned int trackValuePlace = 51;
constexpr unsigned int noteOffsetBasePlace = 52;

// The index is the track code in the header: code 2 becomes 6, for example. readTracks rejects
// codes beyond the table, so writeParameters can use them without a check.
constexpr unsigned char arpeggioTrackCodeMap[] = {0,  1,  6,  7, 9, 10, 11, 13, 14, 15, 17, 18, 19, 21,
                                                  22, 23, 25, 2, 3, 4,  5,  8,  12, 16, 20, 24, 26};

struct Track {
    // The place among the four tracks of the source, from 0. It finds the track's code in the
    // header, which the position in the vector could not do once an empty track is left out.
    unsigned char index;
    SourceReader events;
};

struct Arpeggio {
    // Points to the bytes that the reader returned and is not a copy, so they must stay in place
    // during the whole conversion.
    const unsigned char* header;
    std::string name;
    TimeSignature signature;
    std::vector<Track> tracks; // without the empty ones

    // The header holds the number of measures less one: in 4/4, a value of 1 gives 2 * 1920 = 3840
    // ticks. The signature must be set before.
    unsigned int getLength() const { return signature.getMeasureLength() * (header[lengthPlace] + 1u); }
    std::string getTrackName(const Track& track) const { return ContSrv::getTrackName("A", track.index, 2, name); }
};

_ContSrvResult readTracks(SourceReader& source, Arpeggio& arpeggio)
{
    for (unsigned char i = 0; i < trackSum; ++i) {
        const unsigned int size = source.read32();
        const std::size_t start = source.getPosition();
        source.seek(start + size);
        // One check covers both the size and the seek to the end of the track.
        if (source.getResult() != ContSrvResult_Success)
            return source.getResult();
        if (size == 0)
            continue;
        // The code of an empty track is not checked, as nothing uses it.
        if (arpeggio.header[trackCodePlace + i] >= std::size(arpeggioTrackCodeMap))
            return ContSrvResult_FormatError;
        arpeggio.tracks.push_back({i, source.getBlock(start, size)});
    }
    return arpeggio.tracks.empty() ? ContSrvResult_FormatError : ContSrvResult_Success;
}

_ContSrvResult readArpeggio(SourceReader source, Arpeggio& arpeggio)
{
    const unsigned int size = source.read32();
    // A size that could not be read is no format error. The reader's own failure is returned
    // further down.
    if (source.getResult() == ContSrvResult_Success && size != headerSize)
        return ContSrvResult_FormatError;
    arpeggio.header = source.read(headerSize);
    if (!arpeggio.header)
        return source.getResult();

    const _ContSrvResult result = readTracks(source, arpeggio);
    if (result != ContSrvResult_Success)
        return result;
    const auto signature = readTimeSignature(arpeggio.header[timeSignaturePlace]);
    if (!signature)
        return ContSrvResult_FormatError;
    arpeggio.signature = *signature;
    arpeggio.name = nameOf(arpeggio.header + namePlace, nameLength);
    return ContSrvResult_Success;
}

void writeParameters(ChunkWriter& target, const Arpeggio& arpeggio, unsigned char trackIndex)
{
    const unsigned char* header = arpeggio.header;
    // Zero stays zero, without the base. Otherwise, a base of 36 and an offset of 5 give 41.
    const int noteOffset = header[noteOffsetPlace] > 0 ? header[noteOffsetBasePlace] + header[noteOffsetPlace] : 0;

    const auto number = static_cast<unsigned char>(trackIndex + 1);
    const bool separateOutputs = header[separateOutputsPlace] == 1;
    const unsigned char output = separateOutputs ? number : 1;
    const unsigned char secondOutput = separateOutputs && number != arpeggio.tracks.size() ? number : 0x80;

    const unsigned char* keys = header + keyPlace;
    // The first 0xFF ends the list of keys. Without one, all 16 count.
    const auto keyCount = static_cast<unsigned char>(std::find(keys, keys + keySum, 0xFF) - keys);

    const unsigned int block = target.startBlock();
    target.write({0, static_cast<unsigned char>(noteOffset), output, secondOutput,
                  arpeggioTrackCodeMap[header[trackCodePlace + trackIndex]]});
    target.write({0xFF, 0, 0xFF, 0x0F, 0xFF, 7, 0xFF, 0xFF, 0xFF, 0xFF, 0, 0, 3, 0, 0, 6, 0, 0x7F, 0});
    target.write({header[trackValuePlace], keyCount});
    // A key and its value have the same index in their two lists.
    for (unsigned int i = 0; i < keyCount; ++i)
        target.write({keys[i], header[keyValuePlace + i]});
    target.write({0});
    target.finishChunk(block);
}

_ContSrvResult writeArpeggioTrack(ChunkWriter& target, const Arpeggio& arpeggio, const Track& track)
{
    const unsigned int chunk = target.startChunk("ATrk");
    writeParameters(target, arpeggio, track.index);
    // The constructor already writes the event with the track's name, so it must run after
    // writeParameters.
    TrackWriter events(target, arpeggio.getTrackName(track));
    const _ContSrvResult result = convertEventStream(track.events, events);
    // The chunk gets its length even if the events failed. The result then stops convertArpeggio.
    target.finishChunk(chunk);
    return result;
}

void writeArpeggioChunk(ChunkWriter& target, const Arpeggio& arpeggio)
{
    const unsigned int chunk = target.startChunk("ARPa");
    target.writeName(arpeggio.name);
    target.write({0, 0, 0, 1});
    target.writeTime(0);
    target.writeTime(arpeggio.getLength());
    target.write(arpeggio.signature.getBytes());
    target.write({0xFF, 0xFF, 0xFF, 3, 0});
    target.finishChunk(chunk);
}

} // namespace

_ContSrvResult ContentConverter::convertArpeggio(Data* source, Data* target)
{
    Arpeggio arpeggio;
    const _ContSrvResult result = readArpeggio(SourceReader(*source), arpeggio);
    if (result != ContSrvResult_Success)
        return result;

    ChunkWriter writer(*target);
    writePhraseHeader(writer, arpeggio.name, static_cast<unsigned int>(arpeggio.tracks.size()));
    for (const Track& track : arpeggio.tracks) {
        const _ContSrvResult trackResult = writeArpeggioTrack(writer, arpeggio, track);
        // The target keeps the chunks that were written up to the failure.
        if (trackResult != ContSrvResult_Success)
            return trackResult;
    }
    writeArpeggioChunk(writer, arpeggio);
    writeTrackChunk(writer, 3, 0);
    for (const Track& track : arpeggio.tracks)
        writePhraseChunk(writer, arpeggio.getTrackName(track), 0);
    return writer.getResult();
}

} // namespace ContSrv
