#pragma once

#include <QObject>
#include <QPoint>

#include "com/api.h"

class QMenu;
class QWidget;

// Opens a menu where people click right. It is installed as event filter on all widgets that have this menu; what
// the menu offers are slots of its owner.
class KV_API CEventFilter : public QObject {
    Q_OBJECT

public:
    CEventFilter(QWidget& owner, QObject* parent) : QObject(parent), m_owner(owner) {}

    bool eventFilter(QObject* watched, QEvent* event) override;

protected:
    virtual void selectWatched(QObject*) {} // the menu is about what was clicked
    virtual void fillMenu(QMenu& menu, const QPoint& globalPosition) = 0;
    virtual void showMenu(const QPoint& globalPosition); // what is chosen there can end the filter, or the owner

private:
    QWidget& m_owner;
    bool m_open = false;
};
