#pragma once

#include <memory>

#include "effect_framework/panes/collections.h"
#include "effect_framework/panes/pane.h"

// A pane with children. It doesn't own them. The last child is drawn on top.
class KV_API JView : public JPane {
public:
    JView(JGuiEditor& editor, const JRect& rect);
    ~JView() override;

    virtual bool addChild(JPane* pane);
    bool removeChild(JPane* pane);
    void removeAllChildren();
    const JTemplatePaneCollection<JPane>& children() const { return m_children; }
    void sizeToFit(); // Makes the view large enough for all children.

    void draw(JCanvas& canvas) override;
    void drawNow(JCanvas& canvas) override;
    JPane* hitTest(const JEvent& event) override; // Returns a child, never the view itself.

private:
    void drawChildren(JCanvas& canvas, void (JPane::*draw)(JCanvas&));

    JTemplatePaneCollection<JPane> m_children;
};

// Keeps an image of its children. Only dirty children are drawn anew in it.
class KV_API JOffscreenView : public JView {
public:
    using JView::JView;

    void draw(JCanvas& canvas) override;
    void drawNow(JCanvas& canvas) override;

    // Returns the image. Makes a new one if the view's rectangle or the canvas's resolution has changed.
    JCanvas& prepareOffscreen(const JCanvas& canvas);
    void releaseOffscreen() { m_image.reset(); }

private:
    std::unique_ptr<JCanvas> m_image;
    JRect m_imageRect;
};

// Draws the hover layer over an image of the base layer. So panes of the hover layer can come and go, and the base
// layer isn't drawn anew.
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

// A view of values that appear only while they are needed. It shows the value whose tag is that of the control that is
// dragged or under the pointer.
class KV_API JMultiTextView : public JView {
public:
    using JView::JView;

    bool addChild(JPane* pane) override;

protected:
    void onIdle(const JEvent& event) override;

private:
    int m_selectedTag = noTag;
    bool m_isCaptured = false; // whether a control is dragged
    unsigned m_releaseTime = 0;
};
