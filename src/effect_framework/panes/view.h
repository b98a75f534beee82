#pragma once

#include <memory>

#include "effect_framework/panes/collections.h"
#include "effect_framework/panes/pane.h"

// A pane with children, which it does not own. They are drawn in their order.
class KV_API JView : public JPane {
public:
    JView(JGuiEditor& editor, const JRect& rect);
    ~JView() override;

    virtual bool addChild(JPane* pane);
    bool removeChild(JPane* pane);
    void removeAllChildren();
    const JTemplatePaneCollection<JPane>& children() const { return m_children; }
    void sizeToFit(); // grows until it covers all children

    void draw(JCanvas& canvas) override;
    void drawNow(JCanvas& canvas) override;
    JPane* hitTest(const JEvent& event) override; // never the view itself

private:
    void drawChildren(JCanvas& canvas, void (JPane::*draw)(JCanvas&));

    JTemplatePaneCollection<JPane> m_children;
};

// Keeps an image of its children, in which only what is dirty is drawn.
class KV_API JOffscreenView : public JView {
public:
    using JView::JView;

    void draw(JCanvas& canvas) override;
    void drawNow(JCanvas& canvas) override;

    JCanvas& prepareOffscreen(const JCanvas& canvas); // makes the image if there is none of this size for the canvas
    void releaseOffscreen() { m_image.reset(); }

private:
    std::unique_ptr<JCanvas> m_image;
    JRect m_imageRect;
};

// Draws the hover layer over an image of its base layer. So the panes there come and go without anything below them
// being drawn.
class KV_API JHoverView : public JView {
public:
    JHoverView(JGuiEditor& editor, const JRect& rect);

    void setRect(const JRect& rect) override;
    JView& baseLayer() { return m_baseLayer; }
    JView& hoverLayer() { return m_hoverLayer; }

    void draw(JCanvas& canvas) override;
    void drawNow(JCanvas& canvas) override;

private:
    JOffscreenView m_baseLayer;
    JView m_hoverLayer;
};

// A view of values that have no place of their own on the panel. It shows the one with the tag of the control that is
// dragged or lies under the pointer.
class KV_API JMultiTextView : public JView {
public:
    using JView::JView;

    bool addChild(JPane* pane) override;

protected:
    void onIdle(const JEvent& event) override;

private:
    int m_selectedTag = noTag;
    bool m_isCaptured = false; // a control is dragged
    unsigned m_releaseTime = 0;
};
