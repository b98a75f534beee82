#include "widgets/keyboard/CKeyboard.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include <QApplication>
#include <QMouseEvent>

#include "memapi/editor_interface.h"

namespace {

QColor withAlpha(QColor color, int alpha)
{
    color.setAlpha(alpha);
    return color;
}

} // namespace

CKeyboard::CKeyboard(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setFocusPolicy(Qt::ClickFocus);
    m_selectDelay.setSingleShot(true);
    m_selectDelay.setInterval(100);
    connect(&m_selectDelay, &QTimer::timeout, this, &CKeyboard::selectReceivedNote);
}

void CKeyboard::setNamedAddress(const QString& namedAddress)
{
    qDeleteAll(std::exchange(m_elementSwitches, {}));
    if (!namedAddress.isEmpty()) {
        for (int i = 0; i < DrumKeyCount; ++i) {
            auto* notifier = new CSimpleNotifier(this);
            notifier->setNamedAddress(namedAddress);
            connect(notifier, &CSimpleNotifier::valueChanged, this, &CKeyboard::valueChange);
            m_elementSwitches.append(notifier);
        }
    }
    BoundWidget::setNamedAddress(namedAddress);
    redraw();
}

void CKeyboard::setElementNamedAddress(const QString& namedAddress)
{
    delete std::exchange(m_selectedElement, nullptr);
    m_elementNamedAddress = namedAddress;
    if (namedAddress.isEmpty())
        return;
    m_selectedElement = new CSimpleNotifier(this);
    m_selectedElement->setNamedAddress(namedAddress);
    connect(m_selectedElement, &CSimpleNotifier::valueChanged, this, [this] { redraw(); });
}

// Only copies: the switches cannot be reset or pasted as a whole.
void CKeyboard::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (operation != ProxyOperation::Copy || !m_drumMode || !prepareProcess(*this))
        return;
    for (CSimpleNotifier* notifier : std::as_const(m_elementSwitches))
        copyValue(*notifier, streamOf(data));
}

void CKeyboard::setPart(int part)
{
    auto* editor = dynamic_cast<ZebIMemAPI*>(memApi);
    if (!editor || !attached)
        return;
    for (int element = 0; element < m_elementSwitches.size(); ++element)
        editor->assignPartElementContext2(m_elementSwitches[element], part, element);
}

void CKeyboard::setDrumMode(bool on)
{
    m_drumMode = on;
    redraw();
}

QList<bool> CKeyboard::getNoteOnOffArray() const
{
    return QList<bool>(m_heldNotes.begin(), m_heldNotes.begin() + m_noteNumMax + 1);
}

// The lower on its picture a key is hit, the louder it sounds.
int CKeyboard::velocityAt(const QPoint& position) const
{
    const int loudest = m_blackKeySize.height() - 1;
    if (loudest < 0)
        return 0;
    return std::clamp(m_velocityMax * position.y() / std::max(loudest, 1), m_velocityMin, m_velocityMax);
}

void CKeyboard::playNote(int note, const QPoint& position)
{
    const int velocity = velocityAt(position);
    if (m_playedNote >= 0) {
        const int released = std::exchange(m_playedNote, -1);
        m_heldNotes[released] = false;
        redraw();
        emit keyOff(released, velocity);
    }
    if (checkNoteRange(note)) {
        m_playedNote = note;
        m_heldNotes[note] = true;
        redraw();
        emit keyOn(note, velocity);
    }
}

void CKeyboard::mousePressEvent(QMouseEvent* event)
{
    const QPoint position = event->position().toPoint();
    const int note = getKeyFromPos(position);
    if (event->button() != Qt::LeftButton)
        playNote(-1, position); // A menu will take the release.
    if (event->button() != Qt::LeftButton || note < 0) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    m_switching = switches(*event);
    if (m_switching) {
        startSwitching(position);
        return;
    }
    if (m_drumMode)
        setMouseElement(note);
    playNote(note, position);
}

void CKeyboard::mouseMoveEvent(QMouseEvent* event)
{
    if (!event->buttons().testFlag(Qt::LeftButton))
        return;
    const QPoint position = event->position().toPoint();
    const bool wasSwitching = std::exchange(m_switching, switches(*event));
    if (m_switching && wasSwitching) {
        switchTo(position);
    } else if (m_switching) {
        playNote(-1, position);
        startSwitching(position);
    } else if (const int note = getKeyFromPos(position); note != m_playedNote) {
        if (m_drumMode)
            setMouseElement(note);
        playNote(note, position);
    }
}

void CKeyboard::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() == Qt::LeftButton)
        playNote(-1, event->position().toPoint());
}

void CKeyboard::enterEvent(QEnterEvent* event)
{
    if (m_drumMode)
        BoundWidget::enterEvent(event);
    else
        QWidget::enterEvent(event);
}

// Ends the note, since the window that comes in front takes the release.
void CKeyboard::focusOutEvent(QFocusEvent* event)
{
    playNote(-1, {});
    BoundWidget::focusOutEvent(event);
}

bool CKeyboard::switches(const QMouseEvent& event) const
{
    return m_drumMode && !m_compareMode && event.modifiers().testFlag(Qt::ShiftModifier);
}

void CKeyboard::startSwitching(const QPoint& position)
{
    const int note = getKeyFromPosCalcWidthArea(position);
    m_switchValue = getElementOnOffStateValue(std::clamp(note, m_drumKeyMin, m_drumKeyMax)) == 0;
    m_switchedTo = position;
    setElementOnOffStateValue(note, m_switchValue);
}

// Looks for keys all along the way, since a fast pointer skips some.
void CKeyboard::switchTo(const QPoint& position)
{
    const QPoint way = position - m_switchedTo;
    const int steps = std::max({std::abs(way.x()), std::abs(way.y()), 1});
    for (int step = 1; step <= steps; ++step)
        setElementOnOffStateValue(getKeyFromPosCalcWidthArea(m_switchedTo + way * step / steps), m_switchValue);
    m_switchedTo = position;
}

int CKeyboard::getElementOnOffStateValue(int note) const
{
    if (!checkElementRange(note))
        return -1;
    if (!isBound(*this))
        return m_switches[note - m_drumKeyMin];
    const CSimpleNotifier* notifier = m_elementSwitches.value(note - m_drumKeyMin);
    return notifier && isBound(*notifier) ? storedValue(*notifier) : -1;
}

void CKeyboard::setElementOnOffStateValue(int note, int value)
{
    if (!checkElementRange(note))
        return;
    const int element = note - m_drumKeyMin;
    if (isBound(*this)) {
        if (CSimpleNotifier* notifier = m_elementSwitches.value(element))
            storeValue(*notifier, value);
    } else if (std::exchange(m_switches[element], value != 0) != (value != 0)) {
        valueChange();
    }
}

void CKeyboard::allOnOff(bool on)
{
    for (int note = m_drumKeyMin; note <= m_drumKeyMax; ++note)
        setElementOnOffStateValue(note, on);
}

void CKeyboard::valueChange()
{
    redraw();
    emit elementOnOffChanged();
}

int CKeyboard::getSelectElementValue() const
{
    return m_selectedElement && isBound(*m_selectedElement) ? storedValue(*m_selectedElement) + m_drumKeyMin : -1;
}

void CKeyboard::setSelectElementValue(int note)
{
    if (m_selectedElement && checkElementRange(note))
        storeValue(*m_selectedElement, note - m_drumKeyMin);
}

void CKeyboard::setMouseElement(int note)
{
    setSelectElementValue(note);
    redraw();
}

void CKeyboard::receiveNoteOn(int, int note, int)
{
    if (!checkNoteRange(note) || m_heldNotes[note].exchange(true))
        return;
    m_lastReceivedNote = note;
    requestShow();
}

void CKeyboard::receiveNoteOff(int, int note, int)
{
    if (checkNoteRange(note) && m_heldNotes[note].exchange(false))
        requestShow();
}

// Posts only one call at a time, however many notes come.
void CKeyboard::requestShow()
{
    if (!m_showRequested.exchange(true))
        QMetaObject::invokeMethod(this, &CKeyboard::showReceivedNotes, Qt::QueuedConnection);
}

void CKeyboard::showReceivedNotes()
{
    m_showRequested = false;
    const int note = m_lastReceivedNote.exchange(-1);
    if (m_drumMode && note >= 0) {
        m_noteToSelect = note;
        m_selectDelay.start();
    }
    redraw();
}

// Selects no other key while a button is held or a menu is open, since the button or the menu acts on the selected key.
void CKeyboard::selectReceivedNote()
{
    if (QApplication::mouseButtons() == Qt::NoButton && !QApplication::activePopupWidget())
        setSelectElementValue(m_noteToSelect);
}

void CKeyboard::allNoteOff()
{
    std::ranges::fill(m_heldNotes, false);
    redraw();
}

void CKeyboard::repaintScreenPrimitive(QPainter& painter)
{
    if (m_drumMode) {
        drawSwitches(painter);
        for (int note = m_noteNumMin; note <= m_noteNumMax; ++note)
            if (!checkElementRange(note))
                drawKey(painter, note, withAlpha(m_disableKeyColor, m_disableKeyColorAlpha));
        const int selected = getSelectElementValue();
        if (checkNoteRange(selected))
            drawKey(painter, selected,
                    getElementOnOffStateValue(selected) == 1 ? m_elementSelectPlusOnColor : m_elementSelectKeyColor);
    }
    drawHeldKeys(painter);
}

void CKeyboard::drawSwitches(QPainter& painter) const
{
    for (int note = m_noteNumMin; note <= m_noteNumMax; ++note)
        if (getElementOnOffStateValue(note) > 0)
            drawKey(painter, note, withAlpha(m_elementOnKeyColor, m_elementOnKeyColorAlpha));
}

void CKeyboard::drawHeldKeys(QPainter& painter) const
{
    for (int note = m_noteNumMin; note <= m_noteNumMax; ++note)
        if (m_heldNotes[note])
            drawKey(painter, note, m_pushKeyColor);
}

// Leaves the lines between the keys free. They are one pixel wide, and half a pixel belongs to each white key.
void CKeyboard::drawKey(QPainter& painter, int note, const QColor& color) const
{
    const auto [upper, lower] = keyOf(note);
    if (lower.isNull()) {
        painter.fillRect(upper.marginsRemoved({1, 1, 1, 1}), color);
        return;
    }
    const double left = upper.left() == lower.left() ? 0.5 : 1;
    const double right = upper.right() == lower.right() ? 0.5 : 1;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(QRectF(upper).adjusted(left, 0, -right, 0), color);
    painter.fillRect(QRectF(lower).adjusted(0.5, 0, -0.5, 0.5), color);
}
