#pragma once

#include "cma/tables/effect_types.h"

namespace CMA {

// The types of one kind of effect block, with their bank selects and categories.
struct EffectTables {
    std::span<const EffectParameterSpecTable<unsigned short>> types;
    std::span<const BankSelect> banks;
    std::span<const EffectCategory> categories;
    unsigned short defaultType;
};

extern KV_API const EffectTables reverbTables;
extern KV_API const EffectTables chorusTables;
extern KV_API const EffectTables masterEffectTables;
extern KV_API const EffectTables insertionTables;
extern KV_API const EffectTables insertionLTables;

// The parameters of one effect block. The first five choose an effect and its preset, the others belong to the chosen
// effect. While the link is on (enableLink()), a change of one of the five also sets those that must match it, and a
// new preset sets its values.
class KV_API EffectParameterSpecTableInterface : public ModelSrv::ParameterSpecInterface<unsigned short> {
public:
    explicit EffectParameterSpecTableInterface(const EffectTables& tables) : m_tables(tables) {}

    void bindParameters(ModelSrv::ModelParameters<unsigned short>* parameters) override { m_parameters = parameters; }
    // Sets the other selectors to match the changed one. Returns whether a new preset must set its values.
    bool isSelectionChange(const unsigned short* data, unsigned index,
                           ModelSrv::ModelParameters<unsigned short>* parameters) override;
    unsigned getFirstDependentIndex() const override;
    bool isSelector(unsigned index) const override;
    void enableLink(bool enable) override { m_linked = enable; }

    unsigned getCurrentType() const override;
    unsigned getTypeSum() const override { return m_tables.types.size(); }
    const char* getTypeName(unsigned type) const override;
    unsigned getCurrentPreset() const override;
    unsigned getPresetSum() const override;
    const char* getPresetName(unsigned preset) const override;

    unsigned getParamSum() const override;
    const char* getName(unsigned index) const override;
    unsigned getValueSum(unsigned index) const override;
    unsigned short getDefault(unsigned index) const override;
    unsigned short getMax(unsigned index) const override;
    unsigned short getMin(unsigned index) const override;
    unsigned short getCentre(unsigned index) const override;
    bool hasDisplayTable(unsigned index) const override;
    // Context 255 asks for the full names of categories, all others for short ones. The text of a time is valid until
    // the next one is asked for.
    const char* getDisplayString(unsigned index, unsigned context, ModelSrv::StringFormat format,
                                 unsigned i) const override;
    bool isParamEnabled(unsigned index) const override;
    bool correct(ModelSrv::ModelParameters<unsigned short>* parameters, unsigned index,
                 unsigned short& value) const override;

    unsigned getCategorySum() const { return m_tables.categories.size(); }
    unsigned getCurrentCategory() const;
    const char* getCategoryName(unsigned category, unsigned context) const;
    unsigned getCategoryOfType(unsigned type) const;
    // Returns type 0 if no type has this bank select.
    unsigned getTypeFromBank(unsigned msb, unsigned lsb) const;
    unsigned getTypeMsb(unsigned type) const;
    unsigned getTypeLsb(unsigned type) const;
    // Returns the value that the parameter has in this preset of this type.
    unsigned short getPresetValue(unsigned index, unsigned msb, unsigned lsb, unsigned preset) const;

private:
    const EffectParamSpec<unsigned short>& parameter(unsigned index) const;
    unsigned currentChoice(unsigned index, unsigned count) const;
    void followBank(unsigned lsb);
    void followType(unsigned type);
    void followCategory(unsigned category);

    EffectTables m_tables;
    ModelSrv::ModelParameters<unsigned short>* m_parameters = nullptr;
    bool m_linked = true;
    bool m_followsBank = false;
    mutable std::array<char, 16> m_timeText = {};
};

// The specification of one kind of block.
template <const EffectTables& tables> struct EffectSpecification : EffectParameterSpecTableInterface {
    EffectSpecification() : EffectParameterSpecTableInterface(tables) {}
};

} // namespace CMA
