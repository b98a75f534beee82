/*
 * Drives Work and Server against a factory area and a user area: looking up names and paths,
 * storing, removing, marking and copying contents. A change is often followed by
 * reloadAllConfiguration, which stands for a restart and shows whether it reached the files. Most
 * tests use the fixture's folders, while the later ones build their own Server to try a real disk,
 * no server at all, or a server without folders. Results are compared as numbers: 1 is success, 27
 * an empty place and 15 something that doesn't exist.
 */
#include <QDir>
#include <QTemporaryDir>

#include "content_service/tests/content_fixture.h"
#include "support/full_disk.h"

using namespace ContSrv;

using WorkTest = ContentFixture;

TEST_F(WorkTest, KnowsContentsOfTheFactoryAndOfTheUser)
{
    // An empty place still clears the name, while a number that has no place leaves the caller's
    // text alone. So 0x3F0801 gives 27 and an empty name, but 0x3F0880 gives 15 and "untouched".
    // Multis have the places 0 to 127.
    const struct {
        _ContType type;
        unsigned int number;
        int result;
        std::string name;
    } cases[] = {
        {ContType_Voice, 0x3F0000, 1, "0:256:Full Concert Grand"},
        {ContType_Voice, 0x3F0800, 1, "16:256:User One"},
        {ContType_Voice, 0x3F0801, 27, ""},
        {ContType_Voice, 0x3F281F, 27, ""},
        {ContType_Voice, 0x3F3C00, 27, ""},
        {ContType_Voice, 0x3F0001, 15, "untouched"},
        {ContType_Voice, 0x3F0880, 15, "untouched"},
        {ContType_PresetArpeggio, 2, 1, "31:Second"},
        {ContType_MultiTemplate, 0, 1, "First Multi"},
        {ContType_Multi, 127, 27, ""},
        {ContType_Multi, 128, 15, "untouched"},
        {static_cast<_ContType>(25), 0, 15, "untouched"},
    };
    for (const auto& [type, number, result, name] : cases) {
        std::string found = "untouched";
        EXPECT_EQ(work.getContentName(type, number, found), result) << type << ", " << number;
        EXPECT_EQ(found, name) << type << ", " << number;
    }

    std::vector<_ContentInfo> list;
    EXPECT_EQ(work.getContentInfoList(ContType_PresetArpeggio, list), 1);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].name, "15:MA_First");

    std::string path;
    EXPECT_EQ(work.getDataFilePath(ContType_MultiTemplate, 0, path), 1);
    EXPECT_EQ(path, root + "/Preset/contents/template/000-Template.mlt");
    // The list has two arpeggios, but the second one's number is 2: a position in the list is not
    // a content number.
    EXPECT_EQ(work.getDataFilePath(ContType_PresetArpeggio, 1, path), 15);
}

TEST_F(WorkTest, KeepsStoredVoicesUntilTheUserAreaIsReset)
{
    storeVoice(0x3F0A7F, "17:256:Mine", "mine");
    // This replaces the voice that the user area starts with, which has to come back after the
    // reset.
    storeVoice(0x3F0800, "17:256:Over", "over");
    server.reloadAllConfiguration();
    EXPECT_EQ(voice(0x3F0A7F), "17:256:Mine = mine");
    EXPECT_EQ(voice(0x3F0800), "17:256:Over = over");

    // Files are removed behind the server's back, so it knows of the reset only after the reload.
    File::remove((root + "/UserTemplate/*").c_str());
    setUserArea();
    server.reloadAllConfiguration();
    EXPECT_EQ(voice(0x3F0A7F), "27");
    EXPECT_EQ(voice(0x3F0800), "16:256:User One = user one");
}

TEST_F(WorkTest, ListsAVoiceThatWasStoredWithoutAName)
{
    std::string path;
    work.getDataFilePath(ContType_Voice, 0x3F2800, path);
    // Only the file is written here and setContentName is never called, so the voice can be found
    // by its file alone. The data is closed before the file that it belongs to.
    DataFile* file = new DataFile(path.c_str(), OpenMode_ReadWrite);
    auto* data = new Data;
    data->writeVarData(1);
    EXPECT_EQ(file->closeData(data), 1);
    EXPECT_EQ(work.closeDataFile(file), 1);

    std::vector<_ContentInfo> list;
    server.getContentInfoList(ContType_Voice, list);
    EXPECT_EQ(list.back().number, 0x3F2800u);
}

TEST_F(WorkTest, RemovesOnlyWhatIsTheUsers)
{
    EXPECT_EQ(work.removeContent(ContType_Voice, 0x3F0000), 15);
    // An empty place has nothing to remove, which is told by the same result as for a factory
    // voice.
    EXPECT_EQ(work.removeContent(ContType_Voice, 0x3F0801), 15);
    EXPECT_EQ(work.removeContent(ContType_Voice, 0x3F0800), 1);
    EXPECT_EQ(voice(0x3F0800), "27");
    // This is now the user's only voice, so removing all succeeds only if one without a name
    // counts too. The second try then finds nothing.
    storeVoice(0x3F0900, "", "x");
    EXPECT_EQ(work.removeContent(ContType_Voice, ContentNumber_All), 1);
    EXPECT_EQ(work.removeContent(ContType_Voice, ContentNumber_All), 15);
    EXPECT_EQ(voice(0x3F0000), "0:256:Full Concert Grand = grand");
    EXPECT_EQ(work.removeContent(ContType_Multi, 5), 1); // the place of a multi is always there
}

TEST_F(WorkTest, CannotWriteFactoryVoices)
{
    std::string path;
    work.getDataFilePath(ContType_Voice, 0x3F0000, path);
    // The path of a factory voice can be asked for, but not opened for writing.
    EXPECT_EQ(work.openDataFile(path, OpenMode_Write), nullptr);
    EXPECT_EQ(work.openDataFile(root + "/UserTemplate/contents/current/voice/3F0801-Voice.vce", OpenMode_Read),
              nullptr);
    EXPECT_EQ(work.setContentName(ContType_Voice, 0x3F0000, "x", true), 15);
}

TEST_F(WorkTest, PutsCategoriesBeforeTheName)
{
    std::string voiceName = "Pad", multiName = "Live", templateName = "Plain";
    // Each pair becomes one number, the first times 16 plus the second: 9 and 2 give 146, 16 and 0
    // give 256, 3 and 1 give 49. A pair of 0xFFFFFFFF adds nothing, so a name without categories
    // stays as it is.
    work.addCategoryString(voiceName, 9, 2, 16, 0);
    work.addCategoryString(multiName, 3, 1, 0xFFFFFFFF, 0xFFFFFFFF);
    work.addCategoryString(templateName, 0xFFFFFFFF, 0xFFFFFFFF, 0xFFFFFFFF, 0xFFFFFFFF);
    EXPECT_EQ(voiceName, "146:256:Pad");
    EXPECT_EQ(multiName, "49:Live");
    EXPECT_EQ(templateName, "Plain");
}

TEST_F(WorkTest, KeepsFavoriteMarks)
{
    const auto mark = [this](unsigned int number) {
        _ContentInfo information;
        work.getContentInformation(ContType_Voice, number, information);
        return information.favoriteFlag;
    };
    EXPECT_EQ(work.setContentFavoriteFlag(ContType_Voice, 0x3F0000, ContFavoriteFlag_First, false), 1);
    // An empty place can be marked as well, but 0x3F0001 is no place at all and 4 is no mark.
    EXPECT_EQ(work.setContentFavoriteFlag(ContType_Voice, 0x3F0801, ContFavoriteFlag_Both, true), 1);
    EXPECT_EQ(work.setContentFavoriteFlag(ContType_Voice, 0x3F0001, ContFavoriteFlag_Both, true), 15);
    EXPECT_EQ(work.setContentFavoriteFlag(ContType_Voice, 0x3F0000, static_cast<_ContFavoriteFlag>(4), true), 35);

    // The document keeps the file's bytes and puts them back.
    const std::string path = "UserTemplate/contents/current/favorite.fvt";
    // The bytes must be taken before the marks are cleared, because the file disappears together
    // with the last mark.
    const std::unique_ptr<Data> bytes(DataFile((root + "/" + path).c_str(), OpenMode_Read).openData());
    ASSERT_NE(bytes, nullptr);
    // The size is passed along, since the bytes may contain zeros.
    const std::string saved(reinterpret_cast<char*>(bytes->getPayload()), bytes->getSize());
    work.clearContentFavoriteFlag(ContType_Voice, 0x3F0000, false);
    work.clearContentFavoriteFlag(ContType_Voice, 0x3F0801, true);
    EXPECT_FALSE(File::exists((root + "/" + path).c_str()));
    setFile(path, saved, false);
    server.reloadAllConfiguration();
    EXPECT_EQ(mark(0x3F0000), ContFavoriteFlag_First);
    EXPECT_EQ(mark(0x3F0801), ContFavoriteFlag_Both);

    // One byte less makes the whole file unusable, so even the first mark isn't taken from it.
    setFile(path, saved.substr(0, saved.size() - 1), false);
    server.reloadAllConfiguration();
    EXPECT_EQ(mark(0x3F0000), ContFavoriteFlag_None);
}

TEST_F(WorkTest, GivesEveryMultiItsMixingVoices)
{
    // The numbers of two multis lie 0x100 apart: part 5 of multi 0 is 0x3F8085, and that of multi
    // 2 is 0x3F8085 + 0x200 = 0x3F8285.
    EXPECT_EQ(work.getMixingVoiceNumber(ContType_Multi, 2, 5), 0x3F8285u);
    // 0x3F3C05 means part 5 of whichever multi is current, at first multi 0. After the switch to
    // multi 2 the same number finds an empty place, while the voice stays under 0x3F8085.
    storeVoice(0x3F3C05, "first multi", "0");
    EXPECT_EQ(work.setCurrentMultiNumber(ContType_Multi, 2), 1);
    EXPECT_EQ(voice(0x3F3C05), "27");
    storeVoice(0x3F3C05, "third multi", "2");
    EXPECT_EQ(voice(0x3F8085), "first multi = 0");
    EXPECT_EQ(voice(0x3F8285), "third multi = 2");
    EXPECT_EQ(work.setCurrentMultiNumber(ContType_Multi, 128), 15);

    unsigned int used, maximum;
    EXPECT_EQ(work.getMixingVoiceSumSync(used, maximum), 1);
    EXPECT_EQ(used, 2u);
    EXPECT_EQ(maximum, 20u);
    // A voice can be named by its part or by its full number. Part 4 is empty, so there is nothing
    // to remove.
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 0, 4), 15);
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 0, 0x3F8285), 15); // another multi's
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 0, 5), 1);
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 2, ContentNumber_All), 1);
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 2, ContentNumber_All), 15);
}

TEST_F(WorkTest, CopiesMixingVoicesWhileThereIsRoom)
{
    for (unsigned int part = 0; part < 10; ++part)
        storeVoice(work.getMixingVoiceNumber(ContType_Multi, 0, part), "v" + std::to_string(part), "data");
    const auto copyAll = [this](unsigned int from, unsigned int to) {
        return work.copyMixingVoice(ContType_Multi, from, ContentNumber_All, ContType_Multi, to, ContentNumber_All);
    };
    // This voice has no counterpart in multi 0, so it shows whether copying all clears the target
    // first.
    storeVoice(work.getMixingVoiceNumber(ContType_Multi, 1, 15), "left over", "data");
    EXPECT_EQ(copyAll(0, 1), 1); // 10 voices take the place of 1, which fills all 20
    EXPECT_EQ(voice(work.getMixingVoiceNumber(ContType_Multi, 1, 9)), "v9 = data");
    EXPECT_EQ(voice(work.getMixingVoiceNumber(ContType_Multi, 1, 15)), "27");
    // The voices to be replaced don't count against the room: 20 - 10 + 10 is still 20. Copying to
    // multi 2 would need 30.
    EXPECT_EQ(copyAll(0, 1), 1);
    EXPECT_EQ(copyAll(0, 2), 33);
    // With all 20 in use, one more voice fits only where it replaces another, as in multi 1.
    EXPECT_EQ(work.copyMixingVoice(ContType_Multi, 0, 3, ContType_Multi, 2, 4), 33);
    EXPECT_EQ(work.copyMixingVoice(ContType_Multi, 0, 3, ContType_Multi, 1, 4), 1);
    EXPECT_EQ(voice(work.getMixingVoiceNumber(ContType_Multi, 1, 4)), "v3 = data");
    // An empty source is told apart from a lack of room.
    EXPECT_EQ(copyAll(3, 4), 15);
}

TEST_F(WorkTest, GivesAnUnusedNumberAPlace)
{
    ProjectFile::EntryElement entry;
    entry.name = "Kick";
    entry.contentNumber = ContentNumber_Unused;
    // The entry goes both ways: the call puts in the number it chose and the name of the data
    // file, which the path below is made from.
    EXPECT_EQ(server.setEntryInformation(ContType_Waveform, entry), 1);
    EXPECT_EQ(entry.contentNumber, 1u);

    std::string path = server.getWorkDirectory(ContType_Waveform) + entry.dataFilename;
    EXPECT_EQ(DataFile(path.c_str(), OpenMode_Write).closeData(new WaveformData), 1);
    EXPECT_EQ(server.getWaveformFileName(1, path), 1);
    EXPECT_EQ(server.getSampleVoiceName(1), "Kick");

    // The list of names is now lost, but the file of number 1 is still there.
    setFile("UserTemplate/contents/current/waveform.cfg", "damaged", false);
    server.reloadAllConfiguration();
    // The first call has left 1 in the entry, so it must be asked to choose again.
    entry.contentNumber = ContentNumber_Unused;
    EXPECT_EQ(server.setEntryInformation(ContType_Waveform, entry), 1);
    EXPECT_EQ(entry.contentNumber, 2u) << "or the file that is there would be replaced";
}

// On a disk, unlike in the memory, files can refuse to be written or removed.
TEST(Work, LosesNothingThatTheDiskKeeps)
{
    QTemporaryDir folder;
    EvtSrv::EventPortManager manager;
    const Server server(&manager, 128, 0, 0, 1, 0, 0, 0, "", folder.path().toUtf8(), true);
    Work work(&manager, cmsName);
    // A failed ASSERT leaves only this lambda, not the test.
    const auto store = [&](_ContType type, unsigned int number, const std::string& name) {
        std::string path;
        ASSERT_EQ(work.getDataFilePath(type, number, path), 1);
        auto* data = new Data;
        data->write(reinterpret_cast<const unsigned char*>(name.data()), static_cast<unsigned int>(name.size()));
        ASSERT_EQ(DataFile(path.c_str(), OpenMode_Write).closeData(data), 1);
        ASSERT_EQ(work.setContentName(type, number, name, false), 1);
    };
    const auto nameOf = [&](_ContType type, unsigned int number) {
        std::string name;
        return work.getContentName(type, number, name) == 1 ? name : "none";
    };

    // Both multis get a voice in the same part, so the copy has to replace "old".
    const unsigned int target = work.getMixingVoiceNumber(ContType_Multi, 1, 0);
    store(ContType_Voice, work.getMixingVoiceNumber(ContType_Multi, 0, 0), "new voice");
    store(ContType_Voice, target, "old");
    {
        // The block ends the full disk before the next check. 44 is the write error, and after it
        // the old voice must still have its name.
        const FullDisk disk(5);
        EXPECT_EQ(work.copyMixingVoice(ContType_Multi, 0, ContentNumber_All, ContType_Multi, 1, ContentNumber_All), 44);
    }
    EXPECT_EQ(nameOf(ContType_Voice, target), "old");

    store(ContType_Multi, 3, "Live");
    // A file is removed by writing to its folder, so without that right the removals below fail.
    // The names must stay, as the contents are still there.
    for (const char* kind : {"voice", "multi"})
        QFile::setPermissions(folder.filePath("contents/current/") + kind, QFile::ReadOwner | QFile::ExeOwner);
    EXPECT_EQ(work.removeContent(ContType_Multi, 3), 45);
    EXPECT_EQ(nameOf(ContType_Multi, 3), "Live");
    EXPECT_EQ(work.removeMixingVoice(ContType_Multi, 1, ContentNumber_All), 45);
    EXPECT_EQ(nameOf(ContType_Voice, target), "old");
    // Without these rights, to read, write and enter for the owner, the temporary folder couldn't
    // be cleared at the end.
    for (const char* kind : {"voice", "multi"})
        QFile::setPermissions(folder.filePath("contents/current/") + kind, QFile::Permissions(0x7000));
}

TEST(Work, AnswersNothingThereWithoutAServer)
{
    EvtSrv::EventPortManager manager;
    Work work(&manager, cmsName);
    std::string name;
    // No server has been made for this manager, so each call has to answer by itself, without a
    // crash or a wait for a reply.
    EXPECT_EQ(work.getContentName(ContType_Voice, 0x3F0000, name), 15);
    EXPECT_EQ(work.removeContent(ContType_Voice, ContentNumber_All), 15);
    EXPECT_EQ(work.getLoadSaveFlag(), 0);
    EXPECT_EQ(work.openWaveformFile(1, OpenMode_Read), nullptr);
}

// No name must never mean the disk's top folder, or the one that the program was started in.
TEST(Server, HasNoContentsWithoutFolders)
{
    QTemporaryDir folder;
    const QString before = QDir::currentPath();
    // The program moves to an empty folder, where any file made from an empty folder name would
    // show up in the check at the end.
    QDir::setCurrent(folder.path());
    EvtSrv::EventPortManager manager;
    Server server(&manager, 128, 0, 0, 1, 0, 0, 0, "", "", true);
    std::string directory;
    EXPECT_EQ(server.getPresetDirectory(directory), 15);
    ProjectFile::EntryElement entry;
    entry.contentNumber = 0x3F0800;
    EXPECT_EQ(server.setEntryInformation(ContType_Voice, entry), 32);
    EXPECT_EQ(server.getWorkDirectory(ContType_Voice), "");
    std::vector<_ContentInfo> voices;
    EXPECT_EQ(server.getContentInfoList(ContType_Voice, voices), 1);
    EXPECT_EQ(server.removeContent(ContType_Voice, ContentNumber_All), 15);
    EXPECT_TRUE(QDir(folder.path()).isEmpty());
    // The old folder is set again before the temporary one is removed, or the tests that follow
    // would run in a folder that is gone.
    QDir::setCurrent(before);
}
