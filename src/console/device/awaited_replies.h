#pragma once

#include <chrono>
#include <deque>

#include "com/api.h"
#include "include/device_address.h"

// Knows which of the device's replies are awaited, and which ones to ignore. The device replies in the order of the
// requests.
class KV_API AwaitedReplies {
public:
    using Address = ZebEditorMidi::Address;
    using Time = std::chrono::steady_clock::time_point;

    // Awaits so many replies to the requests of a transfer; -1: none. Drops single requests whose replies have got
    // lost.
    void expect(int count, Time now);
    bool isExpected() const { return m_count < m_expected; }
    bool countReply(); // Counts a reply to the transfer. Returns whether it was the last one.

    // Awaits the reply of a request that belongs to no transfer.
    enum class Use { Sound, MissingVoice }; // MissingVoice: the device has it, the editor's place is blank
    void expectSingle(const Address& sound, Use use, Time now) { m_singleRequests.push_back({sound, use, now}); }
    bool isSingleExpected(const Address& sound) const;
    Use useOf(const Address& sound) const; // what its reply is for
    void singleReplied(const Address& sound);

    // Ignores all replies to single requests that are still to come. isTransferToo: also those to the transfer's
    // requests. Call it when another sound takes the place of those that were requested.
    void abandon(bool isTransferToo, Time now);
    void ignore(int replies, Time now); // Ignores so many more replies of the device.
    // Returns true if this dump is to be ignored, since its reply is no longer needed. isEndOfReply: this dump is the
    // last one of its reply.
    bool skipUnwanted(bool isEndOfReply, Time now);

private:
    void dropLostUnwanted(Time now);

    struct SingleRequest {
        Address sound;
        Use use;
        Time time;
        bool isOnTheWay(Time now) const;
    };

    int m_expected = -1;
    int m_count = 0;
    std::deque<SingleRequest> m_singleRequests;
    int m_unwanted = 0; // replies to ignore that are still on their way
    Time m_lastUnwanted;
};
