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
    useControls(*m_form, barPlace, [this] { askAndStart(); });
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
    connect(applicationObject(*memory()), &ZebQObject::syncDialogStart, this, [this] { startSync(m_setup->rows()); });
    connect(applicationObject(*memory()), &ZebQObject::syncDialogRestart, this, &SyncDialog::restartSync);
}

bool SyncDialog::canStart() const
{
    return m_form->btnStart->isVisible() && m_setup->portEnable() && m_state != Running;
}

void SyncDialog::startSync(const SyncRows& rows, const SyncAgreement& agreement)
{
    if (!canStart())
        return;
    setState(Ready);
    if (!m_setup->savePreferences())
        return;
    memory()->autoSyncManager()->takeSettings(rows, agreement);
    startTransfer();
}

// Asks first if the start would replace what only the editor has. If the device is switched off or used meanwhile, the
// answer no longer counts.
void SyncDialog::askAndStart()
{
    if (!canStart())
        return;
    const StartRule& rule = m_manager->rule;
    const SyncRows rows = m_setup->rows();
    const SyncAgreement agreement = rule.agreement();
    const QStringList own = rule.ownReplaced(rows);
    if (own.isEmpty())
        return startSync(rows, agreement);

    const QString sending = rule.sendingNotice(rows);
    const int actionsBefore = rule.panelActionSum();
    const QPointer<SyncDialog> self(this);
    const auto answer = Questions::mayReplaceOwn(own, m_manager->keepOwn(), sending);
    if (answer == QMessageBox::No || !self)
        return;
    const QStringList ownNow = rule.ownReplaced(rows);
    if (answer == QMessageBox::Yes)
        return ownNow == own ? startSync(rows, agreement) : askAndStart();
    const bool isUsed = rule.panelActionSum() != actionsBefore || rule.sendingNotice(rows) != sending;
    if (ownNow == own && !isUsed)
        startSync(rule.sendingOwn(rows), rule.agreement(true));
    else if (!ownNow.isEmpty()) // If there is nothing to ask any more, askAndStart() would fetch at once.
        askAndStart();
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
    QTimer::singleShot(1, this, [this] { startSync(m_setup->rows()); });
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
