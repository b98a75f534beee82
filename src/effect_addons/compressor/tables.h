/*
 * Describes the compressor as constant data, which the window and its panel read through the one
 * object at the end. The tables are tied together by numbers: a control names a parameter by its
 * enum value and a picture by its bitmap number. A change in one table therefore often needs a
 * matching change in another.
 */
#pragma once

#include "effect_framework/effect_tables.h"

namespace compressor {

// The order is that of the rows in parameters and of the values in a program: CompRatio is 2, so
// it is the third of each.
enum Parameter { Input, Output, CompRatio, AttackTime, ReleaseTime, Meter, Midi };

// Five texts for the values 0 to 4. The range in parameters, the frames of ratioSwitch and its
// label rectangles must keep the same count.
constexpr const char* ratios[] = {"2", "4", "8", "12", "20"};
constexpr const char* meters[] = {"VU", "GR"};

constexpr ParameterDescriptor parameters[] = {
    {"Input", ParameterDescriptor::List, 0, 200, 0},
    {"Output", ParameterDescriptor::List, 0, 200, 1},
    {"Comp Ratio", ParameterDescriptor::List, 0, 4, 2, ratios},
    {"Attack time", ParameterDescriptor::List, 0, 200, 3},
    {"Release time", ParameterDescriptor::List, 0, 200, 4},
    {"Meter", ParameterDescriptor::List, 0, 1, 5, meters},
    {"Midi", ParameterDescriptor::List, 0, 127, -1},
};

// The third value, 2, chooses the ratio "8", and the sixth, 0, chooses the meter "VU".
constexpr ProgramDescriptor programs[] = {
    {"Init1", {106, 106, 2, 83, 83, 0, 11}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {140, ":/img/comp_knb.png"}, {150, ":/img/comp_lsw.png"},         {160, ":/img/comp_tsw.png"},
    {170, ":/img/comp_vum.png"}, {panelBitmap, ":/img/comp_bak.png"},
};

constexpr ControlStyle dial{.kind = ControlKind::Dial,
                            .bitmap = 140,
                            .frameCount = 31,
                            .frameHeight = 23,
                            .hitRect = {-5, -5, 28, 25},
                            .centre = {11, 11}};
constexpr ControlStyle needle{.kind = ControlKind::Meter, .bitmap = 170, .frameCount = 31, .frameHeight = 34};

// Relative to the switch's corner, hence the negative numbers: with the switch at 93, 80 the first
// label starts at 87, 95. They run clockwise from the lower left, like the five positions from 60
// to 300 degrees, 60 apart.
constexpr JRect ratioLabels[] = {{-6, 15, 0, 23}, {-6, 0, 0, 8}, {9, -8, 15, 0}, {22, 0, 31, 8}, {22, 15, 33, 23}};
constexpr ControlStyle ratioSwitch{.kind = ControlKind::RotarySwitch,
                                   .bitmap = 150,
                                   .frameCount = 5,
                                   .frameHeight = 23,
                                   .hitRect = {-7, -9, 34, 28},
                                   .centre = {11, 11},
                                   .startAngle = 60,
                                   .endAngle = 300,
                                   .positions = ratioLabels};

// A rocker switch. A click in its middle turns it over.
constexpr ControlStyle meterSwitch{
    .kind = ControlKind::Special, .bitmap = 160, .frameCount = 2, .frameHeight = 18, .hitRect = {0, 0, 63, 21}};

// In the two needle rows the second field is a plain 0 or 1 and not one of the parameters.
constexpr PanelControl controls[] = {
    {dial, Input, {42, 52, 65, 75}},
    {dial, Output, {42, 108, 65, 131}},
    {dial, AttackTime, {144, 52, 167, 75}},
    {dial, ReleaseTime, {144, 108, 167, 131}},
    {ratioSwitch, CompRatio, {93, 80, 116, 103}},
    {meterSwitch, Meter, {211, 21, 271, 39}},
    {needle, 0, {200, 49, 282, 83}},
    {needle, 1, {200, 102, 282, 136}},
    {readOut, Input, {26, 77, 81, 88}},
    {readOut, Output, {26, 133, 81, 144}},
    {readOut, AttackTime, {128, 77, 183, 88}},
    {readOut, ReleaseTime, {128, 133, 183, 144}},
};

constexpr EffectTables tables{"ANX Compressor 376", parameters, programs, bitmaps, controls, 2};

} // namespace compressor
