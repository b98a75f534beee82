#include <gtest/gtest.h>

#include "editor/whole_editor.h"
#include "include/menu_entries.h"

// Add-ons find each other's entries by their texts. If the texts differ, the entry is always grey.
TEST(Menus, HaveTheEntriesThatTheMainWindowLooksFor)
{
    WholeEditor editor;
    ASSERT_TRUE(editor.setMode(MultiMode) && editor.setOnline(true));
    for (const char* entry :
         {MenuEntry::undo, MenuEntry::redo, MenuEntry::copy, MenuEntry::paste, MenuEntry::initializeMixing,
          MenuEntry::initializePartVoice, MenuEntry::storeGlobal, MenuEntry::storeMixing, MenuEntry::storeVoice,
          MenuEntry::mixingCompare, MenuEntry::voiceCompare})
        EXPECT_TRUE(editor.mainWindow()->editAction(entry)) << entry;
    EXPECT_TRUE(editor.choose(MenuEntry::hardwareUtility, WholeEditor::GiveUp));
}

// Two commands with the same keys switch each other off.
TEST(Menus, HaveKeysOfTheirOwn)
{
    WholeEditor editor;
    QMap<QKeySequence, QString> commands;
    for (const QAction* action : editor.mainWindow()->window()->findChildren<QAction*>()) {
        for (const QKeySequence& keys : action->shortcuts()) {
            EXPECT_FALSE(commands.contains(keys))
                << keys.toString().toStdString() << " is for \"" << commands[keys].toStdString() << "\" and \""
                << action->text().toStdString() << '"';
            commands[keys] = action->text();
        }
    }
    EXPECT_FALSE(commands.isEmpty());
}

// Ends the program as the window's close button does.
TEST(Menus, EndTheProgramWhateverStandsInTheWindow)
{
    WholeEditor editor;
    auto& window = dynamic_cast<EditorWindow&>(*editor.mainWindow()->window());
    int wishes = 0;
    window.mayClose = [&wishes] {
        ++wishes;
        return false;
    };
    const auto quits = [&] {
        EXPECT_TRUE(editor.settle());
        window.activateWindow();
        QTest::keyClick(&window, Qt::Key_Q, Qt::ControlModifier);
        return std::exchange(wishes, 0) == 1;
    };
    EXPECT_TRUE(quits());
    editor.memory().setMenuBarDisabled(true);
    EXPECT_TRUE(quits()) << "during a dialog";
    editor.memory().setMenuBarDisabled(false);
    editor.mainWindow()->openLibrary(LibraryKind::Voice);
    EXPECT_TRUE(quits()) << "in a library";
}
