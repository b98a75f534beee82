#pragma once

#include "cma/foundation/parameter_spec.h"
#include "system_service/model_tree/parameter_set.h"

// The specifications of a voice's parameters, which differ between normal voices and drum voices.
namespace CMA {

enum VoiceType : unsigned char { VoiceType_Normal, VoiceType_Drum };

// Reads the table of the voice's type.
template <class T> class KV_API VoiceSpecInterface : public ParamSpecTableInterface<T> {
public:
    VoiceSpecInterface(const ParamSpecTable<T>& tables, const ModelSrv::ModelPart& voiceType)
        : ParamSpecTableInterface<T>(tables)
    {
        this->bindSelector(&voiceType);
    }
};

// The sub categories' ranges depend on the main categories.
class KV_API CommonParam8SpecInterface : public VoiceSpecInterface<unsigned char> {
public:
    explicit CommonParam8SpecInterface(const ModelSrv::ModelPart& voiceType);
    void bindParameters(ModelSrv::ModelParameters<unsigned char>* parameters) override { m_parameters = parameters; }
    unsigned getValueSum(unsigned index) const override;
    unsigned char getMax(unsigned index) const override;

private:
    const ModelSrv::ModelParameters<unsigned char>* m_parameters = nullptr;
};

// Context 255 asks for full texts. For all others, some texts are shorter.
class KV_API ElementParam8SpecInterface : public VoiceSpecInterface<unsigned char> {
public:
    explicit ElementParam8SpecInterface(const ModelSrv::ModelPart& voiceType);
    const char* getDisplayString(unsigned index, unsigned context, ModelSrv::StringFormat format,
                                 unsigned i) const override;
};

} // namespace CMA
