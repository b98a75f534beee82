#include "console/foundation/gui_wait.h"

#include <algorithm>
#include <atomic>
#include <deque>

#include <QCoreApplication>
#include <QPointer>

#include "utilities/threads.h"

using std::chrono::milliseconds;
using std::chrono::steady_clock;

namespace {

struct PutOffAction {
    QPointer<QObject> object;
    std::function<void()> action;
};

// Only the GUI thread changes these.
std::atomic<int> waits = 0;
std::atomic<int> depth = 0; // how many of the waits put actions off
std::deque<PutOffAction> putOffActions;

void catchUp()
{
    while (depth == 0 && !putOffActions.empty()) {
        const PutOffAction next = std::move(putOffActions.front());
        putOffActions.pop_front();
        if (next.object)
            next.action();
    }
}

bool wait(const std::function<bool(milliseconds)>& step, milliseconds atMost)
{
    const bool paints = NS_Utilities::mainThreadRunning();
    const auto end = steady_clock::now() + atMost;
    bool done = false;
    waits += paints;
    while (!done) {
        const auto left = std::chrono::ceil<milliseconds>(end - steady_clock::now());
        if (left <= milliseconds(0))
            break;
        done = step(paints ? std::min(left, milliseconds(5)) : left);
        if (paints)
            QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    }
    waits -= paints;
    return done;
}

} // namespace

namespace GuiWait {

bool until(const std::function<bool(milliseconds)>& step, milliseconds atMost)
{
    const bool isGui = NS_Utilities::mainThreadRunning();
    depth += isGui;
    const bool done = wait(step, atMost);
    depth -= isGui;
    if (isGui)
        catchUp();
    return done;
}

bool untilTransferred(const std::function<bool(milliseconds)>& step, milliseconds atMost)
{
    if (!NS_Utilities::mainThreadRunning())
        return wait(step, atMost);
    const int outer = depth.exchange(0);
    catchUp();
    const bool done = wait(step, atMost);
    depth = outer;
    return done;
}

bool isWaiting()
{
    return waits > 0;
}

bool putOff(QObject* object, std::function<void()> action)
{
    if (depth == 0 || !NS_Utilities::mainThreadRunning())
        return false;
    putOffActions.push_back({object, std::move(action)});
    return true;
}

} // namespace GuiWait
