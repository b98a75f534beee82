#pragma once

#include <functional>

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

// Lets events happen until the condition holds. False when it never does.
inline bool waitUntil(const std::function<bool()>& condition, int milliseconds = 10000)
{
    QElapsedTimer time;
    time.start();
    QTimer tick; // because other threads also change things without an event
    tick.start(1);
    while (!condition()) {
        if (time.elapsed() > milliseconds)
            return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    return true;
}
