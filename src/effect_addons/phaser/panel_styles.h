#pragma once

#include <array>

#include "effect_framework/effect_tables.h"

// What the panels of both phasers have in common.
namespace phaser {

enum Parameter { Speed, Manual, Depth, Feedback, Stage, Mode, Color, Spread }; // the last only in stereo

using Modes = std::array<bool, 3>;

constexpr ControlStyle dial{.kind = ControlKind::Dial,
                            .bitmap = 150,
                            .disabledBitmap = 151,
                            .frameCount = 31,
                            .frameHeight = 24,
                            .hitRect = {-3, -2, 27, 27},
                            .centre = {12, 12}};
constexpr ControlStyle readOut{.kind = ControlKind::ReadOut};

// Around the knob and the value of Color, which some stages do not have.
constexpr ControlStyle area{.kind = ControlKind::Area};
constexpr DimmedArea colorArea{180, {214, 80, 248, 127}};

constexpr JRect stageRect{62, 99, 105, 139};

} // namespace phaser
