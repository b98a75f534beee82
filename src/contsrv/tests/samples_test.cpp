/*
 * Moves wave samples between files, a server's wave memory and stored waveforms, and checks what
 * is left behind when that fails. A server subclass keeps the wave memory in a map of strings, and
 * a client turns progress events into lines of text, so tests can compare results, memory, files
 * and log. Imports write a WAV file, load it into waves 11 and 12 and read the stored waveform
 * back; exports go the other way. The client has to be connected before its index can be used to
 * request a transfer.
 */
#include <algorithm>
#include <functional>
#include <map>

#include <gtest/gtest.h>

#include "content_service/wav_file.h"
#include "content_service/waveform_file.h"
#include "contsrv/samples/generic_wave_save_loader.h"
#include "contsrv/station_server.h"
#include "support/memory_folder.h"

using namespace ContSrv;

namespace {

// A server with a wave memory.
struct SampleServer : StationServer {
    using StationServer::StationServer;

    _ContSrvResult writeWaveSamples(const unsigned char* bytes, unsigned int size, unsigned int waveId,
                                    unsigned int offset) override
    {
        // Runs before the bytes are stored, so a test can step in while an import is under way,
        // for example to cancel it.
        if (whenWritten)
            whenWritten();
        std::string& wave = waves[waveId];
        // The wave grows but is never cut, so blocks written at rising offsets add up to a whole
        // channel.
        wave.resize(std::max<std::size_t>(wave.size(), offset + size));
        std::copy_n(bytes, size, wave.begin() + offset);
        return ContSrvResult_Success;
    }
    _ContSrvResult readWaveSamples(unsigned char* bytes, unsigned int size, unsigned int waveId,
                                   unsigned int offset) override
    {
        // Looking up a wave that is not there creates an empty one. Tests that count the waves
        // after a load must do so before they save.
        const std::string& wave = waves[waveId];
        // A read past the end still succeeds and leaves the rest of the caller's buffer as it was:
        // from a wave of 10000 bytes, offset 8192 gives at most 1808.
        if (offset < wave.size())
            std::copy_n(wave.begin() + offset, std::min<std::size_t>(size, wave.size() - offset), bytes);
        return ContSrvResult_Success;
    }

    std::map<unsigned int, std::string> waves;
    std::function<void()> whenWritten;
};

// Notes the progress that the server reports.
struct Client : EvtSrv::EventPort {
    using EventPort::EventPort;

    EvtSrv::_EventResult receiveMain(const char*, unsigned event, EvtSrv::MemoryHolder* in,
                                     EvtSrv::MemoryHolder*) override
    {
        log += event == EvtTyp_LoadProgress ? "load" : "save";
        // Numbers are read until the event has no more, so the length of a line depends on the
        // event. An import ends with the waveform's number, as in "load 9 1000 1 2", which an
        // export lacks, as in "save 9 1000 1".
        for (std::uint32_t number; in->read32(number);)
            log += ' ' + (number == ContentNumber_Void ? "void" : std::to_string(number));
        log += '\n';
        return EvtSrv::EventResult_Success;
    }

    std::string lastLine() const
    {
        // The last newline is cut off and one is put in front, so that rfind also finds the start
        // of a single line. An empty log gives an empty string.
        const std::string lines = '\n' + log.substr(0, log.size() - 1);
        return lines.substr(lines.rfind('\n') + 1);
    }

    std::string log;
};

// Keeps the image in a string, so that the loader can be tested without a file format. Reading
// takes the bytes that lie remainingImageBytes before the end, so the image must hold at least
// sampleDataSize bytes when it is read.
struct ImageFile : GenericWaveFile {
    int imageSize() const override { return static_cast<int>(sampleDataSize); }
    int sampleByteOrder() const override { return byteOrder; }
    _ContSrvResult initImageReadWrite() override
    {
        remainingImageBytes = sampleDataSize;
        return ContSrvResult_Success;
    }
    _ContSrvResult readImage(unsigned char* bytes, unsigned int& count) override
    {
        // The count goes in as the room there is and comes out as the bytes given, which is 0 once
        // the image is used up. Of 10000 bytes, a third read of 4096 gives 1808.
        count = std::min(count, remainingImageBytes);
        std::copy_n(image.end() - remainingImageBytes, count, bytes);
        remainingImageBytes -= count;
        return ContSrvResult_Success;
    }
    _ContSrvResult writeImage(const unsigned char* bytes, unsigned int& count) override
    {
        // Appends the whole block even if it reaches behind sampleDataSize, so a test sees how
        // much the loader wrote. Only the remaining count stops at 0.
        image.append(reinterpret_cast<const char*>(bytes), count);
        remainingImageBytes -= std::min(count, remainingImageBytes);
        return ContSrvResult_Success;
    }

    std::string image;
    int byteOrder = 1;
};

std::string makeImage(unsigned int size)
{
    std::string image(size, ' ');
    // The low byte of i * 7 repeats after 256 bytes, so i / 256 is added to tell these runs apart.
    // A block that lands 4096 bytes off then differs by 16 in each byte.
    for (unsigned int i = 0; i < size; ++i)
        image[i] = static_cast<char>(i * 7 + i / 256);
    return image;
}

// Every channelSum-th sample, with its bytes swapped if wanted.
std::string takeChannel(const std::string& image, unsigned int channel, unsigned int channelSum, bool swapped)
{
    // For channel 1 of 2 the loop starts at byte 2 and steps by 4, which takes the bytes 2, 3, 6,
    // 7 and so on, or 3, 2, 7, 6 if swapped.
    std::string samples;
    for (std::size_t i = 2 * channel; i < image.size(); i += 2 * channelSum)
        samples += {image[i + swapped], image[i + !swapped]};
    return samples;
}

} // namespace

class SamplesTest : public testing::Test {
protected:
    SamplesTest()
    {
        // The client must be connected under its name before the server can look up the index that
        // goes with each request.
        client.connect(cmsName, "client", nullptr);
        request = server.getClientPortIndex("client");
    }

    static void writeWav(const char* path, unsigned short channelCount, const std::string& image)
    {
        WavFile file(path, OpenMode_Write);
        file.channelCount = channelCount;
        file.rootKey = 65;
        file.loopStart = 400;
        file.loopEnd = 800;
        file.sampleDataSize = static_cast<unsigned int>(image.size());
        file.initImageReadWrite();
        auto count = file.sampleDataSize;
        // A failed assertion leaves only this helper, not the test that called it. The count is a
        // variable because writeImage takes it by reference.
        ASSERT_EQ(file.writeImage(reinterpret_cast<const unsigned char*>(image.data()), count), 1);
    }

    // The progress id 9 is the one whose cancel flag the tests set. The log is cleared first, so
    // that lastLine() tells about this import and no earlier one.
    int load(const char* path, unsigned int waveform, unsigned int key = ContentNumber_All)
    {
        WavFile file(path, OpenMode_Read);
        file.progressId = 9;
        client.log.clear();
        return server.loadWaveform(request, &file, 11, 12, waveform, key, 0);
    }

    int save(const char* path, unsigned int waveform, unsigned int keybank, unsigned int& progress)
    {
        WavFile file(path, OpenMode_Write);
        file.progressId = 9;
        client.log.clear();
        return server.saveWaveform(request, &file, waveform, keybank, progress);
    }

    std::unique_ptr<WaveformData> open(unsigned int number)
    {
        std::string path;
        server.getWaveformFileName(number, path);
        // The caller owns the waveform, which goes on living after the temporary WaveformFile is
        // gone.
        return std::unique_ptr<WaveformData>(WaveformFile(path.c_str(), OpenMode_Read).openWaveformData());
    }

    // "number name" of every waveform
    std::string listWaveforms()
    {
        std::vector<_ContentInfo> list;
        server.getContentInfoList(ContType_Waveform, list);
        std::string text;
        for (const auto& waveform : list)
            text += std::to_string(waveform.number) + " " + waveform.name + "\n";
        return text;
    }

    static std::string read(const std::string& path)
    {
        File file(path.c_str(), OpenMode_Read);
        // A negative size counts as 0, so it gives an empty string instead of a huge allocation.
        std::string bytes(std::max(file.getSize(), 0), ' ');
        file.read(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<unsigned int>(bytes.size()));
        return bytes;
    }

    // Members are built in this order and destroyed in reverse: the folder is there before the
    // server whose paths lie in it, and the port manager outlives the server and client that point
    // to it.
    const MemoryFolder folder{"/SAMPLES TEST"};
    EvtSrv::EventPortManager events;
    SampleServer server{&events, 128, 0, 0, 1, 0, 0, 0, "/SAMPLES TEST/Preset", "/SAMPLES TEST/User", true, false};
    Client client{&events};
    unsigned int request;
};

TEST_F(SamplesTest, MovesImagesBlockByBlock)
{
    // The progress is in thousandths of the 10000 bytes. Mono moves 4096 at a time, so 4096 gives
    // 409 and 8192 gives 819; stereo moves 2048 at a time and starts with 204.
    const std::vector<int> monoProgress = {409, 819, 1000};
    const std::vector<int> stereoProgress = {204, 409, 614, 819, 1000};
    for (const unsigned short channelCount : {1, 2, 3}) {
        for (const int byteOrder : {0, 1}) {
            server.waves.clear();
            client.log.clear();
            // Three channels are handled like one, so the whole image then goes to wave 11 alone.
            const unsigned int channelSum = channelCount == 2 ? 2 : 1;
            GenericWaveSaveLoader loader(&server);
            ImageFile file;
            file.channelCount = channelCount;
            file.byteOrder = byteOrder;
            file.image = makeImage(10000);
            file.sampleDataSize = 10000;
            EXPECT_EQ(loader.load(request, file, 11, 12, 1000), 1);
            for (unsigned int channel = 0; channel < channelSum; ++channel)
                EXPECT_TRUE(server.waves[11 + channel] == takeChannel(file.image, channel, channelSum, byteOrder != 1));
            EXPECT_EQ(server.waves.size(), channelSum);

            ImageFile saved = file;
            saved.image.clear();
            EXPECT_EQ(loader.save(request, 11, 12, saved, 1000), 1);
            // The last block is written in full: 10000 bytes become 10240 in stereo and 12288 in
            // mono. Hence only the beginning is compared with the original.
            EXPECT_EQ(saved.image.size(), channelSum == 2 ? 5u * 2048 : 3u * 4096);
            EXPECT_TRUE(saved.image.starts_with(file.image));

            std::string progress;
            for (const std::string direction : {"load", "save"})
                for (const int value : channelSum == 2 ? stereoProgress : monoProgress)
                    progress +=
                        direction + " 0 " + std::to_string(value) + (direction == "load" ? " 1 void\n" : " 1\n");
            EXPECT_EQ(client.log, progress);
        }
    }
}

TEST_F(SamplesTest, MovesNothingThatIsTooLargeOrCancelled)
{
    constexpr unsigned int limit = 16 * 1024 * 1024;
    // Samples of 8 bits are refused on loading but not on saving, which writes one full block for
    // 10 bytes. The limit of 16 MB is itself too large. A cancelled or empty transfer returns 1,
    // as a finished one does, but moves nothing.
    const struct {
        unsigned short bits;
        unsigned int size;
        bool cancelled;
        int loaded, saved;
        std::size_t savedSize;
    } cases[] = {{8, 10, false, 35, 1, 4096},
                 {16, limit, false, 64, 64, 0},
                 {16, 0xFFFFFFFF, false, 64, 64, 0},
                 {16, 10, true, 1, 1, 0},
                 {16, 0, false, 1, 1, 0}};
    for (const auto& [bits, size, cancelled, loaded, saved, savedSize] : cases) {
        server.setCancelFlag(9, cancelled);
        server.waves.clear();
        GenericWaveSaveLoader loader(&server);
        ImageFile file;
        file.progressId = 9;
        file.bitsPerSample = bits;
        file.sampleDataSize = size;
        EXPECT_EQ(loader.load(request, file, 11, 12, 950), loaded) << size;
        EXPECT_TRUE(server.waves.empty()) << size;
        EXPECT_EQ(loader.save(request, 11, 12, file, 900), saved) << size;
        EXPECT_EQ(file.image.size(), savedSize) << size;
    }
}

TEST_F(SamplesTest, TakesAWavFileInAndOutAgain)
{
    for (const unsigned short channelCount : {1, 2}) {
        const std::string image = makeImage(10000);
        writeWav("/SAMPLES TEST/Deep Bell.wav", channelCount, image);
        const std::string number = std::to_string(channelCount);
        // The server picks the lowest free number here, 1 in the first round and 2 in the second,
        // which is why the channel count serves as the number below.
        EXPECT_EQ(load("/SAMPLES TEST/Deep Bell.wav", ContentNumber_Unused), 1);
        EXPECT_EQ(client.lastLine(), "load 9 1000 1 " + number);
        // A second import into the same waveform adds a keybank. Given a key, it covers that key
        // alone and has it as root; without one it covers 0 to 127 and keeps root key 65 of the
        // file.
        EXPECT_EQ(load("/SAMPLES TEST/Deep Bell.wav", channelCount, 72), 1);
        std::string name;
        server.getContentName(ContType_Waveform, channelCount, name);
        EXPECT_EQ(name, "Deep Bell.wav");

        const auto waveform = open(channelCount);
        ASSERT_EQ(waveform->getKeybankSum(), 2u);
        const struct {
            int low, high, root;
        } keys[] = {{72, 72, 72}, {0, 127, 65}};
        for (unsigned int index = 0; index < 2; ++index) {
            WaveformData::Keybank keybank;
            waveform->getKeybank(index, keybank);
            EXPECT_EQ(keybank.keyRangeLow, keys[index].low);
            EXPECT_EQ(keybank.keyRangeHigh, keys[index].high);
            EXPECT_EQ(keybank.rootKey, keys[index].root);
            EXPECT_EQ(keybank.channelCount, channelCount);
            EXPECT_EQ(keybank.waveIdRight, 12u);
            EXPECT_EQ(keybank.waveAddressLeft, 11u);
        }

        unsigned int progress = 0;
        // Keybank 1 is the one with the file's own root key. Its export must therefore give back
        // the imported file byte for byte, loop included.
        EXPECT_EQ(save("/SAMPLES TEST/out.wav", channelCount, 1, progress), 1);
        EXPECT_EQ(progress, ProgressValue_End);
        EXPECT_EQ(client.lastLine(), "save 9 1000 1");
        EXPECT_TRUE(read("/SAMPLES TEST/out.wav") == read("/SAMPLES TEST/Deep Bell.wav"));
    }
}

TEST_F(SamplesTest, LeavesNothingBehindWhenAnImportFails)
{
    const std::string wav = "/SAMPLES TEST/Gr\xC3\xBCn.wav";
    writeWav(wav.c_str(), 1, makeImage(1000));
    ASSERT_EQ(load(wav.c_str(), 5), 1);
    // The waveform is stored, but with an empty name, as the file's name has letters outside
    // ASCII.
    EXPECT_EQ(listWaveforms(), "5 \n");
    std::string path;
    server.getWaveformFileName(5, path);
    const std::string stored = read(path);

    // Cancels in the middle of the import, once the first samples arrive. The result is still 1,
    // but the progress ends with 1001 and no number; waveform 5 must stay and 6 must not appear.
    server.whenWritten = [this] { server.setCancelFlag(9, true); };
    for (const unsigned int waveform : {5u, 6u}) {
        EXPECT_EQ(load(wav.c_str(), waveform), 1);
        EXPECT_EQ(client.lastLine(), "load 9 1001 1 void");
        server.setCancelFlag(9, false);
    }
    server.whenWritten = nullptr;
    // Failures end the progress with 1002, followed by the result: 61 for a file that is not
    // there, 32 for a number that is too high.
    EXPECT_EQ(load("/SAMPLES TEST/none.wav", 6), 61);
    EXPECT_EQ(client.lastLine(), "load 9 1002 61 void");
    EXPECT_EQ(load(wav.c_str(), 0x10000), 32);
    EXPECT_EQ(client.lastLine(), "load 9 1002 32 void");
    EXPECT_EQ(listWaveforms(), "5 \n");

    const auto protect = [&] {
        File::setFixedFile(path.c_str(), reinterpret_cast<const unsigned char*>(stored.data()),
                           static_cast<unsigned int>(stored.size()));
    };
    // The file becomes fixed only while the first import is writing samples, which gives 44. The
    // second import meets a file that is fixed from the start and gives 41. Both must leave the
    // stored bytes alone.
    server.whenWritten = protect;
    EXPECT_EQ(load(wav.c_str(), 5), 44);
    EXPECT_EQ(client.lastLine(), "load 9 1002 44 void");
    EXPECT_EQ(load(wav.c_str(), 5), 41);
    EXPECT_EQ(client.lastLine(), "load 9 1002 41 void");
    EXPECT_TRUE(read(path) == stored);
}

TEST_F(SamplesTest, RefusesAKeybankTooMany)
{
    writeWav("/SAMPLES TEST/one.wav", 1, makeImage(1000));
    // Each import adds one keybank to waveform 1 until it is full; the next is refused with 31 and
    // must not change the sum.
    for (unsigned int i = 0; i < WaveformData::MaximumKeybankSum; ++i)
        ASSERT_EQ(load("/SAMPLES TEST/one.wav", 1), 1);
    EXPECT_EQ(load("/SAMPLES TEST/one.wav", 1), 31);
    EXPECT_EQ(client.lastLine(), "load 9 1002 31 void");
    EXPECT_EQ(open(1)->getKeybankSum(), WaveformData::MaximumKeybankSum);
}

TEST_F(SamplesTest, KeepsTheFileWhenThereIsNothingToExport)
{
    writeWav("/SAMPLES TEST/one.wav", 1, makeImage(1000));
    ASSERT_EQ(load("/SAMPLES TEST/one.wav", 1), 1);
    auto waveform = open(1);
    WaveformData::Keybank keybank;
    // A size of 2 GB can be stored in a keybank, but is too large to export.
    keybank.sampleDataSize = 0x80000000;
    waveform->addKeybank(keybank);
    std::string path;
    server.getWaveformFileName(1, path);
    // After release() the test no longer owns the waveform, and the pointer must not be used
    // again.
    ASSERT_EQ(DataFile(path.c_str(), OpenMode_Write).closeData(waveform.release()), 1);

    const std::string before = read("/SAMPLES TEST/one.wav");
    const struct {
        unsigned int waveform, keybank;
        int result;
    } cases[] = {{2, 0, 27}, {1, 2, 27}, {1, 1, 64}};
    // Waveform 2 and keybank 2 don't exist, while keybank 1 is the oversized one. The target
    // already holds a file, which a refused export must neither empty nor replace.
    for (const auto& [number, index, result] : cases) {
        unsigned int progress = 0;
        EXPECT_EQ(save("/SAMPLES TEST/one.wav", number, index, progress), result);
        EXPECT_EQ(progress, ProgressValue_ErrorEnd);
        EXPECT_EQ(client.lastLine(), "save 9 1002 " + std::to_string(result));
        EXPECT_TRUE(read("/SAMPLES TEST/one.wav") == before);
    }
}

TEST_F(SamplesTest, GivesKeybanksTheirWaves)
{
    WaveformData waveform;
    // Starts with a block in the list to show that old entries are removed, not kept, if a
    // waveform has no keybanks.
    std::vector<WaveBlock> blocks = {{1, 2, 3}};
    EXPECT_EQ(server.getKeybankWaveAddresses(&waveform, blocks), 1);
    EXPECT_TRUE(blocks.empty());

    for (const unsigned char channelCount : {2, 1}) {
        WaveformData::Keybank keybank;
        keybank.channelCount = channelCount;
        waveform.addKeybank(keybank);
    }
    // A stereo and a mono keybank have three channels. Accepted are no blocks, 2 as the number of
    // keybanks, and 3 as that of channels. The 3 must come last, since the checks below read back
    // what it has set.
    const struct {
        unsigned int blockSum;
        int result;
    } cases[] = {{0, 1}, {1, 35}, {2, 1}, {4, 35}, {3, 1}};
    for (const auto& [blockSum, result] : cases) {
        blocks.clear();
        for (unsigned int i = 0; i < blockSum; ++i)
            blocks.push_back({0, 21 + i, 31 + i});
        EXPECT_EQ(server.setKeybankWaveAddresses(&waveform, blocks), result) << blockSum;
    }
    EXPECT_EQ(server.getKeybankWaveAddresses(&waveform, blocks), 1);
    ASSERT_EQ(blocks.size(), 3u);
    for (unsigned int i = 0; i < 3; ++i)
        EXPECT_EQ(blocks[i].waveId, 21 + i);
    WaveformData::Keybank keybank;
    waveform.getKeybank(0, keybank);
    // The stereo keybank takes the first two blocks, left before right, so its right address is 31
    // + 1.
    EXPECT_EQ(keybank.waveAddressRight, 32u);
}

TEST_F(SamplesTest, NamesTheFilesOfSampleVoices)
{
    const std::string folder = "/SAMPLES TEST/User/contents/current/";
    // The order of the rows matters: each request for an unused number gets the next one, 0x3F8000
    // and then 0x3F8001. Refused numbers are left as given, with an empty path.
    const struct {
        unsigned int asked;
        int result;
        unsigned int number;
        std::string path;
    } cases[] = {{ContentNumber_Void, 15, ContentNumber_Void, ""},
                 {ContentNumber_All, 15, ContentNumber_All, ""},
                 {ContentNumber_Unused, 1, 0x3F8000, folder + "voice/3F8000-Voice.vce"},
                 {ContentNumber_Unused, 1, 0x3F8001, folder + "voice/3F8001-Voice.vce"},
                 {7, 1, 7, folder + "waveform/007-Waveform.wfm"}};
    for (const auto& [asked, result, number, path] : cases) {
        unsigned int given = asked;
        std::string found;
        EXPECT_EQ(server.getSampleVoiceFilePath(0, given, found), result);
        EXPECT_EQ(given, number);
        EXPECT_EQ(found, path);
    }
}
