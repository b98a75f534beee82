#include <gtest/gtest.h>

#include <QApplication>
#include <QMenuBar>
#include <QMessageBox>
#include <QPointer>
#include <QTest>

#include "console/tests/framework.h"
#include "mainEditor_addon/tests/host_window.h"
#include "widgets/foundation/modal_window.h"

namespace {

struct ModalWindowTest : testing::Test {
    ModalWindowTest()
    {
        window.addAction(&command);
        editor.host.show();
        dialog->setParent(&editor.host.container);
        dialog->Attach(&editor.framework.memory());
        dialog->show();
    }

    bool isUsable()
    {
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        QCoreApplication::processEvents();
        return command.isEnabled() && editor.host.menuBar()->isEnabled();
    }

    EditorWindow<Framework> editor;
    MainEditorIEditorExtensions& window = editor.window;
    QAction command;
    QPointer<ModalWindow> dialog = new ModalWindow(&editor.host);
};

TEST_F(ModalWindowTest, HoldsTheOtherWindowsUntilItIsClosed)
{
    EXPECT_FALSE(command.isEnabled());
    EXPECT_FALSE(isUsable());
    ASSERT_EQ(editor.host.focusWidget(), dialog) << "it gets the keys";
    QTest::keyClick(dialog, Qt::Key_Escape);
    EXPECT_TRUE(isUsable());
    EXPECT_FALSE(dialog);
}

TEST_F(ModalWindowTest, OpensTheManualAndStays)
{
    EXPECT_FALSE(isUsable());
    QTest::keyClick(dialog, Qt::Key_F1);
    EXPECT_EQ(editor.host.shownHelp, "RW_UNITKV");
    EXPECT_FALSE(isUsable());

    editor.host.shownHelp.clear();
    QMessageBox question(dialog);
    question.open();
    QTest::keyClick(&question, Qt::Key_F1);
    EXPECT_EQ(editor.host.shownHelp, "RW_UNITKV");
    EXPECT_TRUE(question.isVisible());
}

// F1 also works in a question without a dialog, such as "Save changes?", and in the main window, where the menu entry
// has the same key.
TEST_F(ModalWindowTest, IsNotNeededForTheManual)
{
    dialog->close();
    EXPECT_TRUE(isUsable());
    command.setShortcut(Qt::Key_F1);
    QObject::connect(&command, &QAction::triggered, [this] { editor.host.ShowHelp("menu"); });
    QMessageBox question(&editor.host);
    question.show();
    for (QWidget* target : {static_cast<QWidget*>(&question), static_cast<QWidget*>(&window)}) {
        editor.host.shownHelp.clear();
        QTest::simulateEvent(target, true, Qt::Key_F1, Qt::NoModifier, "", false);
        QTest::simulateEvent(target, true, Qt::Key_F1, Qt::NoModifier, "", true); // held
        for (const auto type : {QEvent::KeyRelease, QEvent::KeyPress}) {          // held, but not marked so
            QKeyEvent repeat(type, Qt::Key_F1, Qt::NoModifier);
            repeat.setTimestamp(700);
            QCoreApplication::sendEvent(target, &repeat);
        }
        EXPECT_EQ(editor.host.shownHelp, "RW_UNITKV") << target->metaObject()->className();
        question.hide();
    }
}

TEST_F(ModalWindowTest, ClosesWhenItIsHiddenButNotWithTheMinimisedProgram)
{
    QHideEvent minimised;
    QSpontaneKeyEvent::setSpontaneous(&minimised);
    qApp->notify(dialog, &minimised);
    EXPECT_FALSE(isUsable());
    ASSERT_TRUE(dialog);
    dialog->hide();
    EXPECT_TRUE(isUsable());
    EXPECT_FALSE(dialog);
}

TEST_F(ModalWindowTest, WakesNothingThatIsStillCovered)
{
    window.waitBulk(true);
    dialog->close();
    EXPECT_FALSE(isUsable());
    EXPECT_FALSE(command.isEnabled());
    window.waitBulk(false);
    EXPECT_TRUE(isUsable());
}

} // namespace
