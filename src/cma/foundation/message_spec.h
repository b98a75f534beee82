#pragma once

#include <optional>
#include <span>

#include "include/device_address.h"
#include "system_service/model_tree/model_part.h"
#include "system_service/state_machine.h"

namespace CMA {

class SysExMessageBuffer;

using ZebEditorMidi::Address;

// The number of data bytes that a parameter has in a parameter change. 0: it is never sent.
struct SysExSpec {
    unsigned char size = 0;
};

// The addresses by parameter index. Parameters of the editor itself have none.
using AddressTable = std::span<const std::optional<Address>>;
using SizeTable = std::span<const SysExSpec>;

// Where the parameters of a block live in the device, and how their values are sent there.
template <class T> class MeassageSpecInterface {
public:
    virtual ~MeassageSpecInterface() = default;

    virtual unsigned getParamSum() const = 0;
    // Called before each message, to note the part, element or voice type that its address depends on.
    virtual void prepareMessage(ModelSrv::ModelPart*, StmcSrv::StateType) {}
    // Whether the block has addresses in this state of the device.
    virtual bool isStateEnabled(StmcSrv::StateType state) const = 0;
    virtual bool isCommand(StmcSrv::StateType state, unsigned index) const
    {
        return isStateEnabled(state) && getAddress(state, index);
    }
    // Null when the parameter has no address in this state.
    virtual const Address* getAddress(StmcSrv::StateType state, unsigned index) const = 0;
    // The address as it is sent. Call these only for a parameter that isCommand accepts.
    virtual unsigned char getAddressHigh(StmcSrv::StateType state, unsigned index) const
    {
        return getAddress(state, index)->high;
    }
    virtual unsigned char getAddressMid(StmcSrv::StateType state, unsigned index) const
    {
        return getAddress(state, index)->mid;
    }
    virtual unsigned char getAddressLow(StmcSrv::StateType state, unsigned index) const
    {
        return getAddress(state, index)->low;
    }
    virtual void setMessageData(StmcSrv::StateType state, unsigned index, SysExMessageBuffer& buffer,
                                unsigned value) const = 0;
    // Returns the value to send for a stored value.
    virtual unsigned convertValue(ModelSrv::ModelPart*, StmcSrv::StateType, unsigned, T value) const { return value; }
};

} // namespace CMA
