#include "genericeditor/user_interface_server.h"

#include <algorithm>

#include <QApplication>
#include <QEvent>

#include "app_server/app_server.h"
#include "genericeditor/gui_thread.h"
#include "genericeditor/main_object.h"
#include "include/memory_lock.h"

QString editorKey(int instance, const GUID& editorClass)
{
    return QStringLiteral("%1;%2").arg(instance).arg(uuidFromGuid(editorClass).toString());
}

CUserInterfaceServer::CUserInterfaceServer(CompIMPInitialise& owner) : m_owner(owner), m_dialogObserver(this)
{
    moveToThread(QCoreApplication::instance()->thread()); // a host may create the component on another thread
}

CUserInterfaceServer::~CUserInterfaceServer()
{
    setMenuBarAndContainer(nullptr, nullptr);
}

void CUserInterfaceServer::setMenuBarAndContainer(QMenuBar* menuBar, QWidget* container)
{
    m_menuBar = menuBar;
    m_container = container;
    m_menus.clear(); // the menus go with the container that they were made for
    IMemAPI* memory = m_owner.memory();
    if (!memory || memory->MAPI_closingDown(false) == S_OK)
        destroyHiddenWindows();
}

QList<QWidget*> CUserInterfaceServer::editorWindows() const
{
    QList<QWidget*> windows;
    if (m_container) {
        for (QWidget* child : m_container->findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
            if (qobject_cast<IEditorExtensions*>(child))
                windows.append(child);
        }
    }
    return windows;
}

// Closing

void CUserInterfaceServer::closeWindow(QWidget* window)
{
    {
        const MemoryLock lock(m_owner.memory());
        if (window && NS_Utilities::cancelPopupWidgets()) {
            CAppServer::PrepareForBusyAction();
            window->close();
        }
    }
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
}

void CUserInterfaceServer::closeWindows(bool thoseOpenedAtStartToo)
{
    if (!GuiThread::isCurrent())
        return;
    const MemoryLock lock(m_owner.memory());
    if (!NS_Utilities::cancelPopupWidgets())
        return;
    for (const QPointer<QWidget> window : editorWindows()) {
        if (window && (thoseOpenedAtStartToo || !m_windows.value(window).opensAtStart))
            window->close();
    }
}

void CUserInterfaceServer::doCloseAllWindows()
{
    closeWindows(true);
}

// Closes the active window, but not the main window: no menu could bring it back.
void CUserInterfaceServer::doCloseWindow()
{
    QWidget* window = nullptr;
    if (GuiThread::isCurrent() && GetActiveEditor(&window) == S_OK && !m_windows.value(window).opensAtStart)
        closeWindow(window);
}

void CUserInterfaceServer::destroyHiddenWindows()
{
    if (!GuiThread::isCurrent())
        return;
    const MemoryLock lock(m_owner.memory());
    const QPointer<CUserInterfaceServer> self = this;
    const auto isClosed = [](QWidget* window) {
        return window && window->isHidden() && window->testAttribute(Qt::WA_WState_ExplicitShowHide);
    };
    while (self) {
        const auto closed = std::find_if(m_openEditors.cbegin(), m_openEditors.cend(), isClosed);
        if (closed == m_openEditors.cend())
            break;
        QWidget* window = *closed;
        lockUntilDestroyed(window);
        delete window;
    }
}

// Locks the memory interface until the window is deleted, so that no other thread reaches the window through it.
void CUserInterfaceServer::lockUntilDestroyed(QWidget* window)
{
    if (!m_owner.memory() || m_beingDestroyed.contains(window) || m_windows.value(window).instance < 0)
        return;
    m_owner.memory()->MAPI_lock(true);
    m_beingDestroyed.append(window);
}

bool CUserInterfaceServer::eventFilter(QObject* object, QEvent* event)
{
    auto* window = static_cast<QWidget*>(object); // the filter is on editor windows only
    if (event->type() == QEvent::Close) {
        const QString key = m_openEditors.key(window);
        if (!key.isEmpty())
            m_geometries[key] = QRect(window->pos(), window->size());
    } else if (event->type() == QEvent::DeferredDelete && m_windows.contains(window)) {
        lockUntilDestroyed(window);
    }
    return QObject::eventFilter(object, event);
}

void CUserInterfaceServer::windowDestroyed(QObject* window)
{
    IMemAPI* memory = m_owner.memory();
    const MemoryLock lock(memory);
    if (memory)
        memory->MAPI_suspendNotifications(true);
    m_openEditors.removeIf([window](const auto& entry) { return entry.value() == window; });
    m_windows.remove(window);
    while (!window->children().isEmpty()) // the children watch the memory
        delete window->children().constFirst();
    if (m_beingDestroyed.removeOne(window))
        memory->MAPI_lock(false);
    if (memory)
        memory->MAPI_suspendNotifications(false);
}
