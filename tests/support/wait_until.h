#pragma once

#include <functional>

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

// Processes events until the condition holds or the time is over. Returns whether the condition holds. The time is long
// because a whole transfer takes long on a busy computer.
inline bool waitUntil(const std::function<bool()>& condition, int milliseconds = 60000)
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
