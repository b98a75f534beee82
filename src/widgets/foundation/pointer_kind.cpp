#include "widgets/foundation/pointer_kind.h"

#include <algorithm>
#include <cstdlib>

#include <QApplication>
#include <QDeadlineTimer>
#include <QStyleHints>

// With a finger or a pen, Qt takes every second tap on one place for a double click, however late it comes. So the time
// is checked here.

namespace {

// In milliseconds. An event without a time, which no device has made, counts as happening now.
quint64 timeOf(const QInputEvent& event)
{
    return event.timestamp() != 0 ? event.timestamp() : static_cast<quint64>(QDeadlineTimer::current().deadline());
}

class LastTap : public QObject {
public:
    LastTap() { QCoreApplication::instance()->installEventFilter(this); }

    // Notes the press. Returns whether it is the second tap of a double one.
    bool takePress(const QMouseEvent& press)
    {
        const quint64 time = timeOf(press);
        const auto pause = static_cast<quint64>(QApplication::doubleClickInterval());
        const bool isDouble = m_isWaiting && isNear(press) && time - m_time < pause;
        m_isWaiting = !isDouble;
        m_time = time;
        m_place = press.globalPosition();
        return isDouble;
    }

private:
    bool isNear(const QMouseEvent& event) const
    {
        const QPoint way = (event.globalPosition() - m_place).toPoint();
        return std::max(std::abs(way.x()), std::abs(way.y())) <= QApplication::styleHints()->touchDoubleTapDistance();
    }

    // A drag is no tap, so the tap after it can't be the second one.
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::MouseMove) {
            const auto& move = static_cast<const QMouseEvent&>(*event);
            m_isWaiting = m_isWaiting && (move.buttons() == Qt::NoButton || isNear(move));
        }
        return false;
    }

    bool m_isWaiting = false; // for the second tap
    quint64 m_time = 0;
    QPointF m_place; // on the screen
};

} // namespace

bool takeClick(const QMouseEvent& press)
{
    if (!isTouchOrPen(press) || press.button() != Qt::LeftButton)
        return press.type() == QEvent::MouseButtonDblClick;
    static LastTap lastTap;
    return lastTap.takePress(press);
}
