#include "console/assistants/p9d_conversion.h"

#include <algorithm>
#include <string_view>

namespace {

using Bytes = std::span<const unsigned char>;

constexpr std::size_t nameSize = 10;
constexpr std::size_t headSize = 32; // of a chunk, an entry and a descriptor
constexpr unsigned voicesInBank = 128;
constexpr std::size_t firstBank = 8192; // in the unit's file
constexpr std::size_t drumBank = 373760;

// Where the voices of one type stand in a ".P7D" and a ".P9D" file. The records of the latter have unused bytes between
// two pieces.
struct VoiceForm {
    std::string_view type;
    unsigned sum;
    std::size_t entryChunk;
    std::size_t dataChunk;
    unsigned dataSize;
    std::size_t space;
    std::size_t recordSize;
    std::size_t firstPiece;
    std::size_t secondPiece;

    std::size_t dataOffset(unsigned number) const { return headSize + headSize * sum + space * number; } // in its chunk
};

constexpr std::size_t unusedSize = 4;
constexpr VoiceForm normalVoice{
    .type = "NVC",
    .sum = 2 * voicesInBank,
    .entryChunk = 576,
    .dataChunk = 31488,
    .dataSize = 948,
    .space = 960,
    .recordSize = 952,
    .firstPiece = 82 + 230,
    .secondPiece = 4 * 159,
};
constexpr VoiceForm drumVoice{
    .type = "DVC",
    .sum = 32,
    .entryChunk = 8800,
    .dataChunk = 285472,
    .dataSize = 5065,
    .space = 5072,
    .recordSize = 4138,
    .firstPiece = 82 + 183,
    .secondPiece = 73 * 50,
};

struct Chunk {
    std::string_view identifier;
    unsigned offset;
};
constexpr Chunk directory[] = {
    {"EROT", 512},   {"ENVC", 576},   {"EDVC", 8800},   {"EPVC", 9856},   {"EWFM", 16032},
    {"DROT", 16064}, {"DNVC", 31488}, {"DDVC", 285472}, {"DPVC", 448832}, {"DWFM", 522592},
};

// These fill in the values that the unit's voices don't have.

void completeNormalVoice(unsigned char* voice)
{
    voice[52] = 2;
    for (unsigned char element = 0; element < 4; ++element) {
        unsigned char* values = voice + normalVoice.firstPiece + 159 * element;
        values[1] = 0;
        values[2] = element;
        values[5] = 1;
        values[6] = 1;
        values[7] = 0;
        values[19] = 127;
        values[20] = 127;
        values[23] = 0;
    }
}

void completeDrumVoice(unsigned char* voice)
{
    voice[52] = 2;
    for (int key = 0; key < 73; ++key) {
        unsigned char* values = voice + drumVoice.firstPiece + 50 * key;
        if (values[8] == 0 && values[9] == 0) {
            values[8] = 63;
            values[9] = 16;
        }
    }
}

class VoiceEditorFile {
public:
    VoiceEditorFile()
    {
        writeText(0, "Z1462 VCE EDITORVer 01.00       ");
        writeText(48, "JSFC");
        std::size_t place = 128;
        for (const Chunk& chunk : directory) {
            writeText(place, chunk.identifier);
            writeNumber(place + 4, chunk.offset);
            place += 8;
        }
        writeChunkHead(16032, "EWFM", headSize);
        for (const VoiceForm& form : {normalVoice, drumVoice}) {
            writeChunkHead(form.entryChunk, "E" + std::string(form.type), headSize + headSize * form.sum);
            writeChunkHead(form.dataChunk, "D" + std::string(form.type), form.dataOffset(form.sum));
        }
    }

    // Returns where the voice's data begin.
    unsigned char* addVoice(const VoiceForm& form, unsigned place, unsigned number, Bytes record)
    {
        const std::size_t entry = form.entryChunk + headSize + headSize * place;
        std::ranges::copy(record.first(nameSize), &bytes[entry]);
        writeNumber(entry + 16, number);
        writeNumber(entry + 20, form.dataSize);
        writeNumber(entry + 24, headSize + headSize * place);

        const std::size_t descriptor = form.dataChunk + headSize + headSize * place;
        writeNumber(descriptor + 8, form.dataOffset(place));
        std::fill_n(&bytes[descriptor + 12], headSize - 12, 0xFF);

        unsigned char* data = &bytes[form.dataChunk + form.dataOffset(place)];
        std::ranges::copy(record.first(form.firstPiece), data);
        std::ranges::copy(record.subspan(form.firstPiece + unusedSize, form.secondPiece), data + form.firstPiece);
        return data;
    }

    ByteImage bytes = ByteImage(p7dSize);

private:
    void writeText(std::size_t place, std::string_view text) { std::ranges::copy(text, &bytes[place]); }
    void writeNumber(std::size_t place, std::size_t number) // most significant byte first
    {
        for (int shift = 24; shift >= 0; shift -= 8)
            bytes[place++] = static_cast<unsigned char>(number >> shift);
    }
    void writeChunkHead(std::size_t place, std::string_view identifier, std::size_t size)
    {
        writeText(place, identifier);
        writeNumber(place + 4, size);
        std::fill_n(&bytes[place + 8], headSize - 8, 0xFF);
    }
};

ByteImage makeP7D(Bytes file, std::array<unsigned, 2> banks)
{
    VoiceEditorFile result;
    for (unsigned place = 0; place < normalVoice.sum; ++place) {
        const unsigned program = place % voicesInBank;
        const unsigned voice = banks[place / voicesInBank] * voicesInBank + program;
        const unsigned number = (place < voicesInBank ? 0x80000 : 0x90000) + program;
        completeNormalVoice(
            result.addVoice(normalVoice, place, number, file.subspan(firstBank + normalVoice.recordSize * voice)));
    }
    for (unsigned place = 0; place < drumVoice.sum; ++place)
        completeDrumVoice(
            result.addVoice(drumVoice, place, place, file.subspan(drumBank + drumVoice.recordSize * place)));
    return std::move(result.bytes);
}

} // namespace

std::optional<std::array<ByteImage, 2>> convertP9DToP7D(Bytes file)
{
    if (file.size() != p9dSize || !std::ranges::equal(file.first(sizeof(p9dMark)), p9dMark))
        return std::nullopt;
    return std::array{makeP7D(file, {0, 1}), makeP7D(file, {2, 1})};
}
