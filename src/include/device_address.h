#pragma once

namespace ZebEditorMidi {

// The address of a parameter or block in the device's system-exclusive messages.
struct Address {
    unsigned char high = 0;
    unsigned char mid = 0;
    unsigned char low = 0;

    constexpr Address() = default;
    constexpr Address(unsigned char high, unsigned char mid, unsigned char low) : high(high), mid(mid), low(low) {}

    // Return the address of a later part, bank, element or program. Which of these the byte counts depends on the
    // address.
    constexpr Address plusMid(int count) const { return {high, static_cast<unsigned char>(mid + count), low}; }
    constexpr Address plusLow(int count) const { return {high, mid, static_cast<unsigned char>(low + count)}; }

    constexpr bool operator==(const Address&) const = default;
};

} // namespace ZebEditorMidi
