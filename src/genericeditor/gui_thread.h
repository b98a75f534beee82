#pragma once

#include <functional>

#include <QTimer>

#include "app_server/app_server.h"
#include "utilities/threads.h"

// Calls of the host that arrive on another thread, or in the middle of something, are carried out by the event loop.
namespace GuiThread {

inline bool isCurrent()
{
    return NS_Utilities::mainThreadRunning();
}

// In the order of posting. Dropped when the application ends first.
inline void post(std::function<void()> call)
{
    QMetaObject::invokeMethod(CAppServer::s_marshallDispatcher, std::move(call), Qt::QueuedConnection);
}

// After other events, for calls that must wait until something else has ended.
inline void postLater(std::function<void()> call)
{
    constexpr int pause = 10; // milliseconds; without one, the event loop would do nothing else
    post([call = std::move(call)] { QTimer::singleShot(pause, CAppServer::s_marshallDispatcher, call); });
}

// Waits for the call's end, but not for ever: the GUI thread may be waiting for the caller. The call may come later
// then.
void postAndWait(std::function<void()> call);

} // namespace GuiThread
