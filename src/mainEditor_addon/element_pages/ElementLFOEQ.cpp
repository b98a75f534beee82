#include "mainEditor_addon/element_pages/ElementLFOEQ.h"

#include "mainEditor_addon/page_base/show_if.h"
#include "utilities/picture.h"

#include "ui_ElementLFOEQ.h"

namespace {

const QList<BandMarker::Band> equalizerBands = {{{304, 363}, {255, 0, 0}}, {{446, 363}, {204, 0, 255}}};

enum EqType { TwoBands, ParametricEq };

} // namespace

ElementLFOEQ::ElementLFOEQ(ViewHost* window)
    : CElementEditor(window), m_ui(std::make_unique<Ui::ElementLFOEQ>()), m_bandMarker(this, equalizerBands),
      m_lfoSpotlight([this](int point) { m_ui->lfoGraph->setSpotlight(point); }), m_eqSpotlight([this](int band) {
          m_ui->c2BandEqCurve->setSpotlight(band);
          m_bandMarker.showBand(band);
      })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);

    connect(m_ui->eqType, &QAbstractSlider::valueChanged, m_ui->c2BandEqCurve, &C2BandEqCurve::setTypeParameter);
    for (const CRadioButton* wave : {m_ui->lfoButton1, m_ui->lfoButton2, m_ui->lfoButton3})
        connect(wave, &CRadioButton::valueChanged, m_ui->lfoGraph, &CCommonLFO::changeWave);
    connect(m_ui->lfoSpeed, &CDial::memoryAPIValueChange, m_ui->lfoGraph, &CCommonLFO::changeInterval);
    connect(m_ui->eqType, &QAbstractSlider::valueChanged, this, &ElementLFOEQ::widgetShowHide);
    connect(m_ui->c2BandEqCurve, &CEqCurve::mouseOnHandle, &m_bandMarker, &BandMarker::showBand);
    addSpotlights();
}

ElementLFOEQ::~ElementLFOEQ() = default;

void ElementLFOEQ::addSpotlights()
{
    enum Point { Delay, FadeIn };
    m_lfoSpotlight.add(Delay, m_ui->lfoDelay, m_ui->textLfoDelay);
    m_lfoSpotlight.add(FadeIn, m_ui->lfoFadein, m_ui->textFadein);

    enum Band { Low, High };
    m_eqSpotlight.add(Low, m_ui->lowFreq, m_ui->textLowFreq);
    m_eqSpotlight.add(Low, m_ui->lowGain, m_ui->textLowGain);
    m_eqSpotlight.add(Low, m_ui->resonance, m_ui->textResonance);
    m_eqSpotlight.add(High, m_ui->highFreq, m_ui->textHighFreq);
    m_eqSpotlight.add(High, m_ui->highGain, m_ui->textHighGain);
}

void ElementLFOEQ::widgetShowHide()
{
    const int type = m_ui->eqType->value();
    const bool hasLowBand = type == TwoBands || type == ParametricEq;

    const CEditorUpdateLock lock(*this);
    setBackgroundPicture(showsDrumVoice ? ":/img/editor/cukv_bak_lfo_eq_drum.png" : ":/img/editor/cukv_bak_lfo_eq.png");
    // The equaliser's type allows the first band fewer frequencies than the parameter does.
    if (type == TwoBands)
        m_ui->c2BandEqCurve->setCustomMinMax(true, 46, 182);
    else if (type == ParametricEq)
        m_ui->c2BandEqCurve->setCustomMinMax(true, 83, 251);
    showIf(hasLowBand, {m_ui->lowFreq, m_ui->textLowFreq, m_ui->lowGain, m_ui->textLowGain});
    showIf(type == ParametricEq, {m_ui->resonance, m_ui->textResonance});
    showIf(type == TwoBands, {m_ui->highFreq, m_ui->textHighFreq, m_ui->highGain, m_ui->textHighGain});
    showIf(!showsDrumVoice, {m_ui->LFOFrame});
}
