#pragma once

#include <optional>

#include "effect_framework/drawing/canvas.h"
#include "effect_framework/panes/event.h"

class JGuiEditor;
class JView;

constexpr int noTag = -2;
constexpr int everyTag = -1; // as argument: all tags

// A rectangle of the panel that draws itself and handles events. Every change of its look makes it dirty. Dirty panes
// are drawn when the panel is painted the next time.
//
// All points and rectangles are in the space of the parent, whose corner is (0, 0). The functions that others call
// (draw, mouseDown ...) take events in the panel's coordinates. They call the functions that derived classes override
// (drawEnabled, onMouseDown ...).
class KV_API JPane {
public:
    explicit JPane(JGuiEditor& editor) : m_editor(editor) {}
    JPane(const JPane&) = delete;
    JPane& operator=(const JPane&) = delete;
    virtual ~JPane(); // Removes the pane from its parent.

    JGuiEditor& editor() const { return m_editor; }
    void setParent(JView* parent) { m_parent = parent; }
    JView* parent() const { return m_parent; }
    virtual void setRect(const JRect& rect);
    const JRect& rect() const { return m_rect; }
    void moveTo(const JPoint& place) { setRect(m_rect.movedTo(place)); }
    JPoint origin() const; // The parent's corner on the panel.
    void setTag(int tag) { m_tag = tag; }
    int tag() const { return m_tag; }

    // The rectangles for drawing and for hits count from the pane's corner. Null: the whole pane.
    void setDrawRect(const JRect& rect) { m_drawRect = rect; }
    void setHitRect(const JRect& rect) { m_hitRect = rect; }
    JRect drawRect() const; // drawRect() and hitRect() are in the parent's space.
    JRect hitRect() const;

    void show();
    void hide(); // Make the parent dirty, too: otherwise the pane's picture stays.
    bool isVisible() const;
    void setDirty(bool dirty) { m_dirty = dirty; }
    bool isDirty() const;
    void setEnabled(bool enabled);
    bool isEnabled() const;
    void setMouseEnabled(bool enabled) { m_mouseEnabled = enabled; }
    virtual bool isMouseEnabled() const;

    // These functions do something only if the tag is the pane's own, or everyTag.
    void showByTag(int tag);
    void hideByTag(int tag);
    void setDirtyByTag(int tag, bool dirty);
    void setEnabledByTag(int tag, bool enabled);
    void setMouseEnabledByTag(int tag, bool enabled);

    virtual void draw(JCanvas& canvas); // Draws the pane only if it is dirty.
    virtual void drawNow(JCanvas& canvas);

    bool mouseDown(const JEvent& event); // True: the pane also wants the movements and the release.
    bool mouseMoved(const JEvent& event);
    void mouseUp(const JEvent& event);
    void mouseEnter(const JEvent& event);
    void mouseLeave(const JEvent& event);
    bool wheel(const JEvent& event, int notches);
    void idle(const JEvent& event);
    virtual JPane* hitTest(const JEvent& event);

    // Makes the pane the panel's modal pane if it wants that after this press. The modal pane gets all input first,
    // such as a text edit while the user types. False: it isn't modal.
    bool tryOpenModal(const JEvent& press);
    bool closeModal(bool commit); // False: drops what was typed.

    virtual bool onKeyDown(const JKeyEvent&) { return false; }
    virtual bool onKeyDownSecondary(const JKeyEvent&) { return false; }
    virtual bool onKeyUp(const JKeyEvent&) { return false; }

protected:
    virtual void drawEnabled(JCanvas&) {}
    virtual void drawDisabled(JCanvas&) {}
    virtual bool onMouseDown(const JEvent&) { return false; }
    virtual bool onMouseMoved(const JEvent&) { return false; }
    virtual void onMouseUp(const JEvent&) {}
    virtual bool onWheel(const JEvent&, int /*notches*/) { return false; }
    virtual void onMouseEnter(const JEvent&) {}
    virtual void onMouseLeave(const JEvent&) {}
    virtual bool onOpenModal(const JEvent& /*press*/) { return false; } // True: becomes the modal pane.
    virtual bool onCloseModal(bool /*commit*/) { return false; }
    virtual void onIdle(const JEvent&) {}
    virtual bool containsPoint(const JPoint& point) const { return hitRect().contains(point); }

    JEvent toLocal(const JEvent& event) const { return event.movedBy(JPoint() - origin()); }

private:
    bool isMeantBy(int tag) const { return tag == m_tag || tag == everyTag; }
    JEvent toLocalPress(const JEvent& event) const;

    JGuiEditor& m_editor;
    JView* m_parent = nullptr;
    JRect m_rect;
    int m_tag = noTag;
    bool m_visible = true;
    bool m_dirty = true;
    bool m_enabled = true;
    bool m_mouseEnabled = true;
    JRect m_drawRect;
    JRect m_hitRect;
    std::optional<unsigned> m_lastPress; // the time of the last press
    bool m_isDoubleClick = false;
};
