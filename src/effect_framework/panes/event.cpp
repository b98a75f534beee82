/*
 * Translates Qt's buttons, modifiers and keys into the panel's own numbers, and tells where the
 * pointer is. During a press by a finger or pen, the place comes from the last mouse event given
 * to follow(); otherwise it comes from the system's cursor. Hiding the pointer and measuring its
 * movement is left to the widget's parked pointer.
 */
#include "effect_framework/panes/event.h"

#include <algorithm>
#include <utility>

#include <QCursor>
#include <QMouseEvent>
#include <QWidget>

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
    constexpr std::pair<Qt::Key, JVirtualKey> keys[] = {
        {Qt::Key_Backspace, BackspaceKey}, {Qt::Key_Clear, ClearKey},
        {Qt::Key_Delete, DeleteKey},       {Qt::Key_End, EndKey},
        {Qt::Key_Enter, EnterKey},         {Qt::Key_Escape, EscapeKey},
        {Qt::Key_Help, HelpKey},           {Qt::Key_Home, HomeKey},
        {Qt::Key_Insert, InsertKey},       {Qt::Key_PageDown, PageDownKey},
        {Qt::Key_PageUp, PageUpKey},       {Qt::Key_Return, ReturnKey},
        {Qt::Key_Space, SpaceKey},         {Qt::Key_Tab, TabKey},
        {Qt::Key_Left, LeftKey},           {Qt::Key_Up, UpKey},
        {Qt::Key_Right, RightKey},         {Qt::Key_Down, DownKey},
        {Qt::Key_Equal, EqualKey},         {Qt::Key_Plus, PlusKey},
        {Qt::Key_Minus, MinusKey},         {Qt::Key_Asterisk, AsteriskKey},
        {Qt::Key_Slash, SlashKey},         {Qt::Key_Period, PeriodKey},
        {Qt::Key_Comma, CommaKey},
    };
    // Digits and function keys are consecutive in both enums, so a difference is enough: Qt::Key_7
    // gives Digit0Key + 7. Keep both runs unbroken in JVirtualKey.
    if (key >= Qt::Key_0 && key <= Qt::Key_9)
        return Digit0Key + key - Qt::Key_0;
    if (key >= Qt::Key_F1 && key <= Qt::Key_F16)
        return F1Key + key - Qt::Key_F1;
    const auto found = std::ranges::find(keys, key, &std::pair<Qt::Key, JVirtualKey>::first);
    return found == std::end(keys) ? OtherKey : found->second;
}

int characterOf(const QString& keyText)
{
    const int code = keyText.isEmpty() ? 0 : keyText.front().unicode();
    // Codes from 0x80 to 0xFF become negative: 0xE9 is 233 and gives -23. Anything above gives 0,
    // as does an empty text.
    return code > 0xFF ? 0 : static_cast<signed char>(code);
}

void JZebEventImp::follow(const QMouseEvent& event)
{
    // The release of the last button arrives with no buttons, which ends the hand's press. Without
    // that call, cursorPosition() would stay at the old place.
    m_hand = event.buttons() != Qt::NoButton ? ParkedPointer::handOf(event) : std::nullopt;
    m_handOnPanel = {event.pos().x(), event.pos().y()};
}

void JZebEventImp::hideCursor()
{
    // Passes the hand along, since the system's cursor may be elsewhere during its press.
    m_pointer.park(m_widget, QCursor::pos(), m_hand);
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

JPoint JZebEventImp::cursorPosition() const
{
    // This place is already relative to the panel, while the cursor's must first be mapped from
    // the screen.
    if (m_hand)
        return m_handOnPanel;
    const QPoint place = m_widget.mapFromGlobal(QCursor::pos());
    return {place.x(), place.y()};
}

void JZebEventImp::setCursorPosition(const JPoint& point)
{
    QCursor::setPos(m_widget.mapToGlobal(QPoint(point.x, point.y)));
}
