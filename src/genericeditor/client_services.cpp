#include <algorithm>

#include <QApplication>
#include <QMenu>

#include "genericeditor/gui_thread.h"
#include "genericeditor/main_object.h"
#include "genericeditor/user_interface_server.h"
#include "utilities/help.h"

// What add-ons and the framework ask of the user-interface server.

HRESULT CUserInterfaceServer::GetMainWidget(QWidget** widget)
{
    if (!widget)
        return E_FAIL;
    *widget = m_container;
    return S_OK;
}

HRESULT CUserInterfaceServer::GetAddOnFolder(IUnknown* addOn, QString* folder)
{
    for (const auto& loaded : m_owner.addOns()) {
        if (addOn && folder && loaded->addOn.get() == addOn) {
            *folder = loaded->folder.path();
            return S_OK;
        }
    }
    return E_FAIL;
}

HRESULT CUserInterfaceServer::FindAddOn(const GUID* editorClass, IGenericEditorPluginInterface** addOn)
{
    if (!editorClass || !addOn)
        return E_FAIL;
    *addOn = nullptr;
    for (const auto& loaded : m_owner.addOns()) {
        if (loaded->editorClass == *editorClass) {
            *addOn = loaded->addOn.get();
            return S_OK;
        }
    }
    return E_FAIL;
}

HRESULT CUserInterfaceServer::FindEditor(const GUID* editorClass, int instance, QWidget** window)
{
    if (!window)
        return E_FAIL;
    *window = nullptr;
    if (!editorClass || instance < 1)
        return E_FAIL;
    *window = m_openEditors.value(editorKey(instance, *editorClass));
    return S_OK;
}

HRESULT CUserInterfaceServer::ReparentEditor(QWidget* window, QWidget* parent, const QPoint& position, bool show)
{
    if (!window)
        return E_FAIL;
    window->setParent(parent, parent ? Qt::Widget : Qt::Window);
    window->move(position);
    window->setVisible(show);
    if (const auto known = m_windows.find(window); known != m_windows.end())
        known->instance = parent ? -std::abs(known->instance) : std::abs(known->instance);
    return S_OK;
}

HRESULT CUserInterfaceServer::OpenEditor(const GUID* editorClass, int index, QWidget** window, const QRect* geometry,
                                         bool show)
{
    if (!window)
        return E_FAIL;
    *window = nullptr;
    if (editorClass && m_container && m_container->isVisible())
        openAddOnEditors(*editorClass, {index, 0, geometry, window, show});
    return *window ? S_OK : E_FAIL;
}

HRESULT CUserInterfaceServer::CloseEditor(QWidget* window)
{
    if (!GuiThread::isCurrent())
        return E_FAIL;
    if (window) {
        closeWindow(window);
        return S_OK;
    }
    const QPointer<CUserInterfaceServer> self = this;
    doCloseAllWindows();
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    if (self)
        destroyHiddenWindows();
    return S_OK;
}

HRESULT CUserInterfaceServer::ReopenEditors(bool fromBuffer)
{
    if (fromBuffer)
        restoreStatesFromBuffer();
    else
        scheduleReopen(true);
    return S_OK;
}

HRESULT CUserInterfaceServer::GetMenu(const QString& title, QMenu** menu)
{
    if (!menu)
        return E_FAIL;
    const auto known = m_menus.constFind(title);
    *menu = known != m_menus.constEnd() ? known->menu : menuForTitle(title).menu;
    return *menu ? S_OK : E_FAIL;
}

HRESULT CUserInterfaceServer::GetMenuByKey(int key, QMenu** menu)
{
    if (!menu)
        return E_FAIL;
    const auto found =
        std::find_if(m_menus.cbegin(), m_menus.cend(), [key](const Menu& entry) { return entry.key == key; });
    *menu = found != m_menus.cend() ? found->menu.data() : nullptr;
    return *menu ? S_OK : E_FAIL;
}

// Finds the window that has the focus, or if none has it, the one in front. Takes the focus from it, so that text that
// is being typed there counts.
HRESULT CUserInterfaceServer::GetActiveEditor(QWidget** window)
{
    if (!window)
        return E_FAIL;
    *window = nullptr;
    const QList<QWidget*> windows = editorWindows();
    for (QWidget* widget = QApplication::focusWidget(); widget; widget = widget->parentWidget()) {
        if (windows.contains(widget))
            *window = widget;
    }
    for (int i = 0; i < windows.size() && !*window; ++i) {
        QWidget* candidate = windows[windows.size() - 1 - i]; // later children lie in front
        if (candidate->isVisible())
            *window = candidate;
    }
    if (m_container)
        m_container->setFocus(Qt::OtherFocusReason);
    return *window ? S_OK : E_FAIL;
}

HRESULT CUserInterfaceServer::RefreshPorts()
{
    m_owner.refreshPorts();
    return S_OK;
}

HRESULT CUserInterfaceServer::CloseTopLevel()
{
    if (!m_container)
        return E_FAIL;
    m_container->window()->close();
    return S_OK;
}

HRESULT CUserInterfaceServer::ShowHelp(const QString& name)
{
    const QString title = m_container ? m_container->window()->windowTitle() : QString();
    NS_Utilities::ShowHelpDocumentation(title, m_container, name + ".pdf", &staticMetaObject);
    return S_OK;
}

HRESULT CUserInterfaceServer::SaveWindowStates(QDataStream* stream)
{
    if (!stream)
        return E_FAIL;
    writeStates(*stream);
    return m_restoring || m_reopenPending ? S_FALSE : S_OK; // S_FALSE: windows are still being opened
}

HRESULT CUserInterfaceServer::LoadWindowStates(QDataStream* stream)
{
    if (!stream)
        return E_FAIL;
    readStates(*stream);
    return S_OK;
}

HRESULT CUserInterfaceServer::BroadcastToAddOns(int code)
{
    for (const auto& loaded : m_owner.addOns()) {
        if (const HRESULT answer = loaded->addOn->Broadcast(code))
            return answer;
    }
    return 0;
}
