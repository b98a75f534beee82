#include "widgets/sliders/CTwinSlider.h"

#include <cstdlib>

#include <QMouseEvent>

CTwinSlider::CTwinSlider(QWidget* parent) : BoundWidget(parent)
{
    setMouseTracking(true);
    connect(&m_low, &CSlider::valueChanged, this, &CTwinSlider::valueChangeLow);
    connect(&m_high, &CSlider::valueChanged, this, &CTwinSlider::valueChangeHigh);
    for (CSliderChild* knob : {&m_low, &m_high}) {
        knob->setOrientation(Qt::Horizontal);
        connect(knob, &CSlider::changePos, this, &CTwinSlider::valueChange);
    }
}

void CTwinSlider::setSliderImage(const QPixmap& image)
{
    m_low.setThumbImage(image);
    m_high.setThumbImage(image);
    redraw();
}

void CTwinSlider::setSliderBackImage(const QPixmap& image)
{
    m_sliderBackImage = image;
    redraw();
}

void CTwinSlider::setMoveDomain(const QRect& domain)
{
    m_moveDomain = domain;
    m_low.setGeometry(domain);
    m_high.setGeometry(domain);
    redraw();
}

void CTwinSlider::setFillColor(const QColor& color)
{
    m_fillColor = color;
    redraw();
}

void CTwinSlider::setFillRect(const QRect& rect)
{
    m_fillRect = rect;
    redraw();
}

void CTwinSlider::setFillColorAlpha(int alpha)
{
    m_fillColorAlpha = alpha;
    redraw();
}

void CTwinSlider::setEntireSliderSize(const QRect& area)
{
    m_low.setEntireSliderSize(area);
    m_high.setEntireSliderSize(area);
    redraw();
}

void CTwinSlider::process(const Q_UINT8* data, int operation, Q_UINT32 extra)
{
    if (!prepareProcess(*this) || (operation != ProxyOperation::Copy && operation != ProxyOperation::ResetToDefault))
        return;
    m_low.process(data, operation, extra);
    m_high.process(data, operation, extra);
}

QList<IMemAPI::TSingleAddress*> CTwinSlider::getAddressList()
{
    if (!isBound(*this))
        return {};
    return m_low.getAddressList() + m_high.getAddressList();
}

// Keeps the knob that is held, even if the value of the other knob changes meanwhile.
void CTwinSlider::setPrioritySlider(SLIDER_KIND kind)
{
    if (!m_priority->isHeld())
        m_priority = kind == LowSlider ? &m_low : &m_high;
}

void CTwinSlider::chooseNearestKnob(int x)
{
    const int toLow = std::abs(x - getSliderPos(m_low));
    const int toHigh = std::abs(x - getSliderPos(m_high));
    if (toLow != toHigh)
        setPrioritySlider(toLow < toHigh ? LowSlider : HighSlider);
}

void CTwinSlider::chooseKnobAt(const QPoint& pointer)
{
    const QPoint onWay = pointer - QPoint(m_moveDomain.left(), 0);
    const bool onLow = m_low.sliderRect().contains(onWay);
    const bool onHigh = m_high.sliderRect().contains(onWay);
    if (onLow != onHigh)
        setPrioritySlider(onLow ? LowSlider : HighSlider);
    else if (!onLow)
        chooseNearestKnob(pointer.x());
}

QMouseEvent CTwinSlider::forKnobs(const QMouseEvent& event) const
{
    return {event.type(),           event.position() - QPointF(m_moveDomain.left(), 0),
            event.globalPosition(), event.button(),
            event.buttons(),        event.modifiers()};
}

void CTwinSlider::mousePressEvent(QMouseEvent* event)
{
    const QPoint pointer = event->position().toPoint();
    if (event->button() != Qt::LeftButton || !entireSliderSize().contains(pointer)) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    m_wheelChoiceMade = false;
    chooseKnobAt(pointer);
    QMouseEvent press = forKnobs(*event);
    m_priority->mousePressEvent(&press);
}

void CTwinSlider::mouseMoveEvent(QMouseEvent* event)
{
    m_wheelChoiceMade = false;
    QMouseEvent move = forKnobs(*event);
    m_priority->mouseMoveEvent(&move);
    updateInformation(event->position().toPoint());
}

void CTwinSlider::mouseReleaseEvent(QMouseEvent* event)
{
    QMouseEvent release = forKnobs(*event);
    m_priority->mouseReleaseEvent(&release);
}

void CTwinSlider::wheelEvent(QWheelEvent* event)
{
    if (!m_wheelChoiceMade)
        chooseNearestKnob(event->position().toPoint().x());
    m_wheelChoiceMade = true;
    m_priority->wheelEvent(event);
}

void CTwinSlider::hideEvent(QHideEvent* event)
{
    m_priority->endDrag();
    BoundWidget::hideEvent(event);
}

void CTwinSlider::enterEvent(QEnterEvent* event)
{
    QWidget::enterEvent(event);
    updateInformation(event->position().toPoint());
}

void CTwinSlider::updateInformation(const QPoint& pointer)
{
    const QRect area = entireSliderSize().isEmpty() ? rect() : entireSliderSize();
    if (area.contains(pointer) || m_priority->isHeld())
        showInformation();
    else
        hideInformation();
}

void CTwinSlider::repaintScreenPrimitive(QPainter& painter)
{
    const QPoint origin = entireSliderSize().topLeft();
    painter.drawPixmap(origin, m_sliderBackImage);

    QColor color = m_fillColor;
    color.setAlpha(m_fillColorAlpha);
    const auto shade = [&](int from, int to) {
        painter.fillRect(from, origin.y(), to - from, m_fillRect.height(), color);
    };
    const int halfKnob = m_low.sliderRect().width() / 2;
    const int low = getSliderPos(m_low) + halfKnob;
    const int high = getSliderPos(m_high) + halfKnob;
    if (low <= high) {
        shade(low, high);
    } else { // The range goes past the upper end and on from the lower one.
        shade(low, m_moveDomain.right() + 1 - halfKnob);
        shade(m_moveDomain.left() + halfKnob, high);
    }
    for (const CSliderChild* knob : {&m_low, &m_high})
        painter.drawPixmap(getSliderPos(*knob), origin.y(), sliderImage());
}
