#pragma once

#include "effect_addons/reverb/panel_tables.h"

namespace reverb_hall {

constexpr ProgramDescriptor programs[] = {
    {"Init1", {26, 10, 0, 0, 43, 30, 8, 12, 51, 0}},
};

constexpr auto bitmaps = reverb::bitmapsWith(":/img/arev_bak_hal.png");

constexpr EffectTables tables{"ANX Reverb Hall", reverb::parameters, programs, bitmaps, reverb::controls};

} // namespace reverb_hall
