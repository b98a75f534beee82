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
    bool isBlankInEditor(const Address& request);
    bool hasFavorites(); // Whether the editor has marks of favourites, which go with the voices.

    // Whether a reply of this kind is awaited: a dump while the editor receives, an acknowledgement while it sends. A
    // dump that comes while the editor sends is no reply: another voice was chosen at the panel.
    bool isReplyAwaited(bool isDump) const;
    // Whether a transfer awaits a sound or a setting. False while the editor only looks at stored voices.
    bool isSoundAwaited() const;
    bool isReadingStoredVoices() const; // Whether the editor only looks at voices that the device has stored.
    bool isSyncReceiving() const;       // Whether a synchronisation fetches something.
    // Has the transfer go on after so many replies; -1: awaits none. The caller holds the interface's lock.
    void expectReplies(int count);
    void countReply(bool isDump);
    void takeAcknowledgement(); // Goes on, since the device has acknowledged a dump.
    AwaitedReplies& replies() { return m_replies; }
    ArrivingSounds& arrivingSounds() { return m_arrivingSounds; }
    StoredVoiceTraffic& storedVoices() { return m_storedVoices; }

    // Requests a sound. If a transfer awaits one, the reply belongs to the transfer, else to this single request.
    bool requestSound(const Address& sound, AwaitedReplies::Use use = AwaitedReplies::Use::Sound);
    // Judges the sound that a dump belongs to. If it is not whole, requests it once more.
    ArrivingSounds::Arrival judge(const Address& dump, bool isDamaged);

    // Sets how long a reply may take before the transfer fails.
    void setAnswerTime(int milliseconds);
    void startTimer();
    void stopTimer();
    void endTimer();    // Stops it for good.
    void noteTimeOut(); // A reply hasn't come in time: the transfer fails, or goes on without it.

    void fail(Bulk::Error error);
    bool hasFailed() const { return m_pendingError != Bulk::NoError; } // False as soon as the windows know the error.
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
