#pragma once

#include <optional>

#include <QPoint>
#include <QPointer>
#include <QWidget>

#include "com/api.h"

// Hides the pointer while its movement alone drags a control, and keeps it near one place, so that no edge of
// the screen stops it.
class KV_API ParkedPointer : private QObject {
public:
    void park(QWidget& widget, const QPoint& globalPlace);
    bool isParked() const { return m_widget; }
    QPoint takeMovement(); // since the last call
    void release();        // shows it again where it was parked from

private:
    bool eventFilter(QObject* window, QEvent* event) override;
    void moveBack();

    QPointer<QWidget> m_widget;
    QPoint m_origin;
    QPoint m_place;
    std::optional<QPointF> m_told;         // by the window
    std::optional<QPoint> m_movedBackFrom; // and nothing was told since
    QPointF m_last;
    QPointF m_way; // not taken yet
};
