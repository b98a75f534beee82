#include "mainEditor_addon/navigation/TreeMultiCommon.h"

#include "mainEditor_addon/foundation/selection.h"
#include "utilities/picture.h"

#include "ui_TreeMultiCommon.h"

namespace {

// The pages of each group, in the order of the entries in the form.
constexpr PageId globalPages[] = {
    PageId::MultiCommonMasterFXEQ,
    PageId::MultiCommonControllerAssign,
    PageId::MultiCommonMicroTuning,
};
constexpr const char* globalPictures[] = {
    ":/img/center/cukv_txt_inf_mst_fx_eq_off.png",
    ":/img/center/cukv_txt_inf_cont_assi_off.png",
    ":/img/center/cukv_txt_inf_microtun_off.png",
};
constexpr PageId multiPages[] = {
    PageId::MultiCommonEffect,
    PageId::MultiCommonMasterFXEQ,
    PageId::MultiCommonMultiName,
};
constexpr const char* multiPictures[] = {
    ":/img/center/cukv_txt_inf_effect_off.png",
    ":/img/center/cukv_txt_inf_mst_fx_eq_off.png",
    ":/img/center/cukv_txt_inf_mulname_off.png",
};

} // namespace

TreeMultiCommon::TreeMultiCommon(QWidget* parent, ViewHost& window)
    : PageTree(parent, window), m_ui(std::make_unique<Ui::TreeMultiCommon>())
{
    m_effectSelection = 2;
    m_ui->setupUi(this);
    for (auto* button : findChildren<QAbstractButton*>())
        addButton(*button);
    TreeMultiCommon::voiceMode(m_selection.voiceMode());
}

TreeMultiCommon::~TreeMultiCommon() = default;

TreeMultiCommon::Group TreeMultiCommon::group() const
{
    return m_selection.voiceMode() || m_ui->selectGlobalSettings->isChecked() ? GlobalSettings : MultiCommon;
}

void TreeMultiCommon::press(QAbstractButton& button)
{
    if (button.isCheckable())
        button.setChecked(true);
    const bool multi = &button == m_ui->selectMultiCommon || button.parent() == m_ui->treeMultiCommonSelect;
    selectGroup(multi ? MultiCommon : GlobalSettings);
}

void TreeMultiCommon::selectGroup(Group group)
{
    const bool global = group == GlobalSettings;
    (global ? m_ui->selectGlobalSettings : m_ui->selectMultiCommon)->setChecked(true);
    if (!m_selection.voiceMode() && m_ui->selectGlobalSettingsMasterFXEQ->isChecked())
        m_ui->selectGlobalSettingsControllerAssign->setChecked(true);
    setPictures(*m_ui->treeGlobalSettingsSelect, globalPictures, global);
    setPictures(*m_ui->treeMultiCommonSelect, multiPictures, !global);

    const QWidget& entries = global ? *m_ui->treeGlobalSettingsSelect : *m_ui->treeMultiCommonSelect;
    showPage((global ? globalPages : multiPages)[checkedIn(entries)],
             global ? m_ui->selectGlobalSettings : m_ui->selectMultiCommon, checkedButton(entries));
}

void TreeMultiCommon::selected(bool on)
{
    PageTree::selected(on);
    if (on)
        selectGroup(group());
}

void TreeMultiCommon::voiceMode(bool on)
{
    PageTree::voiceMode(on);
    setBackgroundPicture(on ? ":/img/center/cukv_bak_inf_voi_global.png" : ":/img/center/cukv_bak_inf_mul_global.png");
    m_ui->selectVoiceMode->setVisible(on);
    m_ui->selectGlobalSettingsMasterFXEQ->setVisible(on);
    m_ui->selectGlobalSettingsMultiCommon->setVisible(!on);
    m_ui->treeMultiCommonSelect->setVisible(!on);
    selectAgain();
}

QList<qint32> TreeMultiCommon::state() const
{
    return {group(), checkedIn(*m_ui->treeGlobalSettingsSelect), checkedIn(*m_ui->treeMultiCommonSelect),
            effectSelection()};
}

void TreeMultiCommon::restoreState(std::span<const qint32> state)
{
    if (!m_selection.voiceMode())
        checkIn(*m_ui->selectGlobalSettingsMultiCommon, state[0]);
    checkIn(*m_ui->treeGlobalSettingsSelect, state[1]);
    checkIn(*m_ui->treeMultiCommonSelect, state[2]);
    restoreEffectSelection(state[3]);
}

QWidget* TreeMultiCommon::leftOf(const QWidget& button) const
{
    if (m_selection.voiceMode())
        return nullptr;
    if (button.parent() == m_ui->treeGlobalSettingsSelect)
        return m_ui->selectGlobalSettings;
    return button.parent() == m_ui->treeMultiCommonSelect ? m_ui->selectMultiCommon : nullptr;
}

QWidget* TreeMultiCommon::rightOf(const QWidget& button) const
{
    if (&button == m_ui->selectGlobalSettings || &button == m_ui->selectVoiceMode)
        return checkedButton(*m_ui->treeGlobalSettingsSelect);
    return &button == m_ui->selectMultiCommon ? checkedButton(*m_ui->treeMultiCommonSelect) : nullptr;
}
