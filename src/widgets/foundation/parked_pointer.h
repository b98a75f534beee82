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
    static std::optional<QPoint> handOf(const QMouseEvent& press); // The place of a finger or a pen, none for a mouse.
    void park(QWidget& widget, const QPoint& globalPlace, const std::optional<QPoint>& hand);
    bool isParked() const { return m_widget; }
    QPoint takeMovement(); // Returns the movement since the last call.
    void release();        // Shows the pointer again, at its place before park().

private:
    bool eventFilter(QObject* window, QEvent* event) override;
    void moveBack();

    QPointer<QWidget> m_widget;
    QPoint m_origin;
    QPoint m_place;
    std::optional<QPointF> m_told;         // the last place that the window has told
    std::optional<QPoint> m_movedBackFrom; // set until the window tells a newer place
    std::optional<QPoint> m_hand;          // the last place of the finger or pen
    QPointF m_last;
    QPointF m_way; // the movement that takeMovement() hasn't returned yet
};
