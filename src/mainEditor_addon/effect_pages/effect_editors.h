#pragma once

#include <span>

#include "com/guid.h"

// Some effects have a front panel like that of the device they stand for. Each of these effects is an add-on, which
// numbers its panels by the block that they belong to.

struct EffectEditorEntry {
    int type; // of the effect, in its block
    GUID classId;
};

struct EffectEditors {
    int editorNumber;
    std::span<const EffectEditorEntry> entries;
};

namespace EffectAddOn {

inline constexpr GUID Flanger{0x0642D776, 0xAA2E, 0x4A3A, {0x95, 0xD3, 0x9F, 0x61, 0x9A, 0x81, 0x18, 0x6E}};
inline constexpr GUID PhaserMono{0x0B6364F7, 0x5001, 0x444B, {0xA9, 0xDD, 0x8C, 0xC0, 0x20, 0xE1, 0x2A, 0x3B}};
inline constexpr GUID PhaserStereo{0xD577377B, 0x3003, 0x49BB, {0xB0, 0xEC, 0x5C, 0x01, 0x69, 0x4F, 0xBD, 0xA7}};
inline constexpr GUID Comp376{0x571AC43B, 0xF1E4, 0x483F, {0xB5, 0x16, 0x3D, 0xBB, 0x61, 0x9A, 0x46, 0x7F}};
inline constexpr GUID WahAuto{0x92CFD0B7, 0x155C, 0x4524, {0x8E, 0xBC, 0x03, 0x84, 0xBC, 0xA4, 0x41, 0xA8}};
inline constexpr GUID WahTouch{0x6FF672DD, 0x60B1, 0x4C8C, {0x90, 0xDB, 0xBB, 0x79, 0xC1, 0xA3, 0x37, 0x38}};
inline constexpr GUID WahPedal{0x6F3D7A35, 0x134B, 0x4086, {0x93, 0xBA, 0x5F, 0xB9, 0xE9, 0xC0, 0xB6, 0x58}};
inline constexpr GUID Eq501{0x6CF6426E, 0x4B07, 0x453C, {0xAF, 0x0D, 0xF3, 0x64, 0x44, 0x04, 0x9E, 0x2F}};
inline constexpr GUID ReverbHall{0xB0C4803F, 0xA6D3, 0x4503, {0xB7, 0xED, 0x5E, 0xA1, 0x8B, 0x21, 0xEA, 0x4A}};
inline constexpr GUID ReverbRoom{0xFE6DE772, 0x986C, 0x4181, {0xAE, 0xC5, 0x97, 0x73, 0xAA, 0x39, 0xEA, 0x08}};

} // namespace EffectAddOn

inline constexpr EffectEditorEntry insertionEditors[] = {{17, EffectAddOn::Flanger},      {21, EffectAddOn::PhaserMono},
                                                         {22, EffectAddOn::PhaserStereo}, {32, EffectAddOn::Comp376},
                                                         {35, EffectAddOn::WahAuto},      {36, EffectAddOn::WahTouch},
                                                         {37, EffectAddOn::WahPedal},     {48, EffectAddOn::Eq501}};
inline constexpr EffectEditorEntry chorusEditors[] = {
    {16, EffectAddOn::Flanger}, {19, EffectAddOn::PhaserMono}, {20, EffectAddOn::PhaserStereo}};
inline constexpr EffectEditorEntry reverbEditors[] = {{1, EffectAddOn::ReverbHall}, {4, EffectAddOn::ReverbRoom}};
inline constexpr EffectEditorEntry masterEditors[] = {{2, EffectAddOn::Comp376}};
