#include "effect_framework/panes/pane.h"

#include "effect_framework/panes/view.h"

JPane::~JPane()
{
    if (m_parent)
        m_parent->removeChild(this);
}

void JPane::setRect(const JRect& rect)
{
    if (rect == m_rect)
        return;
    m_rect = rect;
    setDirty(true);
}

JPoint JPane::origin() const
{
    return m_parent ? m_parent->origin() + m_parent->rect().topLeft() : JPoint();
}

JRect JPane::drawRect() const
{
    return m_drawRect.isNull() ? m_rect : m_drawRect.movedBy(m_rect.topLeft());
}

JRect JPane::hitRect() const
{
    return m_hitRect.isNull() ? m_rect : m_hitRect.movedBy(m_rect.topLeft());
}

void JPane::show()
{
    if (m_visible)
        return;
    m_visible = true;
    setDirty(true);
}

void JPane::hide()
{
    m_visible = false;
    setDirty(false);
}

bool JPane::isVisible() const
{
    return m_visible && (!m_parent || m_parent->isVisible());
}

bool JPane::isDirty() const
{
    return m_dirty || (m_parent && m_parent->isDirty());
}

void JPane::setEnabled(bool enabled)
{
    if (enabled == m_enabled)
        return;
    m_enabled = enabled;
    setDirty(true);
}

bool JPane::isEnabled() const
{
    return m_enabled && (!m_parent || m_parent->isEnabled());
}

bool JPane::isMouseEnabled() const
{
    return m_mouseEnabled && (!m_parent || m_parent->isMouseEnabled());
}

void JPane::draw(JCanvas& canvas)
{
    if (isVisible() && isDirty())
        drawNow(canvas);
}

void JPane::drawNow(JCanvas& canvas)
{
    if (isVisible()) {
        const JCanvasStateSt state(canvas);
        canvas.setClipRect(drawRect());
        if (isEnabled())
            drawEnabled(canvas);
        else
            drawDisabled(canvas);
    }
    setDirty(false);
}

bool JPane::mouseDown(const JEvent& event)
{
    return isVisible() && isMouseEnabled() && onMouseDown(toLocal(event));
}

bool JPane::mouseMoved(const JEvent& event)
{
    if (isVisible() && isMouseEnabled())
        return onMouseMoved(toLocal(event));
    mouseUp(event);
    return false;
}

void JPane::mouseUp(const JEvent& event)
{
    onMouseUp(toLocal(event));
}

bool JPane::wheel(const JEvent& event, int notches)
{
    return onWheel(toLocal(event), notches);
}

void JPane::idle(const JEvent& event)
{
    onIdle(toLocal(event));
}

JPane* JPane::hitTest(const JEvent& event)
{
    return isVisible() && isMouseEnabled() && containsPoint(toLocal(event).point) ? this : nullptr;
}
