#include "sync_addon/BulkDialog.h"

#include <QPointer>

#include "console/library/questions.h"
#include "console/name_map/editor_state.h"
#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/film_strip.h"

#include "ui_bulkDialog.h"

namespace {

constexpr QPoint barPlace(220, 366);

QPixmap arrow(const QString& file, bool lit)
{
    return FilmStrip(picture(file), 1, 2).frame(0, lit);
}

} // namespace

BulkDialog::BulkDialog(IClientServices* services, KeptSelection<BulkSelection> kept)
    : TransferDialog(services, SyncBar::Banks), m_form(std::make_unique<Ui::bulkDialog>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    useControls(*m_form, barPlace, [this] { startTransmit(); });
    closeWhenTypedInto();
    connect(m_form->btnTransmit, &QAbstractButton::toggled, this, &BulkDialog::setDirection);
    connect(m_form->btnAll, &QAbstractButton::clicked, this, &BulkDialog::allClicked);
    connect(m_form->btnClear, &QAbstractButton::clicked, this, &BulkDialog::clearClicked);
    connect(m_form->btnsNormalUserBank, &CPluralButtons::onOffChanged, this, &BulkDialog::takeChoice);
    for (QAbstractButton* button :
         {m_form->btnCurrentMix, m_form->btnMaster, m_form->btnDrumUserBank, m_form->btnPresetFavorites}) {
        connect(button, &QAbstractButton::toggled, this, &BulkDialog::updateGUI);
        connect(button, &QAbstractButton::clicked, this, &BulkDialog::takeChoice);
    }
    choose({});
}

BulkDialog::~BulkDialog() = default;

void BulkDialog::attach()
{
    if (*m_kept)
        choose(**m_kept);
    m_manager = memory()->dataSyncManager();
    const auto watch = [this](const QString& name) {
        return CSimpleNotifier::Create(*memory(), this, name, 0, SLOT(updateState()));
    };
    m_online = watch("00kEditorState/kOnline");
    m_deviceMode = watch("00kEditorState/kModeOnHardwareSide");
    closeWithMode("00kEditorState/kMode"); // The current sound is the one of this mode.
    updateState();
}

// After a failure, the window stays open, so that the user can read why. What was chosen of the old mode is dropped.
void BulkDialog::modeChanged()
{
    if (m_state != Failed)
        return ModalWindow::modeChanged();
    m_form->btnCurrentMix->setChecked(false);
    m_form->btnMaster->setChecked(false);
}

void BulkDialog::leave()
{
    if (m_state == Running)
        abortSync();
    *m_kept = selection();
}

// What is chosen.

void BulkDialog::setDirection(bool transmit)
{
    m_form->labelTransmit->setBackgroundPixmap(arrow(":/img/setup/cukv_arw_r_set.png", transmit));
    m_form->labelReceive->setBackgroundPixmap(arrow(":/img/setup/cukv_arw_l_set.png", !transmit));
    m_bar->setSending(transmit);
    takeChoice();
}

void BulkDialog::chooseAll(bool on)
{
    choose({selection().receive, on, on, {on, on, on}, on, on});
    takeChoice();
}

void BulkDialog::choose(const BulkSelection& selection)
{
    (selection.receive ? m_form->btnReceive : m_form->btnTransmit)->setChecked(true);
    m_form->btnCurrentMix->setChecked(selection.currentMix);
    m_form->btnMaster->setChecked(selection.master);
    for (int bank = 0; bank < std::ssize(selection.normalUserBanks); ++bank)
        m_form->btnsNormalUserBank->setOn(selection.normalUserBanks[bank], bank);
    m_form->btnDrumUserBank->setChecked(selection.drumUserBank);
    m_form->btnPresetFavorites->setChecked(selection.presetFavorites);
}

BulkSelection BulkDialog::selection() const
{
    const QList<bool>& banks = m_form->btnsNormalUserBank->states();
    return {!m_form->btnTransmit->isChecked(),    m_form->btnCurrentMix->isChecked(),
            m_form->btnMaster->isChecked(),       {banks[0], banks[1], banks[2]},
            m_form->btnDrumUserBank->isChecked(), m_form->btnPresetFavorites->isChecked()};
}

// Settings and sounds of another mode would go to the wrong place.
bool BulkDialog::isDeviceInMode() const
{
    return valueAt(*memory(), "kEditorState/kMode") == m_deviceMode->getValue();
}

SyncRows BulkDialog::rows() const
{
    const BulkSelection chosen = selection();
    const bool sameMode = isDeviceInMode();
    const int direction = chosen.receive ? ZebEditorMidi::DeviceToPc : ZebEditorMidi::PcToDevice;
    SyncRows rows;
    rows[SyncRows::Global] = {direction, chosen.master && sameMode};
    rows[SyncRows::Sound] = {direction, chosen.currentMix && sameMode};
    for (int bank = 0; bank < std::ssize(chosen.banks()); ++bank)
        rows[SyncRows::FirstUserBank + bank] = {direction, chosen.banks()[bank]};
    return rows;
}

// The transfer.

// Keeps a copy of what the transfer replaces, and asks the user if the rule of Start says so. False: transfer nothing.
bool BulkDialog::keepOwnOrAsk()
{
    const StartRule& rule = m_manager->rule;
    const QString fault = rows().isAnyFetched() ? m_manager->keepOwn() : QString();
    const QStringList own = rule.ownFetched(rows(), fault.isEmpty());
    const QPointer<BulkDialog> self(this);
    return own.isEmpty()
           || (Questions::mayReplaceOwn(own, fault) == QMessageBox::Yes && self
               && rule.ownFetched(rows(), false) == own);
}

void BulkDialog::startTransmit()
{
    if (!m_form->btnStart->isVisible() || !keepOwnOrAsk() || !m_form->btnStart->isVisible())
        return;
    setState(Ready);
    m_bar->setDetail({});
    m_manager->settings = rows();
    if (startTransfer())
        memory()->MAPI_flushUndoBuffers();
}

void BulkDialog::transferred()
{
    memory()->flushReceiveQueue();
}

void BulkDialog::updateGUI()
{
    if (!m_deviceMode)
        return;
    const bool isOnline = m_online->getValue() != Offline;
    const bool canSendSound = !isOnline || isDeviceInMode();
    m_form->lblMessage1->setVisible(!isOnline);
    m_form->lblMessage2->setVisible(!canSendSound);
    m_form->soundBackground->setVisible(canSendSound);

    showControls(isOnline && rows().isAnyOn());
    m_bar->setNotice(isOnline ? m_manager->rule.notice(rows()) : QString());
}
