#include "widgets/value_fields/CDial.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <QApplication>
#include <QKeyEvent>
#include <QMouseEvent>

#include "utilities/film_strip.h"
#include "utilities/images.h"
#include "widgets/foundation/editor_window.h"
#include "widgets/foundation/knob_middle.h"
#include "widgets/foundation/pointer_kind.h"
#include "widgets/foundation/slider_value.h"

namespace {

double withinFullTurn(double angle)
{
    const double rest = std::fmod(angle, 360);
    return rest < 0 ? rest + 360 : rest;
}

double normalized(double angle) // from -180 to 180
{
    return withinFullTurn(angle + 180) - 180;
}

} // namespace

CDial::CDial(QWidget* parent) : BoundWidget(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    connect(this, &QAbstractSlider::valueChanged, this, &CDial::valueChange);
}

CDial::~CDial()
{
    delete m_valueTip;
}

void CDial::setCombinedImage(const QPixmap& image)
{
    m_combinedImage = image;
    updateDial();
}

void CDial::setnSubImages(int rows)
{
    m_subImages = rows;
    updateDial();
}

void CDial::setnImageCategories(int columns)
{
    m_imageCategories = columns;
    updateDial();
}

void CDial::setCurrentImage(int column)
{
    if (column < 0 || column >= m_imageCategories)
        return;
    m_currentImage = column;
    updateDial();
}

void CDial::setDisabledImageIndex(int row)
{
    m_disabledImageIndex = row;
    updateDial();
}

void CDial::setInverted(bool inverted)
{
    m_inverted = inverted;
    updateDial();
}

void CDial::setMinimumDegree(double degree)
{
    m_minimumDegree = normalized(degree);
}

void CDial::setMaximumDegree(double degree)
{
    m_maximumDegree = normalized(degree);
}

void CDial::setNumberToolTip(bool show)
{
    if (show == numberToolTip())
        return;
    delete m_valueTip;
    if (!show)
        return;
    m_valueTip = new QLabel(parentWidget());
    m_valueTip->hide();
    m_valueTip->setAutoFillBackground(true);
    QPalette palette;
    palette.setColor(QPalette::Window, QColor(255, 255, 60));
    palette.setColor(QPalette::WindowText, Qt::black);
    m_valueTip->setPalette(palette);
    m_valueTip->setAlignment(Qt::AlignCenter);
    m_valueTip->setGeometry(x(), geometry().bottom(), 0, 0);
    if (memApi && memAPIReady())
        showTipText(displayText(*this, storedValue(*this), m_tableId));
}

void CDial::showTipText(const QString& text)
{
    const QFontMetrics metrics = m_valueTip->fontMetrics();
    m_valueTip->setGeometry(x(), geometry().bottom(), metrics.horizontalAdvance(text) + 2, metrics.height() + 2);
    m_valueTip->setText(text);
}

void CDial::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        m_undoAddresses.copyTo(streamOf(data));
        return;
    }
    showRequestedValue(*this, *this, data, operation);
    emit memoryAPIValueChange(value());
    const QString text = displayText(*this, value(), m_tableId);
    emit textualValueChange(text);
    if (m_valueTip)
        showTipText(text);
}

void CDial::valueChange(int)
{
    storeSliderValue(*this, *this);
    updateDial();
}

double CDial::span() const
{
    return withinFullTurn(m_maximumDegree - m_minimumDegree);
}

double CDial::angleAt(const QPoint& position) const
{
    const double angle = qRadiansToDegrees(std::atan2(position.x() - width() / 2.0, height() / 2.0 - position.y()));
    const double halfDeadZone = (360 - span()) / 2;
    return withinFullTurn(angle - m_minimumDegree + halfDeadZone) - halfDeadZone;
}

double CDial::angleOf(int value) const
{
    return maximum() == minimum() ? 0 : (value - minimum()) * span() / (maximum() - minimum());
}

int CDial::valueAt(double angle) const
{
    if (span() == 0)
        return value();
    return minimum() + static_cast<int>((maximum() - minimum()) * std::clamp(angle, 0.0, span()) / span() + 0.5);
}

CDial::KnobMode CDial::readKnobMode()
{
    if (memApi)
        m_knobMode = static_cast<KnobMode>(static_cast<int>(memApi->MAPI_knobMode()));
    return m_knobMode;
}

void CDial::setFine(bool fine)
{
    if (fine == m_fine)
        return;
    m_fine = fine;
    m_fineEnded = !fine;
    m_fineAngle = angleOf(value());
}

void CDial::mousePress(const QMouseEvent& press)
{
    m_pressed = true;
    m_fineEnded = false;
    m_fineAngle = angleOf(value());
    m_pointer = press.position().toPoint();
    m_pointerAngle = angleAt(m_pointer);
    m_offset = m_knobMode == Relative ? m_pointerAngle - m_fineAngle : 0;
    if (m_knobMode == Linear)
        m_hiddenDrag.begin(press);
    else if (m_knobMode == Direct && !m_fine)
        setValue(valueAt(m_pointerAngle));
}

void CDial::mouseMove(const QPoint& position)
{
    if (m_knobMode == Linear) {
        const QPoint movement = m_hiddenDrag.takeMovement();
        m_hiddenDrag.moveValue((movement.x() - movement.y()) * m_linearSpeed * (m_fine ? m_magnification : 1));
        return;
    }
    const QPoint before = std::exchange(m_pointer, position);
    const double turn = normalized(angleAt(position) - m_pointerAngle);
    m_pointerAngle += turn;
    if (m_fine) {
        m_fineAngle = std::clamp(m_fineAngle + turn * m_magnification, 0.0, span());
        setValue(valueAt(m_fineAngle));
        return;
    }
    // While Shift was held, the knob turned less than the pointer, so their distance has changed.
    if (m_knobMode == Relative && m_fineEnded)
        m_offset = m_pointerAngle - angleOf(value());
    m_fineEnded = false;
    if (m_knobMode == Direct && isInKnobMiddle(before.x() - width() / 2.0, before.y() - height() / 2.0))
        m_pointerAngle = angleAt(position);
    setValue(valueAt(m_pointerAngle - m_offset));
}

void CDial::mouseRelease()
{
    m_pressed = false;
    m_quietPress.reset();
    m_hiddenDrag.end();
}

// A double click, or a click on the number, must not let the value leap to the pointer: the user expects the initial
// value or wants to type one. Such a press turns the knob only when it becomes a drag.
void CDial::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    readKnobMode();
    setFine(event->modifiers() & Qt::ShiftModifier);
    const QPoint position = event->position().toPoint();
    if ((takeClick(*event) || isOnNumber(position)) && m_knobMode == Direct && !m_fine)
        m_quietPress = position;
    else
        mousePress(*event);
}

void CDial::mouseMoveEvent(QMouseEvent* event)
{
    setFine(event->modifiers() & Qt::ShiftModifier);
    if (!(event->buttons() & Qt::LeftButton))
        return;
    const QPoint position = event->position().toPoint();
    if (m_quietPress && (position - *m_quietPress).manhattanLength() >= QApplication::startDragDistance()) {
        m_quietPress.reset();
        mousePress(*event);
    } else if (m_pressed) {
        mouseMove(position);
    }
}

void CDial::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        mouseRelease();
    else
        BoundWidget::mouseReleaseEvent(event);
}

void CDial::wheelEvent(QWheelEvent* event)
{
    setValue(value() + m_wheelNotches.take(*event));
    focusEditorWindow(this);
    event->accept();
}

void CDial::keyPressEvent(QKeyEvent* event)
{
    switch (event->key()) {
    case Qt::Key_Left:
    case Qt::Key_Down:
        setValue(value() - singleStep());
        break;
    case Qt::Key_Right:
    case Qt::Key_Up:
        setValue(value() + singleStep());
        break;
    case Qt::Key_PageUp:
        setValue(value() + pageStep());
        break;
    case Qt::Key_PageDown:
        setValue(value() - pageStep());
        break;
    case Qt::Key_Shift:
        setFine(true);
        break;
    default:
        BoundWidget::keyPressEvent(event);
    }
}

void CDial::keyReleaseEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Shift)
        setFine(false);
    else
        BoundWidget::keyReleaseEvent(event);
}

void CDial::enterEvent(QEnterEvent* event)
{
    BoundWidget::enterEvent(event);
    if (m_valueTip) {
        m_valueTip->show();
        m_valueTip->raise();
    }
}

void CDial::leaveEvent(QEvent* event)
{
    BoundWidget::leaveEvent(event);
    mouseRelease();
    if (m_valueTip)
        m_valueTip->hide();
}

// Ends the drag, since a hidden dial gets no release, and the pointer would stay hidden.
void CDial::hideEvent(QHideEvent* event)
{
    mouseRelease();
    BoundWidget::hideEvent(event);
}

int CDial::imageRow() const
{
    const int values = m_subImages - (m_disabledImageIndex >= 0 ? 1 : 0);
    const int first = m_disabledImageIndex == 0 ? 1 : 0;
    if (values < 1)
        return -1;
    const qint64 range = std::max(maximum() - minimum(), 1);
    const int image = static_cast<int>(std::min<qint64>(qint64{value() - minimum()} * values / range, values - 1));
    return first + (m_inverted ? values - 1 - image : image);
}

void CDial::repaintScreenPrimitive(QPainter& painter)
{
    const FilmStrip strip(m_combinedImage, m_imageCategories, m_subImages);
    if (isEnabled())
        strip.draw(painter, {0, 0}, m_currentImage, imageRow());
    else if (m_disabledImageIndex >= 0)
        strip.draw(painter, {0, 0}, m_currentImage, m_disabledImageIndex);
    else
        painter.drawImage(0, 0, NS_Utilities::applyGreyTransformation(strip.frame(m_currentImage, imageRow())));
}
