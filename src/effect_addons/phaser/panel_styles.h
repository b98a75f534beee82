#pragma once

#include <array>

#include "effect_framework/effect_tables.h"

// What the panels of the mono and the stereo phaser share.
namespace phaser {

enum Parameter { Speed, Manual, Depth, Feedback, Stage, Mode, Color, Spread }; // only the stereo phaser has Spread

using Modes = std::array<bool, 3>;

constexpr ControlStyle dial{.kind = ControlKind::Dial,
                            .bitmap = 150,
                            .disabledBitmap = 151,
                            .frameCount = 31,
                            .frameHeight = 24,
                            .hitRect = {-3, -2, 27, 27},
                            .centre = {12, 12}};

// The area around the knob and the value of Color. Some stages don't have this parameter.
constexpr DimmedArea colorArea{180, {214, 80, 248, 127}};

constexpr JRect stageRect{62, 99, 105, 139};
constexpr JRect stageLabels[] = {{2, 36, 11, 43}, {-6, 28, 2, 35}, {-8, 15, 0, 22},
                                 {-8, 3, 1, 10},  {2, -6, 11, 1},  {14, -8, 23, -1}};

constexpr ControlStyle stageSwitch(int stages)
{
    constexpr int anglePerStage = 30;
    return {.kind = ControlKind::RotarySwitch,
            .bitmap = 160,
            .frameCount = stages,
            .frameHeight = 40,
            .hitRect = {-8, -8, 43, 43},
            .centre = {18, 20},
            .startAngle = anglePerStage,
            .endAngle = anglePerStage * stages,
            .pointerGrab = true,
            .positions = std::span(stageLabels).first(stages)};
}

constexpr ControlStyle modeSwitch(std::span<const JRect> labels, int width, int knobWidth)
{
    return {.kind = ControlKind::SlideSwitch,
            .bitmap = 170,
            .frameCount = static_cast<int>(labels.size()),
            .frameHeight = 13,
            .drawRect = {0, 0, width, 13},
            .hitRect = {-3, -8, width, 13},
            .knob = {0, 0, knobWidth, 10},
            .positions = labels};
}

} // namespace phaser
