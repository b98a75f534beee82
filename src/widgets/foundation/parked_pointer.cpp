#include "widgets/foundation/parked_pointer.h"

#include <QCursor>

void ParkedPointer::park(QWidget& widget, const QPoint& globalPlace)
{
    m_widget = &widget;
    m_origin = QCursor::pos();
    m_place = globalPlace;
    widget.setCursor(Qt::BlankCursor);
    moveBack();
}

// Asks the pointer itself: mouse events may still tell of positions from before it was moved back.
QPoint ParkedPointer::takeMovement()
{
    const QPoint movement = QCursor::pos() - m_last;
    moveBack();
    return movement;
}

void ParkedPointer::moveBack()
{
    // At 200 % the pointer can be half a pixel away. That half must not be lost.
    if (QCursor::pos() != m_place)
        QCursor::setPos(m_place);
    m_last = QCursor::pos(); // some systems do not let it be moved
}

void ParkedPointer::release()
{
    if (!m_widget)
        return;
    m_widget->unsetCursor();
    m_widget = nullptr;
    if (QCursor::pos() != m_origin)
        QCursor::setPos(m_origin);
}
