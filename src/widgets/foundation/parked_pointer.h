#pragma once

#include <optional>

#include <QPoint>
#include <QPointer>
#include <QWidget>

#include "com/api.h"

// Hides the pointer while its movement alone drags a control, and keeps it near one place, so that no edge of
// the screen stops it. A finger or a pen stays where it is, so its pointer is never moved.
class KV_API ParkedPointer : private QObject {
public:
    static std::optional<QPoint> handOf(const QMouseEvent& press); // where a finger or a pen presses, none of a mouse
    void park(QWidget& widget, const QPoint& globalPlace, const std::optional<QPoint>& hand);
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
    std::optional<QPoint> m_hand;          // where it was last
    QPointF m_last;
    QPointF m_way; // not taken yet
};
