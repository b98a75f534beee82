#include <gtest/gtest.h>

#include <QTemporaryDir>
#include <QTest>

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
    bool isMarked()
    {
        QTest::qWait(50); // the mark follows the changes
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
         true},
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
