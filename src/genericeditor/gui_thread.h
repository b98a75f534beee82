#pragma once

#include <functional>

#include <QTimer>

#include "app_server/app_server.h"
#include "utilities/threads.h"

// Has the event loop carry out calls of the host that arrive on another thread, or in the middle of something.
namespace GuiThread {

inline bool isCurrent()
{
    return NS_Utilities::mainThreadRunning();
}

// Calls run in the order of posting, and are dropped if the application ends first.
inline void post(std::function<void()> call)
{
    QMetaObject::invokeMethod(CAppServer::s_marshallDispatcher, std::move(call), Qt::QueuedConnection);
}

// Runs the call after other events. For calls that must wait until something else has ended.
inline void postLater(std::function<void()> call)
{
    constexpr int pause = 10; // milliseconds; without a pause, repeated calls would leave no time for other events
    post([call = std::move(call)] { QTimer::singleShot(pause, CAppServer::s_marshallDispatcher, call); });
}

// Waits for the call's end, for 10 seconds at most, since the GUI thread may be waiting for the caller. The call may
// still run after that.
void postAndWait(std::function<void()> call);

} // namespace GuiThread
