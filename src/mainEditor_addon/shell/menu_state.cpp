#include <QMainWindow>
#include <QMenuBar>

#include "include/client_services.h"
#include "include/editor_interface.h"
#include "mainEditor_addon/shell/main_window.h"

bool MainEditorIEditorExtensions::canUndo() const { return false; }
bool MainEditorIEditorExtensions::canRedo() const { return false; }
bool MainEditorIEditorExtensions::canCopy(const QPoint&) { return false; }
bool MainEditorIEditorExtensions::canPaste(const QPoint&) { return false; }
bool MainEditorIEditorExtensions::canMultiInitialize() const { return false; }
bool MainEditorIEditorExtensions::canVoiceInitialize() const { return false; }
bool MainEditorIEditorExtensions::canGlobalStore() const { return false; }
bool MainEditorIEditorExtensions::canMultiStore() const { return false; }
bool MainEditorIEditorExtensions::canVoiceStore() const { return false; }
bool MainEditorIEditorExtensions::canMixerMode() const { return false; }
bool MainEditorIEditorExtensions::canEditMode() const { return false; }
void MainEditorIEditorExtensions::updateMenuEnable(bool)
{
    QWidget* container = nullptr;
    if (m_services && m_services->GetMainWidget(&container) == S_OK && container)
        if (auto* host = qobject_cast<QMainWindow*>(container->parentWidget()))
            host->menuBar()->setEnabled(!m_memory || !m_memory->isMenuBarDisabled());
}
QAction* MainEditorIEditorExtensions::editAction(const QString&) const { return nullptr; }
