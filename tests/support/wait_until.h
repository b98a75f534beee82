#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QEventLoop>
#include <QThread>
#include <QTimer>

// How long a test waits for what must come: a minute, and on a busy computer as much longer as that is slower.
inline int longestWait()
{
    double load = 0;
    getloadavg(&load, 1);
    return static_cast<int>(60000 * std::max(1.0, load / QThread::idealThreadCount()));
}

// Processes events until the condition holds or the time is over. Returns whether the condition holds.
inline bool waitUntil(const std::function<bool()>& condition, int milliseconds = longestWait())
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

// Lets time pass, with all that is due in it; QTest::qWait() can end before that on a busy computer. What is due later
// may have happened, too, but not yet when `atEnd` is called.
inline void letPass(int milliseconds, const std::function<void()>& atEnd = {})
{
    QEventLoop loop;
    QTimer::singleShot(milliseconds, Qt::PreciseTimer, &loop, [&] {
        if (atEnd)
            atEnd();
        loop.quit();
    });
    loop.exec();
}
