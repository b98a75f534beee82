#pragma once

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QPointer>
#include <QTest>

// A window of an add-on that is open and active, as for a user.
template <class Window> class OpenWindow {
public:
    template <class Memory, class... Arguments>
    explicit OpenWindow(Memory& memory, const Arguments&... arguments) : m_window(new Window(nullptr, arguments...))
    {
        m_window->setWindowTitle("Editor");
        m_window->Attach(&memory);
        m_window->show();
        EXPECT_TRUE(QTest::qWaitForWindowActive(m_window)); // otherwise it gets no keys
    }
    ~OpenWindow() { delete m_window; }

    Window* operator->() const { return m_window; }
    Window* get() const { return m_window; }
    bool isOpen() const { return m_window && m_window->isVisible(); }

    template <class Control> Control& control(const char* name) const
    {
        return *m_window->template findChild<Control*>(name);
    }
    QAbstractButton& button(const char* name) const { return control<QAbstractButton>(name); }

private:
    QPointer<Window> m_window;
};
