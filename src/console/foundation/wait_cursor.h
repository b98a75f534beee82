#pragma once

#include <QApplication>

#include "utilities/threads.h"

// Shows that the program is busy as long as this lives. Other threads have no cursor.
class WaitCursor {
public:
    WaitCursor() : m_shown(NS_Utilities::mainThreadRunning())
    {
        if (m_shown)
            QApplication::setOverrideCursor(Qt::WaitCursor);
    }
    ~WaitCursor()
    {
        if (m_shown)
            QApplication::restoreOverrideCursor();
    }
    WaitCursor(const WaitCursor&) = delete;
    WaitCursor& operator=(const WaitCursor&) = delete;

private:
    const bool m_shown;
};
