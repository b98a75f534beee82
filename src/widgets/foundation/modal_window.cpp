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

// Delete and Backspace count as text. The space bar doesn't, since it may press a key of the window.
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
    mode->getValue(); // After this call, valueChanged() comes only for another mode.
    connect(mode, &CSimpleNotifier::valueChanged, this, [this] { modeChanged(); });
}

void ModalWindow::closeIfDone(HRESULT result, const QString& complaint)
{
    if (result == S_OK)
        close();
    else
        QMessageBox::warning(window(), window()->windowTitle(), complaint); // Stays if this window is closed.
}

void ModalWindow::addShortcut(const QKeySequence& keys, const std::function<void()>& command)
{
    auto* action = new QAction(this);
    action->setShortcut(keys);
    action->setAutoRepeat(false); // The key that has opened the window may still be held.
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

// Spontaneous events come when the program is minimised. The window then stays open, and its transfer goes on.
void ModalWindow::hideEvent(QHideEvent* event)
{
    QFrame::hideEvent(event);
    if (event->spontaneous() || !std::exchange(m_isShown, false))
        return;
    releaseOthers();
    leave();
    close();
}

// The key that has opened the window may still be held, and its repeats are not typed.
bool ModalWindow::isTyped(const QKeyEvent& press) const
{
    return isForText(press) && !m_repeats.isRepeat(press);
}

// Gets only the keys that no control has taken.
void ModalWindow::keyPressEvent(QKeyEvent* event)
{
    if (m_closesWhenTypedInto && isTyped(*event))
        close();
    else
        QFrame::keyPressEvent(event);
}

void ModalWindow::keyReleaseEvent(QKeyEvent* event)
{
    m_repeats.noteRelease(*event);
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
