#pragma once

#include <memory>
#include <vector>

#include "effect_framework/drawing/bitmap.h"
#include "effect_framework/panes/collections.h"
#include "effect_framework/panes/control.h"
#include "effect_framework/panes/event.h"
#include "effect_framework/panes/listener.h"
#include "effect_framework/panes/view.h"

class JBitmapPicture;
class JEditorWrapper;
class JZebParameterStorage;

// The front panel of an effect: owns its panes and bitmaps, hands events to them, and carries values between the
// controls and the effect. A control's tag is the number of its parameter.
class KV_API JGuiEditor : public JListener {
public:
    explicit JGuiEditor(JEditorWrapper& wrapper) : m_wrapper(wrapper) {}
    ~JGuiEditor() override; // close() comes before

    JEditorWrapper& wrapper() const { return m_wrapper; }
    JZebParameterStorage& storage() const;
    JPoint size() const;

    void open();
    void close();
    bool isOpen() const { return m_open; }

    // Input and painting, as the widget around the panel tells them. A result of true: a pane has taken it.
    void idle(const JEvent& event); // for what changes by itself
    void draw(JCanvas& canvas);     // what is dirty
    bool mouseDown(const JEvent& event);
    bool mouseMoved(const JEvent& event);
    void mouseUp(const JEvent& event);
    bool wheel(const JEvent& event, int notches);
    bool keyDown(const JKeyEvent& event);
    JPane* paneAt(const JEvent& event) const;
    bool needsRedraw() const;
    void setDirty(bool dirty);

    JPane* capturedPane() const { return m_capturedPane; }
    JPane* hoveredPane() const { return m_hoveredPane; }
    JPane* focusPane() const { return m_focusPane; }

    // A control's new value goes to the device or the effect, and from there to all controls of its tag.
    void valueChanged(int tag, float value) override { setParameter(tag, value); }
    void setParameter(int tag, float value);
    virtual void parameterChanged(int tag, float value);
    void parameterAttributesChanged(int tag); // its range is another one

    void setEnabledByTag(int tag, bool enabled); // all controls of the tag
    void setDialMode(int mode);
    void setSliderMode(int mode);

    // What is added belongs to the panel from now on, and is returned.
    template <class Control> Control* addControl(JView& parent, std::unique_ptr<Control> control);
    template <class Pane> Pane* addPane(JView& parent, std::unique_ptr<Pane> pane);
    template <class Meter> Meter* addMeter(JView& parent, std::unique_ptr<Meter> meter);

    const JBitmap* bitmap(int id); // loaded when it is first asked for; null when the effect has none such

protected:
    virtual void onOpen() {}  // makes the controls
    virtual void onClose() {} // forgets them
    virtual void onIdle(const JEvent&) {}

    JView& root() { return *m_root; }

private:
    void attachPane(JView& parent, JPane* pane);
    void attachControl(JControl* control);
    void attachMeter(JControl* meter);
    void syncParameters();
    void updateMeters();

    JEditorWrapper& m_wrapper;
    JTemplatePaneCollection<JPane> m_panes;       // all, owned
    JTemplateBitmapCollection<JBitmap> m_bitmaps; // owned
    JTemplatePaneCollection<JControl> m_controls;
    JTemplatePaneCollection<JControl> m_meters;
    JView* m_root = nullptr;
    JPane* m_capturedPane = nullptr;
    JPane* m_hoveredPane = nullptr;
    JPane* m_focusPane = nullptr;
    std::vector<float> m_lastValues; // that the controls show
    bool m_open = false;
};

template <class Pane> Pane* JGuiEditor::addPane(JView& parent, std::unique_ptr<Pane> pane)
{
    attachPane(parent, pane.get());
    return pane.release();
}

template <class Control> Control* JGuiEditor::addControl(JView& parent, std::unique_ptr<Control> control)
{
    attachControl(control.get());
    return addPane(parent, std::move(control));
}

template <class Meter> Meter* JGuiEditor::addMeter(JView& parent, std::unique_ptr<Meter> meter)
{
    attachMeter(meter.get());
    return addPane(parent, std::move(meter));
}
