#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"

#include "include/note_names.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/page_base/element_route.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/wave_texts.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"

#include "ui_ElementOscillatorPitch.h"

ElementOscillatorPitch::ElementOscillatorPitch(ViewHost* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementOscillatorPitch>()),
      m_spotlight([this](int point) { m_ui->pitchEG->setSpotlight(point); })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    m_ui->openWaveLibrary->hide();

    connect(m_ui->pitchCenterKey, &CFader::changePos, m_ui->pitchFollowGraph, &CFollow::centerNotePos);
    connect(m_ui->pitchKeyFollowSens, &CFader::changePos, m_ui->pitchFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->timeCenterKey, &CFader::changePos, m_ui->timeFollowGraph, &CFollow::centerNotePos);
    connect(m_ui->timeKeyFollowSens, &CFader::changePos, m_ui->timeFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->tempoSyncButton, &COnOffButton::toggled, this, &ElementOscillatorPitch::widgetShowHide);
    connect(m_ui->outputSelect, &QAbstractSlider::valueChanged, this, &ElementOscillatorPitch::widgetShowHide);
    connect(m_ui->labelWaveLibrary, &CLabelDisplay::clicked, this, &ElementOscillatorPitch::showWaveLibrary);
    addSpotlights();
}

ElementOscillatorPitch::~ElementOscillatorPitch() = default;

void ElementOscillatorPitch::addSpotlights()
{
    enum Point { Hold, Attack, Decay1, Decay2, Release };
    m_spotlight.add(Hold, m_ui->pegHoldTime, m_ui->textHoldTime);
    m_spotlight.add(Hold, m_ui->pegHoldLevel, m_ui->textPegHoldLevel);
    m_spotlight.add(Attack, m_ui->pegAttackTime, m_ui->textAttackTime);
    m_spotlight.add(Attack, m_ui->pegAttackLevel, m_ui->textPegAttackLevel);
    m_spotlight.add(Decay1, m_ui->pegDecay1Time, m_ui->textDecay1Time);
    m_spotlight.add(Decay1, m_ui->pegDecay1Level, m_ui->textPegDecay1Level);
    m_spotlight.add(Decay2, m_ui->pegDecay2Time, m_ui->textDecay2Time);
    m_spotlight.add(Decay2, m_ui->pegDecay2Level, m_ui->textPegDecay2Level);
    m_spotlight.add(Release, m_ui->pegReleaseTime, m_ui->textReleaseTime);
    m_spotlight.add(Release, m_ui->pegReleaseLevel, m_ui->textPegReleaseLevel);
}

void ElementOscillatorPitch::setMemAPI(IMemAPI* memory)
{
    const auto follow = [&](CSimpleNotifier*& notifier, const char* name, const char* slot) {
        notifier = CSimpleNotifier::Create(*memory, this, name, part, slot, notifier);
    };
    follow(m_waveBank, "FCkVoiceElementParam8/kWaveSelect", SLOT(updateWave()));
    follow(m_waveNumber, "FCkVoiceElementParam16/kWaveNumber", SLOT(updateWave()));
    follow(m_partOutput, "FEkMultiPartParam8/kOutputSelect", SLOT(widgetShowHide()));
    follow(m_partInsertion, "FEkMultiPartParam8/kInsertionSwitch", SLOT(widgetShowHide()));
    follow(m_elementOut, "FCkVoiceElementParam8/kInsertionEffectSwitch", SLOT(widgetShowHide()));
    follow(m_elementSwitch, "FCkVoiceElementParam8/kElementAssign", SLOT(elementSwChanged(int)));
    CElementEditor::setMemAPI(memory);
}

void ElementOscillatorPitch::setPartElement(int newPart, int newElement)
{
    const CEditorUpdateLock lock(*this);
    CElementEditor::setPartElement(newPart, newElement);
    updateWave();
}

void ElementOscillatorPitch::updateMode()
{
    widgetShowHide();
    updateWave();
}

void ElementOscillatorPitch::updateVoiceType()
{
    widgetShowHide();
    updateWave();
}

void ElementOscillatorPitch::widgetShowHide()
{
    if (!memAPI)
        return;
    const bool normal = !showsDrumVoice;
    const bool synced = m_ui->tempoSyncButton->isChecked();
    const DrumKeyOutput output{.voiceMode = voiceMode(),
                               .partInsertsEffects = m_partInsertion->getValue() != 0,
                               .partOutput = m_partOutput->getValue(),
                               .keyOutput = m_ui->outputSelect->value(),
                               .route = m_elementOut->getValue()};

    const CEditorUpdateLock lock(*this);
    setBackgroundPicture(showsDrumVoice ? ":/img/editor/cukv_bak_pitch_osc_drum.png"
                                        : ":/img/editor/cukv_bak_pitch_osc.png");
    showIf(normal, {m_ui->saModePopup,
                    m_ui->elmGroup,
                    m_ui->tempoSyncButton,
                    m_ui->velocityLimit,
                    m_ui->textLowVelocityLimit,
                    m_ui->textHighVelocityLimit,
                    m_ui->noteLimit,
                    m_ui->textLowNoteLimit,
                    m_ui->textHighNoteLimit,
                    m_ui->velocityCrossFade,
                    m_ui->textVeloCrossFade,
                    m_ui->fineScalingSensitivity,
                    m_ui->textFineScalingTune,
                    m_ui->randomPitchDepth,
                    m_ui->textRandomTune,
                    m_ui->pitchFollowGraph,
                    m_ui->pitchCenterKey,
                    m_ui->pitchKeyFollowSens,
                    m_ui->textCenterKey,
                    m_ui->textKeyFollow,
                    m_ui->PEGFrame});
    showIf(normal && !synced, {m_ui->keyOnDelay, m_ui->textKeyonDelay});
    showIf(normal && synced, {m_ui->tempoPopup, m_ui->pixmapTempo});
    showIf(showsDrumVoice, {m_ui->assignMode, m_ui->receiveNoteOffButton, m_ui->alternateGroup,
                            m_ui->textAlternateGroup, m_ui->elementOutBtnGroup});
    showIf(showsDrumVoice && output.hasSends(),
           {m_ui->dialChorusSend, m_ui->textChorusSend, m_ui->dialReverbSend, m_ui->textReverbSend});
    showIf(showsDrumVoice && output.bypassesEffects() && output.isOwn(), {m_ui->outputSelect});
}

void ElementOscillatorPitch::elementSwChanged(int on)
{
    ElementRoute::Buttons{m_ui->btnElementOutA, m_ui->btnElementOutB, m_ui->btnElementOutThru}.light(on != 0);
}

void ElementOscillatorPitch::updateWave()
{
    if (!memAPI)
        return;
    const WaveTexts wave(*memAPI, m_waveBank->getValue(), m_waveNumber->getValue());
    m_ui->labelWaveBank->setText(wave.bank);
    m_ui->labelCategory->setText(wave.category);
    m_ui->labelWaveNumber->setText(wave.number);
    m_ui->labelWaveName->setText(wave.name);
    setInfoText(*m_ui->labelWaveLibrary, wave.information(elementName()));
}

QString ElementOscillatorPitch::elementName() const
{
    const QString name = showsDrumVoice ? "Drum Key " + QString::fromStdString(drumKeyName(element))
                                        : QStringLiteral("Element%1").arg(element + 1);
    return voiceMode() ? name : QStringLiteral("Part%1 - %2").arg(part + 1).arg(name);
}

void ElementOscillatorPitch::showWaveLibrary()
{
    openLibrary(LibraryKind::Wave, element);
}

void ElementOscillatorPitch::showWaveLibraryMark(bool on)
{
    m_ui->openWaveLibrary->setVisible(on);
}

QStringList ElementOscillatorPitch::pasteExclusions() const
{
    return {QStringLiteral("FCkVoiceElementParam8/kOutputSelect")};
}
