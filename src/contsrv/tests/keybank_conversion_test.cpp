#include "contsrv/tests/old_contents.h"

using namespace ContSrv;

namespace {

Bytes digits(unsigned int value)
{
    Bytes bytes;
    for (int shift = 28; shift >= 0; shift -= 4)
        bytes.push_back(value >> shift & 0x0F);
    return bytes;
}

Bytes record(bool stereo, unsigned int waveAddress)
{
    Bytes bytes(64);
    put(bytes, 0x00, {62, 60, 2, 0, 7});
    put(bytes, 0x06, digits(0x10) + digits(0x200) + digits(waveAddress) + Bytes{0x7F, 0x55, 0x40, 36, 0xEE, 84});
    put(bytes, 0x24, {0, 100, 64, 64});
    put(bytes, 0x28, digits(0x12345678) + digits(0x3000) + Bytes{9, 0, 30, stereo, 11});
    return bytes;
}

struct Keybanks : OldContents {
    int convert(const Bytes& bytes)
    {
        Data source = makeData(bytes);
        waveform = WaveformData();
        return converter.convertKeybanks(&source, &waveform);
    }

    WaveformData::Keybank keybank(unsigned int index)
    {
        WaveformData::Keybank keybank;
        waveform.getKeybank(index, keybank);
        return keybank;
    }

    WaveformData waveform;
};

} // namespace

TEST_F(Keybanks, AreConvertedFieldByField)
{
    ASSERT_EQ(convert(Bytes{0, 1} + record(false, 0xABCDEF01)), 1);
    ASSERT_EQ(waveform.getSize(), 4u + 68);
    const Bytes expected = Bytes{36, 84, 1, 100, 3, 30, 11, 0, 60, 65, 0, 1, 7, 9, 3, 2, 10, 0, 0, 0xFF} + Bytes(12)
                           + number(44100) + number(0x12345668) + number(0x12345678) + number(0x12345878)
                           + number(0x12348678) + number(0xABCDEF01) + Bytes(12);
    EXPECT_EQ(Bytes(waveform.getPayload() + 4, waveform.getPayload() + 72), expected);
}

TEST_F(Keybanks, GetTheNearestSampleRateAndItsPitch)
{
    const struct {
        unsigned char coarse, fine;
        unsigned char pitch[2];
        unsigned int hertz;
        int coarsePitch, finePitch;
    } rates[] = {
        {28, 63, {1, 0}, 5512, 64, 64},    {27, 64, {1, 0}, 5513, 63, 64},    {65, 120, {1, 0}, 48000, 64, 63},
        {65, 120, {0, 0}, 48000, 63, 127}, {65, 127, {1, 126}, 48000, 65, 1}, {64, 64, {0, 1}, 44100, 64, 1},
    };
    for (const auto& rate : rates) {
        Bytes bytes = Bytes{0, 1} + record(false, 0);
        put(bytes, 2 + 0x02, {rate.pitch[0], rate.pitch[1]});
        put(bytes, 2 + 0x26, {rate.coarse, rate.fine});
        ASSERT_EQ(convert(bytes), 1);
        const auto result = keybank(0);
        EXPECT_EQ(result.sampleRate, rate.hertz);
        EXPECT_EQ(result.coarsePitch, rate.coarsePitch);
        EXPECT_EQ(result.finePitch, rate.finePitch);
    }
}

TEST_F(Keybanks, TakeTheirRightChannelFromTheNextRecord)
{
    const Bytes bytes = Bytes{0, 3} + record(true, 0x111) + record(false, 0x222) + record(false, 0x333);
    ASSERT_EQ(convert(bytes), 1);
    ASSERT_EQ(waveform.getKeybankSum(), 2u);
    EXPECT_EQ(keybank(0).channelCount, 2);
    EXPECT_EQ(keybank(0).pan, 64);
    EXPECT_EQ(keybank(0).waveAddressLeft, 0x111u);
    EXPECT_EQ(keybank(0).waveAddressRight, 0x222u);
    EXPECT_EQ(keybank(1).waveAddressLeft, 0x333u);
}

TEST_F(Keybanks, EndWithTheData)
{
    EXPECT_EQ(convert({0}), 42);
    const Bytes one = record(false, 0x111);
    EXPECT_EQ(convert(Bytes{0xFF, 0xFF} + one + Bytes(one.begin(), one.end() - 1)), 42);
    EXPECT_EQ(waveform.getKeybankSum(), 1u);
    EXPECT_EQ(convert(Bytes{0, 2} + record(true, 0x111)), 42);
    EXPECT_EQ(waveform.getKeybankSum(), 0u);
}
