#pragma once

#include <array>

#include "com/api.h"

class JEffect;

// What an effect has, and tells its panel, by number. With a message come the thing itself or the place of the value;
// who asks gives the place for the answer.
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
    HostInfoProperty = 11,    // only to be asked for
    AttributesProperty = 12,  // only told: the parameter that has another range
    CustomProperties = 10000, // of the effect's own, counted from here
};

struct HostInfoRecord {
    std::array<int, 21> reserved{};
    int version = 2;
};
static_assert(sizeof(HostInfoRecord) == 88);

// What an effect sees of the world around it.
class KV_API JEffectWrapper {
public:
    virtual ~JEffectWrapper() = default;

    virtual bool editorCommand(int kind, void* data) = 0; // false: the panel does not know it
    virtual bool editorQuery(int id, void* out) = 0;
    virtual HostInfoRecord hostInfoRecord() const { return {}; }
};

// What a front panel sees of the world around it.
class KV_API JEditorWrapper {
public:
    virtual ~JEditorWrapper() = default;

    virtual JEffect& effect() = 0;
    bool effectProperty(int key, void* out); // JEffectProperty
    virtual void setParameterFromEditor(int index, float normalised) = 0;
};
