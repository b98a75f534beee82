#include "widgets/sliders/CPixmapSlider.h"

#include <QMouseEvent>
#include <QWheelEvent>

#include "utilities/film_strip.h"
#include "widgets/foundation/slider_value.h"

CPixmapSlider::CPixmapSlider(QWidget* parent) : BoundWidget(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    connect(this, &QAbstractSlider::valueChanged, this, &CPixmapSlider::valueChange);
}

void CPixmapSlider::setCombinedImage(const QPixmap& image)
{
    m_combinedImage = image;
    redraw();
}

void CPixmapSlider::setnSubImages(int rows)
{
    m_subImages = rows;
    redraw();
}

void CPixmapSlider::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!prepareProcess(*this))
        return;
    if (operation == ProxyOperation::Copy) {
        copyValue(*this, streamOf(data));
        return;
    }
    showRequestedValue(*this, *this, data, operation);
    emit valueChanged(displayText(*this, value(), m_tableId));
}

void CPixmapSlider::valueChange()
{
    storeSliderValue(*this, *this);
    redraw();
}

void CPixmapSlider::mousePressEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_drag.begin(*event);
    else
        BoundWidget::mousePressEvent(event);
}

void CPixmapSlider::mouseMoveEvent(QMouseEvent* event)
{
    if (!(event->buttons() & Qt::LeftButton))
        return;
    if (!m_drag.isActive()) {
        m_drag.begin(*event);
        return;
    }
    m_drag.followVertically(event->modifiers());
}

void CPixmapSlider::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        m_drag.end();
    else
        BoundWidget::mouseReleaseEvent(event);
}

void CPixmapSlider::wheelEvent(QWheelEvent* event)
{
    const int notches = m_wheelNotches.take(*event);
    setValue(value() + (invertedControls() ? -notches : notches));
    event->accept();
}

void CPixmapSlider::focusOutEvent(QFocusEvent* event)
{
    m_drag.end();
    BoundWidget::focusOutEvent(event);
}

// Ends the drag, since a hidden widget gets no release, and the pointer would stay hidden.
void CPixmapSlider::hideEvent(QHideEvent* event)
{
    m_drag.end();
    BoundWidget::hideEvent(event);
}

void CPixmapSlider::repaintScreenPrimitive(QPainter& painter)
{
    FilmStrip(m_combinedImage, 1, m_subImages).draw(painter, {0, 0}, 0, value() - minimum());
}
