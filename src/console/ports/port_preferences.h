#pragma once

// The preferences that keep a port: its identifier as text, and its name. The name finds the port again when the host
// has given it another identifier.
struct StoredPort {
    int id;
    int name;
};

namespace StoredPorts {

inline constexpr StoredPort channelInput{8, 11};
inline constexpr StoredPort channelOutput{9, 12};
inline constexpr StoredPort channelOutputBesideAsync{533, 535};
inline constexpr StoredPort deviceInput{522, 524};
inline constexpr StoredPort deviceOutput{523, 525};
inline constexpr int deviceName = 526;
inline constexpr int asyncDevice = 527;
inline constexpr int asyncPort = 528;
inline constexpr int asyncName = 529;
inline constexpr int unusedWithAsync = 536;

} // namespace StoredPorts
