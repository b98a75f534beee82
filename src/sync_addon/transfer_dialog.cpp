#include "sync_addon/transfer_dialog.h"

#include <QAbstractButton>
#include <QCloseEvent>
#include <QTimer>

#include "console/name_map/editor_state.h"
#include "console/name_map/value_at.h"
#include "console/sync/input_pause.h"
#include "memapi/editor_interface.h"
#include "sync_addon/SyncBar.h"
#include "widgets/foundation/CBgFrame.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/looks/palette.h"

namespace {

constexpr int completePause = 500;

} // namespace

TransferDialog::TransferDialog(IClientServices* services, SyncBar::Kind kind)
    : ModalWindow(services), m_bar(new SyncBar(kind, this))
{
}

void TransferDialog::useControls(const Controls& controls, const QPoint& barPlace, const std::function<void()>& start)
{
    m_controls = controls;
    m_bar->move(barPlace);
    m_bar->raise();
    connect(controls.close, &QAbstractButton::clicked, this, &QWidget::close);
    connect(controls.start, &QAbstractButton::clicked, this, start);
    connect(controls.stop, &QAbstractButton::clicked, this, &TransferDialog::abortSync);
    setStart(*controls.enter, start);
    QPixmap veil(controls.guard->size());
    veil.fill(colour::faded(colour::panel, 0.6));
    controls.guard->setBackgroundPixmap(veil);
}

void TransferDialog::closeEvent(QCloseEvent* event)
{
    if (m_state == Running)
        event->ignore();
    else
        ModalWindow::closeEvent(event);
}

bool TransferDialog::startTransfer()
{
    follow(true);
    if (!m_manager->start()) {
        follow(false);
        return false;
    }
    if (m_state == Ready)
        setState(Running);
    return true;
}

void TransferDialog::abortSync()
{
    m_manager->stop();
    m_manager->finish(false);
    if (m_state == Running)
        m_bar->setPercent(0);
    setState(Stopped);
    follow(false);
}

void TransferDialog::follow(bool on)
{
    disconnect(m_manager, nullptr, this, nullptr);
    if (!on)
        return;
    connect(m_manager, &CSyncManager::syncNext, this,
            [this](int feature) { m_bar->setFeature(feature, memory()->isVoiceMode()); });
    connect(m_manager, &CSyncManager::syncProgress, this, &TransferDialog::setProgress);
    connect(m_manager, &CSyncManager::syncError, this, &TransferDialog::setError);
    connect(m_manager, &CSyncManager::syncAbort, this, &TransferDialog::endSync);
}

void TransferDialog::setProgress(int percent)
{
    if (m_state == Running)
        m_bar->setPercent(percent);
}

void TransferDialog::setError(Bulk::Error error)
{
    const bool isQuestion = error == Bulk::OtherVoices; // the bar says what Start replaces
    m_bar->setError(isQuestion ? Bulk::NoError : error);
    setState(Failed);
    follow(false); // the first error says why
    if (isQuestion)
        new InputPause(*this);
}

void TransferDialog::endSync(int percent)
{
    if (percent < 100)
        return;
    m_bar->setPercent(percent);
    if (m_state == Restarting)
        return;
    setState(Finished);
    QTimer::singleShot(completePause, this, &QWidget::close);
    transferred(); // last, since the dialog may be deleted meanwhile
}

// What is shown.

void TransferDialog::setState(State state)
{
    m_state = state;
    if (state == Ready || state == Running)
        m_bar->setError(Bulk::NoError);
    updateGUI();
}

// The user has read why the last transfer ended. Now the bar shows what the next one would replace, except while the
// device doesn't answer.
void TransferDialog::takeChoice()
{
    if (m_state == Failed && valueAt(*memory(), "kEditorState/kOnline") != Offline)
        m_bar->setError(Bulk::NoError);
    updateGUI();
}

void TransferDialog::showControls(bool canStart)
{
    const bool isIdle = m_state != Running && m_state != Finished;
    m_controls.start->setVisible(isIdle && canStart);
    m_controls.enter->setVisible(isIdle && canStart);
    m_controls.stop->setVisible(m_state == Running);
    m_controls.guard->setVisible(m_state == Running);
    m_controls.close->setVisible(isIdle);
}
