#pragma once

#include <functional>

#include <QSocketNotifier>

// Has the program end as if its window were closed when the terminal or the system asks it to, so that nothing is lost.
class EndingSignals {
public:
    explicit EndingSignals(std::function<void()> end); // on the GUI thread

private:
    QSocketNotifier m_notifier;
};
