/*
 * Maps each PageId to a function that makes the page and, for pages that can be copied, to the
 * name in its clipboard type. makePage() and pageClipboardType() both look the id up in one
 * constant table, so a new page takes an enum value and a table row.
 */
#include "mainEditor_addon/navigation/pages.h"

#include <algorithm>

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
    std::unique_ptr<CEditor> (*make)(ViewHost*);
    const char* copyName = nullptr; // in the clipboard
};

// Gives each page class a function of the same type, so that the table can store a plain pointer
// to it. The class needs a constructor that takes a ViewHost*.
template <class Page> std::unique_ptr<CEditor> make(ViewHost* window)
{
    return std::make_unique<Page>(window);
}

// Every PageId needs a row here, because the lookups use the result without testing for the end.
// Rows are found by id, so their order doesn't matter. The multi pages and ADnBusEffect leave
// copyName null.
constexpr PageEntry pages[] = {
    {PageId::PartCommonGeneral, make<PartCommonGeneral>, "common-general"},
    {PageId::PartCommonArpeggiator, make<PartCommonArpeggiator>, "common-arpeggiator"},
    {PageId::PartCommonControlSet, make<PartCommonControlSet>, "common-controlset"},
    {PageId::PartCommonLFO, make<PartCommonLFO>, "common-lfo"},
    {PageId::PartCommonEffect, make<PartCommonEffect>, "common-effect"},
    {PageId::ElementOscillatorPitch, make<ElementOscillatorPitch>, "element-oscillator-pitch"},
    {PageId::ElementFilterTypeFEG, make<ElementFilterTypeFEG>, "element-filter-type-feg"},
    {PageId::ElementFilterScale, make<ElementFilterScale>, "element-filter-scale"},
    {PageId::ElementAmplitudeLevelPanAEG, make<ElementAmplitudeLevelPanAEG>, "element-amplitude-level-pan-aeg"},
    {PageId::ElementAmplitudeScale, make<ElementAmplitudeScale>, "element-amplitude-scale"},
    {PageId::ElementLFOEQ, make<ElementLFOEQ>, "element-lfo-eq"},
    {PageId::ElementAll, make<ElementAll>, "element-all"},
    {PageId::MultiCommonMasterFXEQ, make<MultiCommonMasterFXEQ>},
    {PageId::MultiCommonControllerAssign, make<MultiCommonControllerAssign>},
    {PageId::MultiCommonMicroTuning, make<MultiCommonMicroTuning>},
    {PageId::MultiCommonEffect, make<MultiCommonEffect>},
    {PageId::MultiCommonMultiName, make<MultiCommonMultiName>},
    {PageId::ADnBusEffect, make<ADnBusEffect>},
};

} // namespace

std::unique_ptr<CEditor> makePage(PageId id, ViewHost* window)
{
    return std::ranges::find(pages, id, &PageEntry::id)->make(window);
}

QString pageClipboardType(PageId id)
{
    // ElementAll yields the fixed prefix plus "element-all", while MultiCommonEffect has no name
    // and yields an empty string. Changing a name changes the type, so data copied under the old
    // one no longer has the page's type.
    const char* name = std::ranges::find(pages, id, &PageEntry::id)->copyName;
    return name ? QStringLiteral("application/x-drevan-unit_kv-part-") + name : QString();
}
