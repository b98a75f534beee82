#pragma once

#include <functional>

#include <QSocketNotifier>

// Calls "end" when the terminal or the system asks the program to end. So it can close its window, and nothing is lost.
class EndingSignals {
public:
    explicit EndingSignals(std::function<void()> end); // is called on the GUI thread

private:
    QSocketNotifier m_notifier;
};
