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

// What DSL_loadTest answers for data that are of the right kind, but damaged.
inline constexpr HRESULT damagedDocument = static_cast<HRESULT>(0x80070570);

// A document that people open and save: knows whether it was changed and under which name it is kept,
// and asks what has to be asked. The derived class knows what is inside.
//
// The registered extensions are the kinds of documents, counted from 0. Kind 0 is the document's own;
// the others can be read too. Results are 0 for success, E_ABORT when the user cancelled.
class KV_API TDocuSaveLoad {
public:
    virtual ~TDocuSaveLoad() = default;

    virtual QString DSL_moduleName() = 0;
    virtual HRESULT DSL_newSession() = 0;
    virtual HRESULT DSL_save(QWidget* parent, int argument);
    virtual HRESULT DSL_okToLoad(QWidget* parent, int argument, QFile& file);
    virtual HRESULT DSL_load(QWidget* parent, int argument);
    virtual HRESULT DSL_saveAs(QWidget* parent, int argument);
    virtual bool DSL_documentDirty() { return dirty; }
    virtual bool DSL_hasOwnChanges() { return DSL_documentDirty(); } // without what people only try out
    virtual void DSL_noteUnchanged() {} // as it is now; a derived class can see later whether it is so again
    virtual bool DSL_documentSaved() { return saved; }
    virtual HRESULT DSL_saveViaStream(QDataStream& stream, int kind) = 0;
    virtual HRESULT DSL_loadViaStream(QDataStream& stream, int kind) = 0;
    virtual HRESULT DSL_loadTest(QDataStream& stream, int kind); // a failure: another kind of data, or damagedDocument
    virtual void DSL_eraseCurrentDocument(int kind) = 0;
    virtual void DSL_updateDocumentStatus(QString& path) = 0; // the document now lives at "path"
    virtual bool DSL_isCopy(const QString&) { return false; } // that was made by itself, and doesn't stay
    virtual void DSL_takeCopy() {}                            // as a new document; it has been loaded
    virtual const char* DSL_hostAppName() = 0;
    virtual QString DSL_documentKind() { return {}; }

    // As DSL_load, for a document that is already chosen.
    HRESULT DSL_loadFile(QWidget* parent, int argument, const QString& path);

    void DSL_setDocumentDirty(bool isDirty);
    QString DSL_documentPath() const;  // empty when it lies in no file
    QString DSL_documentTitle() const; // its name without the folder
    // Tells what its file held when it was last read or written here, so that nobody replaces what came from elsewhere
    // unasked. Empty when nobody knows.
    const QByteArray& DSL_fileHash() const { return fileHash; }
    void DSL_setFileHash(const QByteArray& hash); // the document is as the file was then
    // People have chosen another multi since, or a transfer has replaced what only the editor had, or may be doing it.
    virtual bool DSL_hasOtherMulti() { return hasOtherMulti; }
    void DSL_noteOtherMulti() { hasOtherMulti = true; }
    bool DSL_isLoading() const { return isLoading; } // the present document is about to go
    std::function<void()> DSL_statusChanged;         // called when it may have another path, or be changed or saved

    // The folder that the file dialogs start in, with a slash at its end. Any path inside will do to set it.
    void DSL_setWorkingDirectry(const QString& path);
    QString DSL_getWorkingDirectry();

    // Tells the user why a file that isn't opened as a document can't be read. tested: what a test of its data
    // answered.
    void DSL_tellFault(QWidget* parent, const QString& path, HRESULT tested);

    // Whether a document's mark, texts joined by ";", names this kind, or a version that "version" can read.
    bool DSL_checkFileFormat(const QString& kind, const QVariant& mark);
    bool DSL_checkFileFormat(const float& version, const QVariant& mark);

protected:
    void DSL_setDocumentSaved(bool isSaved) { saved = isSaved; }
    QString DSL_documentName(); // gives a new document its name
    HRESULT DSL_discardCurrentDocument(QWidget* parent, int argument);
    // Documents of the kind may also have the other extension.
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
    Flags present(); // also of what is still being typed
    void restore(Flags before);

    bool dirty = false;
    bool saved = false;
    QByteArray fileHash;
    bool hasOtherMulti = false;
    bool isLoading = false;
    QStringList extensions;
    QStringList otherExtensions; // of the same kinds; mostly empty
    QStringList descriptions;
    int untitledCounter = 1;
    QString workingDirectory;
};

} // namespace NS_Utilities
