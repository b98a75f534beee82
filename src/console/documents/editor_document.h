#pragma once

#include <atomic>

#include <QByteArray>

#include "com/api.h"
#include "utilities/document.h"

class NamedValues;
struct EditorCore;

// The editor as the document that the user opens and saves. It knows what the document's file has, and so what was
// edited since.
class KV_API EditorDocument : public NS_Utilities::TDocuSaveLoad {
public:
    explicit EditorDocument(EditorCore& core);

    bool isNewSession() const { return m_newSession; } // neither saved nor loaded yet
    bool isUntouched() const;                          // a new session without any edit
    void endNewSession() { m_newSession = false; }

    // Clears all marks of edits. If undo or a transfer brings these sounds back later, the marks are cleared again.
    // Pass none if the sounds are in no file.
    void clearAllEditFlags(const QByteArray& uneditedSounds = {});
    void unmarkUneditedSounds(); // Clears all marks of edits if the sounds are the unedited ones again.
    void showMode(int mode);     // Shows this mode, which is no edit.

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
    HRESULT DSL_saveViaStream(QDataStream& stream, int kind) override;
    HRESULT DSL_loadTest(QDataStream& stream, int kind) override;
    HRESULT DSL_loadViaStream(QDataStream& stream, int kind) override;
    void DSL_eraseCurrentDocument(int kind) override;
    void DSL_updateDocumentStatus(QString& path) override;
    bool DSL_isCopy(const QString& path) override;
    void DSL_takeCopy() override;
    bool DSL_hasOtherMulti() override;

protected:
    // A fetch replaces sounds and settings of the document.
    virtual bool isFetching() const = 0;
    virtual void abandonFetches() = 0;

    EditorCore& m_core;

private:
    void leaveDevice();
    QByteArray soundsForFile();

    NamedValues& m_memory;
    QByteArray m_streamedSounds; // sounds of the last save or load, until it has succeeded
    QByteArray m_uneditedSounds;
    std::atomic<bool> m_newSession = true;
};
