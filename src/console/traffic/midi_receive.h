#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <vector>

#include <QObject>
#include <QPointer>

#include "cma/foundation/message_spec.h"
#include "com/api.h"
#include "console/device/arriving_sounds.h"
#include "console/device/awaited_replies.h"
#include "console/device/stored_voice_traffic.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/sync/after_sleep.h"
#include "console/sync/start_rule.h"
#include "include/device_address.h"
#include "include/transfer_types.h"

class EditorDocument;
class EditorSignals;
class NamedValues;
class QMessageBox;
class SyncStarter;
struct EditorCore;
struct VoiceSlot;

// Takes what the device sends apart and acts on it: values and dumps go into the device model, replies let transfers go
// on, and what happens on the device's panel reaches the windows.
class KV_API CMidiReceive : public QObject {
    Q_OBJECT

public:
    CMidiReceive(EditorCore& core, EditorDocument& document, SyncStarter& syncStarter);
    ~CMidiReceive() override;

    void preReceive(int length, const unsigned char* message); // Notes that the device is there; on its own thread.
    void receive(int length, const unsigned char* message, bool channelMessage);
    void endReceivedFileDumps(); // Call it when no messages wait: stores the voices that have come.
    void fetchPending();         // Call it after a transfer: begins the fetches that waited.
    void abandonBulks();         // Drops the fetches that the device has caused.
    void followChosenMode();     // After a transfer: takes over the mode that the device has chosen meanwhile.

    // Parameter changes to these addresses are swallowed.
    void setIgnoredAddress(const ZebEditorMidi::Address& address, bool add);
    void parameterSyncEnded() { m_parameterSyncEnd = std::chrono::steady_clock::now(); }

public slots:
    void setExpectedReplyNum(int count); // as BulkTransfer::expectReplies
    void bulkEnded(bool completed);

signals:
    void parameterChangeReceive(ZebEditorMidi::Address address, int value); // on the receive thread

private:
    struct Change { // a parameter change; the value is the first data byte
        ZebEditorMidi::Address address;
        unsigned char value = 0;
    };

    bool isOwnDeviceMessage(int length, const unsigned char* message);
    bool isIgnored(const ZebEditorMidi::Address& address);
    void deviceAnswered();
    bool isReadingStoredVoices() const;
    bool isSoundAwaited() const; // True also if a transfer awaits a setting.

    void receiveNote(const unsigned char* message);
    void dispatch(int length, const unsigned char* message);
    bool receiveEditorState(const Change& change, bool online, bool transmitting);
    void receiveMode(int mode);
    bool isModeKept() const;
    bool isAskedFor(const ZebEditorMidi::Address& parameter) const; // by a synchronisation
    void takeDuringTransfer(const ZebEditorMidi::Address& parameter, int length, const unsigned char* message);
    bool isDeviceInOtherMode() const;
    void goOnInMode(int mode, std::unique_lock<std::recursive_mutex> lock);
    bool receiveOnline(const Change& change, int length, const unsigned char* message);
    void receiveMeter(int length, const unsigned char* message);
    bool followStoredVoice(int length, const unsigned char* message);
    bool isPlayed(int part, int program); // Whether the part plays it, from the bank that was reported last.
    bool hasNewest(const VoiceSlot& place) const;
    bool requestVoice(int part); // Returns whether a request went out.

    // device_values.cpp
    bool feedModel(int length, const unsigned char* message);
    void requestSettled(CMA::AddressTable values);

    // received_voices.cpp
    void receiveAcknowledge();
    bool receiveVoiceBlock(std::span<const unsigned char> dump, bool isDamaged);
    void checkSentVoice(const BDA::VoiceBlocks& answer, bool isWhole);
    bool requestInsteadOfFile(std::span<const unsigned char> dump);
    void requestUnreadVoice();

    // received_dumps.cpp
    struct ReceivedDump {
        std::span<const unsigned char> bytes;
        bool isDamaged = false;
        std::optional<ArrivingSounds::Arrival> arrival; // set if the sound has been judged already
        ZebEditorMidi::Address address() const { return ZebEditorMidi::addressOfDump(bytes.data()); }
    };
    bool receiveBulkDump(int length, const unsigned char* message);
    bool takeDump(const ReceivedDump& dump);
    bool takeOtherContent(std::span<const unsigned char> dump, bool isDamaged, bool isRequested);
    void replyEnded(const ZebEditorMidi::Address& end, ArrivingSounds::Arrival arrival, bool isTaken);
    bool withholdVoice(const ZebEditorMidi::Address& address, std::span<const unsigned char> dump);
    void feedWaitingVoices(); // of a synchronisation
    bool feedDump(int length, const unsigned char* message);
    bool storeReceivedFiles(int length, const unsigned char* end);
    std::optional<int> partThatGets(const ZebEditorMidi::Address& voiceEnd);
    void requestMissingVoice(int part);
    bool isMissingVoice(const ZebEditorMidi::Address& file) const;
    void receiveMissingVoice(const ReceivedDump& dump);
    bool dropEndOfDamagedMemory(const ZebEditorMidi::Address& address, bool isDamaged);
    bool isAwaitedBySync();
    ArrivingSounds::Arrival checkArrival(const ReceivedDump& dump);
    void tellOfDamagedSound(const ZebEditorMidi::Address& sound); // to the user
    bool requestDump(const ZebEditorMidi::Address& address, AwaitedReplies::Use use = AwaitedReplies::Use::Sound);

    // device_initiated_bulks.cpp
    bool isFetching() const;
    bool offerSyncInstead(); // Opens the sync window if the user must choose. Returns whether it did.
    void requestBulk(Bulk::BulkType type);
    void fetch(Bulk::BulkType type);
    std::optional<Bulk::BulkType> takePending();
    bool hasJustSynchronised() const;

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorSignals& m_windows; // signals that tell the windows what has come
    EditorDocument& m_document;
    const StartRule m_rule;
    std::optional<ZebEditorMidi::Address> m_lastDump; // empty if a parameter change has come since
    ArrivingSounds& m_sounds;
    StoredVoiceTraffic& m_voiceTraffic;
    std::deque<ZebEditorMidi::Address> m_unreadVoices; // voices that came in the device's own layout
    AwaitedReplies& m_replies;
    AfterSleep m_afterSleep;
    std::atomic<std::chrono::steady_clock::time_point> m_parameterSyncEnd{};
    std::vector<ZebEditorMidi::Address> m_receivedFiles; // files that have come and are not stored yet
    std::optional<bool> m_isMemoryDamaged;               // true: a file of the memory was damaged; empty: none comes
    bool m_multiBulkPending = false;
    bool m_voiceBulkPending = false;
    std::map<const void*, int> m_valueRequests; // how often each table of values was to be asked for
    std::mutex m_ignoredMutex;
    std::vector<ZebEditorMidi::Address> m_ignored;
    QPointer<QMessageBox> m_damageMessage;
};
