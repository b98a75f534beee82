#include "effect_framework/panes/event.h"

#include <QCursor>

#include "widgets/foundation/parked_pointer.h"

int buttonsFromQt(Qt::MouseButtons buttons)
{
    return (buttons & Qt::LeftButton ? LeftButton : 0) | (buttons & Qt::MiddleButton ? MiddleButton : 0)
           | (buttons & Qt::RightButton ? RightButton : 0);
}

int modifiersFromQt(Qt::KeyboardModifiers modifiers)
{
    return (modifiers & Qt::ShiftModifier ? ShiftModifier : 0) | (modifiers & Qt::ControlModifier ? ControlModifier : 0)
           | (modifiers & Qt::AltModifier ? AltModifier : 0) | (modifiers & Qt::MetaModifier ? MetaModifier : 0);
}

int virtualKeyFromQt(int key)
{
    switch (key) {
    case Qt::Key_End:
        return EndKey;
    case Qt::Key_Home:
        return HomeKey;
    case Qt::Key_PageDown:
        return PageDownKey;
    case Qt::Key_PageUp:
        return PageUpKey;
    case Qt::Key_Left:
        return LeftKey;
    case Qt::Key_Up:
        return UpKey;
    case Qt::Key_Right:
        return RightKey;
    case Qt::Key_Down:
        return DownKey;
    default:
        return OtherKey;
    }
}

void JZebEventImp::hideCursor()
{
    m_pointer.park(m_widget, QCursor::pos());
}

JPoint JZebEventImp::takeMovement()
{
    const QPoint movement = m_pointer.takeMovement();
    return {movement.x(), movement.y()};
}

void JZebEventImp::showCursor()
{
    m_pointer.release();
}
