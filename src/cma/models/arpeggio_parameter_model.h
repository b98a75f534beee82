#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/parameter_node.h"
#include "cma/tables/arpeggio_tables.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

// The arpeggio settings: common ones and those of each part.
struct KV_API ArpeggioParameterModel : CustomModelRoot {
    using CustomModelRoot::CustomModelRoot;

    static constexpr unsigned getPartSum() { return 16; }

    // Sets everything to its default. With drumPart, part 10 gets drum patterns; resetFlags resets the
    // editor's own flags, too.
    void initialize(bool drumPart, bool notify, bool resetFlags);
    // Switches loading: while it is off, loaded values are ignored.
    void enableUpdate(bool enable);

    using CustomModelRoot::deserialize;
    // Switches off the arpeggios that play, so that they don't count against the limit for the loaded ones.
    unsigned deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify) override;

    struct KV_API CommonNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify);

        ModelParams<unsigned char> param8{specificationOf<arpeggioCommonParam8Spec>(), this, "param8"};
        ModelParams<unsigned short> param16{specificationOf<arpeggioCommonParam16Spec>(), this, "param16"};
    };

    struct KV_API PartNode : ModelSrv::ModelNode {
        // At most four parts play arpeggios at a time: switching on a fifth one leaves it off.
        struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
            using ModelParams::ModelParams;
            bool correct(unsigned char& value, unsigned index) override;
        };

        using ModelNode::ModelNode;
        // Type 1 is for drums.
        void initialize(unsigned char type, bool notify);

        ModelParams<unsigned short> param16{specificationOf<normalArpeggioPartParam16Spec>(), this, "param16"};
        ExceptionalParam8 param8{specificationOf<arpeggioPartParam8Spec>(), this, "param8"};
    };

    CommonNode common{this, "common"};
    ModelSrv::ModelNodeArray<PartNode> parts{this, "parts", getPartSum()};
    // Flags of the editor, which are never sent. One of the common ones is the number of arpeggios that are on.
    ParameterNode<arpeggioCommonFlagParam8Spec> commonFlag{this, "commonFlag"};
    ModelSrv::ModelNodeArray<ParameterNode<arpeggioPartFlagParam8Spec>> partsFlag{this, "partsFlag", getPartSum()};
    ModelSrv::ModelLeafLimit<unsigned char, 0, 1> editFlag{this, "editFlag"};
};

} // namespace CMA
