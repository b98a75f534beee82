#pragma once

#include <array>

#include "effect_framework/effect_tables.h"

// What the panels of the hall and the room reverb share.
namespace reverb {

enum Parameter {
    ReverbTime,
    Diffusion,
    InitialDelay,
    Hpf,
    Lpf,
    RoomSize,
    HighRatio,
    LowRatio,
    Decay,
    GraphSelect,
};

constexpr ParameterDescriptor parameters[] = {
    {"Reverb Time", ParameterDescriptor::Continuous, 0, 69, 0},
    {"Diffusion", ParameterDescriptor::Continuous, 0, 10, 1},
    {"Initial Delay", ParameterDescriptor::Continuous, 0, 127, 2},
    {"HPF", ParameterDescriptor::Continuous, 0, 52, 3},
    {"LPF", ParameterDescriptor::Continuous, 34, 60, 4},
    {"Room Size", ParameterDescriptor::Continuous, 0, 31, 5},
    {"High Ratio", ParameterDescriptor::Continuous, 1, 10, 6},
    {"Low Ratio", ParameterDescriptor::Continuous, 1, 14, 7},
    {"Decay", ParameterDescriptor::Continuous, 0, 63, 8},
    {"Graph Select", ParameterDescriptor::List, 0, 2, -1},
};

constexpr int fontBitmap = 130;
constexpr int plateBitmap = 150;
constexpr int lampBitmap = 160;
constexpr int knobBitmap = 170;
constexpr int labelBitmap = 180;
constexpr std::array<BitmapDescriptor, 6> bitmapsWith(const char* plate)
{
    return {{
        {fontBitmap, ":/img/arev_fon.png"},
        {plateBitmap, plate},
        {lampBitmap, ":/img/arev_led.png"},
        {knobBitmap, ":/img/arev_sld.png"},
        {labelBitmap, ":/img/arev_txt.png"},
        {panelBitmap, ":/img/arev_bak.png"},
    }};
}

constexpr ControlStyle slider{
    .kind = ControlKind::Slider, .bitmap = knobBitmap, .hitRect = {-1, -1, 64, 13}, .knob = {0, 0, 9, 14}};

constexpr PanelControl controls[] = {
    {slider, ReverbTime, {95, 83, 159, 97}},   {slider, InitialDelay, {95, 97, 159, 111}},
    {slider, Hpf, {95, 111, 159, 125}},        {slider, Lpf, {95, 125, 159, 139}},
    {slider, Diffusion, {95, 139, 159, 153}},  {slider, RoomSize, {227, 97, 291, 111}},
    {slider, HighRatio, {227, 111, 291, 125}}, {slider, LowRatio, {227, 125, 291, 139}},
    {slider, Decay, {227, 139, 291, 153}},
};

// The pictures of lamps and labels have their frames one below the other. The texts in them are as high as the field of
// a value.
constexpr int lampFrames = 8;
constexpr int hallLabel = 9;
constexpr int roomLabel = 10;

// The name plate with the kind of reverb.
constexpr JRect plateRect{48, 68, 148, 80};

// The display. It shows name and value of the parameter that was moved last, else the title.
constexpr JRect displayRect{193, 71, 286, 90};
constexpr JRect labelRect{193, 71, 286, 80};
constexpr JRect valueRect{194, 83, 285, 90};

// The graph of the envelope, and its lowest lamp in the first column.
constexpr JRect graphRect{24, 10, 296, 57};
constexpr JRect lampRect{51, 45, 54, 48};
constexpr int lampPitch = lampRect.width() + 1;
constexpr int lampRows = 9;
constexpr int lampColumns = 60;
constexpr int graphSeconds = 4;

} // namespace reverb
