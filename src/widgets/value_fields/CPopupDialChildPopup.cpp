/*
 * Draws the large knob and notices when it should close. The shape, the label and the undo data
 * come from the owner, whose animation drives setZoom(). Leaving the area, losing the focus or
 * releasing Escape or Return all end in the owner's popupAction(false), which ignores repeated
 * requests.
 */
#include "widgets/value_fields/CPopupDialChildPopup.h"

#include <algorithm>
#include <cmath>

#include <QKeyEvent>
#include <QMouseEvent>

#include "widgets/value_fields/CPopupDial.h"

CPopupDialChildPopup::CPopupDialChildPopup(QWidget* window, CPopupDial& owner) : CDial(window), m_owner(owner)
{
    // Without tracking, moves with no button down wouldn't arrive, and closeIfOutside() acts only
    // on those and on releases.
    setMouseTracking(true);
}

// Copies the values of the small knob, so that undo steps are the same for the small and the large one.
void CPopupDialChildPopup::copyParameters(QDataStream& stream, unsigned int extra)
{
    m_owner.copyParameters(stream, extra);
}

void CPopupDialChildPopup::setZoom(double zoom)
{
    m_zoom = zoom;
    redraw();
}

bool CPopupDialChildPopup::isActiveArea(const QPoint& position) const
{
    if (!rect().contains(position))
        return false;
    const QPoint way = position - QPoint(width() / 2, height() / 2);
    // In a round knob of 100 x 100 the point (90, 90) is 40 off the centre both ways, about 56.6
    // in all, so it lies outside the radius of 50.
    return !m_owner.circlePopup() || std::hypot(way.x(), way.y()) <= std::min(width(), height()) / 2;
}

bool CPopupDialChildPopup::isOnNumber(const QPoint& position) const
{
    return m_owner.popupLabelRect().contains(position);
}

void CPopupDialChildPopup::closeIfOutside(const QMouseEvent& event)
{
    // During a drag the pointer may leave the knob; the release of the last button checks the
    // place again.
    if (event.buttons() == Qt::NoButton && !isActiveArea(event.position().toPoint()))
        m_owner.popupAction(false);
}

void CPopupDialChildPopup::mouseMoveEvent(QMouseEvent* event)
{
    CDial::mouseMoveEvent(event);
    closeIfOutside(*event);
}

void CPopupDialChildPopup::mouseReleaseEvent(QMouseEvent* event)
{
    CDial::mouseReleaseEvent(event);
    closeIfOutside(*event);
}

void CPopupDialChildPopup::keyReleaseEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Escape || key == Qt::Key_Return || key == Qt::Key_Enter)
        m_owner.popupAction(false);
    else
        CDial::keyReleaseEvent(event);
}

void CPopupDialChildPopup::focusOutEvent(QFocusEvent* event)
{
    CDial::focusOutEvent(event);
    m_owner.popupAction(false);
}

void CPopupDialChildPopup::enterEvent(QEnterEvent* event)
{
    CDial::enterEvent(event);
    m_owner.showInformation();
}

void CPopupDialChildPopup::leaveEvent(QEvent* event)
{
    CDial::leaveEvent(event);
    m_owner.hideInformation();
    m_owner.popupAction(false);
}

void CPopupDialChildPopup::repaintScreenPrimitive(QPainter& painter)
{
    if (m_zoom <= 0)
        return;
    const QSizeF smallest = m_owner.size();
    // The size runs from the small knob's to the full one. From 40 to 100 pixels, a zoom of 0.5
    // gives 70, so the picture moves in by 15 and is scaled by 0.7. The label below is scaled with
    // it, so its rectangle counts in full-size pixels.
    const QSizeF size = smallest + (this->size() - smallest) * m_zoom;
    painter.translate((width() - size.width()) / 2, (height() - size.height()) / 2);
    painter.scale(size.width() / width(), size.height() / height());
    CDial::repaintScreenPrimitive(painter);
    if (!m_owner.popupLabelRect().isValid())
        return;
    if (m_owner.popupLabelColor().isValid())
        painter.setPen(m_owner.popupLabelColor());
    painter.drawText(m_owner.popupLabelRect(), Qt::AlignCenter | Qt::TextSingleLine, m_owner.popupLabelText());
}
