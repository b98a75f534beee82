/*
 * Runs the page with the master effect and an equaliser of five bands. The controls of a band are
 * registered with m_spotlight under the band's number, and its callback passes that number on to
 * the curve and to the marker. The signal from a handle of the curve goes to the marker directly.
 * What is shown of the outer bands depends on their shape buttons, so widgetShowHide() runs when
 * one of them is toggled and once more after binding.
 */
#include "mainEditor_addon/multi_pages/MultiCommonMasterFXEQ.h"

#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/page_base/show_if.h"

#include "ui_MultiCommonMasterFXEQ.h"

namespace {

// The order is that of enum Band in addSpotlights(), because the same number picks the entry here
// and the handle in the curve. Each entry is a place on the page and a colour, and the places lie
// 66 pixels apart.
const QList<BandMarker::Band> equalizerBands = {{{189, 381}, {255, 0, 0}},
                                                {{255, 381}, {255, 255, 0}},
                                                {{321, 381}, {0, 255, 0}},
                                                {{387, 381}, {0, 255, 255}},
                                                {{453, 381}, {204, 0, 255}}};

} // namespace

MultiCommonMasterFXEQ::MultiCommonMasterFXEQ(ViewHost* window)
    : CEditor(window), m_ui(std::make_unique<Ui::MultiCommonMasterFXEQ>()), m_bandMarker(this, equalizerBands),
      m_spotlight([this](int band) {
          m_ui->masterEq->setSpotlight(band);
          m_bandMarker.showBand(band);
      })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    // Possible only after setupUi(), which makes the background that the panel is given.
    m_masterEffectPanel = new EffectParamMaster(m_ui->masterFXBackground);
    for (const CRadioButton* shape : {m_ui->lowShape1, m_ui->lowShape2, m_ui->highShape1, m_ui->highShape2})
        connect(shape, &QAbstractButton::toggled, this, &MultiCommonMasterFXEQ::widgetShowHide);
    connect(m_ui->masterEq, &CEqCurve::mouseOnHandle, &m_bandMarker, &BandMarker::showBand);
    addSpotlights();
}

MultiCommonMasterFXEQ::~MultiCommonMasterFXEQ() = default;

void MultiCommonMasterFXEQ::addSpotlights()
{
    enum Band { Low, LowMid, Mid, HighMid, High };
    m_spotlight.add(Low, m_ui->lowFreq, m_ui->textLowFreq);
    m_spotlight.add(Low, m_ui->lowGain, m_ui->textLowGain);
    m_spotlight.add(Low, m_ui->lowQ, m_ui->textLowQ);
    m_spotlight.add(LowMid, m_ui->lowMidFreq, m_ui->textLowMidFreq);
    m_spotlight.add(LowMid, m_ui->lowMidGain, m_ui->textLowMidGain);
    m_spotlight.add(LowMid, m_ui->lowMidQ, m_ui->textLowMidQ);
    m_spotlight.add(Mid, m_ui->midFreq, m_ui->textMidFreq);
    m_spotlight.add(Mid, m_ui->midGain, m_ui->textMidGain);
    m_spotlight.add(Mid, m_ui->midQ, m_ui->textMidQ);
    m_spotlight.add(HighMid, m_ui->highMidFreq, m_ui->textHighMidFreq);
    m_spotlight.add(HighMid, m_ui->highMidGain, m_ui->textHighMidGain);
    m_spotlight.add(HighMid, m_ui->highMidQ, m_ui->textHighMidQ);
    m_spotlight.add(High, m_ui->highFreq, m_ui->textHighFreq);
    m_spotlight.add(High, m_ui->highGain, m_ui->textHighGain);
    m_spotlight.add(High, m_ui->highQ, m_ui->textHighQ);
}

void MultiCommonMasterFXEQ::setMemAPI(IMemAPI* memory)
{
    CEditor::setMemAPI(memory);
    m_masterEffectPanel->attachMemAPI(memory);
    // toggled() comes only when a button changes. If the stored shapes equal those the form starts
    // with, nothing but this call brings the width fields into line.
    widgetShowHide();
}

// Hides the width of a band that is a shelf.
void MultiCommonMasterFXEQ::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    // Shape 1 is the one with a width: lowQ and its text show while lowShape1 is checked. The
    // three middle bands have no choice of shape, so their controls are not touched.
    showIf(m_ui->lowShape1->isChecked(), {m_ui->lowQ, m_ui->textLowQ});
    showIf(m_ui->highShape1->isChecked(), {m_ui->highQ, m_ui->textHighQ});
}
