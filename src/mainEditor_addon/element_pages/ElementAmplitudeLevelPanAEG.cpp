#include "mainEditor_addon/element_pages/ElementAmplitudeLevelPanAEG.h"

#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"

#include "ui_ElementAmplitudeLevelPanAEG.h"

ElementAmplitudeLevelPanAEG::ElementAmplitudeLevelPanAEG(ViewHost* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementAmplitudeLevelPanAEG>()),
      m_spotlight([this](int point) { lightPoint(point); })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);

    connect(m_ui->levelKeyFollowSens, &CFader::changePos, m_ui->levelkeyFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->timeCenterKey, &CFader::changePos, m_ui->timeKeyFollowGraph, &CFollow::centerNotePos);
    connect(m_ui->timeKeyFollowSens, &CFader::changePos, m_ui->timeKeyFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->halfDamper, &COnOffButton::toggled, this, &ElementAmplitudeLevelPanAEG::widgetShowHide);
    addSpotlights();
}

ElementAmplitudeLevelPanAEG::~ElementAmplitudeLevelPanAEG() = default;

void ElementAmplitudeLevelPanAEG::addSpotlights()
{
    enum Point { Initial, Attack, Decay1, Decay2, Release, Sustain };
    m_spotlight.add(Initial, m_ui->aegInitLevel, m_ui->textAegInitLevel);
    m_spotlight.add(Attack, m_ui->aegAttackTime, m_ui->textAttackTime);
    m_spotlight.add(Attack, m_ui->aegAttackLevel, m_ui->textAegAttackLevel);
    m_spotlight.add(Decay1, m_ui->aegDecay1Time, m_ui->textDecay1Time);
    m_spotlight.add(Decay1, m_ui->aegDecay1Level, m_ui->textAegDecay1Level);
    m_spotlight.add(Decay2, m_ui->aegDecay2Time, m_ui->textDecay2Time);
    m_spotlight.add(Decay2, m_ui->aegDecay2Level, m_ui->textAegDecay2Level);
    m_spotlight.add(Release, m_ui->aegReleaseTime, m_ui->textReleaseTime);
    m_spotlight.add(Sustain, m_ui->aegSustainTime, m_ui->textAegSustainTime);
}

// The envelope of a drum key has no point for the initial level.
void ElementAmplitudeLevelPanAEG::lightPoint(int point)
{
    m_ui->voiceAmplitude->setSpotlight(showsDrumVoice && point >= 0 ? point - 1 : point);
}

void ElementAmplitudeLevelPanAEG::setMemAPI(IMemAPI* memory)
{
    m_partUsesPan = CSimpleNotifier::Create(*memory, this, QStringLiteral("FEkMultiPartParam8/kVoicePanOnOff"), part,
                                            SLOT(widgetShowHide()), m_partUsesPan);
    CElementEditor::setMemAPI(memory);
}

void ElementAmplitudeLevelPanAEG::widgetShowHide()
{
    const bool normal = !showsDrumVoice;
    const bool hasPan = voiceMode() || (m_partUsesPan && m_partUsesPan->getValue() != 0);
    const Ui::ElementAmplitudeLevelPanAEG& ui = *m_ui;

    const CEditorUpdateLock lock(*this);
    setBackgroundPicture(showsDrumVoice ? ":/img/editor/cukv_bak_amp_drum.png" : ":/img/editor/cukv_bak_amp.png");
    ui.voiceAmplitude->setEnvelopeType(normal ? CEnvelopeEdit::kAmplitudeEG : CEnvelopeEdit::kDrumAmplitudeEG);
    showIf(normal, {ui.ampVelocityCurve, ui.pixmapAmpCurve, ui.textAmpVelocityCurve, ui.ampOffset, ui.textAmpOffset});
    showIf(hasPan, {ui.ampPan, ui.textAmpPan, ui.ampAlternatePan, ui.textAmpAlternatePan});
    showIf(hasPan, {ui.ampRandomPan, ui.textAmpRandomPan});
    showIf(normal && hasPan, {ui.ampScallingPan, ui.textAmpScallingPan});
    showIf(normal, {ui.levelkeyFollowGraph, ui.levelKeyFollowSens, ui.textLevelKeyFollowSensitivity});
    showIf(normal, {ui.filterEG, ui.pitchEG, ui.aegReleaseTime, ui.textReleaseTime, ui.aegInitLevel});
    showIf(normal, {ui.textAegInitLevel, ui.aegAttackLevel, ui.textAegAttackLevel, ui.aegDecay2Level});
    showIf(normal, {ui.textAegDecay2Level, ui.halfDamper, ui.aegTimeVeloSense, ui.textAegTimeVeloSense});
    showIf(normal && ui.halfDamper->isChecked(), {ui.aegSustainTime, ui.textAegSustainTime});
    showIf(normal, {ui.aegTimeVelocitySegment, ui.timeKeyFollowGraph, ui.timeCenterKey});
    showIf(normal, {ui.textTimeKeyFollowCenterNote, ui.timeKeyFollowSens, ui.textTimeKeyFollowSensitivity});
}
