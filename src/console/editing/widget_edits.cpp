#include "console/editing/widget_edits.h"

#include <QDataStream>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPointer>

#include "console/editing/undo_steps.h"

namespace {

// Modifier keys change no value, and can be pressed in the middle of a drag.
bool isModifierKey(const QEvent& event)
{
    constexpr int keys[] = {Qt::Key_Shift, Qt::Key_Control, Qt::Key_Alt, Qt::Key_AltGr, Qt::Key_Meta};
    return event.type() == QEvent::KeyPress && std::ranges::count(keys, static_cast<const QKeyEvent&>(event).key()) > 0;
}

} // namespace

void WidgetEdits::noteValuesBefore(TMemProxy& proxy)
{
    m_interruptionsNoted = m_steps.interruptions();
    m_noted = UndoSteps::recordOf(proxy);
    m_notedControl = Control(proxy);
}

// True after an undo, a redo or a new voice.
bool WidgetEdits::areNotedOutdated() const
{
    return m_interruptionsNoted != m_steps.interruptions();
}

void WidgetEdits::keepStepIfChanged(TMemProxy& proxy)
{
    const std::lock_guard lock(*m_memory.mutex()); // no other voice may come in between
    // An arpeggio type may itself have chosen the new voice.
    const bool isOutdated = areNotedOutdated() && !isOfArpeggio(proxy.element);
    if (!m_noted || m_notedControl != Control(proxy) || isOutdated
        || UndoSteps::recordOf(proxy)->data() == m_noted->data())
        return;
    m_steps.pushEdit(std::move(m_noted));
}

bool WidgetEdits::event(QObject* object, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool byMouse = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick
                         || type == QEvent::MouseMove || type == QEvent::MouseButtonRelease;
    if ((!byMouse && type != QEvent::KeyPress && type != QEvent::Wheel) || isModifierKey(*event))
        return false;
    auto* proxy = dynamic_cast<TMemProxy*>(object);
    if (!proxy || proxy->disabledUI())
        return false;
    return byMouse ? mouseEvent(*object, *proxy, static_cast<QMouseEvent&>(*event))
                   : keyOrWheelEvent(*object, *proxy, *event);
}

// If another part was selected in the middle of a drag, drops the rest of the drag, which was not meant for that part.
// Returns whether it has done so.
bool WidgetEdits::dropDragOfAnother(const TMemProxy& proxy)
{
    if (m_pressed.proxy != &proxy || m_pressed == Control(proxy))
        return false;
    m_pressed.address = {}; // stays dropped even if the first part comes back
    return true;
}

bool WidgetEdits::mouseEvent(QObject& widget, TMemProxy& proxy, QMouseEvent& event)
{
    const QPointer<QObject> guard(&widget); // its own handler may delete it
    const bool resets = event.button() == Qt::LeftButton && event.modifiers().testFlag(Qt::ControlModifier)
                        && proxy.numDefaultKind() >= 1;
    bool handled = true;

    if (event.type() == QEvent::MouseMove && event.buttons() == Qt::NoButton)
        return false;
    // If the first press of a double click has opened the widget, only the second press comes here.
    const bool isPress = event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
    if (isPress)
        m_pressed = Control(proxy);
    else if (event.type() == QEvent::MouseMove && dropDragOfAnother(proxy))
        return true;
    const bool begins = isPress || (event.type() == QEvent::MouseMove && areNotedOutdated());
    if (begins && proxy.isUndoEnable())
        noteValuesBefore(proxy);
    if (isPress && resets) {
        m_pressed.address = {}; // a trembling hand must not go on with a drag
        if (event.modifiers().testFlag(Qt::ShiftModifier))
            proxy.reset2AltDefaults(0);
        else
            proxy.reset2defaults(0);
    } else {
        handled = widget.event(&event);
    }
    if (guard)
        keepStepIfChanged(proxy);
    return handled;
}

bool WidgetEdits::keyOrWheelEvent(QObject& widget, TMemProxy& proxy, QEvent& event)
{
    if (!proxy.isUndoEnable())
        return false;
    const QPointer<QObject> guard(&widget);
    if (const Control control(proxy); control != m_lastTurned || areNotedOutdated()) {
        m_lastTurned = control;
        noteValuesBefore(proxy);
    }
    const bool handled = widget.event(&event);
    if (guard)
        keepStepIfChanged(proxy);
    turned();
    return handled;
}
