#pragma once

#include <QApplication>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QWheelEvent>
#include <QWidget>

// Events of the left button, the pointer and the wheel. In contrast to those of QTest, the button is held during a
// movement.

inline void sendMouse(QWidget& widget, QEvent::Type type, const QPoint& position, Qt::KeyboardModifiers modifiers = {},
                      const QPointingDevice* device = QPointingDevice::primaryPointingDevice(), quint64 time = 0)
{
    QMouseEvent event(type, position, widget.mapToGlobal(position),
                      type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, modifiers, device);
    event.setTimestamp(time);
    QApplication::sendEvent(&widget, &event);
}

// The devices of fingers and pens. Their events come as those of the left button, too. The application deletes the
// devices, since the toolkit can't do it any more when the program exits.
inline QList<const QPointingDevice*> touchScreenAndPen()
{
    using Device = QPointingDevice;
    static const Device* const screen =
        new Device("screen", 1, Device::DeviceType::TouchScreen, Device::PointerType::Finger,
                   Device::Capability::Position, 1, 1, {}, {}, QCoreApplication::instance());
    static const Device* const pen =
        new Device("pen", 2, Device::DeviceType::Stylus, Device::PointerType::Pen, Device::Capability::Position, 1, 1,
                   {}, {}, QCoreApplication::instance());
    return {screen, pen};
}

// One notch of the wheel has the angle 120.
inline void turnWheel(QWidget& widget, const QPoint& position, int angle)
{
    QWheelEvent event(position, widget.mapToGlobal(position), {}, {0, angle}, Qt::NoButton, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    QApplication::sendEvent(&widget, &event);
}
