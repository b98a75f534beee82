#include "utilities/menus/event_filter.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QMenu>
#include <QMouseEvent>
#include <QPointer>

#include "utilities/menus/menu_style.h"

namespace {

// The click that opens the menu often ends a little beside the place where it began, and so on the first entry. It
// chooses nothing there, unlike the next one.
class ContextMenu : public QMenu {
public:
    ContextMenu(QWidget& owner, const QPoint& globalPosition) : QMenu(&owner), m_globalPosition(globalPosition) {}

protected:
    void mousePressEvent(QMouseEvent* event) override
    {
        m_isClicked = true;
        QMenu::mousePressEvent(event);
    }

    // Where the menu was opened, the toolkit takes no click for a choice.
    void mouseReleaseEvent(QMouseEvent* event) override
    {
        const QPoint way = event->globalPosition().toPoint() - m_globalPosition;
        QAction* entry = actionAt(event->position().toPoint());
        if (way.manhattanLength() > QApplication::startDragDistance()) {
            QMenu::mouseReleaseEvent(event);
        } else if (m_isClicked && entry && entry->isEnabled() && !entry->isSeparator()) {
            close();
            entry->trigger();
        }
    }

private:
    const QPoint m_globalPosition;
    bool m_isClicked = false;
};

} // namespace

bool CEventFilter::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != QEvent::ContextMenu)
        return false;
    if (!m_open && !QApplication::activePopupWidget()) {
        selectWatched(watched);
        showMenu(static_cast<QContextMenuEvent*>(event)->globalPos());
    }
    return true;
}

void CEventFilter::showMenu(const QPoint& globalPosition)
{
    const QPointer<CEventFilter> filter = this;
    CMenuStyle style;
    const QPointer<QMenu> menu = new ContextMenu(m_owner, globalPosition);
    style.applyTo(*menu);
    fillMenu(*menu, globalPosition);
    m_open = true;
    menu->exec(globalPosition);
    if (filter)
        m_open = false;
    delete menu;
}
