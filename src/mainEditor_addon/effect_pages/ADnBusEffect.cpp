/*
 * Adapts the common effect page to an audio input: it discards the insertion controls, adds an
 * output panel and points the two sends at the audio input's own parameters. The choice in the
 * output panel decides, through widgetShowHide, whether the dry level and the sends are shown.
 * That slot runs when the output changes, after binding to a part and after a change of mode.
 */
#include "mainEditor_addon/effect_pages/ADnBusEffect.h"

#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "mainEditor_addon/effect_pages/EffectOutput.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "utilities/picture.h"

#include "ui_EffectSuperClass.h"

ADnBusEffect::ADnBusEffect(ViewHost* window) : EffectSuperClass(window), m_outputPanel(new EffectOutput)
{
    // An audio input has no insertion effects.
    discard({m_ui->drumEffectBackground, m_ui->insertionEffectSwBackground, m_ui->dialInsChorusSend,
             m_ui->textInsChorusSend, m_ui->dialInsReverbSend, m_ui->textInsReverbSend});
    m_ui->stackElementOut->addWidget(m_outputPanel);
    // Dial and text field get the same address, so both stand for one parameter. The base class
    // has already connected the dial to the diagram.
    m_ui->dialChorusSend->setNamedAddress("FEkMultiAudioInputPartParam8/kChorusSend");
    m_ui->textChorusSend->setNamedAddress("FEkMultiAudioInputPartParam8/kChorusSend");
    m_ui->dialReverbSend->setNamedAddress("FEkMultiAudioInputPartParam8/kReverbSend");
    m_ui->textReverbSend->setNamedAddress("FEkMultiAudioInputPartParam8/kReverbSend");
    connect(m_outputPanel, &EffectOutput::outputChanged, this, &ADnBusEffect::widgetShowHide);
    m_connection->setDiagramMode(EffectConnection::AudioInput);
}

void ADnBusEffect::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    bindToPart(newPart, {m_outputPanel, m_ui->upperRightBackground});
    widgetShowHide(); // binding has shown every control
}

void ADnBusEffect::updateMode()
{
    const CEditorUpdateLock lock(*this);
    setBackgroundPixmap(picture(voiceMode() ? ":/img/editor/cukv_bak_voi_ad.png" : ":/img/editor/cukv_bak_ad.png"));
    showVoiceStyle();
    widgetShowHide();
}

void ADnBusEffect::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    // The widget itself holds the choice; no copy is kept here that could become stale.
    const bool mixed = m_outputPanel->isMixed();
    m_outputPanel->showDryLevel(mixed);
    showIf(mixed, {m_ui->dialChorusSend, m_ui->textChorusSend, m_ui->dialReverbSend, m_ui->textReverbSend});
}
