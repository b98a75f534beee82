#pragma once

#include <array>
#include <type_traits>
#include <vector>

#include <QStringList>

#include "com/api.h"
#include "effect_framework/effect_tables.h"
#include "effect_framework/values/converters.h"

class TMemProxy;
class ZebIMemAPI;

// Convert a normalised value into the number of its step, counted from 0, and back.
KV_API int stepIndex(float value, float step);
KV_API float stepToNormalisedValue(int index, float step); // Returns the middle of the step.

struct ParameterSlot {
    int parameter;
    int slot;
};

// The parameters of an effect, and their values in each program. A normalised value lies between 0 and 1. The device's
// values are whole numbers. A parameter that is bound to the device uses the device's range and texts.
//
// For a parameter that doesn't exist, setters do nothing, the value is 0, and conversions return the number unchanged.
class KV_API JZebParameterStorage {
public:
    explicit JZebParameterStorage(const EffectTables& tables) { setUp(tables); }

    void setUp(const EffectTables& tables);
    void allocate(int programs, int parameters); // Keeps existing values. There is always at least one program.
    void clear();

    int parameterCount() const { return static_cast<int>(m_parameters.size()); }
    bool contains(int index) const { return index >= 0 && index < parameterCount(); }
    int programCount() const { return static_cast<int>(m_programs.size()); }
    void selectProgram(int program);
    int currentProgram() const { return m_currentProgram; }

    // Values of the current program.
    void setProgramData(const ProgramDescriptor& program);
    void setProgramName(const QString& name) { program().name = name; }
    const QString& programName() const { return program().name; }
    const std::vector<float>& values() const { return program().values; }
    float value(int index) const { return contains(index) ? values()[index] : 0; }
    void setValue(int index, float normalised);
    float deviceValue(int index) const { return denormalise(index, value(index)); }
    void setDeviceValue(int index, float value) { setValue(index, normalise(index, value)); }
    bool switchValue(int index) const { return value(index) >= 0.5F; }
    void setSwitch(int index, bool on) { setValue(index, on ? 1 : 0); }
    int stepValue(int index) const { return ::stepIndex(value(index), step(index)); }
    void setStepValue(int index, int position) { setValue(index, stepToNormalisedValue(position, step(index))); }

    // The default values of the current program.
    const std::vector<float>& defaults() const { return program().defaults; }
    float defaultValue(int index) const { return contains(index) ? defaults()[index] : 0; }
    void setDefault(int index, float normalised);
    float deviceDefault(int index) const { return denormalise(index, defaultValue(index)); }
    void setDeviceDefault(int index, float value) { setDefault(index, normalise(index, value)); }
    bool switchDefault(int index) const { return defaultValue(index) >= 0.5F; }
    void setSwitchDefault(int index, bool on) { setDefault(index, on ? 1 : 0); }
    int stepDefault(int index) const { return ::stepIndex(defaultValue(index), step(index)); }
    void setStepDefault(int index, int position) { setDefault(index, stepToNormalisedValue(position, step(index))); }

    // The description of a parameter.
    void setParameterDescriptor(int index, const ParameterDescriptor& parameter);
    ParameterDescriptor::Kind kind(int index) const { return parameter(index).kind; }
    void setKind(int index, ParameterDescriptor::Kind kind) { set(index, &ParameterRecord::kind, kind); }
    float minimum(int index) const { return parameter(index).minimum; }
    void setMinimum(int index, float value) { set(index, &ParameterRecord::minimum, value); }
    float maximum(int index) const { return parameter(index).maximum; }
    void setMaximum(int index, float value) { set(index, &ParameterRecord::maximum, value); }
    float step(int index) const; // The distance of two normalised values.
    // 0 stands for one whole number, or for 0.01 if the values aren't whole.
    void setStep(int index, float step) { set(index, &ParameterRecord::step, step); }
    QString name(int index) const { return parameter(index).name; }
    void setName(int index, const QString& name) { set(index, &ParameterRecord::name, name); }
    QString label(int index) const { return parameter(index).label; }
    void setLabel(int index, const QString& label) { set(index, &ParameterRecord::label, label); }
    int flags(int index) const { return parameter(index).flags; }
    void setFlags(int index, int flags) { set(index, &ParameterRecord::flags, flags); }
    QString valueName(int index, int position) const { return parameter(index).valueNames.value(position); }
    int valueNameCount(int index) const { return static_cast<int>(parameter(index).valueNames.size()); }
    void setValueNames(int index, const QStringList& names); // The range becomes the number of names.

    // Null functions: the values are the whole numbers of the range.
    ConverterRecord converter(int index) const { return parameter(index).converter; }
    void setConverter(int index, const ConverterRecord& converter)
    {
        set(index, &ParameterRecord::converter, converter);
    }

    float normalise(int index, float deviceValue) const;
    float denormalise(int index, float normalised) const;
    float stepBy(int index, float normalised, int steps) const;
    QString valueText(int index, float normalised) const
    {
        return deviceValueText(index, denormalise(index, normalised));
    }
    QString deviceValueText(int index, float value) const;

    const char* bitmapPath(int id) const; // Null: there is none.
    void setBitmapTable(std::span<const BitmapDescriptor> bitmaps) { m_bitmaps = bitmaps; }

    // The sixteen slots of the device's block.
    void setMemAPI(ZebIMemAPI* memory) { m_memory = memory; }
    void setProxy(int slot, TMemProxy* proxy);
    TMemProxy* proxy(int slot) const; // Null: none.
    TMemProxy* proxyForParameter(int index) const { return proxy(slotForParameter(index)); }
    bool updateRange(int slot);                                             // True: the device's range has changed.
    int parameterForSlot(int slot) const;                                   // -1: none
    int slotForParameter(int index) const { return parameter(index).slot; } // -1: none
    void setParameterMap(std::span<const ParameterSlot> map); // Parameters that the map doesn't contain get no slot.
    bool isBound(int index) const { return boundProxy(slotForParameter(index)); }

private:
    struct ParameterRecord {
        ParameterDescriptor::Kind kind = ParameterDescriptor::Continuous;
        float minimum = 0;
        float maximum = 1;
        float step = 0;
        int slot = -1;
        QString name;
        QString label;
        QStringList valueNames;
        ConverterRecord converter;
        int flags = 0;

        bool hasWholeNumbers() const;
    };

    struct ProgramRecord {
        QString name;
        std::vector<float> values;
        std::vector<float> defaults;
    };

    const ParameterRecord& parameter(int index) const; // An unknown index gives a default record.
    template <class Field> void set(int index, Field ParameterRecord::*field, const std::type_identity_t<Field>& value)
    {
        if (contains(index))
            m_parameters[index].*field = value;
    }
    const ProgramRecord& program() const { return m_programs[m_currentProgram]; }
    ProgramRecord& program() { return m_programs[m_currentProgram]; }
    TMemProxy* boundProxy(int slot) const; // Null: the device has no such value.

    std::vector<ParameterRecord> m_parameters;
    std::vector<ProgramRecord> m_programs;
    int m_currentProgram = 0;
    std::span<const BitmapDescriptor> m_bitmaps;
    ZebIMemAPI* m_memory = nullptr;
    std::array<TMemProxy*, 16> m_proxies{};
};
