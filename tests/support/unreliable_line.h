#pragma once

#include <functional>
#include <random>
#include <span>

// A bad cable: of the messages it carries, some are cut, lost, repeated or changed, and now and then a byte is missing.
class UnreliableLine {
public:
    using Output = std::function<void(std::span<const unsigned char> message)>;

    UnreliableLine(Output output, unsigned seed) : m_output(std::move(output)), m_random(seed) {}

    void setReliable(bool reliable) { m_reliable = reliable; }
    void carry(std::span<const unsigned char> message);

private:
    bool happens(int oneIn) { return std::uniform_int_distribution(1, oneIn)(m_random) == 1; }

    Output m_output;
    std::mt19937 m_random;
    bool m_reliable = false;
};
