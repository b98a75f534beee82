/*
 * Labels the page's twelve selection lists with the names of control changes. The constructor only
 * builds the form, and the labels follow in setMemAPI(), once the base class has been given the
 * memory. Each list is then walked from its minimum to its maximum, and labelOf() looks every
 * number up in a fixed table.
 */
#include "mainEditor_addon/multi_pages/MultiCommonControllerAssign.h"

#include <algorithm>

#include "ui_MultiCommonControllerAssign.h"

namespace {

struct ControlLabel {
    int number; // of the control change
    const char* text;
};

// Numbers without an entry, such as 3 or 8, are shown as dashes. The search compares the number of
// each entry, so an entry's position has no meaning.
constexpr ControlLabel controlNumberLabels[] = {
    {0, "off"},
    {1, "Modulation Wheel"},
    {2, "Breath Controller"},
    {4, "Foot Controller"},
    {5, "Portamento Time"},
    {6, "Data Entry MSB"},
    {7, "Channel Volume"},
    {10, "Pan"},
    {11, "Expression Controller"},
    {16, "General Controller 1"},
    {17, "General Controller 2"},
    {18, "General Controller 3"},
    {19, "General Controller 4"},
    {32, "Bank Select LSB"},
    {38, "Data Entry LSB"},
    {64, "Sustain Pedal"},
    {65, "Portamento Switch"},
    {66, "Sostenuto"},
    {67, "Soft Pedal"},
    {71, "Harmonic Content"},
    {72, "Release Time"},
    {73, "Attack Time"},
    {74, "Brightness"},
    {75, "Decay Time"},
    {80, "General Controller 5"},
    {81, "General Controller 6"},
    {82, "General Controller 7"},
    {83, "General Controller 8"},
    {84, "Portamento Control"},
    {91, "Effects 1 Depth"},
    {92, "Effects 2 Depth"},
    {93, "Effects 3 Depth"},
    {94, "Effects 4 Depth"},
    {95, "Effects 5 Depth"},
    {96, "ARP Switch"},
    {97, "Play/Stop"},
    {98, "Program Change Inc"},
    {99, "Program Change Dec"},
    {100, "Octave Reset"},
};

QString labelOf(int number)
{
    const auto* const label = std::ranges::find(controlNumberLabels, number, &ControlLabel::number);
    return label == std::end(controlNumberLabels) ? "---" : label->text;
}

} // namespace

MultiCommonControllerAssign::MultiCommonControllerAssign(ViewHost* window)
    : CEditor(window), m_ui(std::make_unique<Ui::MultiCommonControllerAssign>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

// Defined here because unique_ptr needs the complete type of the form to delete it, and the header
// only declares that type.
MultiCommonControllerAssign::~MultiCommonControllerAssign() = default;

void MultiCommonControllerAssign::setMemAPI(IMemAPI* memory)
{
    CEditor::setMemAPI(memory);
    const Ui::MultiCommonControllerAssign& ui = *m_ui;
    for (CVPopup* list :
         {ui.selectAssignKnob1, ui.selectAssignKnob2, ui.selectAssignSw1, ui.selectAssignSw2, ui.selectRB, ui.selectFC1,
          ui.selectFC2, ui.selectFS, ui.selectBC, ui.selectArpSw, ui.selectArpHold, ui.selectArp1to5})
        fillControlLabels(*list);
}

// Gives each value of the list a label. The list must be bound, since it has no values before.
void MultiCommonControllerAssign::fillControlLabels(CVPopup& list)
{
    // A label's position is its value minus the list's minimum, which is why values without a name
    // still need their dashes. A range from 0 to 3 gives "off;Modulation Wheel;Breath
    // Controller;---". The semicolon separates the labels, so no text in the table may contain
    // one.
    QStringList labels;
    for (int value = list.minimum(); value <= list.maximum(); ++value)
        labels.append(labelOf(value));
    list.setLabels(labels.join(';'));
}
