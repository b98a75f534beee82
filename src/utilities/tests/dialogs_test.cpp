#include "utilities/dialogs.h"

#include <functional>

#include <QApplication>
#include <QPointer>
#include <QPushButton>
#include <QTest>
#include <QTimer>
#include <QWindow>

#include <gtest/gtest.h>

#include "support/wait_until.h"

namespace {

using Answer = QMessageBox::StandardButton;

// Asks a question, and acts as soon as it is open. If that gives no answer, the result is NoButton.
Answer answerBy(const std::function<void(QMessageBox& box)>& act, QWidget* parent = nullptr,
                QMessageBox::StandardButtons answers = QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel)
{
    bool isOpen = false;
    QTimer::singleShot(0, qApp, [&] {
        const QPointer<QMessageBox> box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
        ASSERT_TRUE(box && QTest::qWaitForWindowActive(box));
        act(*box);
        letPass(150); // a button that a key has pressed is clicked a little later
        isOpen = box && box->isVisible();
        if (isOpen)
            box->reject();
    });
    const Answer answer = NS_Utilities::ask(parent, "Editor", "Do you want <that>?", answers, QMessageBox::No);
    return isOpen ? QMessageBox::NoButton : answer;
}

} // namespace

TEST(Question, IsAnsweredByNoLetter)
{
    const struct {
        QList<Qt::Key> keys;
        Answer answer;
    } rows[] = {
        {{Qt::Key_N, Qt::Key_Y, Qt::Key_C}, QMessageBox::NoButton},
        {{Qt::Key_Return}, QMessageBox::No},
        {{Qt::Key_Space}, QMessageBox::No},
        {{Qt::Key_Escape}, QMessageBox::Cancel},
        {{Qt::Key_Tab, Qt::Key_Return}, QMessageBox::Cancel},
        {{Qt::Key_Left, Qt::Key_Space}, QMessageBox::Yes},
    };
    for (const auto& [keys, answer] : rows) {
        const Answer given = answerBy([&keys](QMessageBox& box) {
            for (const Qt::Key key : keys)
                QTest::keyClick(box.windowHandle(), key);
        });
        EXPECT_EQ(given, answer) << keys.first();
    }
    // The one that has brought the question is still held.
    EXPECT_EQ(answerBy([](QMessageBox& box) {
                  for (int i = 0; i < 3; ++i)
                      QTest::sendKeyEvent(QTest::Press, &box, Qt::Key_N, "n", {});
              }),
              QMessageBox::NoButton);
    EXPECT_EQ(answerBy([](QMessageBox& box) { QTest::mouseClick(box.button(QMessageBox::Yes), Qt::LeftButton); }),
              QMessageBox::Yes);
}

TEST(Question, IsAnsweredSafelyWhenTheProgramClosesItOrItsWindow)
{
    for (const auto& [answers, answer] :
         {std::pair(QMessageBox::Yes | QMessageBox::No, QMessageBox::No),
          std::pair(QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, QMessageBox::Cancel)}) {
        const QPointer<QWidget> window(new QWidget);
        EXPECT_EQ(answerBy([](QMessageBox& box) { box.reject(); }, window, answers), answer);
        EXPECT_EQ(answerBy([&window](QMessageBox&) { delete window; }, window, answers), answer);
    }
}
