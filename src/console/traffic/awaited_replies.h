#pragma once

#include <chrono>
#include <deque>

#include "com/api.h"

// Knows which of the device's replies are awaited, and which ones nobody wants any more. The device answers in the
// order of the requests.
class KV_API AwaitedReplies {
public:
    using Time = std::chrono::steady_clock::time_point;

    // Of a transfer, which goes on after so many; -1 for never.
    void expect(int count);
    void expectOneMore() { ++m_expected; }
    bool isExpected() const { return m_count < m_expected; }
    bool countReply(); // answers whether it was the last one

    // Of requests that belong to no transfer.
    void expectSingle(Time now) { m_singleRequests.push_back(now); }
    void singleReplied();

    void abandon(bool isTransferToo, Time now); // another sound takes the place of what they bring
    bool isUnwanted(bool isEndOfReply, Time now);

private:
    int m_expected = -1;
    int m_count = 0;
    std::deque<Time> m_singleRequests;
    int m_unwanted = 0; // still on their way
    Time m_lastUnwanted;
};
