#pragma once

#include <QMouseEvent>

#include "com/api.h"

// These functions tell whether a finger or a pen has made a mouse event. A touchpad counts as a mouse.

inline bool isTouch(const QSinglePointEvent& event) // finger only
{
    return event.pointerType() == QPointingDevice::PointerType::Finger
           && event.deviceType() != QInputDevice::DeviceType::TouchPad;
}

inline bool isPen(const QSinglePointEvent& event) // pen and eraser only
{
    using Pointer = QPointingDevice::PointerType;
    return event.pointerType() == Pointer::Pen || event.pointerType() == Pointer::Eraser;
}

inline bool isTouchOrPen(const QSinglePointEvent& event)
{
    return isTouch(event) || isPen(event);
}

// Notes a press. Returns whether it is the second one of a double click. Call it once for each press.
KV_API bool takeClick(const QMouseEvent& press);
