#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "console/tests/simulated_device.h"
#include "support/confirmed_messages.h"
#include "support/full_disk.h"

// Which changes mark a saved song, and when the mark goes.

namespace {

constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};

// Both sides have the same sounds.
struct SavedSong : testing::Test {
    SavedSong()
    {
        song.endNewSession();
        fetchAll();
        QString path = folder.filePath("song.K1D");
        song.DSL_updateDocumentStatus(path);
        save();
    }
    void save()
    {
        ASSERT_EQ(song.DSL_save(nullptr, 0), S_OK);
        EXPECT_FALSE(isMarked());
    }
    void fetchAll()
    {
        ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
        ASSERT_TRUE(waitUntil([this] { return memory.isTransferFree(); }));
    }
    void leave()
    {
        song.devicePortsLost();
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
    }
    // Begins to fetch everything, as a user who has read what is replaced.
    void clickStart()
    {
        CAutoSyncManager& start = *memory.autoSyncManager();
        start.takeSettings(true, start.rule.agreement());
        ASSERT_TRUE(start.start());
    }
    void startAndStop()
    {
        clickStart(); // ends at once, and the window says what is replaced
        ASSERT_TRUE(waitUntil([this] { return memory.isTransferFree(); }));
        const auto hasFirstVoice = [this] { return memory.isUnused({8, 5}); };
        const auto toEditor = framework.toEditor;
        framework.toEditor = [=](auto message) {
            if (!hasFirstVoice())
                toEditor(message);
        };
        clickStart();
        ASSERT_TRUE(waitUntil(hasFirstVoice));
        memory.flushReceiveQueue();
        memory.autoSyncManager()->stop();
        memory.autoSyncManager()->finish(false);
        framework.toEditor = toEditor;
    }
    void restart()
    {
        QByteArray project;
        QDataStream stream(&project, QIODevice::ReadWrite);
        ASSERT_EQ(memory.MAPI_saveViaStream(stream), S_OK);
        QString path = song.DSL_documentPath();
        const QByteArray hash = song.DSL_fileHash();
        const QByteArray inFile = song.DSL_savedContent();
        const bool hasOtherMulti = song.DSL_hasOtherMulti();
        stream.device()->seek(0);
        const auto ports = std::to_array(framework.devicePort.assigned);
        ASSERT_EQ(memory.MAPI_loadViaStream(stream), S_OK);
        std::ranges::copy(ports, framework.devicePort.assigned); // the preferences have none
        song.DSL_setFileHash(hash);
        if (hasOtherMulti)
            song.DSL_noteOtherMulti();
        song.DSL_updateDocumentStatus(path);
        song.DSL_setSavedContent(inFile);
    }
    bool isMarked()
    {
        letPass(50); // the mark follows the changes
        return song.DSL_documentDirty();
    }

    const QTemporaryDir folder;
    ConfirmedMessages messages;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& song = *memory.applicationObject();
};

} // namespace

// The device fills the names of voices up with blanks.
TEST_F(SavedSong, IsNotMarkedBecauseVoicesComeBackAsTheyWereStored)
{
    const struct {
        const char* what;
        std::function<HRESULT()> store;
    } rows[] = {
        {"a part's voice", [&] { return memory.storePartVoice(3, 8, 5); }},
        {"a voice of the mixing", [&] { return memory.storePartVoice(3, 15, 5); }},
        {"a copy",
         [&] {
             QByteArray voice;
             memory.readContentData(&voice, 8, 5);
             const HRESULT written = memory.writeContentData("0:256:Copy    ", voice, 9, 0);
             memory.sendQueuedContent();
             return written;
         }},
        {"the voice of voice mode",
         [&] {
             memory.setValue("kEditorState/kMode", VoiceMode);
             waitUntil([&] { return memory.isVoiceMode(); });
             fetchAll();
             memory.setValue(cutoff, 22);
             return memory.storeVoice(8, 9);
         }},
    };
    for (const auto& [what, store] : rows) {
        memory.setValue(cutoff, 33, 3);
        ASSERT_EQ(store(), S_OK) << what;
        save();
        leave();
        fetchAll();
        EXPECT_FALSE(isMarked()) << what;
    }
}

TEST_F(SavedSong, IsNotMarkedAnyMoreWhenATransferBringsItBack)
{
    SimulatedUnit ofFriend([this](auto message) { framework.toEditor(message); });
    const auto fetchFrom = [&](SimulatedUnit& unit) {
        leave();
        framework.toUnit = [&unit](auto message) { unit.receive(message); };
        fetchAll();
    };
    const struct {
        const char* what;
        std::function<void()> happens; // at the friend's
        bool staysMarked;
    } rows[] = {
        {"nothing", [] {}, false},
        {"another multi was chosen", [&] { song.DSL_noteOtherMulti(); }, false},
        {"a save that fails",
         [&] {
             const FullDisk full(1000);
             EXPECT_EQ(song.DSL_save(nullptr, 0), E_FAIL);
         },
         false},
        {"a new session",
         [&] {
             messages.answer = QMessageBox::No; // to saving
             ASSERT_EQ(song.DSL_newSession(), S_OK);
         },
         true},
    };
    for (const auto& [what, happens, staysMarked] : rows) {
        SCOPED_TRACE(what);
        memory.setValue(cutoff, memory.value(cutoff, 3) - 1, 3);
        ASSERT_EQ(memory.storePartVoice(3, 8, 5), S_OK);
        ASSERT_EQ(memory.storeMixing(), S_OK);
        QString path = folder.filePath("song.K1D");
        song.DSL_updateDocumentStatus(path);
        save();
        fetchFrom(ofFriend);
        EXPECT_TRUE(isMarked());
        happens();
        fetchFrom(framework.unit);
        EXPECT_EQ(isMarked(), staysMarked);
        EXPECT_FALSE(song.DSL_hasOtherMulti());
    }
}

// Its file has the voice that was heard.
TEST_F(SavedSong, IsMarkedWhenAVoiceIsGivenUpWithWhichItWasSaved)
{
    for (const bool isSaved : {false, true}) {
        memory.chooseVoice(3, 0x3F, 0x02, 0x07);
        EXPECT_TRUE(isMarked());
        if (isSaved)
            save();
        EXPECT_EQ(memory.giveUpChoice(), S_OK);
        EXPECT_EQ(isMarked(), isSaved);
    }
}

TEST_F(SavedSong, IsMarkedWhereItDiffersFromItsFile)
{
    SimulatedUnit another([this](auto message) { framework.toEditor(message); });
    const auto turnTo = [&](SimulatedUnit& unit) {
        leave();
        framework.toUnit = [&unit](auto message) { unit.receive(message); };
    };
    const auto turnKnob = [&](int by) { memory.setValue(cutoff, memory.value(cutoff) + by); };
    const struct {
        const char* what;
        std::function<void()> happens;
        bool isMarked;
    } rows[] = {
        {"a knob is turned, and turned back",
         [&] {
             turnKnob(1);
             EXPECT_TRUE(isMarked());
             turnKnob(-1);
         },
         false},
        {"a start that is stopped soon",
         [&] {
             turnTo(another);
             startAndStop();
         },
         true},
        {"the same and a whole one at a device that was reset, a knob and an undo",
         [&] {
             turnTo(another);
             startAndStop();
             clickStart();
             ASSERT_TRUE(waitUntil([this] { return memory.isOnline() && memory.isTransferFree(); }));
             EXPECT_TRUE(isMarked());
             edit(memory, cutoff, 22, 0);
             memory.MAPI_performUndoRedo(true);
             EXPECT_TRUE(song.DSL_hasOtherMulti());
         },
         true},
        {"a fetch elsewhere, a new start of the program and a fetch at home",
         [&] {
             turnTo(another);
             fetchAll();
             restart();
             EXPECT_TRUE(isMarked());
             turnTo(framework.unit);
             fetchAll();
         },
         false},
        {"a new start of the program in the middle of a fetch, and a whole one",
         [&] {
             turnTo(another);
             startAndStop();
             song.DSL_noteOtherMulti(); // as during the fetch
             restart();
             turnTo(framework.unit);
             fetchAll();
         },
         false},
    };
    for (const int mode : {MultiMode, VoiceMode}) {
        turnTo(framework.unit);
        framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(static_cast<SimulatedUnit::Mode>(mode)); });
        another.chooseMode(framework.unit.mode());
        memory.setValue("kEditorState/kMode", mode);
        ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode() == (mode == VoiceMode); }));
        for (const auto& [what, happens, isMarked] : rows) {
            SCOPED_TRACE(testing::Message() << what << " in mode " << mode);
            turnTo(framework.unit);
            fetchAll();
            ASSERT_EQ(memory.storePartVoice(0, 8, 5), S_OK);
            save();
            happens();
            EXPECT_EQ(this->isMarked(), isMarked);
            EXPECT_TRUE(waitUntil([&] { return memory.value("kEditFlag/kAll") == isMarked; }));
            EXPECT_TRUE(isMarked || !song.DSL_hasOtherMulti());
        }
    }
}

TEST_F(SavedSong, IsMarkedWhenItsStoredVoicesDiffer)
{
    ASSERT_EQ(memory.storePartVoice(0, 8, 5), S_OK);
    VoiceBanks& banks = memory.core().banks;
    ByteImage favorites;
    const struct {
        const char* what;
        std::function<void()> change;
    } rows[] = {
        {"another name", [&] { memory.renameVoice(8, 5, "Other"); }},
        {"another voice", [&] { memory.storePartVoice(1, 8, 5); }},
        {"a favourite", [&] { memory.setVoiceFavorite(8, 5, true, false); }},
        {"no favourites",
         [&] {
             favorites = banks.readFavorites();
             memory.clearAllFavorites();
         }},
        {"the favourites of before", [&] { banks.writeFavorites(favorites); }},
        {"blank banks", [&] { banks.clear(); }},
    };
    for (const auto& [what, change] : rows) {
        save();
        change();
        EXPECT_TRUE(isMarked()) << what;
    }
}

// The voice comes with the multi, so nothing marks it.
TEST_F(SavedSong, IsMarkedWhenAVoiceOfItsMixingWasImprovedWhileNoEditorWasThere)
{
    ASSERT_EQ(memory.storePartVoice(3, 15, 5), S_OK);
    save();
    leave();
    const auto toEditor = std::exchange(framework.toEditor, [](auto) {});
    framework.atUnit([](SimulatedUnit& unit) {
        unit.setValue(ZebEditorMidi::Address(0x40, 0x00, 0x40), 3, MessageBytes{33}); // the voice's volume
    });
    framework.storeAtUnit(3, {0x3C, 5});
    framework.toEditor = toEditor;
    framework.preferences.setValue(Preference::syncGlobal, 0);
    framework.preferences.setValue(Preference::syncVoices, 0);
    clickStart();
    ASSERT_TRUE(waitUntil([this] { return memory.isOnline() && memory.isTransferFree(); }));
    EXPECT_TRUE(isMarked());
}

// The file was written elsewhere since the last start, or the document has none.
TEST(Marks, StayWhereNobodyKnowsWhatTheFileHasAndAModeIsFirstShown)
{
    for (const int mode : {VoiceMode, MultiMode}) {
        Framework framework;
        EditorMemory& memory = framework.memory();
        setEditorMode(memory.core(), mode == VoiceMode ? MultiMode : VoiceMode);
        memory.core().modes.forgetHidden();
        ZebQObject& song = *memory.applicationObject();
        song.DSL_setSavedContent({});
        song.showMode(mode);
        EXPECT_EQ(memory.isVoiceMode(), mode == VoiceMode);
        EXPECT_EQ(song.DSL_savedContent(), "");
        EXPECT_TRUE(song.DSL_documentDirty());
    }
}
