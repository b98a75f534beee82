#include "sync_addon/InitMixing.h"

#include <algorithm>
#include <tuple>

#include "console/foundation/wait_cursor.h"
#include "console/name_map/update_pause.h"
#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"

#include "ui_initMixing.h"

namespace {

enum { Normal, Gm, FirstTemplate };   // in the list
enum { LeftAndRight, NetworkOutput }; // of the outputs

} // namespace

InitMixing::InitMixing(IClientServices* services, KeptSelection<MixingSelection> kept)
    : ModalWindow(services), m_form(std::make_unique<Ui::initMixing>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    chooseAll(true);
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->lstTemplate, &QAbstractSlider::valueChanged, this, &InitMixing::changedInitializeTemplate);
    connect(m_form->btnsPart, &CPluralButtons::onOffChanged, this, &InitMixing::buttonChanged);
    connect(m_form->btnMaster, &QAbstractButton::toggled, this, &InitMixing::buttonChanged);
    connect(m_form->btnNBUS, &QAbstractButton::toggled, this, &InitMixing::buttonChanged);
    connect(m_form->btnAll, &QAbstractButton::clicked, this, &InitMixing::allClicked);
    connect(m_form->btnClear, &QAbstractButton::clicked, this, &InitMixing::clearClicked);
    connect(m_form->btnStart, &QAbstractButton::clicked, this, &InitMixing::accept);
    setStart(*m_form->frameEnter, [this] { accept(); });
    closeWhenTypedInto();
}

InitMixing::~InitMixing() = default;

// What is selected in the mixer counts more than what was chosen here the last time.
void InitMixing::attach()
{
    closeWithMode("00kEditorState/kMode");
    listTemplates();
    if (*m_kept)
        choose(**m_kept);
    m_chosenBefore = selection();
    if (valueAt(*memory(), "kEditorState/kSelectTab") != 0)
        m_form->btnNBUS->setChecked(true);
    else if (valueAt(*memory(), "kEditorState/kSelectPartBar") == 1)
        chooseOnly(valueAt(*memory(), "kEditorState/kSelectPart"));
    m_offered = selection();
}

void InitMixing::listTemplates()
{
    ZebIMemAPI::TNames templates;
    memory()->initTemplateList(&templates);
    m_templates = templates.keys();
    m_form->lstTemplate->setLabels((QStringList{tr("Normal"), tr("GM")} + templates.values()).join(';'));
}

// Keeps what the user has chosen for the next time. What came from the mixer's selection and was left so is no choice.
void InitMixing::leave()
{
    const auto parts = [](MixingSelection& selection) {
        return std::tie(selection.common, selection.parts, selection.nBUS);
    };
    MixingSelection chosen = selection();
    if (parts(chosen) == parts(m_offered))
        parts(chosen) = parts(m_chosenBefore);
    if (chosen.initialTemplate == m_offered.initialTemplate)
        chosen.initialTemplate = m_chosenBefore.initialTemplate;
    *m_kept = chosen;
}

void InitMixing::chooseAll(bool on)
{
    m_form->btnMaster->setChecked(on);
    m_form->btnNBUS->setChecked(on);
    m_form->btnsPart->setAllButtonOn(on);
}

// Chooses no template, since that would replace the other parts, too.
void InitMixing::chooseOnly(int part)
{
    m_form->lstTemplate->setValue(Normal);
    chooseAll(false);
    m_form->btnsPart->setOn(true, part);
}

void InitMixing::choose(const MixingSelection& selection)
{
    m_form->lstTemplate->setValue(selection.initialTemplate);
    m_form->outputTemplate->setValue(selection.output);
    m_form->btnMaster->setChecked(selection.common);
    m_form->btnNBUS->setChecked(selection.nBUS);
    for (int part = 0; part < std::ssize(selection.parts); ++part)
        m_form->btnsPart->setOn(selection.parts[part], part);
}

MixingSelection InitMixing::selection() const
{
    MixingSelection selection{m_form->lstTemplate->value(),
                              m_form->outputTemplate->value(),
                              m_form->btnMaster->isChecked(),
                              {},
                              m_form->btnNBUS->isChecked()};
    std::ranges::copy(m_form->btnsPart->states(), selection.parts.begin());
    return selection;
}

// A template brings the whole mixing, so there are no parts to choose.
void InitMixing::changedInitializeTemplate()
{
    m_form->partsBackground->setVisible(m_form->lstTemplate->value() < FirstTemplate);
    buttonChanged();
}

void InitMixing::buttonChanged()
{
    const MixingSelection chosen = selection();
    const bool canStart = chosen.initialTemplate >= FirstTemplate || chosen.common || chosen.nBUS
                          || std::ranges::find(chosen.parts, true) != chosen.parts.end();
    m_form->btnStart->setVisible(canStart);
    m_form->frameEnter->setVisible(canStart);
}

void InitMixing::accept()
{
    if (!m_form->btnStart->isVisible() || !memory())
        return;
    const MixingSelection chosen = selection();
    const bool fromTemplate = chosen.initialTemplate >= FirstTemplate;
    char parts[16];
    std::ranges::transform(chosen.parts, parts, [&](bool isOn) { return fromTemplate || isOn; });
    const char audioInputs[] = {0, fromTemplate || chosen.nBUS};

    HRESULT result = E_FAIL;
    {
        const WaitCursor cursor;
        const UpdatePause pause(*memory());
        result = memory()->initializeMixing(
            0, chosen.initialTemplate == Gm, chosen.common, parts, audioInputs, chosen.output == NetworkOutput,
            fromTemplate, fromTemplate ? m_templates.value(chosen.initialTemplate - FirstTemplate) : 0);
    }
    closeIfDone(result, tr("The mixing could not be initialized."));
}
