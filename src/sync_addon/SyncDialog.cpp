#include "sync_addon/SyncDialog.h"

#include <QPointer>
#include <QTimer>

#include "console/frame/application_object.h"
#include "console/library/questions.h"
#include "console/name_map/editor_state.h"
#include "console/name_map/value_at.h"
#include "console/sync/sync_steps.h"
#include "include/preferences.h"
#include "memapi/editor_interface.h"
#include "sync_addon/SetupUpper.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_syncDialog.h"

namespace {

constexpr QPoint setupPlace(225, 81);
constexpr QPoint barPlace(220, 426);
constexpr int reopenPause = 2000;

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
    const auto agreement = isClicked ? manager.askedOfPeople() : SyncAgreement();
    if (const QStringList own = isClicked ? ownReplaced() : QStringList(); !own.isEmpty()) {
        const QPointer<SyncDialog> self(this);
        if (!Questions::mayReplaceOwn(own, manager.keepOwn(), howToKeepOwn()) || !self)
            return;
        if (!canStart() || ownReplaced() != own)
            return startSync(true); // the device has been switched off meanwhile, or somebody has used it
    }
    setState(Ready);
    if (!m_setup->savePreferences())
        return;
    manager.takeSettings(true, agreement);
    startTransfer();
}

// Also what is saved, since that would soon be replaced in the document's file, too: with the next "Save". Whoever
// opens one song after the other isn't asked about the voices of each.
QStringList SyncDialog::ownReplaced() const
{
    QStringList own{m_setup->replacedHere(Preference::syncGlobal), m_setup->replacedHere(Preference::syncSound)};
    if (m_manager->userVoices() != KnownDevice::UserVoices::OfDocument)
        own += m_setup->replacedHere(Preference::syncVoices);
    own.removeAll(QString());
    return own;
}

// Voices aren't sent back for that: people may have stored others in the device since.
QString SyncDialog::howToKeepOwn() const
{
    if (m_manager->userVoices() == KnownDevice::UserVoices::GoneFromDevice) {
        return tr("If your CORDA-UNIT KV was reset, choose No, switch all three rows on, turn their arrows to it and "
                  "click Start. That brings your sounds and settings back. Then choose Store Mixing and Store Global, "
                  "and turn the arrows back.");
    }
    QStringList rows;
    if (!m_setup->replacedHere(Preference::syncGlobal).isEmpty())
        rows += tr("Global");
    // Where the device is in the other mode, it would get another sound than the one that is named.
    if (m_setup->replacedHere(Preference::syncSound) == syncSteps::name(syncSteps::SoundBulk, memory()->isVoiceMode()))
        rows += tr("Current");
    if (rows.isEmpty())
        return {};
    return tr("To have the CORDA-UNIT KV play yours instead, choose No and turn the %1 of %2 to it. That replaces the "
              "device's.")
        .arg(rows.size() == 1 ? tr("arrow") : tr("arrows"), rows.join(tr(" and ")));
}

// The device has been found again. The transfer that was interrupted goes on, unless people are choosing something
// else.
void SyncDialog::restartSync()
{
    if (m_state != Failed || !m_setup->isStored())
        return;
    m_setup->showFoundDevice();
    setState(Restarting);
    QTimer::singleShot(1, this, [this] { startSync(false); });
}

// That the device is not connected is no longer true when it answers again, and would hide what Start replaces.
void SyncDialog::followDevice()
{
    if (m_bar->error() == Bulk::PortsNotAssigned && valueAt(*memory(), "kEditorState/kOnline") != Offline)
        m_bar->setError(Bulk::NoError);
    updateGUI();
}

void SyncDialog::updateGUI()
{
    showControls(m_setup->portEnable());
    m_bar->setNotice(m_setup->portEnable() ? m_setup->whatStartReplaces()
                                           : tr("Switch the CORDA-UNIT KV on and plug it in, or choose its ports"));
}

// The device often answers again now. The dialog does not come back for that at once: never where people have closed
// it, and a little later when both sides were in step and are not any more.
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
        QTimer::singleShot(reopenPause, pause, &QObject::deleteLater);
    } else {
        memory()->setPreventOpenSyncDialog(true);
        QTimer::singleShot(reopenPause, application, &ZebQObject::callOffPreventOpenSyncDialog);
    }
    m_setup->savePreferences();
    if (IPrefsQuery* preferences = memory()->MAPI_prefs())
        savePreferences(*preferences);
}
