#include "host/document_menu.h"

#include <QMenu>
#include <QMenuBar>

#include "host/editor_component.h"
#include "include/client_services.h"
#include "include/menu_entries.h"
#include "utilities/document.h"

void addDocumentMenu(QWidget& window, EditorComponent& editor)
{
    using NS_Utilities::TDocuSaveLoad;
    QMenu* menu = nullptr;
    TDocuSaveLoad* document = editor.document();
    if (!document || editor.services()->GetMenu(MenuTitle::file, &menu) < 0)
        return;

    struct Entry {
        QString text;
        QKeySequence shortcut;
        std::function<void()> action;
    };
    const Entry entries[] = {
        {QStringLiteral("&New"), QKeySequence::New, [document] { document->DSL_newSession(); }},
        {QStringLiteral("&Open..."), QKeySequence::Open, [&window, document] { document->DSL_load(&window, 0); }},
        {QStringLiteral("&Save"), QKeySequence::Save, [&window, document] { document->DSL_save(&window, 0); }},
        {QStringLiteral("Save &As..."), QKeySequence(QStringLiteral("Ctrl+Shift+S")),
         [&window, document] { document->DSL_saveAs(&window, 0); }},
    };
    QAction* first = menu->actions().value(0);
    for (const Entry& entry : entries) {
        auto* action = new QAction(entry.text, menu);
        action->setShortcut(entry.shortcut);
        QObject::connect(action, &QAction::triggered, menu, entry.action);
        menu->insertAction(first, action);
    }
    if (first)
        menu->insertSeparator(first);

    // Quit also works while the menu bar is disabled, as the window's close button does.
    auto* quit = new QAction(QStringLiteral("&Quit"), menu);
    quit->setShortcut(QKeySequence(QStringLiteral("Ctrl+Q")));
    quit->setMenuRole(QAction::QuitRole);
    QObject::connect(quit, &QAction::triggered, &window, &QWidget::close);
    menu->addSeparator();
    menu->addAction(quit);
    window.addAction(quit);

    // The editor puts a menu into the menu bar only if its add-ons have entries there.
    auto* menuBar = window.findChild<QMenuBar*>();
    if (menuBar && !menuBar->actions().contains(menu->menuAction()))
        menuBar->insertMenu(menuBar->actions().value(0), menu);
}
