/*
 * Loads a project of the previous format into a real server, starts the server again and compares
 * what it then offers with a list. The helpers at the top build the records, and CordaFiles puts
 * them together into a project and its file of samples. The fixture supplies the folders and the
 * server. Its two describe methods turn a stored content into a short text, first asking the Work
 * object for name and file, then reading the file with the models of a ConversionDevice.
 */
#include <QFile>
#include <QTemporaryDir>

#include "content_service/wav_file.h"
#include "content_service/work.h"
#include "contsrv/library_entry.h"
#include "contsrv/tests/conversion_device.h"
#include "contsrv/tests/old_sequences.h"
#include "support/corda_files.h"

using namespace ContSrv;

namespace {

std::string bytesOf(const Data& data)
{
    return {data.getPayload(), data.getPayload() + data.getSize()};
}

std::string bytesOf(const Bytes& bytes)
{
    return {bytes.begin(), bytes.end()};
}

std::string normalVoice(const std::string& name)
{
    return bytesOf(Record(0x138 + 4 * 159, {{0, text(name)}, {0x0C, {1, 1}}, {0x53, {101}}}));
}

// Its third part plays the voice 100.
std::string multi(const std::string& name, unsigned int size)
{
    // Parts take 58 bytes, so the third begins 2 * 58 bytes behind the first. The bytes 63 and 8
    // are a bank of user voices, and 100 is the value that describe prints.
    return bytesOf(Record(size, {{0, text(name)}, {0x0C, {1}}, {0x16D + 2 * 58, {63, 8, 100}}}));
}

std::string system()
{
    // The settings are followed by 32 mixings of 1507 bytes. After loading the system they are the
    // multis 0 to 31.
    std::string settings = bytesOf(Record(3095, {{0x60, {100}}}));
    for (int i = 0; i < 32; ++i)
        settings += multi("Mixing " + std::to_string(i), 1507);
    return settings;
}

CordaFiles::Arpeggio upAndDown()
{
    // Cuts the parts out of a finished sequence: 42 bytes from behind the first 11 of the first
    // chunk, which has 53, and the 6 bytes behind the head of the next chunk.
    const std::string bytes = bytesOf(arpeggio());
    return {0, "Up/Down ", {bytes.substr(4 + 53 + 4, 6)}, bytes.substr(4 + 11, 53 - 11)};
}

std::string keybank(char rootKey, bool isStereo)
{
    std::string record(64, '\0');
    record[0x01] = rootKey;
    record[0x23] = 127;               // key range
    record[0x26] = record[0x27] = 64; // 44100 Hz
    record[0x3B] = isStereo;
    return record;
}

// Has to stand before the contents, which use it: constants of one file are initialized in the
// order of their definition.
const std::string mixingHead(184, '\0');

// Each key is a kind of content, and its items have a name, a number and their bytes. The sample
// voices are pairs of a key and a waveform number: {0, 4} puts Strings on key 0 of pattern 1, and
// {127, 0} puts Kick on key 127 of song 1.
const std::map<std::string, std::vector<CordaFiles::Item>> contents = {
    {"NVC",
     {{"Old Piano", 5, normalVoice("Old Piano"), 1, CordaFiles::makeReference("WFM", 8, 1)},
      {"Second Bank", 0x90000, normalVoice("Second"), 2}}},
    {"DVC", {{"Old Kit", 3, bytesOf(Record(0x109 + 73 * 50, {{0, text("Old Kit")}, {0x0C, {13, 1}}, {0x52, {90}}}))}}},
    {"MXV", {{"Song Voice", 0x102, normalVoice("Song Voice")}, {"Beat Voice", 0x1000102, normalVoice("Beat"), 1}}},
    {"PPT", {{"Beat", 1, CordaFiles::makeSampleVoices({{0, 4}})}}},
    {"PST", {{"Song", 1, CordaFiles::makeSampleVoices({{127, 0}})}}},
    {"PFM", {{"Stage", 0x410001, multi("Stage", 0x303 + 2 * 8)}}},
    {"MST", {{"Master", 0, "master"}}},
    {"WFM",
     {{"Kick", 0, "x", 7, CordaFiles::makeWaveReference(1)}, {"Strings", 4, "x", 8, CordaFiles::makeWaveReference(0)}}},
    {"ARP", {{"Arpeggios", 0, CordaFiles::makeArpeggios({{200, upAndDown()}})}}},
    {"PTN", {{"Groove", 1, bytesOf(pattern())}}},
    {"SNG", {{"My Song", 2, bytesOf(song({0xC1, 60, 100, 0xF2}))}}},
    {"SYS", {{"System", 0, system()}}},
    {"SCH", {{"Chain", 0, "chain"}}},
    {"PCH", {{"Chain", 0, "chain"}}},
    {"PMT", {{"Beat Mix", 1, mixingHead + multi("Beat Mix", 1507)}}},
    {"SMT", {{"Song Mix", 2, mixingHead + multi("Song Mix", 1507)}}},
};

// The waveforms refer to these groups by index. Group 0 is Strings, whose left and right halves
// have to become one stereo keybank, and group 1 is Kick with two mono keybanks.
const std::string samples =
    CordaFiles::makeWaves({{{keybank(60, true), std::string(100, 'l')}, {keybank(60, false), std::string(100, 'r')}},
                           {{keybank(36, false), "kick"}, {keybank(37, false), "kick"}}});

} // namespace

// The content server as another program uses it, with only two folders and the library's entry function.
class WholeFileTest : public testing::Test {
protected:
    using ServerPointer = std::unique_ptr<StationServer, decltype(&libdvnappcs_fin)>;

    // The server takes its folders from the environment, so this must happen before it is started.
    void SetUp() override
    {
        qputenv("CORDA_KV_EDITOR_PRESET", folder.filePath("preset").toLocal8Bit());
        qputenv("CORDA_KV_EDITOR_USER", folder.filePath("user").toLocal8Bit());
    }
    // The environment belongs to the whole process, so later tests would otherwise see folders
    // that no longer exist.
    void TearDown() override
    {
        qunsetenv("CORDA_KV_EDITOR_PRESET");
        qunsetenv("CORDA_KV_EDITOR_USER");
    }

    ServerPointer start()
    {
        const char* arguments[] = {"program", "--start-local"};
        ContentServerContext context;
        context.eventPortManager = &events;
        // The library's own function is the deleter, so a server is ended by the library that made
        // it. The arguments and the context end here, while the event manager lives on in the
        // fixture.
        return {libdvnappcs_init(2, arguments, &context), &libdvnappcs_fin};
    }

    std::string path(const char* name) const { return folder.filePath(name).toStdString(); }

    void write(const char* name, const std::string& bytes)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes.data(), static_cast<qint64>(bytes.size()));
    }

    std::string read(const char* name)
    {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "none";
    }

    // The content's name at the server, and what the device finds in it.
    std::string describe(_ContType type, unsigned int number)
    {
        std::string name, file;
        // A content that isn't there is described by its error, as in "result 27" for the types
        // that this device doesn't keep.
        if (const auto result = work.getContentName(type, number, name); result != ContSrvResult_Success)
            return "result " + std::to_string(result);
        work.getDataFilePath(type, number, file);
        const std::unique_ptr<DataFile> opened(work.openDataFile(file, OpenMode_Read));
        // Declared after the file, so it is released before the file is closed.
        const std::unique_ptr<Data> data(opened ? opened->openData() : nullptr);
        return name + " = " + (data ? describe(type, *data) : "no file");
    }

    std::string describe(_ContType type, Data& data)
    {
        switch (type) {
        case ContType_Voice: {
            // Reads first and looks at the model afterwards. The model still holds the previous
            // content when reading fails, so its name must not be used then.
            const bool isVoice = readVoiceContent(data, device.models, 0);
            auto& voice = device.models.getVoiceModel(0);
            return isVoice ? voice.common.name.getString()
                                 + (" " + std::to_string(voice.common.param8.getValue(CMA::VoiceCommonParam8::kVolume)))
                           : "no voice";
        }
        case ContType_Multi:
        case ContType_Performance:
        case ContType_PatternMixing:
        case ContType_SongMixing: {
            const bool isMulti = loadMulti(data, device.models);
            auto& multi = device.models.getMultiModel();
            return isMulti ? multi.common.name.getString() + (" " + std::to_string(multi.parts[2].voice.getValue(2)))
                           : "no multi";
        }
        case ContType_System:
            return readSystemContent(data, device.models)
                       ? std::to_string(device.models.getSystemModel().system.param8.getValue(0))
                       : "no settings";
        case ContType_Waveform: {
            WaveformData waveform(data);
            std::string rootKeys;
            // Puts a blank behind each keybank, which is why the expected texts of mono waveforms
            // end with one.
            for (unsigned int i = 0; i < waveform.getKeybankSum(); ++i) {
                WaveformData::Keybank keybank;
                waveform.getKeybank(i, keybank);
                rootKeys += std::to_string(keybank.rootKey) + (keybank.channelCount == 2 ? " stereo " : " ");
            }
            return rootKeys;
        }
        case ContType_SongChain:
            return bytesOf(data);
        default: // the first chunk of a sequence ends with its name
            // Byte 7 is the lowest byte of the chunk's size, and the name starts 6 bytes into the
            // chunk. For "Up_Down" the size is 13, which leaves 7 characters from byte 14 on.
            return bytesOf(data).substr(0, 4) + " " + bytesOf(data).substr(14, data.getPayload()[7] - 6);
        }
    }

    QTemporaryDir folder;
    EvtSrv::EventPortManager events;
    // Gets the address of the event manager, which is therefore declared before it.
    Work work{&events, cmsName};
    ConversionDevice device;
};

TEST_F(WholeFileTest, BecomesContentsOfThisDevice)
{
    auto server = start();
    ASSERT_NE(server, nullptr);
    {
        // The inner block ends the writing object before the same file is opened for reading.
        WavFile bell(path("Bell.wav").c_str(), OpenMode_Write);
        bell.rootKey = 72;
        bell.sampleDataSize = 1000;
        bell.initImageReadWrite();
        unsigned int count = 1000;
        ASSERT_EQ(bell.writeImage(reinterpret_cast<const unsigned char*>(std::string(1000, '\0').data()), count), 1);
    }
    WavFile bell(path("Bell.wav").c_str(), OpenMode_Read);
    // Asks for any free number and gets 1, as the user folder is still empty. The waveforms of the
    // project therefore come behind it.
    EXPECT_EQ(server->loadWaveform(0, &bell, 1, 2, ContentNumber_Unused, ContentNumber_All, 0), 1);

    write("Songs.P7A", CordaFiles::makeProject(contents));
    write("Songs.P8A", samples);
    _ContSrvResult result;
    std::unique_ptr<ProjectFile> file(server->createProjectFile(path("Songs.P7A").c_str(), OpenMode_Read, 1, result));
    ASSERT_NE(file, nullptr) << result;
    // Waveforms are loaded before the voices that refer to them.
    for (const _ContType type :
         {ContType_Waveform, ContType_Voice, ContType_Multi, ContType_Master, ContType_Performance, ContType_Arpeggio,
          ContType_Pattern, ContType_Song, ContType_System, ContType_SongChain, ContType_PatternChain,
          ContType_PatternMixing, ContType_SongMixing}) {
        std::vector<ProjectFile::EntryElement> entries;
        file->getEntryList(entries, type, ContentNumber_All);
        // In the project Kick and Strings have the numbers 0 and 4. Left unused, they get the next
        // free ones, 2 and 3, and Bell.wav keeps 1.
        if (type == ContType_Waveform) // the user's own ones stay
            for (auto& entry : entries)
                entry.contentNumber = ContentNumber_Unused;
        // Types that this device doesn't keep succeed as well. They are checked below, where they
        // must not be found.
        EXPECT_EQ(file->loadContentData(type, entries), 1) << type;
    }
    // The file came from this server and is released before the server ends.
    file.reset();

    // What the next server finds is on the disk.
    server.reset();
    // The old server was ended in a statement of its own, because an assignment alone would start
    // the new one while the old one still runs.
    server = start();
    // The text before the equals sign is the name at the server, the text behind it comes from the
    // stored file. That is why "Beat Voice" is followed by "Beat", the name inside its record.
    // Numbers change on the way: voice 5 becomes 0x3F0805, drum voice 3 becomes 0x3F2803 and
    // performance 0x410001 becomes 129. The voices made of samples have the volume 127, and their
    // numbers end in the key, 0x00 for Strings and 0x7F for Kick.
    const struct {
        _ContType type;
        unsigned int number;
        std::string description;
    } expected[] = {
        {ContType_Waveform, 1, "Bell.wav = 72 "},
        {ContType_Waveform, 2, "Kick = 36 37 "},
        {ContType_Waveform, 3, "Strings = 60 stereo "},
        {ContType_Voice, 0x3F0805, "0:256:Old Piano = Old Piano 101"},
        {ContType_Voice, 0x3F0900, "0:256:Second Bank = Second 101"},
        {ContType_Voice, 0x3F2803, "192:256:Old Kit = Old Kit 90"},
        {ContType_Voice, 0x3F8182, "0:256:Song Voice = Song Voice 101"},
        {ContType_Voice, 0x3FC182, "0:256:Beat Voice = Beat 101"},
        {ContType_Voice, 0x3FC100, "Strings = Strings 127"},
        {ContType_Voice, 0x3F817F, "Kick = Kick 127"},
        {ContType_Multi, 0, "Mixing 0 = Mixing 0 100"},
        {ContType_Multi, 31, "Mixing 31 = Mixing 31 100"},
        {ContType_Performance, 129, "80:Stage = Stage 100"},
        {ContType_PatternMixing, 1, "Beat Mix = Beat Mix 100"},
        {ContType_SongMixing, 2, "Song Mix = Song Mix 100"},
        {ContType_Arpeggio, 200, "223:Up/Down  = PHhd Up_Down"},
        {ContType_Pattern, 1, "Groove = PHhd Groove"},
        {ContType_Song, 2, "My Song = PHhd My_Song"},
        {ContType_System, 0, "System = 100"},
        {ContType_SongChain, 0, "Chain = chain"},
        {ContType_PatternChain, 0, "result 27"},
        {ContType_Master, 0, "result 27"},
    };
    for (const auto& [type, number, description] : expected)
        EXPECT_EQ(describe(type, number), description);

    WavFile copy(path("Copy.wav").c_str(), OpenMode_Write);
    unsigned int progress;
    // Waveform 1 is Bell.wav, so saving it has to give back the same file, byte for byte.
    EXPECT_EQ(server->saveWaveform(0, &copy, 1, 0, progress), 1);
    EXPECT_EQ(progress, ProgressValue_End);
    // Compared within EXPECT_TRUE, so a difference doesn't print two binary files.
    EXPECT_TRUE(read("Copy.wav") == read("Bell.wav"));
}
