#include "mainEditor_addon/page_base/element_route.h"

#include "mainEditor_addon/page_base/part_output.h"
#include "utilities/picture.h"
#include "widgets/buttons/CRadioButton.h"

namespace {

constexpr int stereo = 0; // the number of a key's output into the mix

} // namespace

void ElementRoute::Buttons::light(bool on) const
{
    a->setCombinedImage(picture(on ? ":/img/editor/cukv_efc_arw_gre_on.png" : ":/img/editor/cukv_efc_arw_gre_off.png"));
    b->setCombinedImage(picture(on ? ":/img/editor/cukv_efc_arw_blu_on.png" : ":/img/editor/cukv_efc_arw_blu_off.png"));
    thru->setCombinedImage(
        picture(on ? ":/img/editor/cukv_efc_arw_ore_on.png" : ":/img/editor/cukv_efc_arw_ore_off.png"));
}

bool DrumKeyOutput::bypassesEffects() const
{
    return route == ElementRoute::Thru || (!voiceMode && !partInsertsEffects);
}

bool DrumKeyOutput::isOwn() const
{
    return voiceMode || partOutput == PartOutput::OfKeys;
}

// A key has sends of its own only for sound that goes into the mix past the insertion effects.
bool DrumKeyOutput::hasSends() const
{
    return bypassesEffects() && (isOwn() ? keyOutput == stereo : partOutput == PartOutput::Mix);
}
