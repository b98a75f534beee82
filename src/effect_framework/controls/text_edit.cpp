#include "effect_framework/controls/text_edit.h"

void JTextEdit::drawNow(JCanvas& canvas)
{
    m_text = textForValue();
    JControl::drawNow(canvas);
}

bool JTextEdit::onMouseDown(const JEvent& event)
{
    if (!(event.buttons & LeftButton))
        return false;
    m_fine = isFine(event.modifiers);
    m_drag.start(value());
    event.imp.hideCursor();
    m_dragging = true;
    return true;
}

bool JTextEdit::onMouseMoved(const JEvent& event)
{
    if (!(event.buttons & LeftButton)) {
        onMouseUp(event);
        return false;
    }
    if (m_fine != isFine(event.modifiers)) {
        m_fine = !m_fine;
        m_drag.start(value());
    }
    if (const float dragged = m_drag.drag(*this, -event.imp.takeMovement().y, m_fine); dragged != value())
        broadcastValue(tag(), dragged);
    return true;
}

void JTextEdit::onMouseUp(const JEvent& event)
{
    if (m_dragging)
        event.imp.showCursor();
    m_dragging = false;
}

void JDrawTextEdit::drawEnabled(JCanvas& canvas)
{
    drawBack(canvas, drawRect());
    drawText(canvas, drawRect(), text());
}

void JDrawTextEdit::drawDisabled(JCanvas& canvas)
{
    drawDisabledBack(canvas, drawRect());
    drawDisabledText(canvas, drawRect(), text());
}
