#pragma once

#include <functional>

#include <QStringList>

#include "com/api.h"
#include "com/fixed_types.h"

class QDataStream;
class QFile;
class QVariant;
class QWidget;

namespace NS_Utilities {

// DSL_loadTest() returns it for data of the right kind that are damaged.
inline constexpr HRESULT damagedDocument = static_cast<HRESULT>(0x80070570);

// A document that the user opens and saves. It knows its path and whether it was changed, and asks before something is
// lost. The derived class knows what is inside.
//
// Each registered extension is a kind of document, counted from 0. Documents are saved as kind 0, and read from all
// kinds. Results are 0 for success, and E_ABORT if the user has cancelled.
class KV_API TDocuSaveLoad {
public:
    virtual ~TDocuSaveLoad() = default;

    virtual QString DSL_moduleName() = 0;
    virtual HRESULT DSL_newSession() = 0;
    virtual HRESULT DSL_save(QWidget* parent, int argument);
    virtual HRESULT DSL_okToLoad(QWidget* parent, int argument, QFile& file);
    virtual HRESULT DSL_load(QWidget* parent, int argument);
    virtual HRESULT DSL_saveAs(QWidget* parent, int argument);
    // Returns the mark of changes. A derived class that can compare the document with its file does that instead.
    virtual bool DSL_documentDirty() { return dirty; }
    virtual bool DSL_hasOwnChanges() { return DSL_documentDirty(); } // Leaves out what the user only tries out.
    virtual void DSL_noteUnchanged() {}                              // From now on, the present state is unchanged.
    // What the document's file has, as far as a derived class needs it to compare. A host keeps it in its project, and
    // gives it back after a restart. Empty: unknown.
    virtual QByteArray DSL_savedContent() { return {}; }
    virtual void DSL_setSavedContent(const QByteArray&) {}
    // Differs from an earlier hash if a project would now be saved with other contents. Empty: unknown.
    virtual QByteArray DSL_hashOfProject() { return {}; }
    virtual bool DSL_documentSaved() { return saved; }
    virtual HRESULT DSL_saveViaStream(QDataStream& stream, int kind) = 0;
    virtual HRESULT DSL_loadViaStream(QDataStream& stream, int kind) = 0;
    virtual HRESULT DSL_loadTest(QDataStream& stream, int kind); // A failure: another kind of data, or damagedDocument.
    virtual void DSL_eraseCurrentDocument(int kind) = 0;
    virtual void DSL_updateDocumentStatus(QString& path) = 0; // The document now has this path.
    // Copies the document as it is now. Call the returned function to save the copy.
    virtual std::function<void()> DSL_copy()
    {
        return [] {};
    }
    // Whether this file is an automatic copy, which will be deleted.
    virtual bool DSL_isCopy(const QString&) { return false; }
    virtual void DSL_takeCopy() {} // A copy was loaded: makes it a new document.
    virtual const char* DSL_hostAppName() = 0;
    virtual QString DSL_documentKind() { return {}; }

    // Does the same as DSL_load(), for a file that is already chosen.
    HRESULT DSL_loadFile(QWidget* parent, int argument, const QString& path);

    void DSL_setDocumentDirty(bool isDirty);
    QString DSL_documentPath() const;  // Empty: it has no file yet.
    QString DSL_documentTitle() const; // The name without the folder.
    // The hash of the file when it was last read or written here. If the file's hash is another one now, the user is
    // asked before a save replaces it. Empty: unknown.
    const QByteArray& DSL_fileHash() const { return fileHash; }
    void DSL_setFileHash(const QByteArray& hash); // Call it when the document is as the file with this hash.
    bool DSL_isFileUnchanged() const;             // Whether the file is there and still has that hash.
    // Whether the user has chosen another multi since the file was last read or written here, or a transfer may have
    // replaced sounds that only the editor had.
    virtual bool DSL_hasOtherMulti() { return hasOtherMulti; }
    void DSL_noteOtherMulti() { hasOtherMulti = true; }
    // Whether the file was missing at the start of the program, such as on a drive that isn't plugged in. The document
    // then counts as changed until it is saved.
    bool DSL_isFileMissing() const { return isFileMissing; }
    void DSL_noteFileMissing() { isFileMissing = true; }
    bool DSL_isLoading() const { return isLoading; } // True: another document is about to replace the present one.
    std::function<void()> DSL_statusChanged;         // Is called when the path or the mark of changes may have changed.

    // The folder where the file dialogs start, with a slash at its end. To set it, give any path inside it.
    void DSL_setWorkingDirectry(const QString& path);
    QString DSL_getWorkingDirectry();

    // Tells the user why a file can't be read. Call it for files that aren't opened as documents, such as those to
    // import from. tested: the result of a test of the data.
    void DSL_tellFault(QWidget* parent, const QString& path, HRESULT tested);

    // Whether a document's mark, which is texts joined by ";", names this kind, or a version that this one can read:
    // the same main version, and not a later one.
    bool DSL_checkFileFormat(const QString& kind, const QVariant& mark);
    bool DSL_checkFileFormat(const float& version, const QVariant& mark);

protected:
    static QByteArray DSL_hashOf(const QByteArray& content); // Returns the hash of a file with this content.
    void DSL_setDocumentSaved(bool isSaved) { saved = isSaved; }
    void DSL_tellStatus();      // Calls DSL_statusChanged.
    QString DSL_documentName(); // Gives a new document its name.
    HRESULT DSL_discardCurrentDocument(QWidget* parent, int argument);
    // other: a second extension for this kind.
    void DSL_registerExtension(const QString& extension, const QString& description, const QString& other = {});
    void DSL_replaceExtension(int index, const QString& extension);

    QString documentName; // the path; empty for a new document

private:
    struct Flags {
        bool dirty;
        bool saved;
    };

    QString untitledName() const;
    QString DSL_prompt() const;
    int DSL_appendExt(QString& path, const QString& selectedFilter);
    int kindOfFilter(const QString& selectedFilter) const;
    int kindOfPath(const QString& path) const;

    QWidget* dialogParent(QWidget* parent);
    QString dialogTitle(QWidget* parent, const QString& fallback);
    void tell(bool serious, QWidget* parent, const QString& text);

    bool mayReplace(QWidget* parent, const QString& path);
    HRESULT chooseSaveFile(QWidget* parent, QString& path, int& kind);
    QString findFault(QFile& file, int kind);
    HRESULT read(QWidget* parent, int argument, QString path, int kind, Flags before);
    Flags present(); // Returns the present marks. First ends all editing of text, so that it counts.
    void restore(Flags before);

    bool dirty = false;
    bool saved = false;
    QByteArray fileHash;
    bool hasOtherMulti = false;
    bool isFileMissing = false;
    bool isLoading = false;
    QStringList extensions;
    QStringList otherExtensions; // the second extension of each kind; mostly empty
    QStringList descriptions;
    int untitledCounter = 1;
    QString workingDirectory;
};

} // namespace NS_Utilities
