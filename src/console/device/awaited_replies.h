#pragma once

#include <chrono>
#include <deque>

#include "com/api.h"
#include "include/device_address.h"

// Knows which of the device's replies are awaited, and which ones nobody wants any more. The device answers in the
// order of the requests.
class KV_API AwaitedReplies {
public:
    using Address = ZebEditorMidi::Address;
    using Time = std::chrono::steady_clock::time_point;

    // Awaits the replies of a transfer, which goes on after so many; -1 for never. Earlier requests whose replies have
    // got lost end.
    void expect(int count, Time now);
    bool isExpected() const { return m_count < m_expected; }
    bool countReply(); // answers whether it was the last one

    // Awaits the reply of a request that belongs to no transfer.
    enum class Use { Sound, MissingVoice }; // which the device has in a place where the editor has none
    void expectSingle(const Address& sound, Use use, Time now) { m_singleRequests.push_back({sound, use, now}); }
    bool isSingleExpected(const Address& sound) const;
    Use useOf(const Address& sound) const; // what its reply is for
    void singleReplied(const Address& sound);

    void abandon(bool isTransferToo, Time now); // another sound takes the place of what they bring
    void ignoreOneMore(Time now);               // that is still to come
    bool skipUnwanted(bool isEndOfReply, Time now);

private:
    struct SingleRequest {
        Address sound;
        Use use;
        Time time;
        bool isOnTheWay(Time now) const;
    };

    int m_expected = -1;
    int m_count = 0;
    std::deque<SingleRequest> m_singleRequests;
    int m_unwanted = 0; // still on their way
    Time m_lastUnwanted;
};
