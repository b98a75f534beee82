#pragma once

#include <array>
#include <string>
#include <vector>

#include "cma/foundation/changed_part.h"
#include "cma/foundation/custom_model_root.h"
#include "cma/foundation/loaded_leaves.h"
#include "cma/foundation/message_updaters.h"
#include "cma/foundation/parameter_spec.h"
#include "system_service/event_port.h"
#include "system_service/model_tree/node_array.h"

// A device with a name and some parts, small enough to be read at a glance.
namespace small {

inline constexpr const char* offOn[] = {"off", "on"};

enum Parameter { Volume, Switch, Shift, Internal };
inline constexpr std::array<CMA::ParamSpec<unsigned char>, 4> part8 = {{
    {"Volume", 128, 127, 0, 0, 100},
    {"Switch", 2, 1, 0, 0, 1, offOn},
    {"Shift", 49, 88, 40, 64, 64},
    {"Internal", 128, 127, 0, 0, 0},
}};
inline constexpr std::array<CMA::ParamSpec<unsigned short>, 1> part16 = {{{"Number", 6347, 6347, 1, 1, 1}}};

// As long as the device's system parameters, because the device number is one of them.
inline constexpr unsigned deviceNumber = 43;
inline constexpr auto system8 = [] {
    std::array<CMA::ParamSpec<unsigned char>, 48> parameters;
    parameters[deviceNumber] = {"Device Number", 18, 17, 0, 0, 16};
    return parameters;
}();

struct PartNode : ModelSrv::ModelNode {
    PartNode(ModelSrv::ModelPart* parent, const char* nodeName, CMA::ParamSpecInterface<unsigned char>& spec8,
             CMA::ParamSpecInterface<unsigned short>& spec16)
        : ModelNode(parent, nodeName), param8(spec8, this, "param8"), param16(spec16, this, "param16")
    {
    }

    CMA::ModelParams<unsigned char> param8;
    CMA::ModelParams<unsigned short> param16;
};

struct Model : CMA::CustomModelRoot {
    explicit Model(EvtSrv::EventPortManager* manager, unsigned partSum = 3)
        : CustomModelRoot(manager), parts(this, "parts", partSum, spec8, spec16)
    {
        system.setValue(16, deviceNumber, false);
    }

    CMA::ParamSpecInterface<unsigned char> systemSpec{system8};
    CMA::ParamSpecInterface<unsigned char> spec8{part8};
    CMA::ParamSpecInterface<unsigned short> spec16{part16};

    CMA::ModelLeafStr<21> name{this, "name"};
    CMA::ModelParams<unsigned char> system{systemSpec, this, "system"};
    ModelSrv::ModelNodeArray<PartNode> parts;
};

// The address of a part's parameter is 37, the part's number and the parameter's, but only while a multi plays. The
// internal parameter has no address.
template <class T> struct PartAddresses : CMA::MeassageSpecInterface<T> {
    explicit PartAddresses(unsigned parameterSum, unsigned parameterSize) : sum(parameterSum), size(parameterSize) {}

    unsigned getParamSum() const override { return sum; }
    bool isStateEnabled(StmcSrv::StateType state) const override { return state == StmcSrv::StateTyp_GeneralMulti; }
    void prepareMessage(ModelSrv::ModelPart* part, StmcSrv::StateType) override
    {
        address.mid = static_cast<unsigned char>(CMA::getParentNodeId(part));
    }
    const CMA::Address* getAddress(StmcSrv::StateType, unsigned index) const override
    {
        address.low = static_cast<unsigned char>(index);
        return index < sum ? &address : nullptr;
    }
    void setMessageData(StmcSrv::StateType, unsigned, CMA::SysExMessageBuffer& buffer, unsigned value) const override
    {
        buffer.setData(value, size);
    }

    unsigned sum;
    unsigned size;
    mutable CMA::Address address{0x37, 0, 0};
};

// Keeps the messages as bytes.
struct RecordingBridge : CMA::SendMessageBridge {
    bool sendMIDICommonMessage(EvtSrv::MemoryHolder& record) override
    {
        const auto message = CMA::SysExMessageBuffer::readMessage(record);
        messages.emplace_back(message.begin(), message.end());
        return isHeard;
    }
    void sendBdaMessage(unsigned short message) override { bdaMessages.push_back(message); }
    void sendTgCommand(unsigned command, const unsigned char* record) override
    {
        tgCommands.push_back({command, {record, record + 3}});
    }

    bool isHeard = true;
    std::vector<std::vector<unsigned char>> messages;
    std::vector<unsigned short> bdaMessages;
    // Each command, and the first three bytes of its record. A MIDI message has no more.
    std::vector<std::pair<unsigned, std::vector<unsigned char>>> tgCommands;
};

// Counts how often the part was marked as edited.
template <class Updater> struct MarkingUpdater : Updater {
    using Updater::Updater;
    void execEditFlag(ModelSrv::ModelPart*, unsigned) override { ++marks; }
    int marks = 0;
};

} // namespace small
