#pragma once

#include <memory>
#include <vector>

#include "effect_framework/drawing/bitmap.h"
#include "effect_framework/panes/collections.h"
#include "effect_framework/panes/control.h"
#include "effect_framework/panes/event.h"
#include "effect_framework/panes/listener.h"
#include "effect_framework/panes/view.h"

class JEditorWrapper;
class JVuBuffer;
class JZebParameterStorage;

// The front panel of an effect: owns its panes and bitmaps, hands events to them, and carries values between the
// controls and the effect. A control's tag is the number of its parameter.
class KV_API JGuiEditor : public JListener {
public:
    explicit JGuiEditor(JEditorWrapper& wrapper) : m_wrapper(wrapper) {}
    ~JGuiEditor() override; // close() comes before

    JEditorWrapper& wrapper() const { return m_wrapper; }
    JZebParameterStorage& storage() const;
    void setStorage(JZebParameterStorage* storage); // null: that of the effect again, as in the next one
    void setMeterBuffer(JVuBuffer* meters) { m_meterBuffer = meters; }
    JPoint size() const;
    virtual void setSize(int width, int height); // of the open panel
    void moveTo(const JPoint& place);

    void open();
    void close();
    bool isOpen() const { return m_open; }

    // Input and painting, as the widget around the panel tells them. A result of true: a pane has taken it.
    void idle(const JEvent& event); // for what changes by itself
    void draw(JCanvas& canvas);     // what is dirty
    void drawAll(JCanvas& canvas);
    bool mouseDown(const JEvent& event);
    bool mouseMoved(const JEvent& event);
    void mouseUp(const JEvent& event);
    bool wheel(const JEvent& event, int notches);
    bool keyDown(const JKeyEvent& event);
    bool keyDownSecondary(const JKeyEvent& event);
    bool keyUp(const JKeyEvent& event);
    JPane* paneAt(const JEvent& event);
    bool needsRedraw() const;
    void setDirty(bool dirty);

    JPane* capturedPane() const { return m_capturedPane; }
    JPane* hoveredPane() const { return m_hoveredPane; }
    JPane* focusPane() const { return m_focusPane; }

    // One pane can take all input first. A press elsewhere or another value of any parameter closes it.
    void setModalPane(JPane* pane);
    JPane* modalPane() const { return m_modalPane; }
    void cancelModalA();
    void cancelModalB();

    // Messages and questions of the effect, as JEffectProperty numbers them. False: they are not known here.
    bool dispatch(int type, void* data);
    bool query(int id, void* out); // 5000: the editor itself
    bool effectProperty(int key, void* out);

    // A control's new value goes to the device or the effect, and from there to all controls of its tag.
    void valueChanged(int tag, float value) override { setParameter(tag, value); }
    void setParameter(int tag, float value);
    virtual void parameterChanged(int tag, float value);
    void parameterAttributesChanged(int tag); // its range is another one

    // All controls of the tag, or with everyTag all there are.
    void showByTag(int tag);
    void hideByTag(int tag);
    void setDirtyByTag(int tag, bool dirty);
    void setEnabledByTag(int tag, bool enabled);
    void setMouseEnabledByTag(int tag, bool enabled);
    void setDialMode(int mode);
    void setSliderMode(int mode);

    // What is added belongs to the panel from now on, and is returned.
    template <class Control> Control* addControl(JView& parent, std::unique_ptr<Control> control);
    template <class Pane> Pane* addPane(JView& parent, std::unique_ptr<Pane> pane);
    template <class Meter> Meter* addMeter(JView& parent, std::unique_ptr<Meter> meter);

    // Takes a pane, control or meter off the panel, and gives it back. Null: it was not there. A view's panes go first.
    template <class Pane> std::unique_ptr<Pane> removePane(Pane* pane)
    {
        return std::unique_ptr<Pane>(detachPane(pane) ? pane : nullptr);
    }

    const JBitmap* bitmap(int id); // loaded when it is first asked for; null when the effect has none such

protected:
    virtual void onOpen() {}  // makes the controls
    virtual void onClose() {} // forgets them
    virtual void onIdle(const JEvent&) {}

    // What no pane has taken.
    virtual bool onWheel(const JEvent&, int /*notches*/) { return false; }
    virtual bool onKeyDown(const JKeyEvent&) { return false; }
    virtual bool onKeyDownSecondary(const JKeyEvent&) { return false; }
    virtual bool onKeyUp(const JKeyEvent&) { return false; }
    virtual void onCancelModalA() {}
    virtual void onCancelModalB() {}

    // What the effect tells, the first four also when the panel opens.
    virtual void sampleRateChanged(double /*rate*/) {}
    virtual void blockSizeChanged(int /*samples*/) {}
    virtual void onProperty9(bool /*running*/) {}
    virtual void onProperty10(int /*vuTimeOffset*/) {}
    virtual void onProperty1(void* /*core*/) {}
    virtual void onProperty4(void* /*midiEvents*/) {}
    virtual void onProperty7() {}
    virtual void onProperty8() {}
    virtual void dispatchCustom(int /*type*/, void* /*data*/) {}

    JView& root() { return m_root; }

private:
    void attachPane(JView& parent, JPane* pane);
    void attachControl(JControl* control);
    void attachMeter(JControl* meter);
    bool detachPane(JPane* pane);
    void drawModalPane(JCanvas& canvas);
    void hover(const JEvent& event);
    bool handKey(const JKeyEvent& event, bool (JPane::*take)(const JKeyEvent&));
    void syncParameters();
    void updateMeters();

    JEditorWrapper& m_wrapper;
    JTemplatePaneCollection<JPane> m_panes;       // all, owned
    JTemplateBitmapCollection<JBitmap> m_bitmaps; // owned
    JTemplatePaneCollection<JControl> m_controls;
    JTemplatePaneCollection<JControl> m_meters;
    JView m_root{*this, {}};
    JZebParameterStorage* m_storage = nullptr; // null: the effect's, as below
    JVuBuffer* m_meterBuffer = nullptr;
    JPane* m_modalPane = nullptr;
    bool m_valueChanged = false; // since there is this modal pane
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
