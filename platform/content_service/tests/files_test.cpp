#include <cstring>
#include <memory>
#include <string>

#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

#include "content_service/data_file.h"
#include "content_service/text_file.h"
#include "support/full_disk.h"

using namespace ContSrv;

namespace {

const auto* bytesOf(const char* text)
{
    return reinterpret_cast<const unsigned char*>(text);
}

std::string contentsOf(const std::string& path)
{
    const std::unique_ptr<Data> data(DataFile(path.c_str(), OpenMode_Read).openData());
    return data ? std::string(reinterpret_cast<char*>(data->getPayload()), data->getSize()) : "none";
}

Data* makeData(const char* text)
{
    auto* data = new Data;
    data->write(bytesOf(text), static_cast<unsigned int>(std::strlen(text)));
    return data;
}

} // namespace

TEST(Data, HoldsNumbersWithTheMostSignificantByteFirst)
{
    Data data;
    const unsigned int number = 0x01020304;
    const unsigned short shorter[] = {0x0506, 0x0708};
    EXPECT_EQ(data.write(&number, 1), 1u);
    EXPECT_EQ(data.write(shorter, 2), 2u);
    EXPECT_EQ(data.getSize(), 8u);
    EXPECT_EQ(data.getPayload()[0], 1);
    EXPECT_EQ(data.getPayload()[7], 8);

    data.seek(28, 0);
    unsigned int numbers[3];
    EXPECT_EQ(data.read(numbers, 3), 2u);
    EXPECT_EQ(numbers[0], 0x01020304u);
    EXPECT_EQ(numbers[1], 0x05060708u);
    unsigned char byte;
    EXPECT_EQ(data.read(&byte, 1), 0u);
    EXPECT_EQ(data.getStringPointer(), nullptr);
}

TEST(Data, WritesMidiVariableLengthNumbers)
{
    const struct {
        unsigned int value;
        std::string bytes;
    } cases[] = {{0, std::string(1, '\0')},
                 {0x7F, "\x7F"},
                 {0x80, std::string("\x81\x00", 2)},
                 {0x0FFFFFFF, "\xFF\xFF\xFF\x7F"}};
    for (const auto& [value, bytes] : cases) {
        Data data;
        EXPECT_EQ(data.writeVarData(value), bytes.size());
        EXPECT_EQ(std::string(reinterpret_cast<char*>(data.getPayload()), data.getSize()), bytes);
    }
}

TEST(File, KeepsEachInstancesFilesInMemory)
{
    File::setFixedFile("/FILE TEST 1/Preset/fixed", bytesOf("factory"), 7);
    File::setFile("/FILE TEST 1/User/voice", bytesOf("old"), 3);
    File::setFile("/FILE TEST 11/User/voice", bytesOf("other"), 5);

    EXPECT_FALSE(DataFile("/FILE TEST 1/Preset/fixed", OpenMode_Write).isOpen());
    EXPECT_FALSE(DataFile("/FILE TEST 1/Preset/fixed", OpenMode_ReadWrite).isOpen());
    EXPECT_EQ(contentsOf("/FILE TEST 1/Preset/fixed"), "factory");

    EXPECT_EQ(DataFile("/FILE TEST 1/User/new", OpenMode_Write).closeData(makeData("new")), ContSrvResult_Success);
    EXPECT_EQ(contentsOf("/FILE TEST 1/User/new"), "new");

    EXPECT_EQ(File::remove("/FILE TEST 1/*"), ContSrvResult_Success);
    EXPECT_EQ(File::remove("/FILE TEST 1/*"), ContSrvResult_NothingThere);
    EXPECT_FALSE(File::exists("/FILE TEST 1/Preset/fixed"));
    EXPECT_EQ(contentsOf("/FILE TEST 11/User/voice"), "other");
}

TEST(File, ReplacesContentsAsAWholeOrNotAtAll)
{
    QTemporaryDir folder;
    const std::string paths[] = {"/WHOLE TEST/User/voice", folder.filePath("voice").toStdString()};
    File::setFile(paths[0].c_str(), bytesOf("first"), 5);
    QFile onDisk(QString::fromStdString(paths[1]));
    ASSERT_TRUE(onDisk.open(QIODevice::WriteOnly));
    onDisk.write("first");
    onDisk.close();

    for (const std::string& path : paths) {
        SCOPED_TRACE(path);
        {
            DataFile file(path.c_str(), OpenMode_Write);
            EXPECT_EQ(contentsOf(path), "first"); // opening alone erases nothing
            EXPECT_EQ(file.closeData(new Data), ContSrvResult_NothingThere);
        }
        EXPECT_EQ(contentsOf(path), "first");
        {
            DataFile file(path.c_str(), OpenMode_ReadWrite);
            Data* data = file.openData();
            ASSERT_NE(data, nullptr);
            data->write(bytesOf("w"), 1);
            EXPECT_EQ(file.closeData(data), ContSrvResult_Success);
        }
        EXPECT_EQ(contentsOf(path), "wirst");
        {
            File file(path.c_str(), OpenMode_Write);
            EXPECT_EQ(file.write(bytesOf("sec"), 3), 3u);
            EXPECT_EQ(file.write(bytesOf("ond"), 3), 3u);
            EXPECT_EQ(contentsOf(path), "wirst");
        }
        EXPECT_EQ(contentsOf(path), "second");
    }
    EXPECT_EQ(File::setFile(paths[1].c_str(), bytesOf("x"), 1), ContSrvResult_WriteError); // the disk's stay there
}

TEST(File, KeepsTheOldContentsWhenTheDiskIsFull)
{
    QTemporaryDir folder;
    const std::string path = folder.filePath("voice").toStdString();
    ASSERT_EQ(DataFile(path.c_str(), OpenMode_Write).closeData(makeData("first")), ContSrvResult_Success);

    const auto replace = [&] {
        const FullDisk disk(5);
        return DataFile(path.c_str(), OpenMode_Write).closeData(makeData("second"));
    };
    EXPECT_EQ(replace(), ContSrvResult_WriteError);
    EXPECT_EQ(contentsOf(path), "first");
}

TEST(File, MakesMissingFoldersWhenItIsStored)
{
    QTemporaryDir folder;
    const std::string path = folder.filePath("new/user/voice").toStdString();
    {
        DataFile file(path.c_str(), OpenMode_Write);
        EXPECT_TRUE(file.isOpen());
        EXPECT_FALSE(QFile::exists(folder.filePath("new")));
        EXPECT_EQ(file.closeData(makeData("mine")), ContSrvResult_Success);
    }
    EXPECT_EQ(contentsOf(path), "mine");
    EXPECT_FALSE(DataFile((path + "/below a file").c_str(), OpenMode_Write).isOpen());
}

TEST(File, ReportsWhatFails)
{
    File::setFile("/RESULT TEST/file", bytesOf("12345"), 5);
    File file("/RESULT TEST/file", OpenMode_Read);
    unsigned char bytes[8];
    EXPECT_EQ(file.getSize(), 5);
    EXPECT_EQ(file.seek(6), ContSrvResult_FormatError);
    EXPECT_EQ(file.seek(-2, 2), ContSrvResult_Success);
    EXPECT_EQ(file.read(bytes, 8), 2u);
    EXPECT_EQ(file.getResult(), ContSrvResult_ReadError);
    EXPECT_EQ(file.write(bytes, 1), 0u);

    DataFile missing("/RESULT TEST/missing", OpenMode_Read);
    EXPECT_EQ(missing.openData(), nullptr);
    EXPECT_EQ(missing.seek(0), ContSrvResult_NotOpen);
    EXPECT_EQ(missing.closeData(nullptr), ContSrvResult_NotOpen);
}

TEST(TextFile, ReadsLineByLine)
{
    File::setFile("/TEXT TEST/file", bytesOf("one\n\nlonger"), 11);
    TextFile file("/TEXT TEST/file", OpenMode_Read);
    char line[5];
    for (const char* expected : {"one", "", "long", "er"}) {
        EXPECT_FALSE(file.isEnd());
        ASSERT_TRUE(file.fgetc(line, sizeof(line)));
        EXPECT_STREQ(line, expected);
    }
    EXPECT_TRUE(file.isEnd());
    EXPECT_FALSE(file.fgetc(line, sizeof(line)));
}
