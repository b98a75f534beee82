/*
 * Holds the looks and places that the tables of the wahs combine into panel controls. A table line
 * pairs a style with a parameter number and a rectangle, and the front panel builds the control
 * from them. The rectangles inside a style count from the corner of the control, whereas topArea
 * and the rectangles at the end count from the corner of the panel.
 */
#pragma once

#include <array>

#include "effect_framework/effect_tables.h"

// What the panels of the three wahs share.
namespace wah {

constexpr const char* types[] = {"Hi", "Mid", "Low", "Bass"};
constexpr const char* directions[] = {"up", "down"};

// Eight must stay the number of rows: a spare element would be an empty descriptor, and an extra
// row wouldn't compile.
constexpr std::array<BitmapDescriptor, 8> bitmapsWith(const char* panel)
{
    return {{
        {150, ":/img/awah_knb.png"},
        {160, ":/img/awah_lsw.png"},
        {170, ":/img/awah_sld.png"},
        {171, ":/img/awah_sld_dis.png"},
        {180, ":/img/awah_ssw.png"},
        {200, ":/img/awah_led.png"},
        {210, ":/img/awah_bak_top.png"},
        {panelBitmap, panel},
    }};
}

constexpr ControlStyle dial{.kind = ControlKind::Dial,
                            .bitmap = 150,
                            .frameCount = 31,
                            .frameHeight = 22,
                            .hitRect = {-4, -2, 26, 23},
                            .centre = {11, 11}};

constexpr JRect typeLabels[] = {{40, -4, 65, 6}, {40, 6, 65, 16}, {40, 16, 65, 26}, {40, 26, 65, 36}};
// The four positions share 90 degrees, so even steps are 30 degrees wide. The hit rectangle covers
// all four labels.
constexpr ControlStyle typeSwitch{.kind = ControlKind::RotarySwitch,
                                  .bitmap = 160,
                                  .frameCount = 4,
                                  .frameHeight = 37,
                                  .hitRect = {0, -4, 65, 36},
                                  .centre = {18, 15},
                                  .startAngle = 225,
                                  .endAngle = 315,
                                  .pointerGrab = true,
                                  .positions = typeLabels};

constexpr JRect directionLabels[] = {{-15, -2, -2, 12}, {29, -2, 56, 12}};
constexpr ControlStyle directionSwitch{.kind = ControlKind::SlideSwitch,
                                       .bitmap = 180,
                                       .frameCount = 2,
                                       .frameHeight = 12,
                                       .drawRect = {0, 0, 28, 12},
                                       .hitRect = {-15, -2, 56, 12},
                                       .knob = {0, 0, 13, 10},
                                       .positions = directionLabels};

// The window over the sliders belongs to the upper slider. It is dimmed while the upper slider is below the lower one.
constexpr DimmedArea topArea{210, {97, 102, 174, 126}};
// The control also draws the window above its track: the corner 99, 117 of topSliderRect plus -2,
// -15 gives 97, 102, the corner of topArea. If one of the three moves, the others must follow, or
// the dimmed picture is shifted.
constexpr ControlStyle topSlider{.kind = ControlKind::Slider,
                                 .bitmap = 170,
                                 .disabledBitmap = 171,
                                 .drawRect = {-2, -15, 75, 9},
                                 .hitRect = {-3, -2, 73, 9},
                                 .knob = {0, 0, 13, 10}};
constexpr ControlStyle bottomSlider{
    .kind = ControlKind::Slider, .bitmap = 170, .hitRect = {-3, -2, 73, 9}, .knob = {0, 0, 13, 10}};

constexpr ControlStyle lamp{.kind = ControlKind::Meter, .bitmap = 200, .frameCount = 8, .frameHeight = 9};
constexpr ControlStyle sliderReadOut{.kind = ControlKind::HoverReadOut};

constexpr JRect topSliderRect{99, 117, 174, 127};
constexpr JRect bottomSliderRect{99, 127, 174, 137};
constexpr JRect topReadOutRect{144, 103, 171, 114}; // moves with the knob
// Moves sideways, too, but its left edge goes no further right than 119.
constexpr JRect bottomReadOutRect{144, 137, 171, 148};

} // namespace wah
