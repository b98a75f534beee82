#pragma once

#include <optional>

#include <QPoint>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class ParkedPointer;
class QMouseEvent;
class QWidget;

// The signs for buttons, modifiers and keys. The first two are flags.
enum JButton : int { LeftButton = 1, MiddleButton = 2, RightButton = 4, DoubleClick = 8 };
enum JModifier : int { ShiftModifier = 1, ControlModifier = 2, AltModifier = 4, MetaModifier = 8 };
enum JVirtualKey : int {
    OtherKey,
    BackspaceKey,
    ClearKey,
    DeleteKey,
    EndKey,
    EnterKey, // of the number pad
    EscapeKey,
    HelpKey,
    HomeKey,
    InsertKey,
    PageDownKey,
    PageUpKey,
    ReturnKey,
    SpaceKey,
    TabKey,
    LeftKey,
    UpKey,
    RightKey,
    DownKey,
    Digit0Key, // the others follow
    EqualKey = Digit0Key + 10,
    PlusKey,
    MinusKey,
    AsteriskKey,
    SlashKey,
    PeriodKey,
    CommaKey,
    F1Key, // and up to F16
    F16Key = F1Key + 15,
};

KV_API int buttonsFromQt(Qt::MouseButtons buttons);
KV_API int modifiersFromQt(Qt::KeyboardModifiers modifiers);
KV_API int virtualKeyFromQt(int key);
KV_API int characterOf(const QString& keyText); // the first as a signed byte; 0: it needs more

// The pointer on the screen. While it is hidden for a drag, it stays where it is, and only its movement counts.
class KV_API JEventImp {
public:
    virtual ~JEventImp() = default;

    virtual void hideCursor() = 0;
    virtual JPoint takeMovement() = 0; // of the hidden pointer, since the last call
    virtual void showCursor() = 0;
    virtual JPoint cursorPosition() const = 0; // on the panel
    virtual void setCursorPosition(const JPoint& point) = 0;
};

class KV_API JZebEventImp : public JEventImp {
public:
    // The widget keeps the parked pointer, which outlives the event that hides it.
    JZebEventImp(QWidget& widget, ParkedPointer& pointer) : m_widget(widget), m_pointer(pointer) {}

    void note(const QMouseEvent& event); // a press, a movement or a release
    void hideCursor() override;
    JPoint takeMovement() override;
    void showCursor() override;
    JPoint cursorPosition() const override;
    void setCursorPosition(const JPoint& point) override;

private:
    QWidget& m_widget;
    ParkedPointer& m_pointer;
    // Of a finger or a pen that presses. Some systems do not move the pointer with it.
    std::optional<QPoint> m_hand; // on the screen
    JPoint m_handOnPanel;         // not counted from the former, which is rounded
};

// A mouse event, or a moment at which the panel looks where the pointer is. The point counts from the panel's corner
// for the editor, and from the corner of its parent for a pane.
struct JEvent {
    JEventImp& imp;
    JPoint point;
    int buttons = 0;                 // JButton
    int modifiers = 0;               // JModifier
    unsigned time = 0;               // in milliseconds
    JPoint origin = {};              // of the point's space, on the panel
    unsigned ownDoubleClickTime = 0; // 0: the usual one

    JEvent movedBy(const JPoint& way) const
    {
        JEvent moved = *this;
        moved.point = point + way;
        moved.origin = origin - way;
        return moved;
    }
    unsigned doubleClickTime() const { return ownDoubleClickTime ? ownDoubleClickTime : 200; }
    void setDoubleClickTime(unsigned time) { ownDoubleClickTime = time; }
    JPoint cursorPosition() const { return imp.cursorPosition() - origin; }
    void setCursorPosition(const JPoint& place) const { imp.setCursorPosition(place + origin); }
};

struct JKeyEvent {
    int modifiers = 0;  // JModifier
    int virtualKey = 0; // JVirtualKey
    int character = 0;
};
