#include "mainEditor_addon/navigation/pages.h"

#include "mainEditor_addon/effect_pages/ADnBusEffect.h"
#include "mainEditor_addon/effect_pages/MultiCommonEffect.h"
#include "mainEditor_addon/effect_pages/PartCommonEffect.h"
#include "mainEditor_addon/element_pages/ElementAll.h"
#include "mainEditor_addon/element_pages/ElementAmplitudeLevelPanAEG.h"
#include "mainEditor_addon/element_pages/ElementFilterTypeFEG.h"
#include "mainEditor_addon/element_pages/ElementLFOEQ.h"
#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"
#include "mainEditor_addon/element_pages/ElementScale.h"
#include "mainEditor_addon/multi_pages/MultiCommonControllerAssign.h"
#include "mainEditor_addon/multi_pages/MultiCommonMasterFXEQ.h"
#include "mainEditor_addon/multi_pages/MultiCommonMicroTuning.h"
#include "mainEditor_addon/multi_pages/MultiCommonMultiName.h"
#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"
#include "mainEditor_addon/part_pages/PartCommonControlSet.h"
#include "mainEditor_addon/part_pages/PartCommonGeneral.h"
#include "mainEditor_addon/part_pages/PartCommonLFO.h"

namespace {

struct PageEntry {
    PageId id;
    std::unique_ptr<CEditor> (*make)(MainEditorIEditorExtensions*);
};

template <class Page> std::unique_ptr<CEditor> make(MainEditorIEditorExtensions* window)
{
    return std::make_unique<Page>(window);
}

constexpr PageEntry pages[] = {
    {PageId::PartCommonGeneral, make<PartCommonGeneral>},
    {PageId::PartCommonArpeggiator, make<PartCommonArpeggiator>},
    {PageId::PartCommonControlSet, make<PartCommonControlSet>},
    {PageId::PartCommonLFO, make<PartCommonLFO>},
    {PageId::PartCommonEffect, make<PartCommonEffect>},
    {PageId::ElementOscillatorPitch, make<ElementOscillatorPitch>},
    {PageId::ElementFilterTypeFEG, make<ElementFilterTypeFEG>},
    {PageId::ElementFilterScale, make<ElementFilterScale>},
    {PageId::ElementAmplitudeLevelPanAEG, make<ElementAmplitudeLevelPanAEG>},
    {PageId::ElementAmplitudeScale, make<ElementAmplitudeScale>},
    {PageId::ElementLFOEQ, make<ElementLFOEQ>},
    {PageId::ElementAll, make<ElementAll>},
    {PageId::MultiCommonMasterFXEQ, make<MultiCommonMasterFXEQ>},
    {PageId::MultiCommonControllerAssign, make<MultiCommonControllerAssign>},
    {PageId::MultiCommonMicroTuning, make<MultiCommonMicroTuning>},
    {PageId::MultiCommonEffect, make<MultiCommonEffect>},
    {PageId::MultiCommonMultiName, make<MultiCommonMultiName>},
    {PageId::ADnBusEffect, make<ADnBusEffect>},
};

} // namespace

std::unique_ptr<CEditor> makePage(PageId id, MainEditorIEditorExtensions* window)
{
    return std::ranges::find(pages, id, &PageEntry::id)->make(window);
}
