/*
 * Builds WAV files byte by byte from small helpers, stores them under one path and checks what
 * WavFile makes of them. The helpers nest: number makes the fields, layout and sampler join fields
 * into contents, chunk adds the head, and makeWav wraps the chunks. The tests cover the properties
 * and samples of readable files, the refusal of wrong or cut ones, and writing, where the old file
 * must stay until the last sample has arrived.
 */
#include <gtest/gtest.h>

#include "content_service/wav_file.h"

using namespace ContSrv;

namespace {

std::string number(unsigned int value, int size = 4)
{
    std::string bytes;
    // The lowest byte comes first, as WAV files need it: number(0x1234, 2) gives 0x34, 0x12.
    for (; size > 0; --size, value >>= 8)
        bytes += static_cast<char>(value);
    return bytes;
}

std::string chunk(const std::string& name, const std::string& contents)
{
    // A chunk of odd length gets a zero byte that its size doesn't count: "odd" is stored with
    // size 3 but takes 4 bytes.
    return name + number(static_cast<unsigned int>(contents.size())) + contents
           + std::string(contents.size() % 2, '\0');
}

std::string makeWav(const std::string& chunks)
{
    return chunk("RIFF", "WAVE" + chunks);
}

std::string layout(unsigned int format, unsigned int channelSum, unsigned int bits, unsigned int rate = 48000)
{
    // A frame is one sample for each channel: 2 channels of 16 bits make 4 bytes, which at 48000
    // frames a second is 192000 bytes a second.
    const unsigned int frameSize = channelSum * bits / 8;
    return number(format, 2) + number(channelSum, 2) + number(rate) + number(rate * frameSize) + number(frameSize, 2)
           + number(bits, 2);
}

std::string sampler(unsigned int root, unsigned int first, unsigned int last)
{
    // The zeros put the fields where readSampler looks: the root key at 12, the number of loops at
    // 28, and the first and last frame at 44 and 48. The whole is 60 bytes long.
    return std::string(12, '\0') + number(root) + std::string(12, '\0') + number(1) + std::string(12, '\0')
           + number(first) + number(last) + std::string(8, '\0');
}

const std::string stereo = chunk("fmt ", layout(1, 2, 16));
// Three stereo frames of 4 bytes, so loops can start at byte 0, 4 or 8, and 12 is the end.
const std::string samples = "LlRrLlRrLlRr";

} // namespace

class WavFileTest : public testing::Test {
protected:
    ~WavFileTest() override { File::remove("/WAV TEST/*"); }

    void store(const std::string& bytes)
    {
        File::setFile(path, reinterpret_cast<const unsigned char*>(bytes.data()),
                      static_cast<unsigned int>(bytes.size()));
    }

    std::string stored()
    {
        File file(path, OpenMode_Read);
        std::string bytes(file.getSize(), ' ');
        file.read(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<unsigned int>(bytes.size()));
        return bytes;
    }

    static std::string readImage(WavFile& file)
    {
        std::string image;
        // Five bytes are no multiple of a frame, so the pieces cut through frames. The 12 bytes
        // arrive as 5, 5 and 2, and then a count of 0 ends the loop.
        unsigned char bytes[5];
        unsigned int count = sizeof(bytes);
        while (file.readImage(bytes, count) == 1 && count > 0)
            image.append(reinterpret_cast<char*>(bytes), count);
        return image;
    }

    const char* path = "/WAV TEST/sample.wav";
};

TEST_F(WavFileTest, ReadsSamplesKeysAndLoop)
{
    // The real format stands at byte 24: 16 bytes of layout, 2 for the length of the rest and 6
    // zeros come before it.
    const std::string extended = layout(0xFFFE, 2, 16) + number(22, 2) + std::string(6, '\0') + number(1, 2);
    // The length is given because the text has zero bytes, at which it would otherwise end.
    const std::string keys = std::string("\x30\0\0\x24\x60\x01\x7F", 7);
    // Loop positions are bytes, and 12 to 12 means no loop. In the third case frame 1 alone is the
    // loop, so it runs from 4 to 8, and the sampler's root 62 wins over 48. In the fourth, root
    // 128 is ignored and the loop's end is cut to the last frame. The fifth starts after the last
    // frame, and in the sixth the 50 bytes end in the middle of the last frame's number.
    const struct {
        std::string chunks;
        int root, low, high;
        unsigned int loopStart, loopEnd;
    } cases[] = {
        {stereo + chunk("LIST", "odd") + chunk("data", samples + "L"), 60, 0, 127, 12, 12},
        {chunk("inst", keys) + stereo + chunk("data", samples), 48, 36, 96, 12, 12},
        {chunk("fmt ", extended) + chunk("data", samples) + chunk("smpl", sampler(62, 1, 1)) + chunk("inst", keys), 62,
         36, 96, 4, 8},
        {stereo + chunk("data", samples) + chunk("smpl", sampler(128, 2, 0xFFFFFFFF)), 60, 0, 127, 8, 12},
        {stereo + chunk("data", samples) + chunk("smpl", sampler(60, 3, 9)), 60, 0, 127, 12, 12},
        {stereo + chunk("data", samples) + chunk("smpl", sampler(60, 0, 1).substr(0, 50)), 60, 0, 127, 12, 12},
    };
    for (const auto& [chunks, root, low, high, loopStart, loopEnd] : cases) {
        // Bytes after the end that the RIFF size tells must not be taken for chunks.
        store(makeWav(chunks) + "what follows");
        WavFile file(path, OpenMode_Read);
        ASSERT_EQ(file.initImageReadWrite(), 1) << chunks;
        EXPECT_EQ(file.channelCount, 2);
        EXPECT_EQ(file.sampleRate, 48000u);
        EXPECT_EQ(file.rootKey, root) << chunks;
        EXPECT_EQ(file.keyRangeLow, low) << chunks;
        EXPECT_EQ(file.keyRangeHigh, high) << chunks;
        EXPECT_EQ(file.loopStart, loopStart) << chunks;
        EXPECT_EQ(file.loopEnd, loopEnd) << chunks;
        EXPECT_EQ(readImage(file), samples) << chunks;
    }
}

TEST_F(WavFileTest, RefusesWhatItCannotRead)
{
    const std::string data = chunk("data", samples);
    const std::string whole = makeWav(stereo + data);
    // Each file has one fault: a missing chunk, less than one frame of data, a layout that isn't
    // supported, a size that reaches past the end, or another kind of file.
    std::vector<std::string> files = {
        makeWav(stereo),
        makeWav(data),
        makeWav(stereo + chunk("data", "LlR")),
        makeWav(chunk("fmt ", layout(1, 1, 8)) + data),
        makeWav(chunk("fmt ", layout(1, 2, 24)) + data),
        makeWav(chunk("fmt ", layout(1, 3, 16)) + data),
        makeWav(chunk("fmt ", layout(1, 0, 16)) + data),
        makeWav(chunk("fmt ", layout(3, 2, 16)) + data),
        makeWav(chunk("fmt ", layout(0xFFFE, 2, 16)) + data),
        makeWav(chunk("fmt ", layout(1, 2, 16, 0)) + data),
        makeWav(stereo + "data" + number(0xFFFFFFFF) + samples),
        makeWav("LIST" + number(0xFFFFFFF0) + stereo + data),
        "RIFX" + whole.substr(4),
    };
    // Even the longest of these, short of just one byte, is refused, because its data chunk ends
    // after the file.
    for (std::size_t size = 0; size < whole.size(); ++size)
        files.push_back(whole.substr(0, size));
    for (const std::string& bytes : files) {
        store(bytes);
        EXPECT_EQ(WavFile(path, OpenMode_Read).initImageReadWrite(), 35) << bytes;
    }
    // A missing file has a result of its own, unlike the empty one above.
    EXPECT_EQ(WavFile("/WAV TEST/none.wav", OpenMode_Read).initImageReadWrite(), 61);
}

TEST_F(WavFileTest, ReplacesAFileOnlyByACompleteOne)
{
    store("old");
    const auto* image = reinterpret_cast<const unsigned char*>("LlRrLlRrmore");
    {
        WavFile file(path, OpenMode_Write);
        // The properties must be set before initImageReadWrite, which writes the head from them.
        file.channelCount = 2;
        file.sampleRate = 22050;
        file.rootKey = 70;
        file.keyRangeHigh = 80;
        file.loopStart = 4;
        file.loopEnd = 100;
        // The 9 bytes are rounded down to 8, two whole frames, and the loop's end of 100 is cut to
        // 8 as well.
        file.sampleDataSize = 9; // half a sample too much
        ASSERT_EQ(file.initImageReadWrite(), 1);
        unsigned int count = 4;
        EXPECT_EQ(file.writeImage(image, count), 1);
        EXPECT_EQ(stored(), "old");
        // Only 4 bytes are still expected, so count comes back as 4 and "more" is never written.
        count = 8;
        EXPECT_EQ(file.writeImage(image + 4, count), 1);
        EXPECT_EQ(count, 4u);
    }
    WavFile file(path, OpenMode_Read);
    ASSERT_EQ(file.initImageReadWrite(), 1);
    EXPECT_EQ(readImage(file), "LlRrLlRr");
    EXPECT_EQ(file.sampleRate, 22050u);
    EXPECT_EQ(file.rootKey, 70);
    EXPECT_EQ(file.keyRangeHigh, 80);
    EXPECT_EQ(file.loopStart, 4u);
    EXPECT_EQ(file.loopEnd, 8u);
    unsigned int count = 4;
    // Reading has used up the image, and writing to a used up image succeeds with a count of 0.
    // Starting again makes 8 bytes remain, so the refusal can show.
    ASSERT_EQ(file.initImageReadWrite(), 1);
    EXPECT_EQ(file.writeImage(image, count), 44);
}
