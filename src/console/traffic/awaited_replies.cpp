#include "console/traffic/awaited_replies.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::chrono::seconds longestPause{5}; // between replies; after it, the rest has got lost

}

void AwaitedReplies::expect(int count)
{
    m_expected = count;
    m_count = 0;
}

bool AwaitedReplies::countReply()
{
    return ++m_count >= m_expected;
}

void AwaitedReplies::singleReplied()
{
    if (!m_singleRequests.empty())
        m_singleRequests.pop_front();
}

void AwaitedReplies::abandon(bool isTransferToo, Time now)
{
    const auto isOnTheWay = [now](Time request) { return now - request <= longestPause; };
    int replies = static_cast<int>(std::ranges::count_if(std::exchange(m_singleRequests, {}), isOnTheWay));
    if (isTransferToo && isExpected())
        replies += m_expected - m_count;
    if (replies > 0) {
        m_unwanted = replies;
        m_lastUnwanted = now;
    }
}

bool AwaitedReplies::isUnwanted(bool isEndOfReply, Time now)
{
    if (m_unwanted <= 0 || now - std::exchange(m_lastUnwanted, now) > longestPause) {
        m_unwanted = 0;
        return false;
    }
    m_unwanted -= isEndOfReply;
    return true;
}
