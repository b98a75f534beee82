#include "cma/updaters/sysex_spec_table.h"

#include <algorithm>

#include "cma/foundation/sysex_message_buffer.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/updaters/switch_packing.h"

namespace CMA {

namespace {

constexpr unsigned FirstOutputGain = 9;
constexpr unsigned LastOutputGain = 15;

// Parts, elements and their like are numbered in an array that stands right below the model's root.
unsigned getNumberedNodeId(const ModelSrv::ModelPart* part)
{
    while (part->getParentNode()->getParentNode()->getParentNode())
        part = part->getParentNode();
    return part->getId();
}

// Spreads a value over data bytes that contain four bits each.
unsigned spreadNibbles(unsigned value)
{
    unsigned spread = 0;
    for (unsigned nibble = 0; nibble < 4; ++nibble)
        spread |= (value >> 4 * nibble & 0x0F) << 7 * nibble;
    return spread;
}

unsigned packInsertionSwitches(ModelSrv::ModelPart* part)
{
    unsigned bits = 0;
    for (const auto& multiPart : static_cast<MultiParameterModel*>(part->getRoot())->parts)
        bits |= (multiPart.param8.getValue(PartParam8::kInsertionSwitch) == 1) << multiPart.getId();
    return bits;
}

} // namespace

template <class T> unsigned SysExSpecIFaceTable<T>::getParamSum() const
{
    return std::max(m_block.multi.size(), m_block.normalVoice.size());
}

template <class T> void SysExSpecIFaceTable<T>::prepareMessage(ModelSrv::ModelPart* part, StmcSrv::StateType state)
{
    if (m_block.owner == BlockOwner::Voice)
        m_voiceType = static_cast<VoiceParameterModel*>(part->getRoot())->getVoiceType();
    else
        m_voiceType = state == StmcSrv::StateTyp_GeneralVoice ? m_singleVoice.getVoiceType() : 0;
    if (m_block.midByte != MidByte::Listed)
        m_node = getNumberedNodeId(part);
}

template <class T> bool SysExSpecIFaceTable<T>::isStateEnabled(StmcSrv::StateType state) const
{
    return !m_block.addresses(state, m_voiceType).empty();
}

template <class T> const Address* SysExSpecIFaceTable<T>::getAddress(StmcSrv::StateType state, unsigned index) const
{
    const AddressTable addresses = m_block.addresses(state, m_voiceType);
    return index < addresses.size() && addresses[index] ? &*addresses[index] : nullptr;
}

template <class T> unsigned char SysExSpecIFaceTable<T>::getAddressMid(StmcSrv::StateType state, unsigned index) const
{
    const MidByte midByte = m_block.midByte;
    const bool isShared = m_block.wireValue == WireValue::PartDetuneAndSwitch && index == PartParam8::kInsertionSwitch;
    const bool isPart = midByte == MidByte::Part && state == StmcSrv::StateTyp_GeneralMulti && !isShared;
    if (midByte == MidByte::Element || isPart)
        return m_node;
    if (midByte == MidByte::Listed || midByte == MidByte::Part)
        return getAddress(state, index)->mid;
    return static_cast<unsigned>(midByte) + m_node;
}

template <class T>
void SysExSpecIFaceTable<T>::setMessageData(StmcSrv::StateType, unsigned index, SysExMessageBuffer& buffer,
                                            unsigned value) const
{
    buffer.setData(value, m_block.sizes.empty() ? 1 : m_block.sizes[index].size);
}

template <class T>
unsigned SysExSpecIFaceTable<T>::convertValue(ModelSrv::ModelPart* part, StmcSrv::StateType, unsigned index,
                                              T value) const
{
    switch (m_block.wireValue) {
    case WireValue::Stored:
        break;
    case WireValue::EffectBank:
        // The LSB sends the whole bank select.
        if (index == EffectParam16::kTypeLsb)
            return getValueFromIndx<unsigned short>(part, EffectParam16::kTypeMsb) << 7 | value;
        break;
    case WireValue::AssignableSwitch:
    case WireValue::MasterTune:
        return spreadNibbles(value);
    case WireValue::PartDetuneAndSwitch:
        return index == PartParam8::kDetune            ? spreadNibbles(value)
               : index == PartParam8::kInsertionSwitch ? packInsertionSwitches(part)
                                                       : value;
    case WireValue::OutputGains:
        if (index >= FirstOutputGain && index <= LastOutputGain)
            return packSwitches(part, FirstOutputGain, LastOutputGain);
        break;
    }
    return value;
}

template class SysExSpecIFaceTable<unsigned char>;
template class SysExSpecIFaceTable<unsigned short>;

} // namespace CMA
