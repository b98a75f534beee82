#include "effect_framework/panes/gui_editor.h"

#include <algorithm>
#include <utility>

#include "effect_framework/values/effect.h"

JGuiEditor::~JGuiEditor() = default;

JZebParameterStorage& JGuiEditor::storage() const
{
    return m_storage ? *m_storage : m_wrapper.effect().storage();
}

void JGuiEditor::setStorage(JZebParameterStorage* storage)
{
    m_storage = storage;
    for (JControl* control : m_controls)
        control->refreshFromStorage();
}

void JGuiEditor::open()
{
    if (m_open)
        return;
    m_root.setRect({});
    onOpen();
    m_root.sizeToFit();
    m_lastValues = storage().values();
    for (int index = 0; index < storage().parameterCount(); ++index)
        parameterChanged(index, storage().value(index));
    JEffect& effect = m_wrapper.effect();
    sampleRateChanged(effect.sampleRate());
    blockSizeChanged(effect.blockSize());
    onProperty9(effect.isRunning());
    onProperty10(effect.vuTimeOffset());
    m_open = true;
    setDirty(true);
}

void JGuiEditor::close()
{
    if (!m_open)
        return;
    m_open = false;
    onClose();
    m_storage = nullptr;
    m_meterBuffer = nullptr;
    m_modalPane = m_capturedPane = m_hoveredPane = m_focusPane = nullptr;
    m_controls.removeAll(false);
    m_meters.removeAll(false);
    m_panes.removeAll(true);
    m_bitmaps.removeAll(true);
}

JPoint JGuiEditor::size() const
{
    return {m_root.rect().width(), m_root.rect().height()};
}

void JGuiEditor::setSize(int width, int height)
{
    m_root.setRect(m_root.rect().resizedTo(width, height));
}

void JGuiEditor::moveTo(const JPoint& place)
{
    m_root.moveTo(place);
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

bool JGuiEditor::detachPane(JPane* pane)
{
    if (!m_panes.remove(pane, false))
        return false;
    if (auto* control = dynamic_cast<JControl*>(pane)) {
        control->removeListener(this);
        m_controls.remove(control, false);
        m_meters.remove(control, false);
    }
    for (JPane** role : {&m_modalPane, &m_capturedPane, &m_hoveredPane, &m_focusPane})
        if (*role == pane)
            *role = nullptr;
    if (pane->parent())
        pane->parent()->removeChild(pane);
    setDirty(true);
    return true;
}

// Time and painting.

void JGuiEditor::idle(const JEvent& event)
{
    updateMeters();
    syncParameters();
    if (m_modalPane && m_valueChanged)
        m_modalPane->closeModal(false);
    hover(event);
    onIdle(event);
    // Checks each time, since idle() may remove panes.
    for (int index = 0; JPane* pane = m_panes.tryItem(index); ++index)
        pane->idle(event);
}

void JGuiEditor::hover(const JEvent& event)
{
    JPane* pane = m_modalPane || m_capturedPane ? nullptr : paneAt(event);
    if (pane == m_hoveredPane)
        return;
    if (JPane* left = std::exchange(m_hoveredPane, pane))
        left->mouseLeave(event);
    if (pane)
        pane->mouseEnter(event);
}

void JGuiEditor::updateMeters()
{
    const JVuBuffer& levels = m_meterBuffer ? *m_meterBuffer : m_wrapper.effect().vuBuffer();
    for (JControl* meter : m_meters)
        meter->setValue(levels.current(meter->tag()));
}

// Updates the controls of all values that have changed in the device.
void JGuiEditor::syncParameters()
{
    constexpr float notShown = -1; // for parameters that were added to the storage
    m_lastValues.resize(storage().parameterCount(), notShown);
    for (int index = 0; index < storage().parameterCount(); ++index)
        if (const float value = storage().value(index); value != m_lastValues[index])
            parameterChanged(index, value);
}

bool JGuiEditor::needsRedraw() const
{
    return std::ranges::any_of(m_panes, [](const JPane* pane) { return pane->isVisible() && pane->isDirty(); });
}

void JGuiEditor::setDirty(bool dirty)
{
    m_root.setDirty(dirty);
}

void JGuiEditor::draw(JCanvas& canvas)
{
    if (!needsRedraw())
        return;
    m_root.draw(canvas);
    drawModalPane(canvas);
}

void JGuiEditor::drawAll(JCanvas& canvas)
{
    m_root.drawNow(canvas);
    drawModalPane(canvas);
}

void JGuiEditor::drawModalPane(JCanvas& canvas)
{
    if (!m_modalPane)
        return;
    const JCanvasStateSt state(canvas);
    canvas.setOffset(canvas.offset() + m_modalPane->origin());
    m_modalPane->drawNow(canvas);
}

// Input.

JPane* JGuiEditor::paneAt(const JEvent& event)
{
    return m_root.hitTest(event);
}

bool JGuiEditor::mouseDown(const JEvent& event)
{
    syncParameters(); // Steps and drags must start at the device's value.
    mouseUp(event);
    JPane* target = paneAt(event);
    if (m_modalPane && m_modalPane != target)
        m_modalPane->closeModal(false);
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
    if (m_modalPane && m_modalPane->wheel(event, notches))
        return true;
    JPane* target = m_capturedPane ? nullptr : paneAt(event);
    if (!target || !target->wheel(event, notches))
        return onWheel(event, notches);
    m_focusPane = target;
    return true;
}

bool JGuiEditor::handKey(const JKeyEvent& event, bool (JPane::*take)(const JKeyEvent&))
{
    syncParameters();
    if (m_modalPane && (m_modalPane->*take)(event))
        return true;
    return m_focusPane && m_focusPane != m_modalPane && (m_focusPane->*take)(event);
}

bool JGuiEditor::keyDown(const JKeyEvent& event)
{
    return handKey(event, &JPane::onKeyDown) || onKeyDown(event);
}

bool JGuiEditor::keyDownSecondary(const JKeyEvent& event)
{
    return handKey(event, &JPane::onKeyDownSecondary) || onKeyDownSecondary(event);
}

bool JGuiEditor::keyUp(const JKeyEvent& event)
{
    return handKey(event, &JPane::onKeyUp) || onKeyUp(event);
}

void JGuiEditor::setModalPane(JPane* pane)
{
    m_modalPane = pane;
    m_valueChanged = false;
}

void JGuiEditor::cancelModalA()
{
    if (m_modalPane)
        m_modalPane->closeModal(false);
    onCancelModalA();
}

void JGuiEditor::cancelModalB()
{
    if (m_modalPane)
        m_modalPane->closeModal(false);
    onCancelModalB();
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
    if (tag >= 0 && tag < std::ssize(m_lastValues))
        m_lastValues[tag] = value;
    m_valueChanged = true;
}

void JGuiEditor::parameterAttributesChanged(int tag)
{
    for (JControl* control : m_controls)
        if (control->tag() == tag)
            control->refreshFromStorage();
    parameterChanged(tag, storage().value(tag));
}

void JGuiEditor::showByTag(int tag)
{
    for (JControl* control : m_controls)
        control->showByTag(tag);
}

void JGuiEditor::hideByTag(int tag)
{
    for (JControl* control : m_controls)
        control->hideByTag(tag);
}

void JGuiEditor::setDirtyByTag(int tag, bool dirty)
{
    for (JControl* control : m_controls)
        control->setDirtyByTag(tag, dirty);
}

void JGuiEditor::setEnabledByTag(int tag, bool enabled)
{
    for (JControl* control : m_controls)
        control->setEnabledByTag(tag, enabled);
}

void JGuiEditor::setMouseEnabledByTag(int tag, bool enabled)
{
    for (JControl* control : m_controls)
        control->setMouseEnabledByTag(tag, enabled);
}

void JGuiEditor::setDialMode(int mode)
{
    for (JControl* control : m_controls)
        control->setDialMode(mode);
}

void JGuiEditor::setSliderMode(int mode)
{
    for (JControl* control : m_controls)
        control->setSliderMode(mode);
}
