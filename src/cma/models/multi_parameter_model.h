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
    // No part uses the insertion effects; the device is told.
    void insertionSwitchAllOff();
    // Whether loading changes the values.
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

        // A part receives its own channel at first. At most eight parts use the insertion effects at a time:
        // switching on a ninth one leaves it off.
        struct KV_API ExceptionalParam8 : ModelParams<unsigned char> {
            using ModelParams::ModelParams;
            unsigned char getDefault(unsigned index) const override;
            bool correct(unsigned char& value, unsigned index) override;
        };

        using ModelNode::ModelNode;
        void initialize(bool notify);

        // Without allBanks, the last bank does not count.
        std::optional<unsigned> currentBankSelectIndx(bool allBanks) const;
        // Choose the next or previous bank. With clampProgram, the program number is brought into its range.
        // All steps answer whether anything changed.
        bool incrementBankSelect(bool allBanks, bool clampProgram);
        bool decrementBankSelect(bool allBanks, bool clampProgram);
        // Choose a program further on or back, with crossBanks in other banks, too.
        bool incrementProgramNumber(unsigned step, bool allBanks, bool crossBanks);
        bool decrementProgramNumber(unsigned step, bool allBanks, bool crossBanks);
        // In place of a bank that does not exist comes the part's own, and its last program for one beyond.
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
