/*
 * Declares the tree for user waveforms: parts hold elements, and elements hold one common node and
 * an array of keybanks. A single specification gives the lengths on all levels and is handed down
 * from the root while the arrays are built. Reset and load switches act on the whole tree at once.
 * Three leaves beside the tree hold the current selection.
 */
#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/parameter_node.h"
#include "cma/tables/waveform_tables.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

// The counts multiply: 2 parts of 8 elements with 4 keybanks make 64 keybanks. With the defaults
// the tree has no parts at all.
struct WaveformModelSpec {
    unsigned partSum = 0;
    unsigned elementSum = 0; // of each part
    unsigned keybankSum = 0; // of each element
};

// The user waveform that is being edited. Its values never reach the device as messages.
struct KV_API WaveParameterModel : CustomModelRoot {
    WaveParameterModel(EvtSrv::EventPortManager* manager, const WaveformModelSpec& specification);

    unsigned getPartSum() const { return m_specification.partSum; }
    // The number for one part, not for the whole model.
    unsigned getElementSum() const override { return m_specification.elementSum; }
    unsigned getKeybankSum() const { return m_specification.keybankSum; }

    // Resets the parameter sets without notifying; the current selection stays as it is.
    void initialize();
    // enableReflect passes loaded values to the first updaters instead of storing them. While enableUpdate is off,
    // loaded values are ignored.
    void enableReflect(bool enable);
    void enableUpdate(bool enable);

    struct KeybankNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;

        ModelParams<unsigned char> param8{specificationOf<waveKeybankParam8Spec>(), this, "param8"};
        ModelParams<unsigned short> param16{specificationOf<waveKeybankParam16Spec>(), this, "param16"};
        ModelParams<unsigned int> param32{specificationOf<waveKeybankParam32Spec>(), this, "param32"};
    };

    struct CommonNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;

        ModelParams<unsigned short> param16{specificationOf<waveCommonParam16Spec>(), this, "param16"};
    };

    struct ElementNode : ModelSrv::ModelNode {
        // Uses only the keybank count, but takes the whole specification because PartNode passes
        // it on unchanged.
        ElementNode(ModelPart* parent, const char* name, const WaveformModelSpec& specification)
            : ModelNode(parent, name), keybanks(this, "keybanks", specification.keybankSum)
        {
        }

        CommonNode common{this, "common"};
        ModelSrv::ModelNodeArray<KeybankNode> keybanks;
    };

    struct PartNode : ModelSrv::ModelNode {
        // The specification appears twice below: its element count sets the array's length, and
        // the object itself goes to each element's constructor.
        PartNode(ModelPart* parent, const char* name, const WaveformModelSpec& specification)
            : ModelNode(parent, name), elements(this, "elements", specification.elementSum, specification)
        {
        }

        ModelSrv::ModelNodeArray<ElementNode> elements;
    };

private:
    // Defined in the source file, so it can be used only there.
    template <class Action> void onAllSets(Action action);

    // Has to stay above parts, which is built from this copy: members are built in the order of
    // their declaration.
    WaveformModelSpec m_specification;

public:
    ModelSrv::ModelNodeArray<PartNode> parts;
    // The waveform that is being edited.
    ModelSrv::ModelLeaf<unsigned char> currentPart{this, "currentPart"};
    ModelSrv::ModelLeaf<unsigned char> currentElement{this, "currentElement"};
    // Being 16 bits wide, it can hold an index above 255, unlike the two leaves before it.
    ModelSrv::ModelLeaf<unsigned short> currentKeybank{this, "currentKeybank"};
};

} // namespace CMA
