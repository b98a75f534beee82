#pragma once

#include <span>

#include "effect_framework/drawing/geometry.h"

// What an effect is, as tables: its parameters, presets, pictures, and the controls on its front panel. They need
// nothing of Qt, because the program that draws the pictures reads them too. So each position is written once.

struct ConverterRecord;

struct ParameterDescriptor {
    enum Kind { Continuous, List, Switch };

    const char* name;
    Kind kind;
    int minimum; // of the device's values, as long as the device has not told its own
    int maximum;
    int slot; // in the sixteen parameters of a block, counted from 0; -1: the device has no such parameter
    std::span<const char* const> positions = {}; // names of a list's values, where a switch on the panel shows them

    // For an effect that does more with its values than to show those of the device.
    const char* label = "";                     // the unit
    const ConverterRecord* converter = nullptr; // null: the values are the whole numbers of the range
    float step = 0; // between two normalised values; 0: a whole number, or a hundredth of the way
    int flags = 0;  // the effect's own
};

struct ProgramDescriptor {
    const char* name;
    int values[16]; // of the device, one for each parameter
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
    Special,      // the effect makes it itself
};

// What controls of the same make share. Rectangles count from the control's corner, and null ones stand for the
// whole control.
struct ControlStyle {
    ControlKind kind;
    int bitmap = 0;         // the film strip, or the knob of a slider
    int disabledBitmap = 0; // 0: is never disabled
    int frameCount = 0;
    int frameHeight = 0;
    JRect drawRect = {};
    JRect hitRect = {};

    // The way of dials and rotary switches, in whole degrees, clockwise from straight below the centre.
    JPoint centre = {};
    int startAngle = 30;
    int endAngle = 330;
    bool pointerGrab = false; // the knob can also be gripped at the end opposite its pointer

    JRect knob = {};                       // of sliders and slide switches, at the start of their way
    std::span<const JRect> positions = {}; // of switches: a click there chooses the value
};

// These styles are alike on all panels.
constexpr ControlStyle readOut{.kind = ControlKind::ReadOut};
constexpr ControlStyle dimmableArea{.kind = ControlKind::Area};

// A part of the panel with a second look, for the time in which it has no effect.
struct DimmedArea {
    int bitmap;
    JRect rect; // on the panel
};

struct PanelControl {
    ControlStyle style;
    int tag; // the number of the parameter, of a meter the channel
    JRect rect;
    const DimmedArea* dimmed = nullptr; // behind the disabled control
};

struct EffectTables {
    const char* title; // on the panel
    std::span<const ParameterDescriptor> parameters;
    std::span<const ProgramDescriptor> programs;
    std::span<const BitmapDescriptor> bitmaps;
    std::span<const PanelControl> controls; // in the order in which they are drawn
    int meterChannels = 0;
};
