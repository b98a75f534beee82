#include "utilities/document.h"

#include <QDataStream>
#include <QDir>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>
#include <QVariant>

#include "dialog_script.h"
#include "support/full_disk.h"
#include "utilities/edit/line_edit.h"
#include "utilities/file_replacement.h"

using NS_Utilities::TDocuSaveLoad;

namespace {

// Keeps its content as it stands in the file.
class Song : public TDocuSaveLoad {
public:
    Song()
    {
        DSL_registerExtension(".K1D", "Songs");
        DSL_registerExtension(".X0A", "Old songs", ".Y0A");
    }

    QString DSL_moduleName() override { return "Module"; }
    HRESULT DSL_newSession() override { return S_OK; }
    const char* DSL_hostAppName() override { return "Host"; }
    void DSL_eraseCurrentDocument(int) override { content.clear(); }
    HRESULT DSL_loadTest(QDataStream&, int) override { return testResult; }
    void DSL_updateDocumentStatus(QString& path) override
    {
        documentName = path;
        DSL_setDocumentDirty(false);
        DSL_setDocumentSaved(true);
    }

    HRESULT DSL_saveViaStream(QDataStream& stream, int) override
    {
        stream.writeRawData(content, content.size());
        return saveResult;
    }

    HRESULT DSL_loadViaStream(QDataStream& stream, int kind) override
    {
        content = stream.device()->readAll();
        loadedKind = kind;
        return loadResult;
    }

    using TDocuSaveLoad::DSL_documentName;
    using TDocuSaveLoad::DSL_setDocumentSaved;

    QByteArray content = "new";
    HRESULT saveResult = S_OK;
    HRESULT testResult = S_OK;
    HRESULT loadResult = S_OK;
    int loadedKind = -1;
};

class Documents : public testing::Test {
protected:
    Documents() { song.DSL_setWorkingDirectry(path("")); }

    QString path(const QString& name) const { return folder.path() + '/' + name; }
    static QString overwriteQuestion(const QString& file)
    {
        return QStringLiteral("A file called %1 already exists.\r\nDo you want to overwrite it?").arg(file);
    }
    QStringList files() const { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden); }

    void write(const QString& name, const QByteArray& bytes) const
    {
        QFile file(path(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }

    QByteArray read(const QString& name) const
    {
        QFile file(path(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("missing");
    }

    void open(const QString& name)
    {
        script.choose(path(name));
        ASSERT_EQ(song.DSL_load(nullptr, 0), S_OK);
    }

    QTemporaryDir folder;
    Song song;
    DialogScript script;
};

} // namespace

TEST_F(Documents, AnOpenedDocumentIsSavedUnderItsOwnPath)
{
    for (const QString name : {"song.k1d", "Song.v2.K1D"}) {
        write(name, "old");
        ASSERT_TRUE(QFile::setPermissions(path(name), QFile::ReadOwner | QFile::WriteOwner));
        const auto permissions = QFile::permissions(path(name));
        open(name);
        EXPECT_EQ(song.content, "old");
        EXPECT_EQ(song.loadedKind, 0);
        song.content = "changed";
        EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
        EXPECT_EQ(read(name), "changed");
        EXPECT_EQ(QFile::permissions(path(name)), permissions);
    }
    EXPECT_EQ(files().size(), 2);
}

// A clock that runs just then would keep a document without its name, and so would the end of the program.
TEST_F(Documents, StayWholeUntilTheNextOneTakesTheirPlace)
{
    write("old.K1D", "old");
    write("new.K1D", "new");
    open("old.K1D");
    QByteArray seen;
    QTimer::singleShot(0, [&] { seen = song.content; });
    EXPECT_EQ(song.DSL_loadFile(nullptr, 0, path("new.K1D")), S_OK);
    EXPECT_EQ(seen, "old");
    EXPECT_EQ(song.content, "new");
}

TEST_F(Documents, HoldWhatIsStillBeingTyped)
{
    write("song.K1D", "old");
    open("song.K1D");
    QWidget window;
    QWidget other;
    NS_Utilities::CCustomLineEdit field(&window, "field");
    QObject::connect(&field, &NS_Utilities::CCustomLineEdit::focusOut, [&] { song.content = field.text().toUtf8(); });
    for (QWidget* active : {&window, &other}) {
        window.show();
        window.activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
        field.setFocus();
        QTest::keyClicks(&field, "new");
        active->show();
        active->activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(active));
        EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
        EXPECT_EQ(read("song.K1D"), field.text().toUtf8());
    }
}

TEST_F(Documents, TheKindComesFromTheChosenFile)
{
    for (const QString name : {"old.x0a", "older.Y0A"}) {
        write(name, "bytes");
        song.loadedKind = -1;
        open(name); // the dialog's filter is that of kind 0
        EXPECT_EQ(song.loadedKind, 1);
        EXPECT_FALSE(song.DSL_documentSaved());
    }
}

TEST_F(Documents, TheOldDocumentStaysWhenSavingFails)
{
    write("song.K1D", "old");
    open("song.K1D");
    song.content = "half a song";
    song.saveResult = E_FAIL;
    script.press(QStringLiteral("'%1' save operation failed.\n").arg(path("song.K1D")), QMessageBox::Ok);
    EXPECT_EQ(song.DSL_save(nullptr, 0), E_FAIL);
    EXPECT_EQ(read("song.K1D"), "old");
    EXPECT_EQ(files(), QStringList("song.K1D"));
    EXPECT_TRUE(song.DSL_documentDirty());
    EXPECT_FALSE(song.DSL_documentSaved());

    write("other.K1D", "other");
    const QString question = "Save changes to " + path("song.K1D") + "?";
    script.press(question, QMessageBox::Yes).cancel();
    EXPECT_EQ(song.DSL_loadFile(nullptr, 0, path("other.K1D")), E_ABORT);
    script.press(question, QMessageBox::Yes)
        .press(QStringLiteral("'%1' save operation failed.\n").arg(path("song.K1D")), QMessageBox::Ok);
    EXPECT_EQ(song.DSL_loadFile(nullptr, 0, path("other.K1D")), E_FAIL);
    EXPECT_EQ(song.content, "half a song");
}

TEST_F(Documents, AFullDiskIsAFailure)
{
    write("song.K1D", "old");
    open("song.K1D");
    for (const int size : {100'000, 10'001}) {
        const FullDisk disk(10'000);
        song.content = QByteArray(size, 'x');
        song.DSL_setDocumentSaved(true);
        script.press(QStringLiteral("'%1' save operation failed.\nFile too large.").arg(path("song.K1D")),
                     QMessageBox::Ok);
        EXPECT_LT(song.DSL_save(nullptr, 0), 0);
    }
    EXPECT_EQ(read("song.K1D"), "old");
    EXPECT_EQ(files(), QStringList("song.K1D"));
    EXPECT_TRUE(song.DSL_documentDirty());
}

TEST_F(Documents, WhatAKilledProgramLeftGoesWithTheNextSave)
{
    write("song.K1D", "old");
    open("song.K1D");
    const auto all = [&] { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden); };
    QStringList left;
    {
        NS_Utilities::FileReplacement killed(path("song.K1D"));
        ASSERT_TRUE(killed.open());
        left = all();
    }
    ASSERT_EQ(left.size(), 2);
    write(left.first(), "half a so");
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
    EXPECT_EQ(all(), QStringList("song.K1D"));
}

TEST_F(Documents, OnlyTheSystemLimitsThePath)
{
    const QString folderName = QString(200, 'f') + '/' + QString(200, 'g');
    ASSERT_TRUE(QDir(folder.path()).mkpath(folderName));
    const QString longest = folderName + '/' + QString(251, 'n');
    script.choose(path(longest));
    for (const QByteArray content : {"new", "changed"}) {
        song.content = content;
        EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
        EXPECT_EQ(read(longest + ".K1D"), content);
    }
    const QString tooLong = path(longest + 'n');
    script.choose(tooLong).press(QStringLiteral("'%1.K1D' save operation failed.\nFile name too long.").arg(tooLong),
                                 QMessageBox::Ok);
    EXPECT_EQ(song.DSL_saveAs(nullptr, 0), E_FAIL);
}

TEST_F(Documents, WhatCannotBeWrittenTellsTheReason)
{
    QString gone = path("gone/song.K1D");
    song.DSL_updateDocumentStatus(gone);
    script.press(QStringLiteral("Could not open '%1' for writing:\r\nNo such file or directory.").arg(gone),
                 QMessageBox::Ok);
    EXPECT_EQ(song.DSL_save(nullptr, 0), E_FAIL);

    const QString taken = path("taken.K1D");
    ASSERT_TRUE(QDir(taken).mkpath("."));
    script.choose(path("taken"))
        .press(overwriteQuestion(taken), QMessageBox::Yes)
        .press(QStringLiteral("Document \"%1\" not saved.\nIs a directory.").arg(taken), QMessageBox::Ok);
    EXPECT_EQ(song.DSL_saveAs(nullptr, 0), E_FAIL);
}

TEST_F(Documents, AChosenNameGetsTheExtension)
{
    ASSERT_TRUE(QDir(folder.path()).mkdir("a.b") && QDir(folder.path()).mkdir("a.2"));
    const std::pair<QString, QString> names[] = {
        {"song", "song.K1D"},         {"old.y0a", "old.K1D"},           {"lower.k1d", "lower.k1d"},
        {"a.b/file", "a.b/file.K1D"}, {"Live 2.0", "Live 2.0.K1D"},     {"Live 2.1", "Live 2.1.K1D"},
        {"a.2/file", "a.2/file.K1D"}, {"Live 2.2.X0A", "Live 2.2.K1D"}, {"end.", "end.K1D"},
        {"No. 1", "No. 1.K1D"},       {"No. 2", "No. 2.K1D"},           {"Mr. Smith", "Mr. Smith.K1D"},
        {"J.Bach", "J.Bach.K1D"},     {"blanks ", "blanks.K1D"},        {"and so on...", "and so on....K1D"},
    };
    for (const auto& [chosen, written] : names) {
        script.choose(path(chosen));
        EXPECT_EQ(song.DSL_saveAs(nullptr, 0), S_OK);
        EXPECT_EQ(read(written), "new") << qPrintable(written);
        EXPECT_EQ(song.DSL_documentName(), path(written));
    }
    script.choose(path("  ")).press(overwriteQuestion(song.DSL_documentName()), QMessageBox::Yes);
    EXPECT_EQ(song.DSL_saveAs(nullptr, 0), S_OK); // under the name that is proposed, instead of in a hidden file
}

TEST_F(Documents, OverwritingIsAsked)
{
    write("song.K1D", "old");
    const QString question = overwriteQuestion(path("song.K1D"));
    script.choose(path("song")).press(question, QMessageBox::No).choose(path("song")).pressReturn(question).cancel();
    EXPECT_EQ(song.DSL_save(nullptr, 0), E_ABORT);
    EXPECT_EQ(read("song.K1D"), "old");

    script.choose(path("song")).press(question, QMessageBox::Yes);
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
    EXPECT_EQ(read("song.K1D"), "new");
}

TEST_F(Documents, WhatAnotherComputerHasWrittenIsReplacedOnlyWhenPeopleWantIt)
{
    write("song.K1D", "old");
    open("song.K1D");
    const auto save = [&](const QByteArray& content) {
        song.content = content;
        return song.DSL_save(nullptr, 0);
    };
    EXPECT_EQ(save("mine"), S_OK);
    EXPECT_EQ(save("mine too"), S_OK);
    QString question = QStringLiteral("%1 has been changed elsewhere since it was last opened or saved here.\r\n"
                                      "Do you want to overwrite it?")
                           .arg(path("song.K1D"));
    write("song.K1D", "theirs");
    script.press(question, QMessageBox::No).choose(path("other"));
    EXPECT_EQ(save("mine"), S_OK);
    EXPECT_EQ(read("song.K1D"), "theirs");
    EXPECT_EQ(read("other.K1D"), "mine");

    write("other.K1D", "theirs");
    script.pressReturn(question.replace("song", "other")).cancel();
    EXPECT_EQ(save("mine"), E_ABORT);
    script.press(question, QMessageBox::Yes);
    EXPECT_EQ(save("mine"), S_OK);
    ASSERT_TRUE(QFile::remove(path("other.K1D")));
    EXPECT_EQ(save("mine"), S_OK);
    EXPECT_EQ(read("other.K1D"), "mine");
}

TEST_F(Documents, LoseTheirMultiToAnotherOneOnlyWhenPeopleWantIt)
{
    QString file = path("song.K1D");
    const QString isOther = file + " may still have sounds or settings that were replaced here.\r\n";
    const QString isChanged = file + " has been changed elsewhere since it was last opened or saved here.\r\n";
    const QString question = "Do you want to overwrite it?";
    write("song.K1D", "old");
    open("song.K1D");
    song.DSL_noteOtherMulti();
    song.DSL_setDocumentDirty(true);
    script.pressReturn("Save changes to " + file + "?").pressReturn(isOther + question).cancel();
    EXPECT_EQ(song.DSL_load(nullptr, 0), E_ABORT);
    EXPECT_EQ(read("song.K1D"), "old");

    Song next; // after a start
    next.DSL_setFileHash(song.DSL_fileHash());
    next.DSL_noteOtherMulti();
    next.DSL_updateDocumentStatus(file);
    script.press(isOther + question, QMessageBox::Yes);
    EXPECT_EQ(next.DSL_save(nullptr, 0), S_OK);
    EXPECT_EQ(next.DSL_save(nullptr, 0), S_OK);

    script.press(isChanged + isOther + question, QMessageBox::No).choose(path("other"));
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
    song.DSL_noteOtherMulti();
    open("song.K1D");
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
}

TEST_F(Documents, CancellingLeavesTheDocumentAsItWas)
{
    write("song.K1D", "old");
    open("song.K1D");
    song.DSL_setDocumentDirty(true);
    const QString question = "Save changes to " + path("song.K1D") + "?";

    script.press(question, QMessageBox::Cancel);
    EXPECT_EQ(song.DSL_load(nullptr, 0), E_ABORT);
    script.press(question, QMessageBox::No).cancel();
    EXPECT_EQ(song.DSL_load(nullptr, 0), E_ABORT);
    script.cancel();
    EXPECT_EQ(song.DSL_saveAs(nullptr, 0), E_ABORT);
    write("other.K1D", "not a song");
    song.testResult = E_FAIL;
    script.press(question, QMessageBox::No)
        .choose(path("other.K1D"))
        .press(QStringLiteral("'%1' can't be read here. It holds another kind of data.").arg(path("other.K1D")),
               QMessageBox::Ok);
    EXPECT_EQ(song.DSL_load(nullptr, 0), E_FAIL);

    EXPECT_TRUE(song.DSL_documentDirty());
    EXPECT_TRUE(song.DSL_documentSaved());
    EXPECT_EQ(song.content, "old");
    EXPECT_EQ(song.DSL_documentName(), path("song.K1D"));
}

TEST_F(Documents, ANewDocumentIsNeverTakenForSaved)
{
    script.choose(path("song"));
    ASSERT_EQ(song.DSL_save(nullptr, 0), S_OK);
    EXPECT_EQ(song.DSL_documentTitle(), "song.K1D");
    QString noName;
    song.DSL_updateDocumentStatus(noName); // a new session
    song.DSL_setDocumentSaved(false);
    EXPECT_EQ(song.DSL_documentTitle(), "Untitled 2");

    script.cancel().cancel();
    EXPECT_EQ(song.DSL_save(nullptr, 0), E_ABORT);
    EXPECT_EQ(song.DSL_save(nullptr, 0), E_ABORT);
    EXPECT_EQ(song.DSL_documentName(), "Untitled 2");
}

TEST_F(Documents, AMissingFileIsReported)
{
    QWidget window;
    NS_Utilities::CCustomLineEdit field(&window, "field"); // what is typed there is the only change
    QObject::connect(&field, &NS_Utilities::CCustomLineEdit::focusOut, [&] { song.DSL_setDocumentDirty(true); });
    field.setFocus();
    script.press("Save changes to Untitled 1?", QMessageBox::No)
        .press(QStringLiteral("Could not open '%1' for reading:\nNo such file or directory.").arg(path("none.K1D")),
               QMessageBox::Ok);
    EXPECT_EQ(song.DSL_loadFile(nullptr, 0, path("none.K1D")), E_FAIL);
    EXPECT_EQ(song.content, "new");
    EXPECT_TRUE(song.DSL_documentDirty());
}

TEST_F(Documents, WhatCannotBeReadIsCalledByNameAndReason)
{
    write("song.K1D", "song");
    write("empty.K1D", "");
    const struct {
        QString file;
        HRESULT testResult, loadResult;
        QString text;
    } cases[] = {
        {path("song.K1D"), E_FAIL, S_OK, "'%1' can't be read here. It holds another kind of data."},
        {path("song.K1D"), NS_Utilities::damagedDocument, S_OK, "'%1' is damaged."},
        {path("empty.K1D"), E_FAIL, S_OK, "'%1' is empty."},
        {"/proc/self/mem", E_FAIL, S_OK, "Could not open '%1' for reading:\nInput/output error."},
        {folder.path(), E_FAIL, S_OK, "Could not open '%1' for reading:\nfile to open is a directory."},
        {path("song.K1D"), S_OK, E_FAIL, "'%1' load operation failed.\n"},
    };
    for (const auto& one : cases) {
        song.testResult = one.testResult;
        song.loadResult = one.loadResult;
        script.press(QString(one.text).replace("%1", one.file), QMessageBox::Ok);
        EXPECT_EQ(song.DSL_loadFile(nullptr, 0, one.file), E_FAIL);
        if (one.testResult == S_OK)
            continue;
        script.press(QString(one.text).replace("%1", one.file), QMessageBox::Ok);
        song.DSL_tellFault(nullptr, one.file, one.testResult);
    }
}

// Some desktops tell capitals from small letters.
TEST_F(Documents, BothSpellingsOfAnExtensionAreOffered)
{
    script.choose(path("song"), {"Songs (*.K1D *.k1d)"});
    EXPECT_EQ(song.DSL_save(nullptr, 0), S_OK);
    script.choose(path("song.K1D"), {"Songs (*.K1D *.k1d)", "Old songs (*.X0A *.x0a *.Y0A *.y0a)"});
    EXPECT_EQ(song.DSL_load(nullptr, 0), S_OK);
}

TEST_F(Documents, TheWorkingDirectoryExists)
{
    song.DSL_setWorkingDirectry(path("song.K1D"));
    EXPECT_EQ(song.DSL_getWorkingDirectry(), path(""));
    for (const QString wrong : {"relative/song", "/no/such/folder/song"}) {
        song.DSL_setWorkingDirectry(wrong);
        EXPECT_EQ(song.DSL_getWorkingDirectry(), QDir::homePath() + '/');
    }
}

TEST_F(Documents, MarksNameKindAndVersion)
{
    const QVariant mark = "mark;2.5;x;song";
    EXPECT_TRUE(song.DSL_checkFileFormat("song", mark));
    EXPECT_FALSE(song.DSL_checkFileFormat("Song", mark));
    EXPECT_FALSE(song.DSL_checkFileFormat("song", "2.5;song"));
    for (const auto& [version, accepted] : {std::pair{2.7f, true}, {2.5f, true}, {2.4f, false}, {3.0f, false}})
        EXPECT_EQ(song.DSL_checkFileFormat(version, mark), accepted) << version;
}
