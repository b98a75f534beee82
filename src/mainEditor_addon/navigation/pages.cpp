#include "mainEditor_addon/navigation/pages.h"

#include "mainEditor_addon/element_pages/ElementAll.h"
#include "mainEditor_addon/element_pages/ElementAmplitudeLevelPanAEG.h"
#include "mainEditor_addon/element_pages/ElementFilterTypeFEG.h"
#include "mainEditor_addon/element_pages/ElementLFOEQ.h"
#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"
#include "mainEditor_addon/element_pages/ElementScale.h"
#include "mainEditor_addon/multi_pages/MultiCommonControllerAssign.h"
#include "mainEditor_addon/multi_pages/MultiCommonMicroTuning.h"
#include "mainEditor_addon/multi_pages/MultiCommonMultiName.h"
#include "mainEditor_addon/navigation/ComingPage.h"
#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"
#include "mainEditor_addon/part_pages/PartCommonControlSet.h"
#include "mainEditor_addon/part_pages/PartCommonGeneral.h"
#include "mainEditor_addon/part_pages/PartCommonLFO.h"

namespace {

struct PageEntry {
    PageId id;
    const char* title;
    std::unique_ptr<CEditor> (*make)(MainEditorIEditorExtensions*) = nullptr; // none: the page is still to come
};

template <class Page> std::unique_ptr<CEditor> make(MainEditorIEditorExtensions* window)
{
    return std::make_unique<Page>(window);
}

constexpr PageEntry pages[] = {
    {PageId::PartCommonGeneral, "General", make<PartCommonGeneral>},
    {PageId::PartCommonArpeggiator, "Arpeggiator", make<PartCommonArpeggiator>},
    {PageId::PartCommonControlSet, "Controller Set", make<PartCommonControlSet>},
    {PageId::PartCommonLFO, "LFO", make<PartCommonLFO>},
    {PageId::PartCommonEffect, "Effect"},
    {PageId::ElementOscillatorPitch, "Oscillator / Pitch", make<ElementOscillatorPitch>},
    {PageId::ElementFilterTypeFEG, "Filter Type / FEG", make<ElementFilterTypeFEG>},
    {PageId::ElementFilterScale, "Filter Scale", make<ElementFilterScale>},
    {PageId::ElementAmplitudeLevelPanAEG, "Amplitude Level / Pan / AEG", make<ElementAmplitudeLevelPanAEG>},
    {PageId::ElementAmplitudeScale, "Amplitude Scale", make<ElementAmplitudeScale>},
    {PageId::ElementLFOEQ, "LFO / EQ", make<ElementLFOEQ>},
    {PageId::ElementAll, "All Elements", make<ElementAll>},
    {PageId::MultiCommonMasterFXEQ, "Master Effect / EQ"},
    {PageId::MultiCommonControllerAssign, "Controller Assign", make<MultiCommonControllerAssign>},
    {PageId::MultiCommonMicroTuning, "Micro Tuning", make<MultiCommonMicroTuning>},
    {PageId::MultiCommonEffect, "Effect"},
    {PageId::MultiCommonMultiName, "Multi Name", make<MultiCommonMultiName>},
    {PageId::ADnBusEffect, "Effect"},
};

} // namespace

std::unique_ptr<CEditor> makePage(PageId id, MainEditorIEditorExtensions* window)
{
    const PageEntry& entry = *std::ranges::find(pages, id, &PageEntry::id);
    if (entry.make)
        return entry.make(window);
    return std::make_unique<ComingPage>(window, entry.title);
}
