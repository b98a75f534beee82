#pragma once

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QMessageBox>
#include <QTest>
#include <QTimer>

// Confirms every message at once, or answers it with a button that it has, and keeps its text.
class ConfirmedMessages {
public:
    ConfirmedMessages()
    {
        QObject::connect(&m_timer, &QTimer::timeout, [this] {
            if (auto* message = qobject_cast<QMessageBox*>(QApplication::activeModalWidget())) {
                EXPECT_NE(message->windowTitle(), "") << message->text().toStdString();
                m_texts.append(message->text());
                if (QAbstractButton* button = message->button(answer))
                    button->click();
                else
                    message->accept();
            }
        });
        m_timer.start(1);
    }

    QMessageBox::StandardButton answer = QMessageBox::NoButton;

    // The next message's text; nothing when no message comes.
    QString next()
    {
        return QTest::qWaitFor([this] { return !m_texts.isEmpty(); }, 300) ? m_texts.takeFirst() : QString();
    }

private:
    QTimer m_timer;
    QStringList m_texts;
};
