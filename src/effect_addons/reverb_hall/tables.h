/*
 * Holds the hall's tables.
 */
#pragma once

#include "effect_addons/reverb/panel_tables.h"

namespace reverb_hall {

// The values 26, 30 and 51 also stand in the curve's hall Reference, whose envelope is unstretched
// just with these.
constexpr ProgramDescriptor programs[] = {
    {"Init1", {26, 10, 0, 0, 43, 30, 8, 12, 51, 0}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {130, ":/img/arev_fon.png"}, {150, ":/img/arev_bak_hal.png"}, {160, ":/img/arev_led.png"},
    {170, ":/img/arev_sld.png"}, {180, ":/img/arev_txt.png"},     {panelBitmap, ":/img/arev_bak.png"},
};

constexpr EffectTables tables{"ANX Reverb Hall", reverb::parameters, programs, bitmaps, reverb::controls};

} // namespace reverb_hall
