/*
 * Connects an effect's front panel with Qt and with the device. Qt events become panel events with
 * position, buttons, modifiers and time, and a timer supplies further ones while the widget is
 * visible. Device changes arrive through notifiers and reach the effect as normalised values;
 * writeParameter() carries values the other way. It saves an undo copy when the address differs
 * from the last one written, so startGesture() and continueGesture() separate undo steps by
 * forgetting that address. The panel must be open before the widget is shown, since the handlers
 * use it.
 */
#include "effect_framework/window/anx_editor.h"

#include <algorithm>

#include <QMouseEvent>
#include <QPainter>

#include "console/editing/undo_pause.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/effect.h"
#include "memapi/editor_interface.h"
#include "widgets/foundation/parameter_value.h"

namespace {

constexpr int idleInterval = 30; // for changes without input: meters, and a knob that is held

} // namespace

AnxEditor::AnxEditor() : m_wrapper(*this), m_pointer(*this, m_parkedPointer)
{
    setWindowTitle(tr("anx_editor"));
    setFocusPolicy(Qt::ClickFocus);
    // paintEvent() covers the whole widget with the canvas, so Qt needn't clear the background.
    setAttribute(Qt::WA_OpaquePaintEvent);
    m_clock.start();
}

AnxEditor::~AnxEditor()
{
    // The notifiers are children of this widget and are deleted after this body, so the pointer is
    // still valid.
    if (m_informed)
        m_informed->hideInformation();
}

JEffect& AnxEditor::createEffect(const EffectTables& tables)
{
    return useEffect(std::make_unique<JEffect>(tables));
}

JEffect& AnxEditor::useEffect(std::unique_ptr<JEffect> effect)
{
    m_wrapper.setEffect(std::move(effect));
    return m_wrapper.effect();
}

void AnxEditor::openPanel(std::unique_ptr<JGuiEditor> panel)
{
    m_wrapper.setGuiEditor(std::move(panel));
    m_wrapper.guiEditor()->open();
    const JPoint size = m_wrapper.guiEditor()->size();
    setFixedSize(size.x, size.y);
}

// Values.

void AnxEditor::attachMemAPI(IMemAPI* memory)
{
    m_memory = dynamic_cast<ZebIMemAPI*>(memory);
    m_wrapper.effect().storage().setMemAPI(m_memory);
    // After an undo or redo, the next write has to save again, even to the same address.
    if (m_memory)
        m_memory->connectPerformedUndoRedo(this, SLOT(startGesture()));
}

void AnxEditor::setParameterNotifier(int slot, CSimpleNotifier* notifier)
{
    m_notifiers.at(slot) = notifier;
    m_wrapper.effect().storage().setProxy(slot, notifier);
}

void AnxEditor::parameterChanged(int value, CSimpleNotifier* notifier)
{
    const auto found = std::ranges::find(m_notifiers, notifier);
    if (found != m_notifiers.end())
        notifierValueChanged(static_cast<int>(found - m_notifiers.begin()), value);
}

void AnxEditor::notifierValueChanged(int slot, int value)
{
    JEffect& effect = m_wrapper.effect();
    const int parameter = effect.storage().parameterForSlot(slot);
    // The range comes first because normalise() depends on it; the old range could put the new
    // number at another position.
    if (effect.storage().updateRange(slot))
        panel().parameterAttributesChanged(parameter);
    effect.setParameter(parameter, effect.storage().normalise(parameter, static_cast<float>(value)));
}

void AnxEditor::writeParameter(int slot, int value)
{
    CSimpleNotifier* notifier = m_notifiers.at(slot);
    if (!notifier || !isBound(*notifier) || value == notifier->getValue())
        return;
    // The copy must be saved before setValue() replaces the old value. Only the last address is
    // remembered, so writing A, B and A again in one gesture saves three times.
    if (m_undoAddress != *notifier) {
        m_undoAddress = *notifier;
        m_memory->MAPI_save4undo(notifier);
    }
    notifier->setValue(value);
}

void AnxEditor::meterChanged(int levels)
{
    JVuBuffer& meters = m_wrapper.effect().vuBuffer();
    // For 0x4020, channel 0 gets 0x20, or 32, and channel 1 gets 0x40, or 64.
    for (int channel = 0; channel < 2; ++channel)
        meters.push(channel, meterLevelToNormalised(levels >> (8 * channel) & 0x7F), 0);
    meters.advance();
}

// Time and painting.

void AnxEditor::showEvent(QShowEvent* event)
{
    QWidget::showEvent(event);
    // A second timer would overwrite the number of the first, which hideEvent() then couldn't
    // stop.
    if (m_idleTimer == 0)
        m_idleTimer = startTimer(idleInterval);
    emit startMeter();
}

void AnxEditor::hideEvent(QHideEvent* event)
{
    QWidget::hideEvent(event);
    killTimer(std::exchange(m_idleTimer, 0));
    emit stopMeter();
}

void AnxEditor::timerEvent(QTimerEvent*)
{
    letGoOfOtherPart();
    const JEvent event = eventAtPointer();
    // A hidden pointer is left out: its movements come as events, and asking for them here could lose some.
    if (panel().capturedPane() && !m_parkedPointer.isParked())
        panel().mouseMoved(event);
    panel().idle(event);
    updateInformation();
    redrawIfNeeded();
}

void AnxEditor::redrawIfNeeded()
{
    if (panel().needsRedraw())
        update();
}

void AnxEditor::paintEvent(QPaintEvent*)
{
    // openPanel() fixes the size, so only a new pixel ratio, as on another screen, calls for a new
    // canvas. That one has no content yet, so the whole panel is marked for drawing.
    if (!m_canvas || m_canvas->pixelRatio() != devicePixelRatio()) {
        m_canvas = std::make_unique<JCanvas>(JRect{0, 0, width(), height()}, devicePixelRatio());
        panel().setDirty(true);
    }
    panel().idle(eventAtPointer());
    panel().draw(*m_canvas);
    QPainter(this).drawPixmap(0, 0, m_canvas->image());
}

// Input.

JEvent AnxEditor::eventAt(const QPointF& position, Qt::KeyboardModifiers modifiers)
{
    m_modifiers = modifiersFromQt(modifiers);
    const QPoint point = position.toPoint();
    return {m_pointer, {point.x(), point.y()}, m_buttons, m_modifiers, now()};
}

JEvent AnxEditor::eventOf(const QMouseEvent& event)
{
    m_pointer.follow(event);
    // Stored before eventAt() reads them, and kept for timer events, which bring no buttons of
    // their own.
    m_buttons = buttonsFromQt(event.buttons());
    return eventAt(event.position(), event.modifiers());
}

JEvent AnxEditor::eventAtPointer()
{
    // A drag keeps its real position even outside the widget; otherwise -1, -1 tells the panel
    // that the pointer is elsewhere.
    const bool isHere = underMouse() || panel().capturedPane();
    const JPoint point = isHere ? m_pointer.cursorPosition() : JPoint{-1, -1};
    return {m_pointer, point, m_buttons, m_modifiers, now()};
}

void AnxEditor::startGesture()
{
    m_undoAddress = {};
    m_undoDeadline = 0;
}

void AnxEditor::continueGesture()
{
    // Each call moves the deadline. If undoPause() gave 500, calls at 1000, 1400 and 1800 would
    // share a step, and one at 2400 would begin a new one, because the deadline was 2300.
    if (m_undoDeadline < now())
        m_undoAddress = {};
    m_undoDeadline = now() + undoPause();
}

void AnxEditor::takeDragModes()
{
    if (!m_memory)
        return;
    const int knobMode = m_memory->MAPI_knobMode();
    const int sliderMode = m_memory->MAPI_sliderMode();
    // Knob modes 1 and 2 pass unchanged and others become 0. Slider modes 0 to 2 become 1 to 3,
    // which leaves 0 for unknown ones.
    panel().setDialMode(knobMode == 1 || knobMode == 2 ? knobMode : 0);
    panel().setSliderMode(sliderMode >= 0 && sliderMode <= 2 ? sliderMode + 1 : 0);
}

bool AnxEditor::resetToDefault(const JEvent& press)
{
    const int slot = slotOf(panel().paneAt(press));
    CSimpleNotifier* notifier = slot >= 0 ? m_notifiers.at(slot) : nullptr;
    // False makes the caller treat the click as an ordinary press.
    if (!notifier || !isBound(*notifier) || notifier->numDefaultKind() <= 0)
        return false;
    writeParameter(slot, defaultValue(*notifier, press.modifiers & ShiftModifier));
    return true;
}

void AnxEditor::mousePressEvent(QMouseEvent* event)
{
    startGesture();
    takeDragModes();
    if (m_notifiers.front())
        m_pressedFor = *m_notifiers.front();
    const JEvent press = eventOf(*event);
    const bool asksForDefault = event->button() == Qt::LeftButton && press.modifiers & ControlModifier;
    if (!asksForDefault || !resetToDefault(press))
        panel().mouseDown(press);
    redrawIfNeeded();
}

// Ends a drag if another part with the same effect was selected: the panel then stays and shows that part. The release
// counts as outside, so that a switch doesn't change.
void AnxEditor::letGoOfOtherPart()
{
    if (panel().capturedPane() && m_notifiers.front() && m_pressedFor != *m_notifiers.front())
        panel().mouseUp({m_pointer, {-1, -1}, m_buttons, m_modifiers, now()});
}

void AnxEditor::mouseReleaseEvent(QMouseEvent* event)
{
    letGoOfOtherPart();
    panel().mouseUp(eventOf(*event));
    m_parkedPointer.release(); // Needed if the control was removed from the panel.
    startGesture();
    redrawIfNeeded();
}

void AnxEditor::mouseMoveEvent(QMouseEvent* event)
{
    letGoOfOtherPart();
    panel().mouseMoved(eventOf(*event));
    redrawIfNeeded();
}

void AnxEditor::wheelEvent(QWheelEvent* event)
{
    event->accept();
    // ClickFocus doesn't include the wheel, so the focus is taken here to let keys follow.
    setFocus(Qt::OtherFocusReason);
    const int notches = m_wheelNotches.take(*event);
    if (notches == 0)
        return;
    continueGesture();
    panel().wheel(eventAt(event->position(), event->modifiers()), notches);
    redrawIfNeeded();
}

static JKeyEvent keyEvent(const QKeyEvent& event)
{
    return {modifiersFromQt(event.modifiers()), virtualKeyFromQt(event.key()), characterOf(event.text())};
}

void AnxEditor::keyPressEvent(QKeyEvent* event)
{
    // Kept for timer events, so that a modifier counts while the mouse rests.
    m_modifiers = modifiersFromQt(event->modifiers());
    if (!panel().capturedPane()) // During a drag, keys belong to the drag's undo step.
        continueGesture();
    // Qt offers a key that isn't accepted to the parent widget.
    event->setAccepted(panel().keyDown(keyEvent(*event)));
    redrawIfNeeded();
}

void AnxEditor::keyReleaseEvent(QKeyEvent* event)
{
    event->setAccepted(panel().keyUp(keyEvent(*event)));
    redrawIfNeeded();
}

void AnxEditor::focusOutEvent(QFocusEvent*)
{
    // A drag can't continue without the focus, so it ends here at the pointer's position.
    if (panel().capturedPane())
        panel().mouseUp(eventAtPointer());
    startGesture();
}

// The main window's information about the parameter in use.

int AnxEditor::slotOf(const JPane* pane) const
{
    return pane ? panel().storage().slotForParameter(pane->tag()) : -1;
}

void AnxEditor::updateInformation()
{
    const JPane* pane = panel().capturedPane() ? panel().capturedPane() : panel().hoveredPane();
    const int slot = slotOf(pane);
    CSimpleNotifier* notifier = slot >= 0 ? m_notifiers.at(slot) : nullptr;
    // The timer calls this again and again, so the main window is told only about changes.
    if (notifier == m_informed)
        return;
    // In the other branch m_informed can't be null, because it differs from a null notifier.
    if (notifier)
        notifier->showInformation();
    else
        m_informed->hideInformation();
    m_informed = notifier;
}
