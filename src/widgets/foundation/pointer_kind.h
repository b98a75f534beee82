#pragma once

#include <QMouseEvent>

#include "com/api.h"

// Whether a mouse event was made from a finger's or a pen's touch (not from a mouse or touchpad).

inline bool isTouch(const QSinglePointEvent& event) // finger only
{
    return event.pointerType() == QPointingDevice::PointerType::Finger
           && event.deviceType() != QInputDevice::DeviceType::TouchPad;
}

inline bool isPen(const QSinglePointEvent& event) // pen/stylus/eraser only
{
    using Pointer = QPointingDevice::PointerType;
    return event.pointerType() == Pointer::Pen || event.pointerType() == Pointer::Eraser;
}

inline bool isTouchOrPen(const QSinglePointEvent& event)
{
    return isTouch(event) || isPen(event);
}

// Whether a press is the second one of a double click. Ask once for each press.
KV_API bool takeClick(const QMouseEvent& press);
