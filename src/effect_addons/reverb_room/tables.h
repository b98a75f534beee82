#pragma once

#include "effect_addons/reverb/panel_tables.h"

namespace reverb_room {

constexpr ProgramDescriptor programs[] = {
    {"Init1", {2, 9, 0, 8, 50, 19, 7, 10, 26, 0}},
};

constexpr auto bitmaps = reverb::bitmapsWith(":/img/arev_bak_rom.png");

constexpr EffectTables tables{"ANX Reverb Room", reverb::parameters, programs, bitmaps, reverb::controls};

} // namespace reverb_room
