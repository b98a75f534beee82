#pragma once

#include <optional>

#include "effect_framework/drawing/canvas.h"
#include "effect_framework/panes/event.h"

class JGuiEditor;
class JView;

constexpr int noTag = -2;
constexpr int everyTag = -1; // stands for all tags where panes are named by them

// A rectangle of the panel that draws itself and hears of events. Whatever changes its look makes it dirty; the panel
// draws what is dirty when it is next painted.
//
// All points and rectangles are in the space of the parent, whose corner is (0, 0). What other panes call (draw,
// mouseDown ...) takes events in the panel's coordinates, and then calls what classes override (drawEnabled,
// onMouseDown ...).
class KV_API JPane {
public:
    explicit JPane(JGuiEditor& editor) : m_editor(editor) {}
    JPane(const JPane&) = delete;
    JPane& operator=(const JPane&) = delete;
    virtual ~JPane(); // leaves its parent

    JGuiEditor& editor() const { return m_editor; }
    void setParent(JView* parent) { m_parent = parent; }
    JView* parent() const { return m_parent; }
    virtual void setRect(const JRect& rect);
    const JRect& rect() const { return m_rect; }
    void moveTo(const JPoint& place) { setRect(m_rect.movedTo(place)); }
    JPoint origin() const; // of the parent's space on the panel
    void setTag(int tag) { m_tag = tag; }
    int tag() const { return m_tag; }

    // Both rectangles count from the pane's corner; a null one stands for the whole pane.
    void setDrawRect(const JRect& rect) { m_drawRect = rect; }
    void setHitRect(const JRect& rect) { m_hitRect = rect; }
    JRect drawRect() const; // in the parent's space, as the next one
    JRect hitRect() const;

    void show();
    void hide(); // what lies behind is drawn only when the parent is dirty
    bool isVisible() const;
    void setDirty(bool dirty) { m_dirty = dirty; }
    bool isDirty() const;
    void setEnabled(bool enabled);
    bool isEnabled() const;
    void setMouseEnabled(bool enabled) { m_mouseEnabled = enabled; }
    virtual bool isMouseEnabled() const;

    // If the tag is its own, or everyTag.
    void showByTag(int tag);
    void hideByTag(int tag);
    void setDirtyByTag(int tag, bool dirty);
    void setEnabledByTag(int tag, bool enabled);
    void setMouseEnabledByTag(int tag, bool enabled);

    virtual void draw(JCanvas& canvas); // if dirty
    virtual void drawNow(JCanvas& canvas);

    bool mouseDown(const JEvent& event); // true: the pane wants to hear of the drag
    bool mouseMoved(const JEvent& event);
    void mouseUp(const JEvent& event);
    void mouseEnter(const JEvent& event);
    void mouseLeave(const JEvent& event);
    bool wheel(const JEvent& event, int notches);
    void idle(const JEvent& event);
    virtual JPane* hitTest(const JEvent& event);

    // A press can make it the panel's modal pane, which takes all input first, as a text does while people type it.
    bool tryOpenModal(const JEvent& press);
    bool closeModal(bool commit); // false: what was typed is forgotten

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
    virtual bool onOpenModal(const JEvent& /*press*/) { return false; } // true: it wants to be modal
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
    std::optional<unsigned> m_lastPress; // its time
    bool m_isDoubleClick = false;
};
