/*
 * Plays and operates the keyboard panel over a connected framework and checks what comes out: note
 * messages at the channel port, messages to the device, and the look of the panel's controls. The
 * selection gives the part and mode, the memory the values. Notes are gathered as hexadecimal
 * text, and takePlayed() empties that list, so taking it after each step leaves just the notes of
 * the next one. Where an effect may come later, the tests wait for it.
 */
#include <gtest/gtest.h>

#include <QTest>

#include "mainEditor_addon/foundation/selection.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/tests/named_value.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/keyboard/CKeyboard.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

struct KeyboardPanel : testing::Test {
    KeyboardPanel()
    {
        framework.channelPort.send = [this](std::span<const unsigned char> message) {
            played.append(QByteArray(reinterpret_cast<const char*>(message.data()), std::ssize(message)).toHex(' '));
            return true;
        };
        framework.preferences.setValue(530, 1); // all notes as loud as this
        // 100 is the hexadecimal 64 that ends the expected note messages.
        framework.preferences.setValue(531, 100);
        selection.setMemAPI(memory);
        panel.setMemAPI(memory);
        panel.show();
    }

    void set(const char* name, int value, int part = 0) { setNamedValue(memory, name, value, part); }
    // Reads through a short-lived notifier that is bound as a control would be, so the answer
    // comes from the memory and not from the panel.
    int value(const char* name, int part = 0)
    {
        CSimpleNotifier notifier;
        notifier.setNamedAddress(name);
        memory.assignPartContext(&notifier, part);
        return notifier.getValue();
    }
    template <class Control> Control& control(const char* name) { return *panel.findChild<Control*>(name); }
    // isHidden() asks about the control itself, whereas isVisible() would also be false when a
    // parent is hidden.
    bool isShown(const char* name) { return !control<QWidget>(name).isHidden(); }
    QString text(const char* name) { return control<CExpress>(name).text(); }
    QStringList takePlayed() { return std::exchange(played, {}); }

    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    QStringList played;
    Selection selection;
    // The panel uses the selection and the memory, so both are declared before it and outlive it.
    // The keys are looked up in the panel and must follow it.
    Keyboard panel{nullptr, selection};
    CKeyboard& keys = control<CKeyboard>("keyboardInstrument");
};

} // namespace

TEST_F(KeyboardPanel, PlaysOnTheChannelOfThePart)
{
    set("FEkMultiPartParam8/kReceiveChannel", 4, 2);
    set("FEkMultiPartParam8/kReceiveChannel", 16, 3); // hears no channel
    set("00kSystemParam8/kBasicReceiveChannel", 7);
    // Channels count from 0 in the values and in the status byte: 4 gives 94. Part 3 hears none
    // and is played on the first channel, 90. In voice mode the basic channel 7 takes the place of
    // the part's 4, giving 97.
    const struct {
        int part;
        bool voiceMode;
        QString noteOn;
    } cases[] = {{2, false, "94 3c 64"}, {3, false, "90 3c 64"}, {2, true, "97 3c 64"}};
    for (const auto& [part, voiceMode, noteOn] : cases) {
        selection.selectPart(part);
        selection.setVoiceMode(voiceMode);
        emit keys.keyOn(60, 1);
        EXPECT_EQ(takePlayed(), QStringList({noteOn}));
        emit keys.keyOff(60, 1);
        // A note off differs in the first digit: "94 3c 64" becomes "84 3c 64".
        EXPECT_EQ(takePlayed(), QStringList({"8" + noteOn.mid(1)}));
    }
}

TEST_F(KeyboardPanel, LetsNoNoteHang)
{
    set("FEkMultiPartParam8/kReceiveChannel", 4, 2);
    // The note starts on the channel of part 0 and has to end there, even when part 2 with channel
    // 4 is selected meanwhile.
    const QStringList noteOff{"80 3c 64"};
    const std::function<void()> ends[] = {
        [this] { selection.selectPart(2); },
        [this] { panel.hide(); },
        [this] { // the device gets many values at once meanwhile
            memory.setOutputSuspended(true);
            emit keys.keyOff(60, 1);
            // The note off must wait while the output is suspended, and must not be lost: it goes
            // out after the output resumes.
            EXPECT_EQ(played, QStringList());
            memory.setOutputSuspended(false);
            waitUntil([this] { return !played.isEmpty(); });
        },
    };
    for (const auto& end : ends) {
        // Takes back what the previous way of ending left behind, another part or a hidden panel.
        selection.selectPart(0);
        panel.show();
        emit keys.keyOn(60, 1);
        takePlayed();
        end();
        EXPECT_EQ(takePlayed(), noteOff);
    }

    emit keys.keyOn(60, 1);
    takePlayed();
    // Selecting the same part again is no change, so the note keeps sounding.
    selection.selectPart(0); // as before
    EXPECT_EQ(takePlayed(), QStringList());
    emit keys.keyOn(62, 1);
    // Note 60 is still held when 62 comes, so it is ended first and then the new one starts.
    EXPECT_EQ(takePlayed(), QStringList({"80 3c 64", "90 3e 64"}));

    auto other = std::make_unique<Keyboard>(nullptr, selection);
    other->setMemAPI(memory);
    emit other->findChild<CKeyboard*>()->keyOn(60, 1);
    takePlayed();
    // Destroying a panel ends its own note. The first panel still holds 62, which must not be
    // ended with it.
    other.reset();
    EXPECT_EQ(takePlayed(), noteOff);
}

TEST_F(KeyboardPanel, FollowsThePart)
{
    set("FEkMultiPartParam8/kVolume", 11, 2);
    set("FEkMultiPartParam8/kVolume", 22, 3);
    selection.selectPart(2);
    // The label counts parts from 1, the selection from 0.
    EXPECT_EQ(text("labelPart"), "3");
    EXPECT_EQ(control<CPopupDial>("dialVolume").value(), 11);
    selection.selectPart(3);
    EXPECT_EQ(control<CPopupDial>("dialVolume").value(), 22);
    // The new volume must go to part 3, which is selected now, and leave part 2 alone.
    control<CPopupDial>("dialVolume").setValue(33);
    EXPECT_EQ(value("FEkMultiPartParam8/kVolume", 2), 11);
    EXPECT_EQ(value("FEkMultiPartParam8/kVolume", 3), 33);
}

TEST_F(KeyboardPanel, FollowsThePartIntoTheOtherMode)
{
    const auto& volume = control<CPopupDial>("dialVolume");
    set("FEkMultiPartParam8/kVolume", 11);
    // In voice mode the dial shows 127 although the part has 11, and the 11 must be back in multi
    // mode.
    for (const auto& [mode, expected] : {std::pair(VoiceMode, 127), {MultiMode, 11}}) {
        set("00kEditorState/kMode", mode);
        // The mode is kept in the memory and in the selection, and the test has to set both.
        selection.setVoiceMode(mode == VoiceMode);
        EXPECT_TRUE(waitUntil([&] { return volume.value() == expected; })) << mode;
    }
}

TEST_F(KeyboardPanel, ShowsOnlyWhatApplies)
{
    EXPECT_FALSE(isShown("btnAudition"));
    ASSERT_TRUE(framework.goOnline());
    EXPECT_TRUE(waitUntil([this] { return isShown("btnAudition"); }));
    const struct {
        const char* control;
        const char* decidedBy;
        QList<int> shownFor;
        QList<int> hiddenFor;
    } rules[] = {
        {"dialReverb", "FEkMultiPartParam8/kOutputSelect", {0, 25}, {1, 24}},
        {"dialSustain", "FEkVoiceCommon/kType", {0}, {1}},
        {"btnPortamento", "FEkVoiceCommon/kType", {0}, {1}},
        {"textTempo", "00kSystemSeqParam8/kMidiSync", {0}, {1}},
    };
    for (const auto& rule : rules) {
        // The hiding values come first, so each rule ends with its control visible and the checks
        // after the loop start from there.
        for (const int value : rule.hiddenFor + rule.shownFor) {
            set(rule.decidedBy, value);
            EXPECT_EQ(isShown(rule.control), rule.shownFor.contains(value)) << rule.control << value;
            panel.setPart(0); // binding shows all controls
            EXPECT_EQ(isShown(rule.control), rule.shownFor.contains(value)) << rule.control << value;
        }
    }
    set("00kSystemSeqParam8/kMidiSync", 2); // whichever clock there is
    // With kMidiSync at 2, the other value decides: the dial is shown until kTempoInternalExternal
    // becomes 1.
    EXPECT_TRUE(isShown("dialTempo"));
    set("00kEditorState/kTempoInternalExternal", 1);
    EXPECT_FALSE(isShown("dialTempo"));

    EXPECT_TRUE(isShown("frmLayer4Parts"));
    set("FEkMultiPartParam8/kOutputSelect", 1); // a voice that is played alone has no output of its own
    selection.setVoiceMode(true);
    EXPECT_FALSE(isShown("frmLayer4Parts"));
    // Output 1 hides dialReverb in the rules above, but not in voice mode.
    EXPECT_TRUE(isShown("dialReverb"));
    EXPECT_TRUE(isShown("textChorus"));
}

TEST_F(KeyboardPanel, TellsWhatTheControllerSetsDo)
{
    // The lamp as it is before any destination is written serves as the dark one. Destination 0
    // comes first and last below, so the lamp must also go out again.
    const QPixmap off = control<CExpress>("ledCtrlSet3").backgroundPixmap();
    for (const auto& [source, shown] : {std::pair(0, "PB"), std::pair(11, "AF2")}) {
        set("FEkVoiceCommonParam8/kControllerSet3Source", source);
        EXPECT_EQ(text("labelCtrlSet3"), shown);
    }
    for (const int destination : {0, 5, 9, 0}) {
        set("FEkVoiceCommonParam8/kControllerSet3Destination", destination);
        const QImage lamp = control<CExpress>("ledCtrlSet3").backgroundPixmap().toImage();
        EXPECT_EQ(lamp == off.toImage(), destination == 0) << destination;
    }
}

TEST_F(KeyboardPanel, NamesTheAuditionPhrase)
{
    // The texts are category, number and name; the number is filled up to three digits, so 1 is
    // shown as "001".
    const struct {
        int number;
        QStringList shown;
    } phrases[] = {{1, {"Ap", "001", "Balld1"}}, {285, {"Cd", "285", "sus4"}}};
    for (const auto& [number, shown] : phrases) {
        set("FEkVoiceAuditionParam16/kPhraseNumber", number);
        EXPECT_EQ(QStringList({text("labelPhraseCategory"), text("labelPhraseNumber"), text("labelPhraseName")}),
                  shown);
    }
}

TEST_F(KeyboardPanel, SwitchesTheSetups)
{
    // One pixel decides: much red with little blue counts as lit. White or a light gray fails
    // because of its blue.
    const auto isLit = [this](const char* button) {
        const QColor lamp = control<QWidget>(button).grab().toImage().pixelColor(5, 5);
        return lamp.red() > 200 && lamp.blue() < 60;
    };
    ASSERT_TRUE(framework.goOnline());
    // Drops what was sent on going online, so the messages below come after the clicks.
    framework.forgetSent();
    QTest::mouseClick(&control<QWidget>("btnQuickSetup2"), Qt::LeftButton);
    QTest::mouseClick(&control<QWidget>("btnAudioSetup3"), Qt::LeftButton);
    QStringList sent;
    for (const MessageBytes& message : framework.sent())
        sent.append(QByteArray(reinterpret_cast<const char*>(message.data()), std::ssize(message)).toHex(' '));
    // Buttons count from 1 and messages from 0, so the second quick setup is sent as 01 and the
    // third audio setup as 02. The byte before it tells the two kinds apart.
    EXPECT_TRUE(sent.join('|').contains("70 02 00 01 f7")) << sent.join('|').toStdString();
    EXPECT_TRUE(sent.join('|').contains("70 02 01 02 f7"));

    set("00kEditorState/kSelectQuickSetup", 2);
    set("00kEditorState/kSelectAudioSetup", 3);
    // The values in the memory count from 1, as the buttons do.
    EXPECT_TRUE(waitUntil([&] { return isLit("btnQuickSetup2") && isLit("btnAudioSetup3"); }));
    EXPECT_FALSE(isLit("btnQuickSetup1") || isLit("btnAudioSetup1"));
    set("00kEditorState/kOnline", 0);
    // Both setups are still selected in the memory, but their lamps go out when the editor is no
    // longer online.
    EXPECT_TRUE(waitUntil([&] { return !isLit("btnQuickSetup2") && !isLit("btnAudioSetup3"); }));
}

TEST_F(KeyboardPanel, WritesTheNamesOfQuickSetupsOnTheirButtons)
{
    const auto pictureIn = [](const Keyboard& keyboard) {
        return keyboard.findChild<COnOffButton*>("btnQuickSetup2")->combinedImage().toImage();
    };
    const auto setName = [this](const char* name) {
        // Elements count from 0, so element 1 belongs to btnQuickSetup2.
        constexpr ValueAddress second = ValueAddress("kSystemQuickSetup/kName").ofElement(1);
        memory.MAPI_setStringParam(second.element, second.parameter, 0, name);
    };
    const QImage numbered = pictureIn(panel);
    ASSERT_TRUE(framework.goOnline());
    setName(" Live ");
    EXPECT_TRUE(waitUntil([&] { return pictureIn(panel) != numbered; }));
    const QImage named = pictureIn(panel);
    // This panel is bound after the name was set and hears of no change, so it has to read the
    // name on its own.
    Keyboard openedLater(nullptr, selection);
    openedLater.setMemAPI(memory);
    EXPECT_EQ(pictureIn(openedLater), named);
    // An empty name must bring back the picture with the number.
    setName("");
    EXPECT_TRUE(waitUntil([&] { return pictureIn(panel) == numbered; }));
}

TEST_F(KeyboardPanel, InitialisesTheSelectedDrumKey)
{
    constexpr ValueAddress pan{"kVoiceElementParam8/kPan"};
    memory.changePartProgram(9, 63, 32, 0, true, false);
    selection.selectPart(9);
    EXPECT_TRUE(waitUntil([this] { return keys.isDrumMode(); }));
    for (const int key : {11, 12})
        memory.setValue(pan.ofElement(key), 3, 9);
    // Drum elements count from key 24, so key 36 selects element 12. Element 11 holds the same 3
    // and shows that its neighbour is left alone.
    keys.setMouseElement(24 + 12);
    panel.initializeDrumKey();
    EXPECT_EQ(memory.value(pan.ofElement(11), 9), 3);
    // Any value other than 3 will do, so the 3 written above has to differ from the initial pan of
    // that key.
    EXPECT_NE(memory.value(pan.ofElement(12), 9), 3);
}
