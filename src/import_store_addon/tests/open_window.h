#pragma once

#include <gtest/gtest.h>

#include <QApplication>
#include <QMessageBox>
#include <QPointer>
#include <QTest>
#include <QTimer>

#include "console/tests/simulated_device.h"

// A window of the add-on as people have it in front of them.
template <class Window> class OpenWindow {
public:
    explicit OpenWindow(EditorMemory& memory) : m_window(new Window(nullptr))
    {
        m_window->Attach(&memory);
        m_window->show();
        EXPECT_TRUE(QTest::qWaitForWindowActive(m_window)); // or it has no keys
    }
    ~OpenWindow() { delete m_window; }

    Window* operator->() const { return m_window; }
    Window* get() const { return m_window; }
    bool isOpen() const { return m_window && m_window->isVisible(); }
    template <class Control> Control& control(const char* name = "") const
    {
        return *m_window->template findChild<Control*>(QString(name));
    }

private:
    QPointer<Window> m_window;
};

// Confirms every message at once, and keeps its text.
class ConfirmedMessages {
public:
    ConfirmedMessages()
    {
        QObject::connect(&m_timer, &QTimer::timeout, [this] {
            if (auto* message = qobject_cast<QMessageBox*>(QApplication::activeModalWidget())) {
                m_texts.append(message->text());
                message->accept();
            }
        });
        m_timer.start(1);
    }

    // Nothing when there is none.
    QString next()
    {
        waitUntil([this] { return !m_texts.isEmpty(); }, 300);
        return m_texts.isEmpty() ? QString() : m_texts.takeFirst();
    }

private:
    QTimer m_timer;
    QStringList m_texts;
};
