#pragma once

#include "cma/foundation/effect_node.h"
#include "cma/models/parameter_node.h"
#include "cma/tables/effect_parameter_spec.h"
#include "cma/tables/multi_tables.h"

// The effects that several models have. Initialising one chooses its default type, which sets all its values.
namespace CMA {

struct KV_API ReverbNode : EffectNodeBase<EffectSpecification<reverbTables>> {
    using EffectNodeBase::EffectNodeBase;
    void initialize(bool notify);

    ModelParams<unsigned char> param8{specificationOf<effectReverbParam8Spec>(), this, "param8"};
};

struct KV_API ChorusNode : EffectNodeBase<EffectSpecification<chorusTables>> {
    using EffectNodeBase::EffectNodeBase;
    void initialize(bool notify);

    ModelParams<unsigned char> param8{specificationOf<effectChorusParam8Spec>(), this, "param8"};
};

struct KV_API MasterEffectNode : EffectNodeBase<EffectSpecification<masterEffectTables>> {
    using EffectNodeBase::EffectNodeBase;
    void initialize(bool notify);

    ModelParams<unsigned char> param8{specificationOf<effectMasterParam8Spec>(), this, "param8"};
};

// An insertion effect.
struct KV_API BlockNode : EffectNodeBase<EffectSpecification<insertionTables>> {
    using EffectNodeBase::EffectNodeBase;
    void initialize(bool notify);
};

struct KV_API MasterEqNode : ModelSrv::ModelNode {
    static constexpr unsigned char Peak = 1;        // the shape of a band
    static constexpr unsigned char LowestPeak = 10; // 63 Hz

    // A peak needs a higher frequency than a shelf. Loaded frequencies are not corrected, because the shape is only
    // loaded after them.
    struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
        using ModelParams::deserialize;
        using ModelParams::ModelParams;
        bool correct(unsigned char& value, unsigned index) override;
        unsigned deserialize(const unsigned char* memory, unsigned index, ModelSrv::ModelRoot* root,
                             bool notify) override;
        // Switch the correction off while a whole equalizer is converted: its frequencies are taken as they are.
        void changeCorrectType(bool enable) { m_corrects = enable; }

    private:
        bool m_corrects = true;
    };

    using ModelNode::ModelNode;
    void initialize(bool notify) { param8.initialize(notify); }

    ExceptionalParam8 param8{specificationOf<masterEqParam8Spec>(), this, "param8"};
};

} // namespace CMA
