#include "console/frame/gui_wait.h"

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
std::atomic<int> depth = 0;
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

} // namespace

namespace GuiWait {

bool until(const std::function<bool(milliseconds)>& step, milliseconds atMost)
{
    const bool paints = NS_Utilities::mainThreadRunning();
    const auto end = steady_clock::now() + atMost;
    bool done = false;
    depth += paints;
    while (!done) {
        const auto left = std::chrono::ceil<milliseconds>(end - steady_clock::now());
        if (left <= milliseconds(0))
            break;
        done = step(paints ? std::min(left, milliseconds(5)) : left);
        if (paints)
            QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    }
    depth -= paints;
    if (paints)
        catchUp();
    return done;
}

bool putOff(QObject* object, std::function<void()> action)
{
    if (depth == 0 || !NS_Utilities::mainThreadRunning())
        return false;
    putOffActions.push_back({object, std::move(action)});
    return true;
}

} // namespace GuiWait
