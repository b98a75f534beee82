/*
 * Connects the controls of a part's LFO with a graph and with a row of sliders for a user-drawn
 * wave. Most changes travel by signal from a control to the graph, but the speed goes through
 * showSpeed(), because two controls compete for it and the sync switch decides. widgetShowHide()
 * derives what is visible from the step count, the three destinations, the sync switch and the
 * voice type. Since signals come only with changes, setPart() hands the step count to the graph
 * and the sliders itself.
 */
#include "mainEditor_addon/part_pages/PartCommonLFO.h"

#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/watched_value.h"

#include "ui_PartCommonLFO.h"

namespace {

// The first destination that belongs to elements. Those before are parameters of the insertion effects.
constexpr int firstOfElements = 32;

} // namespace

// The form must be set up before the helpers run, as they connect its widgets. The three
// destination lists and the step count are watched because widgetShowHide() depends on their
// values.
PartCommonLFO::PartCommonLFO(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonLFO>()),
      m_spotlight([this](int time) { m_ui->lfoGraph->setSpotlight(time); })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    connectGraph();
    addTemplates();
    addSpotlights();
    connect(m_ui->lfoSync, &QAbstractButton::toggled, this, &PartCommonLFO::widgetShowHide);
    for (const CVPopup* list :
         {m_ui->lfoTotalStep, m_ui->lfoBox1Destination, m_ui->lfoBox2Destination, m_ui->lfoBox3Destination})
        connect(list, &QAbstractSlider::valueChanged, this, &PartCommonLFO::widgetShowHide);
    // The parameters of both effects stand in the names of the destinations.
    for (const char* type :
         {"FE00kVoiceInsertionBlockParam16/kTypeIndex", "FE01kVoiceInsertionBlockParam16/kTypeIndex"})
        watchValueOf(this, type, &PartCommonLFO::updateInsertionParam);
}

PartCommonLFO::~PartCommonLFO() = default;

void PartCommonLFO::connectGraph()
{
    CCommonLFO* const graph = m_ui->lfoGraph;
    CPluralSliders* const steps = m_ui->userLfo;
    const auto changed = qOverload<int>(&QAbstractSlider::valueChanged);
    // Finds the buttons by type inside the group, so a wave button added there in the form is
    // connected without a change here.
    for (const CRadioButton* wave : m_ui->radioGroup->findChildren<CRadioButton*>())
        connect(wave, &CRadioButton::valueChanged, graph, &CCommonLFO::changeWave);
    // Both speeds lead to showSpeed() and not straight to the graph; otherwise moving the one that
    // is not in use would change the picture.
    connect(m_ui->lfoSpeed, &CDial::memoryAPIValueChange, this, &PartCommonLFO::showSpeed);
    connect(m_ui->tempoSpeed, changed, this, &PartCommonLFO::showSpeed);
    connect(m_ui->lfoPhase, &CDial::memoryAPIValueChange, graph, &CCommonLFO::changePhase);
    connect(m_ui->playMode, changed, graph, &CCommonLFO::changePlaymode);

    connect(m_ui->lfoTotalStep, changed, graph, &CCommonLFO::userStep);
    connect(m_ui->lfoTotalStep, changed, steps, &CPluralSliders::sliderStepChange);
    connect(m_ui->lfoSlope, changed, graph, &CCommonLFO::userSlope);
    connect(m_ui->lfoSlope, changed, steps, &CPluralSliders::sliderSlopeChange);
    // The way back, for a slope that changes in the sliders. The circle ends by itself, because
    // QAbstractSlider::setValue() emits nothing when the value is already set.
    connect(steps, &CPluralSliders::slopeChanged, m_ui->lfoSlope, &QAbstractSlider::setValue);
    connect(steps, &CPluralSliders::sliderValueChanged, graph, &CCommonLFO::userValues);
}

// Each button is tied to the slider function that fills in its pattern. The graph is not addressed
// here; it is connected to sliderValueChanged in connectGraph().
void PartCommonLFO::addTemplates()
{
    const struct {
        COnOffButton* button;
        void (CPluralSliders::*fill)();
        const char* name;
    } templates[] = {
        {m_ui->templateAll0, &CPluralSliders::sliderDefault, "all 0"},
        {m_ui->templateAllMinus64, &CPluralSliders::sliderAllMinus64, "all -64"},
        {m_ui->templateAll63, &CPluralSliders::sliderAll63, "all 63"},
        {m_ui->templateSawup, &CPluralSliders::sliderSawup, "saw Up"},
        {m_ui->templateSawdown, &CPluralSliders::sliderSawdown, "saw down"},
        {m_ui->templateEvenstep, &CPluralSliders::sliderEvenstep, "even step"},
        {m_ui->templateOddstep, &CPluralSliders::sliderOddstep, "odd step"},
        {m_ui->templateRandom, &CPluralSliders::sliderRandom, "random"},
    };
    for (const auto& [button, fill, name] : templates) {
        connect(button, &QAbstractButton::clicked, m_ui->userLfo, fill);
        setInfoText(*button, QStringLiteral("User LFO Template\n  %1").arg(name));
    }
}

// The numbers reach setSpotlight() of the graph through the function given in the constructor, so
// their order must fit the graph's.
void PartCommonLFO::addSpotlights()
{
    enum Time { Delay, FadeIn, Hold, FadeOut };
    m_spotlight.add(Delay, m_ui->lfoDelay, m_ui->textDelay);
    m_spotlight.add(FadeIn, m_ui->lfoFadein, m_ui->textFadein);
    m_spotlight.add(Hold, m_ui->lfoHold, m_ui->textHold);
    m_spotlight.add(FadeOut, m_ui->lfoFadeout, m_ui->textFadeout);
}

// The base class switches the part first, so that the step count read afterwards is that of the
// new part.
void PartCommonLFO::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    CPartEditor::setPart(newPart);
    // Controls that had their value already report no change to the graph.
    m_ui->userLfo->valueChange(false);
    m_ui->lfoGraph->userStep(m_ui->lfoTotalStep->value());
    m_ui->userLfo->sliderStepChange(m_ui->lfoTotalStep->value());
}

void PartCommonLFO::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    const Ui::PartCommonLFO& ui = *m_ui;
    ui.partCommonLFODrum->setVisible(!showsDrumVoice);

    const int steps = CPluralSliders::getSliderCount(ui.lfoTotalStep->value());
    int step = 0;
    // The fields must be listed in the order of the steps, since the position alone decides: with
    // 4 steps, numbers 0 to 3 are shown and the other twelve fields are hidden.
    for (QWidget* value :
         {ui.textUserLFO1, ui.textUserLFO2, ui.textUserLFO3, ui.textUserLFO4, ui.textUserLFO5, ui.textUserLFO6,
          ui.textUserLFO7, ui.textUserLFO8, ui.textUserLFO9, ui.textUserLFO10, ui.textUserLFO11, ui.textUserLFO12,
          ui.textUserLFO13, ui.textUserLFO14, ui.textUserLFO15, ui.textUserLFO16})
        value->setVisible(step++ < steps);

    // A destination of 31 hides the element switches of its box, and 32 is the first that shows
    // them. Each of the three boxes is judged by itself.
    ui.frameLFO1ElementSwMod->setVisible(ui.lfoBox1Destination->value() >= firstOfElements);
    ui.frameLFO2ElementSwMod->setVisible(ui.lfoBox2Destination->value() >= firstOfElements);
    ui.frameLFO3ElementSwMod->setVisible(ui.lfoBox3Destination->value() >= firstOfElements);

    const bool sync = ui.lfoSync->isChecked();
    ui.tempoSpeed->setVisible(sync);
    showIf(!sync, {ui.lfoSpeed, ui.textLFOSpeed, ui.randomSpeed, ui.textRandomSpeed});
    // Switching the sync reaches the graph only by this call, since the constructor connects that
    // button to widgetShowHide().
    showSpeed();
}

// Gives the graph the speed that counts: the voice has one that follows the tempo, and one that does not.
void PartCommonLFO::showSpeed()
{
    const bool sync = m_ui->lfoSync->isChecked();
    m_ui->lfoGraph->setTempoSyncState(sync);
    if (sync)
        m_ui->lfoGraph->changeTempoSpeed(m_ui->tempoSpeed->value());
    else
        m_ui->lfoGraph->changeInterval(m_ui->lfoSpeed->value());
    // Comes last, after the sync state and the matching speed have been handed over.
    m_ui->lfoGraph->changeSpeed(sync);
}

// Makes the three lists read their entries again, as a new effect type can change the names in
// them. The header also uses it for a new voice type, which is why the visibility is renewed as
// well.
void PartCommonLFO::updateInsertionParam()
{
    for (CVPopup* list : {m_ui->lfoBox1Destination, m_ui->lfoBox2Destination, m_ui->lfoBox3Destination})
        list->process(nullptr, ProxyOperation::ValueChanged, 0);
    widgetShowHide();
}
