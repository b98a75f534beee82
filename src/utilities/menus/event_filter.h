#pragma once

#include <QObject>
#include <QPoint>

#include "com/api.h"

class QMenu;
class QWidget;

// Opens a menu at a right click. Install it as event filter on all widgets with this menu. The menu's entries call
// slots of its owner.
class KV_API CEventFilter : public QObject {
    Q_OBJECT

public:
    CEventFilter(QWidget& owner, QObject* parent) : QObject(parent), m_owner(owner) {}

    bool eventFilter(QObject* watched, QEvent* event) override;

protected:
    virtual void selectWatched(QObject*) {} // Is called first: the menu is for the clicked widget.
    virtual void fillMenu(QMenu& menu, const QPoint& globalPosition) = 0;
    virtual void showMenu(const QPoint& globalPosition); // An entry may delete the filter or its owner.

private:
    QWidget& m_owner;
    bool m_open = false;
};
