#pragma once

#include <atomic>
#include <memory>

#include <QList>
#include <QPointer>
#include <QTimer>

#include "app_server/marshall_event.h"
#include "include/device_address.h"
#include "include/memory_interface.h"
#include "include/transfer_types.h"
#include "model_service/model_service_qobject.h"
#include "utilities/document.h"

class QMessageBox;
class ActiveSenseRequest;
class CTimerThread;
class EditorMemory;

// The application object of a memory interface. Whatever happens in the framework is told from here, by signal name,
// to pages and add-ons. It is also the document that people open and save, and it owns the timers that tell when the
// device has gone, when a bulk dump stays away, and when a new undo step begins.
class KV_API ZebQObject : public ModelServiceQObject, public NS_Utilities::TDocuSaveLoad {
    Q_OBJECT

public:
    explicit ZebQObject(EditorMemory& memory);
    ~ZebQObject() override;

    EditorMemory& memory() const { return m_memory; }
    void initialize(); // on the GUI thread

    // application_signals.cpp. The bulk signals reach the GUI thread whoever emits them, the others stay on the thread
    // of the caller.
    void emitUpdateUndoRedoStatus();
    void emitPerformedUndoRedo(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses);
    void emitBeforeTypeChange();
    void emitCancelCompare();
    void emitCancelLibrary();
    void emitVoiceChanged(int part);
    void emitVoicesReceived();
    void emitDeviceSoundChanged();
    void emitMeterLevelReceived(int length, unsigned char* message);
    void emitSelfCompare(bool on);
    void emitWaitBulk(bool waiting);
    void emitNoteOn(int channel, int note, int velocity);
    void emitNoteOff(int channel, int note, int velocity);
    void emitNoteAllOff();
    void emitMenuBarEnabled(bool enabled);
    void emitSyncDialogStart();
    void emitSyncDialogRestart();
    void emitModeChanging(bool changing);
    void emitBulkTypeChange(Bulk::BulkType type);
    void emitBulkProgress(int percent);
    void emitBulkError(Bulk::Error error);
    void emitBulkEnd(bool completed);
    void tellOfDamagedSound(const ZebEditorMidi::Address& sound); // to the user
    // Whether people want to lose these voices.
    bool askToReplaceVoices(const QStringList& ofEditor, const QStringList& ofDevice);
    bool askToReplacePartVoice(int part);
    // What has become of the copy "Before Start" is told, too: why it isn't there, or nothing when it is.
    bool askToReplaceOwn(const QStringList& own, const QString& faultOfCopy, const QString& howToKeep = {});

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

signals:
    void performedUndoRedo(bool undo, QList<IMemAPI::TSingleBaseAddress> addresses);
    void updateUndoRedoStatus();
    void beforeTypeChange();
    void cancelCompare();
    void cancelLibrary();
    void bulkTypeChange(Bulk::BulkType type);
    void bulkProgress(int percent);
    void bulkError(Bulk::Error error);
    void bulkEnd(bool completed);
    void waitBulk(bool waiting);
    void voiceChanged(int part);
    void voicesReceived();     // into the user's banks, or their favourite marks
    void deviceSoundChanged(); // and the editor did not follow
    void meterLevelReceived(int length, BYTE* message);
    void selfCompare(bool on);
    void selfAudition(bool on);
    void selfJob(bool on);
    void disableMenuBar();
    void enableMenuBar();
    void syncOffered(); // it begins, or people are asked
    void syncDialogStart();
    void syncDialogRestart();
    void noteOn(int channel, int note, int velocity);
    void noteOff(int channel, int note, int velocity);
    void noteAllOff();
    void modeChanging(bool changing);

private:
    void endPresenceCheck();
    void tellBulkEnd(bool completed);
    bool askToReplace(const QString& replaced, const QString& advice = {});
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
