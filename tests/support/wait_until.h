#pragma once

#include <algorithm>
#include <chrono>
#include <functional>
#include <utility>

#include <QCoreApplication>
#include <QTimer>

constexpr int longestWait = 60000; // milliseconds, because a whole transfer takes long on a busy computer

// Processes events until the condition holds or the time is over. Returns whether the condition holds.
//
// A busy computer can stop a test at any time and for long. So a turn counts as 10 ms at most: what has become due in a
// longer pause is done before the time is over.
inline bool waitUntil(const std::function<bool()>& condition, int milliseconds = longestWait)
{
    using namespace std::chrono;
    QTimer tick; // because other threads also change things without an event
    tick.start(1);
    nanoseconds passed{};
    for (auto before = steady_clock::now(); !condition();) {
        if (passed > milliseconds * 1ms)
            return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); // as in the program's event loop
        const auto now = steady_clock::now();
        passed += std::min<nanoseconds>(now - std::exchange(before, now), 10ms);
    }
    return true;
}

// Lets this time pass, with all that is due in it.
inline void letPass(int milliseconds)
{
    waitUntil([] { return false; }, milliseconds);
}
