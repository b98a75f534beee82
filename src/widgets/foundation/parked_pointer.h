#pragma once

#include <QPoint>
#include <QPointer>
#include <QWidget>

#include "com/api.h"

// Hides the pointer while its movement alone drags a control, and holds it in one place, so that no edge of
// the screen stops it.
class KV_API ParkedPointer {
public:
    void park(QWidget& widget, const QPoint& globalPlace);
    bool isParked() const { return m_widget; }
    QPoint takeMovement(); // since the last call
    void release();        // shows it again where it was parked from

private:
    void moveBack();

    QPointer<QWidget> m_widget;
    QPoint m_origin;
    QPoint m_place;
    QPoint m_last;
};
