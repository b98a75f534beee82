#pragma once

#include <atomic>
#include <functional>
#include <memory>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/device/arriving_sounds.h"
#include "console/device/awaited_replies.h"
#include "console/device/stored_voice_traffic.h"
#include "include/transfer_types.h"

class CTimerThread;
class KnownDevice;
class NamedValues;
class VoiceBanks;

// Makes the device send or take whole sounds, step by step: each reply lets the next request go out. The steps run on
// several threads; the windows get errors and the end on the GUI thread. The caller must have the device for itself
// (TransferHolder).
class KV_API BulkTransfer {
public:
    using Address = ZebEditorMidi::Address;

    BulkTransfer(NamedValues& memory, VoiceBanks& banks, KnownDevice& device);
    ~BulkTransfer();

    // The operations of ZebIMemAPI.
    HRESULT startBulkRequest(int bankIndex, int number);
    HRESULT startBulk(int type);
    int continueBulkSend();
    int continueBulkReceive();
    HRESULT finishBulk();

    // Whether this is a blank voice of the editor, or the list of favourites of a bank that has none.
    bool isUntouched(const Address& request);

    // Replies of the device. Dumps that come while the editor sends are no replies: another voice was chosen at the
    // panel.
    bool isReplyAwaited(bool isDump) const;
    bool isSoundAwaited() const;        // True also for a setting. False while the editor only reads stored voices.
    bool isReadingStoredVoices() const; // Whether the editor only looks at voices that the device has stored.
    bool isSyncReceiving() const;       // Whether a synchronisation fetches something.
    void expectReplies(int count);      // Goes on after so many; -1: never. The caller holds the interface's lock.
    void countReply(bool isDump);
    void takeAcknowledgement(); // Goes on when the device has acknowledged a dump.
    AwaitedReplies& replies() { return m_replies; }
    ArrivingSounds& arrivingSounds() { return m_arrivingSounds; }
    StoredVoiceTraffic& storedVoices() { return m_storedVoices; }

    // Requests a sound, for the transfer if it awaits one. Otherwise, the reply is that of a single request.
    bool requestSound(const Address& sound, AwaitedReplies::Use use = AwaitedReplies::Use::Sound);
    // Judges the sound that a dump belongs to. If it is not whole, requests it once more.
    ArrivingSounds::Arrival judge(const Address& dump, bool isDamaged);

    // Sets how long a reply may take before the transfer fails.
    void setAnswerTime(int milliseconds);
    void startTimer();
    void stopTimer();
    void endTimer();    // for good
    void noteTimeOut(); // Call it when a reply hasn't come in time.

    void fail(Bulk::Error error);
    bool hasFailed() const { return m_pendingError != Bulk::NoError; } // with an error that the windows don't know yet
    void reportProgress(int percent);
    void reportEnd(bool completed);
    std::function<void(bool completed)> ended = [](bool) {}; // called at once, on any thread

private:
    bool sendNext();
    bool goOnWithoutReply();
    bool hasLastSentMixingKit();

    bool reportOwnProgress();
    void tellEnd(bool completed);

    NamedValues& m_memory;
    VoiceBanks& m_banks;
    KnownDevice& m_device;
    AwaitedReplies m_replies;
    ArrivingSounds m_arrivingSounds;
    StoredVoiceTraffic m_storedVoices;
    std::unique_ptr<CTimerThread> m_timer;
    std::atomic<int> m_lastProgress = 0;
    std::atomic<int> m_pendingError = Bulk::NoError; // error of another thread that the windows don't know yet
    Address m_lastSent;
};
