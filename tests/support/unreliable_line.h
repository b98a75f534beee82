#pragma once

#include <functional>
#include <random>
#include <span>

// A bad cable. It cuts, loses, repeats or changes some of the messages, and now and then it drops a byte.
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
