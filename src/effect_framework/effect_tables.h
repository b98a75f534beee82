#pragma once

#include <span>

#include "effect_framework/drawing/geometry.h"

// The tables of an effect: its parameters, presets, pictures, and the controls on its front panel. They don't use Qt,
// since the program that draws the pictures includes them, too. So each position is written only once.

struct ConverterRecord;

struct ParameterDescriptor {
    enum Kind { Continuous, List, Switch };

    const char* name;
    Kind kind;
    int minimum; // the smallest value, until the device's own range is known
    int maximum;
    int slot; // the index in the sixteen parameters of a block; -1: the device has no such parameter
    std::span<const char* const> positions = {}; // names of a list's values, if a switch on the panel shows them

    // The following fields are only for effects whose values differ from the device's.
    const char* label = "";                     // the unit
    const ConverterRecord* converter = nullptr; // null: the values are the whole numbers of the range
    float step = 0; // distance of two normalised values; 0: one whole number, or 0.01 if the values aren't whole
    int flags = 0;  // flags with a meaning only for the effect
};

struct ProgramDescriptor {
    const char* name;
    int values[16]; // the device's values, one for each parameter
};

struct BitmapDescriptor {
    int id;
    const char* path;
};

constexpr int panelBitmap = 500; // the background of every panel
constexpr JRect panelRect{0, 0, 312, 166};

enum class ControlKind {
    Dial,
    RotarySwitch,
    SlideSwitch,
    Slider,
    Meter,
    ReadOut,
    HoverReadOut, // appears only while its control is used
    Area,         // a part of the panel that can be dimmed
    Special,      // the effect makes this control itself
};

// What controls of the same type share. Rectangles count from the control's corner. A null one means the whole control.
struct ControlStyle {
    ControlKind kind;
    int bitmap = 0;         // the film strip, or the knob of a slider
    int disabledBitmap = 0; // 0: the control is never disabled
    int frameCount = 0;
    int frameHeight = 0;
    JRect drawRect = {};
    JRect hitRect = {};

    // The way of dials and rotary switches, in whole degrees, clockwise from straight below the centre.
    JPoint centre = {};
    int startAngle = 30;
    int endAngle = 330;
    bool pointerGrab = false; // the knob can also be gripped at the end opposite its pointer

    JRect knob = {};                       // the knob of a slider or slide switch, at the start of its way
    std::span<const JRect> positions = {}; // a switch's labels: a click on one chooses its value
};

// These styles are the same on all panels.
constexpr ControlStyle readOut{.kind = ControlKind::ReadOut};
constexpr ControlStyle dimmableArea{.kind = ControlKind::Area};

// A part of the panel with a second look, which is shown while its parameter has no effect.
struct DimmedArea {
    int bitmap;
    JRect rect; // on the panel
};

struct PanelControl {
    ControlStyle style;
    int tag; // the parameter's number; for a meter, the channel
    JRect rect;
    const DimmedArea* dimmed = nullptr; // the look behind the disabled control
};

struct EffectTables {
    const char* title; // on the panel
    std::span<const ParameterDescriptor> parameters;
    std::span<const ProgramDescriptor> programs;
    std::span<const BitmapDescriptor> bitmaps;
    std::span<const PanelControl> controls; // in the order in which they are drawn
    int meterChannels = 0;
};
