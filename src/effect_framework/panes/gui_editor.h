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

// The front panel of an effect. It owns the panes and bitmaps, gives events to the panes, and carries values between
// controls and effect. A control's tag is the number of its parameter.
class KV_API JGuiEditor : public JListener {
public:
    explicit JGuiEditor(JEditorWrapper& wrapper) : m_wrapper(wrapper) {}
    ~JGuiEditor() override; // Call close() first.

    JEditorWrapper& wrapper() const { return m_wrapper; }
    JZebParameterStorage& storage() const;
    void setStorage(JZebParameterStorage* storage);                    // Null: the effect's own storage.
    void setMeterBuffer(JVuBuffer* meters) { m_meterBuffer = meters; } // Null: the effect's own levels.
    JPoint size() const;
    virtual void setSize(int width, int height); // Resizes the open panel.
    void moveTo(const JPoint& place);

    void open();
    void close();
    bool isOpen() const { return m_open; }

    // The widget around the panel calls these functions for input and painting. True: the input was taken.
    void idle(const JEvent& event); // Is called regularly, for changes without input.
    void draw(JCanvas& canvas);     // Draws only what is dirty.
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

    // The modal pane gets all input first. A press elsewhere, or a new value of any parameter, closes it.
    void setModalPane(JPane* pane);
    JPane* modalPane() const { return m_modalPane; }
    void cancelModalA();
    void cancelModalB();

    // Handle messages and questions of the effect. JEffectProperty has their numbers. False: unknown number, no data,
    // or a message of the effect's own.
    bool dispatch(int type, void* data);
    bool query(int id, void* out); // id 5000 asks for this object.
    bool effectProperty(int key, void* out);

    // Sends a control's new value to the device or the effect, and then to all controls with this tag.
    void valueChanged(int tag, float value) override { setParameter(tag, value); }
    void setParameter(int tag, float value);
    virtual void parameterChanged(int tag, float value);
    void parameterAttributesChanged(int tag); // Shows the parameter again after its range has changed.

    // Change all controls with this tag. everyTag: all controls.
    void showByTag(int tag);
    void hideByTag(int tag);
    void setDirtyByTag(int tag, bool dirty);
    void setEnabledByTag(int tag, bool enabled);
    void setMouseEnabledByTag(int tag, bool enabled);
    void setDialMode(int mode);
    void setSliderMode(int mode);

    // Add a pane and return it. The panel now owns the pane.
    template <class Control> Control* addControl(JView& parent, std::unique_ptr<Control> control);
    template <class Pane> Pane* addPane(JView& parent, std::unique_ptr<Pane> pane);
    template <class Meter> Meter* addMeter(JView& parent, std::unique_ptr<Meter> meter);

    // Removes a pane, control or meter from the panel, and gives it back. Null: it wasn't there. Remove the panes of a
    // view before the view.
    template <class Pane> std::unique_ptr<Pane> removePane(Pane* pane)
    {
        return std::unique_ptr<Pane>(detachPane(pane) ? pane : nullptr);
    }

    const JBitmap* bitmap(int id); // Loads the bitmap at the first call. Null: the effect has no such bitmap.

protected:
    virtual void onOpen() {}  // Override it to make the controls.
    virtual void onClose() {} // Override it to forget them.
    virtual void onIdle(const JEvent&) {}

    // Are called for input that no pane has taken.
    virtual bool onWheel(const JEvent&, int /*notches*/) { return false; }
    virtual bool onKeyDown(const JKeyEvent&) { return false; }
    virtual bool onKeyDownSecondary(const JKeyEvent&) { return false; }
    virtual bool onKeyUp(const JKeyEvent&) { return false; }
    virtual void onCancelModalA() {}
    virtual void onCancelModalB() {}

    // Are called for messages of the effect. The first four are also called when the panel opens.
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
    JTemplatePaneCollection<JPane> m_panes;       // all panes; owned
    JTemplateBitmapCollection<JBitmap> m_bitmaps; // owned
    JTemplatePaneCollection<JControl> m_controls;
    JTemplatePaneCollection<JControl> m_meters;
    JView m_root{*this, {}};
    JZebParameterStorage* m_storage = nullptr; // null: the effect's own
    JVuBuffer* m_meterBuffer = nullptr;
    JPane* m_modalPane = nullptr;
    bool m_valueChanged = false; // a value has changed since setModalPane()
    JPane* m_capturedPane = nullptr;
    JPane* m_hoveredPane = nullptr;
    JPane* m_focusPane = nullptr;
    std::vector<float> m_lastValues; // the values that the controls show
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
