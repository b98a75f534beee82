#pragma once

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QMessageBox>
#include <QTimer>

#include "support/wait_until.h"

// Confirms every message at once, or answers it with the given button if the message has it. It keeps the text.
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

    // Returns the text of the next message, or an empty text if none comes.
    QString next()
    {
        return waitUntil([this] { return !m_texts.isEmpty(); }, 300) ? m_texts.takeFirst() : QString();
    }

private:
    QTimer m_timer;
    QStringList m_texts;
};
