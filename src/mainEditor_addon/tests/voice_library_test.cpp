#include <functional>
#include <thread>
#include <utility>

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QContextMenuEvent>
#include <QDir>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QPointer>
#include <QSignalSpy>
#include <QTest>

#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/editor_state.h"
#include "console/tests/held_requests.h"
#include "console/tests/simulated_device.h"
#include "include/device_address_names.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/library_browser/copied_voices.h"
#include "mainEditor_addon/mixers/voice_drop_frame.h"
#include "mainEditor_addon/tests/host_window.h"
#include "support/confirmed_messages.h"
#include "support/witness.h"
#include "utilities/directories.h"
#include "utilities/edit/line_edit.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

constexpr int part = 2;
constexpr int user1 = 8; // banks
constexpr int user2 = 9;
constexpr int user3 = 10;
constexpr int userDrums = 14;
constexpr int mixing = 15;
constexpr ValueAddress partName{"kVoiceCommon/kName"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};

CLibraryList& list(LibraryVoice& library) // the list that is shown
{
    const QList<CLibraryList*> lists = library.findChildren<CLibraryList*>();
    return **std::ranges::find_if(lists, [](const CLibraryList* list) { return !list->isHidden(); });
}

// A voice that stands there once more, in its first category further up.
auto inSecondCategory(const QList<VoiceEntry>& entries)
{
    return std::ranges::find_if(entries, [](const VoiceEntry& entry) {
        return entry.place.isSecond && entry.place.otherCategory < entry.place.category;
    });
}

struct VoiceLibrary : testing::Test {
    VoiceLibrary()
    {
        editor.window.show();
        editor.host.show();
        for (int program = 0; program < 10; ++program)
            store(user1, program, QString("Voice %1").arg(program));
        editor.window.selectMultiPart(part);
        play({0, 3});
    }

    void play(const VoiceSlot& slot)
    {
        int msb = 0, lsb = 0;
        memory.bankSelectFromBankIndex(slot.bank, &msb, &lsb);
        memory.changePartProgram(part, msb, lsb, slot.program, true, false);
    }
    void store(int bank, int program, const QString& name)
    {
        memory.MAPI_setStringParam(partName.element, partName.parameter, part, name);
        ASSERT_EQ(memory.storePartVoice(part, bank, program), S_OK);
    }
    QString nameAt(int bank, int program)
    {
        QString text;
        memory.voiceName(bank, program, &text);
        return text.section(':', -1);
    }
    QStringList names(int bank, int count)
    {
        QStringList names;
        for (int program = 0; program < count; ++program)
            names.append(nameAt(bank, program).remove("Voice "));
        return names;
    }
    QString playing()
    {
        QString name;
        memory.partVoiceDisplayString(part, &name);
        return name.trimmed();
    }

    LibraryVoice& open(int grouping)
    {
        editor.window.voiceLibrary();
        auto& library = *editor.window.findChild<LibraryVoice*>();
        library.setGroupMode(grouping);
        EXPECT_TRUE(waitUntil([&] { return library.isVisible(); }));
        return library;
    }
    int itemOf(int bank, int program) // in the list by banks
    {
        ZebIMemAPI::TBankedNames voices;
        memory.voiceList(&voices);
        int item = program;
        for (int before = 0; before < bank; ++before)
            item += static_cast<int>(voices[before].size());
        return item;
    }
    // Drops voices as the user does: on a voice or, for a whole bank, on a folder. Returns whether the voices will be
    // placed there when the drag has ended.
    bool beginDrop(LibraryVoice& library, const CopiedVoices& block, const VoiceSlot& target)
    {
        const std::unique_ptr<QMimeData> data(block.toMimeData());
        const int item = itemOf(target.bank, target.program);
        Qt::DropAction action = Qt::IgnoreAction;
        CLibraryList& voices = list(library);
        return (block.isBank ? voices.folderDropHandler : voices.itemDropHandler)(item, *data, action);
    }
    bool drop(LibraryVoice& library, const CopiedVoices& block, const VoiceSlot& target)
    {
        const bool isTaken = beginDrop(library, block, target);
        QApplication::processEvents();
        return isTaken;
    }
    CopiedVoices copy(LibraryVoice& library, int bank, std::initializer_list<int> programs)
    {
        QList<int> items;
        for (const int program : programs)
            items.append(itemOf(bank, program));
        if (items.isEmpty())
            list(library).markFolderOf(itemOf(bank, 0));
        else
            list(library).selectItems(items);
        library.doCopy();
        return *CopiedVoices::from(QApplication::clipboard()->mimeData());
    }
    // Chooses an entry of the menu that a right click into the list opens. Answers whether the entry was to be had.
    bool chooseInMenu(LibraryVoice& library, const QPoint& position, const QString& entry)
    {
        bool isEnabled = false;
        QTimer::singleShot(0, &library, [&] {
            auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            ASSERT_TRUE(menu);
            const QList<QAction*> actions = menu->actions();
            QAction* action =
                *std::ranges::find(actions, entry, [](QAction* each) { return each->text().remove('&'); });
            isEnabled = action->isEnabled();
            action->trigger();
            menu->close();
        });
        const QPoint place = list(library).mapTo(&library, position);
        QWidget& clicked = *library.childAt(place);
        QTest::mousePress(&clicked, Qt::RightButton, {}, clicked.mapFrom(&library, place));
        QContextMenuEvent event(QContextMenuEvent::Mouse, clicked.mapFrom(&library, place), library.mapToGlobal(place));
        QApplication::sendEvent(&clicked, &event);
        editor.host.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&editor.host)); // Only an active window gets keys.
        return isEnabled;
    }
    QPoint nameOf(LibraryVoice& library, const VoiceSlot& slot)
    {
        return list(library).itemTextRect(itemOf(slot.bank, slot.program)).center();
    }
    CNameEditor& beginRenaming(LibraryVoice& library, const VoiceSlot& slot, const QString& name)
    {
        library.doRename(itemOf(slot.bank, slot.program));
        auto& field = *library.findChildren<CNameEditor*>().last();
        field.selectAll();
        QTest::keyClicks(&field, name);
        return field;
    }
    bool isClosed()
    {
        return waitUntil([this] { return !editor.window.findChild<LibraryVoice*>(); });
    }

    EditorWindow<Framework> editor;
    EditorMemory& memory = editor.framework.memory();
};

// The device stores voices while the library is open.
struct VoiceLibraryInStep : testing::Test {
    VoiceLibraryInStep()
    {
        EXPECT_TRUE(editor.framework.goOnlineWithAllOfTheUnit());
        editor.window.show();
        editor.host.show();
        editor.window.selectMultiPart(part);
    }

    LibraryVoice& open()
    {
        editor.window.voiceLibrary();
        auto& library = *editor.window.findChild<LibraryVoice*>();
        EXPECT_TRUE(waitUntil([&] { return library.isVisible(); }));
        return library;
    }

    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
};

} // namespace

// A click often slips a little, and the toolkit takes it for a drag. Who drags a voice to nowhere has only wanted to
// move it.
TEST_F(VoiceLibrary, ChoosesAVoiceWhoseClickHasSlippedButNotOneThatWasDraggedToNowhere)
{
    CLibraryList& voices = list(open(LibraryProgram::ByBank));
    const auto drag = [&](int program, const QPoint& way) {
        const QPoint begin = voices.itemTextRect(itemOf(user1, program)).center();
        const QPoint end = begin + way;
        QTest::mousePress(&voices, Qt::LeftButton, {}, begin);
        QCursor::setPos(voices.mapToGlobal(end));
        QMouseEvent move(QEvent::MouseMove, end, voices.mapToGlobal(end), Qt::NoButton, Qt::LeftButton, {});
        QApplication::sendEvent(&voices, &move);
        QTest::mouseRelease(&voices, Qt::LeftButton, {}, end);
        letPass(50);
        return playing().toStdString();
    };
    voices.setCurrentItem(itemOf(user1, 4)); // Both places are in sight now.
    EXPECT_EQ(drag(2, {5, 7}), "Voice 2");
    EXPECT_EQ(drag(4, {0, 100}), "Voice 2");
}

TEST_F(VoiceLibrary, LoadsTheLastChoiceAndCancelBringsBackWhatWasThere)
{
    memory.setValue(cutoff, 77, part);
    const int edited = memory.value("kEditFlag/kVoice", part);
    const QString before = playing();
    for (const bool keeps : {false, true}) {
        LibraryVoice& library = open(LibraryProgram::ByBank);
        EXPECT_EQ(list(library).currentItem(), itemOf(0, 3));
        QTest::keyClick(&list(library), Qt::Key_Down);
        QTest::keyClick(&list(library), Qt::Key_Down);
        EXPECT_EQ(playing(), before) << "all keys that wait come first";
        EXPECT_TRUE(waitUntil([&] { return playing() == nameAt(0, 5); }));
        library.findChild<QAbstractButton*>(keeps ? "closeOK" : "closeCancel")->click();
        EXPECT_TRUE(isClosed());
        EXPECT_EQ(playing(), keeps ? nameAt(0, 5) : before);
        EXPECT_EQ(memory.value(cutoff, part) == 77, !keeps);
        EXPECT_EQ(memory.value("kEditFlag/kVoice", part), keeps ? 0 : edited);
    }
}

TEST_F(VoiceLibrary, CancelBringsBackAllThatAVoiceBrings)
{
    const auto images = [this](int changedPart) {
        std::array<QByteArray, 6> data;
        memory.getMultiData(&data[0]);
        memory.getArpeggioData(&data[1]);
        memory.getPartVoiceData(&data[2], changedPart);
        memory.getPartCompareData(changedPart, &data[3]);
        memory.getMultiCompareData(&data[4]);
        memory.getArpeggioCompareData(&data[5]);
        return data;
    };
    for (const int mode : {MultiMode, VoiceMode}) {
        memory.setValue("kEditorState/kMode", mode);
        ASSERT_TRUE(waitUntil([&] { return editor.window.selection().voiceMode() == (mode == VoiceMode); }));
        editor.window.selectVoicePart();
        const int changedPart = editor.window.selection().partInMode();
        memory.setValue(cutoff, 55, changedPart);
        memory.resetCompareData(); // with what has no preset
        memory.setValue(cutoff, 77, changedPart);
        memory.setValue("kMultiPartParam8/kVolume", 33, changedPart);
        const auto before = images(changedPart);
        LibraryVoice& library = open(LibraryProgram::ByBank);
        library.voiceChange(3, 40);
        EXPECT_NE(images(changedPart)[2], before[2]);
        library.cancel();
        EXPECT_TRUE(isClosed());
        EXPECT_TRUE(images(changedPart) == before) << "mode " << mode;
    }
}

TEST_F(VoiceLibrary, AWaitingChoiceIsForThePartBefore)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    QTest::keyClick(&list(library), Qt::Key_Down);
    editor.window.selectMultiPart(part + 1);
    EXPECT_EQ(playing(), nameAt(0, 4));
    EXPECT_NE(memory.value("kMultiPartVoice/kProgramNumber", part + 1), 4);
    library.cancel();
    EXPECT_TRUE(isClosed());
    EXPECT_EQ(playing(), nameAt(0, 4)) << "it was decided with the new part";
}

TEST_F(VoiceLibrary, MovesWithinABankAndCopiesElsewhere)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const CopiedVoices two = copy(library, user1, {3, 4});
    ASSERT_TRUE(drop(library, two, {user1, 8}));
    EXPECT_EQ(names(user1, 10), QStringList({"0", "1", "2", "5", "6", "7", "3", "4", "8", "9"}));
    EXPECT_EQ(playing(), "Voice 3");
    EXPECT_EQ(list(library).selectedItemIndexes(), QList({itemOf(user1, 6), itemOf(user1, 7)}));
    ASSERT_TRUE(drop(library, copy(library, user1, {7, 8}), {user1, 0}));
    EXPECT_EQ(names(user1, 10), QStringList({"4", "8", "0", "1", "2", "5", "6", "7", "3", "9"}));

    EXPECT_TRUE(drop(library, two, {user2, 0}));
    EXPECT_EQ(names(user2, 3), QStringList({"3", "4", "Initialized Voice"}));
    list(library).setCurrentItem(itemOf(user2, 5));
    EXPECT_FALSE(drop(library, copy(library, user2, {0, 1}), {user2, 1})) << "on itself";
    list(library).setCurrentItem(itemOf(user2, 127));
    library.doPaste();
    EXPECT_EQ(nameAt(user2, 127), "Voice 3") << "what has no room is left out";
    EXPECT_EQ(nameAt(userDrums, 0), "Initialized Drum");

    const CopiedVoices bank = copy(library, user1, {});
    EXPECT_FALSE(drop(library, bank, {user1, 0}));
    memory.setValue("kEditFlag/kAll", 0);
    EXPECT_TRUE(drop(library, bank, {user2, 0}));
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 1) << "people are asked before these voices go";
    EXPECT_EQ(names(user2, 10), names(user1, 10));

    // A place of the mixing can be empty. An empty place moves within its bank, but empties no place of another one.
    store(mixing, 0, "Mine");
    EXPECT_TRUE(drop(library, copy(library, mixing, {0}), {mixing, 3}));
    EXPECT_EQ(names(mixing, 4), QStringList({"", "", "Mine", ""}));
    EXPECT_TRUE(drop(library, copy(library, mixing, {1}), {user1, 0}));
    EXPECT_EQ(nameAt(user1, 0), "Voice 4");
}

// The toolkit's drag needs the library. But the user is asked before voices are replaced, and closing the program
// during the question deletes the library.
TEST_F(VoiceLibrary, PlacesDroppedVoicesWhenTheDragHasEnded)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    ASSERT_TRUE(beginDrop(library, copy(library, user1, {3}), {user1, 8}));
    EXPECT_EQ(nameAt(user1, 7), "Voice 7");
    EXPECT_TRUE(waitUntil([&] { return nameAt(user1, 7) == "Voice 3"; }));

    const VoiceSlot other{0, 5};
    emit editor.window.findChildren<VoiceDropFrame*>().at(part)->voiceDropped(other.bank, other.program);
    EXPECT_NE(slotOfPart(memory, part), other);
    EXPECT_TRUE(waitUntil([&] { return slotOfPart(memory, part) == other; }));
}

// A click that slips drops a bank onto the next one, and V is beside C.
TEST_F(VoiceLibrary, OwnVoicesGoOnlyIfPeopleWantThat)
{
    store(user2, 0, "Anna");
    for (const VoiceSlot& place : {VoiceSlot{user3, 0}, {user3, 1}, {user2, 7}})
        store(place.bank, place.program, "Ben");
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const CopiedVoices bank = copy(library, user1, {});
    const CopiedVoices two = copy(library, user1, {2, 3});
    const CopiedVoices same = copy(library, user2, {7});
    const CopiedVoices sameAndBlank = copy(library, user2, {7, 8});
    const auto dropOn = [&](const CopiedVoices& block, VoiceSlot target) {
        return [&, target] { EXPECT_TRUE(drop(library, block, target)); };
    };
    const auto pasteOn = [&](const CopiedVoices& block, VoiceSlot target) {
        return [&, target] {
            QApplication::clipboard()->setMimeData(block.toMimeData());
            list(library).setCurrentItem(itemOf(target.bank, target.program));
            library.doPaste();
        };
    };
    const struct {
        const char* what;
        std::function<void()> change;
        QString replaced; // empty: there is no question
    } rows[] = {
        {"a whole bank", dropOn(bank, {user2, 0}), "Anna, Ben"},
        {"one of two", dropOn(two, {user2, 6}), "Ben"},
        {"pasted", pasteOn(two, {user2, 0}), "Anna"},
        {"one goes on in the next place", pasteOn(two, {user1, 3}), "Voice 4"},
        {"the same", pasteOn(same, {user2, 7}), ""},
        {"where nobody has made anything", pasteOn(two, {user2, 20}), ""},
        {"within a bank", dropOn(two, {user1, 8}), ""},
        {"one stays beside", pasteOn(sameAndBlank, {user3, 0}), ""},
    };
    ConfirmedMessages messages;
    for (const auto& [what, change, replaced] : rows) {
        Witness witness(memory);
        messages.answer = QMessageBox::No;
        change();
        const QString question = "This replaces your own: " + replaced + ". Do you want that?";
        EXPECT_EQ(messages.next(), replaced.isEmpty() ? QString() : question) << what;
        EXPECT_EQ(messages.next(), "") << what;
        EXPECT_EQ(witness.changes().empty(), !replaced.isEmpty() || what == rows[4].what) << what;
    }
    messages.answer = QMessageBox::Yes;
    ASSERT_TRUE(drop(library, bank, {user2, 0}));
    EXPECT_EQ(names(user2, 8), QStringList({"0", "1", "2", "3", "4", "5", "6", "7"}));
}

// Whoever puts voices in order has chosen none of them.
TEST_F(VoiceLibrary, AnEditedVoiceStaysWhenOthersMove)
{
    for (const int mode : {MultiMode, VoiceMode}) {
        memory.setValue("kEditorState/kMode", mode);
        ASSERT_TRUE(waitUntil([&] { return editor.window.selection().voiceMode() == (mode == VoiceMode); }));
        editor.window.selectVoicePart();
        const int played = editor.window.selection().partInMode();
        memory.setValue(cutoff, 77, played);
        LibraryVoice& library = open(LibraryProgram::ByBank);
        const int chosen = list(library).chosenItem();
        ASSERT_TRUE(drop(library, copy(library, user1, {3, 4}), {user1, 8}));
        EXPECT_EQ(list(library).selectedItemIndexes(), QList({itemOf(user1, 6), itemOf(user1, 7)}));
        EXPECT_EQ(list(library).chosenItem(), chosen) << "it still plays that";
        library.decideClose();
        EXPECT_TRUE(isClosed());
        EXPECT_EQ(memory.value(cutoff, played), 77) << mode;
        EXPECT_EQ(memory.value("kEditFlag/kVoice", played), 1) << mode;
    }
}

TEST_F(VoiceLibrary, MarksMoveWithTheirVoices)
{
    memory.setVoiceFavorite(user1, 3, true, false);
    memory.setVoiceFavorite(user1, 6, false, true);
    LibraryVoice& library = open(LibraryProgram::ByBank);
    ASSERT_TRUE(drop(library, copy(library, user1, {3}), {user1, 8}));
    EXPECT_EQ(names(user1, 10), QStringList({"0", "1", "2", "4", "5", "6", "7", "3", "8", "9"}));
    for (int program = 0; program < 10; ++program)
        EXPECT_EQ(marksOf(memory, {user1, program}), (VoiceMarks{program == 7, program == 5})) << program;
}

TEST_F(VoiceLibrary, StaysRightWhenAVoiceMovesDuringASearch)
{
    store(user1, 1, "Lead One");
    store(user1, 3, "Lead Two");
    store(user1, 6, "Lead Three");
    LibraryVoice& library = open(LibraryProgram::ByBank);
    library.findChild<CNameEditor*>("searchWord")->setText("lead t");
    const auto found = [&] {
        QStringList names;
        for (int program = 0; program < 10; ++program)
            if (!nameOf(library, {user1, program}).isNull())
                names.append(nameAt(user1, program));
        return names;
    };
    list(library).setCurrentItem(itemOf(user1, 3));
    ASSERT_EQ(found(), QStringList({"Lead Two", "Lead Three"}));
    ASSERT_TRUE(drop(library, copy(library, user1, {6}), {user1, 3}));
    EXPECT_EQ(found(), QStringList({"Lead Three", "Lead Two"}));
    EXPECT_EQ(list(library).currentItem(), itemOf(user1, 3));
}

TEST_F(VoiceLibrary, ClosedBanksStayClosed)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    list(library).allClose();
    const int banks = list(library).rowCount();
    for (const int other : {part + 1, part}) {
        editor.window.selectMultiPart(other);
        EXPECT_EQ(list(library).rowCount(), banks + 128) << "only that with its voice is open";
        list(library).allClose();
    }
}

TEST_F(VoiceLibrary, ARefusedVoiceChangesNothing)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const QStringList before = names(user1, 10);
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    CopiedVoices block = copy(library, user1, {0, 1, 2});
    block.window = 0;
    block.voices[2].content.data = "no voice at all";
    EXPECT_TRUE(drop(library, block, {user1, 5}));
    EXPECT_TRUE(messages.next().startsWith("This replaces your own: Voice 5, Voice 6, Voice 7."));
    EXPECT_TRUE(messages.next().startsWith("This could not be stored."));
    EXPECT_EQ(names(user1, 10), before);

    // A block that claims to be from here, and names a voice twice, changes nothing, either.
    block = copy(library, user1, {0, 1});
    block.voices[1] = block.voices[0];
    EXPECT_TRUE(drop(library, block, {user1, 5}));
    EXPECT_TRUE(messages.next().startsWith("This could not be stored."));
    EXPECT_EQ(names(user1, 10), before);
}

TEST_F(VoiceLibrary, TakesOnlyWholeBlocksThatFit)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const CopiedVoices block = copy(library, user1, {0, 1});
    const QByteArray good = QApplication::clipboard()->mimeData()->data("application/x-drevan-unit_kv-voice");
    const auto canPaste = [&](const QByteArray& bytes) {
        auto* data = new QMimeData;
        data->setData("application/x-drevan-unit_kv-voice", bytes);
        QApplication::clipboard()->setMimeData(data);
        return library.canPaste();
    };
    list(library).setCurrentItem(itemOf(user2, 0));
    EXPECT_TRUE(canPaste(good));
    const struct {
        const char* what;
        int offset;
        char value;
    } damages[] = {{"more voices than there are", 12, 3},
                   {"a name without end", 27, 1},
                   {"data without end", 31, 127},
                   {"drum voices", 8, 1},
                   {"a bank, but no folder", 4, 1}};
    for (const auto& [what, offset, value] : damages) {
        QByteArray damaged = good;
        damaged[offset] = value;
        EXPECT_FALSE(canPaste(damaged)) << what;
    }
    for (const qsizetype length : {0, 10, 31, 100})
        EXPECT_FALSE(canPaste(good.first(length))) << length;

    EXPECT_TRUE(canPaste(good));
    library.findChild<CNameEditor*>("searchWord")->setText("Voice");
    list(library).setCurrentItem(itemOf(user2, 0));
    EXPECT_FALSE(canPaste(good)) << "people don't see where the second would go";
    list(library).setCurrentItem(itemOf(0, 0));
    EXPECT_FALSE(library.canPaste()) << "a preset";

    memory.setVoiceFavorite(user2, 0, true, false);
    library.findChild<CNameEditor*>("searchWord")->setText({});
    library.findChild<QAbstractButton*>("buttonFavorite")->click();
    library.refreshList();
    list(library).setCurrentItem(itemOf(user2, 0));
    EXPECT_FALSE(library.canPaste()) << "the second would go where no favourite is shown";
}

TEST_F(VoiceLibrary, ADrumVoiceOfTheMixingFitsAmongDrumVoices)
{
    constexpr int mixing = 15;
    QByteArray kit;
    memory.readContentData(&kit, userDrums, 0);
    ASSERT_EQ(memory.writeContentData("16:256:Kit", kit, mixing, 0), S_OK);
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const CopiedVoices block = copy(library, mixing, {0});
    for (const auto& [bank, isAccepted] : {std::pair(userDrums, true), {mixing, true}, {user1, false}}) {
        list(library).setCurrentItem(itemOf(bank, 1));
        EXPECT_EQ(library.canPaste(), isAccepted) << bank;
    }
}

TEST_F(VoiceLibrary, AnEntryWithoutANameLeavesItsPlace)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    CopiedVoices block = copy(library, user1, {0, 1, 2});
    block.voices[1].content.text.clear();
    ASSERT_TRUE(drop(library, block, {user2, 0}));
    EXPECT_EQ(names(user2, 3), QStringList({"0", "Initialized Voice", "2"}));
}

TEST_F(VoiceLibrary, RenamesTheUsersVoices)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    library.doRename(itemOf(0, 0));
    EXPECT_EQ(library.findChildren<CNameEditor*>().size(), 1) << "a preset, so there is only the search field";
    Witness witness(memory);
    const auto rename = [&](int program, const char* name, Qt::Key end) {
        CNameEditor& field = beginRenaming(library, {user1, program}, name);
        QTest::keyClick(&field, end);
        EXPECT_TRUE(waitUntil([&] { return !field.isVisible(); }));
    };
    rename(4, "Renamed", Qt::Key_Return);
    EXPECT_EQ(names(user1, 6), QStringList({"0", "1", "2", "3", "Renamed", "5"}));
    EXPECT_EQ(witness.changesBut({"user voices/8:4", "document"}), "");
    rename(5, "Given up", Qt::Key_Escape);
    EXPECT_EQ(witness.changes(), "");
    EXPECT_TRUE(library.isVisible());
}

// The program is about to end or to save a document.
TEST_F(VoiceLibrary, ATypedNameIsThereAsSoonAsItIsAccepted)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    beginRenaming(library, {user1, 4}, "Renamed");
    NS_Utilities::acceptTypedText();
    EXPECT_EQ(nameAt(user1, 4), "Renamed");
}

TEST_F(VoiceLibrary, RenamingChangesNothingButTheName)
{
    QStringList renamed{"user voices/8:4"}; // Parts that play the voice are added below, for both modes.
    for (const int mode : {MultiMode, VoiceMode}) {
        SCOPED_TRACE(mode);
        memory.setValue("kEditorState/kMode", mode);
        ASSERT_TRUE(waitUntil([&] { return editor.window.selection().voiceMode() == (mode == VoiceMode); }));
        editor.window.selectVoicePart();
        const int played = editor.window.selection().partInMode();
        memory.changePartProgram(played, 63, 8, 4, true, false);
        memory.setValue(cutoff, 77, played);
        QByteArray stored, found;
        memory.readContentData(&stored, user1, 4);
        const QString name = QString("Name %1").arg(mode);

        LibraryVoice& library = open(LibraryProgram::ByBank);
        Witness witness(memory);
        beginRenaming(library, {user1, 4}, name);
        library.nameEditorAccept();
        renamed += (mode == VoiceMode ? "voice mode/voices/" : "voices/") + QString::number(played);
        EXPECT_EQ(witness.changesBut(renamed), "");
        EXPECT_EQ(nameAt(user1, 4), name);
        QString inPart;
        memory.partVoiceDisplayString(played, &inPart);
        EXPECT_EQ(inPart, name) << "it plays this voice";
        EXPECT_EQ(memory.value(cutoff, played), 77);

        // The stored voice has the same bytes, but for the name.
        memory.readContentData(&found, user1, 4);
        ASSERT_EQ(found.size(), stored.size());
        EXPECT_TRUE(found.contains(name.toLatin1()));
        const auto [before, after] = std::ranges::mismatch(stored, found);
        const auto distance = std::mismatch(stored.rbegin(), stored.rend(), found.rbegin()).first.base() - before;
        EXPECT_LE(distance, 20);

        library.voiceChange(0, 1);
        library.cancel();
        EXPECT_TRUE(isClosed());
        for (const bool isCompared : {false, true}) {
            memory.setPartCompare(played, isCompared);
            memory.partVoiceDisplayString(played, &inPart);
            EXPECT_EQ(inPart, name);
        }
        memory.setPartCompare(played, false);
    }
}

TEST_F(VoiceLibrary, ANameThatIsStillTypedSurvivesTheOtherMode)
{
    play({user1, 4});
    LibraryVoice& library = open(LibraryProgram::ByBank);
    beginRenaming(library, {user1, 4}, "Renamed");
    memory.setValue("kEditorState/kMode", VoiceMode); // as the device has it
    setEditorMode(memory.core(), VoiceMode);
    library.nameEditorAccept();
    EXPECT_EQ(nameAt(user1, 4), "Renamed");
}

TEST_F(VoiceLibrary, ANewNameStaysWhateverWasListenedTo)
{
    for (const VoiceSlot& heard : {VoiceSlot{user1, 4}, VoiceSlot{user1, 5}}) {
        const QString name = QString("Name %1").arg(heard.program);
        play({user1, 4});
        memory.setValue(cutoff, 77, part);
        LibraryVoice& library = open(LibraryProgram::ByBank);
        library.voiceChange(heard.bank, heard.program); // as the click on a name does
        beginRenaming(library, {user1, 4}, name);
        library.nameEditorAccept();
        EXPECT_EQ(playing(), heard.program == 4 ? name : "Voice 5");
        library.cancel();
        EXPECT_TRUE(isClosed());
        EXPECT_EQ(playing(), name);
        EXPECT_EQ(memory.value(cutoff, part), 77);
        memory.setPartCompare(part, true);
        EXPECT_EQ(playing(), name);
        memory.setPartCompare(part, false);
    }
}

TEST_F(VoiceLibrary, ATypedNameIsForTheVoiceWhereItWasBegun)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    list(library).allClose(); // All other places are in sight now.
    list(library).setCurrentItem(itemOf(user1, 0));
    const QPoint another = nameOf(library, {user1, 5});
    for (const QPoint& clicked : {another, another + QPoint(150, 0), another + QPoint(0, 13)}) {
        const QString name = QString("Name %1").arg(clicked.x() + clicked.y());
        Witness witness(memory);
        beginRenaming(library, {user1, 4}, name);
        chooseInMenu(library, clicked, "Bank");
        EXPECT_TRUE(waitUntil([&] { return nameAt(user1, 4) == name; }));
        EXPECT_EQ(witness.changesBut({"user voices/8:4", "document"}), "");
    }
}

TEST_F(VoiceLibrary, TheMenuIsAboutTheVoiceThatWasClicked)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const auto copied = [&](const QPoint& clicked) {
        QStringList names;
        if (!chooseInMenu(library, clicked, "Copy"))
            return names;
        const CopiedVoices block = *CopiedVoices::from(QApplication::clipboard()->mimeData());
        for (const VoiceChange& voice : block.voices)
            names.append(QString::fromLatin1(voice.content.text).section(':', -1).remove("Voice "));
        return names;
    };
    list(library).allClose();
    list(library).selectItems({itemOf(user1, 1), itemOf(user1, 2)});
    const QPoint folder = nameOf(library, {user1, 0}) - QPoint(0, 13);
    EXPECT_EQ(copied(nameOf(library, {user1, 2})), QStringList({"1", "2"})) << "all that are selected with it";
    EXPECT_EQ(copied(folder).size(), 128);
    EXPECT_EQ(copied({100, 10}), QStringList()) << "the headers";
    EXPECT_EQ(copied(nameOf(library, {user1, 5})), QStringList("5"));

    Witness witness(memory);
    EXPECT_FALSE(chooseInMenu(library, folder, "Paste"));
    EXPECT_EQ(witness.changes(), "");
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    EXPECT_TRUE(chooseInMenu(library, nameOf(library, {user1, 7}), "Paste"));
    EXPECT_TRUE(messages.next().startsWith("This replaces your own: Voice 7."));
    EXPECT_EQ(names(user1, 10), QStringList({"0", "1", "2", "3", "4", "5", "6", "5", "8", "9"}));
    EXPECT_EQ(witness.changesBut({"user voices/8:7", "document", "*voices/2", "multi/parts/2/*"}), "");
}

TEST_F(VoiceLibrary, MarksFavouritesForEachCategory)
{
    LibraryVoice& library = open(LibraryProgram::ByCategory);
    const QList<VoiceEntry> entries = voicesByCategory(memory);
    const auto second = std::ranges::find_if(entries, [](const VoiceEntry& entry) { return entry.place.isSecond; });
    ASSERT_NE(second, entries.end());
    library.favoriteChange(static_cast<int>(second - entries.begin()), true);
    bool marks[2] = {};
    memory.voiceInformation(second->slot.bank, second->slot.program, &marks[0], &marks[1]);
    EXPECT_TRUE(!marks[0] && marks[1]);
    library.refreshList();
    library.findChild<QAbstractButton*>("buttonFavorite")->click();
    list(library).allOpen();
    EXPECT_EQ(list(library).rowCount(), 2);
    ConfirmedMessages messages;
    const struct {
        QMessageBox::StandardButton answer;
        bool isAsked;
        int left;
    } clicks[] = {{QMessageBox::No, true, 2}, {QMessageBox::Yes, true, 0}, {QMessageBox::No, false, 0}};
    for (const auto& [answer, isAsked, left] : clicks) {
        messages.answer = answer;
        library.doClearAllFavorites();
        EXPECT_EQ(messages.next().contains("stars of all voices"), isAsked);
        EXPECT_EQ(list(library).rowCount(), left);
    }
}

// A voice that is dragged was never chosen in the list.
TEST_F(VoiceLibrary, StaysInTheCategoryFromWhichAVoiceWasDraggedOntoAPart)
{
    LibraryVoice& library = open(LibraryProgram::ByCategory);
    const QList<VoiceEntry> entries = voicesByCategory(memory);
    const auto second = inSecondCategory(entries);
    ASSERT_NE(second, entries.end());
    const int dragged = static_cast<int>(second - entries.begin());
    for (const int target : {part, part + 1}) {
        play({0, 3});
        library.refreshList();
        list(library).setCurrentItem(dragged);
        editor.window.selectVoice(target, second->slot.bank, second->slot.program);
        ASSERT_EQ(slotOfPart(memory, target), second->slot);
        EXPECT_EQ(list(library).currentItem(), dragged) << target;
    }
}

TEST_F(VoiceLibrary, ShowsTheVoiceInUseAfterASearch)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    auto* field = library.findChild<CNameEditor*>("searchWord");
    field->setText("not that one");
    library.doCategory();
    field->setText({});
    EXPECT_GE(list(library).currentItem(), 0);
    library.doBank();
    EXPECT_EQ(list(library).currentItem(), itemOf(0, 3));
}

TEST_F(VoiceLibrary, AListFilledDuringASearchStaysWherePeopleAre)
{
    play({user1, 5});
    LibraryVoice& library = open(LibraryProgram::ByBank);
    library.findChild<CNameEditor*>("searchWord")->setText("voice");
    list(library).allOpen();
    for (const int offset : {3, 100}) {
        list(library).setScrollOffset(offset);
        library.refreshList();
        EXPECT_FALSE(nameOf(library, {user1, 5}).isNull()) << offset;
        EXPECT_EQ(list(library).scrollOffset() == offset, offset == 3) << "it moves only as far as it must";
    }
}

TEST_F(VoiceLibrary, TheListTakesTheKeysBack)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    auto* field = library.findChild<CNameEditor*>("searchWord");
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape}) {
        field->setFocus();
        QTest::keyClick(field, key);
        EXPECT_EQ(QApplication::focusWidget(), &list(library));
        letPass(50);
        EXPECT_TRUE(library.isVisible());
    }
    library.findChild<QAbstractButton*>("buttonCategory")->click();
    EXPECT_EQ(QApplication::focusWidget(), &list(library)) << "the other one by now";
    QTest::keyClick(&list(library), Qt::Key_Return);
    EXPECT_TRUE(isClosed());
}

TEST(VoiceLibraryOnline, ANewNameGoesOnlyToTheStoredVoice)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);

    Witness witness(memory, &editor.framework.unit);
    library.doRename(8 * 128);
    library.findChildren<CNameEditor*>().last()->setText("New name");
    library.nameEditorAccept();
    EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    EXPECT_EQ(witness.changesBut({"user voices/8:0", "document"}), "unit/user voices/8:0\n");
}

// They may be the work of years, although the editor shows none.
TEST(VoiceLibraryOnline, TheStarsOfTheDeviceGoOnlyIfPeopleWantThat)
{
    EditorWindow<ConnectedFramework> editor;
    const auto& stars = DeviceAddress::kUserFavorites[0];
    editor.framework.atUnit([&](SimulatedUnit& unit) { unit.setValue(stars.plusLow(3), 0, MessageBytes{1}); });
    const auto isStarThere = [&] { return editor.framework.unit.memory().read(stars, 0, 128)[3] != 0; };
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    ConfirmedMessages messages;
    for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
        messages.answer = answer;
        editor.window.findChild<LibraryVoice*>()->doClearAllFavorites();
        EXPECT_NE(messages.next(), "");
        const bool isWanted = answer == QMessageBox::Yes;
        EXPECT_EQ(waitUntil([&] { return !isStarThere(); }, isWanted ? longestWait : 300), isWanted);
    }
}

TEST(VoiceLibraryOnline, WhatCancelBringsBackWithoutTheDeviceIsNotReplacedUnasked)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    editor.framework.preferences.setValue(Preference::syncSound, 1);
    editor.framework.preferences.setValue(Preference::syncSound + 1, ZebEditorMidi::DeviceToPc);
    memory.applicationObject()->endNewSession();
    const QSignalSpy starts(memory.applicationObject(), &ZebQObject::syncDialogStart);
    editor.window.show();
    editor.host.show();
    editor.window.selectMultiPart(part);
    for (const bool choosesVoice : {false, true}) {
        memory.setValue("kEditorState/kOnline", Online);
        QPointer<LibraryVoice> library;
        if (choosesVoice) {
            editor.window.voiceLibrary();
            library = editor.window.findChild<LibraryVoice*>();
            EXPECT_TRUE(waitUntil([&] { return library->isVisible(); }));
            library->voiceChange(0, 5);
        }
        memory.applicationObject()->devicePortsLost();
        if (library)
            library->cancel();
        EXPECT_TRUE(waitUntil([&] { return !library; }));
        memory.setValue("kEditorState/kOnline", DeviceAnswers);
        memory.startSync(true, false);
        EXPECT_EQ(starts.count(), 1);
    }
}

TEST(VoiceLibraryOnline, ThePartPlaysAVoiceThatWasDropped)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);
    CLibraryList& list = *library.findChildren<CLibraryList*>().last();
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes; // to lose the one before
    QString name, playing;
    for (const int program : {4, 5}) {
        list.setCurrentItem(program);
        library.doCopy();
        list.setCurrentItem(8 * 128);
        library.doPaste();
        memory.voiceName(0, program, &name);
        EXPECT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        memory.partVoiceDisplayString(part, &playing);
        EXPECT_EQ(playing.trimmed().toStdString(), name.section(':', -1).toStdString());
        memory.voiceName(user1, 0, &name);
        EXPECT_EQ(playing.trimmed().toStdString(), name.section(':', -1).toStdString());
    }
}

// People drop voices on what they see there, and give a name to what they have seen.
TEST_F(VoiceLibraryInStep, FollowsWhatTheDeviceStores)
{
    LibraryVoice& library = open();
    const auto nameAt = [&](int program) {
        QString text;
        memory.voiceName(user1, program, &text);
        return text.section(':', -1);
    };
    for (const int grouping : {LibraryProgram::ByBank, LibraryProgram::ByCategory}) {
        library.setGroupMode(grouping);
        const auto entriesOf = [&](const QString& name) {
            list(library).search(name);
            const int rows = list(library).rowCount();
            list(library).search({});
            return rows;
        };
        const int program = 10 + grouping;
        editor.framework.chooseAtUnit(0, {63, 0, static_cast<unsigned char>(grouping)});
        QString preset;
        memory.voiceName(0, grouping, &preset);
        preset = preset.section(':', -1);
        const int presets = entriesOf(preset);
        editor.framework.storeAtUnit(0, {user1, static_cast<unsigned char>(program)});
        ASSERT_EQ(nameAt(program), preset);
        EXPECT_TRUE(waitUntil([&] { return entriesOf(preset) > presets; })) << grouping;
    }

    // What is typed in the search finds it, too.
    for (const int grouping : {LibraryProgram::ByBank, LibraryProgram::ByCategory}) {
        library.setGroupMode(grouping);
        const int program = 20 + grouping;
        editor.framework.chooseAtUnit(0, {63, 0, static_cast<unsigned char>(program)});
        QString preset;
        memory.voiceName(0, program, &preset);
        library.findChild<CNameEditor*>("searchWord")->setText(preset.section(':', -1));
        list(library).allOpen();
        const int rows = list(library).rowCount();
        editor.framework.storeAtUnit(0, {user1, static_cast<unsigned char>(program)});
        EXPECT_TRUE(waitUntil([&] { return list(library).rowCount() > rows; })) << grouping;
    }
    library.findChild<CNameEditor*>("searchWord")->setText({});

    library.setGroupMode(LibraryProgram::ByBank);
    for (const char* typed : {"", "Typed"}) {
        const int program = *typed ? 31 : 30;
        library.doRename(user1 * 128 + program);
        auto& field = *library.findChildren<CNameEditor*>().last();
        QTest::keyClicks(&field, typed);
        editor.framework.storeAtUnit(0, {user1, static_cast<unsigned char>(program)});
        const QString stored = nameAt(program);
        library.nameEditorAccept();
        EXPECT_EQ(nameAt(program), stored);
    }
}

// People look at other voices, and what plays was chosen in its second category.
TEST_F(VoiceLibraryInStep, StaysWherePeopleAreWhenTheDeviceStores)
{
    LibraryVoice& library = open();
    library.setGroupMode(LibraryProgram::ByCategory);
    const auto entryOf = [&](int item) { return voicesByCategory(memory).value(item); };
    const QList<VoiceEntry> entries = voicesByCategory(memory);
    const auto second = inSecondCategory(entries);
    ASSERT_NE(second, entries.end());
    const VoiceSlot chosen = second->slot;
    list(library).allOpen();
    list(library).setCurrentItem(static_cast<int>(second - entries.begin()));
    list(library).commitCurrent();
    ASSERT_TRUE(waitUntil([&] { return slotOfPart(memory, part) == chosen; }));

    const QPoint looked(50, 200);
    for (const bool isFolderClosed : {false, true}) {
        SCOPED_TRACE(isFolderClosed);
        if (isFolderClosed)
            list(library).allClose();
        list(library).setScrollOffset(isFolderClosed ? 3 : list(library).rowCount() / 2);
        const VoiceEntry seen = entryOf(list(library).itemAt(looked));
        const int rows = list(library).rowCount();
        const QSignalSpy stored(memory.applicationObject(), &ZebQObject::voicesReceived);
        const auto program = static_cast<unsigned char>(isFolderClosed);
        editor.framework.chooseAtUnit(0, {63, 0, program}); // one that stands far above
        editor.framework.storeAtUnit(0, {user1, program});
        ASSERT_TRUE(waitUntil([&] { return stored.count() > 0; }));
        letPass(20);
        EXPECT_EQ(entryOf(list(library).itemAt(looked)).slot, seen.slot);
        EXPECT_EQ(list(library).rowCount(), rows) << "closed folders stay closed";
    }
    list(library).allOpen();
    const VoiceEntry marked = entryOf(list(library).currentItem());
    EXPECT_TRUE(marked.slot == chosen && marked.place.isSecond);
}

// People who click or drag mean what they see. The search finds the stored voice no more, so the others move up.
TEST_F(VoiceLibraryInStep, MovesNoVoiceFromUnderThePointerWhenTheDeviceStores)
{
    LibraryVoice& library = open();
    library.setGroupMode(LibraryProgram::ByBank);
    library.findChild<CNameEditor*>("searchWord")->setText("Initialized");
    CLibraryList& voices = list(library);
    voices.allOpen();
    voices.setCurrentItem(user1 * 128 + 60);
    const QPoint pointer(50, 200);
    const int seen = voices.itemAt(pointer);
    const int first = voices.itemAt({50, 40});
    ASSERT_TRUE(first >= user1 * 128 && seen > first + 2);
    const auto store = [&](int item) {
        const QSignalSpy stored(memory.applicationObject(), &ZebQObject::voicesReceived);
        editor.framework.chooseAtUnit(0, {63, 0, 5});
        editor.framework.storeAtUnit(0, {user1, static_cast<unsigned char>(item - user1 * 128)});
        EXPECT_TRUE(waitUntil([&] { return stored.count() > 0; }));
        letPass(20);
    };

    QTest::mousePress(&voices, Qt::LeftButton, {}, pointer);
    store(first - 1); // out of sight
    EXPECT_EQ(voices.itemAt(pointer), seen);
    store(first + 1);
    QTest::mouseRelease(&voices, Qt::LeftButton, {}, pointer);
    EXPECT_EQ(voices.currentItem(), seen);
    ASSERT_TRUE(waitUntil([&] { return slotOfPart(memory, part) == VoiceSlot{user1, seen - user1 * 128}; }));

    const int rows = voices.rowCount();
    const int target = voices.itemAt(pointer);
    const std::unique_ptr<QMimeData> data(CopiedVoices().toMimeData());
    QDragEnterEvent enter(pointer, Qt::CopyAction, data.get(), Qt::LeftButton, {});
    QApplication::sendEvent(&voices, &enter);
    store(first + 2);
    editor.window.selectMultiPart(part + 1); // as after a choice at the panel
    EXPECT_EQ(voices.itemAt(pointer), target);
    EXPECT_EQ(voices.rowCount(), rows);
    QDragLeaveEvent leave;
    QApplication::sendEvent(&voices, &leave);
    EXPECT_TRUE(waitUntil([&] { return voices.rowCount() < rows; })) << "the search follows";
}

// Does something as soon as the windows begin to be covered.
class WhenCovered : public QObject {
public:
    explicit WhenCovered(std::function<void()> action) : m_action(std::move(action)) {}
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::ChildAdded && m_action)
            std::exchange(m_action, nullptr)();
        return false;
    }

private:
    std::function<void()> m_action;
};

// After the device has stored its multi, it sends all that it plays. That includes the voice that is tried out.
TEST(VoiceLibraryOnline, CancelBringsAnEditedVoiceBackThoughTheDeviceSendsMeanwhile)
{
    constexpr std::array<unsigned char, 3> own{0x3F, 0x00, 0x03};
    constexpr auto voiceOfLaterPart = DeviceAddress::kPartVoiceHeader.plusLow(part + 5);
    for (const bool storesBefore : {false, true}) {
        SCOPED_TRACE(storesBefore ? "before a voice is chosen" : "with Cancel");
        EditorWindow<ConnectedFramework> editor;
        ConnectedFramework& framework = editor.framework;
        EditorMemory& memory = framework.memory();
        ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
        editor.window.show();
        editor.host.show();
        editor.window.selectMultiPart(part);
        memory.changePartProgram(part, own[0], own[1], own[2], true, false);
        edit(memory, cutoff, 77, part);
        editor.window.voiceLibrary();
        const QPointer<LibraryVoice> library = editor.window.findChild<LibraryVoice*>();
        library->setGroupMode(LibraryProgram::ByBank);
        ASSERT_TRUE(waitUntil([&] { return library->isVisible(); }));
        Witness witness(memory, &framework.unit);
        const auto store = [](SimulatedUnit& unit) { unit.storeMulti(); };
        const auto isPlaying = [&](int program) {
            return memory.value("kMultiPartVoice/kProgramNumber", part) == program;
        };

        HeldRequests requests(framework, voiceOfLaterPart);
        if (storesBefore) {
            framework.atUnit(store);
            ASSERT_TRUE(waitUntil([&] { return !requests.isEmpty(); }));
        }
        library->programChange(40);
        letPass(20);
        requests.release();
        ASSERT_TRUE(waitUntil([&] { return isPlaying(40) && memory.isTransferFree(); }));
        WhenCovered whenCovered([&] {
            framework.atUnit(store);
            while (memory.isTransferFree()) // A fetch begins, unless Cancel has the device.
                std::this_thread::yield();
        });
        if (!storesBefore)
            editor.host.container.installEventFilter(&whenCovered);
        library->cancel();
        ASSERT_TRUE(waitUntil([&] { return !library && memory.isTransferFree(); }));
        letPass(20); // the fetch that has waited
        ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
        EXPECT_EQ(witness.changesBut({"undo", "edited/multi", "unit/solo", "unit/stored/*"}), "");
    }
}

// A double click can take longer than the device needs for its voice.
TEST(VoiceLibraryOnline, AFetchedVoiceStaysWherePeopleHaveClickedIt)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    for (const unsigned char program : {1, 2})
        editor.framework.storeAtUnit(0, {user1, program});
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.show();
    editor.host.show();
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    const QPointer<LibraryVoice> library = editor.window.findChild<LibraryVoice*>();
    library->setGroupMode(LibraryProgram::ByCategory);
    ASSERT_TRUE(waitUntil([&] { return library->isVisible(); }));
    CLibraryList& voices = list(*library);
    voices.allOpen();
    const auto itemOf = [&](const VoiceSlot& slot) {
        const QList<VoiceEntry> entries = voicesByCategory(memory);
        return static_cast<int>(std::ranges::find(entries, slot, &VoiceEntry::slot) - entries.begin());
    };
    voices.setCurrentItem(itemOf({user1, 5}));
    const QPoint places[] = {voices.itemTextRect(itemOf({user1, 1})).center(),
                             voices.itemTextRect(itemOf({user1, 2})).center()};
    for (const QPoint& place : places) {
        const int item = voices.itemAt(place);
        const QSignalSpy fetched(memory.applicationObject(), &ZebQObject::voicesReceived);
        QTest::mouseClick(&voices, Qt::LeftButton, {}, place);
        ASSERT_TRUE(waitUntil([&] { return fetched.count() > 0; }));
        letPass(20);
        EXPECT_EQ(voices.itemAt(place), item);
        EXPECT_EQ(voices.currentItem(), item);
    }
    QTest::mouseDClick(&voices, Qt::LeftButton, {}, places[1]);
    EXPECT_TRUE(waitUntil([&] { return !library; }));
    EXPECT_EQ(slotOfPart(memory, part), (VoiceSlot{user1, 2}));
}

TEST_F(VoiceLibraryInStep, KeepsTheCurrentFolderWhenTheDeviceStores)
{
    LibraryVoice& library = open();
    for (const int grouping : {LibraryProgram::ByCategory, LibraryProgram::ByBank}) {
        library.setGroupMode(grouping);
        CLibraryList& voices = list(library);
        voices.allClose();
        voices.setScrollOffset(0);
        QTest::mouseClick(&voices, Qt::LeftButton, {}, QPoint(50, 70));
        const int folder = voices.currentFolderFirstItem();
        ASSERT_GT(folder, 0);
        const QSignalSpy stored(memory.applicationObject(), &ZebQObject::voicesReceived);
        editor.framework.chooseAtUnit(0, {63, 0, static_cast<unsigned char>(100 + grouping)});
        editor.framework.storeAtUnit(0, {user1, 0});
        ASSERT_TRUE(waitUntil([&] { return stored.count() > 0; }));
        letPass(20);
        EXPECT_EQ(voices.folderAt({50, 70}), voices.currentFolderFirstItem());
        EXPECT_GE(voices.currentFolderFirstItem(), 0);
        EXPECT_GE(voices.chosenItem(), 0) << "what plays is still marked";
    }
}

TEST(VoiceLibraryOnline, MovingSendsOnlyTheVoicesThatAreOthersNow)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    memory.renameVoice(user1, 0, "Mine");
    ASSERT_TRUE(editor.framework.goOnline());
    editor.framework.forgetSent();
    int first = 0;
    ASSERT_EQ(moveVoices(memory, user1, {0, 1, 2, 3}, {0}, 3, &first), S_OK);
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    QList<int> places;
    for (const MessageBytes& message : editor.framework.sent()) {
        const int length = static_cast<int>(message.size());
        const bool isVoice = ZebEditorMidi::isBulkDump(length, message.data())
                             && ZebEditorMidi::addressOfDump(message.data()).high == DeviceAddress::kHeaderHigh;
        if (isVoice)
            places += ZebEditorMidi::addressOfDump(message.data()).low;
    }
    EXPECT_EQ(places, QList({0, 2}));
}

TEST(VoiceLibraryOnline, LeavesTheDeviceVoicesThatPeopleWantToKeep)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    memory.renameVoice(user1, 2, "Mine");
    editor.framework.storeAtUnit(0, {user1, 1});
    editor.framework.storeAtUnit(0, {user1, 2});
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);
    CLibraryList& list = *library.findChildren<CLibraryList*>().last();
    constexpr int first = user1 * 128;
    const struct {
        const char* what;
        std::function<void()> change;
    } rows[] = {
        {"paste",
         [&] {
             list.setCurrentItem(5);
             library.doCopy();
             list.setCurrentItem(first + 1);
             library.doPaste();
         }},
        {"move",
         [&] {
             list.setCurrentItem(first + 2);
             library.doCopy();
             Qt::DropAction action = Qt::IgnoreAction;
             list.itemDropHandler(first + 1, *QGuiApplication::clipboard()->mimeData(), action);
         }},
        {"rename",
         [&] {
             library.doRename(first + 2);
             library.findChildren<CNameEditor*>().last()->setText("New name");
             library.nameEditorAccept();
         }},
    };
    Witness witness(memory, &editor.framework.unit);
    for (const auto& [what, change] : rows) {
        ConfirmedMessages messages;
        messages.answer = QMessageBox::No;
        change();
        EXPECT_TRUE(messages.next().contains("this replaces: ")) << what;
        EXPECT_TRUE(messages.next().isEmpty()) << what;
        EXPECT_EQ(witness.changes(), "") << what;
    }
}

TEST(VoiceLibraryOnline, RenamesAVoiceThatOnlyTheDeviceHas)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    editor.framework.storeAtUnit(0, {user1, 1});
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);
    ConfirmedMessages messages;
    library.doRename(user1 * 128 + 1);
    library.findChildren<CNameEditor*>().last()->setText("New name");
    library.nameEditorAccept();
    EXPECT_EQ(messages.next(), "") << "nothing is replaced";
    EXPECT_EQ(plainName(memory.core().banks.voice({user1, 1})), "New name");
    EXPECT_FALSE(memory.isUnused({user1, 1}));
}

// The device can change its mode meanwhile.
TEST(VoiceLibraryOnline, CanGoWhilePeopleAreAskedAboutANewName)
{
    const std::function<void(MainEditorIEditorExtensions&)> ends[] = {
        [](auto&) { NS_Utilities::acceptTypedText(); },
        [](auto& window) { window.selectMultiPart(part + 1); },
        [](auto& window) { window.selectMultiCommon(); },
        [](auto& window) { window.cancelLibrary(); },
    };
    for (const auto& end : ends) {
        EditorWindow<ConnectedFramework> editor;
        editor.framework.memory().renameVoice(user1, 1, "Mine");
        editor.framework.storeAtUnit(0, {user1, 1});
        ASSERT_TRUE(editor.framework.goOnline());
        editor.window.show();
        editor.host.show();
        editor.window.selectMultiPart(part);
        editor.window.voiceLibrary();
        const QPointer<LibraryVoice> library = editor.window.findChild<LibraryVoice*>();
        library->setGroupMode(LibraryProgram::ByBank);
        ASSERT_TRUE(waitUntil([&] { return library->isVisible(); }));
        library->doRename(user1 * 128 + 1);
        library->findChildren<CNameEditor*>().last()->setText("New name");
        bool isAsked = false;
        QTimer question;
        QObject::connect(&question, &QTimer::timeout, [&] {
            if (QWidget* box = QApplication::activeModalWidget()) {
                isAsked = true;
                delete library;
                box->close();
            }
        });
        question.start(1);
        end(editor.window);
        EXPECT_TRUE(isAsked);
    }
}

// During the question, another part is selected at the panel, and this part has an edited voice.
TEST(VoiceLibraryOnline, LoadsNoPastedVoiceIntoAnotherPart)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    editor.framework.storeAtUnit(0, {user1, 1});
    ASSERT_TRUE(editor.framework.goOnline());
    memory.setValue(cutoff, 22, part + 1);
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);
    CLibraryList& voices = *library.findChildren<CLibraryList*>().last();
    voices.setCurrentItem(5);
    library.doCopy();
    voices.setCurrentItem(user1 * 128 + 1);

    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    QTimer::singleShot(0, &library, [&] { editor.window.selectMultiPart(part + 1); });
    library.doPaste();
    EXPECT_TRUE(messages.next().contains("this replaces: "));
    EXPECT_EQ(editor.window.selection().currentPart(), part + 1);
    EXPECT_EQ(memory.value(cutoff, part + 1), 22);
}

// The part belongs to the other mode's sound then.
TEST(VoiceLibraryOnline, ChoosesNoPastedVoiceForTheOtherMode)
{
    for (const auto mode : {SimulatedUnit::MultiMode, SimulatedUnit::VoiceMode}) {
        const auto other = mode == SimulatedUnit::MultiMode ? SimulatedUnit::VoiceMode : SimulatedUnit::MultiMode;
        EditorWindow<ConnectedFramework> editor;
        EditorMemory& memory = editor.framework.memory();
        for (const auto next : {other, mode}) {
            setEditorMode(memory.core(), next);
            memory.setValue(cutoff, next == other ? 22 : 33, 0);
        }
        editor.framework.atUnit([&](SimulatedUnit& unit) {
            unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, user1, 1});
            unit.chooseMode(mode);
        });
        ASSERT_TRUE(editor.framework.goOnline());
        editor.window.show();
        editor.host.show();
        const auto isShown = [&] {
            return editor.window.selection().voiceMode() == (mode == SimulatedUnit::VoiceMode);
        };
        ASSERT_TRUE(waitUntil(isShown));
        editor.window.selectMultiPart(0);
        editor.window.voiceLibrary();
        const QPointer<LibraryVoice> library = editor.window.findChild<LibraryVoice*>();
        library->setGroupMode(LibraryProgram::ByBank);
        ASSERT_TRUE(waitUntil([&] { return library->isVisible(); }));
        CLibraryList& list = *library->findChildren<CLibraryList*>().last();
        list.setCurrentItem(5);
        library->doCopy();
        list.setCurrentItem(user1 * 128 + 1);

        QTimer question;
        QObject::connect(&question, &QTimer::timeout, [&] {
            auto* box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            if (!box)
                return;
            if (!library || library->isClosing())
                box->button(QMessageBox::Yes)->click();
            else
                editor.framework.atUnit([&](SimulatedUnit& unit) { unit.chooseMode(other); });
        });
        question.start(1);
        library->doPaste();
        EXPECT_EQ(memory.isVoiceMode(), other == SimulatedUnit::VoiceMode);
        EXPECT_EQ(memory.value(cutoff, 0), 22) << mode;
    }
}

// The device still sends the first part's voice when the user chooses one for the next part and selects a third one.
TEST(VoiceLibraryOnline, AnEditedVoiceHasACopyThoughItsPartWasLeftAtOnce)
{
    QDir copies(NS_Utilities::documentsFolder() + "/Before Start");
    EditorWindow<ConnectedFramework> editor;
    ConnectedFramework& framework = editor.framework;
    EditorMemory& memory = framework.memory();
    ASSERT_TRUE(framework.goOnline());
    edit(memory, cutoff, 77, part + 1);
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    copies.removeRecursively(); // removes those of other tests
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    auto* library = editor.window.findChild<LibraryVoice*>();
    library->setGroupMode(LibraryProgram::ByBank);

    const auto ask = framework.toUnit;
    std::vector<MessageBytes> held;
    framework.atUnit([&](SimulatedUnit&) {
        framework.toUnit = [&](auto message) { held.emplace_back(message.begin(), message.end()); };
    });
    library->programChange(40);
    QTimer::singleShot(50, library, [&] {
        editor.window.selectMultiPart(part + 1);
        library->programChange(41);
        editor.window.selectMultiPart(part + 2);
        framework.atUnit([&](SimulatedUnit&) {
            framework.toUnit = ask;
            std::ranges::for_each(held, ask);
        });
    });
    ASSERT_TRUE(waitUntil([&] { return memory.value("kMultiPartVoice/kProgramNumber", part + 1) == 41; }));
    ASSERT_TRUE(waitUntil([&] { return memory.isTransferFree(); }));
    library->cancel();
    EXPECT_EQ(memory.value("kMultiPartVoice/kProgramNumber", part + 1), 41) << "it was decided with the third part";
    memory.core().edited.saveNeededCopiesNow();
    EXPECT_EQ(memory.applicationObject()->faultOfCopy(), "");
    EXPECT_EQ(copies.entryList(QDir::Files).filter("(edited)").size(), 1);
    copies.removeRecursively();
}

// A chosen voice is still being loaded, and the device changes its mode.
TEST(VoiceLibraryOnline, CanGoWhileAnotherPartIsSelected)
{
    const std::function<void(MainEditorIEditorExtensions&)> ways[] = {
        [](auto& window) { window.selectMultiPart(part + 1); },
        [](auto& window) { window.selectVoice(part + 1, 0, 7); },
    };
    for (const auto& select : ways) {
        EditorWindow<ConnectedFramework> editor;
        ASSERT_TRUE(editor.framework.goOnline());
        editor.window.selectMultiPart(part);
        editor.window.voiceLibrary();
        const QPointer<LibraryVoice> library = editor.window.findChild<LibraryVoice*>();
        library->programChange(5);
        QTimer::singleShot(0, library, [&] { delete library; });
        select(editor.window);
        EXPECT_FALSE(library);
        EXPECT_EQ(editor.window.selection().currentPart(), part + 1);
    }
}

TEST(VoiceLibraryOnline, TheDevicePlaysWhatIsChosenWhileTheLibraryIsOpen)
{
    EditorWindow<ConnectedFramework> editor;
    editor.framework.preferences.setValue(Preference::automaticAudition, 1);
    editor.window.show();
    editor.host.show();
    const auto isOn = [&] { return editor.value("kAuditionParam8/kSwitch") == 1; };
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    EXPECT_TRUE(waitUntil(isOn));
    auto* library = editor.window.findChild<LibraryVoice*>();
    library->findChild<QAbstractButton*>("buttonAudition")->click();
    EXPECT_FALSE(isOn());
    EXPECT_EQ(editor.framework.preferences.value(Preference::automaticAudition), 0);
    library->findChild<QAbstractButton*>("buttonAudition")->click();
    ASSERT_TRUE(editor.framework.goOnline());
    EXPECT_TRUE(waitUntil(isOn)) << "a new connection begins without it";
    editor.window.cancelLibrary(); // at once
    EXPECT_FALSE(isOn());
}
