/*
 * Describes the mono phaser as constant data, built on the styles and the parameter enum it shares
 * with the stereo one. Stage and Mode values also serve as indexes into colors, which decides
 * whether Color can be used.
 */
#pragma once

#include "effect_addons/phaser/panel_styles.h"

namespace phaser_mono {

using enum phaser::Parameter;

// The index of a text is the row in colors: "10" is index 3, whose row allows Color in modes "1"
// and "3". The switch takes its number of positions from this array, but the range 0 to 5 must be
// changed by hand.
constexpr const char* stages[] = {"4", "6", "8", "10", "12", "16"};
constexpr const char* modes[] = {"1", "2", "3"};

// Spread has no row here; as it is the last of the shared enum, the other indexes still fit.
constexpr ParameterDescriptor parameters[] = {
    {"SPEED", ParameterDescriptor::Continuous, 0, 252, 0}, {"MANUAL", ParameterDescriptor::Continuous, 0, 127, 1},
    {"DEPTH", ParameterDescriptor::Continuous, 0, 127, 2}, {"FEEDBACK", ParameterDescriptor::Continuous, 0, 127, 3},
    {"STAGE", ParameterDescriptor::List, 0, 5, 4, stages}, {"MODE", ParameterDescriptor::List, 0, 2, 5, modes},
    {"COLOR", ParameterDescriptor::Continuous, 0, 127, 6},
};

// True for the stages that have Color, in each mode.
constexpr phaser::Modes colors[] = {
    {false, false, false}, //
    {false, true, false},  //
    {false, true, true},   //
    {true, false, true},   //
    {false, true, false},  //
    {false, true, false},
};

// Stage and Mode start at 0, where colors holds false, so Color starts out disabled although it
// has the value 63.
constexpr ProgramDescriptor programs[] = {
    {"Init1", {126, 63, 63, 63, 0, 0, 63}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {150, ":/img/comn_knb_1.png"},  {151, ":/img/comn_knb_dis.png"},    {160, ":/img/comn_lsw_1.png"},
    {170, ":/img/phas_ssw_mo.png"}, {180, ":/img/phas_bak_col_mo.png"}, {panelBitmap, ":/img/phas_bak_mo.png"},
};

constexpr JRect modeLabels[] = {{0, -8, 4, 0}, {12, -8, 19, 0}, {25, -8, 34, 0}};

constexpr PanelControl controls[] = {
    {dimmableArea, Color, phaser::colorArea.rect, &phaser::colorArea},
    {phaser::dial, Speed, {69, 33, 93, 57}},
    {phaser::dial, Manual, {119, 33, 143, 57}},
    {phaser::dial, Depth, {169, 33, 193, 57}},
    {phaser::dial, Feedback, {219, 33, 243, 57}},
    {phaser::dial, Color, {219, 89, 243, 113}, &phaser::colorArea},
    {phaser::stageSwitch(std::size(stages)), Stage, phaser::stageRect},
    {phaser::modeSwitch(modeLabels, 35, 10), Mode, {115, 99, 147, 109}},
    {readOut, Speed, {57, 60, 106, 71}},
    {readOut, Manual, {116, 60, 146, 71}},
    {readOut, Depth, {166, 60, 196, 71}},
    {readOut, Feedback, {216, 60, 246, 71}},
    {readOut, Color, {216, 116, 246, 127}, &phaser::colorArea},
};

constexpr EffectTables tables{"ANX Phaser Mono", parameters, programs, bitmaps, controls};

} // namespace phaser_mono
