#pragma once

#include <QApplication>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QWheelEvent>
#include <QWidget>

// Events as the left button, the pointer and the wheel cause them. Unlike QTest's, a movement has the button held.

inline void sendMouse(QWidget& widget, QEvent::Type type, const QPoint& position, Qt::KeyboardModifiers modifiers = {},
                      const QPointingDevice* device = QPointingDevice::primaryPointingDevice(), quint64 time = 0)
{
    QMouseEvent event(type, position, widget.mapToGlobal(position),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, modifiers, device);
    event.setTimestamp(time);
    QApplication::sendEvent(&widget, &event);
}

// What a finger and a pen do comes as events of the left button, too, but from these.
inline QList<const QPointingDevice*> touchScreenAndPen()
{
    using Device = QPointingDevice;
    static const Device screen("screen", 1, Device::DeviceType::TouchScreen, Device::PointerType::Finger,
                               Device::Capability::Position, 1, 1);
    static const Device pen("pen", 2, Device::DeviceType::Stylus, Device::PointerType::Pen,
                            Device::Capability::Position, 1, 1);
    return {&screen, &pen};
}

// One notch is 120.
inline void turnWheel(QWidget& widget, const QPoint& position, int angle)
{
    QWheelEvent event(position, widget.mapToGlobal(position), {}, {0, angle}, Qt::NoButton, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    QApplication::sendEvent(&widget, &event);
}
