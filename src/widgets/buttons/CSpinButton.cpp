/*
 * Steps a bound value with mouse, wheel and keys and lights the arrow that was used. An input is
 * turned into a Part, step tries to move the value and tells whether the range allowed it, and
 * light shows the result. The slider's valueChanged signal then leads to valueChange, which stores
 * the value, while process brings the parameter's value back into the widget. One timer ends the
 * light and the other repeats the step of a held button; both work on m_pressed and m_lit, and
 * release ends a press for all the events that can interrupt it.
 */
#include "widgets/buttons/CSpinButton.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include <QKeyEvent>
#include <QMouseEvent>

#include "utilities/film_strip.h"
#include "widgets/foundation/slider_value.h"

using namespace std::chrono_literals;

namespace {

constexpr auto litTime = 100ms;
constexpr auto firstRepeat = 300ms;
constexpr auto nextRepeats = 100ms;

} // namespace

CSpinButton::CSpinButton(QWidget* parent) : BoundWidget(parent)
{
    setOrientation(Qt::Vertical);
    m_litTimer.setSingleShot(true);
    m_litTimer.setInterval(litTime);
    connect(&m_litTimer, &QTimer::timeout, this, &CSpinButton::clickOperation);
    connect(&m_repeatTimer, &QTimer::timeout, this, &CSpinButton::repeatOperation);
    // The base class is named because this class has a valueChanged signal of its own, which
    // carries text.
    connect(this, &QAbstractSlider::valueChanged, this, &CSpinButton::valueChange);
}

void CSpinButton::setCombinedImage(const QPixmap& image)
{
    m_combinedImage = image;
    redraw();
}

void CSpinButton::setCurrentImage(int category)
{
    m_currentImage = category;
    redraw();
}

bool CSpinButton::invertedControlsMemAPI() const
{
    if (!m_actionAccordingToMemAPI || !memApi)
        return invertedControls();
    const int wheelMode = memApi->MAPI_wheelMode();
    return wheelMode == 2 || wheelMode == 3;
}

void CSpinButton::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        return;
    }
    showRequestedValue(*this, *this, data, operation);
    // Sent after the new value is shown, since the text is made from value().
    emit valueChanged(displayText(*this, value(), m_tableId));
}

void CSpinButton::valueChange(int value)
{
    storeValue(*this, value);
}

void CSpinButton::stepBy(int steps)
{
    // With loop and a range of 0 to 9, a step up from 9 gives 10, and 10 - 10 = 0. The count is
    // applied once, and setValue limits what is still outside the range.
    int value = this->value() + steps;
    const int count = maximum() - minimum() + 1;
    if (m_loop && value < minimum())
        value += count;
    else if (m_loop && value > maximum())
        value -= count;
    setValue(value);
}

bool CSpinButton::step(Part part, int size, bool mayLoop)
{
    // Cuts the step at the end of the range: a page of 10 from 95 with a maximum of 100 becomes 5.
    // At the end itself 0 is left, and the step is refused.
    if (!mayLoop)
        size = std::min(size, part == Up ? maximum() - value() : value() - minimum());
    if (size <= 0)
        return false;
    stepBy(part == Up ? size : -size);
    return true;
}

void CSpinButton::light(Part part)
{
    m_lit = part;
    redraw();
    m_litTimer.start();
}

CSpinButton::Part CSpinButton::partAt(const QPoint& position) const
{
    // Up lies in the upper half, or in the right half when horizontal. Only the middle counts, so
    // a position outside the button still gives a part.
    return partFor(orientation() == Qt::Vertical ? 2 * position.y() < height() : 2 * position.x() >= width());
}

void CSpinButton::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    m_pressed = partAt(event->position().toPoint());
    // Kept for repeatOperation, which must not step a parameter that the press was not meant for.
    m_pressedFor = *this;
    if (m_autoRepeat)
        m_repeatTimer.start(firstRepeat); // Starts first: the step may open a window that takes the release.
    light(step(m_pressed, 1, m_loop) ? m_pressed : None);
    emit clicked();
}

void CSpinButton::mouseMoveEvent(QMouseEvent* event)
{
    // Dragging to the other half turns the direction of the following repeats.
    if (m_pressed != None)
        m_pressed = partAt(event->position().toPoint());
}

void CSpinButton::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        release();
    else
        BoundWidget::mouseReleaseEvent(event);
}

// A window that comes in front may take the release.
bool CSpinButton::event(QEvent* event)
{
    if (event->type() == QEvent::WindowBlocked || event->type() == QEvent::WindowDeactivate)
        release();
    return BoundWidget::event(event);
}

void CSpinButton::focusOutEvent(QFocusEvent* event)
{
    release();
    BoundWidget::focusOutEvent(event);
}

// A hidden button gets no release, and would go on stepping.
void CSpinButton::hideEvent(QHideEvent* event)
{
    release();
    BoundWidget::hideEvent(event);
}

void CSpinButton::release()
{
    m_pressed = None;
    m_repeatTimer.stop();
    // After a short click the running timer puts the light out, so the arrow is seen for the full
    // 100 ms.
    if (!m_litTimer.isActive())
        clickOperation();
}

void CSpinButton::repeatOperation()
{
    if (m_pressedFor != *this) { // Another part was selected meanwhile.
        release();
        return;
    }
    // The first wait is 300 ms, so that a plain click does not step twice; from here on a step
    // follows every 100 ms.
    m_repeatTimer.setInterval(nextRepeats);
    // Repeats do not loop, so a held button stops at the end of the range and its light goes out.
    light(step(m_pressed, 1, false) ? m_pressed : None);
}

void CSpinButton::clickOperation()
{
    // Without repeat the light ends after its time even if the button is still held. With repeat
    // m_pressed stays set and keeps the arrow lit between steps.
    if (!m_autoRepeat)
        m_pressed = None;
    if (m_pressed == None)
        m_lit = None;
    redraw();
}

void CSpinButton::wheelEvent(QWheelEvent* event)
{
    const int notches = m_wheelNotches.take(*event);
    const Part part = partFor(notches > 0);
    // Goes notch by notch, so that looping and the end of the range are checked for each step.
    for (int i = 0; i < std::abs(notches); ++i)
        if (step(part, 1, m_loop))
            light(part);
    event->accept();
}

void CSpinButton::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    const bool up = key == Qt::Key_Up || key == Qt::Key_Right || key == Qt::Key_PageUp;
    const bool down = key == Qt::Key_Down || key == Qt::Key_Left || key == Qt::Key_PageDown;
    if (!up && !down) {
        BoundWidget::keyPressEvent(event);
        return;
    }
    const bool page = key == Qt::Key_PageUp || key == Qt::Key_PageDown;
    const Part part = partFor(up);
    // A held key stops at the end of the range; only a fresh key press may loop.
    if (step(part, page ? pageStep() : 1, m_loop && !event->isAutoRepeat()))
        light(part);
}

void CSpinButton::keyReleaseEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Escape || key == Qt::Key_Return || key == Qt::Key_Enter)
        emit editEnd();
    BoundWidget::keyReleaseEvent(event);
}

void CSpinButton::repaintScreenPrimitive(QPainter& painter)
{
    // The picture's rows tell where an arrow lies, not what it does. So a reversed button lights the other arrow.
    const Part drawn = m_lit == None || !invertedControlsMemAPI() ? m_lit : m_lit == Up ? Down : Up;
    // The values of Part serve as row numbers: None is 0, Up is 1 and Down is 2.
    FilmStrip(m_combinedImage, m_imageCategories, 3).draw(painter, {0, 0}, m_currentImage, drawn);
}
