#pragma once

#include <atomic>

#include <QList>
#include <QPointer>

#include "com/api.h"
#include "include/memory_interface.h"
#include "include/transfer_types.h"
#include "memapi/editor_interface.h"
#include "model_service/model_service_qobject.h"

// Tells pages and add-ons what happens in the framework. They connect to the signals by name.
class KV_API EditorSignals : public ModelServiceQObject {
    Q_OBJECT

public:
    explicit EditorSignals(ModelServiceMemory& memory);
    ~EditorSignals() override;

    // These emit on the caller's thread.
    void emitUpdateUndoRedoStatus() { emit updateUndoRedoStatus(); }
    void emitPerformedUndoRedo(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses)
    {
        emit performedUndoRedo(undo, addresses);
    }
    HRESULT connectPerformedUndoRedo(QObject* receiver, const char* slot);
    HRESULT connectUpdateUndoRedoStatus(QObject* receiver, const char* slot);
    void emitBeforeTypeChange() { emit beforeTypeChange(); }
    void emitCancelCompare() { emit cancelCompare(); }
    void emitCancelLibrary() { emit cancelLibrary(); }
    void emitVoiceChanged(int part) { emit voiceChanged(part); }
    void emitVoicesReceived();
    void emitDeviceSoundChanged();
    void emitSelfCompare(bool on);
    void emitMeterLevelReceived(int length, unsigned char* message) { emit meterLevelReceived(length, message); }
    void emitWaitBulk(bool waiting) { emit waitBulk(waiting); }
    void emitSyncDialogStart() { emit syncDialogStart(); }
    void emitSyncDialogRestart() { emit syncDialogRestart(); }
    void emitModeChanging(bool changing) { emit modeChanging(changing); }
    void emitBulkTypeChange(Bulk::BulkType type); // emits on the GUI thread

    // The notes that the musician plays on a keyboard. Besides the signals for them, one window can have a callback. It
    // is not called while a dialog is open.
    struct KeyListener {
        HRESULT set(ZebIMemAPI::TNoteCallback newCallback, QObject* newReceiver);
        HRESULT clear();

        ZebIMemAPI::TNoteCallback callback = nullptr;
        QPointer<QObject> receiver;
    };
    KeyListener noteOnListener;
    KeyListener noteOffListener;
    void setDialogOpen(bool open);
    void emitNoteOn(int channel, int note, int velocity);
    void emitNoteOff(int channel, int note, int velocity);
    void emitNoteAllOff() { emit noteAllOff(); }

    // Counts the calls: the menu bar is enabled again when each window that has disabled it has enabled it.
    void setMenuBarDisabled(bool disabled);
    bool isMenuBarDisabled() const { return m_menuBarDisableCount > 0; }
    void resetMenuBar();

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
    void waitBulk(bool waiting); // True: covers the windows. False, or bulkEnd(): uncovers them.
    void voiceChanged(int part);
    void voicesReceived();     // voices of the user banks, or favourite marks
    void deviceSoundChanged(); // The device may play another sound than the editor shows.
    void meterLevelReceived(int length, BYTE* message);
    // The device itself compares, plays a sound to listen to, or is busy. False: it has ended that, or has gone.
    void selfCompare(bool on);
    void selfAudition(bool on);
    void selfJob(bool on);
    void disableMenuBar();
    void enableMenuBar();
    void syncOffered(); // A synchronisation begins, or its window opens.
    void syncDialogStart();
    void syncDialogRestart();
    void noteOn(int channel, int note, int velocity);
    void noteOff(int channel, int note, int velocity);
    void noteAllOff();
    void modeChanging(bool changing);

private:
    void call(const KeyListener& listener, int channel, int note, int velocity) const;

    ModelServiceMemory& m_memory;
    std::atomic<bool> m_isDialogOpen = false;
    int m_menuBarDisableCount = 0;
};
