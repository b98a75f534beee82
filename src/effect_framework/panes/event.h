#pragma once

#include <Qt>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class ParkedPointer;
class QWidget;

// The signs for buttons, modifiers and keys. The first two are flags.
enum JButton : int { LeftButton = 1, MiddleButton = 2, RightButton = 4 };
enum JModifier : int { ShiftModifier = 1, ControlModifier = 2, AltModifier = 4, MetaModifier = 8 };
enum JVirtualKey : int {
    OtherKey = 0,
    EndKey = 4,
    HomeKey = 8,
    PageDownKey = 10,
    PageUpKey = 11,
    LeftKey = 15,
    UpKey = 16,
    RightKey = 17,
    DownKey = 18,
};

KV_API int buttonsFromQt(Qt::MouseButtons buttons);
KV_API int modifiersFromQt(Qt::KeyboardModifiers modifiers);
KV_API int virtualKeyFromQt(int key);

// The pointer on the screen. While it is hidden for a drag, it stays where it is, and only its movement counts.
class KV_API JEventImp {
public:
    virtual ~JEventImp() = default;

    virtual void hideCursor() = 0;
    virtual JPoint takeMovement() = 0; // of the hidden pointer, since the last call
    virtual void showCursor() = 0;
};

class KV_API JZebEventImp : public JEventImp {
public:
    // The widget keeps the parked pointer, which outlives the event that hides it.
    JZebEventImp(QWidget& widget, ParkedPointer& pointer) : m_widget(widget), m_pointer(pointer) {}

    void hideCursor() override;
    JPoint takeMovement() override;
    void showCursor() override;

private:
    QWidget& m_widget;
    ParkedPointer& m_pointer;
};

// A mouse event, or a moment at which the panel looks where the pointer is. The point counts from the panel's corner
// for the editor, and from the corner of its parent for a pane.
struct JEvent {
    JEventImp& imp;
    JPoint point;
    int buttons = 0;   // JButton
    int modifiers = 0; // JModifier
    unsigned time = 0; // in milliseconds

    JEvent movedBy(const JPoint& way) const { return {imp, point + way, buttons, modifiers, time}; }
};

struct JKeyEvent {
    int modifiers = 0;  // JModifier
    int virtualKey = 0; // JVirtualKey
};
