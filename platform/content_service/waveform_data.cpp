/*
 * Keeps a waveform's keybanks as one packed payload: a 4-byte number of keybanks, then a 68-byte
 * record for each. Reading and writing go through the same field list, so both agree on the
 * layout. The constructors and insertKeybank() keep the payload's size in step with the stored
 * number, because getKeybankSum() works from the size alone.
 */
#include "content_service/waveform_data.h"

#include <cstring>

namespace ContSrv {

namespace {

// The payload is the number of keybanks and their records.
constexpr unsigned int headSize = 4;
// 20 single bytes, 6 words of 2 bytes and 9 numbers of 4 bytes: 20 + 12 + 36 = 68.
constexpr unsigned int recordSize = 68;

// Calls move(pointer, count) for every field of the record, in the file's order.
template <typename Record, typename Move> void moveFields(Record& k, Move move)
{
    for (auto* byte :
         {&k.keyRangeLow, &k.keyRangeHigh, &k.velocityRangeLow, &k.velocityRangeHigh, &k.level,     &k.pan,
          &k.byte7,       &k.byte8,        &k.rootKey,          &k.coarsePitch,       &k.finePitch, &k.channelCount,
          &k.byte13,      &k.byte14,       &k.byte15,           &k.loopFraction,      &k.byte17,    &k.byte18,
          &k.byte19,      &k.byte20})
        move(byte, 1);
    move(k.words, 6);
    for (auto* number : {&k.sampleRate, &k.sampleStart, &k.loopStart, &k.loopEnd, &k.sampleDataSize, &k.waveAddressLeft,
                         &k.waveAddressRight, &k.waveIdLeft, &k.waveIdRight})
        move(number, 1);
}

} // namespace

WaveformData::WaveformData()
{
    const unsigned int none = 0;
    write(&none, 1);
}

WaveformData::WaveformData(const Data& data) : Data(data)
{
    seekPayload(0);
    unsigned int sum;
    // The limit is checked before the multiplication, so a damaged number can't overflow it. Two
    // keybanks need exactly 4 + 2 x 68 = 140 bytes.
    if (read(&sum, 1) == 1 && sum <= MaximumKeybankSum && getSize() == headSize + sum * recordSize)
        return;
    *this = WaveformData();
}

unsigned int WaveformData::getKeybankSum() const
{
    return (getSize() - headSize) / recordSize;
}

_ContSrvResult WaveformData::getKeybank(unsigned int index, Keybank& keybank)
{
    if (index >= getKeybankSum())
        return ContSrvResult_Empty;
    seekPayload(headSize + index * recordSize);
    moveFields(keybank, [&](auto* fields, unsigned int count) { read(fields, count); });
    return ContSrvResult_Success;
}

_ContSrvResult WaveformData::setKeybank(unsigned int index, const Keybank& keybank)
{
    if (index >= getKeybankSum())
        return ContSrvResult_Empty;
    seekPayload(headSize + index * recordSize);
    moveFields(keybank, [&](const auto* fields, unsigned int count) { write(fields, count); });
    return ContSrvResult_Success;
}

_ContSrvResult WaveformData::insertKeybank(unsigned int index, const Keybank& keybank)
{
    const unsigned int sum = getKeybankSum();
    if (index > sum)
        return ContSrvResult_Empty;
    if (sum == MaximumKeybankSum)
        return ContSrvResult_NoFreeKeybank;

    setUsedSize(getUsedSize() + recordSize);
    unsigned char* place = getPayload() + headSize + index * recordSize;
    // The two areas overlap, so memcpy() would not do. With 3 keybanks and index 1, 136 bytes move
    // from offset 72 to 140.
    std::memmove(place + recordSize, place, (sum - index) * recordSize);
    seekPayload(0);
    const unsigned int newSum = sum + 1;
    write(&newSum, 1);
    // The payload has grown already, so setKeybank() accepts an index equal to the old sum.
    return setKeybank(index, keybank);
}

} // namespace ContSrv
