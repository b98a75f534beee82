#pragma once

#include <deque>
#include <functional>

#include <QApplication>
#include <QFileDialog>
#include <QLineEdit>
#include <QMessageBox>
#include <QPushButton>
#include <QTimer>

#include <gtest/gtest.h>

// Answers the dialogs that the tested code opens, one after the other, as a user would.
class DialogScript {
public:
    DialogScript()
    {
        QObject::connect(&timer, &QTimer::timeout, [this] { answer(); });
        timer.start(1);
    }
    ~DialogScript() { EXPECT_TRUE(steps.empty()) << steps.size() << " expected dialogs did not open"; }

    DialogScript& press(const QString& text, QMessageBox::StandardButton button)
    {
        return answerBox(text, [button](const QMessageBox& box) { return box.button(button); });
    }

    DialogScript& pressReturn(const QString& text)
    {
        return answerBox(text, [](const QMessageBox& box) { return box.defaultButton(); });
    }

    DialogScript& choose(const QString& path, const QStringList& filters = {})
    {
        steps.push_back([=](QWidget* dialog) {
            auto* files = qobject_cast<QFileDialog*>(dialog);
            ASSERT_TRUE(files) << "expected a file dialog";
            EXPECT_TRUE(filters.isEmpty() || files->nameFilters() == filters)
                << qPrintable(files->nameFilters().join(";"));
            files->findChild<QLineEdit*>()->setText(path);
            QMetaObject::invokeMethod(files, "accept");
        });
        return *this;
    }

    DialogScript& cancel()
    {
        steps.push_back([](QWidget* dialog) { QMetaObject::invokeMethod(dialog, "reject"); });
        return *this;
    }

    DialogScript& meanwhile(const std::function<void()>& action) // while the next dialog is open
    {
        steps.push_back([action](QWidget*) { action(); });
        return *this;
    }

private:
    DialogScript& answerBox(const QString& text, const std::function<QAbstractButton*(const QMessageBox&)>& findButton)
    {
        steps.push_back([=](QWidget* dialog) {
            auto* box = qobject_cast<QMessageBox*>(dialog);
            ASSERT_TRUE(box) << "expected: " << qPrintable(text);
            EXPECT_EQ(box->text().toStdString(), text.toStdString());
            EXPECT_NE(box->windowTitle(), "");
            ASSERT_TRUE(findButton(*box));
            findButton(*box)->click();
        });
        return *this;
    }

    void answer()
    {
        QWidget* dialog = QApplication::activeModalWidget();
        if (!dialog)
            return;
        if (steps.empty()) {
            ADD_FAILURE() << "unexpected dialog: " << dialog->metaObject()->className();
            QMetaObject::invokeMethod(dialog, "reject");
            return;
        }
        const auto step = steps.front();
        steps.pop_front();
        step(dialog);
        if (testing::Test::HasFatalFailure())
            QMetaObject::invokeMethod(dialog, "reject");
    }

    QTimer timer;
    std::deque<std::function<void(QWidget*)>> steps;
};
