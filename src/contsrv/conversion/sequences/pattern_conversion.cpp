/*
 * Converts a pattern with its phrases and sixteen sections into a sequence. readPattern collects
 * the data, and arrangeSections then gives the sections their places on a common time line, which
 * the writing functions need. convertPattern writes a control track for each section and a note
 * track for each phrase that is not empty. The arrangement comes last: it puts the phrases at the
 * starts of the sections that play them, and refers to them by their track names.
 */
#include <array>
#include <map>

#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/sequences/event_stream.h"

namespace ContSrv {

namespace {

constexpr unsigned int namePlace = 32;
constexpr unsigned int phraseSizesPlace = 128; // the phrases follow the sizes
constexpr unsigned int phraseSum = 256;
// Counted from the start of a phrase, which begins with its name.
constexpr unsigned int phraseEventsPlace = 26;

// Offsets behind the phrases.
constexpr unsigned int tempoPlace = 48;
constexpr unsigned int sectionsPlace = 600;
constexpr unsigned int sectionSize = 66;

constexpr unsigned char sectionSum = 16;
constexpr unsigned char trackSum = 16;
constexpr unsigned char playsAPhrase = 0xF8; // a track's mode

struct Phrase {
    std::string trackName;
    SourceReader events;
};

// readPattern fills the first four fields, arrangeSections the others. The two pointers lead to
// sixteen bytes each, one for each track, and are not copies.
struct Section {
    unsigned char timeSignatureCode;
    unsigned char lastMeasure;
    const unsigned char* trackModes;
    const unsigned char* trackPhrases;

    std::string trackName;
    TimeSignature signature;
    unsigned int start;
    unsigned int end;
};

struct Pattern {
    std::string name;
    // Empty phrases are missing, but the others keep their numbers, because the sections refer to
    // these.
    std::map<unsigned int, Phrase> phrases; // by their numbers
    unsigned int tempo;
    std::array<Section, sectionSum> sections;
};

void readPhrases(SourceReader& source, Pattern& pattern)
{
    source.seek(phraseSizesPlace);
    std::array<unsigned short, phraseSum> sizes;
    // All sizes must be read first. The reader then stands at the first phrase.
    for (unsigned short& size : sizes)
        size = source.read16();

    for (unsigned int number = 0; number < phraseSum; ++number) {
        // Sizes count units of 128 bytes: 3 means 384 bytes, of which 384 - 26 = 358 are events.
        const unsigned int size = sizes[number] * 128u;
        if (size == 0)
            continue;
        const std::size_t start = source.getPosition();
        // Phrase 5 with the name Bass becomes "005:Bass". The number keeps phrases of the same
        // name apart.
        const std::string trackName = getTrackName("", number, 3, source.readName(8));
        // Reading the name has moved the reader. From here, the next phrase starts at the right
        // place, and after the last one, readPattern finds the end of the phrases.
        source.seek(start + size);
        const SourceReader events = source.getBlock(start + phraseEventsPlace, size - phraseEventsPlace);
        pattern.phrases.insert({number, {trackName, events}});
    }
}

_ContSrvResult readPattern(SourceReader source, Pattern& pattern)
{
    source.seek(namePlace);
    pattern.name = source.readName(10);
    readPhrases(source, pattern);

    const std::size_t phrasesEnd = source.getPosition();
    source.seek(phrasesEnd + tempoPlace);
    pattern.tempo = source.read16();
    std::size_t place = phrasesEnd + sectionsPlace;
    for (Section& section : pattern.sections) {
        // Only 34 of the 66 bytes of a section are read, so each one is sought by its own place.
        source.seek(place);
        section.timeSignatureCode = source.read8();
        section.lastMeasure = source.read8();
        section.trackModes = source.read(trackSum);
        section.trackPhrases = source.read(trackSum);
        place += sectionSize;
    }
    // The reads above are not checked one by one. The pattern may be used only if this result is a
    // success, since its pointers can be null otherwise.
    return source.getResult();
}

// Leaves an empty measure between two sections.
_ContSrvResult arrangeSections(Pattern& pattern)
{
    unsigned int start = 0;
    unsigned int number = 0;
    for (Section& section : pattern.sections) {
        const auto signature = readTimeSignature(section.timeSignatureCode);
        // One section with an unknown time signature rejects the whole pattern, whether or not it
        // plays anything.
        if (!signature)
            return ContSrvResult_FormatError;
        const unsigned int measure = signature->getMeasureLength();
        section.trackName = getTrackName("C", number++, 2, pattern.name);
        section.signature = *signature;
        section.start = start;
        // The last measure counts from 0. In 4/4, a first section with a last measure of 3 ends at
        // 4 * 1920 = 7680, and the next one starts at 9600.
        section.end = start + (section.lastMeasure + 1) * measure;
        start = section.end + measure;
    }
    return ContSrvResult_Success;
}

void writeSectionControlTrack(ChunkWriter& target, const Pattern& pattern, unsigned int index)
{
    const Section& section = pattern.sections[index];
    const unsigned int chunk = target.startChunk("CTrk");
    TrackWriter track(target, section.trackName);
    track.writeTimeSignature(section.signature);
    // The tempo belongs to the whole pattern and stands only in the first control track.
    if (index == 0)
        track.writeTempo(pattern.tempo);
    track.writeEndOfTrack();
    target.finishChunk(chunk);
}

void writePatternChunk(ChunkWriter& target, const Pattern& pattern)
{
    const unsigned int chunk = target.startChunk("PTNa");
    target.writeName(pattern.name);
    target.write({0, 0, 0, sectionSum});
    for (const Section& section : pattern.sections) {
        target.writeTime(section.start);
        target.writeTime(section.end);
    }
    target.finishChunk(chunk);
}

void writeArrangement(ChunkWriter& target, const Pattern& pattern)
{
    writePatternChunk(target, pattern);
    writeTrackChunk(target, 0, 0);
    for (const Section& section : pattern.sections)
        writePhraseChunk(target, section.trackName, section.start);

    for (unsigned char track = 0; track < trackSum; ++track) {
        writeTrackChunk(target, 1, track);
        for (const Section& section : pattern.sections) {
            // A phrase that was empty is not found, and the track then stays silent in this
            // section, as it does in another mode.
            const auto phrase = pattern.phrases.find(section.trackPhrases[track]);
            if (section.trackModes[track] == playsAPhrase && phrase != pattern.phrases.end())
                writePhraseChunk(target, phrase->second.trackName, section.start);
        }
    }
}

} // namespace

_ContSrvResult ContentConverter::convertPattern(Data* source, Data* target)
{
    Pattern pattern;
    _ContSrvResult result = readPattern(SourceReader(*source), pattern);
    if (result == ContSrvResult_Success)
        result = arrangeSections(pattern);
    if (result != ContSrvResult_Success)
        return result;

    ChunkWriter writer(*target);
    // The count covers the control tracks too: 10 phrases give 26 tracks.
    writePhraseHeader(writer, pattern.name, static_cast<unsigned int>(pattern.phrases.size()) + sectionSum);
    for (unsigned int i = 0; i < sectionSum; ++i)
        writeSectionControlTrack(writer, pattern, i);
    for (const auto& [number, phrase] : pattern.phrases) {
        // Each phrase is written once, even if several sections play it or none does.
        result = writeNoteTrack(phrase.events, writer, phrase.trackName);
        if (result != ContSrvResult_Success)
            return result;
    }
    writeArrangement(writer, pattern);
    return writer.getResult();
}

} // namespace ContSrv
