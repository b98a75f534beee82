#include "utilities/menus/event_filter.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QElapsedTimer>
#include <QMenu>
#include <QMouseEvent>
#include <QPointer>

#include "utilities/menus/menu_style.h"

namespace {

constexpr int longestClick = 300; // ms

// A menu where the click that opens it chooses nothing, even if the button is released over an entry. The second click
// of a double click chooses nothing, either.
class ContextMenu : public QMenu {
public:
    ContextMenu(QWidget& owner, const QPoint& globalPosition) : QMenu(&owner), m_globalPosition(globalPosition) {}

protected:
    void showEvent(QShowEvent* event) override
    {
        m_sinceOpening.start();
        QMenu::showEvent(event);
    }

    void mousePressEvent(QMouseEvent* event) override
    {
        m_isClicked = true;
        m_isDoubleClick = false;
        QMenu::mousePressEvent(event);
    }

    void mouseDoubleClickEvent(QMouseEvent*) override { m_isDoubleClick = true; }

    // During the opening click the menu gets no buttons, or an entry would stay pressed.
    void mouseMoveEvent(QMouseEvent* event) override { moveTo(*event, isOpening() ? Qt::NoButton : event->buttons()); }

    // The toolkit ignores clicks at the place where the menu was opened, so these entries are triggered here.
    void mouseReleaseEvent(QMouseEvent* event) override
    {
        if (isOpening())
            return;
        const QPoint way = event->globalPosition().toPoint() - m_globalPosition;
        QAction* entry = actionAt(event->position().toPoint());
        if (way.manhattanLength() > QApplication::startDragDistance()) {
            moveTo(*event, event->button()); // Tells the toolkit which entry is pressed.
            QMenu::mouseReleaseEvent(event);
        } else if (m_isClicked && entry && entry->isEnabled() && !entry->isSeparator()) {
            close();
            entry->trigger();
        }
    }

private:
    bool isOpening() const { return m_isDoubleClick || !m_sinceOpening.hasExpired(longestClick); }

    void moveTo(const QMouseEvent& event, Qt::MouseButtons buttons)
    {
        QMouseEvent move(QEvent::MouseMove, event.position(), event.globalPosition(), Qt::NoButton, buttons,
                         event.modifiers());
        QMenu::mouseMoveEvent(&move);
    }

    const QPoint m_globalPosition;
    QElapsedTimer m_sinceOpening;
    bool m_isClicked = false;
    bool m_isDoubleClick = false;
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
