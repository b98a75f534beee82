#include <gtest/gtest.h>

#include "editor/whole_editor.h"

// Users try the program with a device made of software, which is a new one at each start.

namespace {

constexpr int userBank = 8;
constexpr int program = 5;

const std::vector<int> all{Preference::syncSound, Preference::syncGlobal, Preference::syncVoices};

struct Trial {
    const char* name;
    std::function<void(WholeEditor&)> use;
    std::vector<int> synchronised; // at the next start, by itself where nothing gets lost
    bool isWarned;
};

QByteArray storedVoice(WholeEditor& editor)
{
    QByteArray voice;
    editor.memory().readContentData(&voice, userBank, program);
    return voice;
}

} // namespace

TEST(Trial, LosesNoSoundThatWasStoredInTheUnit)
{
    const auto sendAll = [](WholeEditor& editor) {
        editor.setSyncDirection(ZebEditorMidi::PcToDevice, all);
        EXPECT_TRUE(editor.setOnline(false) && editor.setOnline(true));
    };
    const auto storeMulti = [](WholeEditor& editor) {
        editor.memory().setValue("kMultiPartParam8/kVolume", 44, 2);
        editor.memory().storeMixing();
    };
    const Trial trials[] = {
        {"what it had", sendAll, all, false},
        {"a voice",
         [](WholeEditor& editor) { editor.memory().storePartVoice(0, userBank, program); },
         {Preference::syncVoices},
         true},
        {"a favourite",
         [](WholeEditor& editor) { editor.memory().setVoiceFavorite(0, 0, true, false); },
         {Preference::syncVoices},
         true},
        {"the multi", storeMulti, {Preference::syncSound}, true},
    };
    for (const Trial& trial : trials) {
        SCOPED_TRACE(trial.name);
        auto editor = std::make_unique<WholeEditor>();
        editor->setSyncDirection(ZebEditorMidi::DeviceToPc, all);
        ASSERT_TRUE(editor->setOnline(true));
        trial.use(*editor);
        ASSERT_TRUE(editor->settle());
        const QByteArray voice = storedVoice(*editor);
        editor->setSyncDirection(ZebEditorMidi::DeviceToPc, trial.synchronised);
        editor->memory().MAPI_prefs()->setValue(Preference::syncWhenFound, true);
        const Project project = editor->project();
        editor.reset();

        editor = std::make_unique<WholeEditor>(project);
        editor->memory().allowSync(ZebIMemAPI::SyncWish::DeviceOfStart); // after a pause, in the program
        WholeEditor::Synchronisations offered;
        EXPECT_TRUE(editor->settle([&] {
            if (!offered.anyBegan && !offered.anyAsked)
                offered = editor->takeSynchronisations();
            return offered.anyBegan || offered.anyAsked;
        }));
        EXPECT_EQ(offered.anyBegan, !trial.isWarned);
        EXPECT_EQ(offered.anyWarned, trial.isWarned);
        EXPECT_EQ(storedVoice(*editor), voice);
    }
}
