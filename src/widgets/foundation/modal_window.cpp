#include "widgets/foundation/modal_window.h"

#include <QAction>
#include <QKeyEvent>
#include <QMessageBox>

#include "include/client_services.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/fonts.h"
#include "widgets/foundation/start_pulse.h"

namespace {

// Also Delete and Backspace. The space bar may be for a key of the window.
bool isForText(const QKeyEvent& press)
{
    constexpr auto commands = Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier;
    return !(press.modifiers() & commands) && !press.text().trimmed().isEmpty();
}

} // namespace

ModalWindow::ModalWindow(IClientServices* services, Effects effects) : m_services(services), m_effects(effects)
{
    setAttribute(Qt::WA_DeleteOnClose);
    addShortcut(Qt::Key_Escape, [this] { close(); });
}

HRESULT ModalWindow::Attach(IMemAPI* memory)
{
    m_memory = dynamic_cast<ZebIMemAPI*>(memory);
    setFixedSize(size());
    NS_Utilities::adjustFont(this);
    if (!m_memory)
        return E_FAIL;
    attach();
    if (m_effects & FollowsPart)
        m_memory->assignEditContext(this, -1, -1, -1);
    return S_OK;
}

HRESULT ModalWindow::GetAddOn(IGenericEditorPluginInterface** addOn)
{
    if (addOn)
        *addOn = nullptr;
    return E_FAIL;
}

void ModalWindow::setStart(CExpress& frame, const std::function<void()>& start)
{
    new StartPulse(frame);
    addShortcut(Qt::Key_Return, start);
    addShortcut(Qt::Key_Enter, start);
}

void ModalWindow::closeWithMode(const QString& namedAddress)
{
    auto* mode = new CSimpleNotifier(this);
    mode->setNamedAddress(namedAddress);
    m_memory->MAPI_assignServer(mode, 0);
    mode->getValue(); // from now on, it tells of others only
    connect(mode, &CSimpleNotifier::valueChanged, this, [this] { modeChanged(); });
}

void ModalWindow::closeIfDone(HRESULT result, const QString& complaint)
{
    if (result == S_OK)
        close();
    else
        QMessageBox::warning(window(), window()->windowTitle(), complaint); // stays, whatever closes this one meanwhile
}

void ModalWindow::addShortcut(const QKeySequence& keys, const std::function<void()>& command)
{
    auto* action = new QAction(this);
    action->setShortcut(keys);
    action->setAutoRepeat(false); // the key that has opened the window may still be held
    connect(action, &QAction::triggered, this, command);
    addAction(action);
}

QWidget* ModalWindow::container() const
{
    QWidget* container = nullptr;
    return m_services && m_services->GetMainWidget(&container) >= S_OK ? container : nullptr;
}

void ModalWindow::showEvent(QShowEvent* event)
{
    QFrame::showEvent(event);
    if (std::exchange(m_isShown, true))
        return;
    holdOthers();
    if (m_memory && m_effects & EndsCompareAndLibraries) {
        m_memory->cancelCompare();
        m_memory->cancelLibrary();
    }
}

// Spontaneous events come when the program is minimised: then it stays, and with it a transfer that runs.
void ModalWindow::hideEvent(QHideEvent* event)
{
    QFrame::hideEvent(event);
    if (event->spontaneous() || !std::exchange(m_isShown, false))
        return;
    releaseOthers();
    leave();
    close();
}

// A key that has opened the window may still be held: it repeats, and is released and pressed in the same moment. The
// toolkit doesn't mark all repeats.
bool ModalWindow::isTyped(const QKeyEvent& press) const
{
    const bool isRepeated = press.isAutoRepeat() || m_lastRelease == KeyMoment{press.key(), press.timestamp()};
    return isForText(press) && !isRepeated;
}

// The controls have taken what they need.
void ModalWindow::keyPressEvent(QKeyEvent* event)
{
    if (m_closesWhenTypedInto && isTyped(*event))
        close();
    else
        QFrame::keyPressEvent(event);
}

void ModalWindow::keyReleaseEvent(QKeyEvent* event)
{
    m_lastRelease = {event->key(), event->timestamp()};
    QFrame::keyReleaseEvent(event);
}

void ModalWindow::holdOthers()
{
    const QWidget* windows = container();
    if (!windows)
        return;
    m_others.emplace(*windows, this);
    setFocus(Qt::OtherFocusReason);
    if (!m_memory)
        return;
    m_memory->setMenuBarDisabled(true);
    if (m_effects & HoldsNotes)
        m_memory->setDialogOpen(true);
}

void ModalWindow::releaseOthers()
{
    if (!m_others)
        return;
    m_others.reset();
    if (QWidget* windows = container())
        windows->setFocus(Qt::OtherFocusReason);
    if (!m_memory)
        return;
    m_memory->setMenuBarDisabled(false);
    if (m_effects & HoldsNotes)
        m_memory->setDialogOpen(false);
}
