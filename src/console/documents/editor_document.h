#pragma once

#include <atomic>

#include <QByteArrayList>
#include <QHash>

#include "com/api.h"
#include "console/documents/before_start.h"
#include "console/documents/document_data.h"
#include "utilities/document.h"

class NamedValues;

// The editor as the document that the user opens and saves. It has changes if the editor's sounds differ from those of
// its file. So nothing has to report a change, and nothing has to take it back.
class KV_API EditorDocument : public NS_Utilities::TDocuSaveLoad {
public:
    explicit EditorDocument(EditorCore& core);

    bool isNewSession() const { return m_newSession; } // neither saved nor loaded nor fetched yet
    bool isUntouched() const;                          // a new session without any edit
    void endNewSession() { m_newSession = false; }

    // Compares the document with its file. Sets the document's edit flag if they differ, and clears all edit flags if
    // not. Call it when the sounds may be as in the file again.
    void updateEditFlags();
    void showMode(int mode); // Shows this mode, which is no edit.

    // Copies all that the editor has into the folder "Before Start". A thread writes the copy. False: the sounds can't
    // be read.
    bool keepCopy();
    // Waits until the last copy is written. Returns why that has failed, or an empty text.
    QString faultOfCopy() { return m_copies.faultOfLast(); }

    // A project of the host holds the preferences and, from there to its end, the document. The operations are those of
    // the memory interface.
    HRESULT saveProject(QDataStream& stream);
    HRESULT loadProject(QDataStream& stream);
    void noteProjectSaved();

    QString DSL_moduleName() override;
    const char* DSL_hostAppName() override;
    HRESULT DSL_newSession() override;
    bool DSL_documentDirty() override;
    bool DSL_hasOwnChanges() override;
    void DSL_noteUnchanged() override;
    QByteArray DSL_savedContent() override;
    void DSL_setSavedContent(const QByteArray& content) override;
    QByteArray DSL_hashOfProject() override;
    HRESULT DSL_saveViaStream(QDataStream& stream, int kind) override;
    HRESULT DSL_loadTest(QDataStream& stream, int kind) override;
    HRESULT DSL_loadViaStream(QDataStream& stream, int kind) override;
    void DSL_eraseCurrentDocument(int kind) override;
    void DSL_updateDocumentStatus(QString& path) override;
    std::function<void()> DSL_copy() override;
    bool DSL_isCopy(const QString& path) override;
    void DSL_takeCopy() override;
    bool DSL_hasOtherMulti() override;

protected:
    // A fetch replaces sounds and settings of the document.
    virtual bool isFetching() const = 0;
    virtual void abandonFetches() = 0;

    EditorCore& m_core;

private:
    void leaveSounds();
    HRESULT saveSettings(QDataStream& stream);
    void clearAllEditFlags();
    bool isInFile(const QByteArrayList& sounds) const;
    QByteArrayList ownHashes();
    void noteInFile(const QByteArrayList& sounds);

    NamedValues& m_memory;
    ComparedSounds m_sounds;
    // The hashes of the sounds (ComparedSounds) in each document that was read or written here, by the hash of its
    // file. For a document without a file, that hash is empty.
    QHash<QByteArray, QByteArrayList> m_soundsOfFiles;
    // Hashes of the user's own sounds at the last save. During a choice, the file gets the chosen sound in their place.
    QByteArrayList m_ownReplacedInFile;
    std::atomic<bool> m_newSession = true;
    BeforeStart::Writer m_copies;
};
