#pragma once

#include <QAbstractSlider>

#include "widgets/foundation/parked_pointer.h"

// Drags a slider's value with a hidden pointer. Only its movement counts, not its place.
class KV_API HiddenDrag {
public:
    explicit HiddenDrag(QAbstractSlider& slider) : m_slider(slider) {}

    void begin(const QMouseEvent& press); // Parks the pointer in the slider's middle.
    void beginInPlace(const QMouseEvent& press);
    bool isActive() const { return m_pointer.isParked(); }
    QPoint takeMovement() { return m_pointer.takeMovement(); }
    // Follows the pointer up and down. In a large range a pixel is ten values, one with Shift.
    void followVertically(Qt::KeyboardModifiers modifiers);
    // One pixel is one value, or less in a small range, so that each value is easy to hit.
    void moveValue(double pixels);
    void end() { m_pointer.release(); }

private:
    void beginAt(const QPoint& globalPlace, const QMouseEvent& press);

    QAbstractSlider& m_slider;
    ParkedPointer m_pointer;
    int m_startValue = 0;
    double m_way = 0; // how far the drag has moved the value from its start
};
