#pragma once

#include <atomic>
#include <cstdarg>

#include "com/api.h"

// Debug texts for developers, in printf style. They take almost no time while they are off. If the environment variable
// KV_DEBUG is set, they go to the standard error output.
class KV_API UDebug {
public:
    enum Kind { Trace, Error };
    // Is called with one text at a time, on any thread. It must not write debug texts itself.
    using Output = void (*)(Kind kind, const char* text);

    // Null: switches the texts off.
    static void setOutput(Output output) { s_output.store(output, std::memory_order_release); }
    static void writeToStandardError(Kind kind, const char* text);

    [[gnu::format(printf, 1, 2)]] static void dumpDummy(const char* format, ...)
    {
        if (!isOn())
            return;
        va_list arguments;
        va_start(arguments, format);
        dump(Trace, format, arguments);
        va_end(arguments);
    }
    [[gnu::format(printf, 1, 2)]] static void dumpError(const char* format, ...)
    {
        if (!isOn())
            return;
        va_list arguments;
        va_start(arguments, format);
        dump(Error, format, arguments);
        va_end(arguments);
    }

private:
    static bool isOn() { return s_output.load(std::memory_order_relaxed) != nullptr; }
    static void dump(Kind kind, const char* format, va_list arguments);

    static std::atomic<Output> s_output;
};
