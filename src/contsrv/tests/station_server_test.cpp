/*
 * Runs single operations of a StationServer on a temporary folder and compares their results with
 * fixed tables. Most tests get a server from makeServer and call one method for each row of a
 * table. The last one goes through the library's entry functions instead, because it is about the
 * folder named by an environment variable. GoogleTest builds the fixture anew for each test, so no
 * files are left over from the one before.
 */
#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "content_service/work.h"
#include "contsrv/library_entry.h"
#include "contsrv/tests/station_fixture.h"
#include "support/corda_files.h"

using namespace ContSrv;

class StationServerTest : public testing::Test {
protected:
    // An ASSERT leaves only this helper when it fails, and the calling test goes on without the
    // file.
    void write(const QString& name, const QByteArray& bytes)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    // The converted paths are temporaries that end with this statement, so their pointers are good
    // only while the constructor runs. The folder "user" is not made here.
    std::unique_ptr<StationServer> makeServer(bool loadWaveImage = false)
    {
        return std::make_unique<StationServer>(&events, 128, 0, 0, 1, 0, 0, 0, folder.path().toLocal8Bit().constData(),
                                               folder.filePath("user").toLocal8Bit().constData(), true, loadWaveImage);
    }

    QTemporaryDir folder;
    // Servers get the address of this manager. They are locals of the tests, so they are gone
    // before it is destroyed.
    EvtSrv::EventPortManager events;
};

TEST_F(StationServerTest, ReadsTheWaveImageWhenAsked)
{
    const auto outputFor = [this](int size) {
        write("corda_lq.bin", QByteArray(size, 'w'));
        testing::internal::CaptureStdout();
        // The server is a temporary that ends with this statement, so the captured text covers its
        // construction and its destruction.
        makeServer(true);
        return testing::internal::GetCapturedStdout();
    };
    EXPECT_EQ(outputFor(0), "");
    // The ten bytes beyond three whole megabytes make the size uneven. The messages count from 0
    // to 3, and an empty file, as above, gives no message at all.
    EXPECT_EQ(outputFor(3 * 0x100000 + 10), "start to load wave image!!!\n"
                                            "loaded 0[MB].\nloaded 1[MB].\nloaded 2[MB].\nloaded 3[MB].\n"
                                            "finish to load wave image!!!\n");
}

TEST_F(StationServerTest, ConvertsByType)
{
    const auto server = makeServer();
    // Three outcomes: type 15 is copied as it is, 2 and 16 succeed without writing anything, and 5
    // and 99 are refused with 15 and leave the target empty.
    const struct {
        int type, result;
        std::string converted;
    } cases[] = {{2, 1, ""}, {16, 1, ""}, {15, 1, "chain"}, {5, 15, ""}, {99, 15, ""}};
    for (const auto& [type, result, converted] : cases) {
        Data source, target;
        source.write(reinterpret_cast<const unsigned char*>("chain"), 5);
        EXPECT_EQ(server->convertContent(static_cast<_ContType>(type), &source, &target), result) << type;
        EXPECT_EQ(std::string(reinterpret_cast<char*>(target.getPayload()), target.getSize()), converted);
        // The position has to be at the start even after five bytes were written, so that a reader
        // can begin at once.
        EXPECT_EQ(target.getPayloadPosition(), 0u);
    }
}

TEST_F(StationServerTest, NamesTheFilesOfEveryVoiceAlike)
{
    const auto server = makeServer();
    // The number is written in hexadecimal and has to come back from the name unchanged for each
    // of the five types.
    for (const int type : {4, 23, 24, 25, 26}) {
        std::string name;
        EXPECT_EQ(server->createDataFilename(static_cast<_ContType>(type), 0x3F8001, name), 1);
        EXPECT_EQ(name, "3F8001-Voice.vce");
        EXPECT_EQ(server->getContentNumberFromFilename(static_cast<_ContType>(type), name.c_str()), 0x3F8001u);
    }
}

TEST_F(StationServerTest, ListsTheFilesItCanOpen)
{
    const auto server = makeServer();
    const std::string directory = folder.path().toStdString() + "/";
    QDir(folder.path()).mkdir("folder.P7A");
    for (const char* name : {"beat.p7P", "ab", "voice.txt"})
        write(name, "12345");
    // The size is that of nine 32-bit values and the eight letters of "beat.p7P", together 44
    // bytes. The case of the extension doesn't matter. Other files and the folder succeed but
    // write no record, and only a missing file gives an error.
    const struct {
        const char* name;
        int result;
        unsigned int size;
    } cases[] = {{"beat.p7P", 1, 9 * 4 + 8}, {"ab", 1, 0}, {"voice.txt", 1, 0}, {"folder.P7A/", 1, 0}, {"none", 51, 0}};
    for (const auto& [name, result, size] : cases) {
        EvtSrv::MemoryHolder records(64);
        EXPECT_EQ(server->encodeFileListElement(records, directory, name), result) << name;
        ASSERT_EQ(records.getUsedSize() - records.HeaderSize, size) << name;
        if (size == 0)
            continue;
        std::uint32_t kind, length, fileSize;
        records.seek(records.HeaderSize, 0);
        ASSERT_TRUE(records.read32(kind) && records.read32(length));
        EXPECT_EQ(kind, 5u);
        EXPECT_EQ(length, 8u);
        // Behind the kind and the length come the eight bytes of the name and three more 32-bit
        // values, which are skipped from the current position to reach the file's size.
        records.seek(8 + 12, 1);
        ASSERT_TRUE(records.read32(fileSize));
        EXPECT_EQ(fileSize, 5u);
    }
}

TEST_F(StationServerTest, FindsTheNumbersBehindAKey)
{
    const auto server = makeServer();
    const std::string text = "Mem: 100 200\nSwap: 3 4 5\nOne: 7\nLast: 8 9";
    // "Swap:" shows that a third number is ignored, and "Last:" that the text may end without a
    // line break. "One:" has a single number, which counts as a failure and leaves both results at
    // 0 instead of handing out the 7.
    const struct {
        const char* key;
        int result;
        unsigned int first, second;
    } cases[] = {{"Mem:", 1, 100, 200}, {"Swap:", 1, 3, 4}, {"One:", 0, 0, 0}, {"Last:", 1, 8, 9}, {"None:", 0, 0, 0}};
    for (const auto& [key, result, expectedFirst, expectedSecond] : cases) {
        unsigned int first = 0, second = 0;
        EXPECT_EQ(server->parseKeyNumbers(text, key, first, second), result) << key;
        EXPECT_EQ(first, expectedFirst) << key;
        EXPECT_EQ(second, expectedSecond) << key;
    }
}

TEST_F(StationServerTest, OpensForeignFilesForReadingOnly)
{
    const auto server = makeServer();
    const std::string project = CordaFiles::makeProject({});
    // Both files have the same bytes, so only the name and the mode can decide whether one opens.
    for (const char* name : {"voices.p7d", "voices.txt"})
        write(name, QByteArray::fromStdString(project));
    const struct {
        const char* name;
        unsigned int mode;
        bool opens;
    } cases[] = {{"voices.p7d", OpenMode_Read, true},
                 {"voices.p7d", OpenMode_Write, false},
                 {"voices.txt", OpenMode_Read, false}};
    for (const auto& [name, mode, opens] : cases) {
        // It has no value yet and is compared below in both outcomes, so createProjectFile must
        // set it when it fails too.
        _ContSrvResult result;
        const std::string path = folder.filePath(name).toStdString();
        const std::unique_ptr<ProjectFile> file(server->createProjectFile(path.c_str(), mode, 1, result));
        EXPECT_EQ(file != nullptr, opens) << name;
        EXPECT_EQ(result == 1, opens) << name;
    }
}

TEST_F(StationServerTest, StartsOverTheFoldersOfTheEnvironment)
{
    ContentServerContext context;
    context.eventPortManager = &events;
    const char* arguments[] = {"--start-local"};
    // Each call starts a server, stores one voice and ends the server again, so the next start
    // sees the variable as it is then.
    const auto storeVoice = [&] {
        StationServer* server = libdvnappcs_init(1, arguments, &context);
        ProjectFile::EntryElement voice;
        voice.name = "Mine";
        voice.contentNumber = 0x3F0800;
        const int result = server->setEntryInformation(ContType_Voice, voice);
        libdvnappcs_fin(server);
        return result;
    };
    EXPECT_EQ(storeVoice(), 32);
    qputenv("CORDA_KV_EDITOR_USER", QByteArray(260, '/'));
    EXPECT_EQ(storeVoice(), 32);
    qputenv("CORDA_KV_EDITOR_USER", '/' + QByteArray(256, 'n') + "/u"); // no disk has such a folder
    EXPECT_EQ(storeVoice(), 32);
    // Neither "new" nor "user" exists yet, so storing works only if missing parent folders are
    // made as well.
    qputenv("CORDA_KV_EDITOR_USER", folder.filePath("new/user").toLocal8Bit());
    EXPECT_EQ(storeVoice(), 1);
    qunsetenv("CORDA_KV_EDITOR_USER");
    EXPECT_TRUE(QFile::exists(folder.filePath("new/user/contents/current/voice.cfg")));
    // Ending a server that was never started has to be harmless.
    libdvnappcs_fin(nullptr);
}
