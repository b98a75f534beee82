/*
 * Shows the settings that belong to a whole part and hides those that the voice type, the mode or
 * the chosen output rules out. setMemAPI() makes two notifiers, one for the scale in use and one
 * for the name of a user tuning; until then m_scale is null, and the methods that can run earlier
 * test it. A change of scale runs through updateMicroTuningScale(), which points the name notifier
 * at the right tuning, writes the name and then calls widgetShowHide(). Changes of mode and voice
 * type end in widgetShowHide() too, so visibility is decided in one place. The two exclusion lists
 * keep parameters out of copying and pasting that the page may not be showing.
 */
#include "mainEditor_addon/part_pages/PartCommonGeneral.h"

#include <QRegularExpression>

#include "mainEditor_addon/page_base/part_output.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"

#include "ui_PartCommonGeneral.h"

namespace {

// The order must be that of Band in addSpotlights(): the same number picks the marker here and the
// handle in the curve.
const QList<BandMarker::Band> equalizerBands = {
    {{304, 302}, {255, 0, 0}}, {{375, 302}, {0, 255, 0}}, {{446, 302}, {204, 0, 255}}};

// Whether a micro tuning is built upon a note that can be chosen, by its number.
constexpr bool hasRoot[] = {false, true, true,  true,  true,  true,  false, false, false, false, true,
                            true,  true, false, false, false, false, false, false, false, false};

// The number of a user micro tuning, from 0, by the text of its scale; -1 for the others.
int userTuning(const QString& scaleText)
{
    // The anchors and the single digit keep other texts out: "User3" gives 2, while "User9" and
    // "User10" give -1.
    static const QRegularExpression pattern("^User([1-8])$");
    const auto match = pattern.match(scaleText);
    return match.hasMatch() ? match.captured(1).toInt() - 1 : -1;
}

} // namespace

// The spotlight's function runs later, when a band is reported, and lights the curve and the
// marker together.
PartCommonGeneral::PartCommonGeneral(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonGeneral>()), m_bandMarker(this, equalizerBands),
      m_spotlight([this](int band) {
          m_ui->c3BandEqCurve->setSpotlight(band);
          m_bandMarker.showBand(band);
      })
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);

    CVelocitySense* const graph = m_ui->velocitySenseGraph;
    connect(m_ui->senseOffsetSlider, &CSlider::changePos, graph, &CVelocitySense::offsetDrawLinePos);
    connect(m_ui->senseDepthSlider, &CSlider::valueChanged, graph, &CVelocitySense::depthValue);
    connect(m_ui->senseOffsetSlider, &CSlider::valueChanged, graph, &CVelocitySense::offsetValue);
    connect(m_ui->c3BandEqCurve, &CEqCurve::mouseOnHandle, &m_bandMarker, &BandMarker::showBand);
    // The output decides whether the dry level and the two sends can be seen, so a new choice must
    // run the visibility rules again.
    connect(m_ui->outputSelect, &QAbstractSlider::valueChanged, this, &PartCommonGeneral::widgetShowHide);
    addSpotlights();
}

PartCommonGeneral::~PartCommonGeneral() = default;

// Ties each equalizer dial and its text field to a band, so that either of them lights the same
// spot. The numbers go to the function given to m_spotlight in the constructor.
void PartCommonGeneral::addSpotlights()
{
    enum Band { Low, Mid, High };
    m_spotlight.add(Low, m_ui->dialLowFreq, m_ui->textLowFreq);
    m_spotlight.add(Low, m_ui->dialLowGain, m_ui->textLowGain);
    m_spotlight.add(Mid, m_ui->dialMidFreq, m_ui->textMidFreq);
    m_spotlight.add(Mid, m_ui->dialMidGain, m_ui->textMidGain);
    m_spotlight.add(Mid, m_ui->dialMidQ, m_ui->textMidQ);
    m_spotlight.add(High, m_ui->dialHighFreq, m_ui->textHighFreq);
    m_spotlight.add(High, m_ui->dialHighGain, m_ui->textHighGain);
}

// Needs a memory that is not null, since it is dereferenced for the notifiers. The base class
// comes first because the calls at the end read through memAPI.
void PartCommonGeneral::setMemAPI(IMemAPI* memory)
{
    CPartEditor::setMemAPI(memory);
    const auto follow = [&](const char* namedAddress, int channel, const char* slot) {
        auto* notifier = new CSimpleNotifier(this);
        // A name has no number that would change, and the page may have read a number before the notifier tells it.
        notifier->setAlwaysUpdate(true);
        return CSimpleNotifier::Create(*memory, this, namedAddress, channel, slot, notifier);
    };
    // Made before m_scale, because updateMicroTuningName() takes a set m_scale as the sign that
    // m_userName can be used as well.
    m_userName = follow("FDkSystemMicroTuning/kName", 0, SLOT(updateMicroTuningName()));
    m_scale = follow("FEkVoiceCommonParam8/kMicroTuningScale", part, SLOT(updateMicroTuningScale()));
    // Fills the labels, the name and the visibility at once instead of waiting for a first change.
    updateVoiceType();
}

// Leaves out what is not shown for a drum voice: these values may still be those of the voice before.
QStringList PartCommonGeneral::copyExclusions() const
{
    if (!showsDrumVoice)
        return {};
    QStringList hidden = {"FEkMultiPartParam8/kPartMode",        "FEkMultiPartParam8/kPortamentoSwitch",
                          "FEkMultiPartParam8/kPortamentoMode",  "FEkMultiPartParam8/kPortamentoTime",
                          "FEkMultiPartParam8/kAegSustainLevel", "FEkMultiPartParam8/kAegReleaseTime",
                          "FEkMultiPartParam8/kFegAttackTime",   "FEkMultiPartParam8/kFegDecayTime",
                          "FEkMultiPartParam8/kFegSustainLevel", "FEkMultiPartParam8/kFegReleaseTime",
                          "FEkMultiPartParam8/kFegDepth"};
    // A drum voice in the voice mode is the one combination for which widgetShowHide() hides the
    // note shift; in the multi mode it is shown and therefore copied.
    if (voiceMode())
        hidden.append("FEkMultiPartParam8/kNoteShift");
    return hidden;
}

// Leaves out what only the multi mode shows.
QStringList PartCommonGeneral::pasteExclusions() const
{
    // The list is the same in both modes, so these values are left out even when the page is in
    // the multi mode. A field that is moved to or from the multi-only groups of widgetShowHide()
    // may need a change here.
    return {"FEkMultiPartParam8/kReceiveChannel",
            "FEkMultiPartParam8/kVoiceToArpTypeSwitch",
            "FEkMultiPartParam8/kOutputSelect",
            "FEkMultiPartParam8/kVoicePanOnOff",
            "FEkMultiPartParam8/kVelocitySenseDepth",
            "FEkMultiPartParam8/kVelocitySenseOffset",
            "FEkMultiPartParam8/kNoteLimitLow",
            "FEkMultiPartParam8/kNoteLimitHigh",
            "FEkMultiPartParam8/kVelocityLimitLow",
            "FEkMultiPartParam8/kVelocityLimitHigh",
            "FEkMultiPartParam8/kDetune",
            "FEkMultiPartParam8/kFegSustainLevel",
            "FEkMultiPartParam8/kDryLevel"};
}

// Works out every visibility afresh from the voice type, the mode, the output and the scale, so it
// can be called at any time and in any order with the other updates.
void PartCommonGeneral::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    const bool normal = !showsDrumVoice;
    const bool multi = !voiceMode();
    const bool mixed = PartOutput::hasSends(m_ui->outputSelect->value());
    const Ui::PartCommonGeneral& ui = *m_ui;

    showIf(normal, {ui.partMode, ui.keyAssign, ui.microTuning, ui.labelMicroTuningName});
    showIf(normal, {ui.portamentSwitch, ui.portamentMode, ui.portamentTimeMode, ui.portamentoTime});
    showIf(normal, {ui.textPortamentoTime, ui.portamentTimeSlopeDial, ui.portamentTimeSlopeText});
    showIf(normal, {ui.aegSustainLevel, ui.textAegSustainLevel, ui.aegRelease, ui.textAegRelease});
    showIf(normal, {ui.filterAttackTime, ui.textFilterAttackTime, ui.filterDecay, ui.textFilterDecay});
    showIf(normal, {ui.filterRelease, ui.textFilterRelease, ui.filterDepth, ui.textFilterDepth});
    showIf(multi, {ui.rcvChannel, ui.voiceToArpTypeSwitch, ui.outputSelect, ui.voiceELPan});
    showIf(multi, {ui.noteVelocityLimit, ui.detune, ui.textDetune});
    // This one needs both conditions, whereas the note shift below needs just one of them.
    showIf(normal && multi, {ui.filterSustainLevel, ui.textFilterSustainLevel});
    showIf(normal || multi, {ui.noteShift, ui.textNoteShift});
    showIf(multi && mixed, {ui.dryLevel, ui.textDryLevel});
    // The voice mode shows the sends whatever the output is. In the multi mode an output without
    // sends hides them together with the dry level.
    showIf(!multi || mixed, {ui.choSend, ui.textChoSend, ui.revSend, ui.textRevSend});
    showIf(normal && scaleHasRoot(), {ui.microTuningRoot});

    // Reads the list of outputs again: it may depend on the mode.
    m_ui->outputSelect->process(nullptr, ProxyOperation::ValueChanged, 0);
}

// The mode changes the background as well as the conditions in widgetShowHide(), so both are
// renewed here.
void PartCommonGeneral::updateMode()
{
    setBackgroundPicture(voiceMode() ? ":/img/editor/cukv_bak_voi_general.png" : ":/img/editor/cukv_bak_general.png");
    widgetShowHide();
}

void PartCommonGeneral::updateVoiceType()
{
    // Labels can be read only once m_scale exists. A drum voice gets an empty list, as its scale
    // field is hidden.
    if (m_scale)
        m_ui->microTuning->setLabels(showsDrumVoice ? QString() : scaleLabels());
    updateMicroTuningScale();
}

// Asks the memory how it would display this number for the part, whether or not the scale is the
// current one. Needs m_scale to be set.
QString PartCommonGeneral::scaleText(int scale) const
{
    QString text;
    memAPI->MAPI_getDisplayStringForValue(static_cast<short>(part), 0, &text, nullptr, scale, 0, m_scale->element,
                                          m_scale->parameter);
    return text;
}

// The labels for the field. Names are too long for it, and stand beside it.
QString PartCommonGeneral::scaleLabels() const
{
    QStringList labels;
    int presets = 0;
    const int last = memAPI->MAPI_getIndParamMax(m_scale->element, m_scale->parameter, m_scale->channel, nullptr);
    // Both ends of the range count. Everything that is not a user tuning is numbered in turn:
    // texts A, B and User1 become "Pre1;Pre2;User1".
    for (int scale = firstScale(); scale <= last; ++scale) {
        const QString text = scaleText(scale);
        labels += userTuning(text) < 0 ? QStringLiteral("Pre%1").arg(++presets) : text;
    }
    return labels.join(';');
}

// The lowest value need not be 0, so loops and table lookups start from here. Needs m_scale to be
// set.
int PartCommonGeneral::firstScale() const
{
    return memAPI->MAPI_getIndParamMin(m_scale->element, m_scale->parameter, m_scale->channel, nullptr);
}

bool PartCommonGeneral::scaleHasRoot() const
{
    // The table counts from the first scale. If that is 1, value 6 looks up entry 5, which has a
    // root, and value 7 looks up entry 6, which has none. Without a notifier, or past the end of
    // the table, the answer is no.
    const int number = m_scale ? m_scale->getValue() - firstScale() : -1;
    return number >= 0 && number < static_cast<int>(std::size(hasRoot)) && hasRoot[number];
}

void PartCommonGeneral::updateMicroTuningScale()
{
    const int user = m_scale ? userTuning(scaleText(m_scale->getValue())) : -1;
    // Must come before updateMicroTuningName(), which reads the string that m_userName then stands
    // for: "User3" selects number 2. For a preset the notifier stays where it was, which does no
    // harm because the name is then not read from it.
    if (user >= 0)
        memAPI->assignElementContext(m_userName, user);
    updateMicroTuningName();
    widgetShowHide();
}

// Runs for a new scale and also when the watched user name changes. A preset shows its display
// text; for a user tuning that text, such as "User3", is replaced by the stored name.
void PartCommonGeneral::updateMicroTuningName()
{
    if (!m_scale)
        return;
    QString name = scaleText(m_scale->getValue());
    if (userTuning(name) >= 0)
        memAPI->MAPI_getStringParam(m_userName->element, m_userName->parameter, m_userName->channel, name);
    m_ui->labelMicroTuningName->setText(name);
    setInfoText(*m_ui->labelMicroTuningName, "Micro Tuning Name\n  " + name);
}
