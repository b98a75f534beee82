#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QMessageBox>
#include <QMimeData>
#include <QPointer>
#include <QSignalSpy>
#include <QTest>

#include "console/frame/editor_state.h"
#include "console/tests/simulated_device.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/library_browser/voice_block.h"
#include "mainEditor_addon/tests/host_window.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

constexpr int part = 2;
constexpr int user1 = 8; // banks
constexpr int user2 = 9;
constexpr int userDrums = 14;
constexpr int mixing = 15;
constexpr ValueAddress partName{"kVoiceCommon/kName"};
constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};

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
    CLibraryList& list(LibraryVoice& library)
    {
        const QList<CLibraryList*> lists = library.findChildren<CLibraryList*>();
        return **std::ranges::find_if(lists, [](const CLibraryList* list) { return !list->isHidden(); });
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
    // As people drop it on a voice or, for a whole bank, on a folder. Answers whether it was taken.
    bool drop(LibraryVoice& library, const VoiceBlock& block, const VoiceSlot& target)
    {
        const std::unique_ptr<QMimeData> data(block.toMimeData());
        const int item = itemOf(target.bank, target.program);
        Qt::DropAction action = Qt::IgnoreAction;
        CLibraryList& voices = list(library);
        return (block.isBank ? voices.folderDropHandler : voices.itemDropHandler)(item, *data, action);
    }
    VoiceBlock copy(LibraryVoice& library, int bank, std::initializer_list<int> programs)
    {
        QList<int> items;
        for (const int program : programs)
            items.append(itemOf(bank, program));
        if (items.isEmpty())
            list(library).markFolderOf(itemOf(bank, 0));
        else
            list(library).selectItems(items);
        library.doCopy();
        return *VoiceBlock::from(QApplication::clipboard()->mimeData());
    }
    static void expectWarning() // people are told that something could not be stored
    {
        bool wasShown = false;
        QTimer::singleShot(50, [&wasShown] {
            auto* warning = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            ASSERT_TRUE(warning);
            warning->accept();
            wasShown = true;
        });
        EXPECT_TRUE(waitUntil([&wasShown] { return wasShown; }));
    }
    bool isClosed()
    {
        return waitUntil([this] { return !editor.window.findChild<LibraryVoice*>(); });
    }

    EditorWindow<Framework> editor;
    EditorMemory& memory = editor.framework.memory();
};

} // namespace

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
    const VoiceBlock two = copy(library, user1, {3, 4});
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

    const VoiceBlock bank = copy(library, user1, {});
    EXPECT_FALSE(drop(library, bank, {user1, 0}));
    EXPECT_TRUE(drop(library, bank, {user2, 0}));
    EXPECT_EQ(names(user2, 10), names(user1, 10));

    // A place of the mixing can be empty. That moves, but empties no other place.
    store(mixing, 0, "Mine");
    EXPECT_TRUE(drop(library, copy(library, mixing, {0}), {mixing, 3}));
    EXPECT_EQ(names(mixing, 4), QStringList({"", "", "Mine", ""}));
    EXPECT_TRUE(drop(library, copy(library, mixing, {1}), {user1, 0}));
    EXPECT_EQ(nameAt(user1, 0), "Voice 4");
}

TEST_F(VoiceLibrary, ARefusedVoiceChangesNothing)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const QStringList before = names(user1, 10);
    VoiceBlock block = copy(library, user1, {0, 1, 2});
    block.window = 0;
    block.voices[2].content.data = "no voice at all";
    EXPECT_TRUE(drop(library, block, {user1, 5}));
    expectWarning();
    EXPECT_EQ(names(user1, 10), before);

    // Nor does a block that claims to be from here, and names a voice twice.
    block = copy(library, user1, {0, 1});
    block.voices[1] = block.voices[0];
    EXPECT_TRUE(drop(library, block, {user1, 5}));
    expectWarning();
    EXPECT_EQ(names(user1, 10), before);
}

TEST_F(VoiceLibrary, TakesOnlyWholeBlocksThatFit)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    const VoiceBlock block = copy(library, user1, {0, 1});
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
}

TEST_F(VoiceLibrary, RenamesTheUsersVoices)
{
    const QString before = playing();
    LibraryVoice& library = open(LibraryProgram::ByBank);
    library.doRename(itemOf(0, 0));
    EXPECT_EQ(library.findChildren<CNameEditor*>().size(), 1) << "a preset, so there is only the search field";
    const auto rename = [&](int program, const char* name, Qt::Key end) {
        library.doRename(itemOf(user1, program));
        auto* field = qobject_cast<CNameEditor*>(QApplication::focusWidget());
        ASSERT_TRUE(field);
        field->selectAll();
        QTest::keyClicks(field, name);
        QTest::keyClick(field, end);
        EXPECT_TRUE(waitUntil([&] { return !field->isVisible(); }));
    };
    rename(4, "Renamed", Qt::Key_Return);
    EXPECT_EQ(names(user1, 6), QStringList({"0", "1", "2", "3", "Renamed", "5"}));
    EXPECT_EQ(playing(), "Renamed");
    rename(5, "Given up", Qt::Key_Escape);
    EXPECT_EQ(nameAt(user1, 5), "Voice 5");
    EXPECT_TRUE(library.isVisible());
    library.cancel();
    EXPECT_TRUE(isClosed());
    EXPECT_EQ(playing(), before);
}

TEST_F(VoiceLibrary, RenamingStoresNoEdits)
{
    play({user1, 4});
    const int stored = memory.value(cutoff, part);
    memory.setValue(cutoff, stored + 1, part);
    LibraryVoice& library = open(LibraryProgram::ByBank);
    library.doRename(itemOf(user1, 4));
    library.findChildren<CNameEditor*>().last()->setText("Renamed");
    library.nameEditorAccept();
    EXPECT_EQ(nameAt(user1, 4), "Renamed");
    play({user1, 5});
    play({user1, 4});
    EXPECT_EQ(memory.value(cutoff, part), stored);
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
    library.doClearAllFavorites();
    EXPECT_EQ(list(library).rowCount(), 0);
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

TEST_F(VoiceLibrary, TheListTakesTheKeysBack)
{
    LibraryVoice& library = open(LibraryProgram::ByBank);
    auto* field = library.findChild<CNameEditor*>("searchWord");
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape}) {
        field->setFocus();
        QTest::keyClick(field, key);
        EXPECT_EQ(QApplication::focusWidget(), &list(library));
        QTest::qWait(50);
        EXPECT_TRUE(library.isVisible());
    }
    library.findChild<QAbstractButton*>("buttonCategory")->click();
    EXPECT_EQ(QApplication::focusWidget(), &list(library)) << "the other one by now";
    QTest::keyClick(&list(library), Qt::Key_Return);
    EXPECT_TRUE(isClosed());
}

TEST(VoiceLibraryOnline, AVoiceThatTheDeviceDoesNotSelectIsNotReplaced)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    ASSERT_TRUE(editor.framework.goOnline());
    editor.window.selectMultiPart(part);
    QByteArray before, after;
    memory.readContentData(&before, user1, 0);
    editor.window.voiceLibrary();
    auto& library = *editor.window.findChild<LibraryVoice*>();
    library.setGroupMode(LibraryProgram::ByBank);

    editor.framework.toUnit = [](auto) {}; // the cable is out
    memory.setVoiceChangeTime(std::chrono::milliseconds(50));
    library.doRename(8 * 128);
    library.findChildren<CNameEditor*>().last()->setText("New name");
    library.nameEditorAccept();
    memory.readContentData(&after, user1, 0);
    EXPECT_TRUE(after == before);
    VoiceLibrary::expectWarning();
}

TEST(VoiceLibraryOnline, WhatCancelBringsBackWithoutTheDeviceIsNotReplacedUnasked)
{
    EditorWindow<ConnectedFramework> editor;
    EditorMemory& memory = editor.framework.memory();
    editor.framework.preferences.values[Preference::syncSound] = 1;
    editor.framework.preferences.values[Preference::syncSound + 1] = ZebEditorMidi::DeviceToPc;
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

TEST(VoiceLibraryOnline, TheDevicePlaysWhatIsChosenWhileTheLibraryIsOpen)
{
    EditorWindow<ConnectedFramework> editor;
    editor.framework.preferences.values[Preference::automaticAudition] = 1;
    editor.window.show();
    editor.host.show();
    const auto isOn = [&] { return editor.value("kAuditionParam8/kSwitch") == 1; };
    editor.window.selectMultiPart(part);
    editor.window.voiceLibrary();
    EXPECT_TRUE(waitUntil(isOn));
    auto* library = editor.window.findChild<LibraryVoice*>();
    library->findChild<QAbstractButton*>("buttonAudition")->click();
    EXPECT_FALSE(isOn());
    EXPECT_EQ(editor.framework.preferences.values[Preference::automaticAudition], 0);
    library->findChild<QAbstractButton*>("buttonAudition")->click();
    editor.window.cancelLibrary(); // at once
    EXPECT_FALSE(isOn());
}
