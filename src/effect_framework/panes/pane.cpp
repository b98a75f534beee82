#include "effect_framework/panes/pane.h"

#include "effect_framework/panes/gui_editor.h"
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

void JPane::showByTag(int tag)
{
    if (isMeantBy(tag))
        show();
}

void JPane::hideByTag(int tag)
{
    if (isMeantBy(tag))
        hide();
}

void JPane::setDirtyByTag(int tag, bool dirty)
{
    if (isMeantBy(tag))
        setDirty(dirty);
}

void JPane::setEnabledByTag(int tag, bool enabled)
{
    if (isMeantBy(tag))
        setEnabled(enabled);
}

void JPane::setMouseEnabledByTag(int tag, bool enabled)
{
    if (isMeantBy(tag))
        setMouseEnabled(enabled);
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

JEvent JPane::toLocalPress(const JEvent& event) const
{
    JEvent press = toLocal(event);
    if (m_isDoubleClick)
        press.buttons |= DoubleClick;
    return press;
}

bool JPane::mouseDown(const JEvent& event)
{
    if (!isVisible() || !isMouseEnabled())
        return false;
    m_isDoubleClick = m_lastPress && event.time <= *m_lastPress + event.doubleClickTime();
    m_lastPress = event.time;
    return tryOpenModal(event) || onMouseDown(toLocalPress(event));
}

bool JPane::mouseMoved(const JEvent& event)
{
    if (isVisible() && isMouseEnabled())
        return onMouseMoved(toLocalPress(event));
    mouseUp(event);
    return false;
}

void JPane::mouseUp(const JEvent& event)
{
    onMouseUp(toLocalPress(event));
}

void JPane::mouseEnter(const JEvent& event)
{
    if (isVisible() && isMouseEnabled())
        onMouseEnter(toLocal(event));
}

void JPane::mouseLeave(const JEvent& event)
{
    if (isVisible() && isMouseEnabled())
        onMouseLeave(toLocal(event));
}

bool JPane::tryOpenModal(const JEvent& press)
{
    if (!isVisible() || !isMouseEnabled() || !onOpenModal(toLocalPress(press)))
        return false;
    m_editor.setModalPane(this);
    return true;
}

bool JPane::closeModal(bool commit)
{
    const bool result = onCloseModal(commit);
    m_editor.setModalPane(nullptr);
    return result;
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
