#include "bulk-dump-assistant/bda/bulkexecuter.h"

#include "cma/tables/parameter_indexes.h"

namespace BDA {

void BulkExecuter::setBlock(const Address& address, BlockType type, unsigned char index)
{
    m_address = address;
    m_type = type;
    m_index = index;
}

BDAErr BulkExecuter::getBulkDumpMessage(std::vector<Frame>& frames)
{
    frames.assign(1, {});
    return getBulkDumpMessageImplement(frames.front());
}

BDAErr BulkExecuter::getBulkDumpMessageImplement(Frame& frame)
{
    UDebug::dumpDummy("Data Size = %02x\n", m_dataSize);
    Frame data(m_dataSize);
    BDAErr result = execBulkBlock(data, Direction::Sending);
    if (isFailure(result)) {
        here().dumpError("Bulk create Error !!!\n");
        return result;
    }
    result |= appendMessageHeader(frame, m_dataSize);
    if (isFailure(result))
        return result;
    frame.insert(frame.end(), data.begin(), data.end());
    appendMessageFooter(frame);
    return BDAErr_OK;
}

BDAErr BulkExecuter::setBulkDumpMessage(ConstBytes data)
{
    Frame block(data.begin(), data.end());
    return execBulkBlock(block, Direction::Received);
}

BDAErr BulkExecuter::execBulkBlock(Bytes, Direction)
{
    return BDAErr_Error;
}

CMA::MultiParameterModel* BulkExecuter::getMultiModel()
{
    return m_state.isServerModelTarget ? &tools().getMultiModel()
                                       : tools().getTemporaryMultiModel(m_state.temporaryModel.get());
}

CMA::ArpeggioParameterModel* BulkExecuter::getArpeggioModel()
{
    return m_state.isServerModelTarget ? &tools().getArpeggioModel()
                                       : tools().getTemporaryArpeggioModel(m_state.temporaryModel.get());
}

CMA::VoiceParameterModel* BulkExecuter::getVoiceModel()
{
    const unsigned char part = m_state.targetPart;
    return m_state.isServerModelTarget ? &tools().getVoiceModel(part)
                                       : tools().getTemporaryVoiceModel(m_state.temporaryModel.get(), part);
}

void BulkExecuter::execEffectBlock(ModelSrv::ModelParameters<unsigned short>& effect, Bytes data, Direction direction)
{
    using namespace CMA::EffectParam16;
    constexpr unsigned parameterSum = 16;
    execParam8To16(effect, kTypeMsb, data[0], direction);
    execParam8To16(effect, kTypeLsb, data[1], direction);
    execParam8To16(effect, kTemplateNumber, data[2], direction);
    for (unsigned i = 0; i < parameterSum; ++i)
        execParam16(effect, kParameter1 + i, data[3 + 2 * i], data[4 + 2 * i], direction);
}

void BulkExecuter::execAudioInputPartBlock(ModelSrv::ModelParameters<unsigned char>& part, Bytes data,
                                           Direction direction)
{
    constexpr unsigned char offsets[] = {0, 1, 2, 3, 4, 6, 7};
    for (unsigned i = 0; i < std::size(offsets); ++i)
        execParam8(part, i, data[offsets[i]], direction);
}

void BulkExecuter::execEqBlock(ModelSrv::ModelParameters<unsigned char>& eq, Bytes data, Direction direction)
{
    // The second band's shape is fixed and has no byte.
    constexpr unsigned char indexes[] = {0, 1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17};
    constexpr unsigned char offsets[] = {0, 1, 2, 3, 4, 5, 6, 8, 9, 10, 12, 13, 14, 16, 17, 18, 19};
    static_assert(std::size(indexes) == std::size(offsets));
    for (unsigned i = 0; i < std::size(indexes); ++i)
        execParam8(eq, indexes[i], data[offsets[i]], direction);
}

void BulkExecuter::execParam8(ModelSrv::ModelParameters<unsigned char>& parameters, unsigned index, unsigned char& byte,
                              Direction direction)
{
    if (direction == Direction::Received)
        parameters.setValue(byte, index, true);
    else
        byte = parameters.getValue(index);
}

void BulkExecuter::execParam8To16(ModelSrv::ModelParameters<unsigned short>& parameters, unsigned index,
                                  unsigned char& byte, Direction direction)
{
    if (direction == Direction::Received)
        parameters.setValue(byte, index, true);
    else
        byte = static_cast<unsigned char>(parameters.getValue(index));
}

void BulkExecuter::execParam16(ModelSrv::ModelParameters<unsigned short>& parameters, unsigned index,
                               unsigned char& high, unsigned char& low, Direction direction)
{
    if (direction == Direction::Received) {
        parameters.setValue(high * 128 + low, index, true);
        return;
    }
    const unsigned short value = parameters.getValue(index);
    high = value >> 7 & 0x7F;
    low = value & 0x7F;
}

BDAErr BulkExecuter::appendMessageHeader(Frame& frame, unsigned dataSize, const Address& address)
{
    const auto deviceNumber = getSentDeviceNumber(tools());
    if (!deviceNumber)
        return BDAErr_Error;
    frame.reserve(DumpFrameSize + dataSize);
    frame = {0xF0,
             0x43,
             *deviceNumber,
             ModelId[0],
             ModelId[1],
             static_cast<unsigned char>(dataSize >> 7),
             static_cast<unsigned char>(dataSize & 0x7F),
             address.high,
             address.mid,
             address.low};
    return BDAErr_OK;
}

void BulkExecuter::appendMessageFooter(Frame& frame)
{
    frame.push_back(CheckSumCalculator::calculateCheckSum(frame));
    frame.push_back(0xF7);
}

} // namespace BDA
