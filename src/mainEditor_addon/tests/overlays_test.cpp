#include <gtest/gtest.h>

#include <QApplication>
#include <QLineEdit>
#include <QMenuBar>
#include <QTest>

#include "console/tests/framework.h"
#include "mainEditor_addon/tests/host_window.h"
#include "support/wait_until.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

struct OverlayTest : testing::Test {
    OverlayTest() { window.addAction(&command); }

    EditorWindow<Framework> editor;
    MainEditorIEditorExtensions& window = editor.window;
    QLineEdit& field = *new QLineEdit(&window);
    QAction command;
};

TEST_F(OverlayTest, FreezeTheWindowsUntilTheLastIsGone)
{
    editor.host.show();
    editor.host.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&editor.host));
    field.setFocus();
    ASSERT_EQ(QApplication::focusWidget(), &field);
    const auto isFrozen = [this] {
        QCoreApplication::processEvents();
        EXPECT_EQ(command.isEnabled(), editor.host.menuBar()->isEnabled());
        return !command.isEnabled();
    };
    window.selfJob(true);
    window.selfLock(true);
    EXPECT_EQ(editor.host.overlays().size(), 2);
    EXPECT_TRUE(isFrozen());
    EXPECT_NE(QApplication::focusWidget(), &field);

    window.selfJob(false);
    EXPECT_TRUE(isFrozen());
    window.selfLock(false);
    EXPECT_FALSE(isFrozen());
    EXPECT_TRUE(editor.host.overlays().isEmpty());
    EXPECT_EQ(QApplication::focusWidget(), &field);
}

TEST_F(OverlayTest, TakeNothingThatIsStillBeingTyped)
{
    CNameEditor name(&window);
    editor.host.show();
    editor.host.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&editor.host));
    name.setFocus();
    ASSERT_TRUE(name.isEditing());
    window.selfLock(true);
    EXPECT_FALSE(name.isEditing());
}

TEST_F(OverlayTest, WaitingReleasesOnlyATransferOfItsOwn)
{
    EditorMemory& memory = editor.framework.memory();
    window.waitBulk(true);
    EXPECT_FALSE(memory.isTransferFree());
    window.waitBulk(false);
    EXPECT_TRUE(memory.isTransferFree());

    ASSERT_TRUE(memory.tryAcquireTransfer(TransferHolder::Contents));
    window.waitBulk(true);
    window.waitBulk(false);
    EXPECT_FALSE(memory.isTransferFree()) << "it is someone else's";
}

// Much is over before, and a flash would be worse.
TEST_F(OverlayTest, SayAfterAMomentWhatPeopleWaitFor)
{
    editor.host.show();
    const QImage before = editor.host.grab().toImage();
    window.selfJob(true);
    EXPECT_EQ(editor.host.container.childAt(0, 0), editor.host.overlays().value(0)) << "it takes the clicks at once";
    EXPECT_EQ(editor.host.grab().toImage(), before);
    EXPECT_TRUE(waitUntil([&] { return !editor.host.overlays().value(0)->pixmap().isNull(); }));
    EXPECT_NE(editor.host.grab().toImage().pixelColor(0, 0), before.pixelColor(0, 0));
}

TEST_F(OverlayTest, LockWhileTheDeviceComparesOrAuditions)
{
    window.selfCompare(true);
    window.selfAudition(true);
    window.selfCompare(false);
    EXPECT_EQ(editor.host.overlays().size(), 1);
    window.selfAudition(false);
    EXPECT_TRUE(editor.host.overlays().isEmpty());
}

} // namespace
