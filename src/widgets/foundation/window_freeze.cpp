/*
 * Freezes windows through a helper object that is a child of its window and shared by the freezes
 * that hold it. A WindowFreeze finds or makes the helpers and raises their counts, and its
 * destructor lowers them. The last release enables the actions again and deletes the helper, which
 * also ends its event filter.
 */
#include "widgets/foundation/window_freeze.h"

#include <QAction>
#include <QEvent>
#include <QWidget>

#include "include/add_on.h"

// The frozen state of one window. It is deleted with the window, or with the last freeze that holds the window.
class FrozenWindow : public QObject {
public:
    static FrozenWindow& of(QWidget& window)
    {
        // The class has no Q_OBJECT macro, so qobject_cast can't find it.
        for (QObject* child : window.children())
            if (auto* frozen = dynamic_cast<FrozenWindow*>(child))
                return *frozen;
        return *new FrozenWindow(window);
    }

    void hold(const QWidget& window)
    {
        ++m_holders;
        // Notes only actions that are enabled now, so one that was disabled before the freeze
        // stays disabled after it. A second holder adds only those enabled in the meantime.
        for (QAction* action : window.actions())
            if (action->isEnabled()) {
                action->setEnabled(false);
                m_actions.append(action);
            }
    }

    void release()
    {
        if (--m_holders > 0)
            return;
        for (const auto& action : m_actions)
            if (action)
                action->setEnabled(true);
        delete this;
    }

    bool eventFilter(QObject*, QEvent* event) override
    {
        return event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    }

private:
    explicit FrozenWindow(QWidget& window) : QObject(&window) { window.installEventFilter(this); }

    int m_holders = 0;
    QList<QPointer<QAction>> m_actions;
};

WindowFreeze::WindowFreeze(const QWidget& container, const QWidget* except)
{
    for (QWidget* window : container.findChildren<QWidget*>(Qt::FindDirectChildrenOnly)) {
        if (window == except || !qobject_cast<IEditorExtensions*>(window))
            continue;
        FrozenWindow& frozen = FrozenWindow::of(*window);
        frozen.hold(*window);
        m_windows.append(&frozen);
    }
}

WindowFreeze::~WindowFreeze()
{
    // A window deleted during the freeze has taken its helper along, and the pointer is null.
    for (const auto& window : m_windows)
        if (window)
            window->release();
}
