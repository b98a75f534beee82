#pragma once

#include <chrono>
#include <functional>

#include <QObject>

#include "com/api.h"

// Waits for other threads. On the GUI thread the windows go on painting meanwhile, but the user can't press anything,
// and what must not happen in the middle of a wait is put off until it ends.
namespace GuiWait {

// The step waits for the given time at most and answers whether what it waits for has come; it is called until then.
// False: it didn't come in time.
// The caller holds no lock that other threads need.
KV_API bool until(const std::function<bool(std::chrono::milliseconds)>& step, std::chrono::milliseconds atMost);

// Waits as until() does, for the end of a transfer: nothing is put off, because the transfer may need it.
KV_API bool untilTransferred(const std::function<bool(std::chrono::milliseconds)>& step,
                             std::chrono::milliseconds atMost);

KV_API bool isWaiting(); // the GUI thread

// On the GUI thread during a wait: has the action done after it, in the order of these calls, unless the object is gone
// by then. Otherwise it answers false and the caller goes on by itself.
KV_API bool putOff(QObject* object, std::function<void()> action);

} // namespace GuiWait
