#pragma once

#include "cma/models/voice_parameter_model.h"
#include "cma/tables/message_blocks.h"

namespace CMA {

// Reads the addresses of a block from its table, and writes its values as the device expects them.
template <class T> class KV_API SysExSpecIFaceTable : public MeassageSpecInterface<T> {
public:
    // In voice mode, drum voices have other addresses, even for parameters that belong to the multi.
    SysExSpecIFaceTable(const MessageBlock& block, const VoiceParameterModel& singleVoice)
        : m_block(block), m_singleVoice(singleVoice)
    {
    }

    unsigned getParamSum() const override;
    void prepareMessage(ModelSrv::ModelPart* part, StmcSrv::StateType state) override;
    bool isStateEnabled(StmcSrv::StateType state) const override;
    const Address* getAddress(StmcSrv::StateType state, unsigned index) const override;
    unsigned char getAddressMid(StmcSrv::StateType state, unsigned index) const override;
    void setMessageData(StmcSrv::StateType state, unsigned index, SysExMessageBuffer& buffer,
                        unsigned value) const override;
    unsigned convertValue(ModelSrv::ModelPart* part, StmcSrv::StateType state, unsigned index, T value) const override;

private:
    const MessageBlock& m_block;
    const VoiceParameterModel& m_singleVoice;
    unsigned m_voiceType = 0;
    unsigned m_node = 0; // number of the changed part, element, tuning and so on
};

extern template class SysExSpecIFaceTable<unsigned char>;
extern template class SysExSpecIFaceTable<unsigned short>;

} // namespace CMA
