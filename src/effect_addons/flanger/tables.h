/*
 * Describes the flanger as constant data for the window and its panel. Controls name parameters by
 * enum value and pictures by bitmap number, and the last object joins the tables. Mix is special:
 * its controls lie on an area of their own, which the panel can disable.
 */
#pragma once

#include "effect_framework/effect_tables.h"

namespace flanger {

// The order is that of the rows in parameters and of the values in a program, so a new entry needs
// a place in all three.
enum Parameter { Speed, Manual, Depth, Feedback, Type, Spread, Mix };

constexpr const char* types[] = {"1", "2", "3"};

constexpr ParameterDescriptor parameters[] = {
    {"SPEED", ParameterDescriptor::Continuous, 0, 235, 0}, {"MANUAL", ParameterDescriptor::Continuous, 0, 127, 1},
    {"DEPTH", ParameterDescriptor::Continuous, 0, 127, 2}, {"FEEDBACK", ParameterDescriptor::Continuous, 0, 127, 3},
    {"TYPE", ParameterDescriptor::List, 0, 2, 4, types},   {"SPREAD", ParameterDescriptor::Continuous, 0, 127, 5},
    {"MIX", ParameterDescriptor::Continuous, 0, 127, 6},
};

// The continuous parameters start at the middle of their ranges, rounded down: 117 for 0 to 235
// and 63 for 0 to 127. Type starts at 0, the text "1".
constexpr ProgramDescriptor programs[] = {
    {"Init1", {117, 63, 63, 63, 0, 63, 63}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {150, ":/img/comn_knb_1.png"},
    {160, ":/img/comn_lsw_2.png"},
    {170, ":/img/flng_bak_mix.png"},
    {panelBitmap, ":/img/flng_bak.png"},
};

constexpr ControlStyle dial{.kind = ControlKind::Dial,
                            .bitmap = 150,
                            .frameCount = 31,
                            .frameHeight = 24,
                            .hitRect = {-3, -2, 27, 27},
                            .centre = {12, 12}};

// Relative to the switch's corner: with the switch at 62, 99 the second label starts at 77, 90.
// The three positions stand at 120, 180 and 240 degrees, and the hit rectangle is wide enough to
// take in all three labels.
constexpr JRect typeLabels[] = {{-2, 0, 6, 7}, {15, -9, 23, -2}, {32, 0, 40, 7}};
constexpr ControlStyle typeSwitch{.kind = ControlKind::RotarySwitch,
                                  .bitmap = 160,
                                  .frameCount = 3,
                                  .frameHeight = 40,
                                  .hitRect = {-4, -9, 43, 40},
                                  .centre = {18, 20},
                                  .startAngle = 120,
                                  .endAngle = 240,
                                  .pointerGrab = true,
                                  .positions = typeLabels};

// The area around the knob and the value of Mix. The device doesn't have this parameter if the flanger is in the chorus
// block.
constexpr DimmedArea mixArea{170, {216, 80, 248, 127}};

// Three rows share the tag Mix, so the panel finds each of them by kind and tag together; it looks
// for a dial, a field and an area. The area's rectangle encloses the other two.
constexpr PanelControl controls[] = {
    {dimmableArea, Mix, mixArea.rect, &mixArea},
    {dial, Speed, {69, 33, 93, 57}},
    {dial, Manual, {119, 33, 143, 57}},
    {dial, Depth, {169, 33, 193, 57}},
    {dial, Feedback, {219, 33, 243, 57}},
    {dial, Spread, {169, 89, 193, 113}},
    {dial, Mix, {219, 89, 243, 113}},
    {typeSwitch, Type, {62, 99, 105, 139}},
    {readOut, Speed, {57, 60, 106, 71}},
    {readOut, Manual, {116, 60, 146, 71}},
    {readOut, Depth, {166, 60, 196, 71}},
    {readOut, Feedback, {216, 60, 246, 71}},
    {readOut, Spread, {166, 116, 196, 127}},
    {readOut, Mix, {216, 116, 246, 127}},
};

constexpr EffectTables tables{"ANX Flanger", parameters, programs, bitmaps, controls};

} // namespace flanger
