#pragma once

#include <atomic>

#include <QByteArray>

#include "com/api.h"
#include "utilities/document.h"

class NamedValues;
struct EditorCore;

// The editor as the document that people open and save. It knows what the document's file has, and so what counts as
// edited since.
class KV_API EditorDocument : public NS_Utilities::TDocuSaveLoad {
public:
    explicit EditorDocument(EditorCore& core);

    bool isNewSession() const { return m_newSession; } // neither saved nor loaded yet
    bool isUntouched() const;                          // and nobody has made anything in it
    void endNewSession() { m_newSession = false; }

    // Undo and transfers can bring the sounds back that count as unedited from now on. Empty when nobody knows what is
    // in a file.
    void clearAllEditFlags(const QByteArray& uneditedSounds = {});
    void unmarkUneditedSounds();  // the marks go as after saving when everything is as it was then
    void noteModeShown(int mode); // which is no edit

    // A project of the host holds the preferences and, from there to its end, the document. As the memory interface has
    // them.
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
    // Transfers can replace what the document has.
    virtual bool isFetching() const = 0;
    virtual void abandonFetches() = 0;

    EditorCore& m_core;

private:
    void leaveDevice();
    QByteArray soundsForFile();

    NamedValues& m_memory;
    QByteArray m_streamedSounds; // written or read last, but nobody knows yet whether all went well
    QByteArray m_uneditedSounds;
    std::atomic<bool> m_newSession = true;
};
