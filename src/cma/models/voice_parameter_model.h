#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/effect_nodes.h"
#include "cma/models/voice_specifications.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

inline constexpr const char* initialVoiceName = "Initialized Voice";
inline constexpr const char* initialDrumVoiceName = "Initialized Drum";

struct VoiceModelSpec {
    unsigned partSum = 16;
    unsigned insertionSum = 2;
    unsigned elementSum = 73; // of a normal voice only the first eight exist
};

// The voice of one part: a normal voice with eight elements, or a drum voice with a key for each note.
struct KV_API VoiceParameterModel : CustomModelRoot {
    VoiceParameterModel(EvtSrv::EventPortManager* manager, unsigned part, const VoiceModelSpec& specification = {});

    unsigned getPart() const { return m_part; }
    unsigned char getVoiceType() const { return common.type.getValue(); }
    unsigned getElementSum() const override { return elements.size(); }

    // Makes it the initial voice of that type.
    void initialize(unsigned char voiceType, bool notify = false);
    // Switches loading: while it is off, loaded values are ignored.
    void enableUpdate(bool enable);

    struct KV_API CommonNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(unsigned char voiceType, bool notify);

        ModelLeafStr<21> name{this, "name"};
        ModelSrv::ModelLeafLimit<unsigned char, 0, 1> type{this, "type"};
        CommonParam8SpecInterface specification{type};
        ModelParams<unsigned char> param8{specification, this, "param8"};
    };

    // The insertion effects A and B are blocks. Effect L is a vocoder, and its parameters stand here.
    struct KV_API InsertionNode : ModelSrv::ModelNode {
        InsertionNode(ModelPart* parent, const char* name, const ModelPart& voiceType, unsigned blockSum);
        void initialize(bool notify);

        VoiceSpecInterface<unsigned char> specification8;
        ModelParams<unsigned char> param8{specification8, this, "param8"};
        EffectSpecification<insertionLTables> specification;
        EffectNodelParams<unsigned short> param16{specification, this, "param16"};
        ModelSrv::ModelNodeArray<BlockNode> blocks;
    };

    // All elements of a voice share these specifications.
    struct ElementSpecifications {
        explicit ElementSpecifications(const ModelPart& voiceType);

        ElementParam8SpecInterface param8;
        VoiceSpecInterface<unsigned short> param16;
    };

    // An element, or the key of a drum voice.
    struct KV_API ElementNode : ModelSrv::ModelNode {
        // Keeps the break points of a scaling in order and the equalizer's frequency within its type's range.
        struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
            using ModelParams::ModelParams;
            unsigned char getDefault(unsigned index) const override;
            bool correct(unsigned char& value, unsigned index) override;
            // Switch the ordering off while a whole element is loaded: its break points are taken as they are.
            void changeCorrectType(bool enable) { m_ordersBreakPoints = enable; }

        private:
            void orderBreakPoint(unsigned char& value, unsigned index, unsigned first) const;

            bool m_ordersBreakPoints = true;
        };

        ElementNode(ModelPart* parent, const char* name, ElementSpecifications& specifications)
            : ModelNode(parent, name), param8(specifications.param8, this, "param8"),
              param16(specifications.param16, this, "param16")
        {
        }
        void initialize(bool notify);

        ExceptionalParam8 param8;
        ModelParams<unsigned short> param16;
    };
    using ElementNodeArray = ModelSrv::ModelNodeArray<ElementNode>;

    // The phrase that plays the voice when it is tried out.
    struct KV_API AuditionNode : ModelSrv::ModelNode {
        AuditionNode(ModelPart* parent, const char* name, const ModelPart& voiceType);
        void initialize(bool notify);

        VoiceSpecInterface<unsigned char> specification8;
        VoiceSpecInterface<unsigned short> specification16;
        ModelParams<unsigned char> param8{specification8, this, "param8"};
        ModelParams<unsigned short> param16{specification16, this, "param16"};
    };

    CommonNode common{this, "common"};
    InsertionNode insertion;
    ElementSpecifications elementSpecifications{common.type};
    ElementNodeArray elements;
    AuditionNode audition{this, "audition", common.type};

private:
    unsigned m_part;
};

} // namespace CMA
