/*
 * Checks what becomes of the players of a stored user voice when its place is overwritten,
 * replaced by a transfer or renamed: who gets an edit mark, who takes the new name, and what else
 * changes. The fixture lets parts 1 and 4 and voice mode play program 5 of bank 8. The first two
 * tests run tables of ways to replace the voice and read the marks as one string; the last two go
 * online and let a witness list the changes around a store or rename. Table rows share one editor,
 * so what a row stores is still there for the next.
 */
#include <gtest/gtest.h>

#include "console/device/known_device.h"
#include "console/tests/simulated_device.h"
#include "support/witness.h"

// One of the user's voices, which two parts of the multi play, and voice mode, too.

namespace {

constexpr int bank = 8;
constexpr int program = 5;
constexpr int part = 1;
constexpr int otherPart = 4;

constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
constexpr ValueAddress voiceName{"kVoiceCommon/kName"};

struct VoicesOfParts : testing::Test {
    VoicesOfParts()
    {
        showMode(VoiceMode);
        // Index 0 stands for voice mode's own voice only while that mode is shown; in multi mode
        // it would be the first part, so the order of these calls matters.
        play(0);
        showMode(MultiMode);
        play(part);
        play(otherPart);
        memory.applicationObject()->DSL_noteUnchanged();
    }

    void showMode(EditorMode mode)
    {
        memory.setValue("kEditorState/kMode", mode);
        // A failed assertion leaves only this function; the caller goes on in whatever mode the
        // editor is in.
        ASSERT_TRUE(setEditorMode(memory.core(), mode));
    }
    void play(int each) { EXPECT_EQ(memory.changePartProgram(each, 0x3F, bank, program, true, false), S_OK); }
    QString name(int each)
    {
        QString text;
        memory.MAPI_getStringParam(voiceName.element, voiceName.parameter, static_cast<short>(each), text);
        return text;
    }

    void setName(int each, const QString& text)
    {
        memory.MAPI_setStringParam(voiceName.element, voiceName.parameter, static_cast<short>(each), text);
    }
    QString marked() // parts, and voice mode, which is shown then
    {
        // Ends in voice mode, so a caller that goes on has to choose its mode again. Marks on both
        // parts and voice mode give "1 4 voice", no marks an empty string.
        QStringList found;
        showMode(MultiMode);
        for (int each = 0; each < 16; ++each) {
            if (memory.value("kEditFlag/kVoice", each) != 0)
                found += QString::number(each);
        }
        showMode(VoiceMode);
        if (memory.value("kEditFlag/kVoice") != 0)
            found += "voice";
        return found.join(' ');
    }
    // Pads with spaces, so "Best" gets 16 of them; a name of 20 or more characters stays as it is.
    void fillNameUp(int each) { setName(each, name(each).leftJustified(20)); } // as the device sends it

    // Has to be declared before the reference below, which is initialised from it.
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
};

} // namespace

TEST_F(VoicesOfParts, CountAsEditedWhenAnotherOneIsStoredInTheirPlace)
{
    QByteArray own, other;
    memory.readContentData(&own, bank, program);
    // Part 7 is not one of the players, so this edit makes a different voice without touching
    // theirs.
    memory.setValue(cutoff, 11, 7);
    ASSERT_EQ(memory.storePartVoice(7, bank, program + 1), S_OK);
    memory.readContentData(&other, bank, program + 1);
    const auto ownWith = [&](ValueAddress address) {
        QByteArray data;
        showMode(VoiceMode);
        memory.setValue(address, memory.value(address) + 1);
        EXPECT_EQ(memory.storeVoice(bank, program + 2), S_OK);
        memory.readContentData(&data, bank, program + 2);
        // Plays the stored voice again to drop the edit. Without this, the arpeggio variant would
        // also carry the changed reverb. Both variants use the same place, which is fine because
        // each is read before the next is stored.
        play(0);
        showMode(MultiMode);
        return data;
    };
    const QByteArray withAnotherReverb = ownWith("kMultiReverbParam8/kReturn");
    const QByteArray withAnotherArpeggio = ownWith("kArpeggioPartParam8/kVelocityLimitLow");
    const auto write = [&](const QByteArray& data) {
        EXPECT_EQ(memory.writeContentData("16:256:Any", data, bank, program), S_OK);
    };
    // The order of the rows counts: the last one writes what the row before it left there, so
    // nothing changes and nobody is marked, even though the players still hold older sounds.
    const struct {
        const char* what;
        EditorMode mode;
        std::function<void()> store;
        QString marked;
    } rows[] = {
        {"what is there", MultiMode,
         [&] {
             // Trailing spaces in the name must not count as a difference, so the other players
             // stay unmarked.
             fillNameUp(part);
             memory.storePartVoice(part, bank, program);
         },
         ""},
        {"another one that is taken back", MultiMode, [&] { write(other), write(own); }, ""},
        {"its own with another reverb", VoiceMode, [&] { write(withAnotherReverb); }, "voice"},
        {"its own with another arpeggio", MultiMode, [&] { write(withAnotherArpeggio); }, "voice"},
        {"an edited one, from a part", MultiMode,
         [&] {
             // Part 1 already holds what it stores, so only part 4 and voice mode differ from the
             // new content.
             memory.setValue(cutoff, 33, part);
             memory.storePartVoice(part, bank, program);
         },
         "4 voice"},
        {"an edited one, from voice mode", VoiceMode,
         [&] {
             memory.setValue(cutoff, 44);
             memory.storeVoice(bank, program);
         },
         "1 4"},
        {"one from a library in which people only look", MultiMode,
         [&] {
             // Part 4 is merely trying another voice while its place is overwritten. Once the
             // choice is given up, it has to be marked like the other players.
             memory.chooseVoice(otherPart, 0x3F, 0, 7);
             write(other);
             memory.giveUpChoice();
         },
         "1 4 voice"},
        {"the same", VoiceMode, [&] { write(other); }, ""},
    };
    for (const auto& [what, mode, store, expected] : rows) {
        showMode(mode);
        memory.applicationObject()->DSL_noteUnchanged();
        store();
        EXPECT_EQ(marked(), expected) << what;
    }
}

TEST_F(VoicesOfParts, CountAsEditedWhenATransferReplacesThem)
{
    constexpr int mixingBank = CMA::mixingVoiceBank;
    constexpr int unitPart = 9;
    const auto start = [&](bool bringsSound) {
        framework.preferences.setValue(Preference::syncVoices, 1);
        framework.preferences.setValue(Preference::syncVoices + 1, ZebEditorMidi::DeviceToPc);
        // The only setting that differs between the two rows using this: with the sound included,
        // the parts are replaced too, and just voice mode is left to be marked.
        framework.preferences.setValue(Preference::syncSound, bringsSound);
        framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::DeviceToPc);
        memory.autoSyncManager()->takeSettings(true, {true, true, true, true});
        EXPECT_TRUE(memory.autoSyncManager()->start() && waitUntil([&] { return memory.isTransferFree(); }));
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
    };
    const struct {
        const char* what;
        int bank;
        std::function<void()> transfer;
        QString marked; // the other part plays an older version
    } rows[] = {
        {"one bank", bank, [&] { framework.synchronise({CSyncManager::FirstUserBank}, ZebEditorMidi::DeviceToPc); },
         "1 voice"},
        {"all voices", bank, [&] { start(false); }, "1 voice"},
        {"all voices, and another multi", bank, [&] { start(true); }, "voice"},
        {"the voices of a multi that both play", mixingBank,
         [&] {
             // The multi goes out first, so that the unit's store in between is what makes the
             // returning one differ.
             framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice);
             framework.storeAtUnit(unitPart, {0x3C, program});
             framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::DeviceToPc);
         },
         "1"},
    };
    int value = 20;
    for (const auto& [what, place, transfer, expected] : rows) {
        showMode(MultiMode);
        // Counts up from 21, so each row stores a cutoff that no earlier row has used.
        memory.setValue(cutoff, ++value, part);
        ASSERT_EQ(memory.storePartVoice(part, place, program), S_OK);
        showMode(VoiceMode);
        // Plays bank 8 even in the row that stores in the mixing bank, which is why voice mode is
        // not marked there.
        play(0);
        showMode(MultiMode);
        memory.applicationObject()->DSL_noteUnchanged();
        transfer();
        EXPECT_EQ(marked(), expected) << what;
    }
}

TEST_F(VoicesOfParts, GetNothingButTheMark)
{
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    memory.setValue("kMultiPartParam8/kVolume", 33, part); // Otherwise, the multi's mark may go out meanwhile.
    play(part);
    play(otherPart);
    memory.setValue(cutoff, 33, part);
    // Created after the edit, so that only the effects of storing are listed.
    Witness witness(memory, &framework.unit);
    ASSERT_EQ(memory.storePartVoice(part, bank, program), S_OK);
    // The exceptions are the storing part's own mark and the stored voice in editor and unit. For
    // part 4 only its mark may change, not its sound.
    EXPECT_EQ(witness.changesBut({"edited/voices/1", "user voices/8:5", "unit/user voices/8:5"}), "edited/voices/4\n");
}

TEST_F(VoicesOfParts, FollowANewNameUnlessTheyHaveTheirOwn)
{
    constexpr int renamedPart = 6;
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    for (const int each : {part, otherPart, renamedPart})
        play(each);
    memory.setValue(cutoff, 33, otherPart);
    // A padded name still counts as the stored one, so this part follows the renaming despite its
    // edited cutoff.
    fillNameUp(otherPart);
    setName(renamedPart, "My own");
    memory.core().device.notePlaysAndStoredEditorSound(
        KnownDevice::sound(true)); // as after a synchronisation of voice mode
    Witness witness(memory, &framework.unit);
    ASSERT_EQ(memory.renameVoice(bank, program, "Better"), S_OK);
    memory.sendQueuedContent();
    // Part 6 is not among the exceptions, so a change to "My own" would show up here.
    EXPECT_EQ(witness.changesBut({"voices/1", "voices/4", "unit/voices/1", "unit/voices/4", "voice mode/voices/0",
                                  "user voices/8:5", "unit/user voices/8:5"}),
              "");
    for (const int each : {part, otherPart})
        EXPECT_EQ(name(each), "Better");
    ASSERT_EQ(memory.setPartCompare(otherPart, true), S_OK);
    EXPECT_EQ(name(otherPart), "Better");
    // Renamed while part 4 is comparing; the edited voice that returns afterwards must have the
    // new name as well.
    ASSERT_EQ(memory.renameVoice(bank, program, "Best"), S_OK);
    ASSERT_EQ(memory.setPartCompare(otherPart, false), S_OK);
    EXPECT_EQ(name(otherPart), "Best");
    showMode(VoiceMode);
    EXPECT_EQ(name(0), "Best");
    EXPECT_EQ(onlyInEditor(memory, SyncRows::Sound, true), "") << "nobody is asked because of a name";
}
