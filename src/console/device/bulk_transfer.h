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

// Has the device send or take whole sounds, step by step: each reply lets the next request go out. It goes on in
// several threads, and tells the windows on theirs. Whoever begins one has the device for itself.
class KV_API BulkTransfer {
public:
    using Address = ZebEditorMidi::Address;

    BulkTransfer(NamedValues& memory, VoiceBanks& banks, KnownDevice& device);
    ~BulkTransfer();

    // As ZebIMemAPI has them.
    HRESULT startBulkRequest(int bankIndex, int number);
    HRESULT startBulk(int type);
    int continueBulkSend();
    int continueBulkReceive();
    HRESULT finishBulk();

    bool isUntouched(const Address& request); // people have made nothing there

    // Replies of the device. Dumps also come while the editor sends, when a musician turns to another voice; they
    // answer nothing then.
    bool isReplyAwaited(bool isDump) const;
    void expectReplies(int count); // after which it goes on; -1 for never. The caller holds the interface's lock
    void countReply(bool isDump);
    AwaitedReplies& replies() { return m_replies; }
    ArrivingSounds& arrivingSounds() { return m_arrivingSounds; }
    StoredVoiceTraffic& storedVoices() { return m_storedVoices; }

    // A transfer fails when a reply stays away for so long.
    void setAnswerTime(int milliseconds);
    void startTimer();
    void stopTimer();
    void endTimer();    // for good
    void noteTimeOut(); // a reply was awaited long enough

    void fail(Bulk::Error error);
    bool hasFailed() const { return m_pendingError != Bulk::NoError; } // and nobody knows it yet
    void reportProgress(int percent);
    void reportEnd(bool completed);
    std::function<void(bool completed)> ended = [](bool) {}; // is told at once, on any thread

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
    std::atomic<int> m_pendingError = Bulk::NoError; // reported off the GUI thread and not told yet
    Address m_lastSent;
};
