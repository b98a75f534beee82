/*
 * Holds a control's normalised value and converts it to and from the device's value. User input by
 * wheel or keys ends in broadcastSteps(), which computes a new value and announces it without
 * changing m_value. The new value comes back through setValue(), which marks the control for
 * redrawing.
 */
#include "effect_framework/panes/control.h"

#include <algorithm>

#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/parameter_storage.h"

JControl::JControl(JGuiEditor& editor, const JRect& rect, int tag) : JPane(editor)
{
    setRect(rect);
    setTag(tag);
}

void JControl::refreshFromStorage()
{
    const JZebParameterStorage& storage = editor().storage();
    // A control without a parameter in the storage keeps the values it has.
    if (!storage.contains(tag()))
        return;
    m_step = storage.step(tag());
    m_displayMin = storage.minimum(tag());
    m_displayMax = storage.maximum(tag());
    m_defaultValue = storage.defaultValue(tag());
    m_value = storage.value(tag());
    // Not left to setValue(), because the range may have changed while the value stayed equal.
    setDirty(true);
}

void JControl::setValue(float value)
{
    if (value == m_value)
        return;
    m_value = value;
    setDirty(true);
}

void JControl::setValueByTag(int tag, float value)
{
    if (tag == this->tag())
        setValue(value);
}

int JControl::stepIndex() const
{
    return ::stepIndex(m_value, step());
}

void JControl::setStepIndex(int index)
{
    setValue(stepToNormalisedValue(index, step()));
}

void JControl::resetToDefaultAt(const JEvent& event)
{
    if (isVisible() && isMouseEnabled())
        onResetToDefault(toLocal(event));
}

// Each conversion falls back on its own, so a control may replace just the text. The control's
// display range counts only for its own converters; the storage gets the tag instead.
float JControl::toDisplay(float value) const
{
    return m_converters.toDevice ? m_converters.toDevice(value, m_displayMin, m_displayMax)
                                 : editor().storage().denormalise(tag(), value);
}

float JControl::fromDisplay(float value) const
{
    return m_converters.toNormalised ? m_converters.toNormalised(value, m_displayMin, m_displayMax)
                                     : editor().storage().normalise(tag(), value);
}

QString JControl::textFromDisplay(float value) const
{
    return m_converters.text ? m_converters.text(value) : editor().storage().deviceValueText(tag(), value);
}

float JControl::stepValue(float value, int steps) const
{
    if (editor().storage().contains(tag()))
        return editor().storage().stepBy(tag(), value, steps);
    // Without a parameter, a step is one display unit. If the control's converters map 0 to 1
    // evenly onto 0 to 50, one step up from 0.5 goes from 25 to 26, which gives 0.52.
    return std::clamp(fromDisplay(toDisplay(value) + static_cast<float>(steps)), 0.0F, 1.0F);
}

bool JControl::broadcastSteps(int steps)
{
    const float stepped = stepValue(m_value, steps);
    if (stepped == m_value)
        return false;
    broadcastValue(tag(), stepped);
    return true;
}

bool JControl::onWheel(const JEvent&, int notches)
{
    return broadcastSteps(notches);
}

bool JControl::onKeyDown(const JKeyEvent& event)
{
    // Meant to be more steps than a range has, so that End and Home reach its limits.
    constexpr int allSteps = 0xFFFF;
    switch (event.virtualKey) {
    case EndKey:
        return broadcastSteps(allSteps);
    case HomeKey:
        return broadcastSteps(-allSteps);
    case PageUpKey:
        return broadcastSteps(10);
    case PageDownKey:
        return broadcastSteps(-10);
    case RightKey:
    case UpKey:
        return broadcastSteps(1);
    case LeftKey:
    case DownKey:
        return broadcastSteps(-1);
    default:
        return false;
    }
}
