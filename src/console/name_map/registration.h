#pragma once

#include "console/name_map/named_values.h"

// Registers single parameters with what the framework itself knows of them.
//
// The functions with "index" are for a group of equal elements. The index is the element's number in this group, and
// stands before the group's name as two digits. Element 0 also gets the name without digits, which pages use for the
// element that they are bound to.

QString numberedGroup(int number, const QString& group);

KV_API void addAssistantMapEx(NamedValues& memory, const QString& group, const QString& name, short element,
                              short parameter, short index, short channel, ModelSrv::ModelPart* block, int leaf);
// Registers a parameter that exists several times in each element of the group. nameIndex counts it there, and stands
// before its name as two digits.
KV_API void addAssistantMapEx(NamedValues& memory, const QString& group, const QString& name, short element,
                              short parameter, short groupIndex, short nameIndex, short channel,
                              ModelSrv::ModelPart* block, int leaf);
KV_API void addInsideValMapEx(NamedValues& memory, const QString& group, const QString& name, short element,
                              short parameter, short index, short channel, int minimum, int maximum, int defaultValue);

// For parameters that choose the type of an effect; the first function is for those that are registered already.
void addEffectType(NamedValues& memory, ValueAddress address, short channel, ModelSrv::ModelPart* block, int leaf);
KV_API void addAssistantTypeMap(NamedValues& memory, const QString& group, const QString& name, short element,
                                short parameter, short channel, ModelSrv::ModelPart* block, int leaf);
KV_API void addAssistantTypeMapEx(NamedValues& memory, const QString& group, const QString& name, short element,
                                  short parameter, short index, short channel, ModelSrv::ModelPart* block, int leaf);

// In voice mode, the multi's leaf stands for the voice's.
KV_API void addVoiceModeParamMap(NamedValues& memory, const TMemLeaf& multiLeaf, const TMemLeaf& voiceLeaf);
