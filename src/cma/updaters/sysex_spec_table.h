#pragma once

#include "cma/models/voice_parameter_model.h"
#include "cma/tables/message_blocks.h"

namespace CMA {

// Where the parameters of a block lie in the device, as its table says, and how their values are written.
template <class T> class KV_API SysExSpecIFaceTable : public MeassageSpecInterface<T> {
public:
    // The single voice has other addresses for drums, even for what it shares with the multi.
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
    unsigned m_node = 0; // the changed part, element, tuning, ...
};

extern template class SysExSpecIFaceTable<unsigned char>;
extern template class SysExSpecIFaceTable<unsigned short>;

} // namespace CMA
