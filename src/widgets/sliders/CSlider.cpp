#include "widgets/sliders/CSlider.h"

#include <algorithm>

#include <QKeyEvent>
#include <QPainter>
#include <QStyleOptionSlider>
#include <QWheelEvent>

#include "widgets/foundation/editor_window.h"

CSlider::CSlider(QWidget* parent) : QWidget(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Expanding);
    setAttribute(Qt::WA_WState_OwnSizePolicy, false);
    connect(&m_pageTimer, &QTimer::timeout, this, &CSlider::repeatTimeout);
    connect(&m_creepTimer, &QTimer::timeout, this, &CSlider::slideTimer);
}

void CSlider::setOrientation(Qt::Orientation orientation)
{
    if (orientation == m_orientation)
        return;
    m_orientation = orientation;
    if (orientation == Qt::Horizontal)
        m_horDir = true;
    if (!testAttribute(Qt::WA_WState_OwnSizePolicy)) {
        setSizePolicy(sizePolicy().transposed());
        setAttribute(Qt::WA_WState_OwnSizePolicy, false);
    }
    updateKnob();
}

void CSlider::setTickmarks(TickSetting marks)
{
    m_tickmarks = marks;
    update();
}

void CSlider::setTickInterval(int interval)
{
    m_tickInterval = std::max(interval, 0);
    update();
}

void CSlider::setSlideRange(const QRect& range)
{
    m_slideRange = range;
    updateKnob();
}

void CSlider::setEntireSliderSize(const QRect& area)
{
    m_entireSliderSize = area;
    updateKnob();
}

QSize CSlider::knobSize() const
{
    const QSize size(style()->pixelMetric(QStyle::PM_SliderLength, nullptr, this),
                     style()->pixelMetric(QStyle::PM_SliderControlThickness, nullptr, this));
    return m_orientation == Qt::Horizontal ? size : size.transposed();
}

int CSlider::available() const
{
    return std::max(along(m_slideRange.isEmpty() ? size() : m_slideRange.size()) - getSlideLength(), 0);
}

QRect CSlider::sliderRect() const
{
    const int start = slideStart() + sliderStart();
    const QPoint corner = m_orientation == Qt::Horizontal ? QPoint(start, area().top()) : QPoint(area().left(), start);
    return {corner, knobSize()};
}

int CSlider::positionFromValue(int value) const
{
    const int position = RangeControl::positionFromValue(value, available());
    return isMirrored() ? available() - position : position;
}

int CSlider::valueFromPosition(int position) const
{
    const int value = RangeControl::valueFromPosition(position, available());
    return isMirrored() ? minValue() + maxValue() - value : value;
}

void CSlider::valueChange()
{
    m_sliderValue = value();
    updateKnob();
    emit changePos(sliderStart());
    emit valueChanged(value());
}

// Emits changePos(), since a new range moves the knob even if the value stays the same.
void CSlider::rangeChange()
{
    m_sliderValue = value();
    updateKnob();
    emit changePos(sliderStart());
}

void CSlider::wheelEvent(QWheelEvent* event)
{
    if (!area().contains(event->position().toPoint())) {
        event->ignore();
        return;
    }
    const int steps = m_wheelNotches.take(*event, std::max(pageStep(), lineStep()));
    const auto flipped = [this](int value) { return applyFlipedTransformation(value, minValue(), maxValue()); };
    setValue(flipped(flipped(value()) + (m_horDir ? steps : -steps)));
    focusEditorWindow(this);
    event->accept();
}

void CSlider::keyPressEvent(QKeyEvent* event)
{
    switch (event->key()) {
    case Qt::Key_Home:
        setValue(minValue());
        break;
    case Qt::Key_End:
        setValue(maxValue());
        break;
    case Qt::Key_Left:
    case Qt::Key_Down:
        subtractLine();
        break;
    case Qt::Key_Right:
    case Qt::Key_Up:
        addLine();
        break;
    case Qt::Key_PageUp:
        addStep();
        break;
    case Qt::Key_PageDown:
        subtractStep();
        break;
    case Qt::Key_Shift:
        setFine(true);
        break;
    default:
        QWidget::keyPressEvent(event);
    }
}

void CSlider::keyReleaseEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Shift)
        setFine(false);
    else
        QWidget::keyReleaseEvent(event);
}

QSize CSlider::styledSize(int length) const
{
    const int markedSides = m_tickmarks == BothSides ? 2 : m_tickmarks == NoMarks ? 0 : 1;
    const int thickness = style()->pixelMetric(QStyle::PM_SliderControlThickness, nullptr, this) + 5 * markedSides;
    return m_orientation == Qt::Horizontal ? QSize(length, thickness) : QSize(thickness, length);
}

void CSlider::paintEvent(QPaintEvent*)
{
    QStyleOptionSlider option;
    option.initFrom(this);
    if (!m_slideRange.isEmpty())
        option.rect = m_slideRange;
    option.orientation = m_orientation;
    option.minimum = minValue();
    option.maximum = maxValue();
    option.sliderPosition = option.sliderValue = m_sliderValue;
    option.upsideDown = isMirrored();
    option.tickPosition = static_cast<QSlider::TickPosition>(m_tickmarks);
    option.tickInterval = m_tickInterval;
    option.subControls = QStyle::SC_SliderGroove | QStyle::SC_SliderHandle;
    if (m_tickmarks != NoMarks)
        option.subControls |= QStyle::SC_SliderTickmarks;
    QPainter painter(this);
    style()->drawComplexControl(QStyle::CC_Slider, &option, &painter, this);
}
