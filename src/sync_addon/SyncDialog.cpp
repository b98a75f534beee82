#include "sync_addon/SyncDialog.h"

#include <QCloseEvent>
#include <QTimer>

#include "console/frame/application_object.h"
#include "console/sync/sync_steps.h"
#include "memapi/editor_interface.h"
#include "sync_addon/SetupUpper.h"
#include "sync_addon/SyncBar.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_syncDialog.h"

namespace {

constexpr QPoint setupPlace(225, 81);
constexpr QPoint barPlace(220, 426);
constexpr QColor guardColor(4, 92, 129, 128);
constexpr int completePause = 500;
constexpr int reopenPause = 2000;

ZebQObject* applicationObject(ZebIMemAPI& memory)
{
    return qobject_cast<ZebQObject*>(memory.MAPI_qself());
}

} // namespace

SyncDialog::SyncDialog(IClientServices* services)
    : ModalWindow(services), m_form(std::make_unique<Ui::syncDialog>()),
      m_bar(new SyncBar(SyncBar::Synchronization, this))
{
    m_form->setupUi(this);
    m_bar->move(barPlace);
    m_bar->raise();
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnStart, &QAbstractButton::clicked, this, &SyncDialog::startSync);
    connect(m_form->btnStop, &QAbstractButton::clicked, this, &SyncDialog::abortSync);
    setStart(*m_form->frameEnter, [this] { startSync(); });
}

SyncDialog::~SyncDialog() = default;

void SyncDialog::attach()
{
    m_manager = memory()->autoSyncManager();
    m_setup = new SetupUpper(this, *memory());
    m_setup->move(setupPlace);
    connect(m_setup, &SetupUpper::updatePortEnable, this, &SyncDialog::updateGUI);

    QPixmap veil(m_setup->size());
    veil.fill(guardColor);
    m_form->guiGurad->setBackgroundPixmap(veil);
    m_form->guiGurad->setParent(m_setup);
    m_form->guiGurad->setGeometry(m_setup->rect());
    m_form->guiGurad->raise();

    m_setup->loadPreferences();
    m_setup->show();
    updateGUI();
    connect(applicationObject(*memory()), &ZebQObject::syncDialogStart, this, &SyncDialog::startSync);
    connect(applicationObject(*memory()), &ZebQObject::syncDialogRestart, this, &SyncDialog::restartSync);
}

void SyncDialog::startSync()
{
    if (!m_form->btnStart->isVisible() || !m_setup->portEnable() || m_state == Running)
        return;
    setState(Ready);
    if (!m_setup->savePreferences())
        return;
    m_manager->takeSettings(true);
    follow(true);
    if (m_manager->start())
        setState(Running);
    else
        follow(false);
}

void SyncDialog::restartSync()
{
    m_setup->showFoundDevice();
    setState(Restarting);
    QTimer::singleShot(1, this, &SyncDialog::startSync);
}

void SyncDialog::abortSync()
{
    m_manager->stop();
    m_manager->finish(false);
    if (m_state == Running)
        m_bar->setPercent(0);
    setState(Stopped);
    follow(false);
}

void SyncDialog::follow(bool on)
{
    disconnect(m_manager, nullptr, this, nullptr);
    if (!on)
        return;
    connect(m_manager, &CSyncManager::syncNext, this, &SyncDialog::setNext);
    connect(m_manager, &CSyncManager::syncProgress, this, &SyncDialog::setProgress);
    connect(m_manager, &CSyncManager::syncError, this, &SyncDialog::setError);
    connect(m_manager, &CSyncManager::syncAbort, this, &SyncDialog::endSync);
}

void SyncDialog::setNext(CSyncManager::SyncFeature feature)
{
    switch (feature) {
    case syncSteps::GlobalBulk:
    case syncSteps::GlobalParameters:
        m_bar->setDetail("Global");
        break;
    case syncSteps::SoundBulk:
    case syncSteps::SoundParameters:
        m_bar->setDetail(memory()->isVoiceMode() ? "Current Voice" : "Current Mix");
        break;
    case syncSteps::AllVoices:
        m_bar->setDetail("Voice");
        break;
    default:
        m_bar->setDetail({});
    }
}

void SyncDialog::setProgress(int percent)
{
    if (m_state == Running)
        m_bar->setPercent(percent);
}

void SyncDialog::setError(Bulk::Error error)
{
    m_bar->setError(error);
    setState(Stopped);
    follow(false);
}

void SyncDialog::endSync(int percent)
{
    if (percent < 100)
        return;
    m_bar->setPercent(percent);
    if (m_state == Restarting)
        return;
    setState(Finished);
    QTimer::singleShot(completePause, this, &QWidget::close);
}

void SyncDialog::setState(State state)
{
    m_state = state;
    if (state == Running)
        m_bar->setError(Bulk::NoError);
    updateGUI();
}

void SyncDialog::updateGUI()
{
    const bool isIdle = m_state != Running && m_state != Finished;
    const bool canStart = isIdle && m_setup->portEnable();
    m_form->btnStart->setVisible(canStart);
    m_form->frameEnter->setVisible(canStart);
    m_form->btnStop->setVisible(m_state == Running);
    m_form->guiGurad->setVisible(m_state == Running);
    m_form->btnClose->setVisible(isIdle);
}

void SyncDialog::closeEvent(QCloseEvent* event)
{
    if (m_state == Running)
        event->ignore();
    else
        ModalWindow::closeEvent(event);
}

// The device often answers again now. The dialog does not come back for that at once.
void SyncDialog::leave()
{
    if (m_state == Running)
        abortSync();
    if (!m_setup)
        return;
    memory()->setPreventOpenSyncDialog(true);
    QTimer::singleShot(reopenPause, applicationObject(*memory()), &ZebQObject::callOffPreventOpenSyncDialog);
    m_setup->savePreferences();
    if (IPrefsQuery* preferences = memory()->MAPI_prefs())
        savePreferences(*preferences);
}
