#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/parameter_node.h"
#include "cma/tables/additional_tables.h"
#include "cma/tables/parameter_indexes.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

// What the editor and the device's panel share but no sound contains: the current part and element, mute and solo, edit
// and compare, bypass, tempo, favourites.
struct KV_API AdditionalParameterModel : CustomModelRoot {
    using CustomModelRoot::CustomModelRoot;

    // Sets everything to its default.
    void initialize(bool notify);

    static constexpr unsigned PartSum = 16;
    static constexpr unsigned ElementSum = 8;

    // A set with a "Mode Edit/Compare": 0 as stored, 1 edited, 2 compared with the stored sound. The mode changes
    // between 0 and 2 only by way of 1.
    template <unsigned mode> struct KV_API CompareParam8 : ModelParams<unsigned char> {
        using ModelParams::ModelParams;
        bool correct(unsigned char& value, unsigned index) override;
        void initialize(bool notify);
        // Sets the mode. Between 0 and 2, it sets 1 first.
        void changeMode(EditMode newMode, bool notify);
    };

    struct VoiceNode : ModelSrv::ModelNode {
        struct PartNode : ModelSrv::ModelNode {
            using ExceptionalParam8 = CompareParam8<0>;
            using ElementNode = ParameterNode<ADD::voiceElementParam8Spec>;
            using ModelNode::ModelNode;

            ExceptionalParam8 param8{specificationOf<ADD::voicePartParam8Spec>(), this, "param8"};
            ModelSrv::ModelNodeArray<ElementNode> elements{this, "elements", ElementSum};
        };
        using ModelNode::ModelNode;

        ModelParams<unsigned char> param8{specificationOf<ADD::voiceParam8Spec>(), this, "param8"};
        ModelSrv::ModelNodeArray<PartNode> parts{this, "parts", PartSum};
    };

    struct MultiNode : ModelSrv::ModelNode {
        using ExceptionalParam8 = CompareParam8<5>;
        using PartNode = ParameterNode<ADD::multiPartParam8Spec>;
        using ModelNode::ModelNode;

        ExceptionalParam8 param8{specificationOf<ADD::multiParam8Spec>(), this, "param8"};
        ModelSrv::ModelNodeArray<PartNode> parts{this, "parts", PartSum};
    };

    // The meters of the modelled effects.
    struct AnxNode : ModelSrv::ModelNode {
        using MonitorNode = ParameterNode<ADD::anxMonitorParam8Spec>;
        using ModelNode::ModelNode;

        ModelParams<unsigned char> param8{specificationOf<ADD::anxParam8Spec>(), this, "param8"};
        ModelSrv::ModelNodeArray<MonitorNode> monitor{this, "monitor", 2};
    };

    struct AsgnSwNode : ModelSrv::ModelNode {
        using PartNode = ParameterNode<ADD::asgnSwParam8Spec>;
        using ModelNode::ModelNode;

        ModelSrv::ModelNodeArray<PartNode> parts{this, "parts", PartSum};
    };

    struct TempoNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;

        ModelParams<unsigned char> param8{specificationOf<ADD::tempoParam8Spec>(), this, "param8"};
        ModelParams<unsigned short> param16{specificationOf<ADD::tempoParam16Spec>(), this, "param16"};
    };

    VoiceNode voice{this, "voice"};
    MultiNode multi{this, "multi"};
    ParameterNode<ADD::demoParam8Spec> demo{this, "demo"};
    ParameterNode<ADD::auditionParam8Spec> audition{this, "audition"};
    ParameterNode<ADD::utilityParam8Spec> utility{this, "utility"};
    ParameterNode<ADD::systemParam8Spec> system{this, "system"};
    AnxNode anx{this, "anx"};
    ParameterNode<ADD::efBypassParam8Spec> efSwitch{this, "efSwitch"};
    AsgnSwNode asgnSw{this, "asgnSw"};
    ParameterNode<ADD::dialogResultParam8Spec> dialogResult{this, "dialogResult"};
    TempoNode tempo{this, "tempo"};
    ParameterNode<ADD::favoriteParam8Spec> favorite{this, "favorite"};
};

} // namespace CMA
