/*
 * Holds the room's tables.
 */
#pragma once

#include "effect_addons/reverb/panel_tables.h"

namespace reverb_room {

// The values 2, 19 and 26 also stand in the curve's room Reference, whose envelope is unstretched
// just with these.
constexpr ProgramDescriptor programs[] = {
    {"Init1", {2, 9, 0, 8, 50, 19, 7, 10, 26, 0}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {130, ":/img/arev_fon.png"}, {150, ":/img/arev_bak_rom.png"}, {160, ":/img/arev_led.png"},
    {170, ":/img/arev_sld.png"}, {180, ":/img/arev_txt.png"},     {panelBitmap, ":/img/arev_bak.png"},
};

constexpr EffectTables tables{"ANX Reverb Room", reverb::parameters, programs, bitmaps, reverb::controls};

} // namespace reverb_room
