/*
 * Formats a text completely before it takes the lock, so that only the output itself is
 * serialized.
 */
#include "system_service/debug.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <string>

// Only the presence of the variable counts: an empty value switches the texts on too.
std::atomic<UDebug::Output> UDebug::s_output = std::getenv("KV_DEBUG") ? writeToStandardError : nullptr;

void UDebug::dump(Kind kind, const char* format, va_list arguments)
{
    va_list measured;
    // Measuring uses up an argument list, and the second pass needs a fresh one.
    va_copy(measured, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, measured);
    va_end(measured);
    if (length < 0)
        return;
    std::string text(static_cast<std::size_t>(length), '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, arguments);

    static std::mutex oneAtATime;
    const std::lock_guard guard(oneAtATime);
    // Checked again, since setOutput() may have switched the texts off meanwhile.
    if (const Output output = s_output.load(std::memory_order_acquire))
        output(kind, text.c_str());
}

void UDebug::writeToStandardError(Kind, const char* text)
{
    std::fputs(text, stderr);
}
