#include "effect_framework/panes/gui_editor.h"

#include <algorithm>

#include "effect_framework/controls/dial.h"
#include "effect_framework/controls/slider.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/values/wrapper.h"

JGuiEditor::~JGuiEditor() = default;

JZebParameterStorage& JGuiEditor::storage() const
{
    return m_wrapper.effect().storage();
}

void JGuiEditor::open()
{
    if (m_open)
        return;
    auto* root = new JView(*this, {});
    m_panes.add(root);
    m_root = root;
    onOpen();
    m_root->sizeToFit();
    m_lastValues = storage().values();
    for (int index = 0; index < storage().parameterCount(); ++index)
        parameterChanged(index, storage().value(index));
    m_open = true;
    setDirty(true);
}

void JGuiEditor::close()
{
    if (!m_open)
        return;
    m_open = false;
    onClose();
    m_root = nullptr;
    m_capturedPane = m_hoveredPane = m_focusPane = nullptr;
    m_controls.removeAll(false);
    m_meters.removeAll(false);
    m_panes.removeAll(true);
    m_bitmaps.removeAll(true);
}

JPoint JGuiEditor::size() const
{
    return {m_root->rect().width(), m_root->rect().height()};
}

const JBitmap* JGuiEditor::bitmap(int id)
{
    const char* path = storage().bitmapPath(id);
    JBitmap* known = m_bitmaps.findById(id);
    if (!known && path)
        m_bitmaps.add(known = new JBitmap(id, path));
    return known;
}

void JGuiEditor::attachPane(JView& parent, JPane* pane)
{
    parent.addChild(pane);
    m_panes.add(pane);
}

void JGuiEditor::attachControl(JControl* control)
{
    control->refreshFromStorage();
    control->addListener(this);
    m_controls.add(control);
}

void JGuiEditor::attachMeter(JControl* meter)
{
    m_meters.add(meter);
}

// Time and painting.

void JGuiEditor::idle(const JEvent& event)
{
    updateMeters();
    syncParameters();
    m_hoveredPane = m_capturedPane ? nullptr : paneAt(event);
    onIdle(event);
    for (JPane* pane : m_panes)
        pane->idle(event);
}

void JGuiEditor::updateMeters()
{
    const JVuBuffer& levels = m_wrapper.effect().vuBuffer();
    for (JControl* meter : m_meters)
        meter->setValue(levels.current(meter->tag()));
}

// Finds what came from the device.
void JGuiEditor::syncParameters()
{
    const std::vector<float>& values = storage().values();
    for (int index = 0; index < storage().parameterCount(); ++index)
        if (values[index] != m_lastValues[index])
            parameterChanged(index, values[index]);
}

bool JGuiEditor::needsRedraw() const
{
    return std::ranges::any_of(m_panes, [](const JPane* pane) { return pane->isVisible() && pane->isDirty(); });
}

void JGuiEditor::setDirty(bool dirty)
{
    m_root->setDirty(dirty);
}

void JGuiEditor::draw(JCanvas& canvas)
{
    if (needsRedraw())
        m_root->draw(canvas);
}

// Input.

JPane* JGuiEditor::paneAt(const JEvent& event) const
{
    return m_root->hitTest(event);
}

bool JGuiEditor::mouseDown(const JEvent& event)
{
    syncParameters(); // steps and drags start where the device is
    mouseUp(event);
    JPane* target = paneAt(event);
    m_capturedPane = m_focusPane = target && target->mouseDown(event) ? target : nullptr;
    return m_capturedPane;
}

bool JGuiEditor::mouseMoved(const JEvent& event)
{
    if (m_capturedPane && !m_capturedPane->mouseMoved(event))
        m_capturedPane = nullptr;
    return m_capturedPane;
}

void JGuiEditor::mouseUp(const JEvent& event)
{
    if (m_capturedPane)
        m_capturedPane->mouseUp(event);
    m_capturedPane = nullptr;
}

bool JGuiEditor::wheel(const JEvent& event, int notches)
{
    syncParameters();
    JPane* target = m_capturedPane ? nullptr : paneAt(event);
    if (!target || !target->wheel(event, notches))
        return false;
    m_focusPane = target;
    return true;
}

bool JGuiEditor::keyDown(const JKeyEvent& event)
{
    syncParameters();
    return m_focusPane && m_focusPane->onKeyDown(event);
}

// Values.

void JGuiEditor::setParameter(int tag, float value)
{
    if (storage().contains(tag)) {
        value = std::clamp(value, 0.0F, 1.0F);
        m_wrapper.setParameterFromEditor(tag, value);
    }
    parameterChanged(tag, value);
}

void JGuiEditor::parameterChanged(int tag, float value)
{
    for (JControl* control : m_controls)
        control->setValueByTag(tag, value);
    if (storage().contains(tag))
        m_lastValues[tag] = value;
}

void JGuiEditor::parameterAttributesChanged(int tag)
{
    for (JControl* control : m_controls)
        if (control->tag() == tag)
            control->refreshFromStorage();
    parameterChanged(tag, storage().value(tag));
}

void JGuiEditor::setEnabledByTag(int tag, bool enabled)
{
    for (JControl* control : m_controls)
        if (control->tag() == tag)
            control->setEnabled(enabled);
}

void JGuiEditor::setDialMode(int mode)
{
    for (JControl* control : m_controls)
        if (auto* dial = dynamic_cast<JDial*>(control))
            dial->setDragMode(mode);
}

void JGuiEditor::setSliderMode(int mode)
{
    for (JControl* control : m_controls)
        if (auto* slider = dynamic_cast<JSlider*>(control))
            slider->setDragMode(mode);
}
