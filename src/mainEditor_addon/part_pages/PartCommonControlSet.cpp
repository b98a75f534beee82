/*
 * Runs a page with six controller sets, each made of a source, a destination and a depth, and with
 * buttons that only the multi mode shows. The constructor gathers the controls of each set in
 * m_sets, and the other methods loop over that list. A new source changes the scale of its graph,
 * while a new destination or mode leads to widgetShowHide(). When a control number or an effect
 * type changes, the lists read their names again.
 */
#include "mainEditor_addon/part_pages/PartCommonControlSet.h"

#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/watched_value.h"
#include "utilities/picture.h"

#include "ui_PartCommonControlSet.h"

namespace {

// Numbers of control changes that stand in the names of the sources.
constexpr const char* controlNumbers[] = {
    "00kSystemParam8/kRbControlNumber",         "00kSystemParam8/kFc1ControlNumber",
    "00kSystemParam8/kFc2ControlNumber",        "00kSystemParam8/kFsAssign",
    "00kSystemParam8/kAssign1ControlNumber",    "00kSystemParam8/kAssign2ControlNumber",
    "00kSystemParam8/kAssignableSwitch1Assign", "00kSystemParam8/kAssignableSwitch2Assign",
    "00kSystemParam8/kBcControlNumber",
};

// The parameters of both effects stand in the names of the destinations.
constexpr const char* insertionTypes[] = {"FE00kVoiceInsertionBlockParam16/kTypeIndex",
                                          "FE01kVoiceInsertionBlockParam16/kTypeIndex"};

// Whether each element has this destination for itself.
constexpr bool isOfElement(int destination)
{
    // Both ends belong to the range: 41 and 68 give true, 40 and 69 give false.
    return destination >= 41 && destination <= 68;
}

// True for pitch bend, the ribbon and the assignable knobs. Other sources rest at their lowest position.
constexpr bool restsInMiddle(int source)
{
    return source == 0 || source == 5 || source == 7 || source == 8;
}

// Makes the list show its names as they are now.
void readAgain(CVPopup& list)
{
    // The list's own value is the same as before and only the words for it differ, so the list is
    // told of a change by hand.
    list.process(nullptr, ProxyOperation::ValueChanged, 0);
}

} // namespace

// Bundles the controls of one set, so that one loop can serve all six. The pointers own nothing:
// setupUi() makes the controls part of the page, which deletes them.
struct PartCommonControlSet::ControllerSet {
    CVPopup* source;
    CVPopup* destination;
    CFader* depth;
    CPluralButtons* elements;
    CDepth* graph;
    CLabelDisplay* left; // on the graph's scale
    CLabelDisplay* center;
    CLabelDisplay* right;
};

PartCommonControlSet::PartCommonControlSet(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonControlSet>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    const Ui::PartCommonControlSet& ui = *m_ui;
    // Each row must follow the order of the members in ControllerSet. Source and destination have
    // the same type, and so have the three labels, so the compiler would accept a row in which two
    // of them are swapped.
    m_sets = {
        {ui.controlSource1, ui.controllerSetDestination1, ui.controllerSetDepthSlider1, ui.elementSW1, ui.depthGraph1,
         ui.depthLabelLeft1, ui.depthLabelCenter1, ui.depthLabelRight1},
        {ui.controlSource2, ui.controllerSetDestination2, ui.controllerSetDepthSlider2, ui.elementSW2, ui.depthGraph2,
         ui.depthLabelLeft2, ui.depthLabelCenter2, ui.depthLabelRight2},
        {ui.controlSource3, ui.controllerSetDestination3, ui.controllerSetDepthSlider3, ui.elementSW3, ui.depthGraph3,
         ui.depthLabelLeft3, ui.depthLabelCenter3, ui.depthLabelRight3},
        {ui.controlSource4, ui.controllerSetDestination4, ui.controllerSetDepthSlider4, ui.elementSW4, ui.depthGraph4,
         ui.depthLabelLeft4, ui.depthLabelCenter4, ui.depthLabelRight4},
        {ui.controlSource5, ui.controllerSetDestination5, ui.controllerSetDepthSlider5, ui.elementSW5, ui.depthGraph5,
         ui.depthLabelLeft5, ui.depthLabelCenter5, ui.depthLabelRight5},
        {ui.controlSource6, ui.controllerSetDestination6, ui.controllerSetDepthSlider6, ui.elementSW6, ui.depthGraph6,
         ui.depthLabelLeft6, ui.depthLabelCenter6, ui.depthLabelRight6},
    };
    for (const ControllerSet& set : m_sets) {
        // As "set" is a reference, the lambda refers to the element in m_sets itself and not to
        // something that ends with the loop. The elements must therefore stay where they are as
        // long as the connections exist: adding or removing sets later could leave the lambdas
        // with dangling references.
        connect(set.source, &QAbstractSlider::valueChanged, this, [&set] { changedControlSource(set); });
        // The destination decides whether the set's element buttons are shown.
        connect(set.destination, &QAbstractSlider::valueChanged, this, &PartCommonControlSet::widgetShowHide);
        connect(set.depth, &CSlider::valueChanged, set.graph, &CDepth::setDepthParam);
    }
    connect(ui.ctrlChangeBtn, &QAbstractButton::toggled, this, &PartCommonControlSet::widgetShowHide);
    // The notifiers that watchValueOf() returns are not kept, because the slots need only the news
    // of a change and never read the number or type from them.
    for (const char* number : controlNumbers)
        watchValueOf(this, number, &PartCommonControlSet::updateControlNumber);
    for (const char* type : insertionTypes)
        watchValueOf(this, type, &PartCommonControlSet::updateInsertionParam);
}

PartCommonControlSet::~PartCommonControlSet() = default;

void PartCommonControlSet::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    // The base class goes first, so that the loop below works with the sources of the new part and
    // not with those of the one before.
    CPartEditor::setPart(newPart);
    for (const ControllerSet& set : m_sets)
        changedControlSource(set); // a list that had this value already reports no change
}

// Leaves out what only the multi mode shows.
QStringList PartCommonControlSet::pasteExclusions() const
{
    return {"FEkMultiPartParam8/kReceiveProgramChange",
            "FEkMultiPartParam8/kReceivePb",
            "FEkMultiPartParam8/kReceiveAt",
            "FEkMultiPartParam8/kReceiveControlChange",
            "FEkMultiPartParam8/kReceiveBankSelect",
            "FEkMultiPartParam8/kReceiveVolumeExpression",
            "FEkMultiPartParam8/kReceivePan",
            "FEkMultiPartParam8/kReceiveMw",
            "FEkMultiPartParam8/kReceiveFc1",
            "FEkMultiPartParam8/kReceiveFc2",
            "FEkMultiPartParam8/kReceiveFs",
            "FEkMultiPartParam8/kReceiveRb",
            "FEkMultiPartParam8/kReceiveAssignableKnob1",
            "FEkMultiPartParam8/kReceiveAssignableKnob2",
            "FEkMultiPartParam8/kReceiveAssignableSwitch1",
            "FEkMultiPartParam8/kReceiveAssignableSwitch2",
            "FEkMultiPartParam8/kReceiveBc",
            "FEkMultiPartParam8/kReceiveSustainSostenute"};
}

void PartCommonControlSet::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    const bool normal = !showsDrumVoice;
    const bool multi = !voiceMode();
    // Both conditions are needed: in voice mode the button is hidden but can still be checked, and
    // its state alone would then show the controls that depend on it.
    const bool controls = multi && m_ui->ctrlChangeBtn->isChecked();
    const Ui::PartCommonControlSet& ui = *m_ui;

    showIf(multi, {ui.programChangebtn, ui.pitchBandBtn, ui.chAfterTouchBtn, ui.ctrlChangeBtn});
    showIf(controls, {ui.bankSelectBtn, ui.voluceBtn, ui.panBtn, ui.mWBtn, ui.fc1Btn, ui.fc2Btn, ui.fsBtn});
    showIf(controls, {ui.rBBtn, ui.akn1Btn, ui.akn2Btn, ui.asw1Btn, ui.asw2Btn, ui.bcBtn});
    showIf(controls && normal, {ui.sustainBtn});
    // With a normal voice, destination 41 shows the element buttons and destination 69 hides them.
    // With a drum voice they are hidden whatever the destination is.
    for (const ControllerSet& set : m_sets)
        set.elements->setVisible(normal && isOfElement(set.destination->value()));
}

void PartCommonControlSet::updateMode()
{
    setBackgroundPicture(voiceMode() ? ":/img/editor/cukv_bak_voi_controlset.png"
                                     : ":/img/editor/cukv_bak_controlset.png");
    // The mode decides which controls belong on the page, so a new picture alone would not do.
    widgetShowHide();
}

void PartCommonControlSet::updateControlNumber()
{
    for (const ControllerSet& set : m_sets)
        readAgain(*set.source);
}

void PartCommonControlSet::updateInsertionParam()
{
    // Only the destinations are read again here, as the effect types have no part in the names of
    // the sources.
    for (const ControllerSet& set : m_sets)
        readAgain(*set.destination);
    widgetShowHide();
}

// Works on nothing but the set it is given, so the lambdas in the constructor can call it without
// capturing the page. It sets the whole scale each time and can be called again for the same
// source without harm.
void PartCommonControlSet::changedControlSource(const ControllerSet& set)
{
    // Both scales have 128 steps, and the middle label stands 64 above the left one: -64, 0 and
    // +63 for a source that rests in the middle, 0, 64 and 127 for the others. Source 5 gets the
    // first scale, source 6 the second.
    const bool fromMiddle = restsInMiddle(set.source->value());
    set.graph->setGraphType(fromMiddle ? 0 : 1);
    set.left->setAlignment(Qt::AlignVCenter | (fromMiddle ? Qt::AlignLeft : Qt::AlignHCenter));
    set.left->setText(fromMiddle ? "-64" : "0");
    set.center->setText(fromMiddle ? "0" : "64");
    set.right->setText(fromMiddle ? "+63" : "127");
}
