#include "host/editor_component.h"

#include <atomic>

#include <QTemporaryDir>

#include <gtest/gtest.h>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/ports/port_preferences.h"
#include "console/tests/framework.h"
#include "include/preferences.h"
#include "multimedia_midi/memory_ports.h"
#include "support/wait_until.h"
#include "utilities/document.h"

namespace {

// Changes are told a little later.
bool staysDirty(EditorComponent& editor)
{
    letPass(200);
    return editor.document()->DSL_documentDirty();
}

} // namespace

TEST(EditorComponent, RemembersItsDocumentAndThatItWasChanged)
{
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    QString error;
    const QTemporaryDir folder;
    QString path = folder.filePath("a.K1D");
    Project project;
    for (const bool edited : {true, false}) {
        EditorComponent editor(EDITOR_FOLDER);
        ASSERT_TRUE(editor.start(error)) << error.toStdString();
        if (edited) {
            editor.document()->DSL_updateDocumentStatus(path);
            ASSERT_EQ(editor.document()->DSL_save(nullptr, 0), S_OK);
            dynamic_cast<ZebQObject&>(*editor.document()).memory().setValue("kMultiPartParam8/kVolume", 33);
            editor.document()->DSL_noteOtherMulti();
            ASSERT_TRUE(editor.save(project));
        } else {
            ASSERT_TRUE(editor.load(project));
        }
        EXPECT_TRUE(staysDirty(editor));
        EXPECT_TRUE(editor.document()->DSL_documentSaved());
        EXPECT_EQ(editor.document()->DSL_documentPath(), path);
        EXPECT_TRUE(editor.document()->DSL_isFileUnchanged());
        EXPECT_TRUE(editor.document()->DSL_hasOtherMulti());
    }
}

TEST(EditorComponent, HasTheMarkAfterARestartWhereItsSoundsDifferFromTheFile)
{
    constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    const QTemporaryDir folder;
    QString path = folder.filePath("a.K1D");
    const auto tryOut = [](EditorMemory& memory) { memory.chooseVoice(3, 0x3F, 0x02, 0x07); };
    const auto beOlder = [](Project& project) { project.savedContent.clear(); };
    const struct {
        const char* what;
        std::function<void(EditorMemory&)> happens; // before the program ends
        std::function<void(Project&)> afterwards;
        bool isMarked;
    } rows[] = {
        {"nothing", [](EditorMemory&) {}, [](Project&) {}, false},
        {"a voice is tried out, and does not come back", tryOut, [](Project&) {}, false},
        {"an edit beside it",
         [&](EditorMemory& memory) {
             tryOut(memory);
             memory.setValue(volume, 33, 5);
         },
         [](Project&) {}, true},
        {"a song with the voice is saved",
         [&](EditorMemory& memory) {
             tryOut(memory);
             EXPECT_EQ(memory.applicationObject()->DSL_save(nullptr, 0), S_OK);
         },
         [](Project&) {}, true},
        {"a voice is kept",
         [&](EditorMemory& memory) {
             tryOut(memory);
             memory.keepChoice();
         },
         [](Project&) {}, true},
        {"the file is written elsewhere", [](EditorMemory&) {},
         [&](Project&) { EXPECT_TRUE(QFile(path).open(QIODevice::WriteOnly)); }, true},
        {"the file is deleted", [](EditorMemory&) {}, [&](Project&) { EXPECT_TRUE(QFile::remove(path)); }, true},
        {"the version before kept the project", [](EditorMemory&) {}, beOlder, false},
        {"it did so during a fetch", [](EditorMemory& memory) { memory.applicationObject()->DSL_noteOtherMulti(); },
         beOlder, true},
    };
    for (const auto& [what, happens, afterwards, isMarked] : rows) {
        QString error;
        Project project;
        for (const bool isNextStart : {false, true}) {
            SCOPED_TRACE(testing::Message() << what << (isNextStart ? ", next start" : ""));
            EditorComponent editor(EDITOR_FOLDER);
            ASSERT_TRUE(editor.start(error)) << error.toStdString();
            if (isNextStart) {
                ASSERT_TRUE(editor.load(project));
            } else {
                editor.document()->DSL_updateDocumentStatus(path);
                ASSERT_EQ(editor.document()->DSL_save(nullptr, 0), S_OK);
            }
            EditorMemory& memory = dynamic_cast<ZebQObject&>(*editor.document()).memory();
            edit(memory, volume, 44, 5);
            EXPECT_TRUE(staysDirty(editor));
            memory.MAPI_performUndoRedo(true);
            EXPECT_EQ(staysDirty(editor), isNextStart && isMarked);
            if (isNextStart)
                continue;
            happens(memory);
            ASSERT_TRUE(editor.save(project));
            afterwards(project);
        }
    }
}

// The program writes its project only if the outline differs.
TEST(EditorComponent, OutlinesAProjectThatDiffers)
{
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    EditorComponent editor(EDITOR_FOLDER);
    QString error;
    ASSERT_TRUE(editor.start(error)) << error.toStdString();
    EditorMemory& memory = dynamic_cast<ZebQObject&>(*editor.document()).memory();
    const struct {
        const char* what;
        std::function<void()> happens;
        bool differs = true;
    } rows[] = {
        {"nothing", [] { letPass(2500); }, false},
        {"a value", [&] { memory.setValue("kMultiPartParam8/kVolume", 33, 5); }},
        {"the selected part", [&] { memory.setValue("kPartSoloParam8/kCurrentSelectPart", 2); }},
        {"a stored voice", [&] { memory.storePartVoice(3, 4, 7); }},
        {"a favorite", [&] { memory.setVoiceFavorite(0, 1, true, false); }},
        {"a preference", [&] { memory.MAPI_prefs()->setValue(Preference::syncGlobal, 7); }},
        {"another device", [&] { memory.core().device.noteOtherDevice(DeviceBlocks().set()); }},
        {"the other mode", [&] { setEditorMode(memory.core(), VoiceMode); }},
        {"an edit there", [&] { edit(memory, "kVoiceElementParam8/kFilterCutoffFrequency", 33, 0); }},
        {"another multi than in the file", [&] { editor.document()->DSL_noteOtherMulti(); }},
    };
    Project outline, project;
    ASSERT_TRUE(editor.outline(outline) && editor.save(project));
    for (const auto& [what, happens, differs] : rows) {
        happens();
        Project newOutline, newProject;
        ASSERT_TRUE(editor.outline(newOutline) && editor.save(newProject));
        EXPECT_EQ(newProject != project, differs) << what;
        EXPECT_EQ(newOutline != outline, differs) << what;
        outline = newOutline;
        project = newProject;
    }
}

// Otherwise, a save would say that the file was changed elsewhere.
TEST(EditorComponent, KnowsItsFileAgainWhenTheDriveIsBack)
{
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    const QTemporaryDir folder;
    QString path = folder.filePath("a.K1D");
    EditorComponent editor(EDITOR_FOLDER);
    QString error;
    Project project;
    ASSERT_TRUE(editor.start(error)) << error.toStdString();
    editor.document()->DSL_updateDocumentStatus(path);
    ASSERT_EQ(editor.document()->DSL_save(nullptr, 0), S_OK);
    ASSERT_TRUE(editor.save(project));
    ASSERT_TRUE(QFile::rename(path, path + "~"));
    ASSERT_TRUE(editor.load(project));
    EXPECT_TRUE(editor.document()->DSL_documentDirty());
    ASSERT_TRUE(editor.save(project));
    ASSERT_TRUE(QFile::rename(path + "~", path));
    EXPECT_TRUE(editor.document()->DSL_isFileUnchanged());
    ASSERT_TRUE(editor.load(project));
    EXPECT_FALSE(editor.document()->DSL_documentDirty());
}

TEST(EditorComponent, TalksToADeviceThatIsPluggedInLater)
{
    const auto ports = std::make_shared<MemoryPorts>();
    setMidiBackEnd(ports);
    std::atomic<int> heard = 0;
    std::vector<MidiConnection> device;
    EditorComponent editor(EDITOR_FOLDER);
    QString error;
    ASSERT_TRUE(editor.start(error)) << error.toStdString();
    for (int time = 0; time < 2; ++time) {
        for (int port = 1; port <= 4; ++port) {
            const QString name = QString("DREVAN CORDA-U KV Port%1").arg(port);
            device.push_back(ports->addInput(name));
            device.push_back(ports->addOutput(name, [&heard, port](MidiBytes) { heard += port == 4; }));
        }
        heard = 0;
        EXPECT_TRUE(waitUntil([&] { return heard > 0; }));
        device.clear();
    }
}

TEST(EditorComponent, HasTheChosenKeyboardPlayTheDevice)
{
    using Message = std::vector<unsigned char>;
    const Message press{0x91, 60, 100}, lift{0x81, 60, 64}, bend{0xE1, 0, 80};
    const Message pedalDown{0xB1, 64, 127}, pedalUp{0xB1, 64, 0};
    const Message bank{0xB1, 0, 63}, program{0xC1, 5}, exclusive{0xF0, 0x43, 0xF7};

    const auto ports = std::make_shared<MemoryPorts>();
    setMidiBackEnd(ports);
    std::vector<Message> heard;
    std::vector<MidiConnection> plugs{ports->addInput("Keys"), ports->addInput("Interface")};
    for (int port = 1; port <= 4; ++port) {
        const QString name = QString("DREVAN CORDA-U KV Port%1").arg(port);
        plugs.push_back(ports->addInput(name));
        plugs.push_back(ports->addOutput(name, [&heard, port](MidiBytes message) {
            if (port == 1)
                heard.emplace_back(message.begin(), message.end());
        }));
    }
    {
        EditorComponent editor(EDITOR_FOLDER);
        QString error;
        ASSERT_TRUE(editor.start(error)) << error.toStdString();
        EditorMemory& memory = dynamic_cast<ZebQObject&>(*editor.document()).memory();
        const auto choose = [&memory](const StoredPort& place, const QString& port) {
            memory.MAPI_prefs()->setValue(place.id, QUuid::createUuid().toString()); // it is found by its name
            memory.MAPI_prefs()->setValue(place.name, port);
            memory.MAPI_setPortsFromPreferences();
        };
        const auto play = [&ports](const QString& port, const std::vector<Message>& messages) {
            for (const Message& message : messages)
                ports->receive(port, message);
        };
        play("Keys", {press}); // before anybody has chosen it
        choose(StoredPorts::channelInput, "Keys");
        play("Keys", {press, lift, bank, program, exclusive, bend, press, press, lift, pedalDown});
        choose(StoredPorts::channelInput, "DREVAN CORDA-U KV Port1");
        play("DREVAN CORDA-U KV Port1", {press, bend});
        choose(StoredPorts::deviceInput, "Interface"); // the device may be behind it
        choose(StoredPorts::channelInput, "Interface");
        play("Interface", {press, bend});
        choose(StoredPorts::channelInput, "Keys");
        play("Keys", {press});
    }
    const Message release{0x91, 60, 0};
    EXPECT_EQ(heard, (std::vector{press, lift, bend, press, press, lift, pedalDown, release, pedalUp, press, release}));
}

TEST(ProjectFile, IsReadWholeOrNotAtAll)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.project");
    QString error;
    const Project written{"sounds", "windows", true, "/songs/a.K1D", "hash", true, "saved"};
    ASSERT_TRUE(writeProject(path, written, error));
    EXPECT_EQ(readProject(path, error), written);

    QFile file(path);
    ASSERT_TRUE(file.resize(file.size() - 2));
    EXPECT_FALSE(readProject(path, error));
    const struct {
        quint32 version;
        const char* behindHash;
        const char* olderHashes; // of sounds
    } olderVersions[] = {{1, "", ""}, {2, "", ""}, {3, "", ""}, {3, "other multi", ""}, {3, "", "a b c"}};
    for (const auto& [version, behindHash, olderHashes] : olderVersions) { // as they wrote it
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        QDataStream stream(&file);
        stream << quint32(0x4B565052) << version << written.editor << written.windows << written.isUnsaved;
        if (version > 1)
            stream << written.document;
        if (version > 2)
            stream << written.documentHash + behindHash;
        if (*olderHashes)
            stream << QByteArray(olderHashes);
        file.close();
        EXPECT_EQ(readProject(path, error), (Project{"sounds", "windows", true, version > 1 ? written.document : "",
                                                     version > 2 ? written.documentHash : "", *behindHash != 0, ""}));
    }
    EXPECT_FALSE(writeProject(folder.filePath("missing/a.project"), {}, error));
    EXPECT_FALSE(error.isEmpty());
}
