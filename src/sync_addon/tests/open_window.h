#pragma once

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QPointer>
#include <QTest>

#include "sync_addon/kept_selection.h"
#include "sync_addon/tests/unit_at_ports.h"

// A window of the add-on as people have it in front of them.
template <class Window> class OpenWindow {
public:
    template <class... Kept>
    explicit OpenWindow(EditorMemory& memory, const Kept&... kept) : m_window(new Window(nullptr, kept...))
    {
        m_window->Attach(&memory);
        m_window->show();
        EXPECT_TRUE(QTest::qWaitForWindowActive(m_window));
    }
    ~OpenWindow() { delete m_window; }

    Window* operator->() const { return m_window; }
    Window* get() const { return m_window; }
    bool isOpen() const { return m_window && m_window->isVisible(); }

    template <class Control> Control& control(const char* name) const { return controlOf<Control>(*m_window, name); }
    QAbstractButton& button(const char* name) const { return control<QAbstractButton>(name); }

private:
    QPointer<Window> m_window;
};

template <class Selection> KeptSelection<Selection> nothingKept()
{
    return std::make_shared<std::optional<Selection>>();
}
