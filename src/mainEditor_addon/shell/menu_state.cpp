#include <algorithm>

#include <QCoreApplication>
#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>

#include "include/client_services.h"
#include "include/menu_entries.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"

// Says which commands are available, in the host's menus and in the context menus.

namespace {

QString translated(const QString& text)
{
    return QCoreApplication::translate("mainEditorAddOn", text.toUtf8());
}

void enableAll(const QMenu* menu, bool enabled)
{
    if (!menu)
        return;
    for (QAction* action : menu->actions()) {
        action->setEnabled(enabled || action->menuRole() == QAction::QuitRole);
        enableAll(action->menu(), enabled);
    }
}

QAction* entryOf(const QMenu* menu, const QString& text)
{
    const QList<QAction*> actions = menu ? menu->actions() : QList<QAction*>();
    const auto found = std::ranges::find(actions, translated(text), &QAction::text);
    return found != actions.end() ? *found : nullptr;
}

} // namespace

QMenu* MainEditorIEditorExtensions::menu(const QString& title) const
{
    QMenu* menu = nullptr;
    return m_services && m_services->GetMenu(translated(title), &menu) >= S_OK ? menu : nullptr;
}

QAction* MainEditorIEditorExtensions::editAction(const QString& text) const
{
    return entryOf(menu(MenuTitle::edit), text);
}

// Waits for the next turn of the event loop, since much may change at once. "now" updates the menus at once.
void MainEditorIEditorExtensions::updateMenuEnable(bool now)
{
    if (!now) {
        if (!std::exchange(m_menuUpdateIsDue, true))
            QTimer::singleShot(0, this, [this] { updateMenuEnable(true); });
        return;
    }
    // Some of these come from other add-ons, which may not be there.
    static constexpr struct {
        const char* text;
        bool (MainEditorIEditorExtensions::*isAvailable)() const;
    } editEntries[] = {
        {MenuEntry::undo, &MainEditorIEditorExtensions::canUndo},
        {MenuEntry::redo, &MainEditorIEditorExtensions::canRedo},
        {MenuEntry::copy, &MainEditorIEditorExtensions::canCopyCurrent},
        {MenuEntry::paste, &MainEditorIEditorExtensions::canPasteCurrent},
        {MenuEntry::initializeMixing, &MainEditorIEditorExtensions::canMultiInitialize},
        {MenuEntry::initializePartVoice, &MainEditorIEditorExtensions::canVoiceInitialize},
        {MenuEntry::initializeVoice, &MainEditorIEditorExtensions::canVoiceInitialize}, // its name in voice mode
        {MenuEntry::storeGlobal, &MainEditorIEditorExtensions::canGlobalStore},
        {MenuEntry::storeMixing, &MainEditorIEditorExtensions::canMultiStore},
        {MenuEntry::storeVoice, &MainEditorIEditorExtensions::canVoiceStore},
        {MenuEntry::mixingCompare, &MainEditorIEditorExtensions::canMixingCompare},
        {MenuEntry::voiceCompare, &MainEditorIEditorExtensions::canVoiceCompare},
    };
    m_menuUpdateIsDue = false;

    const bool isDisabled = m_memory && m_memory->isMenuBarDisabled();
    const QWidget* windows = container();
    if (auto* host = windows ? qobject_cast<QMainWindow*>(windows->parentWidget()) : nullptr)
        host->menuBar()->setEnabled(!isDisabled);
    if (isDisabled)
        return;

    const QMenu* file = menu(MenuTitle::file);
    enableAll(file, !m_areas.isLibraryShown());
    if (QAction* utility = entryOf(file, MenuEntry::hardwareUtility))
        utility->setEnabled(!m_areas.isLibraryShown() && isOnline());

    const QMenu* edit = menu(MenuTitle::edit);
    enableAll(edit, !m_areas.isLibraryShown());
    for (const auto& [text, isAvailable] : editEntries)
        if (QAction* action = entryOf(edit, text))
            action->setEnabled((this->*isAvailable)());

    enableAll(menu(MenuTitle::bulk), !m_areas.isLibraryShown() && !isComparing());
}

bool MainEditorIEditorExtensions::canEdit() const
{
    return m_memory && !m_areas.isLibraryShown() && !isComparing();
}

bool MainEditorIEditorExtensions::canUndo() const
{
    return canEdit() && m_memory->canUndoRedo(true) == S_OK;
}

bool MainEditorIEditorExtensions::canRedo() const
{
    return canEdit() && m_memory->canUndoRedo(false) == S_OK;
}

bool MainEditorIEditorExtensions::canMultiInitialize() const
{
    return !m_areas.isLibraryShown() && !m_selection.voiceMode();
}

bool MainEditorIEditorExtensions::canVoiceInitialize() const
{
    const bool isVoiceSelected = m_selection.kind() == Selection::Part
                                 || (m_selection.voiceMode() && m_selection.mixerArea() == Selection::PartMixers);
    return !m_areas.isLibraryShown() && isVoiceSelected;
}

bool MainEditorIEditorExtensions::canDrumInitialize(QPoint globalPosition)
{
    return !isComparing() && canVoiceInitialize() && m_views.keyboard->canInitializeDrumKey(globalPosition);
}

bool MainEditorIEditorExtensions::canGlobalStore() const
{
    return canEdit() && isOnline();
}

bool MainEditorIEditorExtensions::canMultiStore() const
{
    return canGlobalStore() && !m_selection.voiceMode();
}

bool MainEditorIEditorExtensions::canVoiceStore() const
{
    return !isComparing() && canVoiceInitialize();
}

bool MainEditorIEditorExtensions::canMixingCompare() const
{
    return m_comparison.isRunning(Comparison::Mixing) || (canMultiInitialize() && value("kEditFlag/kAll") != 0);
}

bool MainEditorIEditorExtensions::canVoiceCompare() const
{
    return m_comparison.isRunning(Comparison::Voice)
           || (canVoiceInitialize() && value("kEditFlag/kVoice", m_selection.partInMode()) != 0);
}

bool MainEditorIEditorExtensions::canMixerMode() const
{
    return m_areas.isEditView() && !m_libraries.current(LibraryKind::Wave)
           && !m_libraries.current(LibraryKind::Arpeggio);
}

bool MainEditorIEditorExtensions::canEditMode() const
{
    return !m_areas.isEditView();
}
