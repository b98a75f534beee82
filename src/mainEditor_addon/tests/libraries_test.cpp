#include <stdexcept>

#include <gtest/gtest.h>

#include <QDir>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/library_browser/LibraryProgram.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "mainEditor_addon/shell/main_window.h"
#include "support/witness.h"
#include "utilities/directories.h"

namespace {

using Window = MainEditorIEditorExtensions;

constexpr int part = 3;
constexpr ValueAddress arpeggioType = ValueAddress("kArpeggioPartParam16/kAssignTypeSf1").next(1); // the second one
constexpr ValueAddress waveBank = ValueAddress("kVoiceElementParam8/kWaveSelect").ofElement(2);
constexpr ValueAddress waveNumber = ValueAddress("kVoiceElementParam16/kWaveNumber").ofElement(2);
constexpr ValueAddress phrase = "kVoiceAuditionParam16/kPhraseNumber";

// All that a part plays, in multi mode.
struct Sound {
    QByteArray voice, settings, arpeggios, compared;
    std::array<int, 4> program;
    bool operator==(const Sound&) const = default;
};

template <class FrameworkKind> struct LibraryWindowsOver : testing::Test {
    LibraryWindowsOver()
    {
        window.Attach(&memory);
        window.show();
        window.selectMultiPart(part);
    }

    void open(LibraryKind kind, int index = 0)
    {
        window.openLibrary(kind, index);
        library = window.library(kind);
        ASSERT_TRUE(library);
    }
    CLibraryList& list()
    {
        for (CLibraryList* list : library->findChildren<CLibraryList*>())
            if (!list->isHidden())
                return *list;
        throw std::logic_error("a library shows no list");
    }
    void press(Qt::Key key) { QTest::keyClick(&list(), key); }
    void choose(int item)
    {
        list().setCurrentItem(item);
        list().commitCurrent();
    }
    void close(void (LibrarySuperClass::*end)())
    {
        (library->*end)();
        EXPECT_TRUE(waitUntil([this] { return !library; }));
    }

    int value(ValueAddress address, int ofPart = part) { return memory.value(address, ofPart); }
    Sound sound()
    {
        Sound sound;
        const int played = window.selection().partInMode();
        memory.getPartVoiceData(&sound.voice, played);
        memory.getPartVoiceParams(&sound.settings, played);
        memory.getArpeggioData(&sound.arpeggios);
        memory.getPartCompareData(played, &sound.compared);
        sound.program = {value("kMultiPartVoice/kBankSelectMsb", played),
                         value("kMultiPartVoice/kBankSelectLsb", played),
                         value("kMultiPartVoice/kProgramNumber", played), value("kEditFlag/kVoice", played)};
        return sound;
    }
    void enter(int mode)
    {
        memory.setValue("kEditorState/kMode", mode);
        EXPECT_TRUE(waitUntil([&] { return isIn(mode); }));
    }
    bool isIn(int mode)
    {
        return memory.isVoiceMode() == (mode == VoiceMode) && window.selection().voiceMode() == memory.isVoiceMode();
    }
    // Tries something out. The sound from before is neither stored nor the one that a compare goes back to.
    void tryOut(LibraryKind kind)
    {
        const int played = window.selection().partInMode();
        memory.changePartProgram(played, 63, 0, 0, true, false);
        memory.setValue("kVoiceElementParam8/kPan", 20, played);
        memory.resetCompareData();
        memory.setValue("kVoiceElementParam8/kPan", 30, played);
        memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, played);
        memory.setValue("kMultiPartParam8/kVoiceToArpTypeSwitch", 1, played);
        // In a multi, the voices to choose from switch the arpeggio off.
        memory.setValue("kArpeggioPartParam8/kSwitch", kind == LibraryKind::Voice && !memory.isVoiceMode(), played);
        const Sound before = sound();
        own.emplace(memory);
        open(kind);
        choose(++lastChoice);
        ASSERT_TRUE(waitUntil([&] { return sound() != before; }));
        heard.emplace(memory);
    }
    bool canUndo() { return memory.canUndoRedo(true) == S_OK; }
    void undo() { memory.MAPI_performUndoRedo(true); }

    FrameworkKind framework;
    EditorMemory& memory = framework.memory();
    Window window{nullptr, nullptr};
    QPointer<LibrarySuperClass> library;
    std::optional<Witness> own;   // the sound from before a choice
    std::optional<Witness> heard; // the sound with the choice
    int lastChoice = 40;
};

using LibraryWindows = LibraryWindowsOver<Framework>;
using OnlineLibraryWindows = LibraryWindowsOver<ConnectedFramework>;

constexpr LibraryKind kindsThatAreHeard[] = {LibraryKind::Voice, LibraryKind::Arpeggio, LibraryKind::Wave,
                                             LibraryKind::Phrase};

} // namespace

TEST_F(LibraryWindows, ChooseAnArpeggioTypeWithItsVoice)
{
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
    memory.setValue("kArpeggioCommonParam8/kIndex", 1);
    memory.setValue(arpeggioType, 0, part);
    memory.setValue("kVoiceElementParam8/kPan", 20, part); // an edit that is not stored
    const Sound before = sound();

    open(LibraryKind::Arpeggio, 1);
    const int off = list().currentItem();
    EXPECT_GT(off, 6000) << "the last one of the categories";
    choose(40);
    EXPECT_EQ(value(arpeggioType), 41);
    EXPECT_NE(sound().program, before.program) << "the type brings its voice";
    dynamic_cast<LibraryProgram&>(*library).doBank();
    EXPECT_EQ(list().currentItem(), 41);
    press(Qt::Key_Down);
    EXPECT_EQ(value(arpeggioType), 42);
    choose(0);
    EXPECT_EQ(value(arpeggioType), 0) << "the first one of the banks";
    close(&LibrarySuperClass::cancelClose);
    EXPECT_EQ(sound(), before);

    window.soloChange(part, true); // can be undone
    ASSERT_TRUE(canUndo());
    open(LibraryKind::Arpeggio, 1);
    choose(7);
    EXPECT_TRUE(waitUntil([this] { return library->isVisible(); }));
    memory.setValue("kArpeggioCommonParam8/kIndex", 4);
    EXPECT_TRUE(waitUntil([this] { return !library; })) << "another arpeggio is edited";
    EXPECT_EQ(value(arpeggioType), 7);
    EXPECT_FALSE(canUndo());
}

TEST_F(LibraryWindows, ChooseTheWaveformOfAnElement)
{
    const std::pair before{value(waveBank), value(waveNumber)};
    const Sound soundBefore = sound();
    const auto wave = [this] { return std::pair(value(waveBank), value(waveNumber)); };

    open(LibraryKind::Wave, 2);
    choose(100);
    press(Qt::Key_Down);
    EXPECT_NE(wave(), before);
    close(&LibrarySuperClass::cancelClose);
    EXPECT_EQ(sound(), soundBefore);
    EXPECT_FALSE(canUndo());

    open(LibraryKind::Wave, 2);
    choose(100);
    choose(200);
    close(&LibrarySuperClass::decideClose);
    EXPECT_EQ(wave(), std::pair(0, 201));
    undo();
    EXPECT_EQ(wave(), before);
    EXPECT_FALSE(canUndo()) << "it was one step";

    for (const auto end : {&LibrarySuperClass::cancelClose, &LibrarySuperClass::decideClose}) {
        open(LibraryKind::Wave, 2);
        choose(300);
        memory.changePartProgram(part, 63, 2, value("kMultiPartVoice/kProgramNumber") + 1, true, false);
        const Sound newVoice = sound();
        close(end);
        EXPECT_EQ(sound(), newVoice) << "it has nothing of the voice before";
        EXPECT_FALSE(canUndo());
    }
}

TEST_F(LibraryWindows, ChooseTheWaveformOfEachDrumKeyThatPeopleClick)
{
    memory.changePartProgram(part, 63, 32, 0, true, false);
    const auto waveOf = [this](int key) {
        return std::pair(value(ValueAddress("kVoiceElementParam8/kWaveSelect").ofElement(key)),
                         value(ValueAddress("kVoiceElementParam16/kWaveNumber").ofElement(key)));
    };
    const std::pair first = waveOf(12), second = waveOf(14);
    memory.setValue("kEditorState/kSelectElement", 12);
    open(LibraryKind::Wave, 12);
    const int shown = list().currentItem();
    choose(100);
    const std::pair chosen = waveOf(12);
    memory.setValue("kEditorState/kSelectElement", 14);
    EXPECT_TRUE(waitUntil([&] { return list().currentItem() != 100; }));
    EXPECT_NE(list().currentItem(), shown);
    choose(200);
    EXPECT_EQ(waveOf(12), chosen);
    EXPECT_NE(waveOf(14), second);
    close(&LibrarySuperClass::cancelClose);
    EXPECT_EQ(waveOf(14), second);
    EXPECT_EQ(waveOf(12), chosen) << "it was decided with the next key";
    undo();
    EXPECT_EQ(waveOf(12), first);
}

TEST_F(LibraryWindows, ChooseAPhraseForEachPart)
{
    memory.setValue(phrase, 7, part);
    memory.setValue(phrase, 9, 5);
    open(LibraryKind::Phrase);
    EXPECT_EQ(list().currentItem(), 6);
    choose(11);
    choose(39);
    press(Qt::Key_Down); // and no waiting
    window.selectMultiPart(5);
    EXPECT_EQ(value(phrase), 41);
    EXPECT_EQ(value(phrase, 5), 9);
    EXPECT_EQ(list().currentItem(), 8);
    press(Qt::Key_Down);
    close(&LibrarySuperClass::decideClose);
    EXPECT_EQ(value(phrase, 5), 10);
    undo();
    EXPECT_EQ(value(phrase, 5), 9);
    undo();
    EXPECT_EQ(value(phrase), 7);
    EXPECT_FALSE(canUndo());

    open(LibraryKind::Phrase);
    choose(99);
    press(Qt::Key_Down);
    close(&LibrarySuperClass::cancelClose);
    letPass(1000); // longer than a choice with the keyboard waits
    EXPECT_EQ(value(phrase, 5), 9);
    EXPECT_FALSE(canUndo());
}

TEST_F(LibraryWindows, LoadTheChosenMultiOnlyWithOk)
{
    const auto multi = [this] {
        QByteArray image;
        memory.getMultiData(&image);
        return image;
    };
    const QByteArray before = multi();
    for (const auto end : {&LibrarySuperClass::cancelClose, &LibrarySuperClass::externalClose}) {
        open(LibraryKind::Multi);
        choose(130);
        press(Qt::Key_Down);
        close(end);
        EXPECT_EQ(multi(), before);
    }
    open(LibraryKind::Multi);
    choose(130);
    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::DataSync));
    library->decideClose(); // has to wait, and meanwhile the user chooses Cancel
    library->cancelClose();
    memory.releaseTransfer(TransferHolder::DataSync);
    EXPECT_TRUE(waitUntil([this] { return !library; }));
    EXPECT_EQ(multi(), before);

    memory.loadPresetMulti(1, 3);
    const QByteArray expected = multi();
    memory.setMultiData(before);
    window.soloChange(part, true);
    open(LibraryKind::Multi);
    choose(130);
    press(Qt::Key_Down); // and no waiting
    close(&LibrarySuperClass::decideClose);
    EXPECT_EQ(multi(), expected);
    EXPECT_FALSE(canUndo());
}

TEST_F(OnlineLibraryWindows, LeaveTheProjectWhatCancelBringsBack)
{
    const auto project = [this] {
        QByteArray bytes;
        QDataStream stream(&bytes, QIODevice::WriteOnly);
        EXPECT_EQ(memory.MAPI_saveViaStream(stream), S_OK);
        return bytes;
    };
    const auto document = [this] {
        QByteArray bytes;
        EXPECT_TRUE(memory.saveDocumentData(&bytes));
        return bytes;
    };
    for (const int mode : {MultiMode, VoiceMode}) {
        enter(mode);
        for (const LibraryKind kind : kindsThatAreHeard) {
            SCOPED_TRACE(testing::Message() << "mode " << mode << ", library " << int(kind));
            tryOut(kind);
            memory.setValue("kMultiPartParam8/kVolume", 50 + int(kind), 9); // this edit stays in any case
            const QByteArray kept = project();
            const QByteArray saved = document();
            EXPECT_FALSE(kept.endsWith(saved)) << "a document has what people hear";
            close(&LibrarySuperClass::cancelClose);
            EXPECT_EQ(own->changesBut({"document", "edited/multi", "*multi/parts/9/param8", "undo"}), "");
            EXPECT_TRUE(project() == kept);
            tryOut(kind);
            close(&LibrarySuperClass::decideClose);
            EXPECT_EQ(heard->changesBut({"undo"}), "");
            EXPECT_TRUE(project().endsWith(document()));
        }
    }
}

TEST_F(LibraryWindows, LeaveNoMarkWhenTheyAreGivenUp)
{
    for (const LibraryKind kind : kindsThatAreHeard) {
        SCOPED_TRACE(testing::Message() << "library " << int(kind));
        memory.projectSaved();
        memory.MAPI_pushUndoObject(undoStep(memory, {{"kVoiceElementParam8/kPan", part}}).release());
        Witness untouched(memory);
        open(kind);
        choose(++lastChoice);
        EXPECT_FALSE(memory.applicationObject()->DSL_hasOwnChanges()) << "or the next start would have one";
        close(&LibrarySuperClass::cancelClose);
        EXPECT_EQ(untouched.changesBut(kind == LibraryKind::Voice ? QStringList{"undo"} : QStringList()), "");
    }
}

// Knobs can still be turned beside the list.
TEST_F(LibraryWindows, TakeAlongWhatWasEditedBesideThem)
{
    QDir copies(NS_Utilities::documentsFolder() + "/Before Start");
    constexpr ValueAddress pan = "kVoiceElementParam8/kPan";
    constexpr ValueAddress volume = "kMultiPartParam8/kVolume";
    constexpr ValueAddress arpeggioRate = "kArpeggioPartParam8/kVelocityRate";
    const struct {
        LibraryKind kind;
        ValueAddress edited;
    } cases[] = {{LibraryKind::Wave, pan}, {LibraryKind::Arpeggio, pan}, {LibraryKind::Arpeggio, arpeggioType}};
    for (const auto& [kind, edited] : cases) {
        SCOPED_TRACE(testing::Message() << "library " << int(kind));
        const int before = value(pan);
        edit(memory, pan, before + 1, part);
        open(kind);
        choose(100);
        copies.removeRecursively();
        edit(memory, edited, 7, part);
        edit(memory, volume, 70, 9);
        edit(memory, edited, 9, part);
        const int type = value(arpeggioType, 9) + 1;
        memory.setValue(arpeggioType, type, 9);
        const int rate = value(arpeggioRate) + 1;
        memory.setValue(arpeggioRate, rate, part);
        close(&LibrarySuperClass::cancelClose);
        memory.core().edited.saveNeededCopies();
        EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
        EXPECT_GE(copies.entryList(QDir::Files).size(), edited.element == pan.element) << "the part has its old voice";
        EXPECT_EQ(value(arpeggioType, 9), type) << "it belongs to another part";
        EXPECT_EQ(value(arpeggioRate), rate) << "the choice has only changed the type";
        EXPECT_EQ(value(pan), before + 1);
        undo();
        EXPECT_NE(value(volume, 9), 70);
        EXPECT_EQ(value(pan), before + 1);
        undo();
        EXPECT_EQ(value(pan), before);
        EXPECT_FALSE(canUndo());
        memory.MAPI_flushUndoBuffers();
    }
}

// A choice stays when the user goes on, and is given up when something else needs the place.
TEST_F(LibraryWindows, CloseWithoutAnAnswer)
{
    const auto otherMode = [this] { return memory.isVoiceMode() ? MultiMode : VoiceMode; };
    const struct {
        const char* what;
        std::function<void()> happens;
        bool isKept;
    } events[] = {
        {"people go to another page", [&] { window.selectMultiCommon(); }, true},
        {"people change the mode", [&] { enter(otherMode()); }, true},
        {"the device changes the mode", [&] { memory.core().chosenMode.follow(otherMode()); }, false},
        {"a transfer begins", [&] { memory.cancelLibrary(); }, false},
        {"the window is closed", [&] { window.hide(); }, false},
    };
    for (const int mode : {MultiMode, VoiceMode}) {
        for (const LibraryKind kind : kindsThatAreHeard) {
            for (const auto& [what, happens, isKept] : events) {
                SCOPED_TRACE(testing::Message() << "mode " << mode << ", library " << int(kind) << ", " << what);
                enter(mode);
                window.show();
                mode == MultiMode ? window.selectMultiPart(part) : window.selectVoicePart();
                tryOut(kind);
                happens();
                EXPECT_TRUE(waitUntil([&] { return !window.library(kind); }));
                const bool isModeChanged = waitUntil([&] { return !isIn(mode); }, 0);
                EXPECT_FALSE(isModeChanged && canUndo()) << "it would change a sound of the other mode";
                enter(mode);
                EXPECT_EQ((isKept ? heard : own)->changesBut({"document", "edited/multi", "undo"}), "");
            }
        }
    }
}

TEST_F(OnlineLibraryWindows, LeaveASoundAloneThatIsChosenAtTheDevice)
{
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
    const auto chooseVoice = [this] { // another one
        const auto program = static_cast<unsigned char>(value("kMultiPartVoice/kProgramNumber") + 1);
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kPartProgramNumber.plusMid(part), part, {&program, 1});
        });
        return waitUntil([&] { return value("kMultiPartVoice/kProgramNumber") == program; });
    };
    const auto chooseMulti = [this] { // whose parts play the same programs
        const int volume = value("kMultiPartParam8/kVolume") ^ 1;
        framework.atUnit([&](SimulatedUnit& unit) {
            const unsigned char change[] = {
                0xF0, 0x43, 0x10, 0x7F, 0x03, 0x37, part, 0x0E, static_cast<unsigned char>(volume), 0xF7};
            unit.receive(change);
            unit.setValue(DeviceAddress::kCopyMixingVoice, 0, std::array<unsigned char, 1>{});
        });
        return waitUntil([&] { return memory.isTransferFree() && value("kMultiPartParam8/kVolume") == volume; });
    };
    const std::function<bool()> choices[] = {chooseVoice, chooseMulti};
    for (const LibraryKind kind : kindsThatAreHeard) {
        for (const auto& chooseAtDevice : choices) {
            for (const auto end : {&LibrarySuperClass::cancelClose, &LibrarySuperClass::decideClose}) {
                SCOPED_TRACE(testing::Message() << "library " << int(kind));
                tryOut(kind);
                ASSERT_TRUE(chooseAtDevice());
                memory.flushReceiveQueue();
                const Sound chosen = sound();
                close(end);
                EXPECT_EQ(sound(), chosen);
                EXPECT_FALSE(canUndo());
            }
        }
    }
}

TEST_F(OnlineLibraryWindows, BringBackTheOwnSoundWhenTheDeviceHasStoredTheOther)
{
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
    for (const LibraryKind kind : {LibraryKind::Voice, LibraryKind::Arpeggio, LibraryKind::Wave}) {
        SCOPED_TRACE(testing::Message() << "library " << int(kind));
        tryOut(kind);
        const auto program = static_cast<unsigned char>(kind);
        framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kStoreVoice, 0, std::array<unsigned char, 3>{part, 9, program});
        });
        ASSERT_TRUE(waitUntil([&] { return value("kMultiPartVoice/kBankSelectLsb") == 9; }));
        memory.flushReceiveQueue();
        close(&LibrarySuperClass::cancelClose);
        EXPECT_EQ(own->changesBut({"undo", "document", "edited/multi", "user voices/9:*"}), "");
    }
}

TEST_F(OnlineLibraryWindows, GiveTheDeviceBackWhatItPlayed)
{
    memory.receivedMessages()->setQuietTime(usualQuietTime);
    ASSERT_TRUE(framework.goOnline());
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, part);
    const auto played = [this] {
        UnitMemory played;
        framework.atUnit([&](const SimulatedUnit& unit) { played = unit.memory(); });
        return played;
    };
    const auto deliver = framework.toEditor;
    const auto deliverLate = [&](auto message) {
        const MessageBytes answer(message.begin(), message.end());
        const auto arrive = [&deliver, answer] { deliver(answer); };
        QMetaObject::invokeMethod(&window, [this, arrive] { QTimer::singleShot(100, &window, arrive); });
    };
    for (const bool isLate : {false, true}) {
        for (const LibraryKind kind : {LibraryKind::Arpeggio, LibraryKind::Wave}) {
            SCOPED_TRACE(testing::Message() << "library " << int(kind) << (isLate ? ", a slow device" : ""));
            const UnitMemory playedBefore = played();
            const Sound before = sound();
            if (isLate)
                framework.atUnit([&](auto&) { framework.toEditor = deliverLate; });
            open(kind);
            choose(40);
            close(&LibrarySuperClass::cancelClose); // without waiting for the device
            EXPECT_TRUE(waitUntil([&] { return played() == playedBefore && memory.isTransferFree(); }));
            EXPECT_EQ(sound(), before);
            framework.atUnit([&](auto&) { framework.toEditor = deliver; });
        }
    }
}

TEST_F(OnlineLibraryWindows, LeaveNothingToUndoWhenTheDeviceGoes)
{
    ASSERT_TRUE(framework.goOnline());
    window.soloChange(part, true);
    ASSERT_TRUE(canUndo());
    open(LibraryKind::Arpeggio);
    framework.toUnit = [](auto) {}; // the cable is out
    choose(40);
    window.selectMultiCommon();
    EXPECT_TRUE(waitUntil([this] { return !library; }));
    EXPECT_FALSE(canUndo());
}

// Somebody has chosen another multi there just before. Loaded into the middle of it, some parts would play its voices.
TEST_F(OnlineLibraryWindows, LoadAMultiWhenThatOfTheDeviceHasArrived)
{
    memory.receivedMessages()->setQuietTime(usualQuietTime);
    ASSERT_TRUE(framework.goOnline());
    memory.loadPresetMulti(1, 3);
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);
    Witness witness(memory, &framework.unit);
    memory.loadPresetMulti(0, 0);
    ASSERT_EQ(framework.synchronise({0, 1}, ZebEditorMidi::PcToDevice), 100);

    const auto deliver = framework.toEditor;
    framework.atUnit([&](SimulatedUnit& unit) {
        framework.toEditor = [&](auto message) { // on a slow line
            const MessageBytes answer(message.begin(), message.end());
            QMetaObject::invokeMethod(&window, [this, &deliver, answer] {
                QTimer::singleShot(20, &window, [&deliver, answer] { deliver(answer); });
            });
        };
        unit.setValue(DeviceAddress::kCopyMixingVoice, 0, std::array<unsigned char, 1>{});
    });
    open(LibraryKind::Multi);
    choose(131);
    ASSERT_TRUE(waitUntil([&] { return !memory.isTransferFree(); }));
    close(&LibrarySuperClass::decideClose);
    EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    framework.atUnit([&](auto&) { framework.toEditor = deliver; });
    waitUntil([&] { return Witness(memory, &framework.unit).known() == witness.known(); }); // The device gets it, too.
    EXPECT_EQ(witness.changes(), "");
}
