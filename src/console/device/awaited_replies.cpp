#include "console/device/awaited_replies.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::chrono::seconds longestPause{5}; // between two replies; if it gets longer, the rest has got lost

}

bool AwaitedReplies::SingleRequest::isOnTheWay(Time now) const
{
    return now - time <= longestPause;
}

void AwaitedReplies::expect(int count, Time now)
{
    m_expected = count;
    m_count = 0;
    std::erase_if(m_singleRequests, [now](const SingleRequest& request) { return !request.isOnTheWay(now); });
}

bool AwaitedReplies::countReply()
{
    return ++m_count >= m_expected;
}

bool AwaitedReplies::isSingleExpected(const Address& sound) const
{
    return std::ranges::count(m_singleRequests, sound, &SingleRequest::sound) > 0;
}

AwaitedReplies::Use AwaitedReplies::useOf(const Address& sound) const
{
    const auto request = std::ranges::find(m_singleRequests, sound, &SingleRequest::sound);
    return request == m_singleRequests.end() ? Use::Sound : request->use;
}

// Also drops the requests before this one: their replies have got lost.
void AwaitedReplies::singleReplied(const Address& sound)
{
    const auto replied = std::ranges::find(m_singleRequests, sound, &SingleRequest::sound);
    if (replied != m_singleRequests.end())
        m_singleRequests.erase(m_singleRequests.begin(), replied + 1);
}

void AwaitedReplies::abandon(bool isTransferToo, Time now)
{
    const auto isOnTheWay = [now](const SingleRequest& request) { return request.isOnTheWay(now); };
    int replies = static_cast<int>(std::ranges::count_if(std::exchange(m_singleRequests, {}), isOnTheWay));
    if (isTransferToo && isExpected())
        replies += m_expected - m_count;
    if (replies > 0)
        ignore(replies, now);
}

void AwaitedReplies::ignore(int replies, Time now)
{
    dropLostUnwanted(now);
    m_unwanted += replies;
    m_lastUnwanted = now;
}

bool AwaitedReplies::skipUnwanted(bool isEndOfReply, Time now)
{
    dropLostUnwanted(now);
    if (m_unwanted == 0)
        return false;
    m_lastUnwanted = now;
    m_unwanted -= isEndOfReply;
    return true;
}

void AwaitedReplies::dropLostUnwanted(Time now)
{
    if (now - m_lastUnwanted > longestPause)
        m_unwanted = 0;
}
