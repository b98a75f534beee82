#pragma once

#include <chrono>
#include <functional>

#include <QObject>

#include "com/api.h"

// Waits for other threads. On the GUI thread, the windows go on painting meanwhile, but the user can't press anything.
// Actions that must not happen in the middle of a wait are put off until it ends.
namespace GuiWait {

// Calls `step` again and again until it returns true. Each call may wait for the given time at most. Returns false if
// the whole time is over before. The caller holds no lock that other threads need.
KV_API bool until(const std::function<bool(std::chrono::milliseconds)>& step, std::chrono::milliseconds atMost);

// Waits as until() does, for the end of a transfer: nothing is put off, because the transfer may need it.
KV_API bool untilTransferred(const std::function<bool(std::chrono::milliseconds)>& step,
                             std::chrono::milliseconds atMost);

KV_API bool isWaiting(); // Whether the GUI thread waits.

// Puts off an action that must not happen in the middle of a wait. True: it is done after the wait, in the order of
// these calls, if the object still exists then. False: do it now, since this is not the GUI thread during until().
KV_API bool putOff(QObject* object, std::function<void()> action);

} // namespace GuiWait
