#include "mainEditor_addon/effect_pages/PartCommonEffect.h"

#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "mainEditor_addon/effect_pages/EffectElementOut.h"
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/effect_pages/EffectPartInsertion.h"
#include "mainEditor_addon/page_base/element_route.h"
#include "mainEditor_addon/page_base/part_output.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/watched_value.h"
#include "memapi/editor_interface.h"
#include "utilities/picture.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/foundation/parameter_value.h"

#include "ui_EffectSuperClass.h"

namespace {

constexpr QPoint insertionPlace(82, 43);

QStringList addressesIn(const QObject& panel)
{
    QStringList addresses;
    for (QObject* object : panel.findChildren<QObject*>())
        if (auto* value = dynamic_cast<TMemProxy*>(object))
            addresses.append(value->namedAddress());
    return addresses;
}

} // namespace

PartCommonEffect::PartCommonEffect(ViewHost* window)
    : EffectSuperClass(window), m_normalPanel(new EffectElementOutNormal), m_drumPanel(new EffectElementOutDrum),
      m_insertionPanel(new EffectPartInsertion(this)), m_insertionParamPanel(new EffectParamPartInsertion),
      m_partInsertion(decidingValue(m_partValues, "FEkMultiPartParam8/kInsertionSwitch")),
      m_partOutput(decidingValue(m_partValues, "FEkMultiPartParam8/kOutputSelect")),
      m_drumKeyRoute(decidingValue(m_drumKeyValues, "FCkVoiceElementParam8/kInsertionEffectSwitch")),
      m_drumKeyOutput(decidingValue(m_drumKeyValues, "FCkVoiceElementParam8/kOutputSelect"))
{
    m_ui->stackElementOut->addWidget(m_normalPanel);
    m_ui->stackElementOut->addWidget(m_drumPanel);
    m_insertionPanel->move(insertionPlace);
    offerEffect(EffectSelect::InsertionA, m_insertionPanel->selectorA(), *m_insertionParamPanel);
    offerEffect(EffectSelect::InsertionB, m_insertionPanel->selectorB(), *m_insertionParamPanel);
    followPanels();
    followElements();
    PartCommonEffect::updateVoiceType();
    PartCommonEffect::effectSelect(EffectSelect::InsertionA);
}

CSimpleNotifier* PartCommonEffect::decidingValue(QObject& values, const char* name)
{
    CSimpleNotifier* notifier = valueOf(&values, name);
    connect(notifier, &CSimpleNotifier::valueChanged, this, &PartCommonEffect::widgetShowHide);
    return notifier;
}

void PartCommonEffect::followPanels()
{
    connect(m_insertionPanel, &EffectPartInsertion::connectTypeChanged, m_connection,
            &EffectConnection::setEffectConnection);
    connect(m_drumPanel, &EffectElementOutDrum::chorusSendChanged, m_connection,
            &EffectConnection::setDrumKeySendChorus);
    connect(m_drumPanel, &EffectElementOutDrum::reverbSendChanged, m_connection,
            &EffectConnection::setDrumKeySendReverb);
    connect(m_ui->dialInsChorusSend, &CDial::memoryAPIValueChange, m_connection, &EffectConnection::setInsEfSendChorus);
    connect(m_ui->dialInsReverbSend, &CDial::memoryAPIValueChange, m_connection, &EffectConnection::setInsEfSendReverb);
}

void PartCommonEffect::followElements()
{
    for (int element = 0; element < 8; ++element) {
        const QString values = QStringLiteral("FE0%1kVoiceElementParam8/").arg(element);
        connect(valueOf(&m_partValues, values + "kInsertionEffectSwitch"), &CSimpleNotifier::valueChanged, m_connection,
                [this, element](int route) { m_connection->setElementOut(element, route); });
        connect(valueOf(&m_partValues, values + "kElementAssign"), &CSimpleNotifier::valueChanged, this,
                [this, element](int on) {
                    m_normalPanel->setElementSw(element, on != 0);
                    m_connection->setElementSw(element, on != 0);
                });
    }
    connect(valueOf(&m_drumKeyValues, "FCkVoiceElementParam8/kElementAssign"), &CSimpleNotifier::valueChanged, this,
            [this](int on) {
                m_drumPanel->setElementSw(on != 0);
                m_connection->setDrumKeySw(on != 0);
            });
}

void PartCommonEffect::setMemAPI(IMemAPI* memory)
{
    EffectSuperClass::setMemAPI(memory);
    memAPI->assignEditContext(m_ui->insertionEffectSwBackground, -1, -1, -1);
    m_insertionParamPanel->attachMemAPI(memory);
    m_selectedKey = CSimpleNotifier::Create(*memory, this, "00kEditorState/kSelectElement", 0, SLOT(drumKeyChanged()));
}

void PartCommonEffect::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    bindToPart(newPart, {m_normalPanel, m_insertionPanel, m_ui->insertionEffectSwCurrent, m_ui->upperRightBackground,
                         &m_partValues});
    m_insertionParamPanel->setPartInsertionBlock(part, m_insertionBlock);
    m_insertionPanel->fillTypeLabels(memAPI, part);
    drumKeyChanged();
}

void PartCommonEffect::drumKeyChanged()
{
    if (!bound)
        return;
    const CEditorUpdateLock lock(*this);
    const int key = m_selectedKey->getValue();
    m_connection->setDrumKeyName(displayText(*m_selectedKey, key, 0).remove(' '));
    memAPI->assignPartElementContext2(m_drumPanel, part, key);
    memAPI->assignPartElementContext2(&m_drumKeyValues, part, key);
    widgetShowHide(); // binding has shown every control
}

// In voice mode the sound always passes the insertion effects, whatever the multi says.
bool PartCommonEffect::hasInsertionEffects() const
{
    return voiceMode() || m_partInsertion->getValue() != 0;
}

void PartCommonEffect::widgetShowHide()
{
    if (!bound)
        return;
    const DrumKeyOutput output{.voiceMode = voiceMode(),
                               .partInsertsEffects = hasInsertionEffects(),
                               .partOutput = m_partOutput->getValue(),
                               .keyOutput = m_drumKeyOutput->getValue(),
                               .route = m_drumKeyRoute->getValue()};

    const CEditorUpdateLock lock(*this);
    m_ui->insertionEffectSwFrame->setVisible(!voiceMode());
    m_insertionPanel->setVisible(hasInsertionEffects());
    m_drumPanel->setSendVisible(output.hasSends());
    showIf(showsDrumVoice && output.route != ElementRoute::Thru,
           {m_ui->dialInsChorusSend, m_ui->textInsChorusSend, m_ui->dialInsReverbSend, m_ui->textInsReverbSend});
    showIf(voiceMode() || PartOutput::hasSends(output.partOutput),
           {m_ui->dialChorusSend, m_ui->textChorusSend, m_ui->dialReverbSend, m_ui->textReverbSend});
    m_connection->setInsertionEffectSw(hasInsertionEffects());
    m_connection->setDrumKeyOut(output.route);
    effectSelect(selectedEffect()); // the part may have lost its insertion effects
}

void PartCommonEffect::updateMode()
{
    const CEditorUpdateLock lock(*this);
    setBackgroundPixmap(
        picture(voiceMode() ? ":/img/editor/cukv_bak_voi_efc.png" : ":/img/editor/cukv_bak_par_com_efc.png"));
    m_ui->drumEffectBackground->setBackgroundPixmap(
        picture(voiceMode() ? ":/img/editor/cukv_bak_sys_efct_voi.png" : ":/img/editor/cukv_bak_sys_efct_mul.png"));
    showVoiceStyle();
    widgetShowHide();
}

void PartCommonEffect::updateVoiceType()
{
    const CEditorUpdateLock lock(*this);
    m_connection->setDiagramMode(showsDrumVoice ? EffectConnection::DrumVoice : EffectConnection::NormalVoice);
    m_ui->stackElementOut->setCurrentWidget(showsDrumVoice ? static_cast<QWidget*>(m_drumPanel) : m_normalPanel);
    m_ui->drumEffectBackground->setVisible(showsDrumVoice);
    widgetShowHide();
}

void PartCommonEffect::effectSelect(EffectSelect effect)
{
    const auto isOfPart = [&] { return effect == EffectSelect::InsertionA || effect == EffectSelect::InsertionB; };
    if (isOfPart() && m_insertionPanel->isHidden())
        effect = EffectSelect::Chorus;
    if (effect == selectedEffect())
        return;
    const CEditorUpdateLock lock(*this);
    if (isOfPart()) {
        m_insertionBlock = effect == EffectSelect::InsertionB ? 1 : 0;
        if (bound)
            m_insertionParamPanel->setPartInsertionBlock(part, m_insertionBlock);
    }
    EffectSuperClass::effectSelect(effect);
}

// Leaves out the routes of the kind of voice that is not shown, and the parameters of the selected insertion effect:
// when they are pasted, the other effect can be selected. m_insertionPanel has the values of both effects.
QStringList PartCommonEffect::copyExclusions() const
{
    const QObject& hidden = showsDrumVoice ? static_cast<QObject&>(*m_normalPanel) : *m_drumPanel;
    return addressesIn(hidden) + addressesIn(*m_insertionParamPanel);
}
