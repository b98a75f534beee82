#pragma once

#include "effect_framework/effect_tables.h"

// A panel with one control of each kind, where a pixel is easy to count.
namespace test_panel {

enum Parameter { Knob, Stage, Slide, Lever };

constexpr ParameterDescriptor parameters[] = {
    {"Knob", ParameterDescriptor::Continuous, 0, 127, 0},
    {"Stage", ParameterDescriptor::List, 0, 3, 1},
    {"Slide", ParameterDescriptor::Continuous, 0, 100, 2},
    {"Lever", ParameterDescriptor::List, 0, 1, -1},
};
constexpr ProgramDescriptor programs[] = {{"First", {64, 0, 50, 0}}};

constexpr JRect stageLabels[] = {{40, -4, 65, 6}, {40, 6, 65, 16}, {40, 16, 65, 26}, {40, 26, 65, 36}};
constexpr JRect leverLabels[] = {{-20, 0, 0, 10}, {40, 0, 60, 10}};
constexpr ControlStyle dial{.kind = ControlKind::Dial, .centre = {10, 10}};
constexpr ControlStyle rotarySwitch{.kind = ControlKind::RotarySwitch,
                                    .hitRect = {0, -4, 65, 36},
                                    .centre = {20, 16},
                                    .startAngle = 225,
                                    .endAngle = 315,
                                    .pointerGrab = true,
                                    .positions = stageLabels};
constexpr ControlStyle slider{.kind = ControlKind::Slider, .knob = {0, 0, 10, 10}};
constexpr ControlStyle lever{.kind = ControlKind::SlideSwitch, .knob = {0, 0, 20, 10}, .positions = leverLabels};

constexpr PanelControl controls[] = {
    {dial, Knob, {10, 10, 30, 30}},            // centre (20, 20)
    {rotarySwitch, Stage, {100, 10, 140, 46}}, // centre (120, 26)
    {slider, Slide, {10, 100, 120, 110}},      // 100 pixels of way
    {lever, Lever, {200, 100, 240, 110}},
};

constexpr EffectTables tables{"Test", parameters, programs, {}, controls};

} // namespace test_panel
