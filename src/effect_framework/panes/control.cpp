#include "effect_framework/panes/control.h"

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
    if (!storage.contains(tag()))
        return;
    m_step = storage.step(tag());
    m_displayRange = storage.maximum(tag()) - storage.minimum(tag());
    m_value = storage.value(tag());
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
    return ::stepIndex(m_value, m_step);
}

QString JControl::displayText() const
{
    return editor().storage().valueText(tag(), m_value);
}

float JControl::stepValue(float value, int steps) const
{
    return editor().storage().stepBy(tag(), value, steps);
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
