#pragma once

#include <QString>

#include "effect_framework/panes/listener.h"
#include "effect_framework/panes/pane.h"
#include "effect_framework/values/converters.h"

// A pane that shows one parameter of the effect. The tag is the parameter's number. The value lies between 0 and 1.
// When the user changes it, the control only tells the editor. The editor stores the new value, and then sets all
// controls of this parameter.
class KV_API JControl : public JPane, public JBroadcaster {
public:
    JControl(JGuiEditor& editor, const JRect& rect, int tag);

    void refreshFromStorage(); // Takes range, default and value from the storage.

    void setValue(float value);
    float value() const { return m_value; }
    virtual void setValueByTag(int tag, float value); // Does nothing if the tag is another control's.
    bool isOn() const { return m_value >= 0.5F; }
    void setOn(bool on) { setValue(on ? 1 : 0); }
    float defaultValue() const { return m_defaultValue; }
    void setDefaultValue(float value) { m_defaultValue = value; }
    void resetToDefaultAt(const JEvent& event);

    float step() const { return m_step > 0 ? m_step : 0.01F; }
    void setStep(float step) { m_step = step; }
    int stepIndex() const; // The number of the value's step, counted from 0.
    void setStepIndex(int index);
    float stepValue(float value, int steps) const; // Returns the value after this number of steps.

    // The "display" value is the device's. A control can have conversions of its own. Where it has none, it uses those
    // of the parameter.
    float displayMin() const { return m_displayMin; }
    void setDisplayMin(float value) { m_displayMin = value; }
    float displayMax() const { return m_displayMax; }
    void setDisplayMax(float value) { m_displayMax = value; }
    float displayRange() const { return m_displayMax - m_displayMin; }
    float displayValue() const { return toDisplay(m_value); }
    void setDisplayValue(float value) { setValue(fromDisplay(value)); }
    float toDisplay(float value) const;
    float fromDisplay(float value) const;
    QString displayText() const { return textFromDisplay(displayValue()); }
    QString textFromDisplay(float value) const;
    void setConverters(const ConverterRecord& converters) { m_converters = converters; }

    // Whether Shift and Ctrl change what the mouse does.
    bool isFine(int modifiers) const { return m_fineEnabled && modifiers & ShiftModifier; }
    void setFineEnabled(bool enabled) { m_fineEnabled = enabled; }
    bool isControlModifier(int modifiers) const { return m_controlModifierEnabled && modifiers & ControlModifier; }
    void setControlModifierEnabled(bool enabled) { m_controlModifierEnabled = enabled; }

    // Set the drag mode of dials, and of sliders. Other controls do nothing.
    virtual void setDialMode(int /*mode*/) {}
    virtual void setSliderMode(int /*mode*/) {}

    bool onKeyDown(const JKeyEvent& event) override;
    bool onKeyDownSecondary(const JKeyEvent& event) override { return onKeyDown(event); }

protected:
    virtual void onResetToDefault(const JEvent&) { broadcastValue(tag(), m_defaultValue); }
    bool onWheel(const JEvent& event, int notches) override;

private:
    bool broadcastSteps(int steps); // False: the value is at the end of its range.

    float m_value = 0;
    float m_defaultValue = 0;
    float m_step = 0;
    float m_displayMin = 0;
    float m_displayMax = 1;
    ConverterRecord m_converters;
    bool m_fineEnabled = true;
    bool m_controlModifierEnabled = true;
};
