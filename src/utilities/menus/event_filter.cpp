#include "utilities/menus/event_filter.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QMenu>
#include <QPointer>

#include "utilities/menus/menu_style.h"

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
    const QPointer<QMenu> menu = new QMenu(&m_owner);
    style.applyTo(*menu);
    fillMenu(*menu, globalPosition);
    m_open = true;
    menu->exec(globalPosition);
    if (filter)
        m_open = false;
    delete menu;
}
