#include "sync_addon/InitPart.h"

#include <algorithm>

#include "console/foundation/wait_cursor.h"
#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

#include "ui_initPart.h"

InitPart::InitPart(IClientServices* services, KeptSelection<PartSelection> kept)
    : ModalWindow(services), m_form(std::make_unique<Ui::initPart>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    chooseAll(true);
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->drumkeySelectKeyboard, &CKeyboard::keyOn, this, &InitPart::keyboardOn);
    connect(m_form->drumkeySelectKeyboard, &CKeyboard::keyOff, this, &InitPart::keyboardOff);
    connect(m_form->drumkeySelectKeyboard, &CKeyboard::elementOnOffChanged, this, &InitPart::buttonChanged);
    connect(m_form->btnsElement, &CPluralButtons::onOffChanged, this, &InitPart::buttonChanged);
    connect(m_form->btnWave, &QAbstractButton::toggled, this, &InitPart::buttonChanged);
    connect(m_form->btnCommon, &QAbstractButton::toggled, this, &InitPart::buttonChanged);
    connect(m_form->btnAll, &QAbstractButton::clicked, this, &InitPart::allClicked);
    connect(m_form->btnClear, &QAbstractButton::clicked, this, &InitPart::clearClicked);
    connect(m_form->btnStart, &QAbstractButton::clicked, this, &InitPart::accept);
    setStart(*m_form->frameEnter, [this] { accept(); });
    closeWhenTypedInto();
}

InitPart::~InitPart() = default;

void InitPart::attach()
{
    closeWithMode("00kEditorState/kMode");
    m_player.setMemAPI(*memory());
    if (*m_kept)
        choose(**m_kept);
    m_form->setupBackground->setBackgroundPixmap(picture(
        memory()->isVoiceMode() ? ":/img/setup/cukv_bak_voi_voi_init.png" : ":/img/setup/cukv_bak_voi_mul_init.png"));
}

// Only now is the kind of voice known: the compare that has just ended may have brought the other kind back.
void InitPart::showEvent(QShowEvent* event)
{
    ModalWindow::showEvent(event);
    if (m_voiceType || !memory())
        return;
    m_voiceType = CSimpleNotifier::Create(*memory(), this, "FEkVoiceCommon/kType",
                                          valueAt(*memory(), "kEditorState/kSelectPart"), SLOT(buttonChanged()));
    m_shownType = m_voiceType->getValue();
    m_form->elementBackground->setVisible(m_shownType == 0);
    m_form->drumkeyBackground->setVisible(m_shownType != 0);
    buttonChanged();
}

void InitPart::leave()
{
    m_player.end();
    *m_kept = selection();
}

void InitPart::chooseAll(bool on)
{
    m_form->btnWave->setChecked(on);
    m_form->btnCommon->setChecked(on);
    m_form->btnsElement->setAllButtonOn(on);
    m_form->drumkeySelectKeyboard->allOnOff(on);
}

void InitPart::choose(const PartSelection& selection)
{
    m_form->btnWave->setChecked(selection.wave);
    m_form->btnCommon->setChecked(selection.common);
    for (int element = 0; element < std::ssize(selection.elements); ++element)
        m_form->btnsElement->setOn(selection.elements[element], element);
    for (int key = 0; key < std::ssize(selection.drumKeys); ++key)
        m_form->drumkeySelectKeyboard->setElementOnOff(key, selection.drumKeys[key]);
}

PartSelection InitPart::selection() const
{
    PartSelection selection{m_form->btnCommon->isChecked(),
                            m_form->btnWave->isChecked(),
                            {},
                            m_form->drumkeySelectKeyboard->getElementOnOffArray()};
    std::ranges::copy(m_form->btnsElement->states(), selection.elements.begin());
    return selection;
}

// If the part has got a voice of the other kind meanwhile, the chosen elements or drum keys mean nothing.
void InitPart::buttonChanged()
{
    if (!m_voiceType)
        return;
    const PartSelection chosen = selection();
    const auto isAnyOn = [](const auto& flags) { return std::ranges::find(flags, true) != flags.end(); };
    const bool isSameType = m_voiceType->getValue() == m_shownType;
    const bool hasWaves = isSameType && (m_shownType != 0 ? isAnyOn(chosen.drumKeys) : isAnyOn(chosen.elements));
    const bool canStart = hasWaves || (isSameType && chosen.common);
    m_form->waveBackground->setVisible(hasWaves);
    m_form->btnStart->setVisible(canStart);
    m_form->frameEnter->setVisible(canStart);
}

void InitPart::accept()
{
    if (!m_form->btnStart->isVisible())
        return;
    m_player.end(); // the device is busy afterwards
    const PartSelection chosen = selection();
    const int part = valueAt(*memory(), "kEditorState/kSelectPart");
    HRESULT result = E_FAIL;
    {
        const WaitCursor cursor;
        if (m_shownType != 0) {
            std::array<char, 73> keys;
            std::ranges::copy(chosen.drumKeys, keys.begin());
            result = memory()->initializePartDrumVoice(part, 0, chosen.wave, chosen.common, keys.data());
        } else {
            std::array<char, 8> elements;
            std::ranges::copy(chosen.elements, elements.begin());
            result = memory()->initializePartNormalVoice(part, 0, chosen.wave, chosen.common, elements.data());
        }
    }
    closeIfDone(result, tr("The voice could not be initialized."));
}

void InitPart::keyboardOn(int note, int velocity)
{
    if (!memory())
        return;
    const int channel = memory()->isVoiceMode() ? valueAt(*memory(), "kSystemParam8/kBasicReceiveChannel")
                                                : valueAt(*memory(), "kMultiPartParam8/kReceiveChannel",
                                                          valueAt(*memory(), "kEditorState/kSelectPart"));
    m_player.press(channel, note, velocity);
}
