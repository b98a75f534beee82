#pragma once

#include <atomic>
#include <deque>
#include <set>
#include <span>
#include <utility>
#include <vector>

#include <QObject>

#include "com/api.h"
#include "console/device/known_device.h"
#include "console/sync/before_transfer.h"
#include "console/sync/start_rule.h"
#include "console/sync/sync_param_sender.h"
#include "include/transfer_types.h"

class CMidiReceive;
class EditorDocument;
class NamedValues;
struct EditorCore;

// Brings editor and device into step, feature by feature, each in the direction that was chosen for it.
class KV_API CSyncManager : public QObject {
    Q_OBJECT

public:
    using SyncFeature = int; // syncSteps::Feature

    using enum SyncRows::Row;
    SyncRows settings;
    const StartRule rule;

    CSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver, TransferHolder self);

    virtual bool start() = 0; // false when it did not begin
    void stop();
    void finish(bool completed);
    bool isRunning() const;
    bool isFetching() const; // so that the editor may have a part of what comes
    bool leadsOnline() const { return m_self == TransferHolder::AutoSync; }
    bool keepsMode() const; // although the device may have turned to the other one
    bool asksFor(const ZebEditorMidi::Address& parameter) const;

    // Puts all that the editor has into "Before Start", as each transfer does that fetches something. Nothing, or why
    // that isn't possible.
    QString keepOwn() const;

signals:
    void syncNext(CSyncManager::SyncFeature feature, ZebEditorMidi::SyncDirection direction);
    void syncProgress(int percent);
    void syncError(Bulk::Error error);
    void syncAbort(int percent); // the end; 100 when everything is in step
    void forceSyncError();       // for other threads

public slots:
    void progressed(int percent); // of the current feature
    void errorOccured(Bulk::Error error);
    void slotBulkEnd(bool completed);
    void slotSyncError() { errorOccured(Bulk::SyncFailed); }

protected:
    virtual void syncEnded(int percent) = 0;

    bool takeTransfer();
    void queueIfEnabled(int setting, std::initializer_list<int> features);
    bool begin(std::deque<int> firstFeatures); // with those of the settings behind them
    virtual void queueSettings() = 0;
    virtual bool prepareStep(int, bool) { return true; } // asked before it begins
    virtual bool queueBulk(int feature, bool voiceMode);

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorDocument& m_document;
    CMidiReceive& m_receiver;
    std::deque<int> m_features;  // still to come
    DeviceBlocks m_leftToDevice; // what this transfer was to replace, and doesn't

private:
    ZebEditorMidi::SyncDirection directionOf(int feature) const;
    bool next();
    bool startBulk(int feature, bool voiceMode);
    void connectSteps();
    void disconnectTransfer();
    void ignoreChosenVoice(bool ignore);
    void noteReplaced(int feature);
    void noteEnd(bool isWhole) { m_before.end(*this, isWhole, m_leftToDevice); }

    const TransferHolder m_self;
    CSyncParamSender m_parameters;
    int m_totalWeight = 0;
    int m_progress = 0;
    int m_current = 0;
    bool m_failed = false; // although the end may be told first
    bool m_bulkStepRan = false;
    bool m_ignoresChosenVoice = false;
    BeforeTransfer m_before;
};

// Runs when the device has been found, and when the host recalls a project. At its end the editor is online.
class KV_API CAutoSyncManager : public CSyncManager {
    Q_OBJECT

public:
    CAutoSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver);

    // From the preferences; not enabled, only what always belongs to it is done.
    void takeSettings(bool enabled, const SyncAgreement& agreement = {});
    bool start() override;
    bool hasBegun() const { return m_state == Running; } // the device has answered

    // A voice has come that the device has stored. One that is only seen, or refused, is not stored here. A blank one
    // waits while the device may have been reset. The next voice that is taken takes those that wait along.
    using Dump = std::vector<unsigned char>;
    enum class Arrival { Taken, Seen, Waits, Refused };
    Arrival judge(const VoiceSlot& place, const StoredVoice& voice, std::span<const unsigned char> dump);
    std::vector<Dump> takeWaiting() { return std::exchange(m_resetCheck.waiting, {}); }
    void voiceStoredInDevice(); // perhaps where one of the editor's was to go

public slots:
    void recieveMachineVer(int version);
    void receiveIncorrectHardware() { errorOccured(Bulk::IncorrectHardware); }

protected:
    void syncEnded(int percent) override;
    void queueSettings() override;
    bool prepareStep(int feature, bool voiceMode) override;
    bool queueBulk(int feature, bool voiceMode) override;

private:
    bool sendsSound() const { return settings[Sound].direction == ZebEditorMidi::PcToDevice; }
    bool isMixingBankApart(bool voiceMode) const;
    bool queueMixingVoices(); // but for those that are left to the device
    void beginResetCheck();

    // A device that was reset has only blank places left where it had voices. So a transfer begins with these places,
    // and goes on with the others when it has got a voice with a name, or all of them.
    struct ResetCheck {
        std::set<VoiceSlot> placesToCome;
        std::vector<Dump> waiting;
        bool areAllBlank = false; // those that have come
    };

    SyncAgreement m_agreement;
    ResetCheck m_resetCheck;
    enum State { Started, Running, Ended, NotBegun, Idle };
    std::atomic<State> m_state = Idle;
};

// What the user chooses in the synchronisation window.
class KV_API CDataSyncManager : public CSyncManager {
    Q_OBJECT

public:
    CDataSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver)
        : CSyncManager(core, document, receiver, TransferHolder::DataSync)
    {
    }

    bool start() override;

protected:
    void syncEnded(int) override {}
    void queueSettings() override;
};
