#include "support/unreliable_line.h"

#include <vector>

void UnreliableLine::carry(std::span<const unsigned char> message)
{
    if (m_reliable) {
        m_output(message);
        return;
    }
    if (happens(50))
        return;
    std::vector<unsigned char> arrived;
    for (const unsigned char byte : message) {
        if (!happens(1000))
            arrived.push_back(byte);
    }
    if (happens(50))
        arrived.resize(arrived.size() / 2);
    if (happens(50) && !arrived.empty())
        arrived[m_random() % arrived.size()] ^= 1 << m_random() % 7;
    if (arrived.empty())
        return;
    m_output(arrived);
    if (happens(50))
        m_output(arrived);
}
