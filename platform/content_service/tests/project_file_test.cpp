/*
 * Saves voices and small model images into a project file held in memory and reads them back
 * through the content server. One save is a Document opened for writing, given entries and then
 * destroyed: its destructor writes the file, so the Data must outlive it. Opening the same Data
 * for reading gives a verdict at once, and the entry lists taken from it are what the load calls
 * work on. Other tests make the target files unwritable, let a part fail, and cut, alter or forge
 * the bytes.
 */
#include <cstdint>

#include "content_service/tests/content_fixture.h"

using namespace ContSrv;

namespace {

constexpr auto modelType = static_cast<_ContType>(25);

// An editor's document: the user's voices and an image of the model.
struct Document : ProjectFile {
    Document(Data* data, unsigned int openMode, Server* server, _ContSrvResult& result)
        : ProjectFile(data, openMode, server, 1, result)
    {
    }
    ~Document() override
    {
        // This has to happen while the Document part still exists, as a virtual call made during
        // the base's destructor would no longer reach writeModelDataChunk. A document opened for
        // reading, or one without entries, writes nothing.
        if (hasEntries() && getOpenMode() == OpenMode_Write)
            writeJSFCubeFile(m_dataFileInfos);
    }

    void addModel(unsigned int part)
    {
        EntryElement entry;
        entry.name = "VoiceModel";
        entry.dataFilename = "::VoiceModel";
        entry.contentNumber = part;
        addEntry(modelType, entry);
    }

    _ContSrvResult writeModelDataChunk(_ContType, const EntryElement& entry) override
    {
        if (entry.contentNumber == failingPart)
            return ContSrvResult_WriteError;
        // Two numbers make up the 8 bytes that a test expects as dataSize. The second one tells
        // the parts apart: part 1 gives 0xCAFE and 1.
        const unsigned int image[] = {0xCAFE, entry.contentNumber};
        write(image, 2);
        return getResult();
    }

    unsigned int failingPart = ContentNumber_Void;
};

unsigned int crc32(const unsigned char* bytes, unsigned int size)
{
    // This is the usual CRC-32, taken bit by bit from the lowest: it starts with all ones and is
    // inverted at the end. The text "123456789" gives 0xCBF43926, and no bytes at all give 0.
    unsigned int sum = ~0u;
    while (size-- > 0) {
        sum ^= *bytes++;
        for (int bit = 0; bit < 8; ++bit)
            sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
    }
    return ~sum;
}

} // namespace

class ProjectFileTest : public ContentFixture {
protected:
    void save(Data& data, unsigned int failingPart = ContentNumber_Void)
    {
        _ContSrvResult result;
        Document document(&data, OpenMode_Write, &server, result);
        EXPECT_EQ(result, 1);
        // The failing part must be set before the models are added. The default matches neither
        // part 0 nor part 1, so such a save succeeds.
        document.failingPart = failingPart;
        std::vector<_ContentInfo> voices;
        server.getContentInfoList(ContType_Voice, voices);
        EXPECT_EQ(document.saveContentData(ContType_Voice, voices), 1);
        document.addModel(0);
        document.addModel(1);
    }

    _ContSrvResult open(Data& data)
    {
        _ContSrvResult result;
        Document document(&data, OpenMode_Read, &server, result);
        return result;
    }
};

TEST_F(ProjectFileTest, BringsBackVoicesAndModelData)
{
    storeVoice(0x3F2801, "192:256:Drums", "drums");
    storeVoice(0x3F3C02, "0:256:Mixing", "mixing");
    Data saved;
    save(saved);
    // With the user's voices gone, those found after loading can have come only from the saved
    // file.
    EXPECT_EQ(work.removeContent(ContType_Voice, ContentNumber_All), 1);

    _ContSrvResult result;
    Document document(&saved, OpenMode_Read, &server, result);
    ASSERT_EQ(result, 1);
    std::vector<ProjectFile::EntryElement> voices, models;
    EXPECT_EQ(document.getEntryList(voices, ContType_Voice, ContentNumber_All), 1);
    EXPECT_EQ(voices.size(), 3u); // the factory's are not among them
    EXPECT_EQ(document.loadContentData(ContType_Voice, voices), 1);
    EXPECT_EQ(voice(0x3F0800), "16:256:User One = user one");
    EXPECT_EQ(voice(0x3F2801), "192:256:Drums = drums");
    EXPECT_EQ(voice(0x3F3C02), "0:256:Mixing = mixing");

    // Part 0 lies before the range and is left out. The range may reach past the last part without
    // an error.
    EXPECT_EQ(document.getEntryList(models, modelType, 1, 5), 1);
    ASSERT_EQ(models.size(), 1u);
    EXPECT_EQ(models[0].dataSize, 8u);
    unsigned int image[2];
    EXPECT_EQ(document.seekToData(models[0]), 1);
    // The count is in numbers of four bytes: 2 of them are the 8 bytes of dataSize.
    EXPECT_EQ(document.read(image, 2), 2u);
    EXPECT_EQ(image[1], 1u);
    EXPECT_EQ(server.setEntryInformation(modelType, models[0]), 1);

    EXPECT_EQ(document.getContentNumber(ContType_Voice, "192:256:Drums"), 0x3F2801u);
    EXPECT_EQ(document.getEntryList(models, ContType_Multi, ContentNumber_All), 15);
    EXPECT_EQ(document.saveContentData(ContType_Voice, {{ContType_Voice, 0x3F0800, "", {}}}), 59);
}

TEST_F(ProjectFileTest, WritesTheListOfLoadedContentsOnceAndTellsWhenItCannot)
{
    Data saved;
    save(saved);
    _ContSrvResult result;
    Document document(&saved, OpenMode_Read, &server, result);
    std::vector<ProjectFile::EntryElement> voices;
    document.getEntryList(voices, ContType_Voice, ContentNumber_All);
    const auto list = root + "/UserTemplate/contents/current/voice.cfg";

    // A caller that loads several files writes the list itself.
    File::remove(list.c_str());
    // From here to sync the list is changed in memory only, so several loads cost one write of
    // voice.cfg.
    work.postponeConfig();
    EXPECT_EQ(document.loadContentData(ContType_Voice, voices), 1);
    EXPECT_FALSE(File::exists(list.c_str()));
    EXPECT_EQ(work.sync(), 1);
    EXPECT_TRUE(File::exists(list.c_str()));

    // The last argument makes the list a file that can't be written, and the load must report that
    // instead of success.
    setFile("UserTemplate/contents/current/voice.cfg", "", true);
    EXPECT_EQ(document.loadContentData(ContType_Voice, voices), 61);
}

TEST_F(ProjectFileTest, AVoiceThatCannotBeReplacedKeepsItsName)
{
    storeVoice(0x3F0801, "16:256:User Two", "user two");
    Data saved;
    save(saved);
    storeVoice(0x3F0800, "32:256:Mine", "mine");
    EXPECT_EQ(work.removeContent(ContType_Voice, 0x3F0801), 1);
    _ContSrvResult result;
    Document document(&saved, OpenMode_Read, &server, result);
    // Each case has the contents already in the voice's file and what must still be found after
    // the failed load. The second voice was removed, so it has no name, and nothing stands before
    // the equals sign.
    const struct {
        unsigned int number;
        const char* contents;
        const char* voice;
    } cases[] = {{0x3F0800, "mine", "32:256:Mine = mine"}, {0x3F0801, "no voice", " = no voice"}};
    for (const auto& [number, contents, expected] : cases) {
        std::string path;
        work.getDataFilePath(ContType_Voice, number, path);
        setFile(path.substr(root.size() + 1), contents, true); // can't be written
        std::vector<ProjectFile::EntryElement> entries;
        document.getEntryList(entries, ContType_Voice, number);
        EXPECT_NE(document.loadContentData(ContType_Voice, entries), 1);
        EXPECT_EQ(voice(number), expected);
        // Reloading takes the names from the disk again, which shows that the failed load changed
        // them neither there nor in memory.
        server.reloadAllConfiguration();
        EXPECT_EQ(voice(number), expected) << "after a restart";
    }
    setFile("UserTemplate/contents/current/voice.cfg", "", true);
    EXPECT_NE(work.setContentName(ContType_Voice, 0x3F0800, "0:256:Other", false), 1);
    EXPECT_EQ(voice(0x3F0800), cases[0].voice);
}

TEST_F(ProjectFileTest, LeavesNoHalfFileAfterAFailure)
{
    Data data;
    // Part 0 goes through before part 1 fails, so there are already bytes that must be dropped.
    save(data, 1);
    EXPECT_EQ(data.getSize(), 0u);
}

TEST_F(ProjectFileTest, RefusesEveryCutOrDamagedFile)
{
    Data whole;
    save(whole);
    ASSERT_EQ(open(whole), 1);
    for (unsigned int size = 0; size < whole.getSize(); ++size) {
        Data cut(size, 0);
        cut.write(whole.getPayload(), size);
        EXPECT_EQ(open(cut), 35) << size;
    }
    for (unsigned int position = 0; position < whole.getSize(); ++position) {
        Data damaged(whole);
        // A single changed bit always changes a CRC-32, so no position may slip through, not even
        // in the checksum itself.
        damaged.getPayload()[position] ^= 0x10;
        EXPECT_EQ(open(damaged), 35) << position;
    }
}

// A file made to mislead has a right checksum, so each of its sizes must be checked as well.
TEST_F(ProjectFileTest, TrustsNoSizeInTheFile)
{
    Data whole;
    save(whole);
    // The last four bytes are the checksum of everything before them.
    const unsigned int end = whole.getSize() - 4;
    for (unsigned int position = 52; position < end - 4; ++position) {
        // These are the largest unsigned number, the largest signed one, and one that is just the
        // end of the data: too large as a size for any entry that starts after 0.
        for (const unsigned int value : {0xFFFFFFFFu, 0x7FFFFFFFu, end}) {
            Data forged(whole);
            forged.seekPayload(position);
            forged.write(&value, 1);
            // The sum is taken after the change, or the file would be refused for its checksum and
            // its sizes would never be looked at.
            const unsigned int sum = crc32(forged.getPayload(), end);
            forged.seekPayload(end);
            forged.write(&sum, 1);

            _ContSrvResult result;
            Document document(&forged, OpenMode_Read, &server, result);
            std::vector<ProjectFile::EntryElement> voices;
            if (result != 1 || document.getEntryList(voices, ContType_Voice, ContentNumber_All) != 1)
                continue;
            // The sum needs 64 bits: in 32 bits, offset 64 plus size 0xFFFFFFFF would wrap to 63
            // and pass.
            for (const auto& entry : voices)
                EXPECT_LE(std::uint64_t{entry.dataOffset} + entry.dataSize, end) << position;
            // The result is free, as a forged entry may be loaded or refused. The call only has to
            // come back.
            document.loadContentData(ContType_Voice, voices);
        }
    }
}
