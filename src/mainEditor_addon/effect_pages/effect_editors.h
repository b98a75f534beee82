#pragma once

#include <span>

#include "include/editor_classes.h"

// Some effects have a front panel like that of the device they stand for. All panels of an effect are one add-on, and
// editorNumber chooses the one for the block that has the effect: insertion effect, chorus, reverb or master effect.

struct EffectEditorEntry {
    int type; // the effect's number in the list of types
    GUID classId;
};

struct EffectEditors {
    int editorNumber;
    std::span<const EffectEditorEntry> entries;
};

inline constexpr EffectEditorEntry insertionEditors[] = {
    {17, EffectEditorClass::Flanger},  {21, EffectEditorClass::PhaserMono}, {22, EffectEditorClass::PhaserStereo},
    {32, EffectEditorClass::Comp376},  {35, EffectEditorClass::WahAuto},    {36, EffectEditorClass::WahTouch},
    {37, EffectEditorClass::WahPedal}, {48, EffectEditorClass::Eq501}};
inline constexpr EffectEditorEntry chorusEditors[] = {
    {16, EffectEditorClass::Flanger}, {19, EffectEditorClass::PhaserMono}, {20, EffectEditorClass::PhaserStereo}};
inline constexpr EffectEditorEntry reverbEditors[] = {{1, EffectEditorClass::ReverbHall},
                                                      {4, EffectEditorClass::ReverbRoom}};
inline constexpr EffectEditorEntry masterEditors[] = {{2, EffectEditorClass::Comp376}};
