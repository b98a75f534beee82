#pragma once

#include <atomic>
#include <memory>

#include <QPointer>
#include <QTimer>

#include "app_server/marshall_event.h"
#include "console/foundation/editor_signals.h"
#include "include/device_address.h"
#include "utilities/document.h"

class QMessageBox;
class ActiveSenseRequest;
class CTimerThread;
class EditorMemory;

// The application object of a memory interface. It is also the document that people open and save, and it owns the
// timers that tell when the device has gone, when a bulk dump stays away, and when a new undo step begins.
class KV_API ZebQObject : public EditorSignals, public NS_Utilities::TDocuSaveLoad {
    Q_OBJECT

public:
    explicit ZebQObject(EditorMemory& memory);
    ~ZebQObject() override;

    EditorMemory& memory() const { return m_memory; }
    void initialize(); // on the GUI thread

    // They reach the GUI thread whoever emits them.
    void emitBulkTypeChange(Bulk::BulkType type);
    void emitBulkProgress(int percent);
    void emitBulkError(Bulk::Error error);
    void emitBulkEnd(bool completed);
    void tellOfDamagedSound(const ZebEditorMidi::Address& sound); // to the user

    void startUndoTimer();
    void setAnswerTime(int milliseconds); // after which a transfer fails
    void startBulkTimer();
    void stopBulkTimer();
    void endBulkTimer();        // for good
    void startHeartBeatTimer(); // the device is there
    void stopHeartBeatTimer();
    void devicePortsLost(); // the device has been unplugged
    void goOffline();
    bool isBulkError() const { return m_pendingBulkError != Bulk::NoError; }
    bool isBulkTransmitting() const;
    bool isNewSession() const { return m_newSession; } // neither saved nor loaded yet
    bool isUntouched() const;                          // and nobody has made anything in it
    void endNewSession() { m_newSession = false; }

    void beginModeChange();
    // Undo can bring the sounds back that count as unedited from now on. Empty when nobody knows what is in a file.
    void clearAllEditFlags(const QByteArray& uneditedSounds = {});
    void clearInsEffArpSw();
    void initialAllCompareData();

    bool eventFilter(QObject* object, QEvent* event) override;

    // documents/document_commands.cpp
    QByteArray soundsForFile();
    void unmarkUneditedSounds();
    QString DSL_moduleName() override;
    const char* DSL_hostAppName() override;
    HRESULT DSL_newSession() override;
    bool DSL_documentDirty() override;
    HRESULT DSL_saveViaStream(QDataStream& stream, int kind) override;
    HRESULT DSL_loadTest(QDataStream& stream, int kind) override;
    HRESULT DSL_loadViaStream(QDataStream& stream, int kind) override;
    void DSL_eraseCurrentDocument(int kind) override;
    void DSL_updateDocumentStatus(QString& path) override;
    bool DSL_isCopy(const QString& path) override;
    void DSL_takeCopy() override;
    bool DSL_hasOtherMulti() override;

public slots:
    void newUndoAction();
    void changingMode(int mode);
    void bulkTimeOut();
    void heartBeatTimeOut();
    void editFlagChanged(int value);
    void callOffPreventOpenSyncDialog();

private:
    void endPresenceCheck();
    void tellBulkEnd(bool completed);
    void postToGuiThread(TMarshallEvent::CallbackWithNumber callback, int number);

    EditorMemory& m_memory;
    std::unique_ptr<QTimer> m_undoTimer;
    std::unique_ptr<ActiveSenseRequest> m_presenceRequests;
    std::unique_ptr<CTimerThread> m_heartBeatTimer;
    std::unique_ptr<CTimerThread> m_bulkTimer;
    std::atomic<int> m_lastBulkProgress = 0;
    std::atomic<int> m_pendingBulkError = Bulk::NoError; // reported off the GUI thread and not told yet
    std::atomic<bool> m_syncsAfterModeChange = false;
    QPointer<QMessageBox> m_damageMessage;
    QByteArray m_streamedSounds; // written or read last, but nobody knows yet whether all went well
    QByteArray m_uneditedSounds;
    std::atomic<bool> m_newSession = true;
    std::atomic<bool> m_heartBeatArmed = false; // one more period was granted already
};
