/*
 * Collects a descriptor from each add-on for every entry that has a menu path, sorts them, and
 * turns each path into nested menus with an action at the end. buildMenuBar drives this: it
 * initialises the add-ons, fills m_menus through addMenuItem and menuForTitle, adds the closing
 * commands and then notifies the add-ons. An action keeps just the add-on and the descriptor's
 * number, so a click goes back to openEditorWindows, which asks for the descriptor again.
 */
#include <algorithm>
#include <tuple>

#include <QAction>
#include <QMenu>

#include "genericeditor/main_object.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_interface.h"
#include "utilities/keyboard.h"
#include "utilities/menus/layer_menus.h"
#include "utilities/menus/menu_style.h"
#include "utilities/picture.h"

// The menus are made of what the add-ons offer.

namespace {

constexpr QSize menuBarSize(1014, 24);
constexpr int windowsMenuKey = 80;
const QString menuSeparator = QStringLiteral("[/]");

struct MenuItem {
    AddOnItem item;
    TAddOnDescriptor* addOn;
    int number;
};

// Compares group first, then order, then path text: group 1 with order 9 stands before group 2
// with order 1. It dereferences menuPath, so only items that have one may get here.
bool standsBefore(const MenuItem& a, const MenuItem& b)
{
    const auto place = [](const MenuItem& menuItem) {
        return std::tie(menuItem.item->menuGroup, menuItem.item->menuOrder, *menuItem.item->menuPath);
    };
    return place(a) < place(b);
}

} // namespace

void CUserInterfaceServer::buildMenuBar()
{
    m_owner.initialiseAddOns();
    std::vector<MenuItem> items;
    for (const auto& loaded : m_owner.addOns()) {
        const int count = loaded->addOn->GetDescriptorCount(nullptr);
        // Descriptors count from 1, because openEditorWindows takes the index 0 to mean all of
        // them.
        for (int number = 1; number <= count; ++number) {
            AddOnItem item(*loaded->addOn, number, true);
            if (!item)
                continue;
            // The last valid descriptor wins. openAddOnEditors later finds the add-on by this
            // class.
            loaded->editorClass = item->editorClass;
            // Done before the test of the menu path, so items without a menu entry are registered
            // too.
            if (*item->command && m_owner.memory())
                m_owner.memory()->MAPI_registerWindowControl(item->command, uuidFromGuid(item->editorClass),
                                                             item->windowControlValue);
            if (item->menuPath)
                items.push_back({std::move(item), loaded.get(), number});
        }
    }
    std::ranges::stable_sort(items, standsBefore);

    if (m_menuBar) {
        m_menuBar->setFixedSize(menuBarSize);
        m_owner.menuStyle().applyTo(*m_menuBar);
        QPalette palette = m_menuBar->palette();
        palette.setBrush(m_menuBar->backgroundRole(), picture(QStringLiteral(":/img/common/cukv_bak_menu_bar.png")));
        m_menuBar->setPalette(palette);
        m_menuBar->setAutoFillBackground(true);
    }
    for (const MenuItem& item : items)
        addMenuItem(*item.addOn, item.item, item.number);
    buildWindowsMenu();
    m_owner.notifyAddOns(0);
}

void CUserInterfaceServer::addMenuItem(TAddOnDescriptor& addOn, const AddOnItem& item, int number)
{
    const QStringList path = item->menuPath->split(menuSeparator, Qt::SkipEmptyParts);
    QMenu* menu = nullptr;
    // With "A[/]B[/]C", A goes into the menu bar, B into A, and C is left over as the action.
    for (int level = 0; level + 1 < path.size(); ++level) {
        Menu& next = menuForTitle(path[level], item->menuKey);
        // A menu is hooked in once, under the first parent that asks for it. Later items with the
        // same title only reuse it.
        if (!std::exchange(next.added, true)) {
            if (menu)
                menu->addMenu(next.menu);
            else if (m_menuBar)
                m_menuBar->addMenu(next.menu);
        }
        menu = next.menu;
    }
    // A path with fewer than two parts has no menu to stand in. Leaving here also keeps
    // path.last() away from an empty list.
    if (!menu)
        return;
    if (item.has(TEditorDescriptor::SeparatorBefore) && !menu->isEmpty())
        menu->addSeparator();
    QAction* action = menu->addAction(path.last());
    if (item->shortcut)
        action->setShortcut(*item->shortcut);
    // The action holds a reference to the add-on, which must therefore outlive it. The modifier
    // keys are read at the click, not when the menu is built.
    connect(action, &QAction::triggered, this, [this, &addOn, number] {
        openEditorWindows(addOn, {number, static_cast<unsigned int>(NS_Utilities::modifierState())});
    });
}

// Menus are found by title alone. If the menu is null, the whole entry is reset before a new one
// is made, and the key is overwritten on each call, so the last caller's stays.
CUserInterfaceServer::Menu& CUserInterfaceServer::menuForTitle(const QString& title, int key)
{
    Menu& entry = m_menus[title];
    if (!entry.menu) {
        entry = {};
        entry.menu = new QMenu(title, m_container);
        m_owner.menuStyle().applyTo(*entry.menu);
    }
    entry.key = key;
    return entry;
}

void CUserInterfaceServer::layerMenuAboutToShow()
{
    QMenu* menu = menuForTitle(QStringLiteral("&View")).menu;
    menu->clear();
    QWidget* window = nullptr;
    auto* layers = GetActiveEditor(&window) == S_OK ? dynamic_cast<layerBase*>(window) : nullptr;
    if (layers && layers->layerHandler())
        layers->layerHandler()->populateLayerMenu(menu, layers);
}

// Fills the menu "Windows". The menu bar shows it only if an add-on has entries in it.
void CUserInterfaceServer::buildWindowsMenu()
{
    // Entries of add-ons share this menu only if their path has exactly this translated title.
    QMenu* menu = menuForTitle(tr("&Windows"), windowsMenuKey).menu;
    // Null if the menu is still empty, and Qt then appends instead of inserting. Otherwise the
    // order becomes Close, Close All, separator, entries of the add-ons, which is why those must
    // be added first.
    QAction* first = menu->actions().value(0);
    auto* close = new QAction(tr("Close"), menu);
    close->setShortcut(QKeySequence(QStringLiteral("Ctrl+W")));
    connect(close, &QAction::triggered, this, &CUserInterfaceServer::doCloseWindow);
    auto* closeAll = new QAction(tr("Close All"), menu);
    closeAll->setShortcut(QKeySequence(QStringLiteral("Ctrl+Alt+W")));
    connect(closeAll, &QAction::triggered, this, [this] { closeWindows(false); });
    menu->insertActions(first, {close, closeAll});
    menu->insertSeparator(first);
}
