#pragma once

#include "cma/foundation/parameter_spec.h"
#include "system_service/model_tree/parameter_set.h"

// Specifications of parameters that depend on other values or on the number of the part.
namespace CMA {

// The sub category's range depends on the main category.
class KV_API MultiCommonParam8SpecInterface : public ParamSpecInterface<unsigned char> {
public:
    MultiCommonParam8SpecInterface();
    void bindParameters(ModelSrv::ModelParameters<unsigned char>* parameters) override { m_parameters = parameters; }
    unsigned getValueSum(unsigned index) const override;
    unsigned char getMax(unsigned index) const override;

private:
    const ModelSrv::ModelParameters<unsigned char>* m_parameters = nullptr;
};

// In the format with units, the text of a program number also names its group, as in "017(B01)".
class KV_API PartVoiceSpecInterface : public ParamSpecInterface<unsigned char> {
public:
    PartVoiceSpecInterface();
    const char* getDisplayString(unsigned index, unsigned context, ModelSrv::StringFormat format,
                                 unsigned i) const override;
};

// A part that plays drums has another name for its last output.
class KV_API PartParam8SpecInterface : public ParamSpecInterface<unsigned char> {
public:
    // The voice is the part's bank select and program number.
    explicit PartParam8SpecInterface(const ModelSrv::ModelParameters<unsigned char>& voice);
    bool isDrumVoiceSelected() const;

protected:
    const ParamSpec<unsigned char>& record(unsigned index) const override;

private:
    const ModelSrv::ModelParameters<unsigned char>& m_voice;
};

// Each audio input part has its own outputs.
class KV_API AudioInputPartParam8SpecInterface : public ParamSpecInterface<unsigned char> {
public:
    using ParamSpecInterface::ParamSpecInterface;
    void bindParameters(ModelSrv::ModelParameters<unsigned char>* parameters) override { m_parameters = parameters; }

protected:
    const ParamSpec<unsigned char>& record(unsigned index) const override;

private:
    const ModelSrv::ModelParameters<unsigned char>* m_parameters = nullptr;
};

} // namespace CMA
