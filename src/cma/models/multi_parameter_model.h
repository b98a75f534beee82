#pragma once

#include "cma/foundation/custom_model_root.h"
#include "cma/models/effect_nodes.h"
#include "cma/models/part_specifications.h"
#include "cma/models/voice_banks.h"
#include "system_service/model_tree/node_array.h"

namespace CMA {

inline constexpr const char* initialMultiName = "Initialized Multi";

struct MultiModelSpec {
    unsigned partSum = 16;
    unsigned audioInputPartSum = 2;
    unsigned insertionSum = 2;
};

// The multi: sixteen parts, each with a voice, the effects that they share, and the audio inputs. Its reverb,
// chorus and part equalizers also serve the single voice.
struct KV_API MultiParameterModel : CustomModelRoot {
    explicit MultiParameterModel(EvtSrv::EventPortManager* manager, const MultiModelSpec& specification = {});

    unsigned getPartSum() const { return parts.size(); }
    unsigned getAudioInputPartSum() const { return audioInputParts.size(); }
    unsigned getInsertionEffectSum() const { return insertion.blocks.size(); }

    // Sets everything to its default.
    void initialize(bool notify);
    // Switches off the insertion effects of all parts, also in the device.
    void insertionSwitchAllOff();
    // Switches loading: while it is off, loaded values are ignored.
    void enableUpdate(bool enable);

    struct KV_API CommonNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify);

        ModelLeafStr<21> name{this, "name"};
        MultiCommonParam8SpecInterface specification;
        ModelParams<unsigned char> param8{specification, this, "param8"};
    };

    // The insertion effects of the audio inputs.
    struct KV_API InsertionNode : ModelSrv::ModelNode {
        InsertionNode(ModelPart* parent, const char* name, unsigned blockSum)
            : ModelNode(parent, name), blocks(this, "blocks", blockSum)
        {
        }
        void initialize(bool notify);

        ModelSrv::ModelNodeArray<BlockNode> blocks;
    };

    struct KV_API PartNode : ModelSrv::ModelNode {
        using EqNode = ParameterNode<multiPartEqParam8Spec>;

        // By default, a part receives the channel with its own number. At most eight parts use the insertion effects at
        // a time: switching on a ninth one leaves it off.
        struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
            using ModelParams::ModelParams;
            unsigned char getDefault(unsigned index) const override;
            bool correct(unsigned char& value, unsigned index) override;
        };

        using ModelNode::ModelNode;
        void initialize(bool notify);

        // Without allBanks, the last bank is not searched.
        std::optional<unsigned> currentBankSelectIndx(bool allBanks) const;
        // Choose the next or previous bank. With clampProgram, the program number is brought into its range. These four
        // functions return whether anything changed.
        bool incrementBankSelect(bool allBanks, bool clampProgram);
        bool decrementBankSelect(bool allBanks, bool clampProgram);
        // Choose a program this many steps further on or back. With crossBanks, the steps go on in other banks.
        bool incrementProgramNumber(unsigned step, bool allBanks, bool crossBanks);
        bool decrementProgramNumber(unsigned step, bool allBanks, bool crossBanks);
        // Replaces a bank that doesn't exist by the part's own bank, and a program beyond the bank's end by its last
        // one.
        void correctBankSelAndProgramNum(unsigned char& msb, unsigned char& lsb, unsigned char& program,
                                         bool allBanks) const;

        PartVoiceSpecInterface voiceSpecification;
        ModelParams<unsigned char> voice{voiceSpecification, this, "voice"};
        EqNode eq{this, "eq"};
        PartParam8SpecInterface specification{voice};
        ExceptionalParam8 param8{specification, this, "param8"};

    private:
        bool selectBank(unsigned bank, bool clampProgram);
        bool selectProgram(unsigned bank, unsigned program);
    };

    struct KV_API AudioInputPartNode : ModelSrv::ModelNode {
        using ModelNode::ModelNode;
        void initialize(bool notify) { param8.initialize(notify); }

        AudioInputPartParam8SpecInterface specification{multiAudioInputPartParam8Spec};
        ModelParams<unsigned char> param8{specification, this, "param8"};
    };

    CommonNode common{this, "common"};
    ReverbNode reverb{this, "reverb"};
    ChorusNode chorus{this, "chorus"};
    InsertionNode insertion;
    MasterEqNode masterEq{this, "masterEq"};
    MasterEffectNode masterEffect{this, "masterEffect"};
    ModelSrv::ModelNodeArray<PartNode> parts;
    ModelSrv::ModelNodeArray<AudioInputPartNode> audioInputParts;
};

} // namespace CMA
