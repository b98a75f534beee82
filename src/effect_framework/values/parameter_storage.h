#pragma once

#include <array>
#include <vector>

#include <QString>

#include "com/api.h"
#include "effect_framework/effect_tables.h"

class TMemProxy;
class ZebIMemAPI;

// The parameters of an effect, and their values in each of its programs. A normalised value lies between 0 and 1; the
// device's are whole numbers. A parameter that is bound to the device has its range and texts.
class KV_API JZebParameterStorage {
public:
    explicit JZebParameterStorage(const EffectTables& tables);

    int parameterCount() const { return static_cast<int>(m_parameters.size()); }
    bool contains(int index) const { return index >= 0 && index < parameterCount(); }
    int programCount() const { return static_cast<int>(m_programs.size()); }
    void selectProgram(int program);
    int currentProgram() const { return m_currentProgram; }

    // Values of the current program. What is said of a parameter that does not exist is ignored, its value is 0.
    const std::vector<float>& values() const { return m_programs[m_currentProgram]; }
    float value(int index) const;
    void setValue(int index, float normalised);
    float deviceValue(int index) const { return denormalise(index, value(index)); }

    float minimum(int index) const;
    float maximum(int index) const;
    float step(int index) const; // between two normalised values
    float normalise(int index, float deviceValue) const;
    float denormalise(int index, float normalised) const;
    float stepBy(int index, float normalised, int steps) const;
    QString valueText(int index, float normalised) const;

    const char* bitmapPath(int id) const; // null: there is none

    // The sixteen slots of the device's block.
    void setMemAPI(ZebIMemAPI* memory) { m_memory = memory; }
    void setProxy(int slot, TMemProxy* proxy);
    bool updateRange(int slot);            // true: the device has another one now
    int parameterForSlot(int slot) const;  // -1: none
    int slotForParameter(int index) const; // -1: none
    bool isBound(int index) const { return boundProxy(slotForParameter(index)); }

private:
    struct ParameterRecord {
        ParameterDescriptor::Kind kind;
        float minimum;
        float maximum;
        int slot;
    };

    TMemProxy* boundProxy(int slot) const; // null: the device has no such value

    std::vector<ParameterRecord> m_parameters;
    std::vector<std::vector<float>> m_programs;
    int m_currentProgram = 0;
    std::span<const BitmapDescriptor> m_bitmaps;
    ZebIMemAPI* m_memory = nullptr;
    std::array<TMemProxy*, 16> m_proxies{};
};

// Steps of a normalised value, counted from 0.
KV_API int stepIndex(float value, float step);
KV_API float stepToNormalisedValue(int index, float step); // the middle of the step
