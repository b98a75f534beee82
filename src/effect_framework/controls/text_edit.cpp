/*
 * Shows a value as text and lets the user change it by dragging or typing. While isTyping() holds,
 * mouse events go to m_imp; otherwise a press starts a drag through m_drag. Typing begins in
 * onOpenModal() and ends in onCloseModal(), which broadcasts the typed value.
 */
#include "effect_framework/controls/text_edit.h"

#include "effect_framework/panes/gui_editor.h"

void JTextEdit::drawNow(JCanvas& canvas)
{
    // The text is set before the base class draws, because the drawing methods read text(). It is
    // empty during typing, so that the old value doesn't show behind the editor.
    m_text = isTyping() ? QString() : textForValue();
    JControl::drawNow(canvas);
    if (!isTyping() || !isVisible())
        return;
    const JCanvasStateSt state(canvas);
    canvas.setClipRect(drawRect());
    m_imp->drawEditor(canvas, drawRect());
}

// Typing.

const JTextAnalyzer& JTextEdit::analyzer() const
{
    static const JTextAnalyzerReal numbers;
    if (m_analyzer)
        return *m_analyzer;
    return numbers;
}

bool JTextEdit::isTyping() const
{
    // An editor object alone isn't enough: this pane must also be the modal one.
    return m_imp && editor().modalPane() == this;
}

bool JTextEdit::onOpenModal(const JEvent& press)
{
    if (!canType() || isTyping() || !(press.buttons & DoubleClick))
        return false;
    setDirty(true);
    return m_imp->beginEdit(editTextFor(value()), press);
}

bool JTextEdit::onCloseModal(bool commit)
{
    if (!m_imp)
        return false;
    const bool result = m_imp->endEdit(commit);
    // The text is read after endEdit(). An invalid text is dropped and the value stays as it was.
    if (const QString typed = m_imp->editText(); commit && isValidText(typed))
        broadcastValue(tag(), fromDisplay(parseText(typed)));
    editor().setDirty(true);
    return result;
}

bool JTextEdit::onKeyDown(const JKeyEvent& event)
{
    // Keys reach m_imp as soon as typing is allowed, even before it has begun.
    return canType() ? m_imp->keyDown(event) : JControl::onKeyDown(event);
}

void JTextEdit::onIdle(const JEvent& event)
{
    if (m_imp)
        m_imp->idle(event);
}

// Dragging.

bool JTextEdit::onMouseDown(const JEvent& event)
{
    if (isTyping())
        return m_imp->mouseDown(event);
    // Where typing is possible, a double click starts no drag, since onOpenModal() uses it.
    if (!(event.buttons & LeftButton) || !(m_editFlags & Dragging) || (canType() && event.buttons & DoubleClick))
        return false;
    m_fine = isFine(event.modifiers);
    m_drag.start(value());
    event.imp.hideCursor();
    m_dragging = true;
    return true;
}

bool JTextEdit::onMouseMoved(const JEvent& event)
{
    if (isTyping())
        return m_imp->mouseMoved(event);
    if (!(event.buttons & LeftButton)) {
        onMouseUp(event);
        return false;
    }
    if (m_fine != isFine(event.modifiers)) {
        m_fine = !m_fine;
        // A fresh start keeps the pixels so far from being counted again at the new rate: 40 steps
        // would shrink to 10.
        m_drag.start(value());
    }
    // y grows downwards, so the sign is turned to make upward movement raise the value.
    if (const float dragged = m_drag.drag(*this, -event.imp.takeMovement().y, m_fine); dragged != value())
        broadcastValue(tag(), dragged);
    return true;
}

void JTextEdit::onMouseUp(const JEvent& event)
{
    if (isTyping())
        m_imp->mouseUp(event);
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
