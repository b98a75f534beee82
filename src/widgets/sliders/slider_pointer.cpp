#include <algorithm>
#include <utility>

#include <QMouseEvent>

#include "widgets/sliders/CSlider.h"

// How a slider follows the pointer.

void CSlider::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        QWidget::mousePressEvent(event);
        return;
    }
    const SliderMode mode = getSlidermodeMemAPI();
    m_place = along(event->position().toPoint()) - slideStart();
    m_fine = event->modifiers() == Qt::ShiftModifier;
    m_fineValue = value();
    if (!m_slideRange.isEmpty() && !m_slideRange.contains(event->position().toPoint())) {
        if (mode == Creep)
            knobComenear(m_place);
        return;
    }

    const int fromKnob = m_place - sliderStart();
    const bool onKnob = fromKnob >= 0 && fromKnob < getSlideLength();
    if (onKnob)
        emit sliderReleased(); // Ends an earlier drag.
    if (mode == Relative && m_useBlankCursor)
        m_pointer.park(shownWidget(), parkingPlace(), ParkedPointer::handOf(*event));
    emit alternativeDisplayBegin();
    valueChange(); // Emits the present value, so that displays show what is edited now.
    if (onKnob) {
        knobRelative(m_place);
        emit sliderPressed();
    } else {
        branchProcessingModeSlider(m_place);
    }
}

QPoint CSlider::parkingPlace()
{
    const QWidget& widget = shownWidget();
    const QPoint center = widget.rect().center();
    const bool isPlaced = m_widgetGlobalPos != QPoint(-1, -1);
    return isPlaced && !widget.isVisible() ? m_widgetGlobalPos + center : widget.mapToGlobal(center);
}

void CSlider::mouseMoveEvent(QMouseEvent* event)
{
    if (!(event->buttons() & Qt::LeftButton)) {
        endDrag();
        return;
    }
    setFine(event->modifiers() == Qt::ShiftModifier);
    const int before = m_place;
    if (m_pointer.isParked())
        m_place += along(m_pointer.takeMovement());
    else
        m_place = along(event->position().toPoint()) - slideStart();

    if (m_creepDirection != 0)
        autoMovingMousemove(m_place);
    if (m_state != Dragging)
        return;
    if (m_fine) {
        moveFine(m_place - before);
        return;
    }
    const int position = m_place - m_clickOffset;
    if (m_pointer.isParked()) // Movement past an end of the way is dropped, so that the way back counts at once.
        m_clickOffset += position - std::clamp(position, 0, available());
    moveSlider(position);
}

void CSlider::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        endDrag();
    else
        QWidget::mouseReleaseEvent(event);
}

void CSlider::focusOutEvent(QFocusEvent* event)
{
    m_fine = false;
    endDrag();
    QWidget::focusOutEvent(event);
}

// Ends the drag, since a hidden slider gets no release, and the pointer would stay hidden.
void CSlider::hideEvent(QHideEvent* event)
{
    endDrag();
    QWidget::hideEvent(event);
}

void CSlider::endDrag()
{
    m_pointer.release();
    stopCreeping();
    m_pageTimer.stop();
    if (std::exchange(m_state, Idle) == Dragging) {
        setValue(m_sliderValue);
        emit sliderReleased();
    }
    emit alternativeDisplayEnd();
}

void CSlider::moveSlider(int position)
{
    // Several values can share the knob's place. A click that does not move the knob must not change the value.
    if (position == sliderStart())
        return;
    const int value = valueFromPosition(std::clamp(position, 0, available()));
    if (value != m_sliderValue) {
        m_sliderValue = value;
        updateKnob();
        emit sliderMoved(value);
    }
    if (m_tracking)
        setValue(value);
}

void CSlider::setFine(bool fine)
{
    if (fine == m_fine)
        return;
    m_fine = fine;
    m_fineValue = value();
    if (m_pointer.isParked()) // The pointer is hidden, so its distance from the knob doesn't matter.
        m_clickOffset = m_place - sliderStart();
}

void CSlider::moveFine(int pixels)
{
    if (available() <= 0)
        return;
    const double valuesPerPixel = 0.25 * (maxValue() - minValue()) / available();
    m_fineValue += (growsForward() ? pixels : -pixels) * valuesPerPixel;
    const double reached = std::clamp<double>(m_fineValue, minValue(), maxValue());
    if (m_pointer.isParked() || m_creepDirection != 0)
        m_fineValue = reached; // A visible pointer first has to come back to the end of the way.
    setValue(static_cast<int>(reached));
}

void CSlider::knobJump(int place)
{
    if (!m_fine)
        moveSlider(place - getSlideLength() / 2);
    knobRelative(place);
}

void CSlider::knobRelative(int place)
{
    m_state = Dragging;
    m_clickOffset = place - sliderStart();
}

// Changes the value by pages while the button is held.
void CSlider::branchProcessingModeSlider(int place)
{
    m_state = (place > sliderStart()) == growsForward() ? TimingUp : TimingDown;
    repeatTimeout();
    m_pageTimer.start(400);
}

void CSlider::repeatTimeout()
{
    m_pageTimer.start(100);
    if (m_state == TimingUp)
        addStep();
    else
        subtractStep();
}

void CSlider::knobComenear(int place)
{
    m_creepTarget = place;
    m_creepTimer.start(500);
    creep();
}

void CSlider::slideTimer()
{
    m_creepTimer.start(30);
    creep();
}

void CSlider::creep()
{
    const int way = m_creepTarget - getRealPosition();
    m_creepDirection = way < 0 ? -1 : 1;
    if (way != 0 && m_fine)
        moveFine(m_creepDirection);
    else if (way != 0)
        setValue(value() + (growsForward() ? m_creepDirection : -m_creepDirection));
    if ((m_creepTarget - getRealPosition()) * m_creepDirection <= 0)
        stopCreeping();
}

void CSlider::stopCreeping()
{
    m_creepDirection = 0;
    m_creepTimer.stop();
}

void CSlider::autoMovingMousemove(int place)
{
    if ((place - getRealPosition()) * m_creepDirection > 0)
        m_creepTarget = place;
    else
        stopCreeping();
}
