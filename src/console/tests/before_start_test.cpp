#include <gtest/gtest.h>

#include <QDir>
#include <QTimer>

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

    for (int choice = 0; choice < 31; ++choice)
        EXPECT_EQ(BeforeStart::keep(QByteArray::number(choice), "My Song", BeforeStart::Choice), "");
    QStringList all = names();
    EXPECT_EQ(all.removeIf([](const QString& name) { return name.endsWith(" My Song (edited).K1D"); }), 30);
    EXPECT_EQ(all, copies + QStringList{"Mine.K1D"});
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

// Nothing else brings these sounds back: what people choose ends Undo.
TEST_F(BeforeStartTest, HasWhatPeopleHaveEditedBeforeAnotherSoundTakesItsPlace)
{
    constexpr int part = 3;
    constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
    const auto initialize = [](EditorMemory& memory, bool fromTemplate) {
        const char audioInputs[2] = {};
        memory.initializeMixing(1, 0, 1, std::array<char, partSum>{}.data(), audioInputs, false, fromTemplate, 1);
    };
    const auto chooseMultiAtUnit = [](ConnectedFramework& framework, EditorMemory& memory) {
        framework.atUnit(
            [](SimulatedUnit& unit) { unit.setValue(DeviceAddress::kCopyMixingVoice, 0, MessageBytes{0}); });
        memory.flushReceiveQueue();
    };
    using Choose = std::function<void(ConnectedFramework&, EditorMemory&)>;
    const struct {
        const char* name;
        Choose choose;
        int copies = 1;
    } rows[] = {
        {"a voice that was given up",
         [](auto&, EditorMemory& memory) {
             memory.chooseVoice(part, 0x3F, 0x02, 0x07);
             memory.playOwnProgram();
             memory.giveUpChoice();
         },
         0},
        {"a voice",
         [](auto&, EditorMemory& memory) {
             memory.chooseVoice(part, 0x3F, 0x02, 0x07);
             memory.chooseVoice(part, 0x3F, 0x02, 0x08);
             memory.keepChoice();
         }},
        {"a multi", [](auto&, EditorMemory& memory) { memory.loadPresetMulti(0, 5); }},
        {"an initial multi", [=](auto&, EditorMemory& memory) { initialize(memory, false); }},
        {"a template", [=](auto&, EditorMemory& memory) { initialize(memory, true); }},
        {"an initial voice",
         [](auto&, EditorMemory& memory) {
             memory.initializePartNormalVoice(part, 1, 1, 1, std::array<char, 8>{}.data());
         }},
        {"a voice at the device",
         [](ConnectedFramework& framework, auto&) {
             framework.chooseAtUnit(part, {0x3F, 0x02, 0x07});
         }},
        {"a voice at the device during a compare",
         [](ConnectedFramework& framework, EditorMemory& memory) {
             memory.setPartCompare(part, true);
             framework.chooseAtUnit(part, {0x3F, 0x02, 0x07});
         }},
        {"a voice of another part at the device while one is tried out",
         [](ConnectedFramework& framework, EditorMemory& memory) {
             memory.chooseVoice(part, 0x3F, 0x02, 0x07);
             framework.chooseAtUnit(part + 1, {0x3F, 0x02, 0x07});
             memory.giveUpChoice();
         },
         0},
        {"a multi at the device", chooseMultiAtUnit},
        {"a multi at the device during a compare",
         [=](ConnectedFramework& framework, EditorMemory& memory) {
             memory.setCompare(true);
             chooseMultiAtUnit(framework, memory);
         }},
    };
    for (const auto& [name, choose, copies] : rows) {
        SCOPED_TRACE(name);
        ConnectedFramework framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnline());
        folder.removeRecursively();
        const auto chooseIt = [&] {
            choose(framework, memory);
            EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        };
        for (int time = 0; time < 2; ++time)
            chooseIt();
        EXPECT_EQ(names(), QStringList()) << "nothing was edited";
        memory.changePartProgram(part, 0x3F, 0x00, 0x00, true, false);
        edit(memory, cutoff, 33, part);
        const QByteArray own = documentOfSounds(memory.core());
        chooseIt();
        ASSERT_EQ(names().size(), copies);
        if (copies > 0)
            EXPECT_EQ(read(names().front()), own);
    }
}

// People can click on another part before the device has answered, which keeps the choice.
TEST_F(BeforeStartTest, HasAnEditedVoiceWhoseChoiceIsKeptWhileTheDeviceIsAsked)
{
    constexpr int part = 3;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    folder.removeRecursively();
    edit(memory, {"kVoiceElementParam8/kFilterCutoffFrequency"}, 33, part);
    const QByteArray own = documentOfSounds(memory.core());
    const auto ask = framework.toUnit;
    std::vector<MessageBytes> waiting;
    framework.toUnit = [&](auto message) { waiting.emplace_back(message.begin(), message.end()); };
    QTimer::singleShot(0, [&] {
        memory.keepChoice();
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = ask;
            std::ranges::for_each(waiting, ask);
        });
    });
    EXPECT_EQ(memory.chooseVoice(part, 0x3F, 0x02, 0x07), S_OK);
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), own);
}

// After a restart, there is no step to undo, and no mark of what was edited.
TEST_F(BeforeStartTest, HasWhatNoDocumentHasWhenTheProgramStartsAgain)
{
    Framework framework;
    ZebQObject& application = *framework.memory().applicationObject();
    application.DSL_setSavedContent(application.DSL_savedContent());
    EXPECT_EQ(names(), QStringList());
    framework.memory().setValue(volume, 33, 2);
    for (int start = 0; start < 2; ++start)
        application.DSL_setSavedContent(application.DSL_savedContent());
    ASSERT_EQ(names().size(), 1);
    EXPECT_EQ(read(names().front()), documentOfSounds(framework.memory().core()));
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
