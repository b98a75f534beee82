#include <gtest/gtest.h>

#include <QDir>

#include "console/device/known_device.h"
#include "console/documents/before_start.h"
#include "console/tests/simulated_device.h"
#include "utilities/directories.h"
#include "utilities/tests/dialog_script.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};

struct BeforeStartTest : testing::Test {
    BeforeStartTest() { folder.removeRecursively(); } // other tests transfer something, too
    ~BeforeStartTest() override { folder.removeRecursively(); }

    QStringList names() const { return folder.entryList(QDir::Files | QDir::Hidden, QDir::Name); }
    QByteArray read(const QString& name) const
    {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    QDir folder{NS_Utilities::documentsFolder() + "/Before Start"};
};

} // namespace

TEST_F(BeforeStartTest, HasTheThirtyNewestAndNoneTwice)
{
    const auto write = [this](const QString& name) {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(name.toUtf8()) > 0);
    };
    const auto nameOf = [](int evening) {
        return QString("2020-01-%1 20.15.07 My Song.K1D").arg(evening, 2, 10, QChar('0'));
    };
    folder.mkpath(".");
    write("Mine.K1D");
    for (int evening = 1; evening <= 30; ++evening)
        write(nameOf(evening));
    for (const QString& title : {QString("My Song.k1d"), QString(200, QChar(0xE4)) /* as long as names can be */})
        EXPECT_EQ(BeforeStart::keep("all", title), "");
    QStringList copies = names();
    EXPECT_TRUE(copies.removeOne("Mine.K1D"));
    EXPECT_EQ(copies.size(), 30);
    EXPECT_EQ(copies.front(), nameOf(2));
    EXPECT_TRUE(copies.back().contains(QChar(0xE4)));
    EXPECT_EQ(read(copies.back()), "all");
    EXPECT_TRUE(BeforeStart::hasCopy(folder.filePath(copies.back())));
    EXPECT_FALSE(BeforeStart::hasCopy(folder.filePath("Mine.K1D")));
    EXPECT_FALSE(BeforeStart::hasCopy(NS_Utilities::documentsFolder() + '/' + copies.back()));
}

// When the clock was days ahead for a while. Else each copy would take the place of the one before.
TEST_F(BeforeStartTest, GivesUpTheCopiesOfDaysToComeFirst)
{
    folder.mkpath(".");
    const QDate nextYear = QDate::currentDate().addYears(1);
    for (int day = 0; day < 30; ++day) {
        QFile file(folder.filePath(nextYear.addDays(day).toString(Qt::ISODate) + " 20.15.07 My Song.K1D"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(file.fileName().toUtf8()) > 0);
    }
    for (const char* document : {"Monday", "Tuesday"})
        EXPECT_EQ(BeforeStart::keep(document, "My Song"), "");
    const QStringList copies = names();
    ASSERT_EQ(copies.size(), 30);
    EXPECT_EQ(read(copies[0]), "Monday");
    EXPECT_EQ(read(copies[1]), "Tuesday");
}

TEST_F(BeforeStartTest, TellsWhyNothingCanBeKept)
{
    const QString path = folder.path();
    ASSERT_TRUE(QFile(path).open(QIODevice::WriteOnly));
    EXPECT_EQ(BeforeStart::keep("all", "My Song"), "Not a directory");
    EXPECT_TRUE(QFile::remove(path));
}

TEST_F(BeforeStartTest, HasAllThatTheEditorHadBeforeATransferFetchesSomething)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    folder.removeRecursively();
    memory.setValue(volume, 33, 2);
    memory.setValue("kPartSoloParam8/kCurrentSelectPart", 2);
    ASSERT_EQ(memory.storePartVoice(1, 8, 3), S_OK);
    const QByteArray own = documentOfSounds(memory.core());
    ASSERT_EQ(memory.setCompare(true), S_OK);
    memory.core().device.notePlaysUnknownSound(KnownDevice::sound(false));
    ASSERT_EQ(framework.synchronise({CSyncManager::Sound, 3}, ZebEditorMidi::PcToDevice), 100);
    EXPECT_EQ(names(), QStringList()) << "the editor keeps its own";
    ASSERT_EQ(memory.setCompare(false), S_OK);
    ASSERT_EQ(memory.setCompare(true), S_OK);
    const bool isChanged = memory.applicationObject()->DSL_documentDirty();
    ASSERT_EQ(framework.synchronise({3}, ZebEditorMidi::DeviceToPc), 100);
    EXPECT_EQ(memory.applicationObject()->DSL_documentDirty(), isChanged);
    ASSERT_EQ(names().size(), 1);
    EXPECT_TRUE(names().front().endsWith(" Untitled 1.K1D"));
    EXPECT_EQ(read(names().front()), own);
}

// Saved there, it would be deleted some evenings later.
TEST_F(BeforeStartTest, GivesANewDocumentWhoseVoicesOnlyTheEditorHas)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& application = *memory.applicationObject();
    memory.setValue(volume, 33, 2);
    ASSERT_EQ(memory.renameVoice(8, 3, "Mine"), S_OK);
    ASSERT_EQ(BeforeStart::keep(documentOfSounds(memory.core()), "My Song"), "");
    ASSERT_EQ(memory.renameVoice(8, 3, "Another"), S_OK);
    memory.setValue(volume, 44, 2);
    application.DSL_noteUnchanged();
    application.DSL_setDocumentDirty(false);
    const QString workingFolder = application.DSL_getWorkingDirectry();
    ASSERT_EQ(application.DSL_loadFile(nullptr, 0, folder.filePath(names().value(0))), S_OK);
    EXPECT_EQ(memory.value(volume, 2), 33);
    EXPECT_EQ(application.DSL_documentPath(), "");
    EXPECT_TRUE(application.DSL_documentDirty());
    EXPECT_EQ(application.DSL_getWorkingDirectry(), workingFolder);
    EXPECT_EQ(memory.core().device.voices.state(), VoicesInDevice::OnlyInEditor);

    const QString copy = folder.filePath(names().value(0));
    DialogScript dialogs;
    dialogs.choose(copy)
        .press('\'' + copy + "' is a copy that will be deleted.\r\nPlease choose another name.", QMessageBox::Ok)
        .cancel();
    EXPECT_EQ(application.DSL_save(nullptr, 0), E_ABORT);
}

// People who go online from a library would find the voice that they tried out, and their own one nowhere.
TEST_F(BeforeStartTest, HasTheOwnVoiceWhileALibraryPlaysAnotherOne)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue("kVoiceElementParam8/kFilterCutoffFrequency", 33, 3);
    ASSERT_EQ(memory.chooseVoice(3, 0x3F, 0x02, 0x07), S_OK);
    const QByteArray copy = documentOfSounds(memory.core());
    memory.keepChoice();
    ASSERT_TRUE(memory.loadDocumentData(copy));
    EXPECT_EQ(memory.value("kVoiceElementParam8/kFilterCutoffFrequency", 3), 33);
}
