/*
 * Checks comparing, where the editor and the connected device go back to the sound from before the
 * edits and then return to the edited one. The fixture goes online and edits two values of part 2,
 * volume to 33 and category to 5; the values from before are 100 and 0, so a number tells which
 * sound is in place. Tests start a compare, wait until the window's overlay is gone, and read the
 * editor's memory and often the simulated unit, too. Others cover what ends a compare: the
 * framework, saving, the device, a new voice or deleting the window.
 */
#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "mainEditor_addon/tests/host_window.h"
#include "support/witness.h"
#include "widgets/value_fields/CTextSlider.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress category{"kVoiceCommonParam8/kVoiceCategory1Main"};
constexpr short part = 2;

struct Compare : testing::Test {
    Compare()
    {
        // GoogleTest does not allow ASSERT macros in a constructor, so a failed connection is
        // reported here and the setup goes on.
        EXPECT_TRUE(editor.framework.goOnline());
        editor.setValue(volume, 33, part);
        editor.setValue(category, 5, part);
        window.selectMultiPart(part);
    }
    int volumeOfUnit()
    {
        int found = 0;
        editor.framework.atUnit([&](SimulatedUnit& unit) {
            found = unit.memory().read(DeviceAddress::kPartVolume.plusMid(part), 0, 1)[0];
        });
        return found;
    }
    void showWindow()
    {
        editor.host.show();
        editor.host.activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&editor.host));
    }
    CTextSlider& volumeField()
    {
        const auto fields = window.mixer(Mixer::Kind::Parts, Mixer::Form::Large).findChildren<CTextSlider*>();
        return **std::ranges::find_if(fields, [](const CTextSlider* field) {
            return ValueAddress(field->element, field->parameter) == volume && field->channel == part;
        });
    }
    void setMode(int mode) { editor.framework.memory().applicationObject()->changingMode(mode); }
    bool isWaiting() const { return !editor.host.overlays().isEmpty(); }

    EditorWindow<ConnectedFramework> editor;
    MainEditorIEditorExtensions& window = editor.window;
};

TEST_F(Compare, BringsTheSoundFromBeforeToTheEditorAndTheDevice)
{
    // The fixture's edit reaches the unit in its own time, so the compare starts once it has
    // arrived.
    ASSERT_TRUE(waitUntil([this] { return volumeOfUnit() == 33; }));
    // The first call brings the old 100, the second ends the compare and brings back 33.
    for (const int expected : {100, 33}) {
        window.doMultiCompare();
        EXPECT_EQ(window.isComparing(), expected == 100);
        EXPECT_EQ(editor.value(volume, part), expected);
        EXPECT_TRUE(isWaiting());
        EXPECT_TRUE(waitUntil([this] { return !isWaiting(); }));
        EXPECT_EQ(volumeOfUnit(), expected);
        EXPECT_TRUE(editor.framework.memory().isTransferFree());
    }
}

TEST_F(Compare, OfAVoiceLeavesTheMixing)
{
    window.doVoiceCompare();
    EXPECT_TRUE(window.isComparing());
    EXPECT_EQ(editor.value(category, part), 0);
    EXPECT_EQ(editor.value(volume, part), 33);

    // A multi compare started during a voice compare replaces it: the next call ends comparing
    // altogether, and the category is 5 again instead of staying at 0.
    window.doMultiCompare();
    EXPECT_TRUE(window.isComparing());
    EXPECT_EQ(editor.value(volume, part), 100);
    window.doMultiCompare();
    EXPECT_FALSE(window.isComparing());
    EXPECT_EQ(editor.value(category, part), 5) << "the voice compare had ended before";
}

TEST_F(Compare, FollowsTheFrameworkThatEndsIt)
{
    for (const auto start :
         {&MainEditorIEditorExtensions::doMultiCompare, &MainEditorIEditorExtensions::doVoiceCompare}) {
        std::invoke(start, window);
        ASSERT_TRUE(window.isComparing());
        setMode(0);
        EXPECT_FALSE(window.isComparing());
        setMode(5);
        EXPECT_EQ(editor.value(volume, part), 33);
        EXPECT_EQ(editor.value(category, part), 5);
    }
}

TEST_F(Compare, GivesTheDeviceTheOwnSoundAsAWholeWhenADocumentIsSaved)
{
    constexpr unsigned char dump = 0x00; // the kind of a message, in front of the device's number
    window.doMultiCompare();
    ASSERT_TRUE(waitUntil([this] { return !isWaiting(); }));
    // Drops what the compare itself has sent, so the count below covers the saving.
    editor.framework.forgetSent();
    QByteArray document;
    QDataStream stream(&document, QIODevice::WriteOnly);
    ASSERT_EQ(editor.framework.memory().applicationObject()->DSL_saveViaStream(stream, 0), S_OK);
    EXPECT_TRUE(waitUntil([this] { return !window.isComparing() && !isWaiting(); }));
    EXPECT_EQ(volumeOfUnit(), 33);
    const auto sent = editor.framework.sent();
    // The upper half of the third byte is the kind: a message beginning F0 43 10 gives 1 and is
    // counted, one with 00 there gives 0 and is not.
    EXPECT_LT(std::ranges::count_if(sent, [](const MessageBytes& each) { return each[2] >> 4 != dump; }), 100);
}

TEST_F(Compare, EndsWhenAnotherVoiceIsChosenAtTheDevice)
{
    using DeviceAddress::kPartBankSelectMsb;
    constexpr short other = 5;
    // Collects three bytes of the voice selection and 70 from each of three further addresses, 213
    // in all, so that a stray write during the return shows up.
    const auto voiceOfUnit = [this] {
        MessageBytes voice;
        editor.framework.atUnit([&](SimulatedUnit& unit) {
            voice = unit.memory().read(kPartBankSelectMsb.plusMid(other), 0, 3);
            for (const unsigned char high : {0x40, 0x41, 0x42})
                std::ranges::copy(unit.memory().read({high, 0, 0}, other, 70), std::back_inserter(voice));
        });
        return voice;
    };
    window.doMultiCompare();
    ASSERT_TRUE(waitUntil([this] { return !isWaiting(); }));
    editor.framework.atUnit([](SimulatedUnit& unit) {
        const unsigned char voice[] = {0x3F, 0x02, 0x07};
        for (int low = 0; low < 3; ++low)
            unit.setValue(kPartBankSelectMsb.plusMid(other).plusLow(low), 0, MessageBytes{voice[low]});
    });
    // Recorded before the test waits for the end of the compare, so the later equality shows that
    // bringing back the rest left part 5 alone.
    const MessageBytes chosen = voiceOfUnit();
    EXPECT_TRUE(waitUntil([this] { return !window.isComparing() && !isWaiting(); }));
    EXPECT_EQ(volumeOfUnit(), 33) << "the rest comes back there, too";
    EXPECT_EQ(voiceOfUnit(), chosen);
    EXPECT_EQ(editor.value("kMultiPartVoice/kProgramNumber", other), 0x07);
}

TEST_F(Compare, EndsWhenTheDevicePlaysAnotherMulti)
{
    window.doMultiCompare();
    ASSERT_TRUE(waitUntil([this] { return !isWaiting(); }));
    editor.framework.atUnit([](SimulatedUnit& unit) {
        // 77 is neither the edited 33 nor the compared 100, so finding it on both sides shows that
        // the end of the compare restored neither.
        unit.receive(MessageBytes{0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, part, 0x0E, 77, 0xF7});
        unit.setValue(DeviceAddress::kCopyMixingVoice, 0, MessageBytes{0});
    });
    EXPECT_TRUE(waitUntil([this] { return !window.isComparing() && !isWaiting(); }));
    EXPECT_EQ(editor.value(volume, part), 77);
    EXPECT_EQ(volumeOfUnit(), 77);
    EXPECT_TRUE(editor.framework.memory().isTransferFree());
}

TEST_F(Compare, EndsWithTheWindow)
{
    auto* other = new MainEditorIEditorExtensions(nullptr, &editor.host, &editor.host.container);
    other->Attach(&editor.framework.memory());
    editor.host.show();
    other->doMultiCompare();
    EXPECT_EQ(editor.value(volume, part), 100);
    // The checks follow directly, without waiting: the deletion itself must restore the sound and
    // remove the overlay.
    delete other;
    EXPECT_EQ(editor.value(volume, part), 33);
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(editor.framework.memory().isTransferFree());
}

TEST_F(Compare, OfAVoiceEndsWhenThePartGetsAnotherOne)
{
    window.doVoiceCompare();
    window.abortVoiceCompare(part + 1);
    EXPECT_TRUE(window.isComparing()) << "that was another part";
    // The value changes while the old voice is in place, and the abort must keep this 7 rather
    // than bring back the edited 5.
    editor.setValue(category, 7, part);
    window.abortVoiceCompare(part);
    EXPECT_FALSE(window.isComparing());
    EXPECT_EQ(editor.value(category, part), 7);
}

TEST_F(Compare, TakesOverWhatIsBeingTyped)
{
    showWindow();
    for (const int typed : {44, 55}) {
        Witness witness(editor.framework.memory());
        QTest::mouseDClick(&volumeField(), Qt::LeftButton);
        QTest::mouseRelease(&volumeField(), Qt::LeftButton); // The double click sends no release.
        QTest::keyClicks(QApplication::focusWidget(), QString::number(typed));
        // No key ends the typing, so the compare has to take the digits over into the edited sound
        // before it swaps; the second call then shows them.
        window.doMultiCompare();
        EXPECT_EQ(editor.value(volume, part), 100);
        window.doMultiCompare();
        EXPECT_TRUE(waitUntil([this] { return !isWaiting(); }));
        EXPECT_EQ(editor.value(volume, part), typed);
        EXPECT_EQ(witness.changesBut({"multi/parts/2/param8", "undo", "redo"}), "");
        window.doUndo();
        EXPECT_EQ(editor.value(volume, part), 33);
        // The second round runs the same steps without the connection; the undo has set the volume
        // back to 33 for it.
        editor.setValue("kEditorState/kOnline", DeviceAnswers); // offline
    }
}

TEST_F(Compare, LetsNoKeyTurnWhatItCovers)
{
    showWindow();
    window.screenShift(); // with a page
    const auto pressUpEverywhere = [this] {
        for (QAbstractSlider* control : window.findChildren<QAbstractSlider*>())
            if (control->isVisible())
                QTest::keyClick(control, Qt::Key_Up);
    };
    for (const bool compares : {true, false}) {
        if (compares)
            window.doMultiCompare();
        // Made after the compare has started, so the changes of the start are not counted. The
        // round without a compare shows that the keys do change something otherwise.
        Witness witness(editor.framework.memory());
        pressUpEverywhere();
        const std::string changes = witness.changes();
        EXPECT_EQ(changes.empty(), compares) << changes;
        if (compares)
            window.doMultiCompare();
    }
}

TEST_F(Compare, LetsNothingBeEditedInAMixerThatIsNew)
{
    editor.host.show();
    const auto canTurn = [this](Mixer::Kind kind) {
        return !qobject_cast<QLabel*>(window.mixer(kind, Mixer::Form::Large).childAt(570, 85));
    };
    EXPECT_TRUE(canTurn(Mixer::Kind::Parts));
    window.doMultiCompare();
    // The mixer of the parts was already there before the compare, while the one for audio inputs
    // is first asked for during it; both must be blocked.
    for (const Mixer::Kind kind : {Mixer::Kind::Parts, Mixer::Kind::AudioInputs})
        EXPECT_FALSE(canTurn(kind));
    window.doMultiCompare();
    EXPECT_TRUE(canTurn(Mixer::Kind::AudioInputs));
}

// The device has stored what is compared with, and the edits are only here.
TEST_F(Compare, OutlivesThatTheDeviceStoresThePart)
{
    ASSERT_EQ(editor.framework.synchronise({CSyncManager::Sound}, ZebEditorMidi::PcToDevice), 100);
    for (const auto compare :
         {&MainEditorIEditorExtensions::doVoiceCompare, &MainEditorIEditorExtensions::doMultiCompare}) {
        std::invoke(compare, window);
        ASSERT_TRUE(waitUntil([this] { return !isWaiting(); }));
        ASSERT_EQ(editor.value(category, part), 0);
        editor.framework.atUnit([](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{part, 8, 5});
        });
        // Handles the unit's message before the check, which could otherwise pass before the
        // message had a chance to end the compare.
        editor.framework.memory().flushReceiveQueue();
        QCoreApplication::processEvents();
        ASSERT_TRUE(window.isComparing());
        std::invoke(compare, window);
        EXPECT_EQ(editor.value(category, part), 5);
        ASSERT_TRUE(waitUntil([this] { return !isWaiting(); }));
    }
}

} // namespace
