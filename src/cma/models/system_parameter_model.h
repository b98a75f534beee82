/*
 * Declares the tree that holds the device's settings. Its branches are members of the root, so
 * they are built and destroyed with it, and each node, leaf and parameter set is given its parent
 * when it is built. The array lengths are fixed by the specification at construction, and the
 * getters read them back from the arrays. A reset starts at the root's initialize and runs down
 * through the nodes' own methods of that name.
 */
#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/effect_nodes.h"
#include "cma/models/part_specifications.h"
#include "cma/tables/system_tables.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

// The array lengths of one model. A model made without a specification gets 2 audio inputs, 8
// tunings and 3 quick setups.
struct SystemModelSpec {
    unsigned audioInputPartSum = 2;
    unsigned microTuningSum = 8;
    unsigned quickSetupSum = 3;
};

// The device's settings. They include the master effects and audio inputs of voice mode.
struct KV_API SystemParameterModel : CustomModelRoot {
    explicit SystemParameterModel(EvtSrv::EventPortManager* manager, const SystemModelSpec& specification = {});

    unsigned getAudioInputPartSum() const { return audioInputParts.size(); }
    unsigned getMicroTuningSum() const { return microTunings.size(); }
    unsigned getQuickSetupSum() const { return quickSetups.size(); }

    // Sets everything to its default.
    void initialize(bool notify);

    struct KV_API SystemNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify);

        ModelParams<unsigned char> param8{specificationOf<systemParam8Spec>(), this, "param8"};
        ModelParams<unsigned short> param16{specificationOf<systemParam16Spec>(), this, "param16"};
    };

    struct KV_API AudioInputPartNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify) { param8.initialize(notify); }

        // Must stay above param8, whose initializer uses it: members are built in the order of
        // their declaration. Each audio input has its own object here, where SystemNode calls
        // specificationOf instead.
        AudioInputPartParam8SpecInterface specification{systemAudioInputPartParam8Spec};
        ModelParams<unsigned char> param8{specification, this, "param8"};
    };

    struct KV_API MasterNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify);

        MasterEqNode eq{this, "eq"};
        MasterEffectNode effect{this, "effect"};
    };

    struct KV_API MicroTuningNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify);

        ModelLeafStr<21> name{this, "name"};
        ModelParams<unsigned char> param8{specificationOf<systemMicroTuningParam8Spec>(), this, "param8"};
    };

    using SequencerNode = ParameterNode<systemSeqParam8Spec>;

    struct KV_API QuickSetupNode : ModelSrv::ModelNode {
        // Each quick setup has its own defaults.
        struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
            using ModelParams::ModelParams;
            // Depends on the parent node's id, so this set has to sit directly in a QuickSetupNode
            // whose id is its place among the setups.
            unsigned char getDefault(unsigned index) const override;
        };

        using ModelNode::ModelNode;
        void initialize(bool notify);

        ModelLeafStr<9> name{this, "name"};
        ExceptionalParam8 param8{specificationOf<systemQuickSetupParam8Spec>(), this, "param8"};
    };

    SystemNode system{this, "system"};
    // Like the other two arrays, it has no initializer here because its length is known only in
    // the constructor.
    ModelSrv::ModelNodeArray<AudioInputPartNode> audioInputParts;
    MasterNode master{this, "master"};
    ModelSrv::ModelNodeArray<MicroTuningNode> microTunings;
    SequencerNode sequencer{this, "sequencer"};
    ModelSrv::ModelNodeArray<QuickSetupNode> quickSetups;
};

} // namespace CMA
