#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>

#include <QBuffer>

#include "console/frame/application_object.h"
#include "console/tests/framework.h"

// Whole blocks: images, compare, and the two editor modes.

namespace {

constexpr ValueAddress partVolume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"}; // of the first element of a voice

struct Sound {
    explicit Sound(EditorMemory& memory)
    {
        memory.getMultiData(&multi);
        memory.getArpeggioData(&arpeggio);
        for (int part = 0; part < 16; ++part)
            memory.getPartVoiceData(&voices[part], part);
    }
    QByteArray multi;
    QByteArray arpeggio;
    std::array<QByteArray, 16> voices;
};

// Where two sounds differ first; empty when they don't.
std::string difference(const Sound& one, const Sound& other)
{
    const auto compare = [](const char* name, const QByteArray& a, const QByteArray& b) -> std::string {
        if (a == b)
            return {};
        const auto [place, otherPlace] = std::ranges::mismatch(a, b);
        return name + (" at " + std::to_string(place - a.begin()));
    };
    std::string found = compare("multi", one.multi, other.multi);
    if (found.empty())
        found = compare("arpeggio", one.arpeggio, other.arpeggio);
    for (int part = 0; part < 16 && found.empty(); ++part)
        found = compare(("voice " + std::to_string(part)).c_str(), one.voices[part], other.voices[part]);
    return found;
}

void edit(EditorMemory& memory)
{
    memory.setValue(partVolume, 33, 4);
    memory.setValue(cutoff, 44, 4);
    memory.setValue("kMultiPartVoice/kBankSelectMsb", 0x3F, 9);
    memory.setValue("kMultiPartVoice/kBankSelectLsb", 0x20, 9);
    memory.setValue("kMultiPartVoice/kProgramNumber", 1, 9); // drums
}

void noteForUndo(EditorMemory& memory)
{
    auto* step = new QBuffer;
    step->setData("any");
    memory.MAPI_pushUndoObject(step);
}

} // namespace

TEST(Images, HaveTheirBlocksSizeAndComeBackAsTheyWere)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    edit(memory);
    const Sound edited(memory);

    EXPECT_EQ(memory.setMultiData(edited.multi + 'x'), E_FAIL);
    EXPECT_EQ(memory.setMultiData(edited.multi.chopped(1)), E_FAIL);
    EXPECT_EQ(memory.setPartVoiceData(edited.voices[0], 16), E_FAIL);
    EXPECT_EQ(difference(Sound(memory), edited), "");

    for (int part = 0; part < 16; ++part)
        memory.setPartVoiceData(edited.voices[(part + 7) % 16], part); // drums where there were none, and the other way
    memory.setValue(partVolume, 1, 4);
    memory.setMultiData(edited.multi);
    for (int part = 0; part < 16; ++part)
        EXPECT_EQ(memory.setPartVoiceData(edited.voices[part], part), S_OK);
    EXPECT_EQ(difference(Sound(memory), edited), "");

    QByteArray settings;
    ASSERT_EQ(memory.getPartVoiceParams(&settings, 4), S_OK);
    EXPECT_EQ(settings.size(), 72);
    EXPECT_EQ(memory.setPartVoiceParams(settings.chopped(1), 4), E_FAIL);
}

// A knob may stand for what belongs to the sound, too: the arpeggio's switch (90), its type (85) or a part's volume
// (7).
TEST(Images, TurnNoKnobs)
{
    for (const int mode : {MultiMode, VoiceMode}) {
        for (const int control : {90, 85, 7}) {
            Framework framework;
            EditorMemory& memory = framework.memory();
            setEditorMode(memory.core(), mode);
            memory.setValue("kSystemParam8/kAssign1ControlNumber", control);
            memory.setValue("kMultiCommonParam8/kAssignableKnob1Value", 20);
            memory.setValue("kArpeggioCommonParam8/kSwitch", 1);
            memory.setValue("kArpeggioPartParam8/kSwitch", 1);
            memory.setValue(partVolume, 99);
            memory.resetCompareData();
            const Sound stored(memory);
            for (const bool on : {true, false}) {
                ASSERT_EQ(mode == MultiMode ? memory.setCompare(on) : memory.setPartCompare(0, on), S_OK);
                EXPECT_EQ(difference(Sound(memory), stored), "") << mode << " " << control;
            }
        }
    }
}

TEST(Compare, SwitchesTheWholeSoundToTheStoredOneAndBack)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.resetCompareData();
    const Sound stored(memory);
    edit(memory);
    const Sound edited(memory);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 4), 1);

    ASSERT_EQ(memory.setCompare(true), S_OK);
    EXPECT_EQ(difference(Sound(memory), stored), "");
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 4), 0);
    EXPECT_EQ(memory.setPartCompare(4, true), E_FAIL) << "one at a time";
    EXPECT_EQ(memory.setCompare(true), S_OK) << "and not twice";
    ASSERT_EQ(memory.setCompare(false), S_OK);
    EXPECT_EQ(difference(Sound(memory), edited), "");
    for (int part = 0; part < 16; ++part)
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), part == 4) << part;
    EXPECT_TRUE(memory.MAPI_isUpdatesEnabled());
}

TEST(Compare, GoesBackToTheMultiThatWasChosenLast)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    edit(memory);
    ASSERT_EQ(memory.loadPresetMulti(0, 5), S_OK);
    const Sound chosen(memory);
    edit(memory);
    ASSERT_EQ(memory.setCompare(true), S_OK);
    EXPECT_EQ(difference(Sound(memory), chosen), "");
}

TEST(Compare, OfOneVoiceCanBeEndedWithEither)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.resetCompareData();
    const Sound stored(memory);
    edit(memory);
    const Sound edited(memory);
    EXPECT_EQ(memory.cancelPartCompare(4), S_FALSE);

    memory.setPartCompare(3, true);
    EXPECT_EQ(memory.setPartCompare(4, false), E_FAIL) << "another voice is being compared";
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 4), 1);
    memory.setPartCompare(3, false);

    memory.setPartCompare(4, true);
    EXPECT_TRUE(Sound(memory).voices[4] == stored.voices[4]);
    memory.setPartCompare(4, false);
    EXPECT_TRUE(Sound(memory).voices[4] == edited.voices[4]);

    memory.setPartCompare(4, true);
    EXPECT_EQ(memory.cancelPartCompare(4), S_OK);
    EXPECT_TRUE(Sound(memory).voices[4] == stored.voices[4]);
}

TEST(Compare, AMissingReferenceChangesNothing)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    edit(memory);
    memory.setPartCompareData(4, QByteArray("damaged"));
    const Sound edited(memory);
    EXPECT_EQ(memory.setPartCompare(4, true), E_FAIL);
    EXPECT_EQ(difference(Sound(memory), edited), "");
    EXPECT_TRUE(memory.MAPI_isUpdatesEnabled());
    EXPECT_EQ(memory.setCompare(true), S_OK) << "no voice is being compared";
}

TEST(Compare, EndsWithTheModeAndKeepsWhatWasEdited)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.resetCompareData();
    edit(memory);
    const Sound edited(memory);
    for (const bool ofOneVoice : {false, true}) {
        ASSERT_EQ(ofOneVoice ? memory.setPartCompare(4, true) : memory.setCompare(true), S_OK);
        setEditorMode(memory.core(), VoiceMode);
        setEditorMode(memory.core(), MultiMode);
        EXPECT_EQ(difference(Sound(memory), edited), "") << ofOneVoice;
        EXPECT_EQ(memory.value("kEditFlag/kVoice", 4), 1);
    }
}

TEST(Compare, GoesBackToWhatWasThereBeforeTheEditsWhenSomethingElseIsInitialised)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    constexpr int initialised = 3;
    constexpr int other = 4;
    const auto initialise = [&] {
        constexpr char noInputs[2] = {};
        char parts[16] = {};
        parts[initialised] = 1;
        EXPECT_EQ(memory.initializeMixing(0, 0, 1, parts, noInputs, false, false, 0), S_OK);
    };
    const auto compared = [&](int part) {
        EXPECT_EQ(memory.setPartCompare(part, true), S_OK);
        const int before = memory.value(cutoff, part);
        EXPECT_EQ(memory.setPartCompare(part, false), S_OK);
        return before;
    };
    setEditorMode(memory.core(), VoiceMode);
    const int ofVoiceMode = memory.value(cutoff);
    memory.setValue(cutoff, 44);
    setEditorMode(memory.core(), MultiMode);
    const int ofOther = memory.value(cutoff, other);
    for (const int part : {initialised, other})
        memory.setValue(cutoff, 44, part);
    memory.setValue(partVolume, 33, other);

    initialise();
    const QByteArray multi = Sound(memory).multi;
    EXPECT_EQ(compared(initialised), memory.value(cutoff, initialised));
    EXPECT_EQ(compared(other), ofOther);
    memory.setValue(partVolume, 55, other);

    setEditorMode(memory.core(), VoiceMode);
    EXPECT_EQ(compared(0), ofVoiceMode);
    initialise(); // as other callers can, too
    setEditorMode(memory.core(), MultiMode);
    ASSERT_EQ(memory.setCompare(true), S_OK);
    EXPECT_TRUE(Sound(memory).multi == multi);
}

TEST(Modes, EachKeepsItsSound)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    edit(memory);
    memory.setValue("kEditFlag/kVoice", 0, 9);
    const Sound multi(memory);
    noteForUndo(memory);
    ASSERT_EQ(memory.canUndoRedo(true), S_OK);

    ASSERT_TRUE(setEditorMode(memory.core(), VoiceMode));
    EXPECT_TRUE(memory.isVoiceMode());
    EXPECT_EQ(memory.value("kMultiPartVoice/kBankSelectMsb"), 63);
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber"), 0);
    EXPECT_EQ(memory.value("kEditFlag/kVoice"), 0);
    EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
    memory.setValue(partVolume, 66); // the voice's own volume now
    memory.resetPartCompareData(0);
    memory.setValue(cutoff, 55);
    EXPECT_EQ(memory.value("kEditFlag/kVoice"), 1);
    const Sound voice(memory);
    noteForUndo(memory);

    ASSERT_TRUE(setEditorMode(memory.core(), MultiMode));
    EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
    EXPECT_EQ(difference(Sound(memory), multi), "");
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 4), 1);
    EXPECT_EQ(memory.value("kEditFlag/kVoice", 9), 0);
    EXPECT_NE(memory.value(partVolume), 66);

    ASSERT_TRUE(setEditorMode(memory.core(), VoiceMode));
    EXPECT_TRUE(Sound(memory).voices[0] == voice.voices[0]);
    EXPECT_EQ(memory.value(partVolume), 66);
    EXPECT_EQ(memory.value("kEditFlag/kVoice"), 1);
    ASSERT_EQ(memory.setPartCompare(0, true), S_OK);
    EXPECT_NE(memory.value(cutoff), 55);
    EXPECT_EQ(memory.value(partVolume), 66) << "not the stored voice";
}

TEST(Modes, DecideWhatAChangeMarksAsEdited)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const ValueAddress marks[] = {"kEditFlag/kAll", "kEditFlag/kGlobal", "kEditFlag/kMulti", "kEditFlag/kVoice"};
    const struct {
        ValueAddress value;
        const char* inMultiMode; // all, global, multi and the first voice
        const char* inVoiceMode;
    } changes[] = {
        {"kSystemParam8/kMasterNoteShift", "0000", "0000"},     // a setting that no document keeps
        {"kSystemMicroTuningParam8/kKeyD", "1100", "1100"},     // micro tuning
        {"kMultiReverbParam8/kReturn", "1010", "1001"},         // reverb
        {"kMultiMasterEqParam8/kEqFrequency1", "1010", "1100"}, // master equalizer
        {partVolume, "1010", "1001"},                           // the part's volume
        {"kArpeggioPartParam8/kMidiOutSwitch", "1010", "1100"}, // the arpeggio's MIDI output
        {"kArpeggioPartParam8/kLoop", "1010", "1001"},          // and its loop
        {"kVoiceCommonParam8/kVolume", "1001", "1001"},         // the voice's own volume
    };
    for (const int mode : {MultiMode, VoiceMode}) {
        setEditorMode(memory.core(), mode);
        for (const auto& [address, inMultiMode, inVoiceMode] : changes) {
            for (const ValueAddress mark : marks)
                memory.setValue(mark, 0);
            const int highest = memory.MAPI_getIndParamMax(address.element, address.parameter, 0, nullptr);
            memory.setValue(address, memory.value(address) == highest ? highest - 1 : highest);
            std::string found;
            for (const ValueAddress mark : marks)
                found += std::to_string(memory.value(mark));
            EXPECT_EQ(found, mode == MultiMode ? inMultiMode : inVoiceMode)
                << address.element << "/" << address.parameter;
        }
    }
}
