#pragma once

#include <array>

#include "com/api.h"

class JEffect;

// The numbers of an effect's properties. The effect also sends them to its panel as messages: with the object itself,
// or with the address of the value. To ask for a property, pass the address for the answer.
enum JEffectProperty : int {
    EffectProperty = 0,
    CoreProperty = 1,
    StorageProperty = 2,
    MetersProperty = 3,
    MidiEventsProperty = 4,
    SampleRateProperty = 5, // double
    BlockSizeProperty = 6,  // int
    RunningProperty = 9,    // bool
    VuTimeOffsetProperty = 10,
    HostInfoProperty = 11,    // is never sent as a message
    AttributesProperty = 12,  // is only sent as a message: the parameter that has another range
    CustomProperties = 10000, // the first number for the effect's own properties
};

struct HostInfoRecord {
    std::array<int, 21> reserved{};
    int version = 2;
};
static_assert(sizeof(HostInfoRecord) == 88);

// The functions that an effect can call.
class KV_API JEffectWrapper {
public:
    virtual ~JEffectWrapper() = default;

    virtual bool editorCommand(int kind, void* data) = 0; // False: the panel doesn't know this kind.
    virtual bool editorQuery(int id, void* out) = 0;
    virtual HostInfoRecord hostInfoRecord() const { return {}; }
};

// The functions that a front panel can call.
class KV_API JEditorWrapper {
public:
    virtual ~JEditorWrapper() = default;

    virtual JEffect& effect() = 0;
    bool effectProperty(int key, void* out); // key: a JEffectProperty.
    virtual void setParameterFromEditor(int index, float normalised) = 0;
};
