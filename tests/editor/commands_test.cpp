#include <gtest/gtest.h>

#include <random>
#include <set>

#include "editor/whole_editor.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "support/witness.h"

// Whatever people do changes what it is for, and all else that they own stays, here and in the unit.

namespace {

using enum WholeEditor::Answer;

const QStringList nothing;
const QStringList marks{"document", "edited/*", "undo", "redo"};
const QStringList partSound =
    marks + QStringList{"multi/parts/0/*", "arpeggio/parts/0/*", "arpeggio/flags/*", "voices/0",        "voice mode/*",
                        "unit/voices/0",   "unit/voice mode",    "unit/multi/37 00", "unit/multi/38 00"};
const QStringList editorSounds = marks + QStringList{"multi/*",       "arpeggio/*",  "voices/*",  "voice mode/*",
                                                     "user voices/*", "favorites/*", "settings/*"};
const QStringList unitSounds{
    "undo", "redo", "unit/multi/*", "unit/voices/*", "unit/voice mode", "unit/settings/*", "unit/user voices/*"};

struct Step {
    QString name;
    std::function<bool(WholeEditor&)> take; // whether it was possible
    QStringList mayChange;
};

Step command(const char* entry, WholeEditor::Answer answer, const QStringList& mayChange)
{
    return {QString(entry) + (answer == GiveUp ? ", given up" : ""),
            [=](WholeEditor& editor) { return editor.choose(entry, answer); }, mayChange};
}

Step twice(const char* entry)
{
    return {QString(entry) + " twice",
            [=](WholeEditor& editor) { return editor.choose(entry, CarryOut) && editor.choose(entry, CarryOut); },
            nothing};
}

Step browsing(LibraryKind kind, const char* name, WholeEditor::Answer answer, const QStringList& mayChange)
{
    return {QString(name) + " library" + (answer == GiveUp ? ", given up" : ""),
            [=](WholeEditor& editor) {
                const bool hasOpened = editor.browse(kind, answer);
                EXPECT_TRUE(hasOpened);
                return hasOpened;
            },
            mayChange};
}

const std::vector<Step> steps{
    {"&New, given up",
     [](WholeEditor& editor) {
         editor.turnDial(); // or there is nothing to ask
         return editor.choose("&New", GiveUp);
     },
     partSound},
    command("&New", CarryOut, editorSounds),
    command("&Save", GiveUp, marks),
    command("&Save", CarryOut, marks),
    command("Save &As...", GiveUp, nothing),
    command("Save &As...", CarryOut, marks),
    command("&Open...", GiveUp, nothing),
    command("&Open...", CarryOut, editorSounds),
    command("&Import...", GiveUp, nothing),
    command("Set&up...", GiveUp, nothing),
    command("Set&up...", CarryOut, {"preferences"}),
    command("&Hardware Utility...", GiveUp, nothing),
    command("&Copy", CarryOut, nothing),
    command("&Paste", CarryOut, partSound),
    twice("&Mixing Compare"),
    twice("&Voice Compare"),
    command("&Initialize Current Mixing...", GiveUp, nothing),
    command("I&nitialize Current Part Voice...", GiveUp, nothing),
    command("I&nitialize Current Part Voice...", CarryOut, partSound),
    command("I&nitialize Current Voice...", GiveUp, nothing),
    command("I&nitialize Current Voice...", CarryOut, partSound),
    command("Store Global", CarryOut, marks),
    command("Store Mixing", CarryOut, marks),
    command("&Store Voice...", GiveUp, nothing),
    command("&Data Sync...", GiveUp, nothing),
    command("&Data Sync...", CarryOut, unitSounds),
    browsing(LibraryKind::Voice, "voice", GiveUp, {"undo", "redo"}),
    browsing(LibraryKind::Voice, "voice", CarryOut, partSound),
    browsing(LibraryKind::Arpeggio, "arpeggio", GiveUp, nothing),
    browsing(LibraryKind::Arpeggio, "arpeggio", CarryOut, partSound),
    browsing(LibraryKind::Wave, "wave", GiveUp, nothing),
    browsing(LibraryKind::Wave, "wave", CarryOut, partSound),
    browsing(LibraryKind::Phrase, "phrase", GiveUp, nothing),
    browsing(LibraryKind::Phrase, "phrase", CarryOut, partSound),
    browsing(LibraryKind::Multi, "multi", GiveUp, nothing),
};

// What is no command of a menu.
const std::vector<Step> otherSteps{
    {"pull the cable", [](WholeEditor& editor) { return editor.unit().unplug(), true; }, nothing},
    {"plug it in", [](WholeEditor& editor) { return editor.unit().plugIn(), true; }, nothing},
    {"go online", [](WholeEditor& editor) { return editor.setOnline(true); }, unitSounds + QStringList{"unit/mode"}},
    {"go offline", [](WholeEditor& editor) { return editor.setOnline(false); }, nothing},
    {"choose voice mode", [](WholeEditor& editor) { return editor.setMode(VoiceMode); }, {"undo", "redo", "unit/mode"}},
    {"choose multi mode", [](WholeEditor& editor) { return editor.setMode(MultiMode); }, {"undo", "redo", "unit/mode"}},
    {"turn a dial", [](WholeEditor& editor) { return editor.turnDial(); }, partSound},
    {"mute all, and undo it",
     [](WholeEditor& editor) {
         editor.mainWindow()->muteAll();
         return editor.settle() && editor.choose("&Undo", CarryOut);
     },
     marks},
    {"choose a voice at the unit",
     [](WholeEditor& editor) {
         editor.unit().atUnit([](SimulatedUnit& unit) {
             const bool voiceMode = unit.mode() == SimulatedUnit::VoiceMode;
             const auto program = voiceMode ? DeviceAddress::kVoiceProgramNumber : DeviceAddress::kPartProgramNumber;
             const unsigned char number = (unit.memory().read(program, 0, 1)[0] + 1) % 128;
             unit.setValue(program, 0, {&number, 1});
         });
         return true;
     },
     partSound},
};

class People : public testing::Test {
protected:
    People()
    {
        // Whenever they go online, both sides get the editor's sound.
        editor.memory().MAPI_prefs()->setValue(Preference::syncSound, 1);
        editor.memory().MAPI_prefs()->setValue(Preference::syncSound + 1, 0);
        // The first time, the ports are noted and some settings come from the unit.
        EXPECT_TRUE(editor.setOnline(true) && editor.setOnline(false));
    }

    std::string changesBut(const QStringList& allowed)
    {
        std::string changes;
        editor.unit().atUnit([&](SimulatedUnit& unit) {
            if (!witness)
                witness = std::make_unique<Witness>(editor.memory(), &unit);
            changes = witness->changesBut(allowed);
        });
        return changes;
    }

    bool take(const Step& step)
    {
        changesBut({"*"});
        const bool wasPossible = step.take(editor);
        EXPECT_TRUE(editor.settle());
        EXPECT_EQ(changesBut(step.mayChange), "") << step.name.toStdString();
        return wasPossible;
    }

    WholeEditor editor;
    std::unique_ptr<Witness> witness;
};

} // namespace

TEST_F(People, LoseNothingByACommand)
{
    std::set<QString> possible;
    for (const auto& [mode, online] : {std::pair(MultiMode, true), std::pair(VoiceMode, false)}) {
        ASSERT_TRUE(editor.setMode(mode));
        for (const Step& step : steps) {
            ASSERT_TRUE(editor.setOnline(online)) << step.name.toStdString();
            editor.turnDial();
            if (take(step))
                possible.insert(step.name);
        }
    }
    for (const Step& step : steps)
        EXPECT_TRUE(possible.contains(step.name)) << step.name.toStdString();
}

// With other steps each time, and more of them: --gtest_shuffle
TEST_F(People, LoseNothingWhateverTheyDo)
{
    const bool isShuffled = GTEST_FLAG_GET(shuffle);
    const int seed = isShuffled ? testing::UnitTest::GetInstance()->random_seed() : 1;
    const int stepSum = isShuffled ? 60 : 20;
    std::mt19937 random(seed);
    std::string taken = "with seed " + std::to_string(seed);
    for (int i = 0; i < stepSum && !HasFailure(); ++i) {
        const unsigned number = random() % (steps.size() + 2 * otherSteps.size());
        const Step& step =
            number < steps.size() ? steps[number] : otherSteps[(number - steps.size()) % otherSteps.size()];
        taken += '\n' + step.name.toStdString();
        const testing::ScopedTrace trace(__FILE__, __LINE__, taken);
        take(step);
    }
}
