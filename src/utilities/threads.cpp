/*
 * Compares the current thread with the application object's, and puts the calling thread to sleep,
 * which halts its event loop too.
 */
#include "utilities/threads.h"

#include <chrono>
#include <thread>

#include <QCoreApplication>
#include <QThread>

bool NS_Utilities::mainThreadRunning()
{
    return qApp && qApp->thread() == QThread::currentThread();
}

void NS_Utilities::milisecondDelay(LONG milliseconds)
{
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}
