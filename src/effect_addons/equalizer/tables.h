/*
 * Describes the five-band equalizer as constant data: ranges, start values, pictures and the
 * layout of the panel. Controls refer to parameters by enum value and to pictures by bitmap
 * number, and the last object joins the tables for the window. Each parameter has one dial and one
 * value field.
 */
#pragma once

#include "effect_framework/effect_tables.h"

namespace equalizer {

// The order must match the rows of parameters and the values of a program. Bands 1 and 5 have no
// Q, so the bands don't start at even distances: band 2 starts at 2, band 3 at 5 and band 5 at 11.
enum Parameter {
    Frequency1,
    Gain1,
    Q2,
    Frequency2,
    Gain2,
    Q3,
    Frequency3,
    Gain3,
    Q4,
    Frequency4,
    Gain4,
    Frequency5,
    Gain5,
    OutputLevel
};

constexpr ParameterDescriptor parameters[] = {
    {"EQ1 F", ParameterDescriptor::Continuous, 12, 84, 0},
    {"EQ1 G", ParameterDescriptor::Continuous, 60, 300, 1},
    {"EQ2 Q", ParameterDescriptor::List, 0, 60, 2},
    {"EQ2 F", ParameterDescriptor::Continuous, 20, 124, 3},
    {"EQ2 G", ParameterDescriptor::Continuous, 0, 360, 4},
    {"EQ3 Q", ParameterDescriptor::List, 0, 60, 5},
    {"EQ3 F", ParameterDescriptor::Continuous, 20, 124, 6},
    {"EQ3 G", ParameterDescriptor::Continuous, 0, 360, 7},
    {"EQ4 Q", ParameterDescriptor::List, 0, 60, 8},
    {"EQ4 F", ParameterDescriptor::Continuous, 20, 124, 9},
    {"EQ4 G", ParameterDescriptor::Continuous, 0, 360, 10},
    {"EQ5 F", ParameterDescriptor::Continuous, 60, 120, 11},
    {"EQ5 G", ParameterDescriptor::Continuous, 60, 300, 12},
    {"OUTPUT LEVEL", ParameterDescriptor::Continuous, 60, 300, 13},
};

// Each start value is the middle of its range: 48 for 12 to 84, 72 for 20 to 124, and 180 for both
// 0 to 360 and 60 to 300. If a range changes, its start value has to be looked at too.
constexpr ProgramDescriptor programs[] = {
    {"Init1", {48, 180, 30, 72, 180, 30, 72, 180, 30, 72, 180, 90, 180, 180}},
};

constexpr BitmapDescriptor bitmaps[] = {
    {150, ":/img/dneq_knb_q.png"},   {160, ":/img/dneq_knb_f.png"},       {170, ":/img/dneq_knb_g.png"},
    {200, ":/img/dneq_knb_vol.png"}, {panelBitmap, ":/img/dneq_bak.png"},
};

// The dials differ only in picture and centre. The hit rectangle is relative to the control's
// corner and reaches 3 pixels beyond it to the left and above, so a dial at 94, 30 takes clicks
// from 91, 27 on.
constexpr ControlStyle dial(int bitmap, const JPoint& centre)
{
    return {.kind = ControlKind::Dial,
            .bitmap = bitmap,
            .frameCount = 31,
            .frameHeight = 24,
            .hitRect = {-3, -3, 27, 24},
            .centre = centre};
}

constexpr ControlStyle qDial = dial(150, {11, 11});
constexpr ControlStyle frequencyDial = dial(160, {11, 11});
constexpr ControlStyle gainDial = dial(170, {11, 11});
constexpr ControlStyle outputDial = dial(200, {12, 12});
constexpr ControlStyle readOut{.kind = ControlKind::ReadOut};

// The bands are columns 52 pixels apart, with the dials' left edges at 42, 94, 146, 198 and 250. A
// band's value field starts 13 pixels left of its dial and right at the dial's lower edge, so both
// rows must move together.
constexpr PanelControl controls[] = {
    {qDial, Q2, {94, 30, 120, 54}},
    {qDial, Q3, {146, 30, 172, 54}},
    {qDial, Q4, {198, 30, 224, 54}},
    {frequencyDial, Frequency1, {42, 74, 68, 98}},
    {frequencyDial, Frequency2, {94, 74, 120, 98}},
    {frequencyDial, Frequency3, {146, 74, 172, 98}},
    {frequencyDial, Frequency4, {198, 74, 224, 98}},
    {frequencyDial, Frequency5, {250, 74, 276, 98}},
    {gainDial, Gain1, {42, 118, 68, 142}},
    {gainDial, Gain2, {94, 118, 120, 142}},
    {gainDial, Gain3, {146, 118, 172, 142}},
    {gainDial, Gain4, {198, 118, 224, 142}},
    {gainDial, Gain5, {250, 118, 276, 142}},
    {outputDial, OutputLevel, {254, 25, 278, 49}},
    {readOut, Q2, {81, 54, 130, 65}},
    {readOut, Q3, {133, 54, 182, 65}},
    {readOut, Q4, {185, 54, 234, 65}},
    {readOut, Frequency1, {29, 98, 78, 109}},
    {readOut, Frequency2, {81, 98, 130, 109}},
    {readOut, Frequency3, {133, 98, 182, 109}},
    {readOut, Frequency4, {185, 98, 234, 109}},
    {readOut, Frequency5, {237, 98, 286, 109}},
    {readOut, Gain1, {29, 142, 78, 153}},
    {readOut, Gain2, {81, 142, 130, 153}},
    {readOut, Gain3, {133, 142, 182, 153}},
    {readOut, Gain4, {185, 142, 234, 153}},
    {readOut, Gain5, {237, 142, 286, 153}},
    {readOut, OutputLevel, {242, 49, 291, 60}},
};

constexpr EffectTables tables{"ANX EQ 501", parameters, programs, bitmaps, controls};

} // namespace equalizer
