#pragma once

#include <memory>

#include <QTimer>

#include "console/documents/editor_document.h"
#include "console/foundation/editor_signals.h"
#include "console/library/editor_core.h"

class EditorMemory;

// The application object of a memory interface: it tells windows and add-ons by signals what happens, and is the
// document that the user opens and saves. Its timers tell when the device has gone, when a transfer gets no answer, and
// when a new undo step begins.
class KV_API ZebQObject : public EditorSignals, public EditorDocument {
    Q_OBJECT

public:
    explicit ZebQObject(EditorMemory& memory);
    ~ZebQObject() override;

    EditorMemory& memory() const { return m_memory; }
    void initialize(); // Call it on the GUI thread.
    bool eventFilter(QObject* object, QEvent* event) override { return m_core.widgetEdits.event(object, event); }
    void startUndoTimer();

    // Whether the device is there:
    void startHeartBeatTimer() { m_core.presence.noteAnswer(); }
    void stopHeartBeatTimer() { m_core.presence.stopWaiting(); }
    void devicePortsLost() { m_core.presence.notePortsLost(); } // it has been unplugged

    // The device's transfers. These signals reach the GUI thread from any thread.
    void emitBulkProgress(int percent) { m_core.transfer.reportProgress(percent); }
    void emitBulkError(Bulk::Error error) { m_core.transfer.fail(error); }
    void emitBulkEnd(bool completed) { m_core.transfer.reportEnd(completed); }
    void startBulkTimer() { m_core.transfer.startTimer(); }
    void stopBulkTimer() { m_core.transfer.stopTimer(); }
    bool isBulkError() const { return m_core.transfer.hasFailed(); }
    bool isBulkTransmitting() const { return !m_core.memory.isTransferFree(); }

public slots:
    void newUndoAction() { m_core.widgetEdits.beginNewStep(); }
    void changingMode(int mode);
    void bulkTimeOut() { m_core.transfer.noteTimeOut(); }
    void heartBeatTimeOut() { m_core.presence.noteSilence(); }
    void editFlagChanged(int value);
    void callOffPreventOpenSyncDialog() { m_core.memory.setPreventOpenSyncDialog(false); }

protected:
    bool isFetching() const override;
    void abandonFetches() override;

private:
    EditorMemory& m_memory;
    std::unique_ptr<QTimer> m_undoTimer;
    std::unique_ptr<QTimer> m_editFlagTimer;
};
