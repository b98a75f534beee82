#include "widgets/foundation/parked_pointer.h"

#include <utility>

#include <QCursor>
#include <QMouseEvent>
#include <QScreen>
#include <QWindow>

#include "widgets/foundation/pointer_kind.h"

// In a magnified window, the pointer can stand between two of the window's own pixels. Only the window's events tell
// the exact place. Widgets and QCursor round it, and the rounding errors would add up.

namespace {

QPointF nearestPixel(const QPoint& place, const QScreen& screen)
{
    const QPoint origin = screen.geometry().topLeft();
    const double magnification = screen.devicePixelRatio();
    const QPoint pixel = (place - origin) * magnification;
    return origin + QPointF(pixel) / magnification;
}

} // namespace

std::optional<QPoint> ParkedPointer::handOf(const QMouseEvent& press)
{
    return isTouchOrPen(press) ? std::optional(press.globalPosition().toPoint()) : std::nullopt;
}

void ParkedPointer::park(QWidget& widget, const QPoint& globalPlace, const std::optional<QPoint>& hand)
{
    m_widget = &widget;
    m_hand = hand;
    m_origin = QCursor::pos();
    m_place = globalPlace;
    m_told.reset();
    m_way = {};
    widget.setCursor(Qt::BlankCursor);
    if (QWindow* window = widget.window()->windowHandle())
        window->installEventFilter(this);
    if (!hand)
        moveBack();
}

bool ParkedPointer::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::MouseMove)
        m_told = static_cast<QMouseEvent*>(event)->globalPosition();
    return false;
}

QPoint ParkedPointer::takeMovement()
{
    if (m_hand) {
        const QPoint place = m_told ? m_told->toPoint() : *m_hand;
        return place - std::exchange(*m_hand, place);
    }
    const QPoint now = QCursor::pos();
    const QPointF position = m_told.value_or(now);
    const bool isPresent = position.toPoint() == now;
    const auto distance = [&](const QPoint& from) { return (position.toPoint() - from).manhattanLength(); };
    if (!isPresent && m_movedBackFrom && distance(*m_movedBackFrom) < distance(m_place))
        return {}; // This event is older than the pointer's way back.
    m_movedBackFrom.reset();
    m_way += position - std::exchange(m_last, position);

    // Each way back loses a little of the movement, so the pointer has some leeway. It is small, since a large knob
    // closes if the button is released outside it.
    constexpr int leeway = 40;
    const QRect free = m_widget->screen()->geometry().adjusted(1, 1, -1, -1);
    if (!m_told || (isPresent && (distance(m_place) > leeway || !free.contains(now))))
        moveBack();

    const QPoint pixels = m_way.toPoint();
    m_way -= pixels;
    return pixels;
}

void ParkedPointer::moveBack()
{
    const QPoint before = QCursor::pos();
    if (before == m_place && m_told)
        return;
    QCursor::setPos(m_widget->screen(), m_place);
    const QPoint reached = QCursor::pos();
    if (reached == m_place) {
        m_last = nearestPixel(m_place, *m_widget->screen());
        m_movedBackFrom = before;
    } else if (reached != m_last.toPoint()) { // Some systems do not let programs move the pointer.
        m_last = reached;
    }
}

void ParkedPointer::release()
{
    if (!m_widget)
        return;
    if (QWindow* window = m_widget->window()->windowHandle())
        window->removeEventFilter(this);
    m_widget->unsetCursor();
    if (!m_hand && QCursor::pos() != m_origin)
        QCursor::setPos(m_widget->screen(), m_origin);
    m_widget = nullptr;
}
