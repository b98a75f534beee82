/*
 * Fills a waveform file with keybanks, closes it and reads it again, to check their order, their
 * values and the limits on positions and number.
 */
#include <memory>

#include <gtest/gtest.h>

#include "content_service/waveform_file.h"

using namespace ContSrv;

TEST(WaveformData, KeepsItsKeybanksInOrder)
{
    const char path[] = "/WAVEFORM TEST/file";
    File::setFile(path, nullptr, 0);
    {
        WaveformFile file(path, OpenMode_ReadWrite);
        WaveformData* waveform = file.openWaveformData();
        ASSERT_NE(waveform, nullptr);
        WaveformData::Keybank keybank;
        // Inserting at 0 moves the earlier ones back, so the order becomes 62, 61, 60, and
        // position 2 holds root 60 with the wave 0x01020300 + 60 = 0x0102033C.
        for (const unsigned char root : {60, 61, 62}) {
            keybank.rootKey = root;
            keybank.waveIdRight = 0x01020300u + root;
            EXPECT_EQ(waveform->insertKeybank(0, keybank), 1);
        }
        // With three keybanks, position 4 would leave a gap.
        EXPECT_EQ(waveform->insertKeybank(4, keybank), 27);
        // Three used and 125 free make room for 128.
        EXPECT_EQ(waveform->getFreeKeybankSum(), 125u);
        EXPECT_EQ(file.closeData(waveform), 1);
    }
    // The WaveformFile is gone after this line, so the waveform must not depend on it.
    const std::unique_ptr<WaveformData> waveform(WaveformFile(path, OpenMode_Read).openWaveformData());
    WaveformData::Keybank keybank;
    ASSERT_EQ(waveform->getKeybankSum(), 3u);
    EXPECT_EQ(waveform->getKeybank(2, keybank), 1);
    EXPECT_EQ(keybank.rootKey, 60);
    EXPECT_EQ(keybank.waveIdRight, 0x0102033Cu);
    EXPECT_EQ(waveform->getKeybank(3, keybank), 27);
    while (waveform->getFreeKeybankSum() > 0)
        waveform->addKeybank(keybank);
    EXPECT_EQ(waveform->addKeybank(keybank), 31);
}
