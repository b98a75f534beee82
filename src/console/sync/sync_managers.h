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

    virtual bool start() = 0; // False if the transfer did not begin.
    void stop();
    void finish(bool completed);
    bool isRunning() const;
    bool isFetching() const; // True while the editor's sounds may be half replaced.
    bool leadsOnline() const { return m_self == TransferHolder::AutoSync; }
    bool keepsMode() const; // True: the editor keeps its mode, even if the device changes its own.
    bool asksFor(const ZebEditorMidi::Address& parameter) const;

    // Copies all that the editor has into the folder "Before Start", and waits for that. Returns why it has failed, or
    // an empty text. Each transfer that fetches something makes such a copy, too, but doesn't wait.
    QString keepOwn() const;

signals:
    void syncNext(CSyncManager::SyncFeature feature, ZebEditorMidi::SyncDirection direction);
    void syncProgress(int percent);
    void syncError(Bulk::Error error);
    void syncAbort(int percent); // Comes at every end of a transfer. 100: all is in step.
    void forceSyncError();       // Makes the transfer fail. Any thread may emit it.

public slots:
    void progressed(int percent); // Takes the progress of the current feature.
    void errorOccured(Bulk::Error error);
    void slotBulkEnd(bool completed);
    void slotSyncError() { errorOccured(Bulk::SyncFailed); }

protected:
    virtual void syncEnded(int percent) = 0;

    bool takeTransfer();
    void queueIfEnabled(int setting, std::initializer_list<int> features);
    bool begin(std::deque<int> firstFeatures); // Runs these first, then those of the enabled settings.
    virtual void queueSettings() = 0;
    virtual bool prepareStep(int, bool) { return true; } // Prepares a feature. False: skip it.
    virtual bool queueBulk(int feature, bool voiceMode);

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorDocument& m_document;
    CMidiReceive& m_receiver;
    std::deque<int> m_features;   // still to come
    DeviceBlocks m_apartInMixing; // mixing voices that are not transferred, so that both sides keep their own

private:
    ZebEditorMidi::SyncDirection directionOf(int feature) const;
    bool next();
    bool startBulk(int feature, bool voiceMode);
    void connectSteps();
    void disconnectTransfer();
    void ignoreChosenVoice(bool ignore);
    void noteReplaced(int feature);
    void noteEnd(bool isWhole) { m_before.end(*this, isWhole, m_apartInMixing); }

    const TransferHolder m_self;
    CSyncParamSender m_parameters;
    int m_totalWeight = 0;
    int m_progress = 0;
    int m_current = 0;
    bool m_failed = false; // true: an error has come, but the end of the transfer may be handled first
    bool m_bulkStepRan = false;
    bool m_ignoresChosenVoice = false;
    BeforeTransfer m_before;
};

// Asks whether the device is there, brings both sides into step, and then sets the editor online. This begins with a
// click in the window Auto Sync, by itself (see SyncStarter), or when the host recalls a project.
class KV_API CAutoSyncManager : public CSyncManager {
    Q_OBJECT

public:
    CAutoSyncManager(EditorCore& core, EditorDocument& document, CMidiReceive& receiver);

    // Sets what the next start does: these rows, or those of the preferences. If `enabled` is false, all rows are off,
    // and a start only brings the mode, the device's state and the quick setups into step.
    void takeSettings(SyncRows rows, const SyncAgreement& agreement);
    void takeSettings(bool enabled, const SyncAgreement& agreement = {});
    bool start() override;
    bool hasBegun() const { return m_state == Running; } // the device has answered

    // Judges a stored voice that has come from the device. Taken: store it in the editor, together with takeWaiting().
    // Seen: it was only compared. Waits: it is blank, and the device may have been reset. Refused: the transfer fails.
    using Dump = std::vector<unsigned char>;
    enum class Arrival { Taken, Seen, Waits, Refused };
    Arrival judge(const VoiceSlot& place, const StoredVoice& voice, std::span<const unsigned char> dump);
    std::vector<Dump> takeWaiting() { return std::exchange(m_resetCheck.waiting, {}); }
    void voiceStoredInDevice(); // A voice was stored at the panel. Mixing voices that still wait are not sent.

public slots:
    void recieveMachineVer(int version);
    void receiveIncorrectHardware() { errorOccured(Bulk::IncorrectHardware); }

protected:
    void syncEnded(int percent) override;
    void queueSettings() override;
    bool prepareStep(int feature, bool voiceMode) override;
    bool queueBulk(int feature, bool voiceMode) override;

private:
    // Whether "Send Mine" looks at the device's voices before it sends the sound.
    bool looksAtVoices() const { return m_agreement.sendsOwn && !settings[Voices].isSent(); }
    bool sendsSound() const { return settings[Sound].direction == ZebEditorMidi::PcToDevice; }
    bool isMixingBankApart(bool voiceMode) const;
    bool queueVoices(const std::set<VoiceSlot>& places);
    bool queueMixingVoices(); // all except those in m_apartInMixing
    bool isMoreLostByReset() const;
    void beginResetCheck();
    bool beginLook();
    Arrival look(const VoiceSlot& place, const StoredVoice& voice);
    Arrival judgeFetched(const VoiceSlot& place, const StoredVoice& voice, std::span<const unsigned char> dump);
    void noteOtherDevice(bool wasReset);
    void dropVoiceRequests();

    // A device that was reset has blank voices where it had others. So a transfer begins with these places. The blank
    // voices that come wait until one with a name has come, or until all of these places have been read.
    struct ResetCheck {
        std::set<VoiceSlot> placesToCome;
        std::vector<Dump> waiting;
        bool areAllBlank = false; // all voices that have come
    };

    // What "Send Mine" has seen of the device's voices.
    struct Look {
        std::set<VoiceSlot> placesToCome;
        bool hasOwn = false;   // It has some of the editor's, maybe in other versions. So it is the user's device.
        bool hasOther = false; // It has others in places of the editor's.
        bool lacksAny = false; // It has blank places where the editor has voices.
    };

    SyncAgreement m_agreement;
    ResetCheck m_resetCheck;
    Look m_look;
    enum State { Started, Running, Ended, NotBegun, Idle };
    std::atomic<State> m_state = Idle;
};

// Brings into step what the user chooses in the window Data Sync.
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
