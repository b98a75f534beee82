/*
 * Draws and handles a line of switches as one widget. The rectangles, states and notifiers belong
 * together by index: setButtonInterval() builds the rectangles and sizes the states,
 * setNamedAddress() creates the notifiers. The mouse changes states through setStates(), which has
 * them written if the widget is bound, while changed parameters come back through valueChange()
 * and readStates().
 */
#include "widgets/buttons/CPluralButtons.h"

#include <algorithm>
#include <utility>

#include <QMouseEvent>

#include "utilities/film_strip.h"

CPluralButtons::CPluralButtons(QWidget* parent, const char* name) : BoundWidget(parent)
{
    setObjectName(QString::fromUtf8(name));
    setMouseTracking(true);
}

void CPluralButtons::setNamedAddress(const QString& namedAddresses)
{
    // The member is emptied before the deletion starts, so it never holds a deleted notifier.
    qDeleteAll(std::exchange(m_notifiers, {}));
    m_notifiers = createNotifiers(this, namedAddresses);
    for (CSimpleNotifier* notifier : std::as_const(m_notifiers)) {
        notifier->setAlwaysUpdate(true);
        connect(notifier, &CSimpleNotifier::valueChanged, this, &CPluralButtons::valueChange);
    }
    // The widget itself takes the first button's address, and checks made on *this go by that one.
    // The list must not be empty here.
    BoundWidget::setNamedAddress(m_notifiers.first()->namedAddress());
}

void CPluralButtons::setButtonInterval(int interval)
{
    m_buttonInterval = interval;
    const QSize size = FilmStrip(m_buttonImage, 1, m_subImages).frameSize();
    // Only a column adds the picture's size: with pictures 20 high and an interval of 5, buttons
    // start 25 pixels apart, but in a row just 5.
    const QPoint step = m_vertical ? QPoint(0, size.height() + interval) : QPoint(interval, 0);
    m_buttons.clear();
    for (int i = 0; i < m_buttonCount; ++i)
        m_buttons.append(QRect(m_startButtonPoint + i * step, size));
    // Present states are kept, and added buttons start as off.
    m_states.resize(m_buttonCount);
    redraw();
}

// Only copies: the notifiers follow changed values, and the row cannot be reset or pasted as a whole.
void CPluralButtons::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (operation != ProxyOperation::Copy || !prepareProcess(*this))
        return;
    for (CSimpleNotifier* notifier : std::as_const(m_notifiers))
        copyValue(*notifier, streamOf(data));
    m_undoAddresses.copyTo(streamOf(data));
}

void CPluralButtons::valueChange()
{
    if (silentCounter == 0)
        readStates();
    // Sent even while silent: during writeStates() the states already are the wanted ones and only
    // the reading is skipped.
    emit onOffChanged();
}

void CPluralButtons::readStates()
{
    // Button count and addresses are set separately, so the shorter list sets the limit. A button
    // without a bound parameter keeps its state.
    const auto count = std::min(m_states.size(), m_notifiers.size());
    for (int i = 0; i < count; ++i)
        if (isBound(*m_notifiers[i]))
            m_states[i] = storedValue(*m_notifiers[i]) != 0;
    redraw();
}

void CPluralButtons::writeStates()
{
    // The first value written must not bring back the old states of the others.
    const TMemSilentHelper silent(silentCounter, ProxyOperation::ValueChanged);
    const auto count = std::min(m_states.size(), m_notifiers.size());
    // Only values that disagree with the state are written, so a stored 5 under a button that is
    // on stays 5.
    for (int i = 0; i < count; ++i)
        if (isBound(*m_notifiers[i]) && (storedValue(*m_notifiers[i]) != 0) != m_states[i])
            storeValue(*m_notifiers[i], m_states[i] ? 1 : 0);
    readStates(); // The memory may have refused some of them.
}

void CPluralButtons::setStates(int first, int last, bool on)
{
    const QList<bool> before = m_states;
    // Both ends are inclusive and must be valid indexes, hence the plus 1.
    std::fill(m_states.begin() + first, m_states.begin() + last + 1, on);
    if (m_states == before)
        return;
    redraw();
    // A bound widget leaves the signal to valueChange(), which the notifiers call; without a
    // parameter it has to be sent here.
    if (isBound(*this))
        writeStates();
    else
        emit onOffChanged();
}

void CPluralButtons::setOn(bool on, int button)
{
    if (button >= 0 && button < m_states.size())
        setStates(button, button, on);
}

void CPluralButtons::setAllButtonOn(bool on)
{
    if (!m_states.isEmpty())
        setStates(0, static_cast<int>(m_states.size()) - 1, on);
}

int CPluralButtons::buttonAt(const QPoint& position) const
{
    // Where rectangles overlap, the button with the lower index wins.
    const auto found = std::ranges::find_if(m_buttons, [&](const QRect& button) { return button.contains(position); });
    return found == m_buttons.end() ? -1 : static_cast<int>(found - m_buttons.begin());
}

// A drag also reaches the buttons from beside the row, and the outermost ones from beyond its ends.
int CPluralButtons::buttonReachedAt(const QPoint& position) const
{
    const QRect& first = m_buttons.first();
    const QRect& last = m_buttons.last();
    // The position is moved onto the line and clamped to its ends: if the last button's bottom is
    // 109, a y of 300 becomes 109. A gap between two buttons still gives -1. At least one button
    // must exist, as it does when a drag begins.
    return buttonAt(m_vertical ? QPoint(first.x(), std::clamp(position.y(), first.top(), last.bottom()))
                               : QPoint(std::clamp(position.x(), first.left(), last.right()), first.y()));
}

void CPluralButtons::mousePressEvent(QMouseEvent* event)
{
    const int button = event->button() == Qt::LeftButton ? buttonAt(event->position().toPoint()) : -1;
    if (button < 0) {
        BoundWidget::mousePressEvent(event);
        return;
    }
    m_dragging = true;
    m_dragState = !m_states[button];
    m_lastDragged = button;
    setStates(button, button, m_dragState);
}

void CPluralButtons::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint position = event->position().toPoint();
    m_dragging = m_dragging && event->buttons().testFlag(Qt::LeftButton); // A menu may have taken the release.
    if (!m_dragging) {
        inform(buttonAt(position));
        return;
    }
    const int button = buttonReachedAt(position);
    if (button < 0)
        return;
    // A quick drag can skip buttons between two events, so the whole span is set: from button 1 to
    // 4, buttons 2 and 3 change too. In a gap m_lastDragged stays as it was, and the next span
    // starts there.
    setStates(std::min(button, m_lastDragged), std::max(button, m_lastDragged), m_dragState);
    m_lastDragged = button;
    inform(button);
}

void CPluralButtons::mouseReleaseEvent(QMouseEvent* event)
{
    m_dragging = false;
    inform(buttonAt(event->position().toPoint()));
}

void CPluralButtons::enterEvent(QEnterEvent* event)
{
    // Forgets the last button, so that coming back onto the same one shows its information again.
    m_informed = -1;
    inform(buttonAt(event->position().toPoint()));
}

void CPluralButtons::inform(int button)
{
    if (button == m_informed)
        return;
    // Set before the information is shown, because getAddressList() picks the notifier by it.
    m_informed = button;
    if (button < 0)
        hideInformation();
    else
        showInformation();
}

QList<IMemAPI::TSingleAddress*> CPluralButtons::getAddressList()
{
    if (m_informed < 0 || m_informed >= m_notifiers.size() || !isBound(*m_notifiers[m_informed]))
        return {};
    return {m_notifiers[m_informed]};
}

void CPluralButtons::repaintScreenPrimitive(QPainter& painter)
{
    const FilmStrip strip(m_buttonImage, 1, m_subImages);
    // An even strip has its on picture at the start of the second half, an odd one in the last
    // row: 2 rows give row 1, 4 give row 2, and 3 give row 2.
    const int onRow = m_subImages % 2 == 0 ? m_subImages / 2 : m_subImages - 1;
    for (int i = 0; i < m_buttons.size(); ++i)
        strip.draw(painter, m_buttons[i].topLeft(), 0, m_states[i] ? onRow : 0);
}
