/*
 * Describes the auto wah as constant data: its parameters, programs, pictures and panel controls,
 * gathered in one object for the editor. The numbers of Parameter tie them together, as each is a
 * row of parameters, a column of programs and the tag of the controls that belong to it.
 */
#pragma once

#include "effect_addons/wah/panel_styles.h"

namespace wah_auto {

// Move or add a name only together with its row in parameters and its column in programs. A wrong
// order still compiles.
enum Parameter { Speed, Bottom, Top, Reso, LfoWave, Type, OverDrive, Output, Midi };

constexpr const char* waves[] = {"Sin", "Trp"};

constexpr ParameterDescriptor parameters[] = {
    {"Speed", ParameterDescriptor::Continuous, 0, 254, 0},     {"Bottom", ParameterDescriptor::Continuous, 0, 127, 1},
    {"Top", ParameterDescriptor::Continuous, 0, 127, 2},       {"Reso.", ParameterDescriptor::Continuous, 40, 88, 3},
    {"LFO Wave", ParameterDescriptor::List, 0, 1, 4, waves},   {"Type", ParameterDescriptor::List, 0, 3, 5, wah::types},
    {"Over Drive", ParameterDescriptor::Continuous, 0, 80, 6}, {"Output", ParameterDescriptor::Continuous, 24, 84, 7},
    {"Midi", ParameterDescriptor::List, 0, 127, -1},
};

// The values follow Parameter: Wide has LfoWave 0 and Type 2, thus Sin and Low.
constexpr ProgramDescriptor programs[] = {
    {"Bright", {145, 0, 127, 64, 1, 0, 1, 64, 4}},
    {"Mild", {126, 0, 127, 64, 1, 1, 1, 64, 4}},
    {"Wide", {63, 0, 127, 64, 0, 2, 1, 64, 4}},
    {"Overdrive", {137, 0, 127, 64, 1, 0, 11, 68, 4}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {150, ":/img/awah_knb.png"},     {160, ":/img/awah_lsw.png"},
    {170, ":/img/awah_sld.png"},     {171, ":/img/awah_sld_dis.png"},
    {180, ":/img/awah_ssw.png"},     {200, ":/img/awah_led.png"},
    {210, ":/img/awah_bak_top.png"}, {panelBitmap, ":/img/awah_bak_ato.png"},
};

constexpr JRect waveLabels[] = {{-23, -2, -2, 12}, {28, -2, 50, 12}};
// Differs from wah::directionSwitch in its labels, so the hit rectangle reaches from -23 to 50 to
// cover them.
constexpr ControlStyle waveSwitch{.kind = ControlKind::SlideSwitch,
                                  .bitmap = 180,
                                  .frameCount = 2,
                                  .frameHeight = 12,
                                  .drawRect = {0, 0, 28, 12},
                                  .hitRect = {-23, -2, 50, 12},
                                  .knob = {0, 0, 13, 10},
                                  .positions = waveLabels};

// Top and Bottom each need their sliderReadOut line, because the editor looks it up by kind and
// tag when the value changes. The lamp has tag 0 like the controls of Speed, so a tag alone
// doesn't single out a line.
constexpr PanelControl controls[] = {
    {wah::dial, Speed, {61, 63, 83, 85}},
    {wah::dial, OverDrive, {113, 63, 135, 85}},
    {wah::dial, Output, {165, 63, 187, 85}},
    {wah::dial, Reso, {191, 112, 213, 134}},
    {wah::typeSwitch, Type, {27, 113, 69, 150}},
    {waveSwitch, LfoWave, {49, 32, 75, 42}},
    {wah::topSlider, Top, wah::topSliderRect, &wah::topArea},
    {wah::bottomSlider, Bottom, wah::bottomSliderRect},
    {wah::lamp, 0, {86, 64, 95, 73}},
    {wah::readOut, Speed, {48, 86, 97, 97}},
    {wah::readOut, OverDrive, {100, 86, 149, 97}},
    {wah::readOut, Output, {152, 86, 201, 97}},
    {wah::readOut, Reso, {178, 135, 227, 146}},
    {wah::sliderReadOut, Top, wah::topReadOutRect},
    {wah::sliderReadOut, Bottom, wah::bottomReadOutRect},
};

constexpr EffectTables tables{"ANX Auto Wah", parameters, programs, bitmaps, controls, 1};

} // namespace wah_auto
