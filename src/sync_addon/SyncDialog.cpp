#include "sync_addon/SyncDialog.h"

#include <QPointer>
#include <QTimer>

#include "console/frame/application_object.h"
#include "console/library/questions.h"
#include "console/name_map/editor_state.h"
#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"
#include "sync_addon/SetupUpper.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_syncDialog.h"

namespace {

constexpr QPoint setupPlace(225, 81);
constexpr QPoint barPlace(220, 426);

ZebQObject* applicationObject(ZebIMemAPI& memory)
{
    return qobject_cast<ZebQObject*>(memory.MAPI_qself());
}

} // namespace

SyncDialog::SyncDialog(IClientServices* services)
    : TransferDialog(services, SyncBar::Synchronization), m_form(std::make_unique<Ui::syncDialog>())
{
    m_form->setupUi(this);
    useControls(*m_form, barPlace, [this] { startSync(true); });
}

SyncDialog::~SyncDialog() = default;

void SyncDialog::attach()
{
    m_manager = memory()->autoSyncManager();
    m_setup = new SetupUpper(this, *memory());
    m_setup->move(setupPlace);
    connect(m_setup, &SetupUpper::updatePortEnable, this, &SyncDialog::updateGUI);
    connect(m_setup, &SetupUpper::replacedChanged, this, &SyncDialog::followDevice);
    connect(m_setup, &SetupUpper::chosen, this, &SyncDialog::takeChoice);
    m_setup->loadPreferences();
    m_setup->show();
    m_form->guiGurad->raise(); // lies over the set-up
    updateGUI();
    connect(applicationObject(*memory()), &ZebQObject::deviceSoundChanged, this, &SyncDialog::updateGUI);
    connect(applicationObject(*memory()), &ZebQObject::syncDialogStart, this, [this] { startSync(false); });
    connect(applicationObject(*memory()), &ZebQObject::syncDialogRestart, this, &SyncDialog::restartSync);
}

bool SyncDialog::canStart() const
{
    return m_form->btnStart->isVisible() && m_setup->portEnable() && m_state != Running;
}

void SyncDialog::startSync(bool isClicked)
{
    if (!canStart())
        return;
    CAutoSyncManager& manager = *memory()->autoSyncManager();
    const StartRule& rule = manager.rule;
    SyncRows rows = m_setup->rows();
    SyncAgreement agreement = isClicked ? rule.agreement() : SyncAgreement();
    if (const QStringList own = isClicked ? rule.ownReplaced(rows) : QStringList(); !own.isEmpty()) {
        const QPointer<SyncDialog> self(this);
        const auto answer = Questions::mayReplaceOwn(own, manager.keepOwn(), rule.sendingNotice(rows));
        if (answer == QMessageBox::No || !self)
            return;
        if (!canStart() || rule.ownReplaced(rows) != own) { // The device has been switched off or used meanwhile.
            if (answer == QMessageBox::Yes)
                startSync(true);
            return;
        }
        if (answer == Questions::sendMine) {
            rows = rule.sendingOwn(rows);
            agreement.isClicked = false; // so the device keeps its own voices of the mixing
        }
    }
    setState(Ready);
    if (!m_setup->savePreferences())
        return;
    manager.takeSettings(true, agreement);
    if (isClicked)
        manager.settings = rows;
    startTransfer();
}

QString SyncDialog::whatStartReplaces() const
{
    const SyncRows rows = m_setup->rows();
    return rows.isAnyOn() ? m_manager->rule.notice(rows)
                          : tr("Both sides keep their own sounds. Switch Current on to see what the device plays");
}

// The device has been found again. Repeats the interrupted transfer, unless the user is choosing something else.
void SyncDialog::restartSync()
{
    if (m_state != Failed || !m_setup->isStored())
        return;
    m_setup->showFoundDevice();
    setState(Restarting);
    QTimer::singleShot(1, this, [this] { startSync(false); });
}

// Removes the error "not connected" when the device answers again: it would hide what Start replaces.
void SyncDialog::followDevice()
{
    if (m_bar->error() == Bulk::PortsNotAssigned && valueAt(*memory(), "kEditorState/kOnline") != Offline)
        m_bar->setError(Bulk::NoError);
    updateGUI();
}

void SyncDialog::updateGUI()
{
    showControls(m_setup->portEnable());
    m_bar->setNotice(m_setup->portEnable() ? whatStartReplaces()
                                           : tr("Switch the CORDA-UNIT KV on and plug it in, or choose its ports"));
}

// The device often answers again when the dialog closes, which must not open it again at once. After a whole transfer,
// a new start waits for a moment. If the user has closed the dialog, starts in this moment are dropped.
void SyncDialog::leave()
{
    if (m_state == Running)
        abortSync();
    if (!m_setup)
        return;
    ZebQObject* application = applicationObject(*memory());
    if (m_state == Finished) {
        auto* pause = new QObject(application);
        memory()->holdSync(*pause);
        QTimer::singleShot(m_reopenPause, pause, &QObject::deleteLater);
    } else {
        memory()->setPreventOpenSyncDialog(true);
        QTimer::singleShot(m_reopenPause, application, &ZebQObject::callOffPreventOpenSyncDialog);
    }
    m_setup->savePreferences();
    if (IPrefsQuery* preferences = memory()->MAPI_prefs())
        savePreferences(*preferences);
}
