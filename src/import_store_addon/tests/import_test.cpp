/*
 * Drives the import window with project files in a temporary folder and a simulated device behind
 * the editor's memory. The fixture saves a document and then renames the same voices in memory, so
 * that the names tell what came from the file and what was left alone. Tests go in by direct
 * calls, clicks, keys or drops, and read names and data back from the memory. Entries and targets
 * are looked up by voice just before use, since their numbers hold only for the view that is
 * shown.
 */
#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QFile>
#include <QLineEdit>
#include <QMimeData>
#include <QTemporaryDir>
#include <QTest>

#include "cma/models/voice_parameter_model.h"
#include "console/tests/simulated_device.h"
#include "content_service/project_file.h"
#include "import_store_addon/Import.h"
#include "import_store_addon/ImportList.h"
#include "import_store_addon/ImportUserBankList.h"
#include "import_store_addon/import_block.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "support/confirmed_messages.h"
#include "support/corda_files.h"
#include "support/open_window.h"
#include "support/witness.h"
#include "utilities/tests/dialog_script.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

// A document that names a voice and has no data for it.
class DocumentWithoutData : public ContSrv::ProjectFile {
public:
    // Builds the file in memory instead of on disk: the entry is added as for any voice, and the
    // override below keeps its data out.
    static QByteArray make(const std::string& voiceName, unsigned int number)
    {
        ContSrv::Data document;
        ContSrv::_ContSrvResult result;
        DocumentWithoutData file(&document, ContSrv::OpenMode_Write, nullptr, 1, result);
        EntryElement voice;
        voice.name = voiceName;
        voice.contentNumber = number;
        voice.dataFilename = "::";
        file.addEntry(ContSrv::ContType_Voice, voice);
        EXPECT_EQ(file.writeJSFCubeFile(file.m_dataFileInfos), ContSrv::ContSrvResult_Success);
        return {reinterpret_cast<const char*>(document.getPayload()), document.getSize()};
    }

private:
    using ProjectFile::ProjectFile;

    // Reports success with nothing written, so that the writer has no reason to stop.
    ContSrv::_ContSrvResult writeModelDataChunk(ContSrv::_ContType, const EntryElement&) override
    {
        return ContSrv::ContSrvResult_Success;
    }
};

// The kind of a voice does not follow from its bank alone: bank 15 takes drum voices as well as
// normal ones, while 8 and 9 refuse drums.
constexpr int firstBank = 8;
constexpr int secondBank = 9;
constexpr int drumBank = 14;
constexpr int mixingBank = 15;

// A document of this editor is open in the import window. Three of its voices have names of their own; a fourth is a
// drum voice in the mixing.
struct ImportTest : testing::Test {
    ImportTest()
    {
        store("0:32:Low", firstBank, 126);
        store("32:256:High", firstBank, 127);
        store("48:256:Far", secondBank, 0);
        store("16:256:Kit", drumBank, 3);
        memory.readContentData(&drumVoice, drumBank, 3);
        memory.writeContentData("16:256:Mixed Kit", drumVoice, mixingBank, 5);
        // This has to come before the renaming below, or the file would hold the new names too.
        writeDocument("own.K1D");
        // The mixing's place 5 is left out, so "Mixed Kit" stays in the memory as well as in the
        // file.
        for (const auto& [bank, program] :
             {std::pair(firstBank, 126), {firstBank, 127}, {secondBank, 0}, {drumBank, 3}})
            store("0:256:Mine", bank, program);
        window->open(folder.filePath("own.K1D"));
        category.click();
    }

    // Writes a place's own data back under another text, so only the text changes. The last part
    // of the text is the name that the lists show. A failed ASSERT leaves this helper only, and
    // the constructor goes on.
    void store(const char* text, int bank, int program)
    {
        QByteArray voice;
        memory.readContentData(&voice, bank, program);
        ASSERT_EQ(memory.writeContentData(text, voice, bank, program), S_OK);
    }
    void writeDocument(const QString& name)
    {
        QByteArray document;
        EXPECT_TRUE(memory.saveDocumentData(&document));
        write(name, document);
    }
    void write(const QString& name, const QByteArray& bytes)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    // Gives the first match, or -1. In the category view a voice can stand in several places, so
    // tests that need a voice's place in its bank switch to the bank view first.
    int entry(const QString& name) const
    {
        for (int i = 0; const ImportEntry* entry = list.entry(i); ++i)
            if (entry->name == name)
                return i;
        return -1;
    }
    // For a place that is not listed, this gives the number after the last item, where the list
    // has no slot and the loop ends.
    int target(int bank, int program) const
    {
        int item = 0;
        while (banks.itemBankProgram(item) && banks.itemBankProgram(item) != VoiceSlot{bank, program})
            ++item;
        return item;
    }
    // Chooses an item with a click, as the user does.
    static void choose(CLibraryList& list, int item)
    {
        list.setCurrentItem(item); // scrolls the item into view
        QTest::mouseClick(&list, Qt::LeftButton, {}, list.itemTextRect(item).center());
    }
    static void chooseFolderOf(CLibraryList& list, int item)
    {
        choose(list, item);
        QTest::keyClick(&list, Qt::Key_Left);
    }
    std::string nameAt(int bank, int program)
    {
        QString text;
        memory.voiceName(bank, program, &text);
        return text.toStdString();
    }
    QByteArray dataAt(int bank, int program)
    {
        QByteArray data;
        memory.readContentData(&data, bank, program);
        return data;
    }

    // The order of these members matters. The window needs the framework's memory, and the
    // references need the window's controls; on the way out the window is deleted before the
    // framework that it is attached to.
    QTemporaryDir folder;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    QByteArray drumVoice;
    OpenWindow<Import> window{memory};
    ImportList& list = window.control<ImportList>("importList");
    ImportUserBankList& banks = window.control<ImportUserBankList>("importUserBankList");
    QAbstractButton& category = window.control<QAbstractButton>("buttonCategory");
    QAbstractButton& bank = window.control<QAbstractButton>("buttonBank");
    QAbstractButton& importKey = window.control<QAbstractButton>("btnImport");
    ConfirmedMessages messages;
};

} // namespace

TEST_F(ImportTest, ListsVoicesUnderEachCategoryAndUnderTheirBank)
{
    const auto count = [&](const QString& name) {
        int found = 0;
        for (int i = 0; const ImportEntry* entry = list.entry(i); ++i)
            found += entry->name == name;
        return found;
    };
    EXPECT_EQ(window.control<CLabelDisplay>("lblFileName").text(), "own.K1D");
    // The category view lists a voice under each of its categories: "0:32:Low" stands there twice,
    // but "32:256:High" only once. The bank view has one entry for each.
    EXPECT_EQ(count("Low"), 2);
    EXPECT_EQ(count("High"), 1);
    bank.click();
    EXPECT_EQ(count("Low"), 1);
    const ImportEntry* kit = list.entry(entry("Mixed Kit"));
    ASSERT_TRUE(kit);
    EXPECT_EQ(kit->bank, mixingBank);
    EXPECT_EQ(kit->program, 5);
}

TEST_F(ImportTest, CopiesAsManyVoicesAsTheBankHolds)
{
    bank.click();
    // The voices go in the order given, to places that count up from the target: "Far" to 126 and
    // "Low" to 127. "High" finds the bank full and is left out, which does not count as a failure
    // and must not spill into bank 9.
    EXPECT_TRUE(window->importEntries({entry("Far"), entry("Low"), entry("High")}, target(firstBank, 126)));
    EXPECT_EQ(nameAt(firstBank, 126), "48:256:Far");
    EXPECT_EQ(nameAt(firstBank, 127), "0:32:Low");
    EXPECT_EQ(nameAt(secondBank, 0), "0:256:Mine") << "the next bank";
    EXPECT_EQ(memory.value("kEditFlag/kAll"), 1);

    // A folder keeps its voices' places, wherever in the target bank it is aimed: with 40 as the
    // target, 126 of bank 8 still goes to 126 of bank 9.
    EXPECT_TRUE(window->importFolder(entry("Low"), target(secondBank, 40)));
    EXPECT_EQ(nameAt(secondBank, 126), "0:32:Low");
    EXPECT_EQ(nameAt(secondBank, 127), "32:256:High");
    EXPECT_EQ(messages.next(), "");
}

TEST_F(ImportTest, LeavesTheFolderOfTheSongAlone)
{
    const QTemporaryDir songs;
    ZebQObject& song = *memory.applicationObject();
    // The song's folder differs from the one chosen below, so a window that changed it would be
    // noticed. Both folders are kept without the file's name and with a slash at the end.
    song.DSL_setWorkingDirectry(songs.filePath("song.K1D"));
    DialogScript dialogs;
    dialogs.choose(folder.filePath("own.K1D"));
    window.button("btnFileOpen").click();
    EXPECT_EQ(song.DSL_getWorkingDirectry(), songs.path() + '/');
    EXPECT_EQ(memory.MAPI_prefs()->value(Preference::importFolder).toString(), folder.path() + '/');
}

TEST_F(ImportTest, ItsKeysChooseThePlace)
{
    window->setFocus(Qt::OtherFocusReason); // as when it has taken the keys from the other windows
    EXPECT_EQ(QApplication::focusWidget(), &banks.list());
}

// The key is there only while a voice and a place that can take it are both chosen, so it is
// looked at after each change of either.
TEST_F(ImportTest, TheKeyImportsWhatIsChosen)
{
    EXPECT_FALSE(importKey.isVisible());
    choose(list.currentView(), entry("Low"));
    choose(banks.list(), target(drumBank, 3));
    EXPECT_FALSE(importKey.isVisible()) << "a normal voice among drum voices";
    choose(banks.list(), target(secondBank, 0));
    ASSERT_TRUE(importKey.isVisible());
    importKey.click();
    EXPECT_EQ(nameAt(secondBank, 0), "0:32:Low");

    choose(list.currentView(), entry("Mixed Kit"));
    EXPECT_FALSE(importKey.isVisible()) << "a drum voice of the mixing among normal ones";
    // Within this loop, bank is a number that hides the fixture's button of the same name. After
    // the loop, bank.click() means the button again.
    for (const int bank : {mixingBank, drumBank}) {
        choose(banks.list(), target(bank, 4));
        ASSERT_TRUE(importKey.isVisible());
        importKey.click();
        EXPECT_EQ(nameAt(bank, 4), "16:256:Mixed Kit");
    }

    // Whole banks can be imported, but not while a search hides what would replace the others.
    bank.click();
    chooseFolderOf(list.currentView(), entry("Low"));
    chooseFolderOf(banks.list(), target(secondBank, 0));
    EXPECT_TRUE(importKey.isVisible());
    window.control<QLineEdit>("searchWord").setText("Low");
    // The search has changed the list, so the entry and its folder must be found again.
    chooseFolderOf(list.currentView(), entry("Low"));
    EXPECT_FALSE(importKey.isVisible());
    // A hidden button still answers click() while it is enabled, so hiding it may not be the only
    // bar. Had the bank been imported, place 127 would now be "High"; instead it has the same name
    // as place 1, which no test step has touched.
    importKey.click();
    EXPECT_EQ(nameAt(secondBank, 127), nameAt(secondBank, 1));
}

// In all these cases the user's own voice would be gone.
TEST_F(ImportTest, LeavesAPlaceAsItIsWhenAVoiceCannotBeHad)
{
    const QString path = folder.filePath("own.K1D");
    const auto replaceFile = [&](const QByteArray& bytes) {
        QFile::remove(path);
        write("own.K1D", bytes);
    };
    QByteArray whole;
    {
        QFile file(path);
        ASSERT_TRUE(file.open(QIODevice::ReadOnly));
        whole = file.readAll();
    }
    const struct {
        const char* what;
        const char* voice;
        int bank;
        // Runs after the entry was found and before it is imported. The window's list still comes
        // from the whole file, while the file on disk is already another one.
        std::function<void()> meanwhile;
    } cases[] = {
        {"a drum voice of the mixing, for a normal place", "Mixed Kit", firstBank, [] {}},
        {"a drum voice, for a normal place", "Kit", firstBank, [] {}},
        {"the file was deleted", "Low", firstBank, [&] { QFile::remove(path); }},
        {"it was emptied", "Low", firstBank, [&] { replaceFile({}); }},
        {"it was cut", "Low", firstBank, [&] { replaceFile(whole.first(whole.size() / 2)); }},
        {"it became another one", "Low", firstBank,
         [&] {
             replaceFile(QByteArray::fromStdString(CordaFiles::makeProject({{"NVC", {}}})));
         }},
        {"it has lost the voice's data", "Low", firstBank,
         [&] { replaceFile(DocumentWithoutData::make("0:32:Low", 0x3F087E)); }},
    };
    // The bank view gives each voice one entry, which stays valid through all cases, as the window
    // does not open the file again.
    bank.click();
    for (const auto& [what, voice, bank, meanwhile] : cases) {
        SCOPED_TRACE(what);
        replaceFile(whole);
        // The data is compared as well as the name, so that a place with its old name but half of
        // a new voice would not pass.
        const QByteArray before = dataAt(bank, 126);
        ASSERT_FALSE(before.isEmpty());
        ASSERT_GE(entry(voice), 0);
        meanwhile();
        EXPECT_FALSE(window->importEntries({entry(voice)}, target(bank, 126)));
        EXPECT_TRUE(messages.next().contains(voice));
        EXPECT_EQ(nameAt(bank, 126), "0:256:Mine");
        EXPECT_EQ(dataAt(bank, 126), before);
    }
}

TEST_F(ImportTest, SendsWhatCameBeforeAFailure)
{
    ASSERT_TRUE(framework.goOnline());
    bank.click();
    const int before = framework.unit.acknowledgements();
    // "Mixed Kit" cannot go to a normal place, so the import stops at place 11. "Low" is at 10 by
    // then and must still reach the device, which the growing count of acknowledgements shows.
    // "High" must not appear at 12.
    EXPECT_FALSE(window->importEntries({entry("Low"), entry("Mixed Kit"), entry("High")}, target(secondBank, 10)));
    EXPECT_GT(framework.unit.acknowledgements(), before);
    EXPECT_EQ(nameAt(secondBank, 10), "0:32:Low");
    EXPECT_NE(nameAt(secondBank, 12), "32:256:High");
    EXPECT_TRUE(memory.isOnline());
    EXPECT_FALSE(messages.next().isEmpty());
}

TEST_F(ImportTest, LeavesTheDeviceAVoiceThatPeopleWantToKeep)
{
    // The device gets a voice of its own at place 11 before the connection is made. That is the
    // second of the two targets below, so the conflict is not at the first voice.
    framework.atUnit([](SimulatedUnit& unit) {
        unit.setValue(DeviceAddress::kStoreVoice, 0, MessageBytes{0, secondBank, 11});
    });
    ASSERT_TRUE(framework.goOnline());
    Witness witness(memory, &framework.unit);
    messages.answer = QMessageBox::No;
    // The answer No must leave place 10 alone too, though nothing stood in its way: the question
    // has to come before the first write. It is also asked once for the whole import, not for each
    // voice.
    EXPECT_FALSE(window->importEntries({entry("Low"), entry("High")}, target(secondBank, 10)));
    EXPECT_TRUE(messages.next().contains("this replaces: "));
    EXPECT_TRUE(messages.next().isEmpty());
    EXPECT_EQ(witness.changes(), "");
    messages.answer = QMessageBox::Yes;
    EXPECT_TRUE(window->importEntries({entry("Low"), entry("High")}, target(secondBank, 10)));
    // After Yes, bank 9 may change in the device and in the editor, and the document with it.
    // Whatever else the witness finds is a failure.
    EXPECT_EQ(witness.changesBut({"unit/user voices/9:*", "user voices/9:*", "document"}), "");
}

TEST_F(ImportTest, AsksBeforeOwnVoicesAreGone)
{
    const auto nameBoth = [&](const char* one, const char* other) {
        memory.renameVoice(secondBank, 20, one);
        memory.renameVoice(secondBank, 21, other);
    };
    nameBoth("Annas Piano", "Bass Ben");
    // The file keeps "Annas Piano" at 20 and "Bass Ben" at 21. The cases then rename only the
    // voices in memory.
    writeDocument("songs.K1D");
    window->open(folder.filePath("songs.K1D"));
    bank.click();
    const struct {
        const char* what;
        const char* one;
        const char* other;
        const char* question;
    } cases[] = {
        {"nobody has made anything", CMA::initialVoiceName, CMA::initialVoiceName, ""},
        {"the bank is there already", "Annas Piano", "Bass Ben", ""},
        {"its voices have only moved", "Bass Ben", "Annas Piano", ""},
        {"one is another", "Annas Piano", "Bass: Carl", "This replaces your own: Bass: Carl. Do you want that?"},
        {"one has no name", "", "Bass Ben", "This replaces your own: ---. Do you want that?"},
    };
    // A voice counts as lost when the imported bank does not bring its name back. Swapped names
    // therefore raise no question, while "Bass: Carl" does; its colon belongs to the name and must
    // not cut it short in the message. A voice without a name is shown as "---".
    for (const auto& [what, one, other, question] : cases) {
        SCOPED_TRACE(what);
        nameBoth(one, other);
        const QByteArray before = dataAt(secondBank, 21);
        const auto import = [&] { return window->importFolder(entry("Annas Piano"), target(secondBank, 0)); };
        messages.answer = QMessageBox::No;
        // An empty question means that nothing is asked, so the import succeeds even though the
        // answer is set to No.
        EXPECT_EQ(import(), question[0] == 0);
        EXPECT_EQ(messages.next().toStdString(), question);
        if (question[0] != 0) {
            EXPECT_EQ(dataAt(secondBank, 21), before);
            messages.answer = QMessageBox::Yes;
            EXPECT_TRUE(import());
            EXPECT_NE(messages.next(), "");
        }
        EXPECT_TRUE(nameAt(secondBank, 20).ends_with(":Annas Piano"));
        EXPECT_TRUE(nameAt(secondBank, 21).ends_with(":Bass Ben"));
    }
}

TEST_F(ImportTest, ShowsWhatTheDeviceHasStoredMeanwhile)
{
    // Searches for the name that the memory has now and sees whether the place's item is still
    // shown. The place itself is checked because two places can share a name, as 3 and 4 do below.
    // The empty search brings the whole list back for the next try.
    const auto isListed = [&](int bank, int program) {
        const QString name = QString::fromStdString(nameAt(bank, program)).section(':', -1);
        banks.list().search(name);
        const bool isFound = !banks.list().itemTextRect(target(bank, program)).isNull();
        banks.list().search({});
        return isFound;
    };
    // This voice is stored before the connection and has to come with the transfer; the one at
    // place 4 is stored while connected and has to be noticed by itself.
    framework.storeAtUnit(0, {firstBank, 3});
    ASSERT_TRUE(framework.goOnlineWithAllOfTheUnit());
    EXPECT_TRUE(waitUntil([&] { return isListed(firstBank, 3); })) << "received";
    framework.storeAtUnit(0, {firstBank, 4});
    EXPECT_EQ(nameAt(firstBank, 4), nameAt(firstBank, 3));
    EXPECT_TRUE(waitUntil([&] { return isListed(firstBank, 4); })) << "stored at the panel";
}

TEST_F(ImportTest, ReportsAFileThatCannotBeRead)
{
    write("notes.P7D", "no voices at all");
    // The fixture has already opened a good file. Its name and its entries must both go when the
    // next one fails, or people would import from a file that is no longer shown.
    window->open(folder.filePath("notes.P7D"));
    EXPECT_TRUE(messages.next().contains("notes.P7D"));
    EXPECT_EQ(window.control<CLabelDisplay>("lblFileName").text(), "");
    EXPECT_FALSE(list.entry(0));
}

TEST_F(ImportTest, TakesDropsOfItsOwnEntriesOnly)
{
    bank.click();
    const auto self = static_cast<quint32>(window->winId());
    const int low = entry("Low");
    // Lays the bytes out by hand, so that ImportBlock is not tested against itself. On a
    // little-endian machine, a 32-bit 0 or 1 gives the flag's byte and the three bytes of padding.
    const auto bytes = [](quint32 source, quint32 isFolder, quint32 count, std::initializer_list<int> entries) {
        QByteArray result;
        for (const quint32 word : {source, isFolder, count})
            result.append(reinterpret_cast<const char*>(&word), 4);
        for (const int entry : entries)
            result.append(reinterpret_cast<const char*>(&entry), 4);
        return result;
    };
    const struct {
        const char* what;
        QByteArray block;
        bool onItem;
        bool onFolder;
    } cases[] = {
        {"a voice", bytes(self, 0, 1, {low}), true, false},
        {"several", bytes(self, 0, 2, {low, low + 1}), true, false},
        {"a bank", bytes(self, 1, 1, {low}), false, true},
        {"a bank and more", bytes(self, 1, 2, {low, low + 1}), false, false},
        {"of another window", bytes(self + 1, 0, 1, {low}), false, false},
        {"a count that wraps in 32 bits", bytes(self, 0, 0x40000001, {low}), false, false},
        {"more than it says", bytes(self, 0, 1, {low, low}), false, false},
        {"none", bytes(self, 0, 0, {}), false, false},
        {"an entry that is not there", bytes(self, 0, 1, {100000}), false, false},
        {"a negative entry", bytes(self, 1, 1, {-1}), false, false},
        {"too short", QByteArray("ab"), false, false},
    };
    const int place = target(secondBank, 20);
    // Voices may be dropped on an item only and a bank on a folder only, so no block is accepted
    // by both. Blocks of a right length can still fail, by their window or by an entry that the
    // list does not have.
    for (const auto& [what, block, onItem, onFolder] : cases) {
        QMimeData data;
        data.setData("application/x-drevan-unit_kv-import", block);
        Qt::DropAction action = Qt::IgnoreAction;
        EXPECT_EQ(banks.list().itemDragCheck(place, data, action), onItem) << what;
        EXPECT_EQ(banks.list().folderDragCheck(place, data, action), onFolder) << what;
    }

    // In the bank view "High" follows "Low", so low + 1 is "High", and a drop at place 20 must
    // bring it to 21.
    const ImportBlock block{self, false, {low, low + 1}};
    const std::unique_ptr<QMimeData> data(block.toMimeData());
    Qt::DropAction action = Qt::IgnoreAction;
    EXPECT_TRUE(banks.list().itemDropHandler(place, *data, action));
    EXPECT_EQ(action, Qt::CopyAction);
    EXPECT_TRUE(waitUntil([&] { return nameAt(secondBank, 21) == "32:256:High"; }));
    EXPECT_EQ(nameAt(secondBank, 20), "0:32:Low");
}
