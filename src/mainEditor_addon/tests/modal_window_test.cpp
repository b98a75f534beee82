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

    dialog->close(); // "Save changes?" comes without one
    editor.host.shownHelp.clear();
    QMessageBox question(&editor.host);
    question.open();
    QTest::keyClick(&question, Qt::Key_F1);
    EXPECT_EQ(editor.host.shownHelp, "RW_UNITKV");
    EXPECT_TRUE(question.isVisible());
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
