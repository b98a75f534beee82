/*
 * Translates the events of the previous series into those of a TrackWriter. convertEventStream
 * reads one status byte after another, and convertEvent reads the data that belongs to it. Steps
 * only advance the writer's time, and the next event is written at the time reached so far. The
 * first failure ends the conversion, and so does the mark for the end of the track.
 */
#include "contsrv/conversion/sequences/event_stream.h"

namespace ContSrv {

namespace {

// How many bytes follow a status byte. For notes, its upper half is the index, for other events from 0xF0 on its lower
// half. Steps, exclusive messages and delimited events read their bytes themselves.
constexpr unsigned char noteSizes[] = {2, 3, 5};
constexpr unsigned char eventSizes[] = {1, 0, 0, 5, 1, 2, 0, 0, 0, 2, 2, 2, 4, 1, 2, 0};

// Returns 0 for steps, and for bytes below 0x80, which are no status. 0xD5 has index 1 in
// noteSizes, thus 3 bytes; 0xF3 has index 3 in eventSizes, thus 5.
unsigned int getEventSize(unsigned char status)
{
    if (status < 0xC0)
        return 0;
    return status < 0xF0 ? noteSizes[(status >> 4) - 0xC] : eventSizes[status & 0x0F];
}

// The gate time has seven bits in each byte and begins in the status byte. Note and velocity follow it.
void convertNoteEvent(unsigned char status, const unsigned char* data, TrackWriter& target)
{
    unsigned int gate = status & 0x0F;
    // The last two bytes are note and velocity, and data points to them after the loop. 0xD1 with
    // a first byte of 5 gives a gate of 1 * 128 + 5 = 133 ticks; 0xC0 to 0xCF have no further gate
    // bytes.
    for (const unsigned char* end = data + getEventSize(status) - 2; data < end; ++data)
        gate = gate << 7 | (*data & 0x7F);
    target.writeNote(data[0], data[1], gate);
}

void convertParameterEvent(const unsigned char* data, TrackWriter& target)
{
    const unsigned char flags = data[0];
    const unsigned char status = flags & 0x1F ? 0xB1 : 0xB2;
    // 0xFF stands for a value that the flags do not announce. Flags of 0x40 give status 0xB2, the
    // high value from data[3], and 0xFF as the low one.
    const unsigned char high = flags & 0x40 ? data[3] : 0xFF;
    const unsigned char low = flags & 0x20 ? data[4] : 0xFF;
    target.writeEvent({status, data[1], data[2], high, low});
}

void convertProgramEvent(const unsigned char* data, TrackWriter& target)
{
    const bool withBank = data[0] != 0;
    if (withBank)
        target.writeEvent({0xC1, data[3], data[1], data[2]});
    else
        target.writeEvent({0xC0, data[3]});
}

_ContSrvResult convertExclusiveEvent(SourceReader& source, TrackWriter& target)
{
    const auto bytes = source.readThrough(0xF7);
    if (!bytes.empty())
        target.writeExclusive(bytes);
    return source.getResult();
}

_ContSrvResult skipDelimitedEvent(SourceReader& source)
{
    const unsigned char* first = source.read(1);
    // The event must open with 0xFF. What follows is skipped up to the next 0xFF.
    if (first && *first != 0xFF)
        return ContSrvResult_NothingThere;
    source.readThrough(0xFF);
    return source.getResult();
}

_ContSrvResult convertEvent(unsigned char status, SourceReader& source, TrackWriter& target)
{
    // The data is read even for events that have no case below, such as 0xF4. Otherwise, their
    // data would be taken for the next status.
    const unsigned char* data = source.read(getEventSize(status));
    if (!data)
        return source.getResult();

    // A byte that is no status is passed over by itself.
    if (status < 0x80)
        return ContSrvResult_Success;
    if (status < 0xC0)
        target.advance(readStep(source, status));
    else if (status < 0xF0)
        convertNoteEvent(status, data, target);

    switch (status) {
    case 0xF3:
        convertParameterEvent(data, target);
        break;
    case 0xF5:
        // The low seven bits come first: 48 and 9 give 9 * 128 + 48 = 1200.
        target.writeTempo(data[1] * 128u + data[0]);
        break;
    case 0xF6:
        return convertExclusiveEvent(source, target);
    case 0xFA: // poly pressure
        target.writeEvent({0xA0, data[0], data[1]});
        break;
    case 0xFB: // controller
        target.writeEvent({0xB0, data[0], data[1]});
        break;
    case 0xFC:
        convertProgramEvent(data, target);
        break;
    case 0xFD: // channel pressure
        target.writeEvent({0xD0, data[0]});
        break;
    case 0xFE: // pitch bend
        target.writeEvent({0xE0, data[0], data[1]});
        break;
    case 0xFF:
        return skipDelimitedEvent(source);
    }
    return source.getResult();
}

} // namespace

unsigned int readStep(SourceReader& source, unsigned char status)
{
    const unsigned int ticks = status & 0x1F;
    const bool isShort = status < 0xA0;
    // A short step has its ticks, 0 to 31, in the status byte. A long one has seven more bits in
    // the next byte: 0xA2 and 5 give 2 * 128 + 5 = 261.
    return isShort ? ticks : ticks << 7 | (source.read8() & 0x7F);
}

_ContSrvResult convertEventStream(SourceReader source, TrackWriter& target)
{
    while (const unsigned char* status = source.read(1)) {
        if (*status == 0xF1 || *status == 0xF2) {
            target.writeEndOfTrack();
            return ContSrvResult_Success;
        }
        const _ContSrvResult result = convertEvent(*status, source, target);
        if (result != ContSrvResult_Success)
            return result;
    }
    // Without an end mark, no end of track is written, and the reader's result decides.
    return source.getResult();
}

_ContSrvResult writeNoteTrack(SourceReader source, ChunkWriter& target, const std::string& name)
{
    const unsigned int chunk = target.startChunk("NTrk");
    TrackWriter track(target, name);
    const _ContSrvResult result = convertEventStream(source, track);
    target.finishChunk(chunk);
    return result;
}

} // namespace ContSrv
