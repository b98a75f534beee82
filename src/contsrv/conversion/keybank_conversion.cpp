/*
 * Turns a count and a run of 64-byte records into the keybanks of a waveform. A mono keybank takes
 * one record; a stereo one takes two, of which the second gives only the wave address of the right
 * channel. The stored pitch is split into a sample rate from the table and a rest, which goes into
 * the coarse and fine pitch. When the records end early, the keybanks added so far stay in the
 * target, and the caller gets the reader's result.
 */
#include <algorithm>
#include <cstdlib>

#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/fields.h"
#include "contsrv/conversion/source_reader.h"

namespace ContSrv {

namespace {

constexpr unsigned int recordSize = 64;
constexpr unsigned int wavePlace = 0x16;

// The previous series stores a sample's rate as a change of its pitch.
struct SampleRate {
    unsigned char coarse;
    unsigned char fine;
    unsigned int hertz;
};

constexpr SampleRate sampleRates[] = {{65, 123, 48000}, {53, 123, 24000}, {41, 123, 12000}, {29, 123, 6000},
                                      {64, 64, 44100},  {52, 64, 22050},  {40, 64, 11025},  {28, 64, 5513},
                                      {28, 63, 5512},   {58, 121, 32000}, {46, 121, 16000}, {34, 121, 8000},
                                      {22, 121, 4000}};

const SampleRate& findSampleRate(unsigned char coarse, unsigned char fine)
{
    const auto* exact = std::find_if(std::begin(sampleRates), std::end(sampleRates), [&](const SampleRate& rate) {
        return rate.coarse == coarse && rate.fine == fine;
    });
    if (exact != std::end(sampleRates))
        return *exact;
    // Compares the coarse pitch alone, and the first of equally near entries wins: 61 lies 3 from
    // both 64 and 58, and gives 44100.
    return *std::min_element(std::begin(sampleRates), std::end(sampleRates), [&](const auto& one, const auto& other) {
        return std::abs(coarse - one.coarse) < std::abs(coarse - other.coarse);
    });
}

// Sets the nearest sample rate, and corrects the pitch by the difference that is left.
void convertPitch(const unsigned char* record, WaveformData::Keybank& keybank)
{
    const SampleRate& rate = findSampleRate(record[0x26], record[0x27]);
    const auto coarseRest = static_cast<signed char>(record[0x26] - rate.coarse);
    const auto fineRest = static_cast<signed char>(record[0x27] - rate.fine);

    const int pitch = pairAt(record, 0x02);
    int coarse = coarseRest + 64;
    int fine = static_cast<unsigned char>((pitch - 128) / 2 + 64) + fineRest / 2;
    // Carries between fine and coarse, as 128 fine steps make one coarse step. With 66 and 0 at
    // 0x26 and a pitch of 0, the nearest rate is 48000; the rests are 1 and -123, fine is 0 - 61,
    // and the result is 64 and 67.
    if (fine < 0) {
        --coarse;
        fine += 128;
    } else if (fine >= 128) {
        ++coarse;
        fine -= 128;
    }
    keybank.coarsePitch = static_cast<unsigned char>(coarse);
    keybank.finePitch = static_cast<unsigned char>(fine);
    keybank.sampleRate = rate.hertz;
}

// Reads a number from eight bytes, which are a hexadecimal digit each.
unsigned int readAddress(const unsigned char* digits)
{
    unsigned int address = 0;
    for (unsigned int i = 0; i < 8; ++i)
        address = address * 16 + digits[i];
    return address;
}

void convertAddresses(const unsigned char* record, WaveformData::Keybank& keybank)
{
    keybank.loopStart = readAddress(record + 0x28);
    // The record holds distances from the loop start, so that must be read first.
    keybank.sampleStart = keybank.loopStart - readAddress(record + 0x06);
    keybank.loopEnd = keybank.loopStart + readAddress(record + 0x0E);
    keybank.sampleDataSize = keybank.loopStart + readAddress(record + 0x30);
    keybank.waveAddressLeft = readAddress(record + wavePlace);
}

// Returns whether the keybank is stereo. If so, the next record belongs to its right channel.
bool convertKeybank(const unsigned char* record, WaveformData::Keybank& keybank)
{
    const bool stereo = record[0x3B] != 0;
    const auto level = static_cast<unsigned char>((63 - record[0x00]) * 2);
    const unsigned char flags = wideAt(record, 0x1E);

    keybank.keyRangeLow = record[0x21];
    keybank.keyRangeHigh = record[0x23];
    // A MIDI note-on of velocity 0 means note-off, so the range starts at 1 or higher.
    keybank.velocityRangeLow = std::max<unsigned char>(record[0x24], 1);
    keybank.velocityRangeHigh = record[0x25];
    // The stored value counts down from full level: 0 gives 126 and then 127, 62 gives 3, and 63
    // stays 0.
    keybank.level = static_cast<unsigned char>(level > 0 ? level + 1 : 0);
    keybank.pan = stereo ? 64 : record[0x3A];
    keybank.byte7 = record[0x3C];
    keybank.rootKey = record[0x01];
    keybank.channelCount = stereo ? 2 : 1;
    keybank.byte13 = record[0x04];
    keybank.byte14 = record[0x38];
    keybank.byte15 = flags >> 6;
    keybank.loopFraction = record[0x20] >> 5;
    keybank.byte17 = flags >> 1 & 0x1F;
    keybank.byte20 = 0xFF;
    convertPitch(record, keybank);
    convertAddresses(record, keybank);
    return stereo;
}

} // namespace

_ContSrvResult ContentConverter::convertKeybanks(Data* source, WaveformData* target)
{
    SourceReader reader(*source);
    const unsigned int count = reader.read16();
    for (unsigned int taken = 0; taken < count; ++taken) {
        const unsigned char* record = reader.read(recordSize);
        if (!record)
            break;
        WaveformData::Keybank keybank;
        if (convertKeybank(record, keybank)) {
            const unsigned char* right = reader.read(recordSize);
            if (!right)
                break;
            keybank.waveAddressRight = readAddress(right + wavePlace);
            // The count is of records, not keybanks: a stereo pair and a mono record make 3.
            ++taken;
        }
        target->addKeybank(keybank);
    }
    return reader.getResult();
}

} // namespace ContSrv
