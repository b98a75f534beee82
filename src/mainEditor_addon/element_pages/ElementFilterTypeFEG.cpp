#include "mainEditor_addon/element_pages/ElementFilterTypeFEG.h"

#include "mainEditor_addon/page_base/show_if.h"
#include "utilities/picture.h"
#include "widgets/graphs/filter_response.h"

#include "ui_ElementFilterTypeFEG.h"

ElementFilterTypeFEG::ElementFilterTypeFEG(ViewHost* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementFilterTypeFEG>()),
      m_filterSpotlight([this](int point) { m_ui->filterGraph->setSpotlight(point); }),
      m_envelopeSpotlight([this](int point) { m_ui->filterEG->setSpotlight(point); })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);

    connect(m_ui->filterType, &QAbstractSlider::valueChanged, this, &ElementFilterTypeFEG::widgetShowHide);
    connect(m_ui->cutoffKeyFollowSens, &CFader::changePos, m_ui->cutoffkeyFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->hpfkeyFollow, &CFader::changePos, m_ui->hpfkeyFollowGraph, &CFollow::sensitivityParam);
    connect(m_ui->timeCenterKey, &CFader::changePos, m_ui->timeFollowGraph, &CFollow::centerNotePos);
    connect(m_ui->timeKeyFollowSens, &CFader::changePos, m_ui->timeFollowGraph, &CFollow::sensitivityParam);
    addSpotlights();
}

ElementFilterTypeFEG::~ElementFilterTypeFEG() = default;

void ElementFilterTypeFEG::addSpotlights()
{
    enum FilterPoint { Cutoff, Distance };
    m_filterSpotlight.add(Cutoff, m_ui->filterCutoff, m_ui->textCutoffFrequency);
    m_filterSpotlight.add(Cutoff, m_ui->filterResonance, m_ui->textFilterResonance);
    m_filterSpotlight.add(Distance, m_ui->filterDistance, m_ui->textFilterDistance);

    enum EnvelopePoint { Hold, Attack, Decay1, Decay2, Release };
    m_envelopeSpotlight.add(Hold, m_ui->fegHoldTime, m_ui->textHoldTime);
    m_envelopeSpotlight.add(Hold, m_ui->fegHoldLevel, m_ui->textFegHoldLevel);
    m_envelopeSpotlight.add(Attack, m_ui->fegAttackTime, m_ui->textAttackTime);
    m_envelopeSpotlight.add(Attack, m_ui->fegAttackLevel, m_ui->textFegAttackLevel);
    m_envelopeSpotlight.add(Decay1, m_ui->fegDecay1Time, m_ui->textDecay1Time);
    m_envelopeSpotlight.add(Decay1, m_ui->fegDecay1Level, m_ui->textFegDecay1Level);
    m_envelopeSpotlight.add(Decay2, m_ui->fegDecay2Time, m_ui->textDecay2Time);
    m_envelopeSpotlight.add(Decay2, m_ui->fegDecay2Level, m_ui->textFegDecay2Level);
    m_envelopeSpotlight.add(Release, m_ui->fegReleaseTime, m_ui->textReleaseTime);
    m_envelopeSpotlight.add(Release, m_ui->fegReleaseLevel, m_ui->textFegReleaseLevel);
}

// A drum key has no filter type, but always the same low-pass and high-pass filter.
void ElementFilterTypeFEG::widgetShowHide()
{
    const bool normal = !showsDrumVoice;
    const int type = normal ? m_ui->filterType->value() : Lpf24D;
    const bool hasCutoff = type != Thru;
    const bool hasHighPass = type == Lpf12 || type == Lpf6;

    const CEditorUpdateLock lock(*this);
    setBackgroundPicture(showsDrumVoice ? ":/img/editor/cukv_bak_filter_drum.png" : ":/img/editor/cukv_bak_filter.png");
    m_ui->resonanseWidth->setText(type == Bpfw ? "Width" : "Resonance");
    m_ui->filterGraph->setType(type);
    showIf(normal, {m_ui->filterType, m_ui->filterGain, m_ui->textFilterGain, m_ui->FEGFrame});
    showIf(hasCutoff, {m_ui->filterCutoff, m_ui->textCutoffFrequency, m_ui->filterCutoffVeloSense,
                       m_ui->textFilterCutoffVelocitySensitivity});
    showIf(normal && hasCutoff,
           {m_ui->filterResonanceVeloSensitivity, m_ui->textFilterResonanceVeloSensitivity, m_ui->cutoffkeyFollowGraph,
            m_ui->cutoffKeyFollowSens, m_ui->textCutoffKeyFollowSensitivity});
    showIf(FilterResponse::hasResonance(type), {m_ui->filterResonance, m_ui->textFilterResonance});
    showIf(FilterResponse::hasDistance(type), {m_ui->filterDistance, m_ui->textFilterDistance});
    showIf(showsDrumVoice || hasHighPass, {m_ui->hpfCutoffFrequency, m_ui->textHpfCutoff});
    showIf(hasHighPass, {m_ui->hpfkeyFollowGraph, m_ui->hpfkeyFollow, m_ui->textHpfCutoffKeyFollowSensitivity});
}
