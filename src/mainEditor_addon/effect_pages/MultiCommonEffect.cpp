#include "mainEditor_addon/effect_pages/MultiCommonEffect.h"

#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "memapi/editor_interface.h"
#include "utilities/picture.h"

#include "ui_EffectSuperClass.h"

MultiCommonEffect::MultiCommonEffect(ViewHost* window) : EffectSuperClass(window)
{
    // The controls that belong to a part have no place here.
    discard({m_ui->drumEffectBackground, m_ui->insertionEffectSwCurrent, m_ui->dialChorusSend, m_ui->textChorusSend,
             m_ui->dialReverbSend, m_ui->textReverbSend, m_ui->dialInsChorusSend, m_ui->textInsChorusSend,
             m_ui->dialInsReverbSend, m_ui->textInsReverbSend});
    setBackgroundPixmap(picture(":/img/editor/cukv_bak_mul_com_efc.png"));
    m_ui->insertionEffectSwBackground->setBackgroundPixmap(picture(":/img/editor/cukv_bak_insoff_efc_mul_com.png"));
    m_ui->insertionEffectSwFrame->setBackgroundPixmap({}); // the picture names the switch of a single part
    m_connection->setDiagramMode(EffectConnection::Multi);
}

void MultiCommonEffect::setMemAPI(IMemAPI* memory)
{
    EffectSuperClass::setMemAPI(memory);
    memAPI->assignEditContext(m_ui->insertionEffectSwBackground, -1, -1, -1);
}

void MultiCommonEffect::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    m_ui->insertionEffectSwBackground->setVisible(!voiceMode());
}
