#pragma once

#include <QApplication>
#include <QMouseEvent>
#include <QWheelEvent>
#include <QWidget>

// Events as the left button, the pointer and the wheel cause them. Unlike QTest's, a movement has the button held.

inline void sendMouse(QWidget& widget, QEvent::Type type, const QPoint& position, Qt::KeyboardModifiers modifiers = {})
{
    QMouseEvent event(type, position, widget.mapToGlobal(position),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, modifiers);
    QApplication::sendEvent(&widget, &event);
}

// One notch is 120.
inline void turnWheel(QWidget& widget, const QPoint& position, int angle)
{
    QWheelEvent event(position, widget.mapToGlobal(position), {}, {0, angle}, Qt::NoButton, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    QApplication::sendEvent(&widget, &event);
}
