/*
 * Lists the constant data of the touch wah and bundles it in one object, from which the shared
 * editor builds the panel. Parameter sets the order for the rest: the rows of parameters, the
 * values in each program and the tags in controls. Many styles and the slider places come from the
 * wah namespace, so a change there shows in this panel, too.
 */
#pragma once

#include "effect_addons/wah/panel_styles.h"

namespace wah_touch {

enum Parameter { Sens, Bottom, Top, Reso, Direction, Type, OverDrive, Output, Attack, Midi };

// The number after the range isn't the row: Attack is row 8 but has 10, and Midi has -1.
constexpr ParameterDescriptor parameters[] = {
    {"Sens", ParameterDescriptor::Continuous, 0, 127, 0},
    {"Bottom", ParameterDescriptor::Continuous, 0, 127, 1},
    {"Top", ParameterDescriptor::Continuous, 0, 127, 2},
    {"Reso.", ParameterDescriptor::Continuous, 40, 88, 3},
    {"Direction", ParameterDescriptor::List, 0, 1, 4, wah::directions},
    {"Type", ParameterDescriptor::List, 0, 3, 5, wah::types},
    {"Over Drive", ParameterDescriptor::Continuous, 0, 80, 6},
    {"Output", ParameterDescriptor::Continuous, 24, 84, 7},
    {"Attack", ParameterDescriptor::Continuous, 59, 69, 10},
    {"Midi", ParameterDescriptor::List, 0, 127, -1},
};

// In Mild, the fifth and sixth values are Direction 0 and Type 1, thus up and Mid.
constexpr ProgramDescriptor programs[] = {
    {"Bright", {61, 0, 127, 64, 0, 0, 2, 64, 64, 4}},
    {"Mild", {52, 0, 127, 64, 0, 1, 2, 64, 64, 4}},
    {"Overdrive", {61, 0, 127, 64, 0, 0, 11, 68, 64, 4}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {150, ":/img/awah_knb.png"},     {160, ":/img/awah_lsw.png"},
    {170, ":/img/awah_sld.png"},     {171, ":/img/awah_sld_dis.png"},
    {180, ":/img/awah_ssw.png"},     {200, ":/img/awah_led.png"},
    {210, ":/img/awah_bak_top.png"}, {panelBitmap, ":/img/awah_bak_tch.png"},
};

// The dials of the upper row stand 52 pixels apart, so a moved dial takes its value below along:
// 35 to 57 and 22 to 71 share a middle at about 46.
constexpr PanelControl controls[] = {
    {wah::dial, Sens, {35, 63, 57, 85}},
    {wah::dial, Attack, {87, 63, 109, 85}},
    {wah::dial, OverDrive, {139, 63, 161, 85}},
    {wah::dial, Output, {191, 63, 213, 85}},
    {wah::dial, Reso, {191, 112, 213, 134}},
    {wah::typeSwitch, Type, {27, 113, 69, 150}},
    {wah::directionSwitch, Direction, {41, 32, 67, 42}},
    {wah::topSlider, Top, wah::topSliderRect, &wah::topArea},
    {wah::bottomSlider, Bottom, wah::bottomSliderRect},
    {wah::lamp, 0, {60, 64, 69, 73}},
    {wah::readOut, Sens, {22, 86, 71, 97}},
    {wah::readOut, Attack, {74, 86, 123, 97}},
    {wah::readOut, OverDrive, {126, 86, 175, 97}},
    {wah::readOut, Output, {178, 86, 227, 97}},
    {wah::readOut, Reso, {178, 135, 227, 146}},
    {wah::sliderReadOut, Top, wah::topReadOutRect},
    {wah::sliderReadOut, Bottom, wah::bottomReadOutRect},
};

constexpr EffectTables tables{"ANX Touch Wah", parameters, programs, bitmaps, controls, 1};

} // namespace wah_touch
