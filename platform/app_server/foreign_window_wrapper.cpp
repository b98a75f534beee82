/*
 * Keeps the editor's window as a child of a host widget and reports when the window around that
 * widget is activated or deactivated. mySetParent() moves the event filter along with the parent,
 * and eventFilter() calls the callback under the mutex that myRemoveParent() takes to clear it.
 */
#include "app_server/foreign_window_wrapper.h"

#include <QEvent>
#include <QMdiArea>
#include <QMdiSubWindow>

namespace {

QMdiSubWindow* subWindowAround(QWidget* widget)
{
    while (widget && !qobject_cast<QMdiSubWindow*>(widget))
        widget = widget->parentWidget();
    return static_cast<QMdiSubWindow*>(widget);
}

} // namespace

CForeignWindowWrapper::CForeignWindowWrapper(QWidget* host, const QPoint* position, const QSize* size,
                                             ActivationCallback callback)
    : m_callback(callback)
{
    mySetParent(host, position, size, false);
}

CForeignWindowWrapper::~CForeignWindowWrapper()
{
    myRemoveParent();
}

void CForeignWindowWrapper::mySetParent(QWidget* host, const QPoint* position, const QSize* size, bool show)
{
    // Without this, the former host window would still send its events through the filter.
    if (m_watchedWindow)
        m_watchedWindow->removeEventFilter(this);
    m_watchedWindow = host ? host->window() : nullptr;
    if (m_watchedWindow)
        m_watchedWindow->installEventFilter(this);

    setParent(host, Qt::Widget);
    hostWindow = host;
    ownWindow = host ? this : nullptr;
    inMdiClient = subWindowAround(host) != nullptr;
    if (position)
        move(*position);
    if (size)
        resize(*size);
    // Comes last because setParent() hides the widget.
    setVisible(show);
}

void CForeignWindowWrapper::myRemoveParent()
{
    // Waits for a report that is running on another thread. The mutex is recursive, so the
    // callback itself can call this too.
    const QMutexLocker lock(&activationMutex);
    m_callback = nullptr;
}

void CForeignWindowWrapper::activateMDI(bool activate)
{
    QMdiSubWindow* window = subWindowAround(hostWindow);
    if (window && window->mdiArea())
        window->mdiArea()->setActiveSubWindow(activate ? window : nullptr);
}

bool CForeignWindowWrapper::eventFilter(QObject* object, QEvent* event)
{
    const bool activated = event->type() == QEvent::WindowActivate;
    if (object == m_watchedWindow && (activated || event->type() == QEvent::WindowDeactivate)) {
        const QMutexLocker lock(&activationMutex);
        if (m_callback)
            m_callback(this, activated);
    }
    // The event is only observed and goes on to the host's window.
    return QMainWindow::eventFilter(object, event);
}
