#include <gtest/gtest.h>

#include <random>
#include <set>
#include <span>

#include "editor/whole_editor.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "support/witness.h"

// Each step may change only what it is for. Everything else that the user owns must stay, in the editor and in the
// unit.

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

// What a synchronisation may change on both sides, the editor's and the unit's.
const QStringList bothSounds =
    marks
    + QStringList{"multi/*",    "arpeggio/*", "voices/*",     "voice mode/*",  "settings/*",      "muted/*",
                  "solo",       "bypass/*",   "unit/multi/*", "unit/voices/*", "unit/voice mode", "unit/settings/*",
                  "unit/muted", "unit/solo",  "unit/bypass",  "unit/mode"};

// Whether the user may have made this.
bool isOwn(const QString& name)
{
    return Witness::isNamed(name, {"multi/*", "arpeggio/*", "voices/*", "voice mode/*", "settings/microTunings/*"});
}

enum Origin { Made, FromBank };

struct Step {
    QString name;
    std::function<bool(WholeEditor&)> take; // returns whether the step was possible
    QStringList mayChange;
    Origin origin = Made; // where the voice comes from that the step brings
};

bool choosesSound(const Step& step)
{
    return std::ranges::any_of(step.mayChange, isOwn);
}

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

Step browsing(LibraryKind kind, const char* name, WholeEditor::Answer answer, const QStringList& mayChange,
              Origin origin = Made)
{
    return {QString(name) + " library" + (answer == GiveUp ? ", given up" : ""),
            [=](WholeEditor& editor) {
                const bool hasOpened = editor.browse(kind, answer);
                EXPECT_TRUE(hasOpened);
                return hasOpened;
            },
            mayChange, origin};
}

const std::vector<Step> steps{
    {"&New, given up",
     [](WholeEditor& editor) {
         editor.turnDial(); // without an edit, there is no question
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
    command("Store Global", CarryOut, marks + QStringList{"unit/stored/settings"}),
    command("Store Mixing", CarryOut, marks + QStringList{"unit/stored/multi"}),
    command("&Store Voice...", GiveUp, nothing),
    command("&Data Sync...", GiveUp, nothing),
    command("&Data Sync...", CarryOut, unitSounds),
    browsing(LibraryKind::Voice, "voice", GiveUp, {"undo", "redo"}),
    browsing(LibraryKind::Voice, "voice", CarryOut, partSound, FromBank),
    browsing(LibraryKind::Arpeggio, "arpeggio", GiveUp, nothing),
    browsing(LibraryKind::Arpeggio, "arpeggio", CarryOut, partSound),
    browsing(LibraryKind::Wave, "wave", GiveUp, nothing),
    browsing(LibraryKind::Wave, "wave", CarryOut, partSound),
    browsing(LibraryKind::Phrase, "phrase", GiveUp, nothing),
    browsing(LibraryKind::Phrase, "phrase", CarryOut, partSound),
    browsing(LibraryKind::Multi, "multi", GiveUp, nothing),
};

Step atUnit(const char* name, void (*act)(SimulatedUnit&), const QStringList& mayChange, Origin origin = Made)
{
    return {QString(name) + " at the unit", [=](WholeEditor& editor) { return editor.unit().atUnit(act), true; },
            mayChange, origin};
}

void turnTo(SimulatedUnit::Mode mode, SimulatedUnit& unit)
{
    if (unit.mode() != mode)
        unit.chooseMode(mode);
}

const Step turnDial{"turn a dial", [](WholeEditor& editor) { return editor.turnDial(); }, partSound};

// Steps that are no menu commands.
const std::vector<Step> otherSteps{
    {"pull the cable", [](WholeEditor& editor) { return editor.loseUnit(&PluggedInUnit::unplug); }, nothing},
    {"plug it in", [](WholeEditor& editor) { return editor.findUnit(&PluggedInUnit::plugIn); }, nothing},
    {"switch the unit off and on",
     [](WholeEditor& editor) {
         return editor.loseUnit(&PluggedInUnit::switchOff) && editor.findUnit(&PluggedInUnit::switchOn);
     },
     unitSounds + QStringList{"unit/mode", "unit/muted", "unit/solo", "unit/bypass"}},
    {"go online",
     [](WholeEditor& editor) { return editor.unit().isPluggedIn() && editor.stayOnline(true); },
     {"unit/mode"}},
    {"go offline", [](WholeEditor& editor) { return editor.unit().isPluggedIn() && editor.stayOnline(false); },
     nothing},
    {"let the unit's sound win",
     [](WholeEditor& editor) { return editor.setSyncDirection(ZebEditorMidi::DeviceToPc), true; },
     {"preferences"}},
    {"let the editor's sound win",
     [](WholeEditor& editor) { return editor.setSyncDirection(ZebEditorMidi::PcToDevice), true; },
     {"preferences"}},
    {"choose voice mode", [](WholeEditor& editor) { return editor.setMode(VoiceMode); }, {"undo", "redo", "unit/mode"}},
    {"choose multi mode", [](WholeEditor& editor) { return editor.setMode(MultiMode); }, {"undo", "redo", "unit/mode"}},
    atUnit("choose voice mode", [](SimulatedUnit& unit) { turnTo(SimulatedUnit::VoiceMode, unit); },
           {"undo", "redo", "unit/mode"}),
    atUnit("choose multi mode", [](SimulatedUnit& unit) { turnTo(SimulatedUnit::MultiMode, unit); },
           {"undo", "redo", "unit/mode"}),
    atUnit(
        "store the multi", [](SimulatedUnit& unit) { unit.storeMulti(); }, marks + QStringList{"unit/stored/multi"}),
    atUnit(
        "move a fader",
        [](SimulatedUnit& unit) {
            const unsigned char value = unit.memory().read(DeviceAddress::kPartVolume, 0, 1)[0] % 100 + 1;
            if (unit.mode() == SimulatedUnit::MultiMode) // in voice mode, there are no parts to mix
                unit.setValue(DeviceAddress::kPartVolume, 0, {&value, 1});
        },
        marks + QStringList{"multi/parts/0/*", "unit/multi/37 00"}),
    atUnit(
        "choose a voice",
        [](SimulatedUnit& unit) {
            const bool voiceMode = unit.mode() == SimulatedUnit::VoiceMode;
            const auto program = voiceMode ? DeviceAddress::kVoiceProgramNumber : DeviceAddress::kPartProgramNumber;
            const unsigned char number = (unit.memory().read(program, 0, 1)[0] + 1) % 128;
            unit.setValue(program, 0, {&number, 1});
        },
        partSound, FromBank),
    turnDial,
    {"move a fader", [](WholeEditor& editor) { return editor.turnDial("kMultiPartParam8/kVolume"); }, partSound},
    {"tune a key", [](WholeEditor& editor) { return editor.turnDial("kSystemMicroTuningParam8/kKeyC"); },
     marks + QStringList{"settings/microTunings/0/*", "unit/settings/00 30"}},
    {"mute all, and undo it",
     [](WholeEditor& editor) {
         editor.mainWindow()->muteAll();
         return editor.settle() && editor.choose("&Undo", CarryOut);
     },
     marks},
};

// The sounds that the user has made, by the witness's names. Each one must be in the editor, stored in the unit, or in
// a file, until the user chooses another sound or was warned that it would be replaced.
class OwnSounds {
public:
    using Known = Witness::Known;

    void follow(const Step& step, const Known& before, const Known& now,
                const WholeEditor::Synchronisations& synchronisations)
    {
        for (const auto& [name, sound] : now) {
            const auto old = before.find(name);
            if (old == before.end() || old->second == sound)
                continue;
            if (name == "unit/stored/multi")
                keep(now, {"multi/*", "arpeggio/*"});
            else if (name == "unit/stored/settings")
                keep(now, {"settings/*"});
            else if (!isOwn(name) || !Witness::isNamed(name, step.mayChange))
                continue;
            else if (synchronisations.anyBegan || (step.origin == FromBank && name.startsWith("voice")))
                m_made.erase(name); // the unit has this sound, too
            else
                m_made[name] = sound;
        }
        std::erase_if(m_made, [&](const auto& own) {
            const bool wasDecided = synchronisations.anyWarned || !now.contains(own.first); // "New" empties both modes
            const bool isKept = isIn(m_stored, own) || isIn(m_saved, own);
            EXPECT_TRUE(isIn(now, own) || isKept || wasDecided) << own.first.toStdString() << " is lost";
            return !isIn(now, own) && (wasDecided || !isKept);
        });
    }
    void save(const Known& now) { m_saved = now; }

private:
    void keep(const Known& now, const QStringList& names)
    {
        for (const auto& [name, sound] : now)
            if (Witness::isNamed(name, names))
                m_stored[name] = sound;
    }
    static bool isIn(const Known& place, const Known::value_type& own)
    {
        const auto found = place.find(own.first);
        return found != place.end() && found->second == own.second;
    }

    Known m_made;
    Known m_stored;
    Known m_saved;
};

class People : public testing::Test {
protected:
    People()
    {
        // A synchronisation sends the editor's sound to the unit.
        editor.memory().MAPI_prefs()->setValue(Preference::syncSound, true);
        editor.memory().MAPI_prefs()->setValue(Preference::syncSound + 1, false);
        // The first time, the ports are remembered and some settings come from the unit.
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
        // Otherwise, the program would do this within two seconds, and marks of the last step would change in this one.
        editor.memory().applicationObject()->updateEditFlags();
        changesBut(nothing); // forgets the changes since the last step
        const Witness::Known before = witness->known();
        const bool voiceMode = editor.memory().isVoiceMode();
        const QByteArray document = editor.savedDocument();
        editor.takeSynchronisations();

        const bool wasPossible = step.take(editor);
        EXPECT_TRUE(editor.settle()) << step.name.toStdString();
        const auto synchronisations = editor.takeSynchronisations();
        EXPECT_EQ(changesBut(step.mayChange + (synchronisations.anyBegan ? bothSounds : nothing)), "")
            << step.name.toStdString();

        hasChosen |= choosesSound(step);
        // After a change of the mode, a window may ask what to do, even if nothing was edited.
        const bool isSameMode = voiceMode == editor.memory().isVoiceMode();
        EXPECT_FALSE(!hasChosen && (synchronisations.anyWarned || (synchronisations.anyAsked && isSameMode)))
            << "nothing was edited";
        if (editor.savedDocument() != document)
            ownSounds.save(witness->known());
        ownSounds.follow(step, before, witness->known(), synchronisations);
        return wasPossible;
    }

    WholeEditor editor;
    std::unique_ptr<Witness> witness;
    OwnSounds ownSounds;
    bool hasChosen = false; // whether the user has chosen or edited a sound
};

} // namespace

// Runs a quarter of all commands, so that several tests run at the same time.
class PeopleWithCommands : public People, public testing::WithParamInterface<size_t> {};

TEST_P(PeopleWithCommands, LoseNothing)
{
    const auto begin = steps.begin() + steps.size() * GetParam() / 4;
    const std::span<const Step> commands(begin, steps.begin() + steps.size() * (GetParam() + 1) / 4);
    std::set<QString> possible;
    for (const auto& [mode, online] : {std::pair(MultiMode, true), std::pair(VoiceMode, false)}) {
        ASSERT_TRUE(editor.setMode(mode));
        for (const Step& step : commands) {
            ASSERT_TRUE(editor.setOnline(online)) << step.name.toStdString();
            take(turnDial);
            if (take(step))
                possible.insert(step.name);
        }
    }
    for (const Step& step : commands)
        EXPECT_TRUE(possible.contains(step.name)) << step.name.toStdString();
}

INSTANTIATE_TEST_SUITE_P(Quarter, PeopleWithCommands, testing::Range<size_t>(0, 4));

// With --gtest_shuffle, it takes other steps each time, and more of them.
TEST_F(People, LoseNothingWhateverTheyDo)
{
    const bool isShuffled = GTEST_FLAG_GET(shuffle);
    const int seed = isShuffled ? testing::UnitTest::GetInstance()->random_seed() : 1;
    const int stepSum = isShuffled ? 60 : 20;
    editor.memory().MAPI_prefs()->setValue(Preference::syncWhenFound, true);
    editor.setSyncDirection(ZebEditorMidi::PcToDevice);
    EXPECT_TRUE(editor.choose("&Save", CarryOut)); // a new document would lead to a question
    EXPECT_TRUE(editor.stayOnline(true));
    std::mt19937 random(seed);
    std::string taken = "with seed " + std::to_string(seed);
    for (int i = 0; i < stepSum && !HasFailure(); ++i) {
        const unsigned number = random() % (steps.size() + 2 * otherSteps.size());
        const Step& step =
            number < steps.size() ? steps[number] : otherSteps[(number - steps.size()) % otherSteps.size()];
        if (i < stepSum / 3 && choosesSound(step))
            continue; // in the first third, the user chooses and edits no sound
        taken += '\n' + step.name.toStdString();
        const testing::ScopedTrace trace(__FILE__, __LINE__, taken);
        take(step);
    }
}
