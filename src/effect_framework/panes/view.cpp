/*
 * Builds trees of panes: a view paints its own picture, then its children over it, and passes hit
 * tests down to them. A dirty view paints everything below it, while a clean one lets its children
 * decide for themselves. The offscreen and hover views paint into a kept image first and copy it
 * to the canvas, so there the order of the dirty flags and the draw calls matters.
 */
#include "effect_framework/panes/view.h"

#include <algorithm>
#include <utility>

#include "effect_framework/panes/gui_editor.h"

JView::JView(JGuiEditor& editor, const JRect& rect) : JPane(editor)
{
    setRect(rect);
}

JView::~JView()
{
    removeAllChildren();
}

void JView::removeAllChildren()
{
    while (m_children.count() > 0)
        removeChild(m_children.tryItem(m_children.count() - 1));
}

bool JView::addChild(JPane* pane)
{
    if (!m_children.add(pane))
        return false;
    pane->setParent(this);
    return true;
}

bool JView::removeChild(JPane* pane)
{
    if (!m_children.remove(pane, false))
        return false;
    pane->setParent(nullptr);
    return true;
}

void JView::sizeToFit()
{
    // Child rectangles count from the view's corner, hence the added left and top: in a view at
    // left 10, a child with right 20 needs 30. The view grows but never shrinks.
    JRect grown = rect();
    for (const JPane* child : m_children) {
        grown.right = std::max(grown.right, grown.left + child->rect().right);
        grown.bottom = std::max(grown.bottom, grown.top + child->rect().bottom);
    }
    setRect(grown);
}

void JView::drawChildren(JCanvas& canvas, void (JPane::*draw)(JCanvas&))
{
    for (JPane* child : m_children) {
        const JCanvasStateSt state(canvas);
        canvas.setOffset(canvas.offset() + rect().topLeft());
        (child->*draw)(canvas);
    }
}

void JView::draw(JCanvas& canvas)
{
    if (!isVisible())
        return;
    if (isDirty())
        drawNow(canvas);
    else
        drawChildren(canvas, &JPane::draw);
}

void JView::drawNow(JCanvas& canvas)
{
    JPane::drawNow(canvas);
    if (isVisible())
        drawChildren(canvas, &JPane::drawNow);
}

JPane* JView::hitTest(const JEvent& event)
{
    if (!JPane::hitTest(event))
        return nullptr;
    for (int index = m_children.count() - 1; index >= 0; --index)
        if (JPane* hit = m_children.tryItem(index)->hitTest(event))
            return hit;
    return nullptr;
}

JCanvas& JOffscreenView::prepareOffscreen(const JCanvas& canvas)
{
    if (!m_image || m_imageRect != rect() || m_image->pixelRatio() != canvas.pixelRatio()) {
        m_imageRect = rect();
        m_image = std::make_unique<JCanvas>(m_imageRect, canvas.pixelRatio());
        // A new image holds nothing yet, so the whole view has to be painted into it.
        setDirty(true);
    }
    return *m_image;
}

void JOffscreenView::draw(JCanvas& canvas)
{
    if (!isVisible())
        return;
    prepareOffscreen(canvas);
    JView::draw(*m_image);
    canvas.copyCanvas(*m_image, rect(), rect().topLeft());
}

void JOffscreenView::drawNow(JCanvas& canvas)
{
    // While the view is dirty, JView::draw comes back here with the image as its canvas. That call
    // must do the real painting; sent to draw() as well, it would recurse without end.
    if (&canvas == m_image.get()) {
        JView::drawNow(canvas);
        return;
    }
    setDirty(true);
    draw(canvas);
}

JHoverView::JHoverView(JGuiEditor& editor, const JRect& rect)
    : JView(editor, rect), m_baseLayer(editor, {0, 0, rect.width(), rect.height()}),
      m_hoverLayer(editor, m_baseLayer.rect())
{
    addChild(&m_baseLayer);
    addChild(&m_hoverLayer);
}

void JHoverView::setRect(const JRect& rect)
{
    JView::setRect(rect);
    m_baseLayer.setRect({0, 0, rect.width(), rect.height()});
    m_hoverLayer.setRect(m_baseLayer.rect());
}

void JHoverView::draw(JCanvas& canvas)
{
    if (!isVisible())
        return;
    JCanvas& base = m_baseLayer.prepareOffscreen(canvas);
    if (m_baseLayer.isDirty()) { // The view's own drawing is behind the base layer.
        const JCanvasStateSt state(base);
        // The image begins at the view's own corner, so a view at 10, 5 needs an offset of -10, -5
        // to paint its picture at 0, 0.
        base.setOffset(base.offset() - rect().topLeft());
        JPane::drawNow(base);
        // Makes the layer's draw paint its children again, over the picture just painted.
        m_baseLayer.setDirty(true);
    }
    const JCanvasStateSt state(canvas);
    canvas.setOffset(canvas.offset() + rect().topLeft());
    m_baseLayer.draw(canvas);
    // The copied image has covered what the hover layer painted before, so this layer is painted
    // every time.
    m_hoverLayer.drawNow(canvas);
    setDirty(false);
}

void JHoverView::drawNow(JCanvas& canvas)
{
    setDirty(true);
    draw(canvas);
}

bool JMultiTextView::addChild(JPane* pane)
{
    pane->setMouseEnabled(false);
    pane->hide();
    return JView::addChild(pane);
}

void JMultiTextView::onIdle(const JEvent& event)
{
    constexpr unsigned hold = 500; // how long a value stays after its control was dragged
    const JPane* captured = editor().capturedPane();
    // True only in the first idle call after a drag.
    const bool released = std::exchange(m_isCaptured, captured) && !captured;
    int tag = m_selectedTag;
    if (captured) {
        tag = captured->tag();
    } else if (released && children().findByTag(tag)) {
        // The hold counts from this idle call, not from the release itself: with 1030 here, the
        // value is still there at 1530 and may go at 1531.
        m_releaseTime = event.time;
    } else if (m_releaseTime + hold < event.time) {
        const JPane* hovered = editor().hoveredPane();
        tag = hovered ? hovered->tag() : noTag;
    }
    if (tag == m_selectedTag)
        return;
    m_selectedTag = tag;
    for (JPane* child : children()) {
        if (child->tag() == tag)
            child->show();
        else
            child->hide();
    }
    setDirty(true);
}
