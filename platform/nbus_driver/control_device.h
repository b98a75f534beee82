#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

#include "com/api.h"

// The errors that callers of the driver treat specially. There are others.
namespace NBusError {

inline constexpr int none = 0;
inline constexpr int invalidHandle = 6;
inline constexpr int invalidParameter = 87;
inline constexpr int busy = 170;
inline constexpr int noMoreItems = 259;
inline constexpr int aborted = 995;
inline constexpr int pending = 997;

} // namespace NBusError

// A control device of the nBUS network's driver. Every request has a code and returns an error.
class KV_API NBusControlDevice {
public:
    using Input = std::span<const std::byte>;
    using Output = std::span<std::byte>;
    using Answer = std::function<void(int error, std::size_t size)>;

    virtual ~NBusControlDevice() = default;

    virtual int request(std::uint32_t code, Input input, Output output) = 0;

    // Returns the result at once, or "pending". In that case the driver calls "answer" on a thread of its own when it
    // no longer needs input and output.
    virtual int requestLater(std::uint32_t code, Input input, Output output, Answer answer) = 0;

    // Aborts all pending requests. When it returns, all their answers have been called.
    virtual void cancel() = 0;
};

// Opens the driver's devices, which are numbered from 0. No driver exists for this system yet, so only tests set one.
using NBusDriver = std::function<int(int number, std::unique_ptr<NBusControlDevice>& opened)>;
KV_API int openNBusControlDevice(int number, std::unique_ptr<NBusControlDevice>& opened);
KV_API void setNBusDriver(NBusDriver driver);
