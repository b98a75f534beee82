#include "mainEditor_addon/effect_pages/PartCommonEffect.h"

#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "mainEditor_addon/effect_pages/EffectElementOut.h"
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/effect_pages/EffectPartInsertion.h"
#include "mainEditor_addon/shell/window_values.h"
#include "memapi/editor_interface.h"
#include "widgets/buttons/COnOffButton.h"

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

PartCommonEffect::PartCommonEffect(MainEditorIEditorExtensions* window)
    : EffectSuperClass(window), m_normalPanel(new EffectElementOutNormal), m_drumPanel(new EffectElementOutDrum),
      m_insertionPanel(new EffectPartInsertion(this)), m_insertionParamPanel(new EffectParamPartInsertion)
{
    m_ui->stackElementOut->addWidget(m_normalPanel);
    m_ui->stackElementOut->addWidget(m_drumPanel);
    m_insertionPanel->move(insertionPlace);
    offerEffect(EffectSelect::InsertionA, m_insertionPanel->selectorA(), *m_insertionParamPanel);
    offerEffect(EffectSelect::InsertionB, m_insertionPanel->selectorB(), *m_insertionParamPanel);
    m_connection->setDiagramMode(EffectConnection::NormalVoice);
    PartCommonEffect::effectSelect(EffectSelect::InsertionA);
}

void PartCommonEffect::setMemAPI(IMemAPI* memory)
{
    EffectSuperClass::setMemAPI(memory);
    memAPI->assignEditContext(m_ui->insertionEffectSwBackground, -1, -1, -1);
    m_insertionParamPanel->attachMemAPI(memory);
}

void PartCommonEffect::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    bindToPart(newPart, {m_normalPanel, m_insertionPanel, m_ui->insertionEffectSwCurrent, m_ui->upperRightBackground});
    memAPI->assignPartElementContext2(m_drumPanel, part, valueAt(*memAPI, "kEditorState/kSelectElement"));
    m_insertionParamPanel->setPartInsertionBlock(part, m_insertionBlock);
    m_insertionPanel->fillTypeLabels(memAPI, part);
}

void PartCommonEffect::effectSelect(EffectSelect effect)
{
    const CEditorUpdateLock lock(*this);
    if (effect == EffectSelect::InsertionA || effect == EffectSelect::InsertionB) {
        m_insertionBlock = effect == EffectSelect::InsertionB ? 1 : 0;
        m_insertionParamPanel->setPartInsertionBlock(part, m_insertionBlock);
    }
    EffectSuperClass::effectSelect(effect);
}

// The routes of the other kind of voice belong to elements that nobody sees here. The parameters are those of the
// insertion effect that is selected, which can be the other one when people paste; both effects carry their own.
QStringList PartCommonEffect::copyExclusions() const
{
    const QObject& hidden = showsDrumVoice ? static_cast<QObject&>(*m_normalPanel) : *m_drumPanel;
    return addressesIn(hidden) + addressesIn(*m_insertionParamPanel);
}
