#pragma once

#include <QString>

#include "effect_framework/panes/listener.h"
#include "effect_framework/panes/pane.h"

// A pane that shows one parameter of the effect, the one whose number is its tag. Its value lies between 0 and 1.
// It never takes what people set by itself: it broadcasts that, and the editor gives it back what became of it.
class KV_API JControl : public JPane, public JBroadcaster {
public:
    JControl(JGuiEditor& editor, const JRect& rect, int tag);

    void refreshFromStorage(); // range and value

    void setValue(float value);
    float value() const { return m_value; }
    virtual void setValueByTag(int tag, float value); // when the tag is its own
    float step() const { return m_step; }
    int stepIndex() const;                                // of the value, counted from 0
    float displayRange() const { return m_displayRange; } // from the smallest to the largest value of the device

    QString displayText() const;
    float stepValue(float value, int steps) const; // what so many steps make of a value
    static bool isFine(int modifiers) { return modifiers & ShiftModifier; }

    bool onKeyDown(const JKeyEvent& event) override;

protected:
    bool onWheel(const JEvent& event, int notches) override;

private:
    bool broadcastSteps(int steps); // false when the value is at its end

    float m_value = 0;
    float m_step = 1;
    float m_displayRange = 1;
};
