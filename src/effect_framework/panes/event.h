#pragma once

#include <optional>

#include <QPoint>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class ParkedPointer;
class QMouseEvent;
class QWidget;

// The numbers of buttons, modifiers and keys. Buttons and modifiers are flags.
enum JButton : int { LeftButton = 1, MiddleButton = 2, RightButton = 4, DoubleClick = 8 };
enum JModifier : int { ShiftModifier = 1, ControlModifier = 2, AltModifier = 4, MetaModifier = 8 };
enum JVirtualKey : int {
    OtherKey,
    BackspaceKey,
    ClearKey,
    DeleteKey,
    EndKey,
    EnterKey, // the one on the number pad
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
    Digit0Key, // the keys 1 to 9 follow
    EqualKey = Digit0Key + 10,
    PlusKey,
    MinusKey,
    AsteriskKey,
    SlashKey,
    PeriodKey,
    CommaKey,
    F1Key, // the keys F2 to F16 follow
    F16Key = F1Key + 15,
};

KV_API int buttonsFromQt(Qt::MouseButtons buttons);
KV_API int modifiersFromQt(Qt::KeyboardModifiers modifiers);
KV_API int virtualKeyFromQt(int key);
KV_API int characterOf(const QString& keyText); // The first character as a signed byte. 0: it doesn't fit into one.

// The pointer on the screen. While a drag hides the pointer, it stays in its place, and only its movement counts.
class KV_API JEventImp {
public:
    virtual ~JEventImp() = default;

    virtual void hideCursor() = 0;
    virtual JPoint takeMovement() = 0; // Returns the hidden pointer's movement since the last call.
    virtual void showCursor() = 0;
    virtual JPoint cursorPosition() const = 0; // The place on the panel.
    virtual void setCursorPosition(const JPoint& point) = 0;
};

class KV_API JZebEventImp : public JEventImp {
public:
    // The widget owns the parked pointer.
    JZebEventImp(QWidget& widget, ParkedPointer& pointer) : m_widget(widget), m_pointer(pointer) {}

    void follow(const QMouseEvent& event); // Takes note of the place. Call it for each press, movement and release.
    void hideCursor() override;
    JPoint takeMovement() override;
    void showCursor() override;
    JPoint cursorPosition() const override;
    void setCursorPosition(const JPoint& point) override;

private:
    QWidget& m_widget;
    ParkedPointer& m_pointer;
    // The place of a finger or a pen that presses. On some systems, the pointer doesn't follow it.
    std::optional<QPoint> m_hand; // the place on the screen, rounded
    JPoint m_handOnPanel;         // the exact place on the panel
};

// A mouse event, or the pointer's present state when time passes. For the editor, the point counts from the panel's
// corner; for a pane, from the corner of its parent.
struct JEvent {
    JEventImp& imp;
    JPoint point;
    int buttons = 0;                 // JButton
    int modifiers = 0;               // JModifier
    unsigned time = 0;               // in milliseconds
    JPoint origin = {};              // the place on the panel from which the point counts
    unsigned ownDoubleClickTime = 0; // 0: the usual time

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
