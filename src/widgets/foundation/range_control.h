#pragma once

#include "com/api.h"

// A whole number within limits that moves in small and large steps. A derived class is called when the number changes,
// and can convert it into a position within a number of pixels, and back.
class KV_API RangeControl {
public:
    RangeControl() = default;
    RangeControl(int minimum, int maximum, int lineStep, int pageStep, int value);
    virtual ~RangeControl() = default;

    int minValue() const { return m_minimum; }
    int maxValue() const { return m_maximum; }
    int lineStep() const { return m_lineStep; }
    int pageStep() const { return m_pageStep; }
    int value() const { return m_value; }
    int prevValue() const { return m_previousValue; }
    int bound(int value) const;

    void setValue(int value);
    void setMinValue(int minimum); // If the limits would cross, the maximum moves along.
    void setMaxValue(int maximum);
    void setRange(int minimum, int maximum);
    void setSteps(int lineStep, int pageStep);
    void setLineStep(int step) { setSteps(step, m_pageStep); }
    void setPageStep(int step) { setSteps(m_lineStep, step); }

    void addLine() { setValue(m_value + m_lineStep); }
    void subtractLine() { setValue(m_value - m_lineStep); }
    void addPage() { setValue(m_value + m_pageStep); }
    void subtractPage() { setValue(m_value - m_pageStep); }

protected:
    int positionFromValue(int value, int space) const;
    int valueFromPosition(int position, int space) const;
    void directSetValue(int value); // Calls no valueChange().

    virtual void valueChange() {}
    virtual void rangeChange() {}
    virtual void stepChange() {}

private:
    int m_minimum = 0;
    int m_maximum = 99;
    int m_lineStep = 1;
    int m_pageStep = 10;
    int m_value = 0;
    int m_previousValue = 0;
};
